/*
 * Joins two props into one in two stages, with an animation between them. Start copies what must
 * outlast the old props into a PropMerge, holds both still and plays their end; a copy of that
 * object waits in the animation's callback. Finish then checks that props, square and board are
 * still as they were and otherwise gives up. If they are, it runs the hooks, releases the old
 * props, makes the new one on the same square, hands over uses and rewards, and tells the rest of
 * the game.
 */
#include "merge/props/PropMerge.h"

#include "engine/base/Lists.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/ProcessComponent.h"
#include "merge/board/ActivityBoards.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/BoardHooks.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/TellNow.h"
#include "merge/fronts/FrozenProps.h"
#include "merge/props/MergeBubble.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/views/effects/BorrowedEffect.h"
#include "player/PlayerDataComponent.h"
#include "player/PlayerHooks.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "services/device/GameHapticManager.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/props/DTMergePropData.h"

namespace {
// A held prop cannot be used by taps while the animation runs. GiveUp undoes the petrifying, but
// ice that was broken stays broken.
void HoldStill(PropLogic& prop) {
    prop.SetPetrified(true);
    if (prop.IsFrozenProp() && prop.GetProp()) prop.GetProp()->BreakIce();
}

// Begins with the touch, so that the square never looks empty until the new prop is there.
void ShowFlash(const Prop& merging) {
    constexpr float Seconds = 0.6f;
    GameManager::ObjectPool->SpawnWithRecycle("FX_Prop_Merge_Spine", BorrowedEffect::Pool, Seconds,
                                              merging.GetTransform().GetPosition(),
                                              merging.GetObject().GetParent());
}
}  // namespace

void PropMerge::Start(PropLogic& underneath, PropLogic& dragged, int newPropId, int newLevel) {
    // Taken first, so that the sums hold what the props had at the touch.
    const PropMerge merge(underneath, dragged, newPropId, newLevel);
    const int mergedPropId = underneath.propId;
    if (underneath.IsFrozenProp() || dragged.IsFrozenProp()) {
        FrozenProps::Get().Record("Ice_Merge", mergedPropId);
        FrozenProps::Get().OnMerged(mergedPropId);
    }
    if (PropsManager* input = PropsManager::Instance.Get()) input->SetSelectedProp(&underneath);
    HoldStill(underneath);
    HoldStill(dragged);
    // The dragged prop vanishes at once; the one underneath plays the animation for both.
    if (dragged.GetProp() && dragged.GetProp()->body) dragged.GetProp()->body->SetActive(false);
    // One message for each of the two props. Listeners thus count them as gone now, although the
    // objects are released only in Finish.
    for (int i = 0; i < 2; ++i)
        TellNow(PropChangeEventArgs{PropChangeType::Release, mergedPropId, nullptr});

    if (Prop* view = underneath.GetProp()) {
        ShowFlash(*view);
        // The callback holds its own copy, since the local one ends with this method, long before
        // the animation does.
        view->OnMergeToDisappear(Always([merge] { merge.Finish(); }));
    } else {
        // Without a view there is no animation to wait for.
        merge.Finish();
    }
}

PropMerge::PropMerge(PropLogic& underneath, PropLogic& dragged, int newPropId, int newLevel)
    : underneath(&underneath),
      dragged(&dragged),
      square(underneath.GetSquare()),
      board(GameManager::Merge->RecentType),
      newPropId(newPropId),
      newLevel(newLevel),
      extraManualCapacity(underneath.extraManualCapacity + dragged.extraManualCapacity),
      rewards(dragged.notYetGetRewardList) {
    const PropType type = underneath.propData->propType;
    // Only the sum that fits the type is taken; the other count keeps its default. Two generators
    // with 3 and 5 uses hand over 8.
    if (type == PropType::Generator_2)
        manualCapacity = underneath.curManualCapacity + dragged.curManualCapacity;
    if (type == PropType::AutoGenerator_5)
        autoCapacity = underneath.curAutoCapacity + dragged.curAutoCapacity;
    AddAll(rewards, underneath.notYetGetRewardList);
}

