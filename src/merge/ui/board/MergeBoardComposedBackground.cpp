/*
 * Fits three pictures to the display: a cover that grows upward, a ground that fills the area
 * below, and a counter between them. On first use the bindings are checked and the designed scales
 * and sizes recorded, and later layouts start from those. SetSprites merely swaps pictures;
 * HasResourceChanges then reports the difference until Apply lays them out. boardIncludesCounter
 * chooses between a ground that hangs from the counter's top and one that is tiled over the whole
 * area.
 */
#include "merge/ui/board/MergeBoardComposedBackground.h"

#include "engine/frame/Screen.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"

FIELDS_OF(MergeBoardComposedBackground, backgroundRoot, boardBackground, topCover, counter,
          usesSafeAreaHeight, boardIncludesCounter)

namespace {
constexpr float BoardLayoutWidth = 540, BoardTileScaleY = 2;
constexpr float VerticalOverscan = 200;

bool IsPositive(Vector2 pair) {
    return pair.x > 0 && pair.y > 0;
}
bool HasSize(const PicturePtr& picture) {
    return picture && IsPositive(picture->size);
}
void Place(Image& image, float y, Vector2 size, Vector2 scale) {
    Transform& place = image.GetTransform();
    place.SetAnchoredPosition({0, y});
    place.SetSize(size);
    place.SetScale(scale);
}
}  // namespace

// The layout divides by the scales of ground and cover, hence they must be positive. The shared
// parent lets one set of coordinates serve the three pictures.
bool MergeBoardComposedBackground::HasSoundBindings() const {
    if (!backgroundRoot || !backgroundRoot->GetObject().GetParent()) return false;
    for (auto& image : {boardBackground, topCover, counter})
        if (!image || image->GetObject().GetParent() != &backgroundRoot->GetObject()) return false;
    return IsPositive(boardBackground->GetTransform().GetScale()) &&
           IsPositive(topCover->GetTransform().GetScale());
}

bool MergeBoardComposedBackground::EnsureInitialized() {
    if (initialized) return true;
    if (!HasSoundBindings()) {
        // Callers ask again and again, so the error is logged once, while the check itself is
        // repeated and can still succeed later.
        if (!std::exchange(reportedInvalidBindings, true)) {
            Log::Error(
                "MergeBoardComposedBackground requires a rectangle parent and three pictures "
                "directly under backgroundRoot with positive scales");
        }
        return false;
    }
    // Read before anything is changed, so that repeated layouts scale from the design and not from
    // their own last result.
    boardInitialScale = boardBackground->GetTransform().GetScale();
    topInitialScale = topCover->GetTransform().GetScale();
    counterInitialSize = counter->GetTransform().GetSize();
    counterOriginalY = counter->GetTransform().GetAnchoredPosition().y;

    constexpr Vector2 middle{0.5f, 0.5f};
    backgroundRoot->SetAnchors(middle);
    backgroundRoot->SetPivot(middle);
    backgroundRoot->SetAnchoredPosition({});
    const auto prepare = [&](Image& image, float pivotY, ImageMode mode) {
        image.GetTransform().SetAnchors(middle);
        image.GetTransform().SetPivot({0.5f, pivotY});
        image.mode = mode;
        image.takesTouches = false;
    };
    // Pivot 0 puts the cover's origin on its lower edge, and pivot 1 below puts the ground's on
    // its upper edge. A taller size then grows away from the counter.
    prepare(*topCover, 0, ImageMode::Sliced);
    prepare(*counter, 0.5f, ImageMode::Tiled);
    if (boardIncludesCounter) {
        prepare(*boardBackground, 1, ImageMode::Simple);
        counter->GetObject().SetActive(false);
    } else {
        prepare(*boardBackground, 0.5f, ImageMode::Tiled);
    }
    return initialized = true;
}

void MergeBoardComposedBackground::SetSprites(PicturePtr top, PicturePtr board) {
    topCover->SetPicture(std::move(top));
    boardBackground->SetPicture(std::move(board));
}

