// One offer and two free bundles, on the village's feast days.
#include <set>

#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessType.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferEntrance.h"
#include "offers/kit/OfferRows.h"
#include "offers/packs/oneplustwo/OnePlusTwoPackMainPanel.h"
#include "offers/packs/oneplustwo/OnePlusTwoPackManager.h"
#include "offers/packs/oneplustwo/OnePlusTwoPackModel.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/popups/EnergyPackLeaveWithoutPurchaseBehaviour.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "plugins/popups/UnclaimedRewards.h"
#include "tables/DataTableComponent.h"
#include "tables/items/MergeItemData.h"
#include "tables/reading/DayWindow.h"
#include "ui/GameUIComponent.h"

namespace {
constexpr auto StatusChange = CommonEventType::OnePlusTwoPackStatusChange;

class OnePlusTwoPackEntrance : public OfferEntrance {
public:
    std::int64_t EndTime() const override {
        // Without a model the end is the present moment, so no time is left to count.
        const OnePlusTwoPackModel* model = OnePlusTwoPackManager::GetRecentOnePlusTwoPackModel();
        return model ? model->Data.currentEndTimestamp : Offers::Now();
    }

protected:
    // An offer that was not taken is followed by the next, which brings the button back.
    void OnCountdownOver() override {
        OfferEntrance::OnCountdownOver();
        const OnePlusTwoPackModel* model = OnePlusTwoPackManager::GetRecentOnePlusTwoPackModel();
        // The event makes the entrance ask Available again, and that starts the next period. A
        // paid offer is left out because Available starts none after it; its unclaimed bundles are
        // paid by AddLeftRewards.
        if (model && !model->Data.paid) GameManager::Event->Fire(StatusChange);
    }

