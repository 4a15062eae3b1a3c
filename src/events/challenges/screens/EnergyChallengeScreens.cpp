/*
 * Chooses the words, pictures, fly object and bar timing of the energy challenge, mostly by the
 * record's useAltMode, and leaves the rest to the shared screens.
 */
#include "events/challenges/screens/EnergyChallengeScreens.h"

#include "services/language/LocalizedText.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF_AFTER(EnergyChallengeEntrance, ChallengeEntrance, flyObjectForMergeMaster)

NormalEntranceFlyObject& EnergyChallengeEntrance::ChooseFlyObject() const {
    return Rules().Record().useAltMode ? *flyObjectForMergeMaster : *flyObject;
}

std::string EnergyChallengePopUpMenu::HeadlineTerm() const {
    const bool countsPoints = EnergyChallengeManager::Instance().Record().useAltMode;
    return countsPoints ? "EnergyChallenge.Total_Alt" : "EnergyChallenge.Total";
}

ChallengePopUpMenu::Pace EnergyChallengePopUpMenu::GetPace(const Milestone& firstRow) const {
    // While the first row is unreached, each bar takes 1 second; otherwise each takes 0.1 longer
    // than the one above. Slot 5 leaves the list at its top for rows 0 to 4.
    return {.stagger = firstRow.IsReached() ? 0.1f : 0, .slot = 5};
}

Json::Member EnergyChallengePopUpMenu::DescribeProgress() const {
    // Stays 0 when no milestone is reached; taking the maximum makes the order of the milestones
    // irrelevant.
    int highestFinishedTaskID = 0;
    for (const Milestone& each : Rules().Milestones())
        if (each.IsReached()) highestFinishedTaskID = std::max(highestFinishedTaskID, each.taskID);
    return {"StageNum", highestFinishedTaskID};
}

void EnergyChallengeProp::Describe() {
    const bool countsPoints = EnergyChallengeManager::Instance().Record().useAltMode;
    ShowTaskType(countsPoints ? 1 : 0);
    descriptionLocalize->SetTerm(countsPoints ? "UI.DailyChallenge.TaskTitle_6_Alt"
                                              : "taskpass_task_06");
    // ApplyInfo stores the milestone before it calls Describe, so this is the present row's
    // reward.
    rewardItem->Init(GetMilestone().reward);
}
