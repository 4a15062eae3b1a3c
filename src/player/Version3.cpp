/*
 * Packs the first three parts of a version into one number by weights, two decimal digits each for
 * the second and third, which must stay below 100 to keep versions in order.
 */
#include "player/Version3.h"

#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "framework/util/Split.h"
#include "framework/util/WholeNumber.h"

int Version3(std::string_view version) {
    constexpr int weights[] = {10'000, 100, 1};
    int code = 0, parts = 0;
    for (std::string_view part : Split(version, '.')) {
        // Leaves before a fourth part is read as a number, so "1.2.3.beta" still gives 10203.
        if (parts == 3) break;
        // Sum and product saturate, so a huge part ends at the limit instead of wrapping round to
        // a small version.
        code = AddSaturated(code, MultiplySaturated(ReadWholeNumber(part), weights[parts++]));
    }
    if (parts < 3) throw std::invalid_argument(Format("\"{0}\" is no version", version));
    return code;
}
