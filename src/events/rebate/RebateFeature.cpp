// The flea market: orders bring odds and ends, and merging them pays coins and energy back.
#include "events/kit/run/BoardEventPlugins.h"
#include "events/rebate/DTRebateActivity.h"
#include "events/rebate/RebateActivityMainBoard.h"
#include "events/rebate/RebateActivityModel.h"
#include "events/rebate/RebateScreens.h"
#include "guide/GuideStep.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "tables/items/MergeItemData.h"

namespace {
// The kit's behaviours come from the model itself. The attachment behaviour is added apart from
// them, with bounds of 1000000 and 1001200, much narrower than the 1000000 to 1100000 in the
// model's traits.
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    constexpr int Web = 7004;
    BoardEventPlugins::Add(content, RebateActivityModel::Instance());
    content.Add<RewardWithAttachmentBehaviour>(1000000, 1001200, Web);
}
}  // namespace

void AddRebate(Feature& rebate) {
    rebate.Table<DTRebateActivity>();
    rebate.Model<RebateActivityModel>();
    rebate.Behaviours(GetCustomContentBehaviour);
    rebate.Board(BoardEventPlugins::ChainBoardOf<RebateActivityModel>());
    // The predicate picks out the items that are credited to this event's model.
    rebate.Credits([](const MergeItemData& item) { return item.IsRebateBoardMergeProp(); },
                   BoardEventPlugins::CreditProps<RebateActivityModel>);
    // The steps go into the shared guide list rather than into the feature; they are static, so
    // the span stays good.
    GuideSteps::Add(RebateActivityMainBoard::GuideRows());

    // This list and the two below name the board and every class in RebateScreens.h. A class added
    // there has to be listed here as well to be registered.
    rebate.Classes<RebateActivityMainBoard, RebateActivityNewPropGenerator,
                   RebateActivityUnlockDisplayer, RebateActivityWeakHintManager,
                   RebateActivityTutorial>();
    rebate
        .Classes<RebateActivityMergeBarUnit, RebateActivityMapTopEntrance, RebateActivityReadyPanel,
                 RebateActivityCongratulationPanel, RebateActivityEndPanel>();
    rebate.Classes<RebateActivityCollectionEntrance, RebateActivityCollectionPanel,
                   RebateActivityCollectionSlot>();
}
