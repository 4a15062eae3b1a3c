/*
 * Fills a queue on entry with the tables, the services and the missing assets of the map's areas,
 * then works it off frame by frame. Once the queue is empty and the splash's bar has caught up,
 * the area's assets are checked first and the tables second, and either check can send the start
 * back to waiting. Only after both does the state change. A service or an area download that runs
 * out of time counts as finished too, so it delays the start without blocking it.
 */
#include "startup/ProcedureResourcesPreload.h"

#include "engine/services/CrashReports.h"
#include "engine/services/Services.h"
#include "framework/assets/AssetAddressUtils.h"
#include "framework/assets/downloads/DownloadUrlManager.h"
#include "framework/core/Log.h"
#include "framework/sound/SoundComponent.h"
#include "framework/steps/ConditionTriggerTask.h"
#include "framework/steps/TimeWaited.h"
#include "player/fronts/BehaviourRecords.h"
#include "player/fronts/DecorationRecords.h"
#include "services/account/PlayerLoginModel.h"
#include "services/remote/FirebaseComponent.h"
#include "startup/ProcedureIntroVideo.h"
#include "startup/ProcedureMap.h"
#include "startup/StartUpHooks.h"
#include "startup/downloads/DownloadFailedPopup.h"
#include "startup/downloads/DownloadProgressMenu.h"
#include "startup/loading/SplashLoadingMenuManager.h"
#include "ui/GameUIComponent.h"

namespace {
// Looked up at each use, since the splash can be absent; the callers test for null.
SplashLoadingMenuManager* Splash() {
    return GameManager::UI->GetUIForm<SplashLoadingMenuManager>();
}

void Report(const std::string& event, const Json::Object& parameters = {}) {
    Safely("report of the start",
           [&] { GameManager::Firebase->RecordMessageByEvent(event, parameters); });
}
}  // namespace

void ProcedureResourcesPreload::OnEnter(Fsm&) {
    finishedTaskCount = 0;
    isBusy = false;
    Safely("sounds to keep", [] { GameManager::Sound->BeginPreloadNoUnloadSoundNames(); });
    LoadTables();
    AddServices();
    Safely("area download", [this] { AddAreaDownload(); });
    // Counted after everything is queued. With the tables, five services and an area download it
    // is 7, and each finished task moves the bar by a seventh.
    totalTaskCount = tasks.WaitingTaskCount() + tasks.WorkingAgentCount();
}

void ProcedureResourcesPreload::OnUpate(Fsm& machine, float elapseSeconds,
                                        float realElapseSeconds) {
    tasks.Update(elapseSeconds, TimeWaited(realElapseSeconds));
    const auto* splash = Splash();
    const bool isLoading = tasks.WorkingAgentCount() > 0 || tasks.WaitingTaskCount() > 0;
    // While isBusy is set a popup or a download is open, and checking again would open another one
    // each frame. Without a splash there is no bar to wait for.
    if (isBusy || isLoading || (splash && !splash->CheckSliderAnimComplete())) return;
    if (!CheckCriticalResources()) return;
    if (const std::string table = TableLoading::FirstMissing(); !table.empty()) {
        Log::Error("CheckFailed {0}", table);
        Report("CallAllDTFailed");
        Report("CallAllDTFailed_" + table);
        // This queues a new task, so the following frames stop at the loading check above until
        // the tables are there.
        return LoadTables();
    }
    if (BehaviourRecords::Get().GetEverWatchedIntroMovie())
        return machine.ChangeState<ProcedureMapPreload>();
    // Also when the game is closed during the film.
    BehaviourRecords::Get().RecordEverWatchedIntroMovie(true);
    machine.ChangeState<ProcedureIntroVideoPreload>();
}

void ProcedureResourcesPreload::OnLeave(Fsm&, bool isShutdown) {
    // Dropped first, so that no waiting task is begun for a state that has been left. The handlers
    // below run whether the film or the map comes next, but not at shutdown.
    tasks.RemoveAllTasks();
    areas.Retire();
    if (!isShutdown) RunHooks(PreloadedHandlers());
}

// ---- Tasks

