/*
 * Fills the park's popups from the manager's data when they open and passes the player's answers
 * back to it. Confirming a difficulty hands over to the main menu, while the result popups start
 * the next stage or let the player rest. Both of these answers redraw the path behind them first.
 * The success and failure popups run the shared opening of their base and then add their own
 * figures.
 */
#include "events/park/screens/AmusementParkScreens.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/contest/ContestWidgets.h"
#include "events/park/AmusementParkManager.h"
#include "events/park/screens/AmusementParkMainMenu.h"
#include "events/park/screens/AmusementParkPath.h"
#include "services/language/LocalizedText.h"
#include "tables/GameConfig.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/ReplacePopup.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF_AFTER(AmusementParkPreviewMenu, ContestPopup, confirmButton, timeToStartGO,
                levelNeededLocalize)
FIELDS_OF_AFTER(AmusementParkChooseDifficultyMenu, ContestPopup, difficultyButtons, selectedMarks,
                stageCountLocalizes, firstPrizes, secondPrizes, confirmButton, confirmButton_Gray)
FIELDS_OF_AFTER(AmusementParkResultMenu, ContestPopup, cancelButton, confirmButton)
FIELDS_OF_AFTER(AmusementParkRoundSuccessMenu, AmusementParkResultMenu, yourRankText)
FIELDS_OF_AFTER(AmusementParkRoundFailureMenu, AmusementParkResultMenu, grandRewardItems,
                info3_SlotsTakenLocalize, info4_StagesToGoLocalize)
FIELDS_OF_AFTER(AmusementParkEndMenu, ContestPopup, farewell, confirmButton)

namespace {
constexpr float RestingY = 25, ChosenY = 60;

AmusementParkManager& Park() {
    return AmusementParkManager::Instance();
}

// The path keeps the result of the last stage until the player has answered.
void RefreshPath() {
    // Does nothing when the main menu is not there.
    if (auto* menu = GameManager::UI->GetUIForm<AmusementParkMainMenu>()) menu->Refresh();
}
}  // namespace

void AmusementParkPreviewMenu::OnOpen(const Value&) {
    Park().Model().NotePreviewShown();
    Bind(confirmButton, &AmusementParkPreviewMenu::OnCloseClicked);
    timeToStartGO->SetActive(!Park().HasStarted());
    levelNeededLocalize->GetObject().SetActive(Park().HasStarted());
    levelNeededLocalize->SetParameterValue("0",
                                           std::to_string(GameConfig::UnlockAmusementParkLevel));
    const AmusementParkScheduleData* schedule = Park().RecentScheduleData();
    // Once the park has started, or without a schedule, no countdown is set.
    if (schedule && !Park().HasStarted()) CountDownTo(schedule->StartMomentTimeStamp());
}

// ---- The difficulty

bool AmusementParkChooseDifficultyMenu::CanOpen() {
    return Park().IsOpen() && Park().State() == AmusementParkState::DifficultyNotSelected;
}

void AmusementParkChooseDifficultyMenu::OnOpen(const Value&) {
    Park().Model().NoteDifficultyMenuShown();
    CountDownTo(Park().RecentScheduleData()->EndMomentTimeStamp());
    const DTAmusementPark& table = TableOrEmpty<DTAmusementPark>();
    // Button i stands for difficulty i + 1, because 0 means no choice. The lists beside the
    // buttons need an entry for each of them, or at() throws.
    for (int i = 0; i < std::ssize(difficultyButtons); ++i) {
        Bind(difficultyButtons[i], On(this, [this, i] { Select(i + 1); }));
        const auto* last = table.GetRecentDifficultyFinalOverallData(Park().Data().tierID, i + 1);
        // A difficulty without a final row keeps its label and prizes as they are, but its button
        // is already bound.
        if (!last) continue;
        stageCountLocalizes.at(i)->SetParameterValue("0", std::to_string(last->stageID));
        // The last stage's first two rewards fill the two slots, and with only one the second slot
        // is hidden.
        ShowParkRewards({firstPrizes.at(i), secondPrizes.at(i)}, last->RewardList());
    }
    Bind(confirmButton, &AmusementParkChooseDifficultyMenu::Confirm);
    // The gray button is bound as well, so that pressing it without a choice leads to the hint in
    // Confirm.
    Bind(confirmButton_Gray, &AmusementParkChooseDifficultyMenu::Confirm);
    // Puts the cards at rest and shows the gray button, whatever was chosen before.
    Select(0);
}

