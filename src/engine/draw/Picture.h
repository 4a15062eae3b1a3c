// A picture: a part of a texture, with the borders that keep their size when it is stretched.
#pragma once

#include <memory>
#include <string>

#include "engine/base/Geometry.h"

class Texture;  // one page in the graphics memory; knows its grey twin

struct Picture {
    std::string address;  // "GeneralAtlas[plate]"
    std::shared_ptr<Texture> texture;
    Rect part;     // in texture pixels, from the upper left
    Vector2 size;  // natural size in layout units
    float borderLeft = 0, borderRight = 0, borderTop = 0, borderBottom = 0;  // in texture pixels
    float pixelsPerUnit = 1;
    bool HasBorder() const { return borderLeft + borderRight + borderTop + borderBottom > 0; }
};
using PicturePtr = std::shared_ptr<const Picture>;
