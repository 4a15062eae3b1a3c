// Tells analytics what rewarded ads earn. Small sums are collected first, since each is worth less
// than what the evaluation counts with; the rest of a sum outlives the run.
#pragma once

struct AdEvent;

namespace AdRevenue {
void Report(const AdEvent& paid);
}
