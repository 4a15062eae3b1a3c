/*
 * Brings a chest in with a jump while it grows from half size, then opens it. ownScene is handed
 * to the base class on construction but filled in Enter, so Enter has to run before the chest
 * opens.
 */
#include "events/kit/contest/ContestChestPanel.h"

#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace {
struct ChestClips {
    const char *shut, *open, *rest;
};
constexpr ChestClips Chests[] = {{"idle1", "open1", "open1_1"}, {"idle2", "open2", "open2_1"},
                                 {"idle3", "open3", "open3_1"}, {"idle4", "open4", "open4_1"},
                                 {"idle5", "open5", "open5_1"}, {"idle6", "open6", "open6_1"}};
constexpr float RewardsDelay = 0.35f;
}  // namespace

ContestChestPanel::ContestChestPanel(float jumpSeconds, float growSeconds)
    : JumpingChestPanel(ownScene), jumpSeconds(jumpSeconds), growSeconds(growSeconds) {}

Vector2 ContestChestPanel::StartPosition() const {
    return chestStartTransRef->GetPosition();
}

void ContestChestPanel::Enter() {
    // Indexes count from 1 and are clamped to the table: 0 gives chest 1, and 9 gives chest 6,
    // with skin "6" and entry 5.
    const int index = std::clamp<int>(ChestIndex(), 1, std::size(Chests));
    const ChestClips& clips = Chests[index - 1];
    ownScene = {clips.open, clips.rest, RewardsDelay, -1, ChestTitle::AfterRewards};

    chestRoot->GetObject().SetActive(true);
    chest->GetObject().SetActive(true);
    chest->SetSkin(std::to_string(index));
    chest->PlayClip(clips.shut);
    // Skips to the clip's end, so the chest starts out in its final shut pose.
    chest->GoToLastFrame();

    chestRoot->SetPosition(StartPosition());
    chestRoot->SetScale(0.5f);
    Motion::Jump(*chestRoot, chestEndTransRef->GetPosition(), 0.5f, 1, jumpSeconds);
    // Opening follows the growth, not the jump: if growSeconds is shorter than jumpSeconds, the
    // chest opens before it lands.
    Motion::Scale(*chestRoot, 1, growSeconds).OnComplete(On(this, [this] { Open(); }));
}
