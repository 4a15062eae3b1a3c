#include "Compiler.h"
#include "fonts/FontStep.h"
#include "pictures/PictureStep.h"

namespace content {

const std::vector<Step>& Steps() {
    static const std::vector<Step> steps = {
        {"pictures", CompilePictures},
        {"fonts", CompileFonts},
    };
    return steps;
}

}  // namespace content
