#include "Compiler.h"
#include "pictures/PictureStep.h"

namespace content {

const std::vector<Step>& Steps() {
    static const std::vector<Step> steps = {
        {"pictures", CompilePictures},
    };
    return steps;
}

}  // namespace content
