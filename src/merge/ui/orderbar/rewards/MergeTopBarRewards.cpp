/*
 * Shows what the bar pays out and what is taken out of storage or an instrument. The rewards of a
 * served order are handed to an OrderRewardPresentation, one at a time. Card packs and taken props
 * fly as single stages made by CreateRewardStage, which punch first and then travel. Where they
 * land depends on the reward area: its own place if it exists and is in reach, otherwise a fixed
 * point of the bar.
 */
#include "engine/base/Chance.h"
#include "engine/draw/Image.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "merge/board/Square.h"
#include "merge/fronts/OrderCardPacks.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "merge/ui/orderbar/rewards/MergeTaskRewardStage.h"
#include "merge/ui/orderbar/rewards/OrderRewardPresentation.h"
#include "player/PlayerDataComponent.h"
#include "player/items/PendingItemPool.h"
#include "ui/widgets/items/UISingleItem.h"

namespace {
constexpr float PackSpacing = 100;
constexpr float PackTimeout = 5;  // seconds, then it is counted without its flight

Sequence Punch(const Component& icon) {
    return Sequence(icon).Append(Motion::PunchScale(icon, {-0.4f, -0.4f}, 0.4f, 6));
}
}  // namespace

// Before the bar is set up the rewards are dropped without being shown. A presentation still
// running is cancelled before the new one replaces it.
void MergeTopBar::ShowReward(OrderRewards rewards) {
    if (!isInit) return;
    CancelRewardPresentation();
    SetDelayRefreshLayout(true);
    presentation = std::make_unique<OrderRewardPresentation>(*this, *scroll, std::move(rewards));
    presentation->Start();
}

// The object itself is kept, so Cancel may be called again on one that is already cancelled.
void MergeTopBar::CancelRewardPresentation() {
    if (presentation) presentation->Cancel();
}

// Copies the template under the flyer root, not under the card, so the flight does not depend on
// the card. The template must carry a MergeTaskRewardStage, as the result of Find is used
// unchecked. The caller has to bring the stage to its end.
MergeTaskRewardStage& MergeTopBar::CreateRewardStage(const MergeItemData& item,
                                                     Vector2 worldPosition) const {
    SceneObject& object = rewardStageTemplate->GetObject().Copy(&rewardFlyerRoot->GetObject());
    object.SetName("MergeTaskRewardStage");
    object.SetActive(true);
    object.GetTransform().SetPosition(worldPosition);
    auto& stage = *object.Find<MergeTaskRewardStage>();
    stage.Show(item);
    return stage;
}

void MergeTopBar::ShowPackReward(int taskID, UISingleItem& packItem, int packCount) {
    packItem.GetObject().SetActive(false);
    const int stars = OrderCardPacks::Get().GetTaskStarNum(taskID);
    if (stars < 1) return;
    // The offsets are centred on the icon: two packs stand at -50 and 50, three at -100, 0 and
    // 100.
    for (int i = 0; i < packCount; ++i)
        ShowSinglePackReward(stars, packItem.GetTransform().GetPosition(),
                             static_cast<float>(2 * i - (packCount - 1)) * PackSpacing / 2);
}

void MergeTopBar::ShowSinglePackReward(int stars, Vector2 from, float horizontalOffset) {
    const MergeItemData pack = MergeItemData::PackItemData(stars);
    // Registered before the flight starts, so the pack is counted after five seconds even if the
    // flight never arrives.
    const int pending = PendingItemPool::Instance().AddTask(pack, PackTimeout);
    MergeTaskRewardStage& icon = CreateRewardStage(pack, from);
    Sequence flight = Punch(icon.GetTransform());
    // A pack in the middle flies straight after its punch. The others first step aside and up,
    // which with both waits takes 0.45 seconds longer.
    if (horizontalOffset != 0) {
        const Vector2 aside =
            icon.GetTransform().GetLocalPosition() + Vector2(horizontalOffset, 50);
        flight.Wait(0.1f)
            .Append(Motion::MoveLocal(icon, aside, 0.25f).Ease(Ease::OutCubic))
            .Join(Motion::Scale(icon, 1.25f, 0.25f).Ease(Ease::OutCubic))
            .Wait(0.1f);
    }
    flight.OnComplete(On(icon, [this, &icon, pack, pending] {
        constexpr float Seconds = 0.5f;
        const Vector2 start = icon.GetTransform().GetPosition();
        const float height = Chance::Range(-0.02f, 0.02f);
        // The bar may scroll meanwhile, and takes the reward area along.
        const auto fly = [this, &icon, pack, start, height](float way) {
            // The target is asked for on every step, so the path bends along with a scrolling bar.
            // The added height is a parabola: 0 at both ends, three quarters of `height` at way
            // 0.25 and all of it at 0.5.
            const Vector2 straight = start + (GetItemTargetPos(pack) - start) * way;
            icon.GetTransform().SetPosition(straight + Vector2(0, height * 4 * way * (1 - way)));
        };
        Motion::Scale(icon, 0.4f, Seconds).Ease(Ease::InSine);
        // On arrival the icon ends and the pending pack is counted. That last call holds only the
        // number of the task, so it does not need the icon any more.
        Motion::Number(icon, 0, 1, Seconds, On(this, fly))
            .Ease(Ease::InSine)
            .OnComplete(On(&icon, &MergeTaskRewardStage::End))
            .OnComplete(Always([=] { PendingItemPool::Instance().ExecuteTask(pending); }));
    }));
}

