// The piggy bank, which spent energy fills with diamonds.
#include "framework/events/CommonEventType.h"
#include "framework/steps/ProcessType.h"
#include "offers/kit/OfferRows.h"
#include "offers/passes/piggy/PiggyBankManager.h"
#include "offers/passes/piggy/PiggyBankScreens.h"
#include "player/fronts/OfferFronts.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/entrances/GeneralMainBoardRightEntranceBehaviour.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "plugins/popups/PopupStep.h"
#include "tables/items/MergeItemData.h"

namespace {
PiggyBankManager& Bank() {
    return PiggyBankManager::Instance();
}

// RecordAutoPopUp runs once the popup is ready and stores that it was shown. The checks passed in
// as isDue read that record; without it they would stay true for as long as the bank is full.
PopupRow AutoPopup(ProcessType type, int priority, Filter isDue) {
    return {.type = type,
            .priority = priority,
            .panelName = "PiggyBankPopUp",
            .onPopupReady = [] { Bank().RecordAutoPopUp(); },
            .filters = {std::move(isDue)}};
}

// Shows nothing: its step is the moment in which a bank begins.
PopupRow StartCheck(ProcessType type, int priority) {
    // A filter with a side effect: it may start a bank, then answers false, so the row never gets
    // as far as a panel and names none. CheckActivityStart has to come first, because
    // StartActivity does not look for a running bank and would wipe its stored diamonds.
    const auto start = [] {
        if (Bank().CheckActivityStart()) Bank().StartActivity();
        return false;
    };
    return {.type = type, .priority = priority, .filters = {start}};
}

// Asking this filter can change the save: an ended bank that has no last chance is closed inside
// the check, and the answer is then false.
PopupRow EndCheck(ProcessType type, int priority) {
    return {.type = type,
            .priority = priority,
            .panelName = "PiggyBankLastChanceMenu",
            .filters = {[] { return Bank().CheckActivityEndAndEndSilentlyIfNeeded(); }}};
}

// Each board behaviour gets the same three steps at neighbouring priorities: 17 gives 17, 18 and
// 19, and 90 gives 90, 91 and 92.
template <class Behaviour>
void AddBoardPopups(CustomContentBehaviourCollection& content, int priority) {
    using enum ProcessType;
    content.Add<Behaviour>(AutoPopup(MainBoard_PiggyBankAutoPop, priority,
                                     [] { return Bank().NeedToAutoPopUp_Check_I(); }));
    content.Add<Behaviour>(StartCheck(MainBoard_PiggyBankStart, priority + 1));
    content.Add<Behaviour>(EndCheck(MainBoard_PiggyBankEnd, priority + 2));
}

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    // The filter reads the running bank, so the entrance goes with it; StartPiggyBank is fired for
    // a new bank and also for one that OnLogin brings back.
    content.Add<GeneralMapTopEntranceBehaviour>(
        MapEntranceRow{.assetName = "PiggyBankEntrance",
                       .remote = true,
                       .commonEventTypeToListen = {CommonEventType::StartPiggyBank},
                       .filters = {[] { return Bank().GetPiggyBankInfo() != nullptr; }}});
    // The map uses the wider check, which comes due again after two hours, while the boards ask
    // only once per bank.
    OfferRows::AddMapPack(content, AutoPopup(ProcessType::PiggyBankAutoPop, 435, [] {
                              return Bank().NeedToAutoPopUp_Check_I_And_II();
                          }));
    OfferRows::AddMapPack(content, StartCheck(ProcessType::PiggyBankStart, 436));
    OfferRows::AddMapPack(content, EndCheck(ProcessType::PiggyBankEnd, 702));
    AddBoardPopups<GeneralMainBoardPopupBehaviour>(content, 17);
    AddBoardPopups<AfterTaskFinishPopupBehaviour>(content, 90);
    // The badge is also wanted when a bank may begin but has not yet, since the start step can
    // open one later.
    const Filter bankRunsOrMayBegin = [] {
        return Bank().GetPiggyBankInfo() || Bank().CheckActivityStart();
    };
    content.Add<GeneralMainBoardRightEntranceBehaviour>("PiggyBankProgressManager", false,
                                                        Filters{bankRunsOrMayBegin});
}
}  // namespace

void AddPiggyBank(Feature& bank) {
    bank.Table<DTPiggyBank>();
    bank.Model<PiggyBankModel>();
    bank.Classes<PiggyBankEntrance, PiggyBankPopUp, PiggyBankLastChanceMenu,
                 PiggyBankLastChanceConfirmMenu, PiggyBankRewardPanel, PiggyBankProgressManager,
                 PiggyBankTutorial>();
    bank.Implements<PiggyBankFront, PiggyBankManager>();
    bank.Behaviours(GetCustomContentBehaviour);
    // The token only marks the package; the bank pays its diamonds itself.
    bank.Credits([](const MergeItemData& item) { return item.IsPiggyBankIapToken(); },
                 [](const MergeItemData&, const std::string&, bool) {});
    // The only way into the bank: each amount of spent energy is turned into diamonds by
    // SpendEnergy.
    bank.OnEnergySpent([](int amount) { Bank().SpendEnergy(amount); });
    bank.OnLogin([](DateTime, DateTime) { Bank().OnLogin(); });
    // The manager caches a pointer to the row of the running bank. A newly loaded save may hold
    // another infoID, so the cache must go.
    bank.OnSaveLoaded([] { Bank().ClearCache(); });
}
