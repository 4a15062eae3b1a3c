/*
 * Fills the contest's opening and closing popups from the model. The opening one works out which
 * prizes to advertise and leads on to the main menu; the closing one reports the stages claimed
 * and finishes the contest when it is closed.
 */
#include "events/penguin/screens/PenguinScreens.h"

#include "engine/base/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/contest/ContestWidgets.h"
#include "events/penguin/PenguinContestManager.h"
#include "ui/popups/ReplacePopup.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF_AFTER(PenguinContestOpenMenu, ContestPopup, goButton, grandPrizeItems)
FIELDS_OF_AFTER(PenguinContestEndMenu, ContestPopup, farewell, confirmButton)

std::vector<MergeItemData> PenguinContestOpenMenu::GrandPrize(const PenguinStages& stages,
                                                              std::size_t slots) {
    std::vector<MergeItemData> picks;
    for (auto stage = stages.rbegin(); stage != stages.rend() && picks.size() < slots; ++stage) {
        if ((*stage)->RewardList().empty()) continue;
        const MergeItemData& kind = (*stage)->RewardList().front();
        // Inserting at the front keeps track order. The amount starts at 0 because the second pass
        // counts the chosen reward too.
        if (std::ranges::none_of(picks, [&](auto& pick) { return pick.IsSameTypeWith(kind); }))
            picks.insert(picks.begin(), {kind.itemType, kind.itemID, 0});
    }
    for (MergeItemData& pick : picks)
        for (const auto* stage : stages)
            for (const MergeItemData& reward : stage->RewardList())
                if (reward.IsSameTypeWith(pick))
                    pick.itemNum = AddSaturated(pick.itemNum, reward.itemNum);
    return picks;
}

void PenguinContestOpenMenu::OnOpen(const Value&) {
    PenguinContestModel& model = PenguinContestModel::Instance();
    model.SetOpenMenuEverPoped();
    CountDownTo(model.EndTime());
    Bind(goButton, On(this, [this] { ReplacePopup(*this, "PenguinContestMainMenu"); }));

    const std::vector<MergeItemData> picks =
        GrandPrize(model.GetRewardConfigs(), grandPrizeItems.size());
    for (std::size_t i = 0; i < grandPrizeItems.size(); ++i) {
        // Slots without a pick are hidden.
        grandPrizeItems[i]->GetObject().SetActive(i < picks.size());
        if (i < picks.size()) grandPrizeItems[i]->InitWithNoPlusNorx(picks[i], true);
    }
}

void PenguinContestOpenMenu::OnRelease() {
    for (auto& item : grandPrizeItems) item->OnRelease();
    ContestPopup::OnRelease();
}

void PenguinContestEndMenu::OnOpen(const Value&) {
    // The button takes the same path as the popup's own closing, so neither skips finishing the
    // contest.
    Bind(confirmButton, &PenguinContestEndMenu::OnCloseClicked);
    const PenguinContestModel& model = PenguinContestModel::Instance();
    CountDownTo(model.EndTime());
    // The index is that of the last claimed stage, counted from 0, so index 2 means three stages.
    farewell->Show(model.Data.claimedRewardIndex + 1,
                   static_cast<int>(model.GetRewardConfigs().size()));
}

void PenguinContestEndMenu::OnCloseClicked() {
    PenguinContestManager::Instance().FinishActivity();
    HideThisForm();
}