Vector2 MergeBoardComposedBackground::GetParentSize() {
    if (!EnsureInitialized()) return {};
    return {Screen::Size().x, backgroundRoot->GetObject().GetParent()->GetTransform().GetHeight()};
}

float MergeBoardComposedBackground::GetCounterOriginalY() {
    EnsureInitialized();
    return counterOriginalY;
}

Vector2 MergeBoardComposedBackground::GetCounterTopWorldPosition() {
    if (!EnsureInitialized()) return {};
    // The ground's pivot is on its upper edge in this mode, so its position is already the top of
    // the counter drawn in it.
    if (boardIncludesCounter) return boardBackground->GetTransform().GetPosition();
    const Transform& place = counter->GetTransform();
    return place.ToWorld({0, place.GetRect().Top()});
}

bool MergeBoardComposedBackground::HasResourceChanges() const {
    // The test of `initialized` comes first, since the images may be unbound until then.
    return !initialized || boardSprite != boardBackground->GetPicture() ||
           topSprite != topCover->GetPicture() || counterSprite != counter->GetPicture();
}

bool MergeBoardComposedBackground::Apply(const MergeBoardLayoutProfile& profile) {
    const Vector2 area = GetParentSize();
    if (!IsPositive(area)) return false;
    boardSprite = boardBackground->GetPicture();
    topSprite = topCover->GetPicture();
    counterSprite = counter->GetPicture();
    // The cover's size is divided by in both modes, the ground's just when it hangs from the
    // counter.
    if (!HasSize(topSprite) || (boardIncludesCounter && !HasSize(boardSprite))) return false;

    backgroundRoot->SetSize(area);
    float topY = profile.CounterCenterY;
    if (boardIncludesCounter) {
        // From the counter's centre to its upper edge: centre 300, height 100 and scale 1 give
        // 350.
        topY += counterInitialSize.y * counter->GetTransform().GetScale().y / 2;
        HangBoardFrom(topY, area);
    } else {
        TileBoardAndCounter(topY, area);
    }
    StandCoverOn(topY, area, profile.BackgroundTopInset);
    return true;
}

// The width fits the area exactly and the height reaches past its lower edge. For an area of 1000
// by 2000, a picture of 500 by 800, initial scale 1 and topY 500, the scale is 2 and the reach 500
// + 1000 + 200 = 1700, so the height becomes 850.
void MergeBoardComposedBackground::HangBoardFrom(float topY, Vector2 area) {
    const Vector2 native = boardSprite->size;
    const Vector2 scale = boardInitialScale * (area.x / (native.x * boardInitialScale.x));
    const float reach = topY + area.y / 2 + VerticalOverscan;
    Place(*boardBackground, topY, {native.x, std::max(native.y, reach / scale.y)}, scale);
}

// With an initial scale of 1, an area of 1080 by 1920 gives a size of 540 by 1160 at scale 2,
// which covers 1080 by 2320: 200 too much at either end.
void MergeBoardComposedBackground::TileBoardAndCounter(float counterY, Vector2 area) {
    Place(*boardBackground, 0,
          {BoardLayoutWidth, (area.y + 2 * VerticalOverscan) / BoardTileScaleY},
          {area.x * boardInitialScale.x / BoardLayoutWidth, boardInitialScale.y * BoardTileScaleY});
    // The counter is widened on areas beyond the design width but not narrowed on smaller ones.
    const float stretch = std::max(1.0f, area.x / MergeBoardLayoutProfile::DesignWidth);
    Place(*counter, counterY, {counterInitialSize.x * stretch, counterInitialSize.y},
          counter->GetTransform().GetScale());
}

void MergeBoardComposedBackground::StandCoverOn(float topY, Vector2 area, float inset) {
    const Vector2 native = topSprite->size;
    const Vector2 scale = topInitialScale * (area.x / (native.x * topInitialScale.x));
    // The way from topY to the area's upper edge, plus the inset: height 2000, inset 50 and topY
    // 300 give 750.
    const float reach = area.y / 2 + inset - topY;
    Place(*topCover, topY, {native.x, std::max(native.y, reach / scale.y)}, scale);
}
