// Reports in every frame which mouse button holds it. A finger counts as the left one.
#pragma once

#include "engine/base/Geometry.h"
#include "engine/draw/Picture.h"
#include "engine/ui/Button.h"

class Image;

class PointerEventRelay : public Button {
public:
    Action<Vector2> OnLeftMouseEvent;  // with the pointer's place on the screen
    Action<> OnRightMouseEvent;

    // That of the object, added where it is missing.
    static PointerEventRelay& Get(SceneObject& object);
    virtual void SetColor(Colour colour);
    void SetSprite(PicturePtr picture);
    void SetEnable(bool isActive);

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void PointerEnter(PointerEvent& event) override;
    void PointerExit(PointerEvent& event) override;
    void EachFrame() override;
    void WhenDisabled() override;

protected:
    Image* GetImage() const;

private:
    enum class Held { None, Left, Right };
    static Held HeldButton();
    Held input = Held::None;    // what holds this object
    Held pressed = Held::None;  // what went down last, anywhere on the screen
    bool active = false;
};

// A tile with something attached to it.
class TileOnPointEvent : public PointerEventRelay {
public:
    Ref<Image> attachmentImg;  // that of its first child when a layout names none
    HAS_FIELDS

    void SetColor(Colour colour) override;
    void SetAttachSprite(PicturePtr picture);  // none hides it

private:
    Image* FindAttachment();
};
