// Checks the figures of content/skeletons/ with the game's own reader, and that their pictures
// exist, and brings them into skeleton/.
#pragma once

namespace content {

class Compiler;
void CompileSkeletons(Compiler& compiler);

}  // namespace content
