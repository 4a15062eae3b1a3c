#include "events/kit/edition/ChainProgressBar.h"
#include "events/kit/panels/EXCVStyleStageRewardRow.h"
#include "events/kit/panels/EXCVStyleUnclaimedRewardPanel.h"
#include "events/kit/scene/SharedBoostMark.h"
#include "events/kit/statue/GrowingStatue.h"
#include "plugins/Feature.h"

// What events share and layouts may name as it is.
void AddEventKit(Feature& kit) {
    kit.Classes<ChainProgressBarNode, GrowingStatue, SharedBoostMark, EXCVStyleStageRewardRow,
                EXCVStyleUnclaimedRewardPanel>();
}