// With no button to fly from, the callback runs at once, so the caller's next step does not depend
// on the animation.
void MergeTopBar::ShowAcquiredFromStorageAnim(int propID, Vector2 destWorldPosition,
                                              Action<> callback) {
    const Ref<PropsManager>& props = PropsManager::Instance;
    if (!props || !props->storageButton) return callback();
    FlyTakenProp(propID, props->storageButton->GetTransform().GetPosition(), destWorldPosition,
                 std::move(callback));
}

// An instrument that stands on no square has no starting point, and is treated in the same way.
void MergeTopBar::ShowAcquairedFromInstrument(PropLogic& instrument, int propID,
                                              Vector2 destWorldPosition, Action<> callback) {
    const Square* square = instrument.GetSquare();
    if (!square) return callback();
    FlyTakenProp(propID, square->GetTransform().GetPosition(), destWorldPosition,
                 std::move(callback));
}

void MergeTopBar::FlyTakenProp(int propID, Vector2 from, Vector2 to, Action<> arrived) {
    MergeTaskRewardStage& icon = CreateRewardStage(MergeItemData::FromSinglePropID(propID), from);
    icon.image->GetTransform().SetSize({144, 144});  // as large as on its square
    // The jump starts only after the punch, since both change the icon's scale.
    Punch(icon.GetTransform()).OnComplete(On(icon, [=, &icon] { icon.JumpTo(to, arrived); }));
}

// The copy becomes a child of the target and so moves with it.
Particles& MergeTopBar::CreateActivityRewardHitEffect(Transform& target) const {
    SceneObject& effect = activityRewardHitEffectTemplate->GetObject().Copy(&target.GetObject());
    effect.SetActive(true);
    return *effect.Find<Particles>();
}

SceneObject& MergeTopBar::GetReceiverObject() {
    const AdditionalPropUnit* area = GetAdditionalPropUnit();
    return area ? area->GetObject() : itemFlyReceiverGO->GetObject();
}

Vector2 MergeTopBar::GetItemTargetPos(const MergeItemData&) {
    const AdditionalPropUnit* area = GetAdditionalPropUnit();
    if (!area) return itemFlyReceiverGO->GetPosition();
    const Vector2 edge = itemFlyReceiverLeftMostRef->GetPosition();
    // When the area has scrolled out past the left edge, the reward flies to the edge instead:
    // with the edge at x = -3, an area at -5 gives the edge, one at -1 its own place.
    return area->GetTransform().GetPosition().x < edge.x ? edge
                                                         : area->offsetTransform->GetPosition();
}

// Card packs are left out, as their flight settles them through PendingItemPool. Other unexpected
// types are logged but still synced.
void MergeTopBar::OnFlyEnd(const MergeItemData& item) {
    if (item.IsCardPack()) return;
    if (!item.IsMergeProp()) Log::Warning("Unexpected itemdata itemType {0}", item.itemType);
    GameManager::PlayerData->SyncSpecificExtraAdditionalPropID(item);
    // The player's data is synced even when there is no area to show the hit on.
    if (AdditionalPropUnit* area = GetAdditionalPropUnit(); area && isInit) area->ShowOnHitEffect();
}
