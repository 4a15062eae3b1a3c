// Languages, the account, experiments, notifications and reports.
#include "account/AccountScreens.h"
#include "account/DeleteAccountScreens.h"
#include "account/EvaluationScreens.h"
#include "account/ForceUpdatePanel.h"
#include "account/LanguageMenu.h"
#include "account/NotificationScreens.h"
#include "account/SyncAccountScreens.h"
#include "framework/core/GameManager.h"
#include "framework/core/Singleton.h"
#include "player/level/DTPlayerActivityLevelConfig.h"
#include "plugins/Feature.h"
#include "services/account/PlayerLoginModel.h"
#include "services/device/GameHapticManager.h"
#include "services/device/GooglePlayServiceManager.h"
#include "services/experiments/ABTestManager.h"
#include "services/experiments/ABTestModel.h"
#include "services/experiments/PlayerActivityLevelModel.h"
#include "services/experiments/TaichiModel.h"
#include "services/language/LocalizationComponent.h"
#include "services/notifications/DTNotificationData.h"
#include "services/notifications/NotificationModel.h"
#include "services/remote/AppsFlyerComponent.h"
#include "startup/StartReports.h"
#include "tables/fronts/TableChoices.h"
#include "tables/schedules/ActivityScheduleUnifiedTableFix.h"
#include "tables/schedules/DTActivityScheduleABTest0506.h"
#include "tables/tiers/DTPlayerActivityTier.h"
#include "tables/tiers/DTPlayerGroupConfig.h"

namespace {
// Answers the questions that the tables ask through TableChoices by passing each one on to
// ABTestManager, so table code needs to know only the interface. AddServices plugs it in with
// Implements. It holds no state, so each call gives what ABTestManager says at that moment.
struct TableExperiments : TableChoices, Singleton<TableExperiments> {
    bool PlayerIsIAPScheme() const override { return ABTestManager::PlayerIsIAPScheme(); }
    bool UseDiaBuyPropABTestColumns() const override {
        return ABTestManager::UseDiaBuyPropABTestColumns();
    }
    bool UseReducedRewards() const override {
        // Groups 2 and above get the reduced rewards. With 0 or 1 the answer is false and the
        // rewards stay as they are.
        return ABTestManager::RemoteConfig_ReduceReward20251010() >= 2;
    }
    bool UseMergeTaskOverrider() const override { return ABTestManager::UseMergeTaskOverrider(); }
    int GetEffectiveActivityScheduleABTestArm() const override {
        return ABTestManager::GetEffectiveActivityScheduleABTestArm();
    }
};

// Feeds PlayerActivityLevelModel from four events: a new day, spent energy, a finished order and a
// shown level. The model is reached through Instance() inside each handler, so it is looked up
// when the event comes and not while features are being registered.
void AddActivityLevel(Feature& services) {
    using Model = PlayerActivityLevelModel;
    services.Table<DTPlayerActivityLevelConfig>();
    services.Model<Model>();
    services.OnNewDay([] { Model::Instance().OnNewDay(); }, "activityLevel");
    services.OnEnergySpent([](int amount) { Model::Instance().OnEnergyConsume(amount); },
                           "activityLevel");
    // The event's number is dropped: the model is told that an order is finished, not which number
    // came with it.
    services.OnOrderFinished([](int) { Model::Instance().OnTaskFinish(); }, "activityLevel");
    services.OnLevelShown(
        [](int, int level) {
            // The test is "at least 7" and not "exactly 7", so a player who is already at 9 is
            // recorded too. The call therefore comes again with each later level: 7, 8, 9 and so
            // on.
            if (level >= 7) Model::Instance().RecordLv7();
        },
        "activityLevel");
}
}  // namespace

// Only registers things: tables, models, screen classes and handlers. The handlers run later, when
// the game reaches the moment that each is named for, so nothing here may count on a model or a
// table being filled already.
void AddServices(Feature& services) {
    services.Table<DTActivityScheduleABTest0506>();
    services.Table<DTPlayerActivityTier>();
    services.Table<DTPlayerGroupConfig>();
    services.Table<DTNotificationData>();
    services.Model<NotificationModel>();
    services.Model<PlayerLoginModel>();
    services.Model<ABTestModel>();
    services.Model<TaichiModel>();
    services.Classes<LanguageMenu, LanguageItem>();
    services.Classes<SignInPanel, SuccessSaveDataPanel, FailSaveDataPanel, ConnectAccountPanel,
                     SaveYourDataPanel>();
    services.Classes<DeleteAccountPanel, SureDeleteAccountPanel, DeleteAccountContinuePanel>();
    services.Classes<SyncAccountDataPanel, SyncAccountDataItem, SyncAccountConfirmPanel>();
    services.Classes<PleaseEnableNotificationMenu, JumpToAndroidSettingMenu>();
    services.Classes<EvaluationMenu, EvaluationContactUsMenu, ForceUpdatePanel>();
    // From here on, code that asks for TableChoices gets TableExperiments.
    services.Implements<TableChoices, TableExperiments>();
    AddActivityLevel(services);

    // The experiments are set up in two steps: the merge task's configuration as soon as
    // preloading is done, the rest at the start of the map further down.
    services.OnPreloaded([] { ABTestManager::InitABTestConfig_MergeTask_20261019(); },
                         "experiments");
    // The sign-in raises signedIn, to which the achievements subscribe in their own map
    // preparation. That one has to come first, or they would miss it. Nothing is entered in
    // PendingWorks here.
    services.OnMapPreparation(
        [](PendingWorks&) { GooglePlayServiceManager::Instance().Authenticate(); }, "signIn");
    services.OnMapPreparation(
        [](PendingWorks&) {
            ActivityScheduleUnifiedTableFix::TryFixBatch1AfterUnifiedScheduleTable();
        },
        "scheduleRepairs");
    services.OnMapStart([] { StartReports::Send(); }, "reports");
    services.OnMapStart([] { ABTestManager::InitABTestConfigInProcedureMap(); }, "experiments");
    services.OnSaveLoaded(
        [] {
            if (GameManager::Localization) GameManager::Localization->FollowPlayer();
        },
        "language");
    services.OnLevelReached(
        [](int level) {
            if (GameManager::AppsFlyer) GameManager::AppsFlyer->SendReachLevel(level);
        },
        "attribution");
    // The new state is not passed on, since SyncMuteState takes no argument.
    services.OnVibrationMuted([](bool) { GameHapticManager::SyncMuteState(); });
}
