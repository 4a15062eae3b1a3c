/*
 * Times the making of 1,000 short texts; their summed length is checked afterwards, so the work
 * leaves a trace.
 */
#include "bench/Bench.h"
#include "engine/base/Format.h"

double FormatTexts() {
    std::size_t length = 0;
    double time = Milliseconds([&] {
        for (int i = 0; i < 1000; ++i)
            length += Format("{0}/{1:D3} of {2}", i, i % 7, "bread").size();
    });
    if (length == 0) throw std::logic_error("no text was made");
    return time;
}
