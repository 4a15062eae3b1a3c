/*
 * Cuts shaped text into lines and puts a line's clusters into drawing order. The inner BreakLines
 * fills lines greedily, given how close a tie it may break; the public one calls it again with
 * stricter limits to spare close ties. LengthenLastLine can then adjust the result, and
 * OrderOfDrawing works on one finished line. Lines are half-open ranges of cluster indices, so
 * they stay valid only for the same ShapedText.
 */
#include "engine/draw/text/Lines.h"

namespace {
// Without blanks at its end.
float WidthOf(const ShapedText& text, int from, int to) {
    float reached = 0, width = 0;
    for (int i = from; i < to; ++i) {
        reached += text.clusters[i].advance;
        if (!text.clusters[i].blank) width = reached;
    }
    return width;
}

Lines BreakLines(const ShapedText& text, float width, int closestToBreak) {
    Lines lines;
    Line line;
    const auto end = [&](int to) {
        line.to = to;
        line.width = WidthOf(text, line.from, to);
        lines.widest = std::max(lines.widest, line.width);
        lines.lines.push_back(line);
    };
    float reached = 0;
    int lastBreak = -1;
    const int count = static_cast<int>(text.clusters.size());
    for (int i = 0; i < count; ++i) {
        const Cluster& cluster = text.clusters[i];
        if (cluster.newLine) {
            // The newline cluster belongs to neither line. One at the very end of the text leaves
            // an empty last line.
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
            // No allowed break on this line: the word is cut before the cluster that overflows.
            if (lastBreak < 0) lines.brokeWord = true;
            const int next = lastBreak < 0 ? i : lastBreak;
            lines.brokenTie = std::max<int>(lines.brokenTie, text.clusters[next].tie);
            end(next);
            line.from = next;
            lastBreak = -1;
            reached = 0;
            // Goes back to the break; the loop continues after it, so the clusters moved down are
            // measured again. The new line keeps at least one cluster, however narrow the width.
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
    // With a brokenTie of 2, limits 0 and 1 are tried in turn. The first that needs no more lines
    // and cuts no word wins.
    for (int tie = 0; tie < lines.brokenTie; ++tie) {
        Lines better = BreakLines(text, width, tie);
        if (!better.brokeWord && better.lines.size() == lines.lines.size()) return better;
    }
    return lines;
}

void LengthenLastLine(const ShapedText& text, Lines& lines, float width) {
    const std::size_t count = lines.lines.size();
    if (count < 2) return;
    Line &before = lines.lines[count - 2], &last = lines.lines[count - 1];
    // A newline cluster between the two leaves a gap in the indices.
    if (before.to != last.from) return;  // the text itself has a break there
    int next = before.to - 1;
    while (next > before.from && (!text.clusters[next].breakBefore || text.clusters[next].tie > 0))
        --next;
    const float longer = WidthOf(text, next, last.to);
    if (next <= before.from || longer > width) return;
    before = {before.from, next, WidthOf(text, before.from, next)};
    last = {next, last.to, longer};
    // One line grew and the other shrank, so the old maximum may be wrong either way.
    lines.widest = std::ranges::max(lines.lines, {}, &Line::width).width;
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
        // Levels 0 0 1 1 2 2 start as 0 1 2 3 4 5; level 2 gives 0 1 2 3 5 4, then level 1 gives 0
        // 1 4 5 3 2.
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
