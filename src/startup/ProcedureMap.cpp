/*
 * Loads the map's forms behind the splash, side by side with the cloud save and other works, then
 * shows them and runs the map itself. The preload's OnEnter starts everything; its OnUpate waits
 * for the loading bar, the update gate and the works, and then either tries missing forms again or
 * shows the map. The way back starts from backToLaunchNextFrame: a cover comes up, the screens
 * behind it are replaced by the splash, and after a delay the preload begins anew.
 */
#include "startup/ProcedureMap.h"

#include "account/ForceUpdatePanel.h"
#include "engine/assets/Assets.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/ProcessComponent.h"
#include "framework/steps/TaskComponent.h"
#include "framework/steps/TimeWaited.h"
#include "player/fronts/BehaviourRecords.h"
#include "player/fronts/CloudSaveFront.h"
#include "startup/StartUpHooks.h"
#include "startup/downloads/DownloadFailedPopup.h"
#include "startup/loading/MergeLoadingPanel.h"
#include "startup/loading/SplashLoadingMenuManager.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/UIGroup.h"

namespace {
SplashLoadingMenuManager* Splash() {
    return GameManager::UI->GetUIForm<SplashLoadingMenuManager>();
}
}  // namespace

// The form is set only after its OnInit has begun, so one that was never made and one that is
// still loading both count as not ready.
bool ProcedureMapPreload::MapForm::IsReady() const {
    return form && !form->IsInitialising();
}

void ProcedureMapPreload::OnEnter(Fsm&) {
    GameManager::Process->UnregisterAll();
    works.Clear();
    forms = {{"MapDecorationBGPanel", {}}, {"MapTopPanelManager", {}}};
    attempts = 0;
    // The procedure is entered again on the way back from the map, so nothing may remain from the
    // last visit.
    forceUpdateGatePassed = isAsking = false;
    if (auto* splash = Splash()) splash->ClearProgress();

    GameManager::Task->OnInit();
    // Hooks can add works of their own to the list, so it has to be cleared before this and not
    // after.
    RunHooks(MapPreparations(), works);
    TryCheckForceUpdateGate();
    PreloadMissingForms();
    FetchCloudSave();
    CleanAssetCache();
}

void ProcedureMapPreload::OnUpate(Fsm& machine, float, float realElapseSeconds) {
    works.Update(TimeWaited(realElapseSeconds));
    UpdateLoadingBar();
    const auto* splash = Splash();
    if (splash && !splash->CheckSliderAnimComplete()) return;
    // While works are pending, a form that is not ready may still be loading; only afterwards is
    // it missing.
    if (!forceUpdateGatePassed || isAsking || works.PendingCount() > 0) return;
    // The end of a work does not mean success, since it also ends by taking too long or by losing
    // its action. The forms themselves decide.
    for (const MapForm& each : forms)
        if (!each.IsReady()) return TryAgain(each.name);
    ShowMapUI();
    machine.ChangeState<ProcedureMap>();
}

void ProcedureMapPreload::OnLeave(Fsm&, bool) {
    works.Clear();
    forms.clear();
}

void ProcedureMapPreload::UpdateLoadingBar() {
    auto* splash = Splash();
    // The target only rises. A retry adds works, so 5 of 5 done can become 5 of 6, about 0.83, and
    // the bar would otherwise run backwards.
    if (splash && works.DonePart() > splash->GetTargetValue())
        splash->SetTargetValue(works.DonePart());
}

// An update that is only suggested can be put off; one that is needed keeps the game here.
void ProcedureMapPreload::TryCheckForceUpdateGate() {
    // 0 asks for nothing and opens the gate at once. 1 shows a panel that can be closed, and
    // closing it opens the gate. With any other value the close button is hidden and hiding the
    // panel is not tied to the gate.
    const int state = BehaviourRecords::Get().GetForceUpdateState();
    forceUpdateGatePassed = state == 0;
    if (forceUpdateGatePassed) return;
    const auto pass = On(this, [this] { forceUpdateGatePassed = true; });
    GameManager::UI->ShowUIFormWithGlobalMask<ForceUpdatePanel>(
        Always([=](ForceUpdatePanel& panel) {
            if (state != 1) return panel.HideCloseButton();
            panel.ShowCloseButton();
            panel.onHideCompleteAction.Append(pass);
        }),
        pass);
}

// ---- The map's forms

void ProcedureMapPreload::PreloadMissingForms() {
    // Counts rounds, not forms. TryAgain relies on the first round being 1.
    ++attempts;
    for (MapForm& each : forms)
        if (!each.IsReady()) PreloadUIForm(each);
}

