/*
 * Brings parts of a panel in and out by pairing tweens and delayed tasks with switching the node's
 * object on and off. The callbacks of PopIn and ShrinkOut hang on timers of their own instead of a
 * tween's end, so they still come when another motion has replaced the tween.
 */
#include "rewards/panels/PanelMotion.h"

#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/steps/TaskComponent.h"
#include "ui/widgets/PopIn.h"

namespace {
constexpr float Step = 0.2f;
}

void PanelMotion::PopIn(Transform& node, const Action<>& large) {
    node.GetObject().SetActive(true);
    ::PopIn(node, Step, Step);
    if (large) GameManager::Task->AddDelayTriggerTask(Step, large);
}

void PanelMotion::ShrinkOut(Transform& node, const Action<>& gone) {
    // A PopIn still under way would otherwise compete for the scale.
    Motion::Kill(node);
    const auto end = [&node] {
        node.GetObject().SetActive(false);
        node.SetScale(1);
    };
    // Copies `end`, because this function has returned by the time the tween calls it.
    const auto shrink = [=, &node] { Motion::Scale(node, 0, Step).OnComplete(On(&node, end)); };
    Motion::Scale(node, 1.05f, Step).OnComplete(On(&node, shrink));
    // On a panel that is hidden while it still opens, a late PopIn ends this motion.
    if (gone) GameManager::Task->AddDelayTriggerTask(2 * Step, gone);
}

void PanelMotion::PlayFor(Particles& effect, float seconds) {
    effect.GetObject().SetActive(false);
    effect.GetObject().SetActive(true);
    effect.Play();
    GameManager::Task->AddDelayTriggerTask(
        seconds, On(&effect, [&effect] { effect.GetObject().SetActive(false); }));
}
