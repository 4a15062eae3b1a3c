/*
 * Registers the challenges' entrances and popups with the game's content collection. AddToMap
 * gives a challenge its map entrance, its start popup and its ending step, with asset and panel
 * names built from the challenge's name. The filters ask the manager at the time of use, and
 * asking ShowEntrance may itself start a challenge. The ending step later closes a challenge whose
 * time is up, or shows its last menu. The energy challenge alone adds a popup on the board after a
 * finished task.
 */
#include "events/challenges/ChallengeBehaviours.h"

#include "events/challenges/EnergyChallengeManager.h"
#include "events/challenges/PackChallengeManager.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"

namespace {
struct Step {
    ProcessType type;
    int priority;
};

// The challenges leave the day's first look at the map alone.
bool IsLaterVisit() {
    return GameManager::PlayerData->GetTodayEnterMainMenuTimes() > 1;
}

// Settles a challenge whose time is up: with a last popup, or in silence.
class ChallengeEndingPopUpBehaviour : public MapTopPopupBehaviour {
public:
    ChallengeEndingPopUpBehaviour(Challenge& challenge, Step step)
        : challenge(challenge), step(step) {}
    bool Active() const override { return true; }
    int Priority() const override { return step.priority; }
    ProcessType Type() const override { return step.type; }

    void MapTopPopup(IMapTopPanel& panel) override {
        // The lease is a local, so each early return below destroys it; only Show takes it over.
        StepLease lease = PopupStep::Begin(Type());
        const std::string menu = challenge.traits.name + "RewardUnclaimedMenu";
        // Until all of these hold, nothing is settled and the record stays for a later visit. The
        // menu must be ready or on its way even for an ending that turns out to be silent.
        if (GameManager::PlayerData->GetAnimLevel() < challenge.traits.unlockLevel ||
            !IsReadyOrOnItsWay(menu, true) || !challenge.CheckActivityEnd() || !IsLaterVisit())
            return;
        // What was paid for never gets too old.
        const bool isForgotten =
            challenge.CheckActivityEndLongTimeAgo() && !challenge.Record().isBought;
        // EndActivity closes the record without paying. That loses unclaimed rewards only on an
        // unpaid track, when it is too old or has none worth a reminder.
        if (isForgotten || !challenge.HasLastWord()) return challenge.EndActivity();
        ++panel.processPopUpTimes;
        PopupStep::Show(std::move(lease), menu);
    }

private:
    Challenge& challenge;
    const Step step;
};

// The lambdas keep a reference to the challenge, so it must outlive the content; both callers pass
// a singleton.
void AddToMap(CustomContentBehaviourCollection& content, Challenge& challenge, Step start, Step end,
              Filter needsPopup) {
    content.Add<GeneralMapTopEntranceBehaviour>(MapEntranceRow{
        .position = CustomContentMapTopEntrancePosition::Right,
        .assetName = challenge.traits.name + "Entrance",
        .remote = true,
        .filters = {[&challenge] {
            // ShowEntrance comes first, as it may begin a new record that the other checks then
            // read. A paid challenge shows its entrance from the day's first visit, an unpaid one
            // from the second.
            return challenge.ShowEntrance() && !challenge.AllRewardHasBeenClaimed() &&
                   (challenge.Record().isBought || IsLaterVisit());
        }},
    });
    content.Add<GeneralMapTopPopupBehaviour>(PopupRow{
        .type = start.type,
        .priority = start.priority,
        .panelName = challenge.traits.name + "PopUpMenu",
        .remote = true,
        .isPack = true,
        .maxPackPopupLimit = 2,
        .maxPopupLimit = 2,
        .onPopupReady = Always([&challenge] { challenge.SetOpenMenuEverPoped(); }),
        .filters = {std::move(needsPopup),
                    [] { return GameManager::PlayerData->WelcomePackPart1Finished(); },
                    IsLaterVisit},
    });
    content.Add<ChallengeEndingPopUpBehaviour>(challenge, end);
}
}  // namespace

void EnergyChallengeBehaviours::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    AddToMap(content, EnergyChallengeManager::Instance(), {ProcessType::EnergyChallengeStart, 481},
             {ProcessType::EnergyChallengeEnd, 711},
             [] { return EnergyChallengeManager::Instance().NeedPopUpInMainMenu(); });
    // The noted time holds back this popup and the one on the map for an hour. Since
    // openMenuEverPoped is not set here, the one on the map can still follow later.
    content.Add<AfterTaskFinishPopupBehaviour>(PopupRow{
        .type = ProcessType::MainBoard_FinishTask_CheckEnergyChallenge,
        .priority = 90,
        .panelName = "EnergyChallengePopUpMenu",
        .remote = true,
        .onPopupReady = [] { EnergyChallengeManager::Instance().RecordPopupTimeStamp(); },
        .filters = {[] { return EnergyChallengeManager::Instance().NeedPopUpOnMainBoard(); }},
    });
}

void PackChallengeBehaviours::GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    // Both priorities differ by one from those of the energy challenge, so the steps of the two
    // never tie.
    AddToMap(content, PackChallengeManager::Instance(), {ProcessType::PackChallengeStart, 480},
             {ProcessType::PackChallengeEnd, 710},
             [] { return PackChallengeManager::Instance().NeedPopUp(); });
}
