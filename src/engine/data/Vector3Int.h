// A point of whole numbers in space. As text it is an object like the other vectors:
// {"x":1,"y":2,"z":3}.
#pragma once

#include "engine/data/Fields.h"

struct Vector3Int {
    std::int32_t x = 0, y = 0, z = 0;
    constexpr bool operator==(const Vector3Int&) const = default;
    FIELDS(Vector3Int, x, y, z)
};
