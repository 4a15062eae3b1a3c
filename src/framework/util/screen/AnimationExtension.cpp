/*
 * Chooses a figure's clip by the names in its data and plays it from a chosen place. SetToFirst
 * and SetToMid let GetActiveSkeletonName decide; SetToEnd builds on SetToFirst.
 */
#include "framework/util/screen/AnimationExtension.h"

#include "engine/base/Lists.h"

namespace AnimationExtension {
bool IsSkeletonAnimNameExist(const Skeleton& figure, std::string_view clip) {
    return !figure.GetData() || Contains(figure.GetClips(), clip);
}

std::string GetActiveSkeletonName(const Skeleton& figure) {
    const auto clips = figure.GetClips();
    // The list's order decides, not the name: "idle", "02", "active" gives "02".
    for (auto& clip : clips)
        if (clip == "active" || clip == "02") return clip;
    return clips.empty() ? "" : clips.back();
}

void SetToStartOfStartingAnimation(Skeleton& figure) {
    if (!figure.GetData()) return;
    figure.PlayClip(figure.startingClip);
    figure.UpdateNow();
}

void SetToFirst(Skeleton& figure, Action<> completed) {
    figure.PlayClip(GetActiveSkeletonName(figure)).OnComplete(std::move(completed));
}

void SetToMid(Skeleton& figure, float seconds) {
    figure.PlayClip(GetActiveSkeletonName(figure)).SetTime(seconds);
}

void SetToEnd(Skeleton& figure, Action<> completed) {
    SetToFirst(figure, std::move(completed));
    // GoToLastFrame names no clip, so the active one must have been started before.
    figure.GoToLastFrame();
}
}  // namespace AnimationExtension
