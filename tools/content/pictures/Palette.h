// The tones of the game, from content/art/palette.txt: one a line, with its rim and the darker edge
// that makes a thing look like a key to be pressed.
//   do-it  #6cc04a  rim #8ccf62  edge #4c9a2e
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "../Report.h"

namespace content {

struct Tint {
    double r = 0, g = 0, b = 0, a = 1;
};
Tint Mix(const Tint& from, const Tint& to, double part);

struct Tone {
    Tint fill, rim, edge;
};

class Palette {
public:
    static Palette Read(const std::string& name, const std::string& text, Report& report);

    const Tone* Find(std::string_view name) const;
    // "do-it", "do-it.edge", "dark@62" (alpha in per cent). An unknown name is reported.
    Tint Colour(std::string_view name, const Place& place, Report& report) const;

private:
    std::map<std::string, Tone, std::less<>> tones;
};

}  // namespace content
