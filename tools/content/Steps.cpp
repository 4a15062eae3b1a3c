#include "Compiler.h"
#include "fonts/FontStep.h"
#include "pictures/PictureStep.h"
#include "sounds/SoundStep.h"

namespace content {

const std::vector<Step>& Steps() {
    static const std::vector<Step> steps = {
        {"pictures", CompilePictures},
        {"fonts", CompileFonts},
        {"sounds", CompileSounds},
    };
    return steps;
}

}  // namespace content
