#include "ReferenceStep.h"

#include "References.h"

namespace content {

void CheckReferences(Compiler& compiler) {
    const References known(compiler);
    CheckProps(compiler, known);
    CheckMaking(compiler, known);
    CheckTrade(compiler, known);
}

}  // namespace content
