/*
 * Turns single pointer events into a report in every frame. Down, up, enter and exit decide which
 * button holds the object, and EachFrame passes that on as long as the press lasts. Presses are
 * also followed across the whole screen, so a pointer that was pressed elsewhere counts when it
 * slides in. The tile variant colours a child image along with its own.
 */
#include "ui/widgets/small/PointerEventRelay.h"

#include "engine/draw/Image.h"
#include "engine/frame/Input.h"
#include "engine/scene/SceneObject.h"

FIELDS_OF_AFTER(TileOnPointEvent, PointerEventRelay, attachmentImg | MayBeMissing)

PointerEventRelay& PointerEventRelay::Get(SceneObject& object) {
    return object.FindOrAdd<PointerEventRelay>();
}

Image* PointerEventRelay::GetImage() const {
    auto* own = dynamic_cast<Image*>(targetGraphic.Get());
    return own ? own : GetObject().Find<Image>();
}

void PointerEventRelay::SetColor(Colour colour) {
    if (Image* image = GetImage()) image->SetColour(colour);
}

void PointerEventRelay::SetSprite(PicturePtr picture) {
    if (Image* image = GetImage()) image->SetPicture(std::move(picture));
}

void PointerEventRelay::SetEnable(bool isActive) {
    if (Image* image = GetImage()) image->takesTouches = isActive;
    SetEnabled(isActive);
}

PointerEventRelay::Held PointerEventRelay::HeldButton() {
    // Whatever is not a held right button reads as left, so a touch needs no case of its own.
    return Input::MouseHeld(1) ? Held::Right : Held::Left;
}

void PointerEventRelay::PointerDown(PointerEvent& event) {
    Button::PointerDown(event);
    active = true;
    input = HeldButton();
}

void PointerEventRelay::PointerUp(PointerEvent& event) {
    Button::PointerUp(event);
    active = false;
    input = Held::None;
}

void PointerEventRelay::PointerEnter(PointerEvent&) {
    // A right press that began elsewhere is reported on entering, since EachFrame does not set
    // `active` for it; without a listener the entry is ignored.
    if (pressed == Held::Right) {
        if (!OnRightMouseEvent) return;
        OnRightMouseEvent();
    }
    input = HeldButton();
}

void PointerEventRelay::PointerExit(PointerEvent&) {
    input = Held::None;
}

void PointerEventRelay::EachFrame() {
    Button::EachFrame();
    if (active && input == Held::Left) OnLeftMouseEvent(Input::PointerPosition());
    if (active && input == Held::Right) OnRightMouseEvent();
    // A release ends the hold wherever the pointer is by then.
    if (Input::MouseUp(0) || Input::MouseUp(1)) {
        active = false;
        pressed = Held::None;
    }
    if (Input::MouseDown(0)) {
        // Set even when the press lies outside; `input` stays None until the pointer enters, so
        // nothing is reported before.
        active = true;
        pressed = Held::Left;
    } else if (Input::MouseDown(1)) {
        pressed = Held::Right;
    }
}

void PointerEventRelay::WhenDisabled() {
    active = false;
    // A release that happens while this is disabled would go unseen, and the hold would last on.
    input = pressed = Held::None;
}

Image* TileOnPointEvent::FindAttachment() {
    if (!attachmentImg && GetObject().ChildCount() > 0)
        attachmentImg = GetObject().GetChild(0).Find<Image>();
    return attachmentImg.Get();
}

void TileOnPointEvent::SetColor(Colour colour) {
    PointerEventRelay::SetColor(colour);
    if (Image* image = FindAttachment()) image->SetColour(colour);
}

void TileOnPointEvent::SetAttachSprite(PicturePtr picture) {
    Image* image = FindAttachment();
    if (!image) return;
    image->GetObject().SetActive(picture != nullptr);
    if (picture) image->SetPicture(std::move(picture));
}
