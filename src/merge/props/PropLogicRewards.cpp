// Props of event boards that hold rewards. Some release them as soon as there is room; chests, and
// props that can merge no further, wait for taps.
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "merge/board/ActivityBoards.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "player/PlayerDataComponent.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"

namespace {
// The manager of the props decides when there is one; otherwise the board that was opened last
// does.
bool IsOnMainBoard() {
    const PropsManager* input = PropsManager::Instance.Get();
    return input ? input->isMainBoardPropsManager
                 : GameManager::Merge->RecentType == MergeComponentType::MainBoard_1;
}

// An id without a row counts as no chest.
bool IsLockedChest(int propId) {
    const MergePropData* row = TableOf<DTMergePropData>()->GetDataRow(propId, true);
    return row && row->propType == PropType::LockedChest_28;
}
}  // namespace

// Decides between the two ways of giving rewards. The manual method leaves when this is true and
// the automatic one when it is false, so a prop uses one of them and not both.
bool PropLogic::SmallBoardRewardAutoSpawn() {
    const PropType type = propData->propType;
    if (type == PropType::Mineral_27 || type == PropType::Converter_32) return true;
    // A prop without route data is not the last of anything and may still give by itself. With
    // route data, a next neighbour of 0 means that it can merge no further.
    const bool isLastOfRoute =
        GameManager::Merge->GetMergeRouteData(propId) && GetNeighbourOnRoute(1) == 0;
    return !isLastOfRoute && type != PropType::BattleBoardRewardProp_121 &&
           type != PropType::LockedChest_28;
}

// The first behaviour that answers with something other than 0 wins, so their order matters. 0
// means no attachment.
int PropLogic::GetSmallBoardRewardAttachmentID(int propId) {
    auto& content = CustomContentBehaviourCollection::Instance();
    for (const auto* behaviour : content.GetBehaviours<RewardWithAttachmentBehaviour>())
        if (const int attachment = behaviour->GetAttachmentID(propId)) return attachment;
    return 0;
}

// The new prop belongs to the square `on` but starts its bounce at `from`, the place of the giver.
// The result may be empty.
Ref<PropLogic> PropLogic::PutReward(const MergeItemData& reward, Square& on, Vector2 from) {
    MergeComponent::NewProp prop;
    prop.square = &on;
    prop.position = from;
    prop.movementState = PropMovementState::NewBouncing;
    // A bubble carries the reward inside it, so it is made from the whole reward and gets neither
    // a prop id nor an attachment here.
    if (reward.IsBubbleInSmallBoard())
        return GameManager::Merge->GenerateSmallBoardBubbleProp(prop, reward);
    prop.propId = reward.itemID;
    prop.attachmentId = GetSmallBoardRewardAttachmentID(reward.itemID);
    return GameManager::Merge->GenerateProp(prop);
}

// ---- By taps

void PropLogic::InternalSpawnSmallBoardPropRewardManual() {
    if (IsOnMainBoard() || SmallBoardRewardAutoSpawn() || notYetGetRewardList.empty() || !square)
        return;
    // A copy, because the entry is erased or the whole prop released before the reward is put
    // down.
    const MergeItemData reward = notYetGetRewardList.front();
    const Vector2 here = square->GetTransform().GetPosition();
    // Kept because releasing the prop clears its own pointer to the square.
    const Ref<Square> own = square;
    Square* target = GameManager::Merge->GetNearestEmptySquare(GetSquare());
    // With the last reward the prop itself goes, which frees its square. That square is used when
    // the board is full, when the reward is the same prop again, or when one locked chest follows
    // another. So the last reward can be given even on a full board.
    if (notYetGetRewardList.size() == 1) {
        const bool isNextChest = IsLockedChest(propId) && IsLockedChest(reward.itemID);
        if (!target || reward.itemID == propId || isNextChest) target = own.Get();
        EmptyAndLeave();
    } else if (!target) {
        // More rewards are left, so the prop keeps its square and there is no room. The list stays
        // as it was for a later tap.
        return ShowHint("Merge.BoardFull");
    } else {
        notYetGetRewardList.erase(notYetGetRewardList.begin());
        RefreshGeneratorMark();
    }
    // EmptyAndLeave may have released this prop, so what is passed from here on was taken into
    // locals before.
    const Ref<PropLogic> made = PutReward(reward, *target, here);
    const ActivityBoardKind* event = FindLiveActivityBoard();
    if (made && made->propData->propType == PropType::Key_29 && event && event->keyAppeared)
        event->keyAppeared(*made);
    SoundExtension::PlayAudio("SFX_ClickGenerator");
}

