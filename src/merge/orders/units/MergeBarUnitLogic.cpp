/*
 * Carries one place in the bar from the request for a view to its removal. Spawn asks the pool;
 * then either Bind fits the view into the container and runs its hooks, or GiveUp removes the
 * entry. The unit appears at once or by growing, and may be held invisible until the layout is
 * done. Until a view arrives, forwarded calls get neutral answers.
 */
#include "merge/orders/units/MergeBarUnitLogic.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/LayoutGroups.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/core/Log.h"
#include "merge/orders/units/MergeBarUnit.h"
#include "merge/ui/orderbar/MergeTopBar.h"

namespace {
constexpr float AppearSeconds = 0.2f;
}

MergeBarUnitLogic::MergeBarUnitLogic(MergeTopBar& bar, SceneObject& container, NewBarUnit wish)
    : bar(&bar), container(&container), wish(std::move(wish)) {}

MergeTopBar* MergeBarUnitLogic::GetGameTopBar() const {
    return bar.Get();
}

SceneObject* MergeBarUnitLogic::GetContainer() const {
    return container.Get();
}

Transform& MergeBarUnitLogic::GetContainerRectTrans() const {
    return container->GetTransform();
}

SceneObject* MergeBarUnitLogic::GetView() const {
    return instance ? &instance->GetObject() : nullptr;
}

MergeBarUnit* MergeBarUnitLogic::GetInstance() const {
    return instance.Get();
}

bool MergeBarUnitLogic::IsShown() const {
    return instance && container->IsActiveSelf();
}

float MergeBarUnitLogic::GetSortValue() const {
    return instance ? instance->GetSortValue() : 0;
}

void MergeBarUnitLogic::OnRefresh() {
    if (instance) instance->OnRefresh();
}

void MergeBarUnitLogic::Update(float deltaTime, float realElapseSeconds) {
    if (instance) instance->OnUpdate(deltaTime, realElapseSeconds);
}

Transform* MergeBarUnitLogic::TopBarActivityRewardTarget() const {
    return instance ? instance->TopBarActivityRewardTarget() : nullptr;
}

void MergeBarUnitLogic::StartTopBarActivityRewardCollection(const MergeItemData& reward,
                                                            Transform& source, Action<> completed) {
    if (!instance) return completed();
    instance->StartTopBarActivityRewardCollection(reward, source, std::move(completed));
}

// A view is made out of sight and apart from its container, which may be gone when it arrives.
void MergeBarUnitLogic::Spawn() {
    // Unspawn retires this object, so a view that comes later is no longer bound.
    GameManager::ObjectPool->Spawn(wish.name, PoolName, {}, &bar->barUnitPool->GetObject(),
                                   On(this, &MergeBarUnitLogic::Bind),
                                   On(this, &MergeBarUnitLogic::GiveUp));
}

void MergeBarUnitLogic::Bind(SceneObject& view) {
    const auto keep = shared_from_this();  // a unit may leave from within its own hooks
    instance = view.Find<MergeBarUnit>();
    if (!instance) {
        Log::Error("{0} is no unit of the order bar", wish.name);
        GameManager::ObjectPool->Unspawn(PoolName, view);
        return GiveUp();
    }
    Transform& place = view.GetTransform();
    view.SetParent(container.Get());
    // With anchors and pivot at the same relative point and no offset, the view covers the
    // container exactly once that takes its size below.
    place.SetAnchors(place.GetPivot());
    place.SetAnchoredPosition({});
    place.SetScale(1);
    view.SetActive(true);

    instance->Enter(*this);
    const bool isSound = Safely(wish.name, [this] {
        instance->OnSpawn(wish.data);
        // OnSpawn may already have taken the unit out, as the reward area does when nothing waits.
        if (instance) instance->OnShow(wish.skipAnim);
    });
    if (!container) return;
    if (!isSound) return GiveUp();
    GetContainerRectTrans().SetSize(place.GetSize());
    container->SetActive(view.IsActiveSelf());
    // While the row does not give way, the new reward area would be drawn on top of its neighbour.
    const bool doesRowRest = !bar->content->IsEnabled() || bar->GetDelayRefreshLayout();
    if (wish.name == BarUnits::RewardArea && doesRowRest) HoldUntilLayout();
    Appear();
}

