/*
 * Plugs the challenges into the game by registering their tables, saved models, screens,
 * behaviours and event hooks. The hooks only forward to the manager singletons: a login may resume
 * a challenge, a credited key opens the paid track, and a loaded save drops cached state. Quest
 * progress and the daily reset are hooked up for the energy challenge alone, and schedule repair
 * for the pack challenge alone.
 */
#include "events/challenges/ChallengeBehaviours.h"
#include "events/challenges/screens/EnergyChallengeScreens.h"
#include "events/challenges/screens/PackChallengeScreens.h"
#include "offers/catalogue/QuestProgress.h"
#include "plugins/Feature.h"

// The windmill: earned coins fill a track of energy.
void AddEnergyChallenge(Feature& challenge) {
    using Manager = EnergyChallengeManager;
    challenge.Table<DTEnergyChallenge>();
    challenge.Model<EnergyChallengeModel>();
    challenge.OnLogin([](DateTime, DateTime) { Manager::Instance().ResumeSeason(); });
    // The names of the entrance, PopUpMenu and RewardUnclaimedMenu must stay equal to the
    // challenge's name plus that ending, because AddToMap builds them so.
    challenge.Classes<EnergyChallengeEntrance, EnergyChallengePopUpMenu, EnergyChallengeProp,
                      EnergyChallengeBuyMenu, EnergyChallengeRewardUnclaimedMenu,
                      EnergyChallengeLastChanceMenu>();
    challenge.Behaviours(EnergyChallengeBehaviours::GetCustomContentBehaviour);
    // The bound of 1 matches the one in OnKeyBought, which ignores lower key numbers.
    challenge.Credits([](const MergeItemData& item) { return item.IsEnergyChallengeKey() >= 1; },
                      [](const MergeItemData& key, const std::string&, bool) {
                          Manager::Instance().OnKeyBought(key.IsEnergyChallengeKey());
                      });
    challenge.OnQuestProgress([](TaskPassTaskType type, int count) {
        Manager::Instance().UpdateTask(type, count, QuestProgress::IsAltMode());
    });
    // NeedPopUpInMainMenu refuses while this mark is set, so clearing it lets the start popup come
    // again on the new day.
    challenge.OnNewDay([] { Manager::Instance().SetOpenMenuEverPoped(false); });
    // A cached schedule row may not fit the record that was just loaded.
    challenge.OnSaveLoaded([] { Manager::Instance().ClearCache(); });
}

// The stamp club: cards of each number of stars fill a track of card packs.
void AddPackChallenge(Feature& challenge) {
    using Manager = PackChallengeManager;
    challenge.Table<DTPackChallenge>();
    challenge.Model<PackChallengeModel>();
    challenge.OnLogin([](DateTime, DateTime) { Manager::Instance().ResumeSeason(); });
    challenge.Classes<PackChallengeEntrance, PackChallengePopUpMenu, PackChallengeProp,
                      PackChallengeBuyMenu, PackChallengeRewardUnclaimedMenu,
                      PackChallengeLastChanceMenu>();
    challenge.Behaviours(PackChallengeBehaviours::GetCustomContentBehaviour);
    challenge.Credits([](const MergeItemData& item) { return item.IsPackChallengeKey() >= 1; },
                      [](const MergeItemData& key, const std::string&, bool) {
                          Manager::Instance().OnKeyBought(key.IsPackChallengeKey());
                      });
    challenge.OnScheduleRepair(
        [] { Manager::Instance().TryFixStaleScheduleAfterUnifiedScheduleTable(); });
    challenge.OnSaveLoaded([] { Manager::Instance().ClearCache(); });
}
