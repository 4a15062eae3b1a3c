/*
 * Runs the stages of a cover: closing, waiting while closed, and opening, with the motions left to
 * the derived class's Close and Open. OnShowInit starts the closing, and OnClosed marks its end
 * and runs the opener's action. A passed check, an outside call or the time limit then leads to
 * StartToReveal.
 */
#include "startup/loading/LoadingCover.h"

#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "services/device/SystemInfoManager.h"

void LoadingCover::OnShowInit() {
    UIForm::OnShowInit();
    enterAnimIsFinished = inExitAnim = false;
    closedTime = 0;
    // Both actions are cleared here, so an opener has to register them after this has run.
    OnCoverComplete = nullptr;
    CheckFinish = nullptr;
    Close();
}

void LoadingCover::OnShow(const ShowAction& shown, const Value& userData) {
    GetObject().SetActive(true);
    UIForm::OnShow(shown, userData);
}

void LoadingCover::OnHide(const Action<>& hidden, const Value& userData) {
    GetObject().SetActive(false);
    UIForm::OnHide(hidden, userData);
}

void LoadingCover::OnRelease() {
    OnCoverComplete = nullptr;
    CheckFinish = nullptr;
    UIForm::OnRelease();
}

void LoadingCover::RegisterOnCoverComplete(Action<> action) {
    OnCoverComplete = std::move(action);
    if (enterAnimIsFinished) std::exchange(OnCoverComplete, nullptr)();
}

void LoadingCover::OnClosed() {
    enterAnimIsFinished = true;
    std::exchange(OnCoverComplete, nullptr)();
}

void LoadingCover::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    UIForm::OnUpdate(elapseSeconds, realElapseSeconds);
    if (!IsWaiting()) return;
    // Counts only while the cover waits, so the 20 seconds leave out the closing motion.
    closedTime += elapseSeconds;
    if (closedTime < LongestCover) return;
    Log::Error("what {0} covers does not get ready", UIFormName);
    StartToReveal();
}

bool LoadingCover::RevealIfReady() {
    bool isReady = false;
    Safely("check of a covered screen", [&] { CheckFinish(isReady); });
    if (isReady) StartToReveal();
    return isReady;
}

void LoadingCover::StartToReveal() {
    // Several paths lead here; only the first call for a showing opens the cover.
    if (std::exchange(inExitAnim, true)) return;
    SystemInfoManager::SetToNormalFrameRate();
    Open();
}
