#include "events/boardboost/SmallBoardBoostV2Attachments.h"
#include "events/boardboost/SmallBoardBoostV2ItemSlot.h"
#include "events/boardboost/SmallBoardBoostV2MainPanel.h"
#include "events/boardboost/SmallBoardBoostV2MergeBehaviour.h"
#include "events/boardboost/SmallBoardBoostV2Model.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"

// The boost that board events share: merge the main chain a level or two further against the
// clock. SmallBoardBoostV2CommonBehaviour.h tells what a host event does.
void AddBoardBoost(Feature& boost) {
    boost.Table<DTSmallBoardBoostV2>();
    boost.Model<SmallBoardBoostV2Model>();
    boost.Classes<SmallBoardBoostV2EntranceAttachment, SmallBoardBoostV2ProgressBarAttachment,
                  SmallBoardBoostV2ItemSlot, SmallBoardBoostV2MainPanel,
                  SmallBoardBoostV2RewardPanel>();
    boost.Behaviours([](CustomContentBehaviourCollection& content) {
        content.Add<SmallBoardBoostV2MergeBehaviour>();
    });
    boost.OnNewDay([] { SmallBoardBoostV2Model::Instance().OnNewDay(); });
}