void PropLogic::EmptyAndLeave() {
    const ActivityBoardKind* event = FindLiveActivityBoard();
    // The event and the effect need the prop's id and place, so the release comes last.
    if (event && event->chestEmptied) event->chestEmptied(propId);
    CreateGiftBoxDisappearEffect();
    GameManager::Merge->ReleaseProp(this, true);
}

// ---- By itself

void PropLogic::InternalSpawnSmallBoardPropRewardAuto() {
    if (IsOnMainBoard() || notYetGetRewardList.empty() || !SmallBoardRewardAutoSpawn() || !square)
        return;
    const ActivityBoardKind* event = FindLiveActivityBoard();
    // Becomes empty if a listener to a new prop releases this one; the loop checks it before it
    // touches the list again.
    const Ref<PropLogic> self = this;
    bool gaveAny = false;
    while (self && !notYetGetRewardList.empty()) {
        Square* target = GameManager::Merge->GetNearestEmptySquare(GetSquare());
        // What finds no room stays in the list. With three rewards and two empty squares, two are
        // put down and one waits for a later call.
        if (!target) break;
        // Out of the list first, so that nobody who hears of the new prop can take it once more.
        const MergeItemData reward = notYetGetRewardList.front();
        notYetGetRewardList.erase(notYetGetRewardList.begin());
        gaveAny = true;
        PutReward(reward, *target, square->GetTransform().GetPosition());
        if (event && event->propFound && !reward.IsBubbleInSmallBoard())
            event->propFound(reward.itemID);
    }
    // Without a reward given nothing has changed, and a released prop must not be touched.
    if (!self || !gaveAny) return;
    RefreshGeneratorMark();
    // A mineral steps down once it has given everything, not while rewards still wait for room.
    if (propData->propType == PropType::Mineral_27 && notYetGetRewardList.empty())
        MineralPropDowngrade();
}

void PropLogic::PrepareNotYetGetRewardListForBattleBoardRewardProp_121() {
    if (IsOnMainBoard() || propData->propType != PropType::BattleBoardRewardProp_121) return;
    auto rewards = GetRewardWhenMergeList();
    // Replaces what was held instead of adding to it; an empty result leaves the old list alone.
    if (!rewards.empty()) notYetGetRewardList = std::move(rewards);
}

// Puts the next lower prop of the route in place of an emptied mineral. From level 3 it goes to
// the neighbour below; at level 1 `lower` is 0 and the square stays empty.
void PropLogic::MineralPropDowngrade() {
    const Ref<Square> here = square;
    if (!here) return;
    const int lower = propData->Level > 1 ? GetNeighbourOnRoute(-1) : 0;
    // The afterimage needs the view, so it comes before the release.
    if (view && lower != 0) view->LeaveAfterimage();
    GameManager::Merge->ReleaseProp(this, true);
    if (lower == 0) {
        GameManager::Event->Fire(CommonEventType::ExcavationBoardTryMoveDownGenerate);
        GameManager::Event->Fire(ChessboardLayoutChangeEventArgs{});
        GameManager::Merge->SavePropDistributedMap();
        // The vanished mineral counts as a merge for the squares around it. The board is saved
        // before that, already without the mineral.
        return TriggerMergeOccurAround(*here);
    }
    MergeComponent::NewProp prop;
    prop.propId = lower;
    prop.square = here.Get();
    prop.position = here->GetTransform().GetPosition();
    prop.onSpawnPropComplete = [](Prop& view) { view.OnSelected(); };
    if (const Ref<PropLogic> made = GameManager::Merge->GenerateProp(prop)) made->Select();
}
