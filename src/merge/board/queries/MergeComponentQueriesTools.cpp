// Tools: what lights up while one is dragged, and those that act on the whole board.
#include <numbers>

#include "engine/motion/Tween.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/MergeMainBoardMaskRoot.h"
#include "merge/board/queries/BoardQueries.h"
#include "merge/fronts/BoardOfferFronts.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/fronts/TutorialFront.h"
#include "services/experiments/ABTestManager.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTLevelItemEffect.h"
#include "tables/props/DTMergeLevelGoodsCollect.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"
#include "ui/MaskToken.h"

using BoardQueries::IsFree;

namespace {
// The props that say yes; each also marks itself.
template <class Question>
PropList Ask(const PropList& props, Question works) {
    // Goes through the whole list without stopping at the first yes, because the question also has
    // to reach the props that say no.
    PropList targets;
    for (auto& prop : props)
        if (prop && works(*prop)) targets.push_back(prop);
    return targets;
}
}  // namespace

// ---- Dragged tools

void MergeComponent::LightUp(PropList targets, PropLogic& dragged) {
    // The list is taken by value so that the dragged prop can join it and be raised along with its
    // targets. Without a mask root nothing is raised, but the marks that the props made while
    // being asked remain.
    targets.push_back(&dragged);
    if (MergeMainBoardMaskRoot* mask = GetMaskRoot()) mask->SetSquareLayerFront(targets);
}
// Which props were lit is not remembered, so each prop on the board is told to forget, including
// those that said no. A null method skips that and only resets the layers.
void MergeComponent::LowerTargets(void (PropLogic::*forget)()) {
    for (auto& prop : GetAllProps())
        if (prop && forget) (*prop.*forget)();
    if (MergeMainBoardMaskRoot* mask = GetMaskRoot()) mask->ResetSquareLayer();
}

void MergeComponent::OnAddTimesPropDragStart(PropLogic& dragged) {
    const auto* table = TableOf<DTMergeLevelGoodsCollect>();
    const LevelGoodsCollectData* card = table ? table->GetDataRow(dragged.propId) : nullptr;
    // Without a row for the dragged prop there is no item to match, so no prop is asked and
    // nothing lights up.
    if (!card) return;
    LightUp(Ask(GetAllProps(),
                [&](PropLogic& prop) {
                    // The dragged prop is asked too, but is kept out of the answer because LightUp
                    // adds it itself.
                    return prop.OnAddTimesPropDragStart(card->itemId, dragged.propId) &&
                           &prop != &dragged;
                }),
            dragged);
}
void MergeComponent::OnAddTimesPropDragEnd() {
    LowerTargets(&PropLogic::OnAddTimesPropDragEnd);
}

void MergeComponent::OnScissorsPropDragStart(PropLogic& dragged) {
    LightUp(
        Ask(GetAllProps(), [&](PropLogic& prop) { return prop.OnScissorPropDragStart(dragged); }),
        dragged);
}
void MergeComponent::OnScissorsPropDragEnd() {
    LowerTargets(&PropLogic::OnScissorPropDragEnd);
}

void MergeComponent::OnWildCardPropDragStart(PropLogic& dragged) {
    LightUp(
        Ask(GetAllProps(), [&](PropLogic& prop) { return prop.OnWildCardPropDragStart(dragged); }),
        dragged);
}
void MergeComponent::OnWildCardPropDragEnd() {
    LowerTargets(&PropLogic::OnWildCardPropDragEnd);
}

void MergeComponent::OnRestorationPotionPropDragStart(PropLogic& dragged) {
    LightUp(Ask(GetAllProps(),
                [&](PropLogic& prop) { return prop.OnRestorationPotionPropDragStart(dragged); }),
            dragged);
}
void MergeComponent::OnRestorationPotionPropDragEnd() {
    LowerTargets(&PropLogic::OnRestorationPotionPropDragEnd);
}

void MergeComponent::OnDuplicateCameraPropDragStart(PropLogic& dragged) {
    const int cameraLevel = dragged.propData->Level;
    LightUp(Ask(GetAllProps(),
                [&](PropLogic& prop) {
                    // The question stands first so that it reaches every prop; the ID comparison
                    // then also lights props with the same ID as the dragged one.
                    return prop.OnDuplicateCameraPropDragStart(dragged, cameraLevel) ||
                           prop.propId == dragged.propId;
                }),
            dragged);
}
void MergeComponent::OnDuplicateCameraPropDragEnd() {
    LowerTargets(&PropLogic::OnDuplicateCameraPropDragEnd);
}

void MergeComponent::OnSingleAcceleratorDragStart(PropLogic& dragged) {
    const PropList waiting =
        Ask(GetAllProps(), [](PropLogic& prop) { return prop.OnSingleAcceleratorDragStart(); });
    // Unlike the other tools, the accelerator raises nothing, not even itself, when no prop has
    // any use for it.
    if (!waiting.empty()) LightUp(waiting, dragged);
}
void MergeComponent::OnSingleAcceleratorDragEnd() {
    // No method to forget with is passed, so only the layers are reset.
    LowerTargets(nullptr);
}

