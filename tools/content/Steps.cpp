#include "Compiler.h"
#include "fonts/FontStep.h"
#include "layouts/LayoutStep.h"
#include "pictures/PictureStep.h"
#include "skeletons/SkeletonStep.h"
#include "sounds/SoundStep.h"
#include "tables/TableStep.h"

namespace content {

const std::vector<Step>& Steps() {
    static const std::vector<Step> steps = {
        {"pictures", CompilePictures},
        {"fonts", CompileFonts},
        {"sounds", CompileSounds},
        {"tables", CompileTables},
        // After the pictures that they show:
        {"skeletons", CompileSkeletons},
        {"layouts", CompileLayouts},
    };
    return steps;
}

}  // namespace content
