#pragma once

#include "tables/items/LazyItems.h"
