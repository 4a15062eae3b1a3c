// The golden card and the energy card: a week of more energy and a reward each day.
#include "engine/scene/SceneObject.h"
#include "framework/core/Singleton.h"
#include "framework/steps/ProcessType.h"
#include "offers/passes/weekly/WeeklyPassModel.h"
#include "offers/passes/weekly/WeeklyPassScreens.h"
#include "offers/shop/ShopFronts.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/EnergyPasses.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/popups/EnergyPackLeaveWithoutPurchaseBehaviour.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "plugins/popups/PopupStep.h"
#include "startup/PendingWorks.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"

namespace {
WeeklyPassModel& Model() {
    return WeeklyPassModel::Instance();
}

// The shop's way to the passes: it tells whether they may be shown and sets up the unit that the
// shop hands over. A unit without the pass component is left as it is.
class ShopUnit : public WeeklyPassInShop, public Singleton<ShopUnit> {
public:
    bool Available() const override { return Model().Available(); }
    void InitUnit(SceneObject& unit) override {
        if (auto* passes = unit.Find<WeeklyPassShopMenuUnit>()) passes->OnInit();
    }
};

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<GeneralMapTopPopupBehaviour>(PopupRow{
        .type = ProcessType::WeeklyPassDailyReward,
        .priority = 1940,
        .panelName = "WeeklyPassDailyRewardPanel",
        .filters = {[] {
            // Reward and popup are held back while the player carries the return flag; the reward
            // itself stays claimable in the model.
            return Model().HaveRewardToClaim() && !GameManager::PlayerData->GetReturnPlayerFlag();
        }}});
    content.Add<GeneralMapTopPopupBehaviour>(
        PopupRow{.type = ProcessType::WeeklyPassPopup,
                 .priority = 420,
                 .panelName = "WeeklyPassDetailMenu",
                 .isPack = true,
                 .maxPackPopupLimit = 2,
                 .maxPopupLimit = 2,
                 .onPopupReady = [] { Model().OnPopUp(); },
                 .filters = {[] { return Model().NeedPopup(); }}});
    // Noting the popup first restarts the wait that NeedPopup measures, so the map popup does not
    // follow soon after this one.
    const auto offer = [] {
        Model().OnPopUp();
        GameManager::UI->ShowUIFormWithGlobalMask<WeeklyPassDetailMenu>();
    };
    // Asks for Available and not for NeedPopup, so the wait of 4 or 12 hours between map popups
    // does not hold this offer back.
    content.Add<EnergyPackLeaveWithoutPurchaseBehaviour>([] { return Model().Available(); }, offer,
                                                         20);
}
}  // namespace

void AddWeeklyPass(Feature& pass) {
    pass.Model<WeeklyPassModel>();
    pass.Classes<WeeklyPassBlock, WeeklyPassDetailMenu, WeeklyPassShopMenuUnit,
                 WeeklyPassRewardPanel, WeeklyPassDailyRewardPanel>();
    pass.Implements<EnergyPasses, WeeklyPassModel>();
    pass.Implements<WeeklyPassInShop, ShopUnit>();
    pass.Behaviours(GetCustomContentBehaviour);
    // Zero is a valid pass id, that of the golden card, so the test has to be >= 0. The second
    // function runs the purchase through the model, which builds the passes if there are none yet.
    pass.Credits(
        [](const MergeItemData& item) { return item.IsIAPKey() && item.WeeklyPassID() >= 0; },
        [](const MergeItemData& key, const std::string&, bool) {
            Model().BuyWeeklyPass(key.WeeklyPassID());
        });
    // Another attempt is made here because the price may still have been unknown before; once the
    // passes are settled the call returns at once.
    pass.OnMapPreparation([](PendingWorks&) { Model().TryInitWeeklyPass(); });
    pass.OnNewDay([] { Model().OnNewDay(); });
    // The model needs just the earlier login; it reads the present time from the clock itself.
    pass.OnLogin([](DateTime lastLogin, DateTime) { Model().OnLogin(lastLogin); });
}
