// The recipes of content/sound/*.sound, one effect a line:
//
//   SFX_Click, SFX_UI_open = tone C6 to=G6 time=60
//   merge_1..11 rise=major room=20% = notes C5,E5,G5 voice=marimba step=70 + noise 3000 time=40
//
// The names of a line share one sound; "1..11" makes eleven, each a step of the scale higher.
// Layers sound together: notes of an instrument, a gliding tone, or noise. Times are milliseconds.
#pragma once

#include <string>
#include <vector>

#include "../Phrase.h"
#include "Track.h"

namespace content {

struct SoundRecipe {
    Place place;
    std::vector<std::string> names;
    std::string head, text;  // what stands left of the "=" after the names, and right of it
    int raise = 0;           // half tones
};

std::vector<SoundRecipe> ReadSounds(const std::string& file, const std::string& text,
                                    Report& report);
Track RenderSound(const SoundRecipe& recipe, Report& report);

}  // namespace content
