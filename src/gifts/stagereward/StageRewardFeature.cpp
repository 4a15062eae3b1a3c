// The limited stage reward. It is dormant: its record travels with the save, and that is all.
#include "gifts/stagereward/LimitedStageReward.h"
#include "plugins/Feature.h"

void AddStageReward(Feature& stageReward) {
    stageReward.Model<LimitedStageRewardModel>();
    stageReward.Classes<LimitedStageRewardStartPanel, LimitedStageRewardSettlementPanel>();
}
