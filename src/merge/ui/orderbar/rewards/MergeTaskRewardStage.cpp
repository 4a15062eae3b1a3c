/*
 * Carries one reward from its card to its receiver. After Show and Reveal, one of four ways is
 * taken: a hop, a fade behind a flyer, a flight along a route, or collection on the spot. The two
 * ways with a route go through HasUsableRoute and TryCollect, and fall back to Invalidate when the
 * route goes away. Most paths close in End, which gives the reports still owed; a route that takes
 * the stage over is left to finish with it.
 */
#include "merge/ui/orderbar/rewards/MergeTaskRewardStage.h"

#include <array>

#include "engine/base/Chance.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "merge/ui/orderbar/rewards/MergeTopBarRewardPresentationPolicy.h"
#include "player/items/GameExtension.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/MainBoardBehaviours.h"
#include "plugins/OrderBehaviours.h"

using namespace MergeTopBarRewardPresentationPolicy;

FIELDS_OF(MergeTaskRewardStage, image, countText)

GroupAlpha& MergeTaskRewardStage::GetAlpha() const {
    return GetObject().FindOrAdd<GroupAlpha>();
}

void MergeTaskRewardStage::Show(const MergeItemData& reward) {
    item = reward;
    picture.Load(*image, item, {}, false);
    countText->GetObject().SetActive(item.itemType == static_cast<int>(MergeItemDataType::Item));
    GameExtension::SetItemAddText(*countText, item);
}

void MergeTaskRewardStage::Reveal() {
    GetTransform().SetScale(0);
    Motion::Scale(*this, 1, RewardRevealDuration).Ease({Ease::OutBack, RewardRevealOvershoot});
}

// The reports and the receiver are moved out first, so a second End finds nothing to tell. The
// reports live on the stack and run after Destroy, when no member may be touched any more.
void MergeTaskRewardStage::End() {
    const Action<> reports[] = {std::exchange(collectStarted, {}), std::exchange(completed, {})};
    if (const ReceiverRef receiver = std::exchange(propReceiver, nullptr))
        Safely("Reward stage completion failed.", [&] { receiver->OnFlyEnd(item); });
    GetObject().Destroy();
    for (const Action<>& report : reports) report();
}

// The hop's height is random and may be negative, so some rewards dip instead of rising. `arrived`
// runs in addition to the stage's own reports.
void MergeTaskRewardStage::JumpTo(Vector2 worldPosition, Action<> arrived) {
    constexpr float Seconds = 0.5f;
    Motion::Scale(*this, 0.4f, Seconds).Ease(Ease::InSine);
    Motion::Jump(*this, worldPosition, Chance::Range(-0.02f, 0.02f), 1, Seconds)
        .Ease(Ease::InSine)
        .OnComplete(On(this, &MergeTaskRewardStage::End))
        .OnComplete(std::move(arrived));
}

// Counted from the call: the fade runs from 0.2 to 0.5 seconds, the start of collecting is
// reported at 0.3, and the stage ends at 0.5.
void MergeTaskRewardStage::FadeBehindFlyer() {
    Sequence(*this)
        .Insert(FirstWaveStageFadeDelay, Motion::Fade(GetAlpha(), 0, FirstWaveStageFadeDuration))
        .InsertCall(FirstWaveSlotReleaseDelayAfterCollect, collectStarted)
        .OnComplete(On(this, &MergeTaskRewardStage::End));
}