    int WaitingCount() const override {
        const OnePlusTwoPackModel* model = OnePlusTwoPackManager::GetRecentOnePlusTwoPackModel();
        // The badge stays until the second free bundle is claimed, so one claimed bundle does not
        // clear it.
        return model && model->Data.paid && !model->Data.freeRewards2Claimed ? 1 : 0;
    }
};

// These panels add nothing to their base. Each exists for its name, since AddFeast opens a panel
// by the prefix of the feast and "MainPanel".
class FarmPackMainPanel : public OnePlusTwoPackMainPanel {};
class GingerPackMainPanel : public OnePlusTwoPackMainPanel {};
class Halloween2025FormalPackMainPanel : public OnePlusTwoPackMainPanel {};
class SnowmanPackMainPanel : public OnePlusTwoPackMainPanel {};

// Whether this feast runs for the player. A period that ran out untaken is followed by the next.
bool Available(OnePlusTwoPackModel& model, const std::string& prefix) {
    // Only the feast whose prefix is on the present row can pass, so of several feasts at most one
    // is available at a time.
    const OnePlusTwoPackScheduleData* row =
        TableOf<DTOnePlusTwoPackSchedule>()->GetRecentSchedule();
    // A period that began in the feast's last second would be over at once, and so would the next.
    if (!row || row->panelPrefix != prefix || !DayWindow::Runs(*row, Offers::Now(), Edges::None) ||
        !GameManager::PlayerData->WelcomePackPart1Finished())
        return false;
    // Asking can change the model, so it comes after all the checks: a feast that does not run
    // must not begin a period. A paid period is kept, as its bundles may still be owed.
    if (model.IsPeriodOver() && !model.Data.paid) model.StartNewPeriod(*row);
    return true;
}

// Pays the bundles that were paid for and not claimed in time.
void AddLeftRewards(CustomContentBehaviourCollection& content, OnePlusTwoPackModel* model,
                    const std::string& prefix) {
    // The list is copied before RefreshPack works on the model, so the payment does not depend on
    // what is left there. The handler runs later, so it also holds its own copy of the prefix.
    const auto takeLeftRewards = [=] {
        const std::vector<MergeItemData> left = model->GetLeftRewards();
        model->RefreshPack();
        return OfferRows::Paid(left, prefix + "UnclaimedRewards");
    };
    // Something has to be owed and the period has to be over. While it runs, the player can still
    // claim the bundles in the panel.
    content.Add<GeneralUnclaimRewardPanelPopup>(UnclaimedRewardRow{
        .type = ProcessType::CheckOnePlusTwoPackUnclaimedRewards,
        .priority = 600,
        .availableRewardHandler = takeLeftRewards,
        .filters = {[=] { return !model->GetLeftRewards().empty() && model->IsPeriodOver(); }}});
}

// Adds everything that one feast needs: entrance, two map popups, late payment, and the offer made
// when the player leaves an energy pack without buying. All but the late payment ask the same
// condition.
void AddFeast(CustomContentBehaviourCollection& content, OnePlusTwoPackModel* model,
              const std::string& prefix) {
    const std::string panel = prefix + "MainPanel";
    // The model pointer and the prefix are captured by value, because the filters outlive this
    // call and the string behind the reference may not.
    const Filter available = [=] { return Available(*model, prefix); };
    // Both popups open the same panel and record that they were shown; they differ in type,
    // priority and the extra condition.
    const auto addPopup = [&](ProcessType type, int priority, Filter isDue) {
        OfferRows::AddMapPack(content, {.type = type,
                                        .priority = priority,
                                        .panelName = panel,
                                        .remote = true,
                                        .onPopupReady = Always([=] { model->RecordPopup(); }),
                                        .filters = {available, std::move(isDue)}});
    };
    OfferRows::AddEntrance(content, prefix + "Entrance", available, {StatusChange});
    // More than two hours have to pass: at exactly 7200 seconds the popup is not due yet.
    addPopup(ProcessType::CheckOnePlusTwoPackPopup, 450, [=] {
        return SecondsSince(model->Data.lastPopupTimestamp) > 2 * TimeUtil::SECONDS_PER_HOUR;
    });
    addPopup(ProcessType::CheckOnePlusTwoPackPopup2, 451,
             [=] { return !model->Data.paid && model->IsPeriodOver(); });
    AddLeftRewards(content, model, prefix);
    content.Add<EnergyPackLeaveWithoutPurchaseBehaviour>(
        [=] { return available() && Offers::Now() < model->Data.currentEndTimestamp; },
        Always([=] { GameManager::UI->ShowUIFormWithGlobalMask(panel); }), 10);
}

// A feast that comes every year has many rows, and its plug-ins once.
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    std::set<std::string> prefixes;
    for (const OnePlusTwoPackScheduleData& row :
         TableOf<DTOnePlusTwoPackSchedule>()->onePlusTwoPackScheduleData) {
        // A row that is out of the build is skipped before its prefix is noted, so a later row of
        // the same feast can still add the plug-ins. Further rows with a noted prefix are passed
        // over.
        if (row.outOfBuild > 0 || !prefixes.insert(row.panelPrefix).second) continue;
        if (auto* model = OnePlusTwoPackManager::RelatedOnePlusTwoPackModel(row))
            AddFeast(content, model, row.panelPrefix);
    }
    // Older saves keep what Easter and midsummer still owe under these names.
    for (const char* prefix : {"Rabbit2026Pack", "Sunflower2026Pack"}) {
        // A row with nothing but its prefix is enough to find the model. These feasts get the late
        // payment only, without entrance or popups.
        OnePlusTwoPackScheduleData row;
        row.panelPrefix = prefix;
        AddLeftRewards(content, OnePlusTwoPackManager::RelatedOnePlusTwoPackModel(row), prefix);
    }
}
}  // namespace

void AddOnePlusTwoPack(Feature& pack) {
    pack.Table<DTOnePlusTwoPackSchedule>();
    OnePlusTwoPackManager::AddModels(pack);
    pack.Classes<OnePlusTwoPackEntrance, FarmPackMainPanel, GingerPackMainPanel,
                 Halloween2025FormalPackMainPanel, SnowmanPackMainPanel,
                 OnePlusTwoPackMainPanel_AutoModel, OnePlusTwoBundle>();
    pack.Behaviours(GetCustomContentBehaviour);
    // Items that the manager recognises as keys of this pack are credited by it. The other two
    // arguments play no part.
    pack.Credits(OnePlusTwoPackManager::IsOnePlusTwoPackKey,
                 [](const MergeItemData& key, const std::string&, bool) {
                     OnePlusTwoPackManager::CreditKey(key);
                 });
}
