/*
 * Shows the prop to make, the rewards and the countdown of a running boost, and turns closing into
 * a handover to the board. If a lock was passed in and the boost still runs, a copy of the gift
 * flies to the lock, which then switches to its boost look before the panel hides. Otherwise the
 * panel simply closes.
 */
#include "events/kit/screens/EventBoostPanel.h"

#include "engine/base/Value.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/panels/EXCVStyleStageRewardRow.h"
#include "events/kit/run/StagedEventModel.h"
#include "events/kit/scene/BoardLock.h"
#include "framework/core/GameManager.h"
#include "player/items/ItemIcons.h"
#include "ui/GameUIComponent.h"
#include "ui/GlobalMaskReason.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(EventBoostPanel, Popup, closeButton2, targetPropImg, rewardRow, animItem,
                animItemMidRef | MayBeMissing)

bool EventBoostPanel::CanOpen() {
    return Event().Boost().ActivityBoostAvailable();
}

void EventBoostPanel::OnOpen(const Value& userData) {
    // User data of another kind, or none, leaves the reference empty, and closing then skips the
    // flight. It is set anew on each opening, so no earlier lock lingers.
    boardLockCache = userData.Or(Ref<BoardLock>());
    Bind(closeButton2, &EventBoostPanel::OnCloseClicked);
    targetPicture.Load(*targetPropImg,
                       GameUtility::GetPropIcon(Event().CurrentUnlockInfo()->unlockByProp),
                       Loads().Add(), false);
    rewardRow->OnInit(1, Event().Boost().Rewards(), true);
    CountDownTo(Event().Boost().EndTime());
}

void EventBoostPanel::OnCloseClicked() {
    // Asked again here because the boost can run out while the panel is open.
    if (boardLockCache && Event().Boost().ActivityBoostAvailable()) {
        PlayAnim();
    } else {
        HideThisForm();
    }
}

void EventBoostPanel::PlayAnim() {
    Showing().Mask(GlobalMaskReason::ActivityBoostAnim);
    // A copy flies, so the original keeps its place and size for the next opening.
    const Ref<SceneObject> gift = &animItem->GetObject().Copy(&GetObject());
    gift->GetTransform().SetPosition(animItem->GetPosition());
    const Ref<GroupAlpha> content = &cachedTransform->GetObject().FindOrAdd<GroupAlpha>();
    // Undoes what the flight changed. The alpha has to return to 1, because FindOrAdd finds the
    // same component next time and the content would open invisible.
    Showing().AtEnd(On(this, [=] {
        gift->Destroy();
        content->alpha = 1;
    }));

    Sequence jump(*this);
    jump.Append(Motion::Fade(*content, 0, 0.35f)).Join(Motion::Fade(*bgImage, 0, 0.35f));
    if (animItemMidRef) {
        jump.Append(Motion::Move(gift->GetTransform(), animItemMidRef->GetPosition(), 0.2f)
                        .Ease(Ease::OutQuad));
    } else {
        // As long as the flight to the midpoint, so the jump starts after 0.35 + 0.2 = 0.55
        // seconds either way.
        jump.Wait(0.2f);
    }
    jump.Append(
        Motion::Jump(gift->GetTransform(), boardLockCache->BoostTargetPosition(), 0.25f, 1, 0.5f));
    jump.Join(Motion::Scale(gift->GetTransform(), 0.6f, 0.5f));
    jump.OnComplete(On(this, [this] {
        // Checked again, since the lock may be gone by the time the gift lands; the panel hides in
        // both cases. The lock changes its mode before its box appears, and the hint sits 0.3
        // below the target.
        if (boardLockCache) {
            boardLockCache->RefreshBoostMode();
            boardLockCache->PlayBoxAppearAnim();
            UIExtension::ShowWeakHint("UI.WishActivityBoost.WeakHint",
                                      boardLockCache->BoostTargetPosition() - Vector2(0, 0.3f));
        }
        GameManager::UI->HideUIForm(this);
    }));
    Showing().Own(jump);
}

void EventBoostPanel::OnRelease() {
    // The panel's own picture and row are let go before the base class releases the rest.
    targetPicture.Release();
    rewardRow->OnRelease();
    Popup::OnRelease();
}
