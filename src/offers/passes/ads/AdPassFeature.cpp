// The ad pass: a ladder of rewards for the day's ads.
#include "framework/core/Singleton.h"
#include "framework/steps/StepLease.h"
#include "map/MapFronts.h"
#include "offers/kit/OfferRows.h"
#include "offers/passes/ads/AdsActivityManager.h"
#include "offers/passes/ads/AdsActivityScreens.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/popups/PopupStep.h"

namespace {
// Offers the popup on the map by itself. Each condition is asked afresh on every call, and a
// refusal changes nothing, so a later call can still succeed.
class AdPassStep : public AdPassOnMap, public Singleton<AdPassStep> {
public:
    bool ShowPopupIfDue(StepLease step) override {
        if (AdsActivityManager::IsFinished() || !AdsActivityManager::ShowEntrance() ||
            !AdsActivityManager::CheckNeedPopUp())
            return false;
        // Restarts the two hours that CheckNeedPopUp measures. The popup opens by itself again
        // only after they have passed, even if the player closes it at once.
        AdsActivityManager::RecordLastAdsActivityAutoPopTimeStamp();
        PopupStep::Show(std::move(step), "AdsActivityPopUp");
        return true;
    }
};
}  // namespace

void AddAdPass(Feature& pass) {
    pass.Table<DTAdsActivity>();
    pass.Classes<AdsActivityEntrance, AdsActivityNode, AdsActivityPopUp>();
    pass.Implements<AdPassOnMap, AdPassStep>();
    pass.Behaviours([](CustomContentBehaviourCollection& content) {
        // Hands over the function and not its result, so the condition can be asked again as
        // orders are finished.
        OfferRows::AddEntrance(content, "AdsActivityEntrance", &AdsActivityManager::ShowEntrance);
    });
}
