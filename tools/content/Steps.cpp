#include "Compiler.h"
#include "fonts/FontStep.h"
#include "layouts/LayoutStep.h"
#include "orders/OrderStep.h"
#include "pictures/PictureStep.h"
#include "puzzles/PuzzleStep.h"
#include "references/ReferenceStep.h"
#include "remote/RemoteStep.h"
#include "remote/ServiceStep.h"
#include "skeletons/SkeletonStep.h"
#include "sounds/SoundStep.h"
#include "tables/StoryStep.h"
#include "tables/TableStep.h"
#include "texts/TextStep.h"

namespace content {

const std::vector<Step>& Steps() {
    // clang-format off
    static const std::vector<Step> steps = {
        {"pictures", CompilePictures},
        {"fonts", CompileFonts},
        {"sounds", CompileSounds},
        {"tables", CompileTables},
        {"stories", CompileStories},
        {"orders", CompileOrders},
        {"puzzles", CompilePuzzles},
        {"texts", CompileTexts},
        {"references", CheckReferences},  // in tables and orders, to all before them
        {"skeletons", CompileSkeletons},  // after the pictures that they show
        {"layouts", CompileLayouts},      // these too
        {"services", CompileServices},
        {"remote", CompileRemote},        // after everything that it may name
    };
    // clang-format on
    return steps;
}

}  // namespace content
