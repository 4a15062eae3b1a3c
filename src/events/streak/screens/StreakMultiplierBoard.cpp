/*
 * Lights one multiplier sign out of a list and plays its celebration on two skeleton layers. Light
 * puts the layers to rest; PlaySkeletonOnce wakes a layer and hides it again when its clip
 * completes.
 */
#include "events/streak/screens/StreakMultiplierBoard.h"

#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"

FIELDS_OF(StreakMultiplierBoard, MultiSkeleton, pointer, activeClip)

namespace {
float PlaySkeletonOnce(Skeleton& figure, const std::string& clip) {
    figure.GetObject().SetActive(true);
    figure.ClearTracks();
    return figure.PlayClip(clip)
        .OnComplete(On(figure, [&figure] { figure.GetObject().SetActive(false); }))
        .GetDuration();
}
}  // namespace

StreakMultiplierBoard& StreakMultiplierBoard::Light(
    const std::vector<Ref<StreakMultiplierBoard>>& boards, int index) {
    for (auto& board : boards) {
        board->GetObject().SetActive(false);
        board->MultiSkeleton->GetObject().SetActive(false);
        board->pointer->GetObject().SetActive(false);
    }
    // An index out of range lights the nearest end: with four boards, 7 lights board 3 and -1
    // lights board 0. The list must not be empty.
    StreakMultiplierBoard& lit = *boards.at(std::clamp<int>(index, 0, std::ssize(boards) - 1));
    lit.GetObject().SetActive(true);
    return lit;
}

float StreakMultiplierBoard::Celebrate() {
    const float seconds = PlaySkeletonOnce(*pointer, "active");
    // When both layers play, the time returned is that of activeClip, not of the pointer's clip.
    return activeClip.empty() ? seconds : PlaySkeletonOnce(*MultiSkeleton, activeClip);
}
