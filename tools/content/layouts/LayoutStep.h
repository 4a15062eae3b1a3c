#pragma once

namespace content {
class Compiler;

// Layouts of screens: content/layouts/**/NAME.xml becomes layout/NAME.xml, once it is checked
// against the game's own component classes and the pictures that there are.
void CompileLayouts(Compiler& compiler);
}  // namespace content
