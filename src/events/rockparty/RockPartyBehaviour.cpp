/*
 * Connects the dance to the map: an entrance, two popups that open the same main menu, and the
 * skin for the final chest's panel. The filters ask RockPartyModel, and asking can change its
 * state, since one of them starts a new period and another ends an old one. Asset names pass
 * through GetSkinAssetName, so that entrance, menu and chest panel share the skin of the player's
 * recent schedule.
 */
#include "events/rockparty/RockPartyBehaviour.h"

#include "engine/scene/SceneObject.h"
#include "events/kit/draws/TableRows.h"
#include "events/rockparty/RockPartyModel.h"
#include "events/rockparty/RockPartyTables.h"
#include "framework/steps/ProcessType.h"
#include "player/RewardPanelType.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Question.h"
#include "plugins/RewardBehaviours.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "plugins/popups/PopupStep.h"

FIELDS_OF_AFTER(RockPartyEntrance, GeneralMapTopEntrance, alertObj)

namespace {
RockPartyModel& Model() {
    return RockPartyModel::Instance();
}

// More than a test: when a new period is due, the call starts it. Whichever filter asks first
// begins the dance.
bool CheckAndStartActivity() {
    return Model().CheckAndStartActivity();
}

// Both popups differ just in type, priority, filters and the optional callback.
PopupRow MainMenuRow(ProcessType type, int priority, Filters filters, Action<> onPopupReady = {}) {
    return {.type = type,
            .priority = priority,
            .panelName = "RockPartyMainMenu",
            .remote = true,
            .isPack = true,
            .maxPackPopupLimit = 2,
            .maxPopupLimit = 2,
            .onPopupReady = std::move(onPopupReady),
            .filters = std::move(filters),
            .assetNameModifiers = {RockPartyBehaviour::GetSkinAssetName}};
}
}  // namespace

void RockPartyBehaviour::GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<GeneralMapTopEntranceBehaviour>(
        MapEntranceRow{.assetName = "RockPartyEntrance",
                       .remote = true,
                       .filters = {CheckAndStartActivity},
                       .assetNameModifiers = {GetSkinAssetName}});
    // OnPopup stores the time that CanPopup measures from, which keeps this popup from coming back
    // before the interval is over.
    content.Add<GeneralMapTopPopupBehaviour>(MainMenuRow(
        ProcessType::RockPartyPopup, 801,
        {CheckAndStartActivity, [] { return Model().CanPopup(); }}, [] { Model().OnPopup(); }));
    // No interval applies here. The filter itself ends a dance whose time is over and which owes
    // the player nothing, and then the popup stays away.
    content.Add<GeneralMapTopPopupBehaviour>(MainMenuRow(
        ProcessType::RockPartyLastChance, 590, {[] { return Model().CheckLastChanceAndEnd(); }}));
    content.Add<RewardPanelDistinctionBehaviour>(GetSkinAssetName,
                                                 RewardPanelType::RockPartyFinalChestRewardPanel);
}

std::string RockPartyBehaviour::GetSkinAssetName(const std::string& baseName) {
    const auto* recent =
        TableOrEmpty<DTRockPartySchedule>().GetScheduleData(Model().Data.recentSchedule);
    // The suffix goes behind the name; if the recent schedule is not in the table, the plain name
    // is used.
    return recent ? baseName + recent->suffix : baseName;
}

std::string RockPartyEntrance::PopupPanelName() const {
    return RockPartyBehaviour::GetSkinAssetName(popUpPanelName);
}

std::int64_t RockPartyEntrance::EndTime() const {
    return Model().GetCurrentEndTime();
}

void RockPartyEntrance::OnButtonClicked() {
    // If the dance is no longer running, a tap is handled like the end of the countdown and opens
    // no menu.
    if (Model().IsRunning()) return GeneralMapTopEntrance::OnButtonClicked();
    OnCountdownOver();
}

void RockPartyEntrance::UpdateObj() {
    // The flag is set for a free draw as well as for a bought one.
    alertObj->SetActive(Model().Data.readyToDraw);
}