void PropMerge::Finish() const {
    MergeComponent& boards = *GameManager::Merge;
    // An empty reference means that a prop was released during the animation. A changed board or
    // square means that the new prop would land in the wrong place.
    if (!underneath || !dragged || !square || underneath->GetSquare() != square.Get() ||
        boards.RecentType != board)
        return GiveUp();

    // Must run before the release, because the hooks are given the old prop's row and the place of
    // its square.
    QueueHooks(*underneath, newPropId);
    MergeBubble bubble(newPropId);
    Safely("a merge's bubble", [&] { bubble.Spawn(*square); });
    // Both go before the new prop is made, so that the square is free for it.
    for (auto& prop : {underneath, dragged}) boards.ReleaseProp(prop.Get(), true);
    GameHapticManager::PlayPreset(GameHapticPreset::MediumImpact);

    const Ref<PropLogic> made = MakeNewProp();
    Safely("a merge's bubble", [&] { bubble.SpawnDeferred(*square); });
    if (made) Inherit(*made);
    // Asked again because Inherit can give out rewards at once, and a prop that has given them all
    // may have been replaced.
    if (made) Tell(*made);
}

// The merge cannot end, since a prop has left or moved: what remains is an ordinary prop again.
void PropMerge::GiveUp() const {
    // Looks at each prop on its own, since one may be gone while the other still waits to be
    // freed.
    for (auto& prop : {underneath, dragged}) {
        if (!prop) continue;
        prop->isInMergeAnim = false;
        prop->SetPetrified(false);
        if (prop->GetProp()) prop->GetProp()->OnCancelSold();
    }
}

void PropMerge::QueueHooks(const PropLogic& merging, int newPropId) {
    const MergedProp merged{merging.propData, newPropId, &merging.GetSquare()->GetTransform()};
    for (MergeBehaviour* hook :
         CustomContentBehaviourCollection::Instance().GetActiveBehaviours<MergeBehaviour>())
        GameManager::Process->Register(hook->Type(), hook->Priority(),
                                       On(hook, [hook, merged] { hook->OnPropMerged(merged); }));
    GameManager::Process->ExecuteProcess();
}

Ref<PropLogic> PropMerge::MakeNewProp() const {
    MergeComponent::NewProp prop;
    prop.propId = newPropId;
    prop.square = square.Get();
    prop.position = square->GetTransform().GetPosition();
    prop.onSpawnPropComplete = [](Prop& view) {
        view.GetObject().SetActive(false);
        view.OnGeneratedByMerge();
    };
    return GameManager::Merge->GenerateProp(prop);
}

void PropMerge::Inherit(PropLogic& made) const {
    const PropType type = made.propData->propType;
    // Boxes take over no uses, neither ordinary nor extra ones. Their rewards are still passed on
    // below.
    if (type != PropType::Box_10 && type != PropType::DynamicBox_14) {
        if (type == PropType::Generator_2) made.AddMunualCapacity(manualCapacity);
        if (type == PropType::AutoGenerator_5) made.AddAutoCapacity(autoCapacity);
        made.AddExtraManualCapacity(extraManualCapacity);
    }
    // The new prop's own rewards are prepared first and the inherited ones added behind them;
    // giving starts once the list is complete.
    made.PrepareNotYetGetRewardListWhenMerge();
    AddAll(made.notYetGetRewardList, rewards);
    made.InternalSpawnSmallBoardPropRewardAuto();
}

void PropMerge::Tell(PropLogic& made) const {
    // Selecting, saving and the listeners below may remove the new prop, so it is checked before
    // the last call.
    const Ref<PropLogic> living = &made;
    made.Select();
    PropLogic::TriggerMergeOccurAround(*square);
    GameManager::Merge->SavePropDistributedMap();
    GameManager::Event->Fire(ChessboardLayoutChangeEventArgs{});

    constexpr int HighestTone = 11;
    // The tone rises with the level and stops at 11: level 2 plays merge_1, level 12 plays
    // merge_11, and so does level 15.
    SoundExtension::PlayAudio(Format("merge_{0}", std::min(newLevel - 1, HighestTone)));

    const ActivityBoardKind* event = FindActivityBoard(board);
    if (event && event->merged) event->merged(newPropId);
    // Quests and the main board's handlers count merges of that board alone; event boards have
    // their own callback above.
    if (board == MergeComponentType::MainBoard_1) {
        RunHooks(QuestCounters(), TaskPassTaskType::Merge_2, 1);
        RunHooks(MainBoardMergeHandlers(), newPropId);
    }
    if (living) living->OnSelected();
}
