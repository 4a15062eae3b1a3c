// What does not come with the game but is downloaded when a player needs it. content/remote.txt:
//
//   server .                                  an address, or a folder seen from the assets
//   group Petal atlas/Petal* layout/Petal*    assets by name, "*" for any text; it comes whole
//
// The catalog of it is the asset remote.txt. A package for phones leaves the assets out that it
// names, and the server holds them.
#pragma once

#include "../Compiler.h"

namespace content {
void CompileRemote(Compiler& compiler);
}
