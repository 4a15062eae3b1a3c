// The carousel: a prize wheel that orders pay for, with a ticket shop.
#include <string>

#include "events/wheelv2/DTLotteryWheelV2.h"
#include "events/wheelv2/LotteryWheelV2Behaviours.h"
#include "events/wheelv2/LotteryWheelV2Entrances.h"
#include "events/wheelv2/LotteryWheelV2Guide.h"
#include "events/wheelv2/LotteryWheelV2Logic.h"
#include "events/wheelv2/LotteryWheelV2Model.h"
#include "events/wheelv2/screens/LotteryWheelV2ConfirmPanel.h"
#include "events/wheelv2/screens/LotteryWheelV2PaidPoolPanel.h"
#include "events/wheelv2/screens/LotteryWheelV2Panel.h"
#include "events/wheelv2/screens/LotteryWheelV2Screens.h"
#include "events/wheelv2/screens/LotteryWheelV2ShopPanel.h"
#include "events/wheelv2/screens/LotteryWheelV2ShopStage.h"
#include "events/wheelv2/screens/LotteryWheelV2Slot.h"
#include "events/wheelv2/screens/LotteryWheelV2TicketFlyReward.h"
#include "events/wheelv2/screens/WheelTokenPrompt.h"
#include "framework/core/Log.h"
#include "merge/fronts/WheelSkin.h"
#include "plugins/Feature.h"
#include "tables/items/MergeItemData.h"

namespace {
// Lets code that knows only WheelSkin find the carousel's art, by passing the name on to the
// behaviours.
struct CarouselSkin : WheelSkin, Singleton<CarouselSkin> {
    std::string AssetNamePredictor(const std::string& name) const override {
        return LotteryWheelV2Behaviours::AssetNamePredictor(name);
    }
};

// Receives the items that IsCurrency accepts, tokens and tickets alike. The source and the flag
// are ignored, since the model needs just the id and the count; the schedule id stays at its
// default of 0.
void CreditCurrency(const MergeItemData& item, const std::string&, bool) {
    auto& model = LotteryWheelV2Model::Instance();
    const auto result = model.AddCurrency(item.itemID, item.itemNum);
    // The farewell has exchanged the tokens that were left; later ones can buy no more turns either.
    if (model.Data.endPopupShown) model.ConvertRemainingCurrency();
    // The result is that of the credit, not of the conversion above. Inactive is not logged,
    // because currency can arrive while no period takes it.
    if (result != LotteryWheelV2Result::Success && result != LotteryWheelV2Result::Inactive)
        Log::Error("LotteryWheelV2 currency credit failed: {0}", EnumName(result));
}
}  // namespace

// Registers the wheel's parts with the game. Both crediting rules pair a test on an item with the
// handler that takes it, so currency and the paid key reach the model from wherever items are
// granted.
void AddWheelV2(Feature& wheel) {
    wheel.Table<DTLotteryWheelV2>();
    wheel.Model<LotteryWheelV2Model>();
    wheel.Classes<
        LotteryWheelV2MapTopEntrance, LotteryWheelV2MergeBarUnit, LotteryWheelV2Panel,
        LotteryWheelV2Slot, LotteryWheelV2ShopPanel, LotteryWheelV2ShopStage,
        LotteryWheelV2ShopGood, LotteryWheelV2ShopExitConfirmPanel, LotteryWheelV2ConfirmPanel,
        LotteryWheelV2FinalRewardPanel, LotteryWheelV2PaidPoolPanel, LotteryWheelV2OpenPanel,
        LotteryWheelV2EndPanel, LotteryWheelV2Tutorial, LotteryWheelV2ProbabilityPanel,
        LotteryWheelV2TicketFlyReward, LotteryWheelV2TicketPanelFlyReward, WheelTokenPrompt>();
    wheel.Implements<WheelSkin, CarouselSkin>();
    // The counterpart of the schedule repair below: that one stores a period which a wrong date
    // had opened and clears the record, and this one takes a stored period back at login if its
    // days fit. The login's own dates are not used.
    wheel.OnLogin([](DateTime, DateTime) { LotteryWheelV2Model::Instance().ResumePeriod(); });
    wheel.OnScheduleRepair([] { LotteryWheelV2Model::Instance().EndPeriodOfAWrongClock(); });
    wheel.Behaviours(LotteryWheelV2Behaviours::GetCustomContentBehaviour);
    LotteryWheelV2Guide::AddSteps();
    wheel.Credits(LotteryWheelV2Logic::IsCurrency, CreditCurrency);
    // The key is not kept as an item. Being granted is its whole effect: the model pays the paid
    // pool, and the open paid pool panel then looks at the purchased flag to learn of it.
    wheel.Credits([](const MergeItemData& item) { return item.IsLotteryWheelV2PaidKey(); },
                  [](const MergeItemData&, const std::string&, bool) {
                      LotteryWheelV2Model::Instance().OnPaidKeyGranted();
                  });
}
