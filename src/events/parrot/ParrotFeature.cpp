/*
 * Registers the event with the game in one call: its tables, its model, the classes of its
 * screens, its popups and entrance, and its guide step. Two handlers lead back into the model:
 * CreditTokens turns token items into score, and a schedule repair lets the model end a run that a
 * wrong clock opened.
 */
#include "events/parrot/DTParrotActivityInfo.h"
#include "events/parrot/ParrotActivityBehaviours.h"
#include "events/parrot/ParrotActivityEntrance.h"
#include "events/parrot/ParrotActivityMergeBarUnit.h"
#include "events/parrot/ParrotActivityModel.h"
#include "events/parrot/screens/ParrotActivityMainPanel.h"
#include "events/parrot/screens/ParrotBackground.h"
#include "events/parrot/screens/ParrotScreens.h"
#include "events/parrot/screens/ParrotSliderControl.h"
#include "events/parrot/screens/StageRewardGroup.h"
#include "guide/GuideStep.h"
#include "plugins/Feature.h"

namespace {
// A hand points at the main panel's question mark until the player has opened it once.
const GuideStep Steps[] = {{.id = MergeGuideType::ParrotActivity,
                            .delay = 0.5f,
                            .focus = Guide::Around(Guide::At, 60, 60).Radius(15),
                            .input = Guide::Around(Guide::At, 60, 60),
                            .finger = Guide::Finger::Tap,
                            .waits = Guide::Waits::Nothing,
                            .ends = Guide::Ends::OnClick}};

// A token is worth one point of score. Only the source TaskReward counts as a completed order too;
// tokens from elsewhere just add score.
void CreditTokens(const MergeItemData& tokens, const std::string& source, bool) {
    ParrotActivityModel::Instance().AddScore(tokens.itemNum);
    if (source == "TaskReward") ParrotActivityModel::Instance().RecordCompletedOrder();
}
}  // namespace

// The hungry chicks: orders and merges pay feed, and ten full troughs bring the whole brood home.
void AddParrot(Feature& parrot) {
    parrot.Table<DTParrotActivitySchedule>();
    parrot.Table<DTParrotActivityInfo>();
    parrot.Model<ParrotActivityModel>();
    parrot.Classes<ParrrotActivityWaitingPanel, ParrotActivityReadyPanel, ParrotActivityFailPanel,
                   ParrotActivityEntrance, ParrotActivityMergeBarUnit>();
    parrot.Classes<ParrotActivityMainPanel, ParrotSliderControl, StageRewardGroup, ParrotBackground,
                   ParrotBackground_Hamster, ParrotActivityTutorial>();
    parrot.OnScheduleRepair([] { ParrotActivityModel::Instance().EndRunOfAWrongClock(); });
    parrot.Behaviours(ParrotActivityBehaviours::GetCustomContentBehaviour);
    // The first function says which items belong to the event, and CreditTokens is the one that
    // credits them.
    parrot.Credits([](const MergeItemData& item) { return item.IsParrotActivityToken(); },
                   CreditTokens);
    GuideSteps::Add(Steps);
}
