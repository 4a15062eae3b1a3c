// Two against two. It is dormant: there are screens, but no rules yet and nothing that opens them.
#include "gifts/twoversustwo/TwoVTwoContestMatchRoot.h"
#include "gifts/twoversustwo/TwoVTwoContestScreens.h"
#include "plugins/Feature.h"

void AddTwoVersusTwo(Feature& contest) {
    contest.Classes<TwoVTwoContestOpenMenu, TwoVTwoContestMainMenu, TwoVTwoContestMatchRoot,
                    HeadPortraitSlotMachine>();
}
