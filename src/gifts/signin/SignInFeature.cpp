// The daily sign-in. The map opens its calendar once a day, and keeps a button while it is put off.
#include "gifts/signin/DailySignInAccumulatedSignSlider.h"
#include "gifts/signin/DailySignInCalendarProp.h"
#include "gifts/signin/DailySignInMenu.h"
#include "gifts/signin/DailySignInRewardPanel.h"
#include "gifts/signin/SignInTables.h"
#include "map/MapFronts.h"
#include "plugins/Feature.h"

void AddSignIn(Feature& signIn) {
    signIn.Table<DTSignInDaily>();
    signIn.Table<DTSignInAccumulated>();
    signIn.Classes<DailySignInMenu, DailySignInCalendarProp, DailySignInAccumulatedSignSlider,
                   DailySignInRewardPanel>();
    signIn.Implements<SignInOnMap, SwitchedOn<SignInOnMap>>();
}
