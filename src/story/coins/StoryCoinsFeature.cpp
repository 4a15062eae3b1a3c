// The story coins, which pay for the dress-up. They are dormant: their plug-ins are not handed in,
// and their tables are not read.
#include "plugins/Feature.h"
#include "story/coins/ChangeNoticeScreens.h"
#include "story/coins/StoryOrders.h"

void AddStoryCoins(Feature& coins) {
    coins.Classes<MurmelTaskUnit, MurmelTaskComingSoon, MurmelMergeBarUnit>();
    coins.Classes<MurmelChangeNotifyPanel, MurmelChangeCompensationPanel,
                  MurmelLevelNotEnoughPanel>();
    coins.Implements<StoryOrdersFront, StoryOrders>();
}
