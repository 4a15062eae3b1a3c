#pragma once

#include "tables/items/MergeItemData.h"
