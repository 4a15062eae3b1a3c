/*
 * Shows a small box with a picture, a count and an info button, and closes it on a touch
 * elsewhere. Init fills the box, ShowPromptBox places and opens it, EachFrame watches the first
 * touch, and OnRelease shuts it until Init or BindInfoButton is called again. The box shown last
 * is kept in a static pointer, through which the board asks whether a touch belongs to the info
 * button.
 */
#include "ui/widgets/prompts/InfoPromptBox.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Input.h"
#include "engine/scene/SceneObject.h"
#include "framework/util/screen/ScreenPositionUtil.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/PopIn.h"

FIELDS_OF(InfoPromptBox, infoButton | MayBeMissing, requiredKeyInfo | MayBeMissing,
          keyPropImage | MayBeMissing, progressText | MayBeMissing, forbidShow, closeOnOutsideClick)

void InfoPromptBox::Init(const MergeItemData* keyProp, std::optional<int> count,
                         Action<> onInfoClick) {
    isRelease = false;
    // A missing key prop or action leaves the present picture or button as it is, while a missing
    // count hides the count.
    if (keyProp) SetKeyProp(*keyProp);
    if (count) {
        SetCount(*count);
    } else {
        SetCountVisible(false);
    }
    if (onInfoClick) BindInfoButton(std::move(onInfoClick));
}

void InfoPromptBox::BindInfoButton(Action<> action) {
    isRelease = false;
    if (infoButton) infoButton->OnInit(std::move(action));
}

void InfoPromptBox::SetKeyProp(const MergeItemData& item) {
    if (!keyPropImage) return;
    keyPicture.Load(*keyPropImage, item);
    SetRequiredKeyInfoActive(true);
}

void InfoPromptBox::SetCount(int count) {
    if (progressText) progressText->SetText(std::to_string(count));
    // Zero and less are written but hidden.
    SetCountVisible(count >= 1);
}

void InfoPromptBox::SetCount(int current, int need) {
    // 0 of 5 shows "0/5", 0 of 0 is hidden, and a negative need is written as 0.
    if (progressText) progressText->SetText(Format("{0}/{1}", current, std::max(need, 0)));
    SetCountVisible(current >= 1 || need >= 1);
}

void InfoPromptBox::SetCountVisible(bool on) {
    if (progressText) progressText->GetObject().SetActive(on);
}

void InfoPromptBox::SetRequiredKeyInfoActive(bool on) {
    if (requiredKeyInfo) requiredKeyInfo->SetActive(on);
}

void InfoPromptBox::SetInfoButtonActive(bool on) {
    if (infoButton) infoButton->GetObject().SetActive(on);
}

void InfoPromptBox::ApplyCollectData(int itemId, int amount) {
    // The picture gets an amount of at least 1, the count the real one: with 0 the picture shows
    // without a number.
    SetKeyProp({MergeItemDataType::Item, itemId, std::max(amount, 1)});
    SetCount(amount);
}

void InfoPromptBox::ShowPromptBox() {
    ShowPromptBox(GetTransform().GetPosition());
}

void InfoPromptBox::ShowPromptBox(Vector2 worldPosition) {
    // Comes before the checks, so a forbidden or released box that is still open closes too. It
    // also stops a pop-in that is still running.
    HidePromptBox();
    if (forbidShow || isRelease) return;
    inputProtectTime = InputProtectDuration;
    GetTransform().SetPosition(worldPosition);
    GetObject().SetActive(true);
    s_VisibleInstance = this;
    PopIn(GetTransform());
}

void InfoPromptBox::HidePromptBox() {
    Motion::Kill(GetTransform());
    // Another box may have been shown since; its entry must stay.
    if (s_VisibleInstance == this) s_VisibleInstance = nullptr;
    GetObject().SetActive(false);
}

void InfoPromptBox::OnRelease() {
    IsPointerOverOwner = nullptr;
    // Set before hiding, so ShowPromptBox no longer opens the box.
    isRelease = true;
    HidePromptBox();
    keyPicture.Release();
}

bool InfoPromptBox::IsPointerOverInfoButton() const {
    return Input::TouchCount() > 0 && IsPointerOverInfoButton(Input::GetTouch(0).position);
}

bool InfoPromptBox::IsPointerOverInfoButton(Vector2 screenPoint) const {
    // A hidden button does not catch the touch.
    return infoButton && infoButton->GetObject().IsActive() &&
           ScreenPositionUtil::IsOver(infoButton->GetObject(), screenPoint);
}

bool InfoPromptBox::ShouldBlockBoardInput() {
    return Input::TouchCount() > 0 && ShouldBlockBoardInput(Input::GetTouch(0).position);
}

bool InfoPromptBox::ShouldBlockBoardInput(Vector2 screenPoint) {
    return s_VisibleInstance && s_VisibleInstance->GetObject().IsActive() &&
           s_VisibleInstance->IsPointerOverInfoButton(screenPoint);
}

void InfoPromptBox::EachFrame() {
    if (!closeOnOutsideClick || isRelease) return;
    if (inputProtectTime > 0) {
        // Unscaled, so it also runs down while game time stands still. With 0.1 left and frames of
        // 0.04, three frames are passed over and the fourth looks at touches, so the touch that
        // opened the box does not close it at once.
        inputProtectTime -= Clock::UnscaledDelta();
        return;
    }
    // Only the frame in which the first touch begins counts; a finger held or dragged does not
    // close the box.
    if (Input::TouchCount() == 0 || Input::GetTouch(0).phase != TouchPhase::Began) return;
    const Vector2 point = Input::GetTouch(0).position;
    if (IsPointerOverInfoButton(point) || (IsPointerOverOwner && IsPointerOverOwner(point))) return;
    HidePromptBox();
}
