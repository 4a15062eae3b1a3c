// Lays rectangles side by side on as few pages as they need.
#pragma once

#include <vector>

namespace content {

struct Box {
    int width = 0, height = 0;
    int page = 0, x = 0, y = 0;  // set by PackBoxes
};
struct Page {
    int width = 0, height = 0;
};

// Keeps `padding` free around each box. Boxes too large for a page get one of their own size.
std::vector<Page> PackBoxes(std::vector<Box>& boxes, int pageSize, int padding);

}  // namespace content
