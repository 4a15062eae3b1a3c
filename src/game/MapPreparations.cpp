// What features make ready each time before the map is shown, and what begins when it first is.
//
// The order of the preparations: ads, the bar of resources, task pass, the storage's save list,
// achievements, the platform's sign-in, weekly pass, purchase values, version news, quick recipes,
// waiting props, event atlases, dress-up, the number puzzle, repairs of records (small-board pass,
// schedules, cake, cards), bubble sale.
// The order of the beginnings: music, ads, weak hints, reports, mail, the board's remote values,
// experiments, the state of ads, tutorial.
#include "ads/AdsComponent.h"
#include "ads/AdsModel.h"
#include "ads/limits/AdsStateModel.h"
#include "cards/CardCollectionModel.h"
#include "framework/assets/DynamicAtlasManager.h"
#include "framework/sound/SoundExtension.h"
#include "framework/startup/StartReports.h"
#include "framework/startup/StartUpHooks.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/BehaviourRecords.h"
#include "player/rewards/RewardManager.h"
#include "services/device/GooglePlayServiceManager.h"
#include "services/experiments/ABTestManager.h"
#include "tables/schedules/ActivityScheduleUnifiedTableFix.h"

const Hooks<PendingWorks&>& MapPreparations() {
    static const Hooks<PendingWorks&> preparations = {
        {"ads", [](PendingWorks&) { GameManager::Ads->RequestAds(); }},
        {"resource bar",
         [](PendingWorks&) { RewardManager::Instance().PrepareSimpleTopResourceBar(); }},
        {"rewards that were on their way when the game ended",
         [](PendingWorks&) { GameManager::PlayerData->SyncAllItemData(false, true); }},
        {"storage save list",
         [](PendingWorks&) { MergeModel::Instance().PrepareStorageSaveDataList(); }},
        {"sign-in", [](PendingWorks&) { GooglePlayServiceManager::Instance().Authenticate(); }},
        {"purchase values", [](PendingWorks&) { AdsModel::Instance().CheckWrongIapValue(); }},
        {"version news",
         [](PendingWorks&) { BehaviourRecords::Get().TryUpdateRemoteVersionInfo(); }},
        {"waiting props",
         [](PendingWorks&) {
             MergeModel::Instance().DropUnknownWaitingProps();
             MergeModel::Instance().TryStartUseNewWaitingPropListIfNot();
         }},
        {"event atlases",
         [](PendingWorks&) { DynamicAtlasManager::Instance().PrepareDynamicAtlasDictionary(); }},
        {"schedules",
         [](PendingWorks&) {
             ActivityScheduleUnifiedTableFix::TryFixBatch1AfterUnifiedScheduleTable();
         }},
        {"cards",
         [](PendingWorks&) {
             CardCollectionModel::Instance().RepairCurrentActivityCardDictionary();
         }},
    };
    return preparations;
}

const Hooks<>& MapStarts() {
    static const Hooks<> starts = {
        {"area music", [] { SoundExtension::PlayAreaMusic(); }},
        {"ads", [] { GameManager::Ads->RequestAds(); }},
        {"reports", [] { StartReports::Send(); }},
        {"the board's remote values", [] { GameManager::Merge->InitRemoteConfig(); }},
        {"experiments", [] { ABTestManager::InitABTestConfigInProcedureMap(); }},
        {"the state of ads", [] { AdsStateModel::Instance().Init(); }},
    };
    return starts;
}
