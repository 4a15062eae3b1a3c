/*
 * Two progress popups over a shared base that resets the bar and listens to the download events.
 * One follows a list, shows the average and ends when all have come or a download fails; the other
 * follows a single asset and tells its caller of success or failure. Callers register what follows
 * after OnInit, which is why an ending that needs no event is put off by a task with a delay of 0.
 */
#include "startup/downloads/DownloadProgressMenu.h"

#include "engine/draw/Text.h"
#include "engine/ui/Button.h"
#include "framework/assets/AssetAddressUtils.h"
#include "framework/assets/downloads/DownloadComponent.h"
#include "framework/assets/downloads/DownloadEvents.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "services/language/NumberText.h"
#include "startup/downloads/DownloadFailedPopup.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"

FIELDS_OF_AFTER(DownloadMenu, PopupMenuForm, progressSlider, progressText)
FIELDS_OF_AFTER(DownloadProgressMenu, DownloadMenu, cancelButton)
FIELDS_OF_AFTER(CriticalResourceDownloadProgressMenu, DownloadMenu)

void DownloadMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    ShowProgress(0);
    EventManager& events = *GameManager::Event;
    events.Subscribe<DownloadUpdateEventArgs>(
        On(Showing(), [this](const DownloadUpdateEventArgs& event) { OnDownloadUpdate(event); }));
    events.Subscribe<DownloadSuccessEventArgs>(
        On(Showing(), [this](const DownloadSuccessEventArgs& event) { OnDownloadSuccess(event); }));
    events.Subscribe<DownloadFailureEventArgs>(
        On(Showing(), [this](const DownloadFailureEventArgs& event) { OnDownloadFailure(event); }));
    PopupMenuForm::OnInit(group, ready, userData);
}

void DownloadMenu::ShowProgress(float part) {
    progressSlider->SetValue(part);
    progressText->SetText(PercentText(part, 2));
}

// ---- A list

void DownloadProgressMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    cancelButton->OnInit(On(this, &DownloadProgressMenu::Cancel));
    waitingCount = 0;
    key2PercentageDic.clear();
    // Drops the action of an earlier showing; the caller's own is registered later.
    onDownloadSuccessCache = nullptr;
    if (const auto* addresses = userData.As<std::vector<std::string>>()) {
        for (const std::string& address : *addresses) {
            // Assets that are ready and repeated addresses are left out, so waitingCount starts
            // equal to the number of entries in the dictionary. For a, a and b, with b ready, it
            // is 1.
            if (AssetAddressUtils::IsReadyToLoad(address)) continue;
            if (!key2PercentageDic.emplace(address, 0.0f).second) continue;
            ++waitingCount;
            GameManager::Download->AddDownload(address);
        }
    }
    // The form may be shown within this call, and then hears what follows the download.
    DownloadMenu::OnInit(group, ready, userData);
    // What is here already brings no event.
    if (waitingCount == 0)
        GameManager::Task->AddDelayTriggerTask(0, On(Showing(), [this] { End(); }));
}

void DownloadProgressMenu::OnDownloadUpdate(const DownloadUpdateEventArgs& event) {
    const auto known = key2PercentageDic.find(event.DownloadKey);
    if (known == key2PercentageDic.end()) return;
    known->second = event.Percent;
    // Each asset weighs the same, whatever its size: one at 0.5 and one at 0 give 0.25. The entry
    // found above guarantees that the division is not by zero.
    float sum = 0;
    for (auto& [address, part] : key2PercentageDic) sum += part;
    ShowProgress(sum / static_cast<float>(key2PercentageDic.size()));
}

void DownloadProgressMenu::OnDownloadSuccess(const DownloadSuccessEventArgs& event) {
    // The key is tested first, so a download from elsewhere does not lower the count. Of three
    // assets the first two leave 2 and 1, and the third ends the menu.
    if (!key2PercentageDic.contains(event.DownloadKey) || --waitingCount != 0) return;
    End();
}

void DownloadProgressMenu::End() {
    if (onDownloadSuccessCache) Dusk::AwaitAfter(*this);
    // Emptied while it is handed over, so a second end would hide the form without running the
    // caller's action again.
    HideThisForm(std::exchange(onDownloadSuccessCache, nullptr));
}

