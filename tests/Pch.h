// The precompiled header of all tests.
#pragma once

#include "../src/FeaturePch.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
