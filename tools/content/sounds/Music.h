// Music written as notes, one piece a file (content/sound/*.music):
//
//   tempo=84 beats=4 room=30%
//   tune  = | E5 . G5 . C6 . B5 G5 | D5 . G5 . B5 . . _ |
//   chord = | C4+E4+G4 | B3+D4+G4 |
//   musicbox volume=60% pan=-20% : tune tune
//   strings  volume=30%          : chord
//
// The tokens of a bar share it evenly; "." holds the note before, "_" is silence. Voices that are
// shorter than the longest start again. The piece loops without a seam.
#pragma once

#include <string>

#include "../Report.h"
#include "Track.h"

namespace content {

Track RenderMusic(const std::string& file, const std::string& text, Report& report);

}  // namespace content
