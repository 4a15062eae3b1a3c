// Five baskets on five days.
#include "framework/events/CommonEventType.h"
#include "framework/steps/ProcessType.h"
#include "offers/kit/OfferEntrance.h"
#include "offers/kit/OfferRows.h"
#include "offers/packs/combo/ComboFivePackModel.h"
#include "offers/packs/combo/ComboPackMainMenu.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "plugins/popups/UnclaimedRewards.h"
#include "tables/items/MergeItemData.h"

namespace {
ComboFivePackModel& Model() {
    return ComboFivePackModel::Instance();
}

class ComboPackEntrance : public OfferEntrance {
public:
    std::int64_t EndTime() const override { return Model().EndTime(); }

protected:
    // Counts as one however many baskets wait: the badge only tells that something is to be done.
    int WaitingCount() const override { return Model().HasRedPoint() ? 1 : 0; }
};

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    // More than a check. When a new schedule has begun, this pays out what the old run left and
    // resets the save, so whichever row asks first does the changeover. Later calls for the same
    // schedule only read.
    const Filter runs = [] { return Model().CheckAndStartActivity(); };
    OfferRows::AddEntrance(content, "ComboPackEntrance", runs,
                           {CommonEventType::ComboFivePackStatusChange});
    OfferRows::AddMapPack(content, {.type = ProcessType::ComboFivePackPopup,
                                    .priority = 790,
                                    .panelName = "ComboPackMainMenu",
                                    .remote = true,
                                    .onPopupReady = [] { Model().OnPopup(); },
                                    .filters = {runs, [] { return Model().CanPopup(); }}});
    // Pays for a run that has ended with no new one started yet. If a new schedule comes first,
    // CheckAndStartActivity takes the same leftovers. Taking marks them as given, so the two ways
    // can't both pay.
    content.Add<GeneralUnclaimRewardPanelPopup>(
        UnclaimedRewardRow{.type = ProcessType::ComboFivePackPopup,
                           .priority = 791,
                           .availableRewardHandler =
                               [] {
                                   return OfferRows::Paid(Model().TakeLeftRewards(),
                                                          "Combo Five Pack Unclaimed Rewards");
                               },
                           .filters = {[] { return Model().HasLeftRewards(); }}});
}
}  // namespace

void AddComboFivePack(Feature& pack) {
    pack.Table<DTComboFivePack>();
    pack.Model<ComboFivePackModel>();
    pack.Classes<ComboPackEntrance, ComboPackMainMenu, ComboDayToggle>();
    pack.Behaviours(GetCustomContentBehaviour);
    // A bought key is only stored here. The basket itself is credited when the key is spent, by
    // the menu or as a leftover, so a purchase whose menu is gone still keeps its worth.
    pack.Credits(
        [](const MergeItemData& item) { return item.IsIAPKey() && item.GetComboFivePackKey() > 0; },
        [](const MergeItemData& key, const std::string&, bool) {
            Model().AddKey(key.GetComboFivePackKey());
        });
}
