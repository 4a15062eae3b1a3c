// Looks whether what the sheets of the board name is there: props, items, recipes, terms, pictures
// and sounds. Finds props that can never be had because they lead to each other.
#pragma once

namespace content {

class Compiler;
void CheckReferences(Compiler& compiler);

}  // namespace content