void ProcedureMapPreload::PreloadUIForm(MapForm& of) {
    GameManager::UI->HideUIForm(of.name);  // what is left of an earlier attempt
    // Begun before the form is requested, so it counts as pending at once. If the request is given
    // up and its callback dropped, the last copy of the action goes with it and the work ends.
    const Action<> done = works.Begin(of.name);
    GameManager::UI->CreateUIForm(of.name, On(this, [=, this, name = of.name](UIForm& form) {
                                      form.BeginShowing();
                                      const bool begun = Safely(
                                          name, [&] { form.OnInit(form.GetUIGroup(), done, {}); });
                                      // The form is not stored in this case, so it stays missing
                                      // and OnUpate tries again once the works are over.
                                      if (!begun) return GameManager::UI->HideUIForm(&form);
                                      // Looked up by name, because this can run after the list was
                                      // cleared or filled anew, when a reference to the old entry
                                      // would be dangling.
                                      for (MapForm& each : forms)
                                          if (each.name == name) each.form = &form;
                                  }));
}

// A map without one of its forms would have nothing to tap.
void ProcedureMapPreload::TryAgain(const std::string& missing) {
    // The first failure is repeated without a word; from the second round on the player is asked
    // each time.
    if (attempts == 1) return PreloadMissingForms();
    // Keeps OnUpate from coming back here every frame while the question is open.
    isAsking = true;
    DownloadFailedPopup::AskToTryAgain(missing, On(this, [this] {
                                           isAsking = false;
                                           PreloadMissingForms();
                                       }));
}

// ---- Beside them

void ProcedureMapPreload::FetchCloudSave() {
    const Action<> done = works.Begin("cloud save");
    // If the fetch throws before keeping the action, the work still ends, because the last copy
    // goes when this function returns.
    Safely("cloud save", [&] { CloudSaveFront::Get().FetchAtStart(done); });
}

// Once an install, since an update may leave content behind that nobody asks for any more.
void ProcedureMapPreload::CleanAssetCache() {
    if (BehaviourRecords::Get().GetRemoteAddressableCacheCleaned()) return;
    const Action<> done = works.Begin("asset cache");
    Assets::CleanCache(Always([done](bool worked) {
        done();
        // Set whatever the result, so a failed cleaning is not repeated at the next start.
        BehaviourRecords::Get().SetRemoteAddressableCacheCleaned();
        Log::Warning("Clean Bundle Cache Finish , Result : {0}", worked ? "Succeeded" : "Failed");
    }));
}

void ProcedureMapPreload::ShowMapUI() {
    std::vector<UIForm*> map;
    // OnUpate has checked that every form is ready, so none of these is null.
    for (MapForm& each : forms) map.push_back(each.form.Get());
    // Hides everything except the map's forms, the splash among it.
    GameManager::UI->HideAllUIForm(map);
    for (UIForm* form : map) {
        Safely(form->UIFormName, [&] {
            form->OnShowInit();
            form->GetUIGroup()->Refresh();
            form->GetObject().SetActive(true);
            form->OnShow({}, {});
        });
    }
    BehaviourRecords::Get().AddTodayEnterMainMenuTimes();
}

// ---- On the map

void ProcedureMap::OnEnter(Fsm&) {
    isLeaving = mayLeave = false;
    // Later entries, after a return through the preload, skip these hooks.
    if (!std::exchange(singleTimeInit, true)) RunHooks(MapStarts());
}

void ProcedureMap::OnUpate(Fsm& machine, float, float) {
    // The request is used up even while leaving, so a second one made meanwhile does not start the
    // way back twice.
    if (std::exchange(backToLaunchNextFrame, false) && !isLeaving) ExecuteBackToLaunch();
    // The change of state waits for this update because the callbacks that lead here have no
    // machine at hand.
    if (mayLeave) machine.ChangeState<ProcedureMapPreload>();
}

void ProcedureMap::ExecuteBackToLaunch() {
    isLeaving = true;
    GameManager::Process->UnregisterAll();
    const auto replace = On(this, &ProcedureMap::ReplaceScreens);
    GameManager::UI->ShowUIFormWithGlobalMask<MergeLoadingPanel>(
        Always([replace](MergeLoadingPanel& cover) { cover.RegisterOnCoverComplete(replace); }),
        replace);
}

// All behind the cover, or without one where it failed to come. A hint above it says why, and ends by
// itself.
void ProcedureMap::ReplaceScreens() {
    GameManager::UI->HideAllUIForm({GameManager::UI->GetUIForm<MergeLoadingPanel>(),
                                    GameManager::UI->GetUIForm("WeakHintMenu")});
    GameManager::UI->ReleaseAllRecycledUIForm();
    // Serves for a splash that is shown and for one that is not, so the way back does not stop
    // here.
    const auto leave = On(this, [this] {
        SoundExtension::PlayAreaMusic();
        GameManager::Task->AddDelayTriggerTask(1, On(this, &ProcedureMap::Leave));
    });
    GameManager::UI->ShowUIFormWithGlobalMask<SplashLoadingMenuManager>(leave, leave);
}

void ProcedureMap::Leave() {
    // By now the splash has been asked for and answered, so the cover opens on it and not on an
    // empty screen. The cover may be missing if it failed to come.
    if (auto* cover = GameManager::UI->GetUIForm<MergeLoadingPanel>()) cover->StartToReveal();
    mayLeave = true;
}
