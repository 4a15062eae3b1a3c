/*
 * Turns the screen's safe rectangle into anchors, and the spare width of wide displays into side
 * offsets. SafeArea checks each frame and fits itself again only when the pixels or the insets
 * have changed. The smaller components here cover the root, shift with a banner's height, or lift
 * a title once.
 */
#include "ui/widgets/screen/SafeArea.h"

#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

FIELDS_OF(BannerRelatedObject, self, originAnchoredPositionY, effectDleta)
FIELDS_OF(SimpleTitlePositionController, titleTrans, titleRef)

namespace {
constexpr int ColumnWidth = 1080, ColumnHeight = 1920;  // layout units

// What a display wider than the column leaves free on either side.
float SidePadding(Vector2Int screen) {
    // Compares the two ratios by cross-multiplication, without rounding. At 1536 by 2048 the
    // layout is 1536 * 1920 / 2048 = 1440 wide, which leaves (1440 - 1080) / 2 = 180 on each side.
    if (screen.y * ColumnWidth >= screen.x * ColumnHeight) return 0;
    return static_cast<float>(screen.x * ColumnHeight / screen.y - ColumnWidth) * 0.5f;
}
}  // namespace

Rect SafeArea::GetEffectiveSafeArea() {
    const Rect safe = Screen::SafeArea();
    return {safe.x, 0, safe.width, safe.Top()};
}

float SafeArea::GetSafeAreaMaxHeight() {
    return Screen::SafeArea().Top();
}

bool SafeArea::IsTargetDevice() {
    return Screen::SafeArea().height < static_cast<float>(Screen::Pixels().y);
}

void SafeArea::EachFrame() {
    const bool isTurned = !(lastScreen == Screen::Pixels());
    if (isTurned || !(lastSafeArea == GetEffectiveSafeArea())) Refresh();
}

void SafeArea::Refresh() {
    lastScreen = Screen::Pixels();
    lastSafeArea = GetEffectiveSafeArea();
    ApplySafeArea(lastSafeArea);
}

void SafeArea::ApplySafeArea(Rect pixels) {
    const SceneObject* parent = GetObject().GetParent();
    // A nested area would take off the same insets a second time.
    if (parent && parent->FindAbove<SafeArea>()) return;

    const Vector2Int screen = Screen::Pixels();
    const auto width = static_cast<float>(screen.x), height = static_cast<float>(screen.y);
    // An axis that does not conform spans the whole screen.
    if (!ConformX) pixels.x = 0, pixels.width = width;
    if (!ConformY) pixels.y = 0, pixels.height = height;
    Transform& place = GetTransform();
    // Anchors are fractions of the screen: a safe top of 1900 on a height of 2000 gives 0.95.
    const Vector2 min(pixels.x / width, pixels.y / height);
    const Vector2 max(pixels.Right() / width, pixels.Top() / height);
    if (min.x >= 0 && min.y >= 0 && max.x >= 0 && max.y >= 0) {
        place.SetAnchors(ConformAnchorMin ? min : place.GetAnchorMin(),
                         ConformAnchorMax ? max : place.GetAnchorMax());
    }
    const float padding = keepsToColumn ? SidePadding(screen) : 0;
    // The offsets count from the anchors, so the padding comes on top of the insets at the sides.
    place.SetOffsets({padding, 0}, {-padding, 0});
}

void FullScreenArea::ForceUpdate() {
    const SceneObject& canvas = Scene::Root();
    // Outside the root there is no screen to be fitted to.
    if (!canvas.IsAbove(GetObject())) return;
    GetTransform().SetPosition(canvas.GetTransform().GetPosition());
    GetTransform().SetSize(canvas.GetTransform().GetSize());
}

void BannerRelatedObject::Follow(int bannerHeight) {
    // The record starts at 0, so a height of 0 leaves the position from the layout untouched at
    // first.
    if (std::exchange(recordBannerHeight, bannerHeight) == bannerHeight) return;
    // Counted from the origin and not from the present place, so changes do not add up: origin
    // 200, factor 1 and height 150 give 50.
    const float y = originAnchoredPositionY - effectDleta * static_cast<float>(bannerHeight);
    self->SetAnchoredPosition({self->GetAnchoredPosition().x, y});
}

void SimpleTitlePositionController::EachFrame() {
    // Done in the first frame only; a title that moves later is left alone.
    if (std::exchange(updated, true)) return;
    if (titleTrans->GetPosition().y <= titleRef->GetPosition().y)
        titleTrans->SetPosition(titleRef->GetPosition());
}
