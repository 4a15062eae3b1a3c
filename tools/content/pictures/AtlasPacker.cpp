/*
 * Packs boxes onto pages, tallest first, each on the first shared page that has room and there as
 * near the top as it can go. PackBoxes picks one width for all shared pages, keeps a Skyline for
 * each, and writes page and position back into the caller's boxes. The height of a shared page
 * grows only as far as its boxes reach.
 */
#include "AtlasPacker.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <optional>

namespace content {

namespace {

// The upper outline of what was placed so far, as steps from left to right. A new box goes where
// its lower side comes to lie highest on the page.
class Skyline {
public:
    // The steps always run from left to right without gaps and together cover the whole width;
    // Find and Place both rely on it.
    explicit Skyline(int width) : width(width), steps{{0, 0, width}} {}

    struct Spot {
        std::size_t step;
        int x, y;
    };
    // Tries the left end of each step; the box must clear the step that reaches furthest down
    // beneath it. With steps {0,40,30} and {30,10,70}, a box 50 wide would get y 40 at x 0 but y
    // 10 at x 30, and takes the latter. On a tie the leftmost wins.
    std::optional<Spot> Find(int boxWidth, int boxHeight, int limit) const {
        std::optional<Spot> best;
        for (std::size_t i = 0; i < steps.size(); ++i) {
            if (steps[i].x + boxWidth > width) break;
            int y = 0;
            for (std::size_t j = i; j < steps.size() && steps[j].x < steps[i].x + boxWidth; ++j) {
                y = std::max(y, steps[j].y);
            }
            if (y + boxHeight <= limit && (!best || y < best->y)) best = Spot{i, steps[i].x, y};
        }
        return best;
    }

    // The spot must come from Find on the unchanged outline, as it holds an index. In the example
    // above, a box 50x20 leaves {0,40,30}, {30,30,50} and {80,10,20}.
    void Place(const Spot& spot, int boxWidth, int boxHeight) {
        const int right = spot.x + boxWidth;
        steps.insert(steps.begin() + spot.step, {spot.x, spot.y + boxHeight, boxWidth});
        for (std::size_t i = spot.step + 1; i < steps.size() && steps[i].x < right;) {
            const int covered = right - steps[i].x;
            if (covered >= steps[i].width) {
                // `i` stays, because the next step has moved into its place.
                steps.erase(steps.begin() + i);
            } else {
                steps[i].x += covered;
                steps[i].width -= covered;
            }
        }
    }

private:
    struct Step {
        int x, y, width;
    };
    int width;
    std::vector<Step> steps;
};

// Square-like pages: a few small sprites need no page of full width.
int PageWidth(const std::vector<Box>& boxes, int pageSize, int padding) {
    double area = 0;
    int widest = 0;
    for (const Box& box : boxes) {
        if (box.width + 2 * padding > pageSize || box.height + 2 * padding > pageSize) continue;
        area += double(box.width + 2 * padding) * (box.height + 2 * padding);
        widest = std::max(widest, box.width + 2 * padding);
    }
    // Ten boxes of 60x60 with padding 2 need 40960 pixels, a square of about 202, so the width
    // becomes 256.
    int width = 128;
    while (width < pageSize && (width < widest || width < std::sqrt(area))) width *= 2;
    return std::min(width, pageSize);
}

}  // namespace

std::vector<Page> PackBoxes(std::vector<Box>& boxes, int pageSize, int padding) {
    std::vector<std::size_t> order(boxes.size());
    std::iota(order.begin(), order.end(), 0);
    // Sorts indices, so the caller's boxes keep their order, and stably, so boxes of equal size
    // are placed in that order.
    std::ranges::stable_sort(order, [&](std::size_t a, std::size_t b) {
        if (boxes[a].height != boxes[b].height) return boxes[a].height > boxes[b].height;
        return boxes[a].width > boxes[b].width;
    });

    const int width = PageWidth(boxes, pageSize, padding);
    std::vector<Page> pages;
    std::vector<std::pair<int, Skyline>> shared;  // page number and its outline
    for (std::size_t index : order) {
        Box& box = boxes[index];
        const int needWidth = box.width + 2 * padding, needHeight = box.height + 2 * padding;
        if (needWidth > pageSize || needHeight > pageSize) {
            box.page = static_cast<int>(pages.size());
            box.x = box.y = padding;
            pages.push_back({needWidth, needHeight});
            continue;
        }
        std::optional<Skyline::Spot> spot;
        std::size_t at = 0;
        for (; at < shared.size(); ++at) {
            spot = shared[at].second.Find(needWidth, needHeight, pageSize);
            if (spot) break;
        }
        // A new page always has room: its width is at least that of the widest box that fits a
        // page, and taller boxes were dealt with above. `at` is then the index of the new entry.
        if (!spot) {
            shared.emplace_back(static_cast<int>(pages.size()), Skyline(width));
            pages.push_back({width, 0});
            spot = shared[at].second.Find(needWidth, needHeight, pageSize);
        }
        auto& [page, skyline] = shared[at];
        skyline.Place(*spot, needWidth, needHeight);
        box.page = page;
        box.x = spot->x + padding;
        box.y = spot->y + padding;
        pages[page].height = std::max(pages[page].height, spot->y + needHeight);
    }
    return pages;
}

}  // namespace content
