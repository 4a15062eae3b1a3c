// What happens when one prop is dragged over another and dropped there.
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "merge/board/ActivityBoards.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/inventory/attachments/PropAttachmentLogic.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropMerge.h"
#include "merge/props/PropsManager.h"
#include "services/device/GameHapticManager.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"
#include "ui/UIExtension.h"

namespace {
using Use = bool (*)(PropLogic& underneath, PropLogic& dragged);

// The first that works ends the drop.
constexpr Use DropOrder[] = {
    [](PropLogic& to, PropLogic& dragged) { return to.TryMergeScissorProp(dragged); },
    [](PropLogic& to, PropLogic& dragged) { return to.TryMergeProp(dragged); },
    [](PropLogic& to, PropLogic& dragged) { return to.TryStorePropAsMaterial(dragged); },
    [](PropLogic& to, PropLogic& dragged) { return to.TryAddGeneratorTimes(dragged); },
    [](PropLogic& to, PropLogic& dragged) { return to.TryUseScissorProp(dragged); },
    [](PropLogic& to, PropLogic& dragged) { return to.TryUseWildCard(dragged); },
    [](PropLogic& to, PropLogic& dragged) { return to.TryUseDuplicateCameraProp(dragged); },
    [](PropLogic& to, PropLogic& dragged) { return to.TryUseSingleAcceleratorProp(dragged); },
    [](PropLogic& to, PropLogic& dragged) { return to.TryOpenChestWithKey(dragged, true); },
    [](PropLogic& to, PropLogic& dragged) { return to.TryUseConverter(dragged); },
    [](PropLogic& to, PropLogic& dragged) { return to.TryUseRestorationPotion(dragged); },
    [](PropLogic& to, PropLogic& dragged) { return to.TryActivateDog(dragged, true); },
};
// Used as soon as either of the two props is frozen. Only a merge or a wild card gets through the
// ice, while scissors, cameras and the like are not even tried.
constexpr Use DropOrderInIce[] = {
    [](PropLogic& to, PropLogic& dragged) { return to.TryMergeProp(dragged); },
    [](PropLogic& to, PropLogic& dragged) { return to.TryUseWildCard(dragged); },
};

// The states in which the prop underneath accepts a drop. In any other state OnPutOn logs a
// warning and refuses.
bool TakesDrops(PropMovementState state) {
    return state == PropMovementState::Static || state == PropMovementState::NewBouncing ||
           state == PropMovementState::NewBouncingLanding ||
           state == PropMovementState::NewBouncingWithNoScale;
}

bool IsBox(const PropLogic& prop) {
    return prop.propData->propType == PropType::Box_10 ||
           prop.propData->propType == PropType::DynamicBox_14;
}
// Any difference from the maximum counts, so a box with 4 of 5 left is opened.
bool IsOpenedBox(const PropLogic& prop) {
    return prop.curManualCapacity != prop.GetMaxManualCapacity();
}

// Gives null when the manager belongs to another board than the live one, so the rules of one
// board are not applied on another. Without a manager the live type alone decides. Callers must
// expect null.
const ActivityBoardKind* LiveEvent() {
    const PropsManager* input = PropsManager::Instance.Get();
    const MergeComponentType live = GameManager::Merge->RecentType;
    return input && input->mergeType != live ? nullptr : FindActivityBoard(live);
}

// Dragging a tool lights up what it works on.
struct DraggedTool {
    PropType type;
    void (MergeComponent::*start)(PropLogic&);
    void (MergeComponent::*end)();
};
// OnDragStart and OnDragEnd both look here, so one row gives a tool its start and its end
// together.
constexpr DraggedTool Tools[] = {
    {PropType::AddTimesProp_15, &MergeComponent::OnAddTimesPropDragStart,
     &MergeComponent::OnAddTimesPropDragEnd},
    {PropType::Scissors_16, &MergeComponent::OnScissorsPropDragStart,
     &MergeComponent::OnScissorsPropDragEnd},
    {PropType::Duiplicate_23, &MergeComponent::OnDuplicateCameraPropDragStart,
     &MergeComponent::OnDuplicateCameraPropDragEnd},
    {PropType::SingleAccelerator_24, &MergeComponent::OnSingleAcceleratorDragStart,
     &MergeComponent::OnSingleAcceleratorDragEnd},
    {PropType::WildCard_30, &MergeComponent::OnWildCardPropDragStart,
     &MergeComponent::OnWildCardPropDragEnd},
    {PropType::RestorationPotion_34, &MergeComponent::OnRestorationPotionPropDragStart,
     &MergeComponent::OnRestorationPotionPropDragEnd},
};
const DraggedTool* ToolOf(const PropLogic& prop) {
    const auto found = std::ranges::find(Tools, prop.propData->propType, &DraggedTool::type);
    return found == std::end(Tools) ? nullptr : found;
}
}  // namespace

