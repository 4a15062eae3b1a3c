/*
 * Restarts an effect object and hides it again through a delayed task. `task` and `shown` describe
 * the one running play; 0 and null mean that there is none, so Stop may be called at any time.
 */
#include "ui/effects/TimedEffect.h"

#include "engine/motion/Particles.h"
#include "engine/scene/SceneObject.h"
#include "framework/steps/TaskComponent.h"

void TimedEffect::Play(SceneObject& effect, float seconds, Action<> over) {
    Stop();
    shown = &effect;
    effect.SetActive(false);
    effect.SetActive(true);
    for (Particles* particles : effect.FindAllBeneath<Particles>())
        if (!particles->IsPlaying()) particles->Play();  // one that does not start by itself
    task = GameManager::Task->AddDelayTriggerTask(seconds, On(this, [this, over = std::move(over)] {
                                                      // Stop comes first: after `over` it would end a play
                                                      // that `over` had just begun.
                                                      Stop();
                                                      over();
                                                  }));
}

void TimedEffect::Stop() {
    if (task != 0) GameManager::Task->RemoveDelayTriggerTask(std::exchange(task, 0));
    if (shown) shown->SetActive(false);
    shown = nullptr;
}
