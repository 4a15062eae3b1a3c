/*
 * Shows the picture of a key in a bubble that grows at ShowBubble and shrinks after a delay or at
 * later input. Both run as tweens on the bubble, and bubbleShowing tells whether it counts as
 * open. EachFrame keeps the bubble over the chest and watches for input. The derived class repeats
 * each picture step for a second image.
 */
#include "merge/props/views/marks/LockedChestPropGuide.h"

#include "engine/draw/Image.h"
#include "engine/frame/Clock.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/GameManager.h"
#include "framework/util/InputExtension.h"
#include "merge/board/ActivityBoards.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropsManager.h"

FIELDS_OF(LockedChestPropGuide, keyPropImage, bubble)
FIELDS_OF_AFTER(CommonLockedChestPropGuide, LockedChestPropGuide, keyPropImage2)

namespace {
constexpr float ScaleTime = 0.1f, StayTime = 1.5f, ProtectTime = 0.15f;
}

void LockedChestPropGuide::OnInit(const MergeItemData& key) {
    // The qualified call keeps to this class's own picture; the derived OnInit loads the second
    // one itself.
    LockedChestPropGuide::ResetImage(key);
    bubble->SetScale(0);
    bubbleShowing = false;
}

void LockedChestPropGuide::ResetImage(const MergeItemData& key) {
    keyPicture.Load(*keyPropImage, key, {}, false);
}

void LockedChestPropGuide::OnRelease() {
    // The bubble may hang under the front layer by now, so it would not go with this object.
    if (bubble) bubble->GetObject().Destroy();
    keyPicture.Release();
}

void LockedChestPropGuide::ShowBubble() {
    if (bubbleShowing || !bubble || !GetObject().IsActive()) return;
    if (const PropsManager* input = PropsManager::Instance.Get();
        input && input->frontLayerPropRoot)
        bubble->GetObject().SetParent(&input->frontLayerPropRoot->GetObject(), Keep::WorldPlace);
    // Killing the old tweens can run their OnKilled, which clears bubbleShowing, so the flag is
    // set only afterwards.
    Motion::Kill(*bubble);
    bubbleShowing = true;
    bubbleProtectTime = ProtectTime;
    Motion::Scale(*bubble, 1, ScaleTime);
    Motion::Scale(*bubble, 0, ScaleTime).Delay(StayTime).OnKilled(On(this, [this] {
        bubbleShowing = false;
    }));
}

void LockedChestPropGuide::HideBubble() {
    if (!bubble) return;
    Motion::Kill(*bubble);
    Motion::Scale(*bubble, 0, ScaleTime);
    bubbleShowing = false;
}

void LockedChestPropGuide::EachFrame() {
    if (!bubble) return;
    bubble->SetPosition(GetTransform().GetPosition());
    // Unscaled time lets the protection run out even while the game's time stands still.
    if (bubbleProtectTime >= 0) bubbleProtectTime -= Clock::UnscaledDelta();
    if (bubbleShowing && bubbleProtectTime < 0 && InputExtension::AnyInput()) HideBubble();
}

void CommonLockedChestPropGuide::OnInit(const MergeItemData& key) {
    LockedChestPropGuide::OnInit(key);
    const ActivityBoardKind* event = FindLiveActivityBoard();
    keyPropImage2->GetObject().SetActive(event && event->chestsShowTwoKeys);
    secondPicture.Load(*keyPropImage2, key, {}, false);
}

void CommonLockedChestPropGuide::OnRelease() {
    LockedChestPropGuide::OnRelease();
    secondPicture.Release();
}

void CommonLockedChestPropGuide::ResetImage(const MergeItemData& key) {
    LockedChestPropGuide::ResetImage(key);
    secondPicture.Load(*keyPropImage2, key, {}, false);
}