// ---- Dropping

Square* PropLogic::OnPutOn(PropLogic& dragged) {
    if (IsLevelRestricted() || IsViewPending()) return nullptr;
    if (isPetrified || !TakesDrops(GetMovementState())) {
        Log::Warning("OnPutOn MovementState = {0} m_PropLogic.IsPetrified = {1}",
                     EnumName(GetMovementState()), isPetrified);
        return nullptr;
    }
    // Both squares are read before anything is used or merged, since that may take the props off
    // them.
    Square* const here = GetSquare();
    Square* const there = dragged.GetSquare();
    // Once something was done with them neither may be there any more.
    if (UseOrMerge(dragged) || isImmovable || !here || !there) return nullptr;
    // The two change places. If this prop lies at (2, 2) and the dragged one came from (4, 1),
    // this one moves to (4, 1) and the caller gets (2, 2) for the dragged one. Null tells the
    // caller that there is no square to take.
    SetNewSqaure(*there, PropMovementState::Moveing);
    return here;
}

bool PropLogic::UseOrMerge(PropLogic& dragged) {
    // A bubble or stored material on either side rules out all uses, yet the answer is the same
    // false as for props that do not fit, so OnPutOn may still let them change places.
    for (const PropLogic* prop : {this, &dragged})
        if (prop->isInBubble || prop->isGeneratorStorageMaterial) return false;
    const auto works = [&](Use use) { return use(*this, dragged); };
    return IsFrozenProp() || dragged.IsFrozenProp() ? std::ranges::any_of(DropOrderInIce, works)
                                                    : std::ranges::any_of(DropOrder, works);
}

// ---- Merging

// A term that tells the player; none when they may merge.
const char* PropLogic::GetMergeRefusal(const PropLogic& dragged) const {
    const auto either = [&](auto fits) { return fits(*this) || fits(dragged); };
    // Looking at the type of one is enough, because TryMergeProp has already made sure that both
    // have the same id.
    if (IsBox(dragged) && either(IsOpenedBox)) return "WeakHint.ChestCannotMerge";
    // Has to come before the next test, which is also true for finished cooking and would hide
    // this term.
    if (either([](const PropLogic& prop) { return prop.CookingIsFinished(); }))
        return "T_NotEmpty_unable_merge";
    if (either([](const PropLogic& prop) { return prop.IsCookingOrCookingFinished(); }))
        return "T_working_unable_merge";
    // Catches instruments that hold something but have not started.
    if (either([](const PropLogic& prop) { return !prop.ContainingMaterialIsEmpty(); }))
        return "T_NotEmpty_unable_merge";
    return nullptr;
}

bool PropLogic::TryMergeProp(PropLogic& dragged) {
    if (isGeneratorStorageMaterial || dragged.isGeneratorStorageMaterial) return false;
    if (&dragged == this || propId != dragged.propId || !square) return false;
    const auto refuse = [this](const std::string& term) {
        // The hint is shown and the answer is still false, so the drop goes on to the other uses.
        UIExtension::ShowWeakHint(term, square->GetTransform().GetPosition());
        return false;
    };
    if (const char* term = GetMergeRefusal(dragged)) return refuse(term);

    const PropMergeData* route = GameManager::Merge->GetMergeRouteData(propId);
    if (!route) return false;
    const auto& steps = route->MergeRoute();
    // The place after this prop on its route. On a route of 101, 102, 103 the prop 101 is at 0, so
    // next is 1 and gives 102. For 103 next is 3, past the end, so there is no merge. An id that
    // is not on the route lands beyond the end too and is refused the same way.
    const auto next = std::ranges::find(steps, propId) - steps.begin() + 1;
    if (next >= std::ssize(steps)) return false;
    // Nothing is given away for a prop that does not exist.
    const int newPropId = steps[static_cast<std::size_t>(next)];
    if (!TableOf<DTMergePropData>()->GetDataRow(newPropId)) return false;

    const ActivityBoardKind* event = LiveEvent();
    // The event is asked last, so its refusal is only shown for a merge that would otherwise
    // happen.
    const std::string term = event && event->refuseMerge ? event->refuseMerge(propId) : "";
    if (!term.empty()) return refuse(term);
    // Passes the place of the new prop counted from 1, which is 2 for 102 in the route above.
    PropMerge::Start(*this, dragged, newPropId, static_cast<int>(next) + 1);
    return true;
}

