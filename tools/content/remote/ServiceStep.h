// What the outside services' servers hold, for the built-in clients: content/service/NAME.json.
#pragma once

#include "../Compiler.h"

namespace content {
void CompileServices(Compiler& compiler);
}
