#include "engine/draw/text/Lines.h"

namespace {
Lines BreakLines(const ShapedText& text, float width, int closestToBreak) {
    Lines lines;
    Line line;
    const auto end = [&](int to) {
        line.to = to;
        line.width = 0;
        float reached = 0;
        for (int i = line.from; i < to; ++i) {
            reached += text.clusters[i].advance;
            if (!text.clusters[i].blank) line.width = reached;
        }
        lines.widest = std::max(lines.widest, line.width);
        lines.lines.push_back(line);
    };
    float reached = 0;
    int lastBreak = -1;
    const int count = static_cast<int>(text.clusters.size());
    for (int i = 0; i < count; ++i) {
        const Cluster& cluster = text.clusters[i];
        if (cluster.newLine) {
            end(i);
            line.from = i + 1;
            reached = 0;
            lastBreak = -1;
            continue;
        }
        if (cluster.breakBefore && cluster.tie <= closestToBreak && i > line.from) lastBreak = i;
        // A hair of tolerance, so that a text fits a rectangle of its own preferred size.
        if (!cluster.blank && i > line.from &&
            reached + cluster.advance > width * 1.0005f + 0.001f) {
            if (lastBreak < 0) lines.brokeWord = true;
            const int next = lastBreak < 0 ? i : lastBreak;
            lines.brokenTie = std::max<int>(lines.brokenTie, text.clusters[next].tie);
            end(next);
            line.from = next;
            lastBreak = -1;
            reached = 0;
            i = next;
            reached = text.clusters[i].advance;
            continue;
        }
        reached += cluster.advance;
    }
    end(count);
    return lines;
}
}  // namespace

Lines BreakLines(const ShapedText& text, float width) {
    constexpr int ClosestTie = 2;
    Lines lines = BreakLines(text, width, ClosestTie);
    for (int tie = 0; tie < lines.brokenTie; ++tie) {
        Lines better = BreakLines(text, width, tie);
        if (!better.brokeWord && better.lines.size() == lines.lines.size()) return better;
    }
    return lines;
}

std::vector<int> OrderOfDrawing(const ShapedText& text, const Line& line) {
    std::vector<int> order;
    int highest = 0;
    int last = line.to;
    while (last > line.from && text.clusters[last - 1].blank) --last;
    for (int i = line.from; i < last; ++i) {
        order.push_back(i);
        highest = std::max<int>(highest, text.clusters[i].level);
    }
    // From the innermost direction outward, each stretch of it is turned round.
    for (int level = highest; level > 0; --level) {
        for (auto from = order.begin(); from != order.end();) {
            const auto to = std::find_if(from, order.end(),
                                         [&](int i) { return text.clusters[i].level < level; });
            std::reverse(from, to);
            from = std::find_if(to, order.end(),
                                [&](int i) { return text.clusters[i].level >= level; });
        }
    }
    return order;
}