void MergeTaskRewardStage::FlyTwoLegs(Vector2 hoverPlace, float finalCollectDelay,
                                      const Particles& hoverEffect) {
    if (!HasUsableRoute("No activity reward route. itemId={0}")) return;
    const auto sparkle = [this, effect = Ref<const Particles>(&hoverEffect)] {
        SceneObject& copy = effect->GetObject().Copy(&GetObject());
        copy.SetFirstSibling();
        copy.SetActive(true);
    };
    // Runs on each step, because the unit that owns the route can vanish in mid-flight.
    const auto watchRoute = [this] {
        if (!route->IsUsable()) Invalidate();
    };
    // The end point comes first, then the control near the start and the one near the end. From
    // (0, 0) to (300, 240) the controls are (50, 200) and (350, 340).
    const std::array arc{hoverPlace, GetTransform().GetLocalPosition() + FirstLegControl1,
                         hoverPlace + FirstLegControl2};
    Sequence way(*this);
    way.Append(Motion::PathLocal(*this, arc, FirstLegDuration).Ease(Ease::InQuad))
        .InsertCall(FirstLegEffectStartDelay, On(this, sparkle));
    // Three pulses in a row, starting at 0.5, 0.6 and 0.7 seconds. They end at 0.8, the shortest
    // delay that ResolveFinalCollectDelay gives.
    float at = FirstLegEffectStartDelay;
    for (float pulse : {0.8f, 1.3f, 1.0f})
        way.Insert(std::exchange(at, at + 0.1f), Motion::Scale(*this, pulse, 0.1f));
    way.InsertCall(finalCollectDelay, On(this, &MergeTaskRewardStage::FinalCollect))
        .OnStep(On(this, watchRoute));
}

void MergeTaskRewardStage::FinalCollect() {
    if (!route->IsUsable()) return Invalidate();
    // Stops the flight together with its route watch, which could otherwise invalidate the stage
    // while the route is collecting it.
    Motion::Kill(*this);
    collectStarted();
    if (TryCollect("Activity reward final collect failed. itemId={0}, {1}")) return;
    Motion::Fade(GetAlpha(), 0, 0.1f).OnComplete(On(this, &MergeTaskRewardStage::End));
}

void MergeTaskRewardStage::CollectDirectly() {
    if (!HasUsableRoute("No direct activity reward route. itemId={0}")) return;
    collectStarted();
    if (TryCollect("Direct activity reward collect failed. itemId={0}, {1}")) return;
    Motion::Scale(*this, 0, 0.1f).OnComplete(On(this, &MergeTaskRewardStage::End));
}

// False, and the stage ends, when the reward has no route or that is gone.
bool MergeTaskRewardStage::HasUsableRoute(const char* complaint) {
    if (route && route->IsUsable()) return true;
    // A route that is gone may still want the reward, so Invalidate decides. With no route at all,
    // the reward is offered to the plug-ins instead.
    if (route) {
        Invalidate();
    } else {
        Log::Error(complaint, item.itemID);
        Broadcast();
        End();
    }
    return false;
}

// Returns whether the route has taken the stage over.
bool MergeTaskRewardStage::TryCollect(const char* complaint) {
    // Taken out of the member, so the later End does not report completion again. A route that
    // waits calls it when it is done; otherwise it is called here at once.
    const Action<> done = std::exchange(completed, {});
    try {
        if (route->startFinalCollectAndWait) {
            route->startFinalCollectAndWait(GetTransform(), done);
        } else {
            route->startFinalCollect(GetTransform());
            done();
        }
        return route->finalCollectUsesStage;
    } catch (const std::exception& error) {
        // Completion is reported even after a failure, so whoever waits for this reward is not
        // left hanging. False makes the caller end the stage.
        Log::Error(complaint, item.itemID, error.what());
        done();
        return false;
    }
}

// Ends at once, without a fade, unless the route collects even now and keeps the stage.
void MergeTaskRewardStage::Invalidate() {
    Motion::Kill(*this);
    collectStarted();
    if (!route->collectOnInvalidation ||
        !TryCollect("Invalidated reward route collect failed. itemId={0}, {1}"))
        End();
}

// Each plug-in sees for itself whether the reward is its own.
void MergeTaskRewardStage::Broadcast() {
    auto& registry = CustomContentBehaviourCollection::Instance();
    try {
        for (auto* unit : registry.GetActiveBehaviours<MergeBarUnitBehaviour>())
            unit->OnGetRewardFromTopBar(item, GetTransform());
        for (auto* entrance : registry.GetActiveBehaviours<MainBoardRightEntranceBehaviour>())
            entrance->OnGetRewardFromTopBar(item, GetTransform());
    } catch (const std::exception& error) {
        // The exception stops here, so HasUsableRoute still goes on to End.
        Log::Error("Activity reward fallback failed. itemId={0}, {1}", item.itemID, error.what());
    }
}
