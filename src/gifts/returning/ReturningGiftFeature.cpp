// The welcome for players who were away.
#include "gifts/returning/ReturningPlayerModel.h"
#include "gifts/returning/ReturningPlayerPanel.h"
#include "gifts/returning/ReturningPlayerPanelDayProp.h"
#include "gifts/returning/ReturningPlayerPanelProgressSlider.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"

namespace ReturningPlayerBehaviours {
static void GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    // The filter is a lambda, so the model is asked when the filter runs and not when the row is
    // added. A gift that starts later can therefore still bring the panel up.
    content.Add<GeneralMapTopPopupBehaviour>(PopupRow{
        .type = ProcessType::ReturningPlayerPopUp,
        .priority = 1950,
        .panelName = "ReturningPlayerPanel",
        .filters = {[] { return ReturningPlayerModel::Instance().NeedToPopUpReturningReward(); }}});
}
}  // namespace ReturningPlayerBehaviours

void AddReturningGift(Feature& gift) {
    gift.Model<ReturningPlayerModel>();
    gift.Classes<ReturningPlayerPanel, ReturningPlayerPanelDayProp,
                 ReturningPlayerPanelProgressSlider>();
    gift.Behaviours(ReturningPlayerBehaviours::GetCustomContentBehaviour);
    // The absence is measured from `lastLogin`; the second time plays no part. If it was long
    // enough, the model starts a gift, which the filter above then finds.
    gift.OnLogin([](DateTime lastLogin, DateTime) {
        ReturningPlayerModel::Instance().CheckNeedToTriggerReturningReward(lastLogin);
    });
}
