/*
 * Chains two clips through the completion of the first. The idle loop has already been started
 * when `played` runs.
 */
#include "ui/effects/skeletons/PlayThenLoop.h"

#include "engine/motion/Skeleton.h"

void PlayThenLoop(Skeleton& figure, const std::string& clip, const std::string& idleClip,
                  Action<> played) {
    figure.PlayClip(clip).OnComplete(On(figure, [&figure, idleClip, played = std::move(played)] {
        figure.PlayClip(idleClip, true);
        played();
    }));
}
