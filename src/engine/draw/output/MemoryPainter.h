// Draws batches into plain memory: for machines without a graphics library.
#pragma once

#include <span>

#include "engine/draw/output/Batches.h"
#include "engine/draw/output/Pixels.h"

void PaintInMemory(std::span<const Batch> batches, Pixels& onto);
