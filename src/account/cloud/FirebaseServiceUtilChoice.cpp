// What the player sees of the cloud save: the choice between two saves, and how a sync went.
#include "account/ForceUpdatePanel.h"
#include "account/SyncAccountScreens.h"
#include "account/Waiting.h"
#include "account/cloud/CloudDocument.h"
#include "account/cloud/FirebaseServiceUtil.h"
#include "engine/services/Services.h"
#include "engine/services/Stores.h"
#include "framework/assets/AssetAddressUtils.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/core/states/ProcedureComponent.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessComponent.h"
#include "player/fronts/DecorationRecords.h"
#include "startup/ProcedureMap.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"

namespace {
// Null while there is no procedure or another one than the map runs; callers must test it.
ProcedureMap* CurrentMap() {
    return GameManager::Procedure
               ? dynamic_cast<ProcedureMap*>(GameManager::Procedure->CurrentProcedure())
               : nullptr;
}
}  // namespace

void FirebaseServiceUtil::GetDataFromServerInOneDoc(Action<> HideFormAction) {
    const auto path = AllModelDocumentPath();
    if (!path || !IsClockConfirmed()) {
        // No request goes out on this path, so the caller's form has to be released here.
        HideFormAction();
        Log::Error("The save in the cloud cannot be asked for: {0}",
                   path ? "the clock is not confirmed" : "no service or no account");
        return UIExtension::ShowWeakHint("Settings.Data sync failed!");
    }
    Services::Get().documents->Read(
        *path,
        On(this, [=, this](const ServiceAnswer& answer, std::optional<Json::Object> document) {
            HideFormAction();
            // An answer without a document becomes an empty one. Its summary has time 0, which
            // Decide takes for an own copy, so a first sign-in uploads at once.
            if (answer.IsDone()) return OnSignInCopy(document.value_or(Json::Object()));
            Log::Error("GetServiceModel is Fail: {0}", answer.error);
            UIExtension::ShowWeakHint("Settings.Data sync failed!");
        }));
}

void FirebaseServiceUtil::OnSignInCopy(const Json::Object& document) {
    const auto own = CloudDocument::SummaryOfThisDevice();
    const auto cloud = CloudDocument::ReadSummary(document);
    switch (Decide(own, cloud, CloudConflict::Moment::AfterSignIn)) {
        case CloudDecision::Upload:
            // Must be set before the upload starts, which passes it to the store as the condition
            // for replacing the copy.
            replaceable = CloudDocument::Stamp(document);
            return SaveToServiceInOneDoc([](bool success) { SaveSuccessAction(success); });
        case CloudDecision::AskPlayer:
            return AskPlayer(own, document, {});
        case CloudDecision::UpdateApp:
            return ShowForceUpdate({});
    }
}

void FirebaseServiceUtil::AskPlayer(SyncAccountDataBriefData own, const Json::Object& document,
                                    Action<> onFinished) {
    // Only this function's own copy is changed, for the panel to show. Decide has already compared
    // the real upload stamp, and LastPlayed still needs it as its input.
    own.timeStamp = LastPlayed(own);
    const auto cloud = CloudDocument::ReadSummary(document);
    // Both answers hold their own copy of the document, since they come long after the caller's
    // has gone.
    const auto takeCloud = On(this, [=, this] {
        undecidedStamp = 0;
        const auto use = On(this, [=, this] { UseCloudCopy(document); });
        const auto area = DecorationRecords::Get().GetAreaAssetNames(cloud.DecorationAreaID);
        if (AssetAddressUtils::AreAllReadyToLoad(area)) return UseCloudCopy(document);
        // The saved village may need an area that this device has not loaded yet. The save is then
        // not touched here; the popup gets the restoring step instead.
        GameManager::UI->PopUpDownloadTargetAssetList(area, use);
    });
    const auto keepOwn = On(this, [=, this] {
        undecidedStamp = 0;
        // Names the copy that the player decided about. If another device replaces it before the
        // upload arrives, the upload is refused and OnUploaded fetches and compares anew.
        replaceable = CloudDocument::Stamp(document);
        SaveToServiceInOneDoc([](bool success) {
            if (!success) SaveSuccessAction(false);
        });
    });
    GameManager::UI->ShowUIFormWithGlobalMask<SyncAccountDataPanel>(
        On(this,
           [=, this](SyncAccountDataPanel& panel) {
               // Noted only once the panel is there, so a question that could not be shown earns
               // no rest. Either answer sets the stamp back to 0; closing without one leaves both
               // values for WasLeftUndecided, which keeps quiet for a day about this stamp but not
               // about another.
               undecidedStamp = cloud.timeStamp;
               undecidedSince = TimeUtil::GetRecentTimeStampInSeconds();
               panel.SetControlls(cloud, own, takeCloud, keepOwn, onFinished);
           }),
        onFinished);
}

