/*
 * Plays the rewards of one served order as stages that travel from the card to their receivers.
 * Start measures the card, makes the stages and sends each one off either directly after a fixed
 * delay or by turn in a queue whose last member also scrolls the row. Each stage joins two
 * barriers when it is made, one for the start of its final collect and one for its completion.
 * When the second opens, Finish has the bar close up and then reports back. Delayed steps are
 * bound to this object or to a stage.
 */
#include "merge/ui/orderbar/rewards/OrderRewardPresentation.h"

#include <algorithm>

#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/LayoutGroups.h"
#include "framework/core/Log.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/HandOver.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/orders/cards/MergeTaskUnitRewardFlyer.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/ui/orderbar/rewards/MergeTaskRewardStage.h"
#include "merge/ui/orderbar/rewards/MergeTopBarRewardPresentationPolicy.h"
#include "merge/ui/orderbar/scrolling/MergeTopBarScrollController.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/MainBoardBehaviours.h"
#include "plugins/OrderBehaviours.h"
#include "rewards/RewardManager.h"
#include "ui/widgets/items/UISingleItem.h"

using namespace MergeTopBarRewardPresentationPolicy;

namespace {
using Alignment = MergeTopBarScrollAlignment;

// Holds pointers to members, so one table serves to test an item, to choose its flyer and sound,
// and to stop the flyers in Cancel.
constexpr struct FirstWaveKind {
    bool (MergeItemData::*is)() const;
    Ref<MergeTaskUnitRewardFlyer> MergeTopBar::*flyer;
    const char* sound;
} FirstWave[] = {
    {&MergeItemData::IsCoin, &MergeTopBar::rewardFlyerForCoin, "SFX_COIN_Hit"},
    {&MergeItemData::IsEnergy, &MergeTopBar::rewardFlyerForEnergy, "SFX_ENERGY_Hit"},
    {&MergeItemData::isExp, &MergeTopBar::rewardFlyerForEXP, "SFX_itemget"},
};

// The first row whose test holds wins; null means that no counter flyer takes the item.
const FirstWaveKind* FindFirstWaveKind(const MergeItemData& item) {
    for (const FirstWaveKind& kind : FirstWave)
        if ((item.*kind.is)()) return &kind;
    return nullptr;
}

// Plug-ins are asked in turn and the first route that is not null wins, so their order decides
// when two would accept the same item.
template <class PlugIn>
RewardRoute AskForRoute(const MergeItemData& item) {
    for (auto* plugIn : CustomContentBehaviourCollection::Instance().GetActiveBehaviours<PlugIn>())
        if (RewardRoute route = plugIn->TryGetTopBarRewardRoute(item)) return route;
    return nullptr;
}

RewardRoute TryResolveActivityRewardRoute(const MergeItemData& item) {
    // These two get no route because FlyToUnit picks them out by item type before it looks at one.
    if (item.IsRaceActivityToken() || item.IsMurmelCoin()) return nullptr;
    const RewardRoute intoBar = AskForRoute<MergeBarUnitBehaviour>(item);
    return intoBar ? intoBar : AskForRoute<MainBoardRightEntranceBehaviour>(item);
}

Vector2 CentreOf(const Transform& rect) {
    return rect.ToWorld(rect.GetRect().Center());
}

void After(float seconds, Action<> action) {
    GameManager::Task->AddDelayTriggerTask(seconds, std::move(action));
}

// A flight that cannot begin must not keep the order waiting.
template <class Flight>
void Try(MergeTaskRewardStage& stage, Flight flight) {
    // The flight may destroy the stage before it throws, so the stage is ended only if it still
    // exists.
    const Ref<MergeTaskRewardStage> alive = &stage;
    try {
        flight();
    } catch (const std::exception& error) {
        Log::Error("Direct task reward presentation failed. itemId={0}, {1}",
                   stage.GetItem().itemID, error.what());
        if (alive) stage.End();
    }
}
}  // namespace

OrderRewardPresentation::OrderRewardPresentation(MergeTopBar& bar,
                                                 MergeTopBarScrollController& scroll,
                                                 OrderRewards shown)
    : bar(bar),
      scroll(scroll),
      rewards(std::move(shown)),
      collectStartGate(On(this, [this] { rewards.onAllFinalCollectStarted(); })),
      collectionGate(On(this, &OrderRewardPresentation::Finish)) {}

