/*
 * Plays a puff whose object is loaded once and kept in `effect`; a later play restarts it by
 * switching it off and on.
 */
#include "ui/effects/DisappearEffect.h"

#include "engine/scene/SceneObject.h"
#include "framework/steps/TaskComponent.h"

namespace {
constexpr float CoveredSeconds = 0.4f, FinishedSeconds = 0.6f;
}

void DisappearEffect::Play(SceneObject& slot, Action<> onFullyCovered, Action<> onFinished) {
    if (SceneObject* loaded = effect.GetObject()) {
        loaded->SetActive(false);
        loaded->SetActive(true);
        onFullyCovered();
        GameManager::Task->AddDelayTriggerTask(FinishedSeconds, onFinished);
        return;
    }
    effect = Assets::Instantiate(
        "FX_GiftBox_Disappear_Ill", &slot, On(this, [=] {
            // Both waits start together when the object arrives, so the second ends 0.2 s after
            // the first.
            GameManager::Task->AddDelayTriggerTask(CoveredSeconds, onFullyCovered);
            GameManager::Task->AddDelayTriggerTask(FinishedSeconds, onFinished);
        }));
}
