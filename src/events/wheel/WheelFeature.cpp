// The tombola: everyday tasks earn tokens for five wheels of twelve prizes.
#include <string>

#include "events/wheel/DTLotteryWheel.h"
#include "events/wheel/LotteryWheelBehaviours.h"
#include "events/wheel/LotteryWheelEntrances.h"
#include "events/wheel/LotteryWheelModel.h"
#include "events/wheel/screens/LotteryWheelPackPanel.h"
#include "events/wheel/screens/LotteryWheelPanel.h"
#include "events/wheel/screens/LotteryWheelScreens.h"
#include "events/wheel/screens/LotteryWheelSlot.h"
#include "events/wheel/screens/LotteryWheelTaskCard.h"
#include "events/wheel/screens/LotteryWheelTaskProp.h"
#include "guide/GuideStep.h"
#include "guide/MergeGuide.h"
#include "player/MergeGuideType.h"
#include "plugins/Feature.h"
#include "tables/items/MergeItemData.h"

namespace {
using namespace Guide;

// LotteryWheelPanel starts this step once its entrance has played, giving the spin button as the
// spot and guideRef as the area. A press on that button finishes it, whether or not a token could
// be spent.
const GuideStep Steps[] = {
    {.id = MergeGuideType::LotteryWheel,
     .tip = {"UI.LotteryWheel.Guide", -800},
     .focus = Over(Area),
     .input = Around(At, 220, 120),
     .finger = Finger::Tap,
     .waits = Waits::Everything},
};
}  // namespace

// Registers everything the event adds to the game. The lambdas look up the model when they are
// called, not while the feature is being set up.
void AddWheel(Feature& wheel) {
    wheel.Table<DTLotteryWheel>();
    wheel.Model<LotteryWheelModel>();
    wheel.Classes<
        LotteryWheelMapTopEntrance, LotteryWheelMergeBarUnit, LotteryWheelMapTopPopupBanner,
        LotteryWheelPanel, LotteryWheelSlot, LotteryWheelGachaBtnControl, LotteryWheelTaskCard,
        LotteryWheelTaskProp, LotteryWheelPackPanel, LotteryWheelOpenPanel, LotteryWheelEndPanel,
        LotteryWheelLastChancePanel, LotteryWheelTutorial, LotteryWheelProbabilityPanel>();
    wheel.Behaviours(LotteryWheelBehaviours::GetCustomContentBehaviour);
    wheel.OnScheduleRepair(
        [] { LotteryWheelModel::Instance().TryFixStaleScheduleAfterUnifiedScheduleTable(); });
    // The two credit rules exclude each other through IsIAPKey: what is not a key adds its count
    // to the tokens, and the pack's key marks the pack as paid.
    wheel.Credits(
        [](const MergeItemData& item) {
            return item.IsLotteryWheelGachaToken() && !item.IsIAPKey();
        },
        [](const MergeItemData& tokens, const std::string&, bool) {
            LotteryWheelModel::Instance().AddTokens(tokens.itemNum);
        });
    // The key's count plays no part. This can run before the pack panel hears of the purchase,
    // which is why the panel checks packPurchased before it calls PackPaid itself.
    wheel.Credits(
        [](const MergeItemData& item) { return item.IsIAPKey() && item.IsLotteryWheelPackKey(); },
        [](const MergeItemData&, const std::string&, bool) {
            LotteryWheelModel::Instance().PackPaid();
        });
    GuideSteps::Add(Steps);
}
