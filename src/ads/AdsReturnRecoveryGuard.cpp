/*
 * Holds back an action for a second of real time while the game is paused, slowed down and covered
 * in black. RunAfterRecovery stores the action and the end time, and a component on the cover asks
 * each frame whether that time has come. Finishing hides the cover, restores pause and frame rate,
 * and then runs the action.
 */
#include "ads/AdsReturnRecoveryGuard.h"

#include "engine/draw/DrawOrder.h"
#include "engine/draw/Image.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/GameManager.h"

namespace {
constexpr double RecoveryDurationSeconds = 1;
constexpr int FrameRateMeanwhile = 5;
constexpr int CoverOrder = 31'000;  // above the game's screens, below what the device shows

// Runs also while the rest of the game stands still.
struct CoverClock : Component {
    void EachFrame() override { AdsReturnRecoveryGuard::Instance().CheckTime(); }
};
}  // namespace

std::string AdsReturnRecoveryGuard::GetDebugLabel() const {
    return DebugEnableRecovery ? "开 (RV后1s恢复期)" : "关";
}

void AdsReturnRecoveryGuard::RunAfterRecovery(Action<> completion) {
    AdsReturnRecoveryGuard& guard = Instance();
    if (!guard.DebugEnableRecovery) {
        Safely("after an ad", completion);
        return;
    }
    guard.pendingAction = std::move(completion);
    guard.endTime = Clock::RealTime() + RecoveryDurationSeconds;
    // A second Begin during a rest would save the pause and the 5 frames a second as the state to
    // go back to.
    if (!guard.isRecovering) guard.Begin();
}

void AdsReturnRecoveryGuard::Begin() {
    isRecovering = true;
    pauseBeforeRecovery = std::exchange(GameManager::IsPause, true);
    savedTargetFrameRate = App::TargetFrameRate();
    App::SetTargetFrameRate(FrameRateMeanwhile);
    ShowCover();
}

void AdsReturnRecoveryGuard::ShowCover() {
    if (!cover) {
        SceneObject& black = SceneObject::Create("AdsReturnRecoveryBlackOverlay");
        black.Add<Image>().SetColour({0, 0, 0, 1});
        black.Add<DrawOrder>().order = CoverOrder;
        black.Add<CoverClock>();
        black.GetTransform().FillParent();
        cover = &black;
        // Added along with the cover, thus once. When the app goes away, the action runs at once
        // instead of waiting for the return.
        App::paused.Add(On(this, [this](bool isAway) {
            if (isAway) FinishRecoveryImmediately();
        }));
    }
    cover->SetActive(true);
}

void AdsReturnRecoveryGuard::CheckTime() {
    if (Clock::RealTime() >= endTime) FinishRecoveryImmediately();
}

void AdsReturnRecoveryGuard::FinishRecoveryImmediately() {
    // The clock and the pause listener can both get here; the later one finds nothing to do.
    if (!std::exchange(isRecovering, false)) return;
    if (cover) cover->SetActive(false);
    GameManager::IsPause = pauseBeforeRecovery;
    App::SetTargetFrameRate(savedTargetFrameRate);
    // Taken out before it runs, so the action may itself ask for a new rest without losing what it
    // stores.
    Safely("after an ad", std::exchange(pendingAction, nullptr));
}
