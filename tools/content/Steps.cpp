#include "Compiler.h"
#include "fonts/FontStep.h"
#include "layouts/LayoutStep.h"
#include "pictures/PictureStep.h"
#include "sounds/SoundStep.h"
#include "tables/TableStep.h"

namespace content {

const std::vector<Step>& Steps() {
    static const std::vector<Step> steps = {
        {"pictures", CompilePictures},
        {"fonts", CompileFonts},
        {"sounds", CompileSounds},
        {"tables", CompileTables},
        {"layouts", CompileLayouts},  // after the pictures that they show
    };
    return steps;
}

}  // namespace content
