/*
 * Lets the player choose a team and leads on to the main menu once one is held. Opening fills a
 * grid of selectors, and a tap only marks one; the confirm button sends the choice to the model
 * and waits through DatabaseWait. Both an answer and a time-out end in OnEndSyncData, which leaves
 * the panel open if no team is held.
 */
#include "events/teamrank/screens/WC26RankCountrySelectionPanel.h"

#include "engine/scene/SceneObject.h"
#include "events/teamrank/WC26RankModel.h"
#include "events/teamrank/screens/DatabaseWait.h"
#include "events/teamrank/screens/TeamLook.h"
#include "services/language/LocalizedText.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/ReplacePopup.h"

FIELDS_OF(WC26RankCountrySelector, button, flag, countryName, selectedEffectRoot)
FIELDS_OF_AFTER(WC26RankCountrySelectionPanel, ContestPopup, selectorRoot, selectorTemplate,
                confirmButton, confirmWait)

namespace {
WC26RankModel& Model() {
    return WC26RankModel::Instance();
}

Vector2 PlaceInGrid(int team) {
    constexpr int columns = 4;
    constexpr float left = 50, width = 200, height = 175;
    const auto column = static_cast<float>(team % columns);
    const auto row = static_cast<float>(team / columns);
    // The half row makes y point to the middle of the row: team 5, in column 1 and row 1, lies at
    // (250, -262.5).
    return {left + column * width, -(row + 0.5f) * height};
}
}  // namespace

void WC26RankCountrySelector::OnInit(int team, Action<> onSelected) {
    ShowTeam(team, *flag, *countryName);
    button->OnInit(std::move(onSelected));
}

void WC26RankCountrySelector::SetSelected(bool isSelected) {
    selectedEffectRoot->SetActive(isSelected);
}

// OnOpen reads the end day through RankData without a check of its own.
bool WC26RankCountrySelectionPanel::CanOpen() {
    return Model().RankData() != nullptr;
}

void WC26RankCountrySelectionPanel::OnOpen(const Value&) {
    // The copies are made once and kept for later openings; their callbacks are bound anew each
    // time, to the present showing.
    if (selectorList.empty()) CreateSelectors();
    for (int team = 0; team < WC26RankModel::TeamCount; ++team)
        selectorList[team]->OnInit(team, On(Showing(), [=, this] { OnCountrySelected(team); }));
    OnCountrySelected(-1);
    confirmWait->Reset();
    Bind(confirmButton, &WC26RankCountrySelectionPanel::OnConfirmClicked);
    CountDownTo(Model().RankData()->EndDayTimeStamp());
}

void WC26RankCountrySelectionPanel::CreateSelectors() {
    for (int team = 0; team < WC26RankModel::TeamCount; ++team) {
        SceneObject& copy = selectorTemplate->GetObject().Copy(selectorRoot.Get());
        copy.SetActive(true);
        copy.GetTransform().SetAnchoredPosition(PlaceInGrid(team));
        selectorList.push_back(copy.Find<WC26RankCountrySelector>());
    }
}

void WC26RankCountrySelectionPanel::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    ContestPopup::OnUpdate(elapseSeconds, realElapseSeconds);
    confirmWait->OnUpdate(realElapseSeconds);
}

void WC26RankCountrySelectionPanel::OnCountrySelected(int team) {
    selectedGroupID = team;
    for (int each = 0; each < WC26RankModel::TeamCount; ++each)
        selectorList[each]->SetSelected(each == team);
    // Only grey, not switched off here: a tap without a team still has to show the hint.
    confirmButton->GetObject().Find<Image>()->grey = team < 0;
}

void WC26RankCountrySelectionPanel::OnConfirmClicked() {
    if (selectedGroupID < 0) {
        return UIExtension::ShowWeakHint("UI.WC26Rank.ChooseTeamWeakHint",
                                         confirmButton->GetTransform().GetPosition());
    }
    Showing().Mask(DatabaseWait::Mask);
    confirmWait->Begin(DatabaseWait::Until::TeamIsHeld, On(Showing(), [this] { OnEndSyncData(); }));
    Model().TrySelectGroup(selectedGroupID);
}

void WC26RankCountrySelectionPanel::OnEndSyncData() {
    Showing().Unmask(DatabaseWait::Mask);
    // After a time-out the answer may still come; the next confirm then finds the team held, and
    // TrySelectGroup sends nothing.
    if (Model().HasTeam()) ReplacePopup(*this, "WC26RankMainMenu");
}