void AmusementParkChooseDifficultyMenu::Select(int difficultyID) {
    selectedIndex = difficultyID;
    // Every card is moved on each choice, so the one chosen before sinks back: going from 1 to 2
    // sends card 1 from 60 to 25 and card 2 from 25 to 60.
    for (int i = 0; i < std::ssize(difficultyButtons); ++i) {
        const bool isChosen = i + 1 == selectedIndex;
        Transform& card = difficultyButtons[i]->GetTransform();
        const Vector2 place(card.GetLocalPosition().x, isChosen ? ChosenY : RestingY);
        selectedMarks.at(i)->SetActive(isChosen);
        // Clearing the choice happens while the popup opens, so the cards are placed at once
        // instead of gliding.
        if (selectedIndex == 0) {
            card.SetLocalPosition(place);
        } else {
            Showing().Own(Motion::MoveLocal(card, place, 0.5f));
        }
    }
    confirmButton->GetObject().SetActive(selectedIndex > 0);
    confirmButton_Gray->GetObject().SetActive(selectedIndex == 0);
}

void AmusementParkChooseDifficultyMenu::Confirm() {
    if (selectedIndex == 0)
        return UIExtension::ShowWeakHint("UI.AmusementPark.SelectDifficulty.Info1",
                                         confirmButton->GetTransform().GetPosition());
    // The state may have changed since CanOpen asked for it, and a difficulty is confirmed only
    // while none is selected.
    if (Park().State() != AmusementParkState::DifficultyNotSelected) return;
    // This comes before the main menu opens, so that it finds a park with its difficulty set.
    Park().ConfirmDifficultySelection(selectedIndex);
    ReplacePopup(*this, AmusementParkManager::MainMenu);
}

// ---- Results

void AmusementParkResultMenu::OnOpen(const Value&) {
    Bind(cancelButton, &AmusementParkResultMenu::OnCloseClicked);
    Bind(confirmButton, On(this, [this] {
             RefreshPath();  // before the next stage has its rivals, who come when this has closed
             Park().StartStage();
             HideThisForm();
         }));
    if (const AmusementParkScheduleData* schedule = Park().RecentScheduleData())
        CountDownTo(schedule->EndMomentTimeStamp());
}

void AmusementParkResultMenu::OnCloseClicked() {
    // No stage is started on this way out, so the path shows where the player now stands until the
    // next start.
    RefreshPath();
    Park().ReportStage("Park_Rest");
    HideThisForm();
}

void AmusementParkRoundSuccessMenu::OnOpen(const Value& userData) {
    AmusementParkResultMenu::OnOpen(userData);
    // Without a rank in the user data it shows 1.
    yourRankText->SetText(std::to_string(userData.Or(1)));
}

void AmusementParkRoundFailureMenu::OnOpen(const Value& userData) {
    AmusementParkResultMenu::OnOpen(userData);
    const AmusementParkModelData& data = Park().Data();
    info3_SlotsTakenLocalize->SetParameterValue("0",
                                                std::to_string(data.possiblePlayerPassNumCache));
    // The current stage counts as still to go: at stage 4 of 10 this gives 10 - 4 + 1 = 7.
    info4_StagesToGoLocalize->SetParameterValue(
        "0", std::to_string(Park().StageCount() - data.stageID + 1));
    const AmusementParkOverallData* last = Park().FinalStageRow();
    // Without a final row the list is empty, which hides all the slots.
    ShowParkRewards(grandRewardItems, last ? last->RewardList() : std::vector<MergeItemData>());
}

void AmusementParkEndMenu::OnOpen(const Value&) {
    Bind(confirmButton, &AmusementParkEndMenu::OnCloseClicked);
    // The numbers come from lastVisit and not from the current data, so it must be filled before
    // this opens.
    farewell->Show(Park().lastVisit.rides, Park().lastVisit.allRides);
}
