// Every figure that the bench prints. Each is measured by the function beside its name, which
// stands in a file of its own.
#include "bench/Bench.h"

double BuildScreen();
double DrawPictures();
double FormatTexts();

const std::vector<Row>& Rows() {
    static const std::vector<Row> rows = {
        {"format 1,000 texts", FormatTexts, AtMost(1, "ms")},
        {"500 moving pictures, scene to bare library", DrawPictures, AtMost(1.3, "x")},
        {"build a screen of 60 widgets", BuildScreen, AtMost(2, "ms")},
    };
    return rows;
}
