// Popups that come up by themselves, each as a step of the queue. A feature describes its popups in
// rows:
//
//   content.Add<GeneralMapTopPopupBehaviour>(PopupRow{
//       .type = ProcessType::ClimbingPackPopup,
//       .priority = 802,
//       .panelName = "ClimbingPackMainMenu",
//       .remote = true,
//       .isPack = true,
//       .maxPackPopupLimit = 2,
//       .maxPopupLimit = 2,
//       .filters = {[] { return ClimbingPackModel::Instance().NeedsPopup(); }}});
#pragma once

#include <limits>

#include "framework/steps/ProcessType.h"
#include "framework/steps/StepLease.h"
#include "plugins/Question.h"
#include "ui/forms/UIForm.h"

struct PopupRow {
    static constexpr int NoLimit = std::numeric_limits<int>::max();

    ProcessType type{};
    int priority = 0;  // the largest first
    std::string panelName;
    bool remote = false;  // the form may have to be downloaded first
    // On the map: how many packs, and how many popups, may have come up before it since the player
    // came back from the board.
    bool isPack = false;
    int maxPackPopupLimit = NoLimit;
    int maxPopupLimit = NoLimit;

    Action<> onPopupReady{};    // just before the form is asked for
    ShowAction onPopupShown{};  // hands the form what it shows
    Filters filters{};
    AssetNameModifiers assetNameModifiers{};

    std::string PanelName() const { return Modified(panelName, assetNameModifiers); }
};

namespace PopupStep {
// The running step of that kind. It ends when the lease is dropped, unless Show takes it over.
StepLease Begin(ProcessType type);
// Plays a row: asks its filters, and shows its form. False when the popup does not come up; its
// step has ended then.
bool Play(const PopupRow& row);
// Shows a form, and ends the step when that has hidden, cannot be shown or is given up.
// `afterwards` runs behind the end of the step, only after a form that was shown.
void Show(StepLease step, const std::string& formName, ShowAction shown = {},
          Action<> afterwards = {}, const Value& userData = {});
}  // namespace PopupStep

// Whether something can be shown now. If not, and it may come from the network, its download
// begins, so that it is there the next time.
bool IsReadyOrOnItsWay(const std::string& address, bool remote);