void OrderRewardPresentation::Start() {
    Measure();
    std::vector<Stage*> inTurn;
    for (const MergeItemData& item : rewards.rewardList) {
        Stage& stage = AddStage(item);
        // A prop joins the queue only if the bar has a container for additional props. Otherwise
        // its route stays null and it flies directly, like the other rewards.
        if (item.IsMergeProp() && !GoesToGeneratorStorage(item)) {
            stage.propReceiver = RewardManager::Instance().GetReceiverByItemType(item);
            Take(stage, TryCreateAdditionalPropRewardRoute(item));
        }
        if (stage.route) {
            inTurn.push_back(&stage);
        } else {
            After(RewardCollectStartDelay,
                  On(stage, [this, &stage] { Try(stage, [&] { FlyDirectly(stage); }); }));
        }
    }
    const auto& places = rewards.extraRewardPositionRefList;
    for (std::size_t i = 0; const MergeItemData& item : rewards.extraMIDList) {
        Stage& stage = AddStage(item);
        // Surplus extras share the last place: with two places, four extras take places 0, 1, 1
        // and 1. Extras queue even when no route is found for them.
        if (!places.empty())
            stage.GetTransform().SetPosition(
                places[std::min(i++, places.size() - 1)]->GetTransform().GetPosition());
        Take(stage, TryResolveActivityRewardRoute(item));
        inTurn.push_back(&stage);
    }
    // Scheduling waits for both loops, since the hover places depend on the final rightmost route.
    // The gates are sealed last, when every stage has joined them.
    ScheduleInTurn(inTurn);
    collectStartGate.Seal();
    collectionGate.Seal();
}

void OrderRewardPresentation::Measure() {
    // Without a card rect the centre and the width keep their initial values.
    if (!rewards.presentationRect) return;
    const Transform& card = *rewards.presentationRect;
    const Transform& layer = *bar.rewardFlyerRoot;
    centre = layer.ToLocal(CentreOf(card));
    // Subtracting two mapped points cancels the offset between the spaces and leaves the scale: if
    // 0 maps to 250 and the card's width to 350, cardWidth is 100.
    cardWidth = card.ToSpaceOf(layer, {card.GetWidth(), 0}).x - card.ToSpaceOf(layer, {}).x;
}

MergeTaskRewardStage& OrderRewardPresentation::AddStage(const MergeItemData& item) {
    const auto count = static_cast<int>(rewards.rewardList.size() + rewards.extraMIDList.size());
    // The index is read before the stage is added and count covers both lists, so rewards and
    // extras share one spread: two rewards and one extra get indices 0, 1 and 2 of 3.
    const Vector2 place =
        centre + ResolvePosition(static_cast<int>(stages.size()), count, cardWidth);
    Stage& stage = bar.CreateRewardStage(item, bar.rewardFlyerRoot->ToWorld(place));
    stage.collectStarted = collectStartGate.AddParticipant();
    stage.completed = collectionGate.AddParticipant();
    stage.Reveal();
    stages.push_back(&stage);
    return stage;
}

bool OrderRewardPresentation::GoesToGeneratorStorage(const MergeItemData& item) const {
    return rewards.routeGeneratorStorageRewards && item.IsMergeProp() &&
           MergeModel::Instance().IsGeneratorStorageMaterial(item.itemID);
}

// The flight aims at the offset transform while the row scrolls to the container. The container is
// held by Ref, so isCurrent turns false once it is gone or inactive.
RewardRoute OrderRewardPresentation::TryCreateAdditionalPropRewardRoute(
    const MergeItemData& item) const {
    const Ref<Transform> container = bar.GetAdditionalPropUnitTrans();
    if (!container) return nullptr;
    auto route = std::make_shared<MergeTopBarActivityRewardRoute>();
    route->target = bar.GetAdditionalPropUnitOffsetTrans();
    route->scrollTarget = container;
    route->scrollTopBar = route->finalCollectUsesStage = route->collectOnInvalidation = true;
    route->isCurrent = [container] { return container && container->IsActive(); };
    // The item is copied into the closure, because the reference passed in need not last until the
    // final collect.
    route->startFinalCollectAndWait = On(this, [=, this](Transform& source, Action<> done) {
        source.GetObject().Find<Stage>()->JumpTo(bar.GetItemTargetPos(item), std::move(done));
    });
    return route;
}

// Keeps the route whose scroll target has the rightmost centre in the world: of 300, 520 and 410
// the one at 520 stays. A route that does not scroll the bar is stored on the stage but does not
// compete, and a remembered one that has lost its target gives way.
void OrderRewardPresentation::Take(Stage& stage, RewardRoute route) {
    if (!route) return;
    stage.route = route;
    route->NotifyScheduled();
    if (!route->scrollTopBar || !route->ScrollTarget()) return;
    if (!rightmost || !rightmost->ScrollTarget() ||
        CentreOf(*route->ScrollTarget()).x > CentreOf(*rightmost->ScrollTarget()).x)
        rightmost = route;
}

void OrderRewardPresentation::ScheduleInTurn(const std::vector<Stage*>& inTurn) {
    const bool hasFirstWave = std::ranges::any_of(rewards.rewardList, FindFirstWaveKind);
    const auto count = static_cast<int>(inTurn.size());
    for (int turn = 0; turn < count; ++turn) {
        Stage& stage = *inTurn[turn];
        // The hover place is worked out here, before the reward scroll moves the row, and not when
        // the turn comes. The last turn starts that scroll just before its own flight.
        const auto leave = [=, this, &stage, hoverPlace = ResolveHoverPlace(stage)] {
            if (turn == count - 1) StartRewardBarScroll();
            Try(stage, [&] { FlyToUnit(stage, hoverPlace, ResolveFinalCollectDelay(count)); });
        };
        After(ResolveStartDelay(hasFirstWave, turn), On(stage, leave));
    }
}

