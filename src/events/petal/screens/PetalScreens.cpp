/*
 * Greets the player at the start of a run and takes leave at its end. The first panel hands over
 * to the blossoms, the last one to a list of the props from a leftover box. SetLastBox must come
 * before that panel is closed, or it just hides.
 */
#include "events/petal/screens/PetalScreens.h"

#include "events/kit/ShowPaidRewards.h"
#include "events/petal/PetalActivityModel.h"
#include "events/petal/screens/PetalOnCard.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/ReplacePopup.h"

FIELDS_OF_AFTER(PetalActivityOpenPanel, Popup, goButton)

bool PetalActivityOpenPanel::CanOpen() {
    return PetalActivityModel::Instance().ActivityActive();
}

void PetalActivityOpenPanel::OnOpen(const Value&) {
    Bind(goButton, &PetalActivityOpenPanel::OnCloseClicked);
    CountDownTo(PetalActivityModel::Instance().GetEndTime());
}

void PetalActivityOpenPanel::OnCloseClicked() {
    onHideCompleteAction.Append([] { PetalOnCard::RefreshAll(); });  // also when no petals fly
    ReplacePopup(*this, PetalActivityModel::Instance().Skinned("PetalActivityAnimPanel"));
}

void PetalActivityEndPanel::SetLastBox(const std::vector<int>& propIds) {
    lastBox.clear();
    // A prop drawn twice becomes two items of 1.
    for (int propId : propIds) lastBox.emplace_back(MergeItemDataType::MergeProp, propId, 1);
}

void PetalActivityEndPanel::OnCloseClicked() {
    if (lastBox.empty()) return HideThisForm();
    // The list is moved out, so a second click finds it empty and just hides the panel.
    ReplacePopup(*this, PaidRewardsPanel::Name,
                 PaidRewardsPanel::Listing(std::exchange(lastBox, {})),
                 PaidRewardsPanel::OnlyLists);
}
