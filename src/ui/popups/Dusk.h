// The darkness that has lost its owner. Where a popup or a lesson ends, the screen becomes bright
// softly, and what darkens it next begins as dark as it still is, so that the screen does not flash.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class Graphic;
class Image;
class PopupMenuForm;

class Dusk : public Component {
public:
    // How dark a background makes the screen, from 0 to 1. A picture of something, such as a sky,
    // does not darken it.
    static float DarknessOf(const Image& background);
    // What made the screen so dark is gone. A popup that has just come takes the darkness over.
    // Otherwise it stays for some seconds, beneath all popups, and then fades.
    static void Leave(float darkness, float seconds = 0);
    // The same for a popup's background, which is off from then on, until the popup is shown again.
    static void LeaveOf(const PopupMenuForm& popup, float seconds = 0);
    // A lesson's mask, which fades by itself. It ends when another takes its darkness over, since it
    // lies above the popups, and its hole would be seen on them.
    static void Add(const Graphic& mask, Tween fade);
    // What darkens the screen next is still being loaded: what a lesson leaves stays as dark for so
    // long.
    static void Hold(float seconds);

    // A popup's background begins as dark as the screen still is; none: the popup has no background.
    static void Darken(Image* background);
    // The alpha with which a background is as dark as the screen still is. What it cannot take over
    // fades beneath the popups.
    static float TakeOver(const Image* background);

    // Something dark follows as soon as this popup has closed, which stays dark while it closes.
    static void AwaitAfter(const Component& popup);
    static bool IsAwaitedAfter(const Component& popup);

    void WhenCreated() override;

private:
    static Dusk* Find();
    float EndAll();
    void OfferToLatest();
    void Spread(float darkness, float seconds);

    Ref<Image> veil;
    Ref<const Graphic> mask;
    Tween maskFade;
    double heldUntil = 0;
    Ref<const Component> closing;
    Ref<Image> rising;  // the background of the popup that came last
    Tween rise;
};
