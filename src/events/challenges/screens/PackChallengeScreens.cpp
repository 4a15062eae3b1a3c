/*
 * Orders and words the pack challenge's milestones and links each one to an explanation of its
 * reward. The popup sorts its rows by share of goal and reports how many are reached. Each row
 * then takes its picture, text and reward from its own milestone, and a tap on its info button
 * looks at that reward again to pick the menu to open.
 */
#include "events/challenges/screens/PackChallengeScreens.h"

#include "cards/CardCollectionManager.h"
#include "cards/opening/PackPossibilityMenu.h"
#include "engine/base/Format.h"
#include "merge/ui/routes/MergeItemInfoMenu.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF_AFTER(PackChallengeProp, ChallengeProp, infoButton)

void PackChallengePopUpMenu::SortRows(std::vector<Milestone>& rows) const {
    // The share is negated so that an ascending sort puts the fullest first: 3 of 4 gives -0.75
    // and stands before 1 of 2 with -0.5. Reached rows count as exactly 1 whatever their progress,
    // and equal shares fall back to the task ID, which keeps the order stable between openings.
    std::ranges::sort(rows, {}, [](const Milestone& row) {
        const float done =
            row.IsReached() ? 1 : static_cast<float>(row.progress) / static_cast<float>(row.goal);
        return std::pair(-done, row.taskID);
    });
}

Json::Member PackChallengePopUpMenu::DescribeProgress() const {
    return {"CompletedNum",
            static_cast<int>(std::ranges::count_if(Rules().Milestones(), &Milestone::IsReached))};
}

void PackChallengeProp::Describe() {
    const int star = GetMilestone().cardStar;
    // Stars count from one but the pictures from zero, so a three-star task shows picture 2 and
    // uses the text key UI.PackChallenge.TaskDes3Star.
    ShowTaskType(star - 1);
    descriptionLocalize->SetTerm(Format("UI.PackChallenge.TaskDes{0}Star", star));
    rewardItem->InitWithNoPlusNorx(GetMilestone().reward);
    const auto* season = CardCollectionManager::Instance().GetRecentScheduleInfo();
    // Without a recent season, or with a schedule ID below 2, the button stays hidden.
    infoButton->GetObject().SetActive(season && season->scheduleID >= 2);
    infoButton->OnInit(On(this, &PackChallengeProp::OnInfoButtonClicked));
}

void PackChallengeProp::OnInfoButtonClicked() {
    const MergeItemData& reward = GetMilestone().reward;
    // Packs are tested first, so a reward that is a pack goes to the possibility menu even if its
    // type is Item. A reward that fits neither branch opens nothing.
    if (reward.IsCardPack()) {
        GameManager::UI->ShowUIFormWithGlobalMask<PackPossibilityMenu>({}, {}, reward);
    } else if (reward.IsJokerCard() ||
               reward.itemType == static_cast<int>(MergeItemDataType::Item)) {
        GameManager::UI->ShowUIFormWithGlobalMask<MergeItemInfoMenu>({}, {}, reward);
    }
}
