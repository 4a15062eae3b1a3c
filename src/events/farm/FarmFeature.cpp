// The kitchen garden: items from energy and orders become vegetables, every merge scores, and each
// stage raises a building.
#include "events/farm/DTFarmActivity.h"
#include "events/farm/FarmActivityBoardLock.h"
#include "events/farm/FarmActivityMainBoard.h"
#include "events/farm/FarmActivityModel.h"
#include "events/farm/FarmScreens.h"
#include "events/farm/bars/FarmActivityStageProgressBar.h"
#include "events/farm/bars/FarmActivityStageProgressBarV2.h"
#include "events/farm/statues/FarmActivityStatue.h"
#include "events/farm/statues/FarmActivityStatueBase.h"
#include "events/farm/statues/FarmActivityStatueV4.h"
#include "events/kit/run/BoardEventPlugins.h"
#include "framework/core/GameManager.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessType.h"
#include "framework/steps/StepLease.h"
#include "guide/GuideStep.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/MergeComponentType.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/popups/PopupStep.h"
#include "tables/items/MergeItemData.h"

namespace {
// Short way to the one model that the behaviour and the handlers below share.
FarmActivityModel& Farm() {
    return FarmActivityModel::Instance();
}

// Turns a merge on the farm's board into points. The model gets the score first, and then an event
// tells the screen where the points came from.
class FarmActivityMergeBehaviour : public MergeBehaviour {
public:
    bool Active() const override {
        // Goes by the board that is in use, so merges on other boards leave the farm's score
        // alone.
        return GameManager::Merge->RecentType == MergeComponentType::FarmBoard_8;
    }
    int Priority() const override { return 99; }
    ProcessType Type() const override { return ProcessType::FarmActivityOnMerge; }

    void OnPropMerged(const MergedProp& merged) override {
        // Not read again, but held until the method returns, so that the early return ends the
        // step as well.
        const StepLease step = PopupStep::Begin(Type());
        const int score = Farm().ScoreOf(merged.newPropId);
        // Asked here once more, so the method does not depend on its caller to have checked the
        // board. A prop that scores 0 sends no signal either, as there would be no icons to fly.
        if (!Active() || score == 0) return;
        // Added before the event, so that listeners find the new total in the model. The event
        // carries the place of the merge and the points of this merge alone, not the total.
        Farm().AddScore(score);
        GameManager::Event->Fire(CommonEventType::FarmActivityScoreFlySignal,
                                 {merged.place, score});
    }
};

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    // The parts common to board events come from the model. Only scoring by merges is the farm's
    // own and is added separately.
    BoardEventPlugins::Add(content, Farm());
    content.Add<FarmActivityMergeBehaviour>();
}
}  // namespace

// Makes the farm known to the game: its table, model, behaviours, board, items, tutorial and
// screen classes.
void AddFarm(Feature& farm) {
    farm.Table<DTFarmActivity>();
    farm.Model<FarmActivityModel>();
    farm.Behaviours(GetCustomContentBehaviour);
    farm.Board(BoardEventPlugins::BoardOf<FarmActivityModel>());
    // A pair of a test and a handler: an item that passes the test is booked by the handler. Here
    // only the number counts, as it goes into the stock that the generator uses.
    farm.Credits(
        [](const MergeItemData& item) { return item.IsFarmActivityItem(); },
        [](const MergeItemData& item, const std::string&, bool) { Farm().AddItem(item.itemNum); });
    farm.Credits([](const MergeItemData& item) { return item.IsFarmBoardMergeProp(); },
                 [](const MergeItemData& item, const std::string&, bool) {
                     // The whole item is passed on, because the bubble must know which prop it
                     // holds. Props paid by a stage do not come this way, as PayStage puts them
                     // into the statue.
                     Farm().AddMergePropToBubble(item);
                 });
    // Adds all four tutorial steps at once, since each finds the next by its id and BeginGuide
    // asks for the first by its own.
    GuideSteps::Add(FarmActivityMainBoard::GuideRows());

    farm.Classes<FarmActivityMainBoard, FarmActivityNewPropGenerator, FarmActivityAnimHelper,
                 FarmActivityBoardLock, FarmActivityUnlockDisplayer, FarmActivityWeakHintManager,
                 FarmActivityTutorial>();
    // The bars of the different skins stand side by side, and a further one needs its entry here
    // too.
    farm.Classes<FarmActivityStageProgressBar, FarmActivityChestDisplayArea, FarmActivityChest,
                 FarmActivityStageProgressBarV2, FarmActivityStageProgressBarV3>();
    // The same goes for the statues: the board refers to them only through FarmActivityStatueBase,
    // so each concrete class has to be named here.
    farm.Classes<FarmActivityStatue, FarmActivityStatueV2, FarmActivityStatueV3,
                 FarmActivityStatueV4, FarmActivityStatueV5>();
    farm.Classes<FarmActivityMergeBarUnit, FarmActivityMapTopEntrance, FarmActivityReadyPanel,
                 FarmActivityStageRewardPanel, FarmActivityChestRewardPanel, FarmActivityBoostPanel,
                 FarmActivityBoostRewardPanel, FarmActivityCongratulationPanel,
                 FarmActivityEndPanel, FarmActivityEndAndUnclaimedRewardPanel,
                 FarmActivityUnclaimedRewardPanel>();
    farm.Classes<FarmActivityCollectionEntrance, FarmActivityCollectionPanel,
                 FarmActivityCollectionSlot>();
}