// ---- The whole board

void MergeComponent::FullBoardAccelerate(const Square& orientSquare, int increaseNum) {
    constexpr float Tail = 0.2f;
    const auto delayOf = [&](const PropLogic& prop) {
        const Square* square = prop.GetSquare();
        return square ? CalculateFullAccelerateDelayTime(
                            DistanceBetweenTwoSquare(square, &orientSquare))
                      : 0;
    };
    float longest = 0;
    for (auto& prop : GetAllProps()) {
        const Square* square = prop->GetSquare();
        // The prop on orientSquare and those without a square show no animation and do not
        // lengthen the mask, but the loop further down still speeds up their timers.
        if (!square || square == &orientSquare) continue;
        const float delay = delayOf(*prop);
        prop->ShowTimeAcceleratedAnim(delay, false);
        longest = std::max(longest, delay);
    }
    const auto mask = std::make_shared<MaskToken>(GlobalMaskReason::GlobalAccelerate);
    // The mask outlasts the start of the last animation by Tail: with a longest delay of 0.6 it
    // drops after 0.8 seconds. The action holds a share of the token, which keeps it alive after
    // this method returns.
    GameManager::Task->AddDelayTriggerTask(longest + Tail, Always([mask] { mask->Drop(); }));
    // The hourglass is spent now, and the board may be gone before the wave has passed.
    for (auto& prop : GetAllProps())
        if (prop) prop->SpeedUpGeneratorTimer(static_cast<float>(increaseNum), delayOf(*prop));
    SavePropDistributedMap();
}

// Only asks and changes nothing: true when the free props with an effect row have a positive
// weight in total. A missing table means false.
bool MergeComponent::MagicWandPreCheck() const {
    const auto* effects = TableOf<DTLevelItemEffect>();
    if (!effects) return false;
    int weight = 0;
    for (auto& prop : GetAllProps()) {
        const auto* effect = effects->GetLevelItemEffectData(prop->propId);
        if (effect && IsFree(*prop)) weight += effect->fireworksSeriesWeight;
    }
    return weight > 0;
}

void MergeComponent::MagicWandAddTimes(int randomTimes) {
    const auto* effects = TableOf<DTLevelItemEffect>();
    if (!effects) return;
    // The two lists run in parallel: a place drawn from ids is used as an index into props, so
    // both must grow together.
    struct Group {
        PropList props;
        std::vector<int> ids;
    };
    SlotMap<int, Group> groups;
    std::vector<int> series;
    for (auto& prop : GetAllProps()) {
        if (!IsFree(*prop) || !prop->propData->IsGenerator() ||
            !effects->GetLevelItemEffectData(prop->propId))
            continue;
        Group& group = groups[prop->propData->Series];
        // The ids are still empty only when a series is met for the first time, so each series is
        // listed once.
        if (group.ids.empty()) series.push_back(prop->propData->Series);
        group.props.push_back(prop);
        group.ids.push_back(prop->propId);
    }
    SlotMap<PropLogic*, int> gifts;
    for (auto& [chosen, times] : effects->GetSeriesIDTimesDicForTargetTimes(randomTimes, series)) {
        // Find is dereferenced unchecked, which relies on the table choosing only from the series
        // passed to it.
        const Group& group = *groups.Find(chosen);
        for (int i = 0; i < times; ++i) {
            const int place = effects->GetRandomPropPlace(group.ids);
            // Draws are added up first, so each prop gets one call with its total: draws of places
            // 0, 0 and 1 give the first prop 2 uses and the second 1.
            ++gifts[group.props[static_cast<std::size_t>(place)].Get()];
        }
    }
    for (auto& [prop, uses] : gifts) prop->MagicWandAddExtraManualCapacity(uses);
    SavePropDistributedMap();
}