// Above where its target will be once the row has scrolled.
Vector2 OrderRewardPresentation::ResolveHoverPlace(const Stage& stage) const {
    const float y = centre.y + FirstLegEndYOffset;
    if (!stage.route || !stage.route->target) return {stage.GetTransform().GetLocalPosition().x, y};
    const Transform& row = bar.content->GetTransform();
    // The target is shifted by what the row has yet to scroll: with the content at -100 and a goal
    // of -400 the shift is -300, so a target at 900 is taken at 600. The sum is done in the row's
    // space and then mapped to the stages' layer.
    Vector2 place = row.ToLocal(CentreOf(*stage.route->target));
    if (rightmost && rightmost->ScrollTarget())
        place.x += scroll.GetTargetX(*rightmost->ScrollTarget(), Alignment::Center, 0) -
                   scroll.GetContentX();
    return {row.ToSpaceOf(*bar.rewardFlyerRoot, place).x, y};
}

void OrderRewardPresentation::StartRewardBarScroll() {
    if (!rightmost || !rightmost->IsUsable() || !rightmost->ScrollTarget()->IsActive()) return;
    // Remembers whether the scroll was accepted; Finish passes this on, and the bar scrolls back
    // only if it is true.
    movedToActivity = scroll.ScrollToRect(rightmost->ScrollTarget().Get(), Alignment::Center, 0,
                                          ScrollPace::Swinging(RewardBarScrollDuration));
}

void OrderRewardPresentation::FlyToUnit(Stage& stage, Vector2 hoverPlace, float finalCollectDelay) {
    if (stage.GetItem().IsRaceActivityToken()) {
        HandOver(stage, BarUnits::Race);
    } else if (stage.GetItem().IsMurmelCoin()) {
        // Copied out first, because FlyDirectly may end the stage. Calling it right after the
        // launch spares the order the wait for the landing.
        const Action<> completed = stage.completed;
        FlyDirectly(stage);
        completed();
    } else if (stage.route &&
               stage.route->presentation == MergeTopBarActivityPresentation::Direct) {
        stage.CollectDirectly();
    } else {
        stage.FlyTwoLegs(hoverPlace, finalCollectDelay, *bar.firstLegRewardEffectTemplate);
    }
}

void OrderRewardPresentation::FlyDirectly(Stage& stage) {
    const MergeItemData item = stage.GetItem();
    const Vector2 place = stage.GetTransform().GetPosition();
    RewardManager& manager = RewardManager::Instance();
    // Both gates are told at once, so the order does not wait for the flight into storage. The
    // stage itself ends 0.1 seconds later, whatever the time scale.
    if (GoesToGeneratorStorage(item)) {
        manager.FlyPropToGeneratorStorage(item.itemID, place, 0.5f);
        Sequence(stage).Wait(0.1f).Unscaled().OnComplete(On(&stage, &Stage::End));
        stage.collectStarted();
        return stage.completed();
    }
    if (item.IsMergeMastersScore()) {
        SoundExtension::PlayAudio("SFX_itemget");
        return HandOver(stage, BarUnits::MergeMasters);
    }
    const ReceiverRef receiver = manager.GetReceiverByItemType(item);
    if (!receiver) return stage.End();
    if (const FirstWaveKind* kind = FindFirstWaveKind(item)) {
        SoundExtension::PlayAudio(kind->sound);
        (bar.*kind->flyer)->ShowReward(place, *receiver.Get(), item);
        return stage.FadeBehindFlyer();
    }
    // The receiver is tested again on landing, as it may have gone during the jump. Props are left
    // out here because Start has already put their receiver on the stage.
    stage.JumpTo(receiver->GetItemTargetPos(item), Always([=] {
                     if (receiver && !item.IsMergeProp()) receiver->OnFlyEnd(item);
                 }));
    stage.collectStarted();
}

// The unit shows its own fly-in from where the stage stands. The stage ends even if the unit is
// absent, so that the order is not held up.
void OrderRewardPresentation::HandOver(Stage& stage, const char* unitName) {
    if (const auto* unit = bar.GetGameBarUnit(unitName); unit && unit->GetInstance())
        unit->GetInstance()->ShowRewardFlyIn(stage.GetTransform().GetPosition());
    stage.End();
}

void OrderRewardPresentation::Finish() {
    const auto complete = [this] {
        // Calls a copy of the action, which lasts until the call returns even if the callback
        // destroys this object.
        After(0.01f, On(this, [this] { Action(rewards.onComplete)(); }));
    };
    After(0.2f, On(this, [=, this] {
              if (rewards.cardStays) return complete();
              bar.ScrollBackToRemainingTask(movedToActivity, rewards.presentationRect.Get(),
                                            On(this, complete));
          }));
}

void OrderRewardPresentation::Cancel() {
    // Must come first: ending the stages below would otherwise reach the card through the gates.
    Retire();
    for (const FirstWaveKind& kind : FirstWave) (bar.*kind.flyer)->Stop();
    for (const auto& stage : std::exchange(stages, {}))
        if (stage) stage->End();
}
