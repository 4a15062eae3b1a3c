#pragma once

#include "tables/items/MergeItemDataType.h"