void MergeBarUnitLogic::Appear() {
    // With both skipAnim and startHidden the place stays at scale 0; GrowAfterLayout can open it
    // later.
    if (!wish.skipAnim || wish.startHidden) GetContainerRectTrans().SetScale(0);
    if (wish.skipAnim) return EndSpawnAnim();
    if (!lookBeforeHold) Grow();  // otherwise once it is seen
}

void MergeBarUnitLogic::GrowAfterLayout() {
    inSpawnAnim = true;
    GetContainerRectTrans().SetScale(0);
    HoldUntilLayout();
}

void MergeBarUnitLogic::Grow() {
    // Each step asks for a new layout, so the neighbours give way as the scale rises. The end
    // hangs on the kill, so a growth cut short is finished in the same way.
    Motion::Scale(GetContainerRectTrans(), 1, AppearSeconds)
        .Ease(Ease::Linear)
        .OnStep(On(this, [this] { bar->content->MarkForRebuild(); }))
        .OnKilled(On(this, &MergeBarUnitLogic::EndSpawnAnim));
}

void MergeBarUnitLogic::EndSpawnAnim() {
    inSpawnAnim = false;
    bar->DeferRebuildLayout();
    // Emptied before it runs, so a second end of the animation calls nothing.
    std::exchange(wish.onAnimFinished, {})();
}

// A unit without a view would hold back every layout refresh, so it leaves the bar.
void MergeBarUnitLogic::GiveUp() {
    // Taken out first: leaving the bar may drop the last reference to this object, so afterwards
    // only the local is used.
    const Action<> finished = std::exchange(wish.onAnimFinished, {});
    bar->UnspawnGameBarUnit(this);
    finished();
}

void MergeBarUnitLogic::Unspawn() {
    // Otherwise RevealAfterLayout would return early and the view would go back to the pool
    // invisible.
    awaitingSortedLayout = false;
    RevealAfterLayout();
    if (MergeBarUnit* unit = instance.Get()) {
        // Leave runs OnUnspawn, which may use the record and the container, so both are let go
        // afterwards.
        unit->Leave();
        GameManager::ObjectPool->Unspawn(PoolName, unit->GetObject());
    }
    instance = nullptr;
    Retire();
    if (container) container->Destroy();
}

void MergeBarUnitLogic::HoldUntilLayout() {
    // A second hold would store the zeros of the first as the look to restore.
    if (!instance || lookBeforeHold) return;
    auto& group = GetView()->FindOrAdd<GroupAlpha>();
    lookBeforeHold = {std::exchange(group.alpha, 0.0f), std::exchange(group.interactable, false),
                      std::exchange(group.blocksTouches, false)};
}

void MergeBarUnitLogic::HoldUntilSortedLayout() {
    awaitingSortedLayout = true;
    HoldUntilLayout();
}

bool MergeBarUnitLogic::MarkSortedForLayout() {
    // Tells whether the unit was waiting for the sort and lifts the wait, so that the next
    // RevealAfterLayout can show it.
    return std::exchange(awaitingSortedLayout, false);
}

void MergeBarUnitLogic::RevealAfterLayout() {
    if (!instance || !lookBeforeHold || awaitingSortedLayout) return;
    auto& group = GetView()->FindOrAdd<GroupAlpha>();
    group.alpha = lookBeforeHold->alpha;
    group.interactable = lookBeforeHold->interactable;
    group.blocksTouches = lookBeforeHold->blocksTouches;
    lookBeforeHold.reset();
    // Growth put off by Appear or GrowAfterLayout starts here, when it can be seen.
    if (inSpawnAnim) Grow();
}
