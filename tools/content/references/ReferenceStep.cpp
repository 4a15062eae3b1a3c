#include "ReferenceStep.h"

#include "References.h"

namespace content {

void CheckReferences(Compiler& compiler) {
    // A row that could not be read would be missed by everything that names it.
    if (compiler.Errors().HasErrorIn("tables")) return;
    const References known(compiler);
    CheckProps(compiler, known);
    CheckMaking(compiler, known);
    CheckTrade(compiler, known);
}

}  // namespace content
