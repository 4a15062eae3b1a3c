// Draws the sprites of content/art/*.art and packs them into atlases: pages atlas/NAME-0.png and
// the index atlas/NAME.txt, one sprite a line:
//   sprite page x y width height borderLeft borderRight borderTop borderBottom pixelsPerUnit
// A picture that is loaded alone, such as a background, becomes picture/NAME.png.
#pragma once

namespace content {

class Compiler;
void CompilePictures(Compiler& compiler);

}  // namespace content
