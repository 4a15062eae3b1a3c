// Keeps a screen clear of notches, and in a column of the usual width on wide displays. It stands
// on the screen's root; within another one it does nothing.
#pragma once

#include "engine/base/Geometry.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class SafeArea : public Component {
public:
    bool ConformX = true, ConformY = true;
    bool ConformAnchorMax = true, ConformAnchorMin = true;
    bool keepsToColumn = true;  // on a display wider than 9:16; otherwise it takes all of it
    FIELDS(SafeArea, ConformX, ConformY, ConformAnchorMax, ConformAnchorMin, keepsToColumn)

    // In pixels. It reaches down to the lower edge of the screen: only insets above and beside
    // count.
    static Rect GetEffectiveSafeArea();
    static float GetSafeAreaMaxHeight();  // its upper edge
    static bool IsTargetDevice();         // one with insets above or below
    static int GetBannerAdsHeight() { return 0; }
    // Fits the rectangle now. Layouts that ask for sizes call it on all above them first.
    void Refresh();
    void ApplySafeArea(Rect pixels);

    void WhenStarted() override { Refresh(); }
    void EachFrame() override;

private:
    Rect lastSafeArea;
    Vector2Int lastScreen;
};

// Covers the whole screen, wherever it stands.
class FullScreenArea : public Component {
public:
    void ForceUpdate();
    void WhenStarted() override { ForceUpdate(); }
    void WhenEnabled() override { ForceUpdate(); }  // the window may have another size by now
};

// Moves with the height of the banner ad, away from where it stands without one.
class BannerRelatedObject : public Component {
public:
    Ref<Transform> self;
    float originAnchoredPositionY = 0;
    float effectDleta = 1;  // down by so many times the height; below 0 it goes up
    HAS_FIELDS
    void EachFrame() override { Follow(SafeArea::GetBannerAdsHeight()); }
    void Follow(int bannerHeight);

private:
    int recordBannerHeight = 0;
};

// Lifts a title that would lie below a mark.
class SimpleTitlePositionController : public Component {
public:
    Ref<Transform> titleTrans, titleRef;
    HAS_FIELDS
    void EachFrame() override;

private:
    bool updated = false;
};
