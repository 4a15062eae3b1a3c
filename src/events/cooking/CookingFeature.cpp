/*
 * Registers the soup kitchen with the game: its table, model, screens and behaviours, and the two
 * outside signals that reach the model. Collected score items are added to the run's score, and a
 * new day is passed on to the model.
 */
#include "events/cooking/CookingManiaActivityBehaviours.h"
#include "events/cooking/CookingManiaActivityModel.h"
#include "events/cooking/CookingManiaEntrance.h"
#include "events/cooking/CookingManiaFlyReward.h"
#include "events/cooking/CookingManiaMainPanel.h"
#include "events/cooking/CookingManiaMergeTaskRewardRoot.h"
#include "events/cooking/CookingManiaProgressBar.h"
#include "events/cooking/CookingManiaStageUpgradePanel.h"
#include "plugins/Feature.h"

// The soup kitchen: for one shift, orders heat up the stove, and then each brings a prop.
void AddCooking(Feature& cooking) {
    cooking.Table<DTCookingManiaActivity>();
    cooking.Model<CookingManiaActivityModel>();
    cooking.Classes<CookingManiaMainPanel, CookingManiaTutorial, CookingManiaStageUpgradePanel,
                    CookingManiaProgressBar, CookingManiaEntrance, CookingManiaMergeTaskRewardRoot,
                    CookingManiaFlyReward>();
    cooking.Behaviours(CookingManiaActivityBehaviours::GetCustomContentBehaviour);
    cooking.Credits([](const MergeItemData& item) { return item.IsCookingManiaScoreItem(); },
                    [](const MergeItemData& score, const std::string&, bool) {
                        // An item's count is its worth in points, so one item with a count of 30
                        // adds 30. The model itself ignores points that come outside a run or at
                        // the last stage.
                        CookingManiaActivityModel::Instance().AddOrderScore(score.itemNum);
                    });
    cooking.OnNewDay([] { CookingManiaActivityModel::Instance().OnNewDay(); });
}
