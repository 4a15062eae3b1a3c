/*
 * Leads from a closing popup to the panel of queued rewards, and on to whatever waited for the
 * popup. CloseAndPresent hides first and presents in the hide's callback, while Present leaves
 * open popups alone.
 */
#include "offers/kit/OfferFlow.h"

#include "engine/scene/SceneObject.h"
#include "framework/steps/HandOver.h"
#include "map/MapTopPanelManager.h"
#include "player/items/PendingItemPool.h"
#include "rewards/RewardManager.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/popups/Dusk.h"
#include "ui/popups/PopupMenuForm.h"

void OfferFlow::CloseAndPresent(PopupMenuForm& popup, RewardPanelType panel, bool automatic,
                                Action<> presented) {
    // Taken out before the hide, so that these callbacks wait for the rewards and do not run as
    // soon as the popup has closed.
    const HandOver rest(popup.onHideCompleteAction.Take());
    const auto finish = [=] {
        presented();
        rest.Run();
    };
    // The counters come back into view before the panel does, and must not count up twice.
    PendingItemPool::Unseen unseen =
        PendingItemPool::Instance().Withhold(RewardManager::Instance().GetQueuedRewards());
    if (!RewardManager::Instance().GetQueuedRewards().empty()) Dusk::AwaitAfter(popup);
    // The lambda keeps the rewards withheld during the hide. It is mutable so that it can release
    // its own copy, which it does just before the panel presents them.
    popup.HideThisForm(Always([=]() mutable {
        unseen.reset();
        Present(Always(finish), panel, automatic);
    }));
}

void OfferFlow::Present(Action<> presented, RewardPanelType panel, bool automatic) {
    RewardManager::Instance().ShowNeedGetRewards(panel, automatic, std::move(presented));
}

void OfferFlow::RefreshMapButtons() {
    if (auto* map = MapTopPanelManager::Find()) map->UpdateButtonState();
}

void OfferFlow::HintAt(const Component& button, const std::string& term) {
    UIExtension::ShowWeakHint(term, button.GetTransform().GetPosition() + Vector2(0, 0.1f));
}

void SetShown(const Ref<SceneObject>& object, bool isShown) {
    if (object) object->SetActive(isShown);
}
