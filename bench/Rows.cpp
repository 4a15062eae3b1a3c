// Every figure that the bench prints. Each is measured by the function beside its name, which
// stands in a file of its own.
#include "bench/Bench.h"

double FormatTexts();

const std::vector<Row>& Rows() {
    static const std::vector<Row> rows = {
        {"format 1,000 texts", FormatTexts, AtMost(1, "ms")},
    };
    return rows;
}