void DownloadProgressMenu::OnDownloadFailure(const DownloadFailureEventArgs&) {
    Dusk::AwaitAfter(*this);
    // The notice opens after this menu has hidden, and without a registered action it offers only
    // the plain confirmation. The success action is not run.
    HideThisForm(Always([] { GameManager::UI->ShowUIFormWithGlobalMask<DownloadFailedPopup>(); }));
}

void DownloadProgressMenu::Cancel() {
    GameManager::Download->RemoveAllDownloads();
    // No action is passed on, so what the caller planned for a success does not follow a cancel.
    HideThisForm();
}

// ---- One that the game needs

void CriticalResourceDownloadProgressMenu::RegisterOnDownloadSuccessOrFail(Action<> success,
                                                                           Action<> fail) {
    onDownloadSuccessCache = std::move(success);
    onDownloadFailCache = std::move(fail);
}

void CriticalResourceDownloadProgressMenu::OnInit(UIGroup* group, const Action<>& ready,
                                                  const Value& userData) {
    const auto* address = userData.As<std::string>();
    downloadKeyCache = address ? *address : "";
    accumulatedTimeForCheckResource = 0;
    DownloadMenu::OnInit(group, ready, userData);
    GameManager::Task->AddDelayTriggerTask(
        0, On(Showing(), [this] { Begin(); }));  // once the caller has said what follows
}

// What is here already, or known nowhere, brings no event.
void CriticalResourceDownloadProgressMenu::Begin() {
    // A serial number of 0 means that there is no download to wait for. Whether the asset is ready
    // then decides between success and failure.
    downloadSerialID =
        downloadKeyCache.empty() ? 0 : GameManager::Download->AddDownload(downloadKeyCache);
    if (downloadSerialID != 0) return;
    const bool isReady = AssetAddressUtils::IsReadyToLoad(downloadKeyCache);
    End(isReady ? onDownloadSuccessCache : onDownloadFailCache);
}

void CriticalResourceDownloadProgressMenu::End(const Action<>& outcome) {
    // `outcome` refers to one of the two fields cleared below, so it must be handed over first;
    // clearing before that would empty it. With both cleared, an event that comes after the
    // regular check no longer runs the caller's action.
    HideThisForm(outcome);
    onDownloadSuccessCache = onDownloadFailCache = nullptr;
}

// Beside the event, now and then
void CriticalResourceDownloadProgressMenu::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    constexpr float timeIntervalToCheck = 3;
    DownloadMenu::OnUpdate(elapseSeconds, realElapseSeconds);
    accumulatedTimeForCheckResource += elapseSeconds;
    // Strictly more than 3 seconds: with steps of 0.5 the sixth gives 3.0 and returns, and the
    // seventh gives 3.5 and checks. The time then starts from 0 again.
    if (accumulatedTimeForCheckResource <= timeIntervalToCheck) return;
    accumulatedTimeForCheckResource = 0;
    // An asset can be ready although its success event has not ended this menu; the check then
    // ends it as a success.
    if (downloadKeyCache.empty() || !AssetAddressUtils::IsReadyToLoad(downloadKeyCache)) return;
    Log::Warning("Trigger Extra CriticalResource Download Check Success");
    ShowProgress(1);
    End(onDownloadSuccessCache);
}

void CriticalResourceDownloadProgressMenu::OnDownloadUpdate(const DownloadUpdateEventArgs& event) {
    if (event.DownloadKey == downloadKeyCache) ShowProgress(event.Percent);
}

void CriticalResourceDownloadProgressMenu::OnDownloadSuccess(
    const DownloadSuccessEventArgs& event) {
    // Events of all downloads arrive here, so those with another key are passed over.
    if (event.DownloadKey == downloadKeyCache) End(onDownloadSuccessCache);
}

void CriticalResourceDownloadProgressMenu::OnDownloadFailure(
    const DownloadFailureEventArgs& event) {
    if (event.DownloadKey != downloadKeyCache) return;
    // Removed by the number kept from Begin, before the caller hears of the failure and may ask
    // for the same asset again.
    GameManager::Download->RemoveDownload(downloadSerialID);
    End(onDownloadFailCache);
}
