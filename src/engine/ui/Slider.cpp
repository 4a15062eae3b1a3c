/*
 * Keeps a value between two ends and shows it by a fill and a handle. Pointer events go through
 * Follow to SetValue, which tells onChange only if the limited value differs; SetValueQuietly
 * limits and shows without telling.
 */
#include "engine/ui/Slider.h"

#include "engine/draw/Image.h"
#include "engine/frame/Screen.h"
#include "engine/scene/SceneObject.h"

void Slider::WhenCreated() {
    SetValueQuietly(value);
}

void Slider::SetValue(float to) {
    const float before = value;
    SetValueQuietly(to);
    if (value != before) onChange(value);
}

void Slider::SetValueQuietly(float to) {
    if (std::isnan(to)) return;
    // `low` may be the larger end, which makes the slider run backwards.
    value = std::clamp(whole ? std::round(to) : to, std::min(low, high), std::max(low, high));
    Show();
}

void Slider::PointerDown(PointerEvent& event) {
    Selectable::PointerDown(event);
    Follow(event);
}

void Slider::Drag(PointerEvent& event) {
    Follow(event);
}

void Slider::Follow(const PointerEvent& event) {
    if (!IsActive() || !IsInteractable()) return;
    // The handle's parent is the track.
    const SceneObject* track = handle ? handle->GetObject().GetParent() : nullptr;
    const Transform& way = track ? track->GetTransform() : GetTransform();
    const Rect rect = way.GetRect();
    if (rect.width <= 0) return;
    const float along = way.ToLocal(Screen::ToWorld(event.position)).x - rect.x;
    // On a track 200 wide, 50 along between 0 and 10 gives 2.5.
    SetValue(low + (high - low) * std::clamp(along / rect.width, 0.0f, 1.0f));
}

void Slider::Show() {
    // Equal ends would divide by zero.
    const float part = high == low ? 0 : (value - low) / (high - low);
    if (fill) {
        auto* image = fill->GetObject().Find<Image>();
        if (image && image->mode == ImageMode::Filled) {
            image->SetFill(part);
        } else {
            fill->SetAnchors({0, 0}, {part, 1});
            fill->SetOffsets({0, 0}, {0, 0});
        }
    }
    if (handle) {
        handle->SetAnchors({part, handle->GetAnchorMin().y}, {part, handle->GetAnchorMax().y});
        handle->SetAnchoredPosition({0, handle->GetAnchoredPosition().y});
    }
}