void ProcedureResourcesPreload::LoadTables() {
    // Reading begins at once and not when the task gets its turn; that is why the task has an
    // empty start action and only waits for the last record.
    tables.Start();
    auto task = std::make_unique<ConditionTriggerTask>(
        Action<>(), [] { return TableLoading::FirstMissing().empty(); },
        On(this, &ProcedureResourcesPreload::OnTaskComplete),
        On(this,
           [this] {
               // Repeats for as long as a table is missing. The task that ran out of time is not
               // counted as finished, because its successor will be; otherwise the bar would run
               // ahead of its total.
               LoadTables();
               Report("LoadDataTableFailed");
           }),
        TableLoading::SecondsBetweenAttempts);
    // Another attempt comes before the services: the player's day reads the tables.
    task->priority = 1;
    tasks.AddTask(std::move(task));
}

void ProcedureResourcesPreload::AddServices() {
    const auto next = On(this, &ProcedureResourcesPreload::OnTaskComplete);
    for (const StartUpService& service : StartUpServices()) {
        // A service without isReady never counts as ready, so it ends by its time limit: with 5
        // seconds it takes the full 5. Both endings call the same function and count once.
        tasks.AddTask(std::make_unique<ConditionTriggerTask>(
            Always(service.start), [ready = service.isReady] { return ready && ready(); }, next,
            next, service.seconds));
    }
}

void ProcedureResourcesPreload::AddAreaDownload() {
    const auto missing = AreaDownload::FindMissing();
    if (missing.empty()) return;
    // An empty waiting set counts as settled, so the condition has a meaning only after Start has
    // filled it. Success and time-out both count the task as finished, and differ in what is
    // reported.
    tasks.AddTask(std::make_unique<ConditionTriggerTask>(
        On(this, [=, this] { areas.Start(missing); }), [this] { return areas.IsSettled(); },
        On(this,
           [this] {
               OnTaskComplete();
               areas.OnSettled();
           }),
        On(this,
           [this] {
               OnTaskComplete();
               areas.OnTimeOut();
           }),
        AreaDownload::LongestWait));
}

void ProcedureResourcesPreload::OnTaskComplete() {
    ++finishedTaskCount;
    ShowProgress();
}

void ProcedureResourcesPreload::ShowProgress() {
    // The lower bound of 1 avoids a division by zero. The casts keep the fraction: 3 of 4 gives
    // 0.75, where whole numbers would give 0.
    if (auto* splash = Splash())
        splash->SetTargetValue(static_cast<float>(finishedTaskCount) /
                               static_cast<float>(std::max(totalTaskCount, 1)));
}

// ---- What the map cannot be without

bool ProcedureResourcesPreload::CheckCriticalResources() {
    const std::string& player = PlayerLoginModel::Instance().GetGUIDShort();
    Safely("crash reports", [&] { Services::Get().crashReports->SetKey("PlayerID", player); });
    const DecorationRecords& map = DecorationRecords::Get();
    // An area below 1 is taken as area 1, so there are always assets of a real area to ask for.
    const int area = std::max(map.GetDecorationOperatingAreaID(), 1);
    for (const std::string& asset : map.GetAreaAssetNames(area)) {
        if (AssetAddressUtils::IsReadyToLoad(asset)) continue;
        Log::Error("CheckSingleCriticalResouce {0} Failed", asset);
        Report("CCR_Fail_" + asset,
               {{"GUID", player}, {"DownloadFrom", DownloadUrlManager::DownloadUrl()}});
        // Closing the popup clears the flag, and the check then runs again and asks about the same
        // asset if it is still missing. A retry sets the flag once more. Several missing assets
        // are thus handled one at a time.
        isBusy = true;
        DownloadFailedPopup::AskToTryAgain(
            asset, On(this, [this] { isBusy = false; }),
            On(this, [=, this] { DownloadCriticalResource(asset); }));
        return false;
    }
    return true;
}

void ProcedureResourcesPreload::DownloadCriticalResource(const std::string& asset) {
    isBusy = true;
    // The download is one more task: a bar at 7 of 7 goes back to 7 of 8 and reaches 8 of 8 when
    // it ends.
    ++totalTaskCount;
    if (auto* splash = Splash()) splash->ClearProgress();
    ShowProgress();
    // Serves success, failure and a menu that could not be shown. The outcome itself is not passed
    // on: the next check looks at the asset and decides.
    const auto checkAgain = On(this, [this] {
        isBusy = false;
        OnTaskComplete();
    });
    using Download = CriticalResourceDownloadProgressMenu;
    GameManager::UI->ShowUIFormWithGlobalMask<Download>(
        Always(
            [=](Download& form) { form.RegisterOnDownloadSuccessOrFail(checkAgain, checkAgain); }),
        checkAgain, asset);
}
