// The bee and the sunflower.
#include "framework/steps/ProcessType.h"
#include "offers/kit/OfferEntrance.h"
#include "offers/kit/OfferFlow.h"
#include "offers/kit/OfferRows.h"
#include "offers/kit/PackSchedule.h"
#include "offers/packs/spire/SpirePackModel.h"
#include "offers/packs/spire/SpirePackScreens.h"
#include "player/ReceiverType.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/RewardBehaviours.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "plugins/popups/PopupStep.h"
#include "rewards/RewardManager.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"

namespace {
constexpr const char* Panel = "SpirePackMainPanel";

SpirePackModel& Model() {
    return SpirePackModel::Instance();
}

class SpirePackEntrance : public OfferEntrance {
public:
    std::int64_t EndTime() const override { return Model().Data.endTimestamp; }
    void UpdateObj() override {
        // Finish leaves the end stamp as it was, so a climb completed early would go on counting
        // down; the finished flag ends it here.
        if (Model().IsFinished()) {
            OnCountdownOver();
        } else {
            OfferEntrance::UpdateObj();
        }
    }

protected:
    int WaitingCount() const override { return Model().GetClaimableStepCount(); }
};

class SpirePackBottomRightReceiverBehaviour : public CustomBottomRightReceiverBehaviour {
public:
    bool Active() const override { return Model().IsActive(); }
    ::ReceiverType ReceiverType() const override { return ::ReceiverType::SpirePackToken; }
    std::string AddressableAddress() const override { return "SpirePackRightBottomReceiver"; }
    bool UseFlyEndAsFlyHit() const override { return true; }
};

// One unit of energy is worth one token: spending 5 starts a flight of 5 from the source and then
// adds a reward of 5 without animation. An amount of 0 or less does neither.
void OnEnergyConsume(int energy, Transform& source) {
    if (energy <= 0) return;
    const std::string tag = "SpirePack EnergyConsume";
    RewardManager::Instance().SimpleFlyDefaultReward({SpireTokens(energy)}, {source.GetPosition()},
                                                     tag);
    RewardManager::Instance().AddRewardWithoutAnim(SpireTokens(energy), tag, false);
}

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<EnergyConsumeBehaviour>(
        [] { return Model().IsActive(); },
        [](int energy, Transform& source) { OnEnergyConsume(energy, source); });
    // The check has an effect of its own: RefreshSchedule may close a window and open the next. It
    // can also be true in the last-chance day, so IsActive narrows the entrance to the three days
    // before it.
    OfferRows::AddEntrance(content, "SpirePackEntrance",
                           [] { return Model().RefreshSchedule() && Model().IsActive(); });
    content.Add<SpirePackBottomRightReceiverBehaviour>();
    OfferRows::AddMapPack(content, {.type = ProcessType::SpirePackOpenPopup,
                                    .priority = 453,
                                    .panelName = Panel,
                                    .remote = true,
                                    .filters = {[] { return Model().NeedOpenPopup(); }}});
    // Both popups show the same panel, yet their filters cannot hold together: the first needs a
    // time before the end stamp, this one the day that starts with it.
    content.Add<GeneralMapTopPopupBehaviour>(
        PopupRow{.type = ProcessType::SpirePackEndPopup,
                 .priority = 602,
                 .panelName = Panel,
                 .remote = true,
                 .filters = {[] { return Model().NeedEndPopup(); }}});
}

// The map check comes first, so elsewhere the schedule is not touched. NeedOpenPopup may open a
// new window, and OpenWindow fires no status event, so the map buttons are refreshed here before
// the popup is queued.
void OnNewDay() {
    if (!GameManager::UI->IsInMapTopPanel() || !Model().NeedOpenPopup()) return;
    OfferFlow::RefreshMapButtons();
    PackSchedule::QueueOnOpenMap(ProcessType::SpirePackOpenPopup);
}
}  // namespace

void AddSpirePack(Feature& pack) {
    pack.Table<DTSpirePack>();
    pack.Model<SpirePackModel>();
    pack.Classes<SpirePackEntrance, SpirePackMainPanel, SpirePackStepView, SpirePackTutorial,
                 SpirePackClaimLastChancePanel, SpirePackPurchaseLastChancePanel,
                 SpirePackEndPanel>();
    pack.Behaviours(GetCustomContentBehaviour);
    pack.OnNewDay(OnNewDay);
    pack.Credits(
        [](const MergeItemData& item) {
            return item.IsSpirePackToken() || item.GetSpirePackConfigID() > 0;
        },
        [](const MergeItemData& item, const std::string&, bool) {
            // Tokens become points, which AddPoints drops outside the active window. Any other
            // item that passed the test above is a key, stored under its climb's id for SpendKey.
            if (item.IsSpirePackToken()) return Model().AddPoints(item.itemNum);
            Model().AddKey(item.GetSpirePackConfigID(), item.itemNum);
        });
}
