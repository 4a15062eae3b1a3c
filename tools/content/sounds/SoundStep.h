// Renders the recipes of content/sound/*.sound and the music of *.music to sound/NAME.ogg.
#pragma once

namespace content {

class Compiler;
void CompileSounds(Compiler& compiler);

}  // namespace content
