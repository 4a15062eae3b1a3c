/*
 * Shows a popup as one step of the game's process. Play takes a lease for the row's type, gives up
 * if a filter or a form that is not ready stands against it, and otherwise passes the lease to
 * Show, which ties it to the hiding of the form.
 */
#include "tables/behaviours/PopupStep.h"

#include "engine/assets/Assets.h"
#include "engine/frame/Device.h"
#include "framework/core/Singleton.h"
#include "framework/steps/ProcessComponent.h"
#include "ui/GameUIComponent.h"

StepLease PopupStep::Begin(ProcessType type) {
    return GameManager::Process->Lease(type);
}

bool PopupStep::Play(const PopupRow& row) {
    StepLease step = Begin(row.type);
    if (!AllPass(row.filters) || !IsReadyOrOnItsWay(row.PanelName(), row.remote)) return false;
    row.onPopupReady();
    Show(std::move(step), row.PanelName(), row.onPopupShown);
    return true;
}

void PopupStep::Show(StepLease step, const std::string& formName, ShowAction shown,
                     Action<> afterwards) {
    // Both callbacks need the one lease, and it has to outlive this call, so they share it.
    const auto held = std::make_shared<StepLease>(std::move(step));
    GameManager::UI->ShowUIFormWithGlobalMask(
        formName, Always([=](UIForm& form) {
            Safely(form.UIFormName, [&] { shown(form); });
            form.onHideCompleteAction.Append(std::move(*held).WhenHidden());
            form.onHideCompleteAction.Append(afterwards);
        }),
        Always([=] { held->End(); }));
}

namespace {
struct Downloads : Singleton<Downloads> {
    std::set<std::string> underWay;
};
}  // namespace

bool IsReadyOrOnItsWay(const std::string& address, bool remote) {
    if (Assets::IsReady(address)) return true;
    if (!remote || !Device::NetworkReachable()) return false;
    auto& downloads = Downloads::Instance();
    // Entered before the download starts and erased when it is done or has failed: a second
    // request meanwhile starts nothing, a later one may try again.
    if (!downloads.underWay.insert(address).second) return false;
    Assets::Download({address}, On(&downloads, [&downloads, address](const DownloadProgress& at) {
                         if (at.done || at.failed) downloads.underWay.erase(address);
                     }));
    return false;
}
