// The cake fair: keys open the board, finished sweets score, and a dog trades treats for rewards.
#include "engine/base/Lists.h"
#include "events/cake/CakeActivityMainBoard.h"
#include "events/cake/CakeActivityModel.h"
#include "events/cake/CakeBoardDogProp.h"
#include "events/cake/CakeCollectionScreens.h"
#include "events/cake/CakeScreens.h"
#include "events/cake/CakeSkinEffects.h"
#include "events/cake/DTCakeActivity.h"
#include "events/kit/run/BoardEventPlugins.h"
#include "events/kit/scene/ScoreGuide.h"
#include "framework/core/GameManager.h"
#include "framework/core/Singleton.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "guide/GuideStep.h"
#include "merge/board/ActivityBoards.h"
#include "merge/fronts/CakeBoardDog.h"
#include "merge/props/PropLogic.h"
#include "player/MergeGuideType.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "startup/PendingWorks.h"
#include "tables/DataTableComponent.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergePropData.h"

namespace {
CakeActivityModel& Cake() {
    return CakeActivityModel::Instance();
}

// Lets the merge code reach the dog through the CakeBoardDog interface without knowing the event's
// model. It holds no state, so the answers follow the model at the moment of the call.
class Dog : public CakeBoardDog {
public:
    static Dog& Instance() {
        static Dog dog;
        return dog;
    }

    int KeyId() const override { return Cake().DogKeyID(); }
    bool IsUnlocked() const override { return Cake().DogUnlocked(); }
    void Unlock() override { Cake().UnlockDog(); }
};

// The dog's key, or a finished treat, found no dog that waits for it.
void ExplainDogKey(PropLogic& key) {
    // Speaks up only for a prop that lies on a square, names the dog in its row, and is either the
    // key now due or fully merged. A treat that can still be merged further gets no hint.
    const bool isItsKey = key.propId == Cake().DogKeyID();
    if (!key.GetSquare() || !key.propData->Names(Cake().DogID()) || (!isItsKey && !key.isMaxLevel))
        return;
    // The order of the cases matters. A dog still in the drop queue has to be placed before
    // anything else can be done with it. An unlocked dog comes before the key check, because
    // DogKeyID then already names the next stage's key, and the player should claim the waiting
    // rewards first. The due key itself needs no explanation, and what remains is a finished treat
    // that is not the due key.
    const char* term = Contains(Cake().QueuedProps(), Cake().DogID())
                           ? "UI.CakeActivity.PlaceHelipad"
                       : Cake().DogUnlocked() ? "UI.CakeActivity.ClaimHelipad"
                       : isItsKey             ? nullptr
                                              : "UI.CakeActivity.KeyBeforeHelicopters";
    if (!term) return;
    // The hint takes only its height from the prop and stays at x 0. The square was checked above.
    const float height = key.GetSquare()->GetTransform().GetPosition().y;
    CakeActivityMainBoard::ShowWeakHint(term, {0, height});
}

void PointOutLocksFor(const MergePropData* key) {
    // Only the table row is sent, so a prop that was just made by a merge can be announced by its
    // id alone, without its object.
    GameManager::Event->Fire(CommonEventType::CakeBoardTryPopLockedChestGuide, {key});
}

ActivityBoardKind CakeBoard() {
    // Starts from the board that the event kit builds for this model and then fills in what is
    // particular to the cake. The hooks ask for the model when they run and capture nothing.
    ActivityBoardKind kind = BoardEventPlugins::BoardOf<CakeActivityModel>();
    kind.score = ScoreGuide::ScoreOf<CakeActivityModel, MergeGuideType::CakeActivity_A1_G2_S1>(
        &MergeItemData::IsCakeBoardScore, ReceiverType::CakeActivityBoardScore);
    kind.isOver = [] { return Cake().AllStageCompleted(); };
    kind.isKeyOfNextArea = [](int propID) { return Cake().IsKeyOfCurrentStep(propID); };
    // The model is not touched here. The key goes out with the event, and opening the step is left
    // to whoever listens.
    kind.openNextArea = [](PropLogic& key) {
        GameManager::Event->Fire(CommonEventType::CakeActivityKeyClicked, {Ref<PropLogic>(&key)});
    };
    kind.keyFitsNothing = ExplainDogKey;
    kind.keyAppeared = [](PropLogic& key) { PointOutLocksFor(key.propData); };
    // What a converter takes is a key to it.
    kind.merged = [](int newPropID) {
        // An id without a row is skipped, and so is a merge result that is not convertable.
        const MergePropData* made = TableOf<DTMergePropData>()->GetDataRow(newPropID, true);
        if (made && made->propType == PropType::Convertable_33) PointOutLocksFor(made);
    };
    kind.chestKeyHint = "CakeLockedChestPropGuide";
    return kind;
}

void CreditProps(const MergeItemData& props, const std::string&, bool isSyncData) {
    Cake().AddMergePropToBubble(props);
    // The props are queued in either case, but the change is announced only when the caller asks
    // for it with isSyncData.
    if (isSyncData) GameManager::Event->Fire(CommonEventType::CakeBoardNewPropNumChange);
}
}  // namespace

// Registers the event with the game. Most of what is passed on is a callback that fetches the
// model when it runs, so little of the event's state is read at this point.
void AddCake(Feature& cake) {
    cake.Table<DTCakeActivity>();
    cake.Model<CakeActivityModel>();
    cake.Behaviours(
        [](CustomContentBehaviourCollection& content) { BoardEventPlugins::Add(content, Cake()); });
    cake.Board(CakeBoard());
    cake.Implements<CakeBoardDog, Dog>();
    // Runs at each map preparation, which is harmless because the model's flag lets the correction
    // through only once.
    cake.OnMapPreparation([](PendingWorks&) { Cake().TryFixItemNumBug(); });
    // The event's items raise a counter, while the board's props registered next go into the drop
    // queue. The predicate of each entry decides which way a reward takes.
    cake.Credits(
        [](const MergeItemData& item) { return item.IsCakeActivityItem(); },
        [](const MergeItemData& item, const std::string&, bool) { Cake().AddItem(item.itemNum); });
    cake.Credits([](const MergeItemData& item) { return item.IsCakeBoardMergeProp(); },
                 CreditProps);
    GuideSteps::Add(CakeActivityMainBoard::GuideRows());

    cake.Classes<CakeActivityMainBoard, CakeActivityNewPropGenerator, CakeActivityAnimHelper,
                 CakeActivityBoardLock, CakeActivityStatue, CakeActivityStageProgressBar,
                 CakeActivityWeakHintManager, CakeActivityTutorial, CakeBoardDogProp,
                 CakeApronLockedChest>();
    cake.Classes<CakeActivityBBQStatueSpecialEffect, CakeActivitySuShiSpecialfic,
                 CakeActivitySpecialSe, CakeActivitySpecialLoopedSe>();
    cake.Classes<CakeActivityMergeBarUnit, CakeActivityMapTopEntrance, CakeActivityReadyPanel,
                 CakeActivityStageRewardPanel, CakeActivityChestRewardPanel, CakeActivityBoostPanel,
                 CakeActivityBoostRewardPanel, CakeActivityCongratulationPanel,
                 CakeActivityEndPanel, CakeActivityEndAndUnclaimedRewardPanel,
                 CakeActivityUnclaimedRewardPanel>();
    cake.Classes<CakeActivityCollectionEntrance, CakeActivityCollectionPanel,
                 CakeActivityCollectionSlot, CakeActivityCollectionDetailPanel>();
}
