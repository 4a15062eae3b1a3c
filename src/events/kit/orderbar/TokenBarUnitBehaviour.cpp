/*
 * Brings an event's unit into the open order bar and sends the event's tokens to it. EnsureUnit is
 * the shared step: the status event and both token paths call it, and it changes nothing while the
 * right unit stands.
 */
#include "events/kit/orderbar/TokenBarUnitBehaviour.h"

#include "events/kit/orderbar/ProgressBarUnit.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "merge/ui/orderbar/MergeTopBar.h"

TokenBarUnitBehaviour::TokenBarUnitBehaviour(const TokenBarUnitRow& row)
    : GeneralMergeBarUnitBehaviour(row.assetName, row.remote, row.filters, row.assetNameModifiers),
      isToken(row.isToken) {
    // The status event is copied into the handler, since `row` may be gone by the time an event
    // arrives.
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(this, [this, statusEvent = row.statusEvent](const CommonEventArgs& event) {
            if (event.Type == statusEvent) EnsureUnit();
        }));
}

void TokenBarUnitBehaviour::EnsureUnit() {
    MergeTopBar* bar = MergeTopBar::Find();
    if (!bar) return;
    if (auto* unit = dynamic_cast<MergeBarUnitLogic*>(GetUnit())) {
        // The asset name tells the skins apart: a unit under another name has to go before its
        // successor comes in.
        if (unit->GetName() == TargetAssetName()) return;
        bar->UnspawnGameBarUnit(unit);
    }
    if (TryInitMergeBarUnit(*bar)) bar->DeferRefreshLayout();
}

RewardRoute TokenBarUnitBehaviour::TryGetTopBarRewardRoute(const MergeItemData& reward) {
    // Comes before the route is made, so that a token's route can find its unit.
    if (IsToken(reward)) EnsureUnit();
    return TryCreateTopBarRewardRoute(reward, IsToken(reward));
}

void TokenBarUnitBehaviour::OnGetRewardFromTopBar(const MergeItemData& reward, Transform& source) {
    TryStartTopBarRewardRouteCollection(reward, source);
}

void TokenBarUnitBehaviour::OnGetRewardFromMainBoard(const MergeItemData& reward,
                                                     Transform& source) {
    if (!IsToken(reward)) return;
    EnsureUnit();
    const SceneObject* view = GetUnit() ? GetUnit()->GetView() : nullptr;
    auto* unit = view && view->IsActive() ? view->Find<ProgressBarUnit>() : nullptr;
    if (unit) unit->RewardFly(source.GetPosition(), reward.itemNum);
}
