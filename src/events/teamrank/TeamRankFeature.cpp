/*
 * Registers the team rank with the game: its table, its model, the classes of its screens and its
 * behaviours on the map.
 */
#include "events/teamrank/WC26RankBehaviours.h"
#include "events/teamrank/WC26RankModel.h"
#include "events/teamrank/screens/BingoShortcut.h"
#include "events/teamrank/screens/DatabaseWait.h"
#include "events/teamrank/screens/RewardPoolView.h"
#include "events/teamrank/screens/WC26RankCountrySelectionPanel.h"
#include "events/teamrank/screens/WC26RankMainMenu.h"
#include "events/teamrank/screens/WC26RankMapTopEntrance.h"
#include "events/teamrank/screens/WC26RankProp.h"
#include "events/teamrank/screens/WC26RankReadyStartPanel.h"
#include "events/teamrank/screens/WC26RankScreens.h"
#include "plugins/Feature.h"

// The village cup: 32 teams, each as strong as the bingo tokens of all its supporters.
void AddTeamRank(Feature& rank) {
    rank.Table<DTWC26Rank>();
    rank.Model<WC26RankModel>();
    // Panels stand here beside the smaller parts that they are built with; a class that is missing
    // from the list is not registered by this feature.
    rank.Classes<WC26RankReadyStartPanel, WC26RankCountrySelectionPanel, WC26RankCountrySelector,
                 WC26RankMainMenu, WC26RankProp, RewardPoolView, DatabaseWait, BingoShortcut,
                 WC26RankMoreRewardPanel, WC26RankEndPanel, WC26RankRewardPanel, WC26RankTutorial,
                 WC26RankMapTopEntrance>();
    // The function is handed over, not called: the entrance and the popups are added once it
    // receives a collection.
    rank.Behaviours(WC26RankBehaviours::GetCustomContentBehaviour);
}
