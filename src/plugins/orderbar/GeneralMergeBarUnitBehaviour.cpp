/*
 * Puts a feature's unit into the order bar, lays it out and leads rewards into it. Spawn fills
 * `logic`, which layout and reward routes then read. Layout may run before the unit or its view
 * exists. A route keeps a snapshot of the unit, and counts as current only while a fresh snapshot
 * equals it.
 */
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"

#include "engine/scene/SceneObject.h"
#include "plugins/popups/PopupStep.h"

IOrderBarUnit* GeneralMergeBarUnitBehaviour::TryInitMergeBarUnit(IOrderBar& bar) {
    // Cleared first, so that a refusal below does not leave the former unit in use.
    logic = nullptr;
    if (!CanShow() || !IsReadyOrOnItsWay(TargetAssetName(), remote)) return nullptr;
    return Spawn(bar);
}

IOrderBarUnit* GeneralMergeBarUnitBehaviour::Spawn(IOrderBar& bar) {
    logic = bar.SpawnContentUnit(TargetAssetName());
    return logic.Get();
}

bool GeneralMergeBarUnitBehaviour::OnRefreshLayout(IOrderBar& bar, float spacing,
                                                   float& firstTaskUnitOffset,
                                                   float& totalUnitLength) {
    const bool isShown = CanShow();
    SceneObject* container = logic ? logic->GetContainer() : nullptr;
    // Without a container nothing can be measured, but the answer still tells whether the unit is
    // wanted.
    if (!container) return isShown;
    SceneObject* view = logic->GetView();
    if (view) view->SetActive(isShown);
    // A unit whose view is still loading takes no room, even when its filters pass.
    container->SetActive(isShown && view);
    if (!container->IsActiveSelf()) {
        // Moved behind the others and left out of both sums.
        container->SetLastSibling();
        return isShown;
    }
    // With a width of 200 and a spacing of 20, both sums grow by 220.
    const float length = container->GetTransform().GetWidth() + spacing;
    firstTaskUnitOffset += length;
    totalUnitLength += length;
    Place(bar, *container);
    return isShown;
}

void GeneralMergeBarUnitBehaviour::Place(IOrderBar&, SceneObject& container) const {
    container.SetFirstSibling();
}

RewardRoute GeneralMergeBarUnitBehaviour::TryCreateTopBarRewardRoute(const MergeItemData& reward,
                                                                     bool accepts,
                                                                     Action<> onScheduled) {
    // Where rewards reach the unit that the bar holds now, while it can be seen.
    struct Way {
        Ref<IOrderBarUnit> unit;
        Ref<SceneObject> view;
        Ref<Transform> place, target;
        explicit Way(const Ref<IOrderBarUnit>& from) : unit(from) {
            SceneObject* container = unit ? unit->GetContainer() : nullptr;
            view = unit ? unit->GetView() : nullptr;
            // Leaves `place` and `target` empty, so a single check of `target` covers a missing
            // unit, a missing view and a hidden one.
            if (!container || !view || !view->IsActive()) return;
            place = &container->GetTransform();
            Transform* own = unit->TopBarActivityRewardTarget();
            target = own ? own : place.Get();
        }
        // Compares all four references, so a respawned unit or a replaced view makes an older
        // route out of date.
        bool operator==(const Way&) const = default;
    };
    const Way way(logic);
    if (!accepts || !way.target) return nullptr;

    auto route = std::make_shared<MergeTopBarActivityRewardRoute>();
    route->target = way.target;
    route->scrollTarget = way.place;
    route->scrollTopBar = true;
    // The behaviour is held by a Ref and tested first, because the route is shared and may outlive
    // it.
    route->isCurrent = [self = Ref<GeneralMergeBarUnitBehaviour>(this), way] {
        return self && way.target && Way(self->logic) == way;
    };
    route->startFinalCollectAndWait = On(
        way.unit.Get(),
        [unit = way.unit, reward](Transform& from, Action<> completed) {
            unit->StartTopBarActivityRewardCollection(reward, from, std::move(completed));
        },
        [](Transform&, Action<> completed) { completed(); });  // nobody may wait for ever
    // Same collection with an empty `completed`, for callers that do not wait.
    route->startFinalCollect = Always(
        [collect = route->startFinalCollectAndWait](Transform& source) { collect(source, {}); });
    route->onScheduled = std::move(onScheduled);
    return route;
}

bool GeneralMergeBarUnitBehaviour::TryStartTopBarRewardRouteCollection(const MergeItemData& reward,
                                                                       Transform& source) {
    const RewardRoute route = TryGetTopBarRewardRoute(reward);
    if (!route || !route->isCurrent()) return false;
    // Runs before the collection starts, and only once the route is known to be current.
    route->NotifyScheduled();
    if (route->startFinalCollect) {
        route->startFinalCollect(source);
    } else if (route->startFinalCollectAndWait) {
        route->startFinalCollectAndWait(source, {});
    } else {
        return false;
    }
    return true;
}
