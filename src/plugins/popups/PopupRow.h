// A popup that comes up by itself, as its feature describes it:
//
//   content.Add<GeneralMapTopPopupBehaviour>(PopupRow{
//       .type = ProcessType::ClimbingPackPopup,
//       .priority = 802,
//       .panelName = "ClimbingPackMainMenu",
//       .remote = true,
//       .isPack = true,
//       .maxPackPopupLimit = 2,
//       .maxPopupLimit = 2,
//       .filters = {[] { return ClimbingPackModel::Instance().CanPopup(); }}});
#pragma once

#include <limits>

#include "framework/steps/ProcessType.h"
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
