// Brings the typefaces of content/fonts.txt into font/ and writes font/fonts.txt: family, weight
// and file, in the order in which the game asks them for a letter.
#pragma once

namespace content {

class Compiler;
void CompileFonts(Compiler& compiler);

}  // namespace content