void PropLogic::TriggerMergeOccurAround(const Square& center) {
    for (const Square* square : GameManager::Merge->GetSquaresWithinCross(center))
        if (PropLogic* prop = square->GetFilledProp())
            Safely("a merge beside a prop", [&] { prop->OnMergeOccurAround(); });
}

// The cover is copied to a local first, since breaking may clear or replace the member while the
// call is still running.
void PropLogic::OnMergeOccurAround() {
    // Breaking ends it.
    if (const auto cover = attachmentLogic) cover->OnMergeOccurAround();
}

std::vector<MergeItemData> PropLogic::GetRewardWhenMergeList() const {
    const PropType type = propData->propType;
    if (type != PropType::DefaultProp_1 && type != PropType::BattleBoardRewardProp_121) return {};
    const ActivityBoardKind* event = LiveEvent();
    // An event that answers with an empty list has still answered, and the prop then gives
    // nothing. Only an answer without a value falls through to the table.
    if (event && event->mergeRewards)
        if (auto rewards = event->mergeRewards(propId)) return *std::move(rewards);
    return propData->RewardWhenMergeList();
}

void PropLogic::PrepareNotYetGetRewardListWhenMerge() {
    if (GameManager::Merge->RecentType == MergeComponentType::MainBoard_1) return;
    // Narrower than GetRewardWhenMergeList, which also serves BattleBoardRewardProp_121. An empty
    // result leaves the list from before as it was.
    if (propData->propType != PropType::DefaultProp_1) return;
    auto rewards = GetRewardWhenMergeList();
    if (!rewards.empty()) notYetGetRewardList = std::move(rewards);
}

// ---- Dragging

void PropLogic::OnDragStart() {
    if (view) view->OnDragStart();
    if (square) square->SetState(Square::State::Normal);
    if (const DraggedTool* tool = ToolOf(*this)) (*GameManager::Merge.*tool->start)(*this);
    GameHapticManager::PlayPreset(GameHapticPreset::Selection);
}

void PropLogic::OnDragEnd(Square* endSquare) {
    // A square holds one prop, whoever offers it.
    if (endSquare && !endSquare->GetFilledProp()) {
        // The old square lets go before the new one takes hold, so two squares do not claim the
        // same prop. With no end square, or a filled one, this is skipped and the prop keeps the
        // square it had.
        ClearFilledSquare();
        square = endSquare;
        endSquare->SetFilledProp(this);
        GameHapticManager::PlayPreset(GameHapticPreset::Selection);
    }
    if (view) view->OnDragEnd();
    // Runs wherever the prop was dropped, otherwise the squares lit up by OnDragStart would stay
    // lit.
    if (const DraggedTool* tool = ToolOf(*this)) (*GameManager::Merge.*tool->end)();
    // Saved once the square is final, and the event follows, so listeners meet the new layout.
    GameManager::Merge->SavePropDistributedMap();
    GameManager::Event->Fire(ChessboardLayoutChangeEventArgs{});
}

bool PropLogic::OnHoverEnter(PropLogic& hovering) {
    if (isGeneratorStorageMaterial || hovering.isGeneratorStorageMaterial) return false;
    // The view is tested before it is asked, so a prop that is still loading simply answers false.
    return !isPetrified && view && !IsLevelRestricted() && view->OnHoverEnter(hovering);
}

void PropLogic::OnHoverExit() {
    if (!isPetrified && view && !IsLevelRestricted()) view->OnHoverExit();
}
