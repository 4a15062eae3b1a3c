/*
 * Ties a popup to its step in the queue through a lease. Play checks the row and passes the lease
 * to Show, which gives it to the form's callbacks.
 */
#include "plugins/popups/PopupStep.h"

#include "engine/frame/Device.h"
#include "framework/assets/AssetAddressUtils.h"
#include "framework/assets/downloads/DownloadComponent.h"
#include "framework/steps/ProcessComponent.h"
#include "ui/GameUIComponent.h"

StepLease PopupStep::Begin(ProcessType type) {
    return GameManager::Process->Lease(type);
}

bool PopupStep::Play(const PopupRow& row) {
    StepLease step = Begin(row.type);
    // Returning here drops the lease, which ends the step.
    if (!AllPass(row.filters) || !IsReadyOrOnItsWay(row.PanelName(), row.remote)) return false;
    row.onPopupReady();
    Show(std::move(step), row.PanelName(), row.onPopupShown);
    return true;
}

void PopupStep::Show(StepLease step, const std::string& formName, ShowAction shown,
                     Action<> afterwards, const Value& userData) {
    // Shared, because either the shown form or the failure callback must end the same step.
    const auto held = std::make_shared<StepLease>(std::move(step));
    GameManager::UI->ShowUIFormWithGlobalMask(
        formName, Always([=](UIForm& form) {
            Safely(form.UIFormName, [&] { shown(form); });
            // Appended before `afterwards`, so the step has ended when that runs.
            form.onHideCompleteAction.Append(std::move(*held).WhenHidden());
            form.onHideCompleteAction.Append(afterwards);
        }),
        Always([=] { held->End(); }), userData);
}

bool IsReadyOrOnItsWay(const std::string& address, bool remote) {
    if (AssetAddressUtils::IsReadyToLoad(address)) return true;
    // Still answers false below: the download serves a later call.
    if (remote && Device::NetworkReachable()) GameManager::Download->AddDownload(address);
    return false;
}
