// The precompiled header of all tests.
#pragma once

#include "../src/Pch.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
