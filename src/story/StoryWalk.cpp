#include "story/StoryWalk.h"

#include "framework/core/Log.h"

// Bounded, since such sentences may lead round in a circle.
void StoryWalk::SkipWordless() {
    constexpr int mostSkipped = 1000;
    for (int skipped = 0; current && current->IsWordless(); ++skipped) {
        Log::Warning("skip a sentence for containing empty dialogue Term = {0}", current->dialogue);
        if (skipped < mostSkipped) {
            Advance();
        } else {
            *this = {};
        }
    }
}