void MergeComponent::VortexAllProps(Transform& target, Transform& former, Action<> callback) {
    constexpr float FullTurn = -540;    // degrees
    constexpr float FarthestWay = 615;  // layout units; what is farther off waits no longer
    constexpr float BackAfter = 4;      // seconds
    // The board is noted now, because RecentType may be another one when the delayed action runs.
    // On the main board nothing moves and the callback runs at once.
    const MergeComponentType board = RecentType;
    if (board == MergeComponentType::MainBoard_1) return callback();
    for (auto& prop : GetAllProps()) {
        Prop* view = prop->GetProp();
        if (!view || prop->IsImmovable() || prop->IsPetrified() ||
            prop->propData->propType == PropType::Gate_26)
            continue;
        view->SetMovementState(PropMovementState::VortexAnim);
        // Under the new parent the local position is the offset from target, so shrinking it to
        // zero ends the spiral exactly there.
        view->GetObject().SetParent(&target.GetObject(), Keep::WorldPlace);
        const Vector2 from = view->GetTransform().GetLocalPosition();
        // At t = 0.5 the offset has turned by -270 degrees and is half as long, and the scale is
        // 0.75. The scale stays 1 until t = 1/3 and then falls to 0.
        const auto spiral = [view, from](float t) {
            const float angle = t * FullTurn * std::numbers::pi_v<float> / 180;
            const Vector2 turned{from.x * std::cos(angle) - from.y * std::sin(angle),
                                 from.x * std::sin(angle) + from.y * std::cos(angle)};
            view->GetTransform().SetLocalPosition(turned * (1 - t));
            view->GetTransform().SetScale(std::min((1 - t) * 1.5f, 1.0f));
        };
        // The delay grows from 1 at the target to 1.5 at FarthestWay and beyond. With a run of 2
        // the last prop arrives at 3.5, before BackAfter hands the views back.
        Motion::Number(*view, 0, 1, 2, On(view, spiral))
            .Ease(Ease::InOutQuad)
            .Delay(1 + 0.5f * std::min(from.Length() / FarthestWay, 1.0f));
    }
    const Ref<Transform> home = &former;
    GameManager::Task->AddDelayTriggerTask(
        BackAfter, On(this, [=, this] {
            // Every view of that board goes back, including those that never moved. If home or the
            // board's props are gone this is skipped, but the callback still runs.
            if (home && Of(board).props)
                for (auto& prop : Of(board).props->All())
                    if (const Prop* view = prop->GetProp())
                        view->GetObject().SetParent(&home->GetObject(), Keep::WorldPlace);
            callback();
        }));
}

void MergeComponent::AnimateAllBoxBrokenEffect(int level) {
    for (auto& prop : GetAllProps())
        if (prop) prop->AnimateBoxBroken(level);
}

void MergeComponent::DebugDestroyAllGeneratorMark() {
    for (auto& prop : GetAllProps()) prop->Debug_DisableAllGeneratorMark();
}

// ---- Bubbles

void MergeComponent::FreezeAllBubbleCountDown() {
    for (auto& prop : GetAllProps()) prop->isBubbleCoutDownFreeze = true;
}
void MergeComponent::ResumeAllBubbleCountDown() {
    for (auto& prop : GetAllProps()) prop->isBubbleCoutDownFreeze = false;
}

bool MergeComponent::IfCanGenerateANewBubbleOf(int propID, int maxBubbleCount,
                                               int adsBoxPropID) const {
    int count = 0;
    for (auto& prop : GetAllProps()) {
        if (!prop->isInBubble) continue;
        // The ad box does not use up the limit, yet a second bubble with its ID is still refused
        // by the next test. With a limit of 2, one other bubble leaves room and two do not.
        if (prop->propId != adsBoxPropID) ++count;
        if (prop->propId == propID || count >= maxBubbleCount) return false;
    }
    return true;
}

// ---- The generator pack

bool MergeComponent::CheckIfNeedToTriggerTurboPack(const PropLogic& clicked) {
    constexpr int FirstLevel = 5;
    constexpr auto LastStepBefore = MergeGuideType::MergeGuide_37_1;
    constexpr std::int64_t OfferSeconds = 6 * TimeUtil::SECONDS_PER_HOUR;
    constexpr const char* Offer = "TurboPackPopUp";
    if (!TurboPackFront::Get().IsOn()) return false;
    const PlayerDataComponent& player = *GameManager::PlayerData;
    PlayerBehaviorModel& records = PlayerBehaviorModel::Instance();
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    // While an earlier offer still runs, no new one starts; from its end second on, a click can
    // start the next.
    if (ABTestManager::PlayerIsIAPScheme() || now < records.GetTurboPackEndTimeStamp() ||
        player.GetAnimLevel() < FirstLevel || !TutorialFront::Get().IsFinished(LastStepBefore) ||
        !clicked.propData->IsGenerator())
        return false;
    const auto canStillGive = [&](const Ref<PropLogic>& prop) {
        return prop->propData->propType == clicked.propData->propType &&
               prop->propData->Series == clicked.propData->Series && prop->CanGenerate();
    };
    // The clicked prop is among those checked, so it must be spent itself.
    if (std::ranges::any_of(GetAllProps(), canStillGive)) return false;
    // The end time is stored before the event and the popup, so that whoever reads it in response
    // finds the new one. An offer begun at 1000000 ends at 1021600.
    records.SetTurboPackEndTimeStamp(now + OfferSeconds);
    GameManager::Event->Fire(CommonEventArgs{CommonEventType::TurboPackStatusChange});
    GameManager::UI->ShowUIFormWithGlobalMask(Offer);
    return true;
}