void FirebaseServiceUtil::UseCloudCopy(const Json::Object& document) {
    // Comes first because all that follows depends on it: after a failure nothing has changed, so
    // only the panel goes and a hint tells why.
    const bool isRestored = Restore(document);
    // Before the panel goes, or the next popup would come up, be covered at once and count as shown.
    if (isRestored) GameManager::Process->UnregisterAll();
    GameManager::UI->HideUIForm<SyncAccountDataPanel>();
    if (!isRestored) return UIExtension::ShowWeakHint("WeakHint.SaveCannotBeOpened");
    GameManager::UI->HideUIForm("MapSettingMenuPanel");
    // Replaces all screens, covered. The new map's own step compares the copy once more, since another
    // device may have saved while the player chose.
    if (auto* map = CurrentMap()) {
        SaveSuccessAction(true);
        return map->BackToLaunch();
    }
    // Away from the map nothing starts afresh, so the screens are refreshed in place. Restore has
    // made the copy replaceable, which lets this upload through unless another device has written
    // since.
    SaveToServiceInOneDoc([](bool success) { SaveSuccessAction(success); });
    GameManager::UI->RefreshUIByFirebaseLogin();
    GameManager::Event->Fire(CommonEventType::RefreshUIBySyncData);
}

// As at a start: the map's own step compares the copy, now if the map is in front, or when the player
// comes back to it.
void FirebaseServiceUtil::SyncAfterAbsence() {
    const auto compareOnMap = On(this, [this] {
        if (!GameManager::UI->IsInMapTopPanel()) return;
        // The step has to be registered before ExecuteProcess. Its lease goes along as
        // `onFinished`, so the step lasts until the comparison is done or the panel it opened is
        // gone.
        GameManager::Process->Register(
            ProcessType::SyncData, 0, On(this, [this] {
                AnalyzeServerSaveData(
                    true, GameManager::Process->Lease(ProcessType::SyncData).WhenHidden());
            }));
        GameManager::Process->ExecuteProcess();
    });
    // The comparison runs only after a successful fetch, when the copy is already in
    // dictionaryGotCache. If the map is not in front by then, the copy stays there for a later
    // step.
    GetDataFromServerAsync(compareOnMap, {});
}

void FirebaseServiceUtil::ShowForceUpdate(const Action<>& onFinished) {
    GameManager::UI->ShowUIFormWithGlobalMask<ForceUpdatePanel>(
        Always([=](ForceUpdatePanel& panel) {
            panel.HideCloseButton();
            // Appended, so that actions already waiting for the panel to hide still run. The other
            // `onFinished` below is for a panel that cannot be shown.
            panel.onHideCompleteAction.Append(onFinished);
        }),
        onFinished);
}

void FirebaseServiceUtil::SaveSuccessAction(bool success) {
    // Runs for both outcomes, so a failed upload does not leave the overlay up until its time is
    // over.
    Waiting::End();
    UIExtension::ShowWeakHint(success ? "Settings.Data sync successful!" : "Settings.Save Failed");
}
