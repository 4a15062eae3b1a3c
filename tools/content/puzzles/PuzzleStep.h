// Makes the two level banks of the cat puzzle from the plan in content/puzzles.txt.
#pragma once

namespace content {

class Compiler;
void CompilePuzzles(Compiler& compiler);

}  // namespace content
