/*
 * Lays out one slot for each level of the main series, slides the row to the level of interest and
 * lets copies of props fly into their slots. Levels count from 1, slots from 0, and SlotOf
 * translates between them. OnNewMainSeriesPropGot slides the row first and starts the flight; the
 * fill and the shadows change only on landing. The number of flights under way is what keeps the
 * board busy.
 */
#include "events/kit/scene/MainSeriesStrip.h"

#include <algorithm>

#include "engine/draw/Image.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/board/CopyFlight.h"
#include "events/kit/board/LiveBoard.h"
#include "framework/util/Children.h"
#include "merge/props/PropLogic.h"
#include "player/items/ItemIcons.h"
#include "tables/items/MergeItemData.h"

FIELDS_OF(MainSeriesStrip, propProgressBarTrans, progressBarRect, levelRoot, hitSE, spacing)

namespace {
constexpr Colour Shadow{0.2f, 0.12f, 0.08f, 0.28f};
constexpr CopyFlight IntoStrip{.endScale = 0.32f};
}  // namespace

void MainSeriesStrip::OnInit() {
    const std::vector<int>& series = Event().MainSeries();
    const int count = static_cast<int>(series.size());
    // With currentLevelCache at 0 the first slide below is not refused as a step back, and flights
    // left from an earlier showing no longer count.
    flights = currentLevelCache = 0;
    hitSE->GetObject().SetActive(false);
    propImages.clear();
    for (SceneObject* slot : GameUtility::FillWithFirstChild(*levelRoot, count)) {
        Image& image = *slot->FindChild("propImage")->Find<Image>();
        // Before the emplace_back below, the size of propImages is the index of this slot; after
        // it, the size is the level. With a spacing of 130, level 1 is placed at 65 and level 2 at
        // 195.
        pictures.emplace_back().Load(image, GameUtility::GetPropIcon(series[propImages.size()]), {},
                                     false);
        propImages.emplace_back(&image);
        slot->GetTransform().SetAnchoredPosition({PlaceOf(static_cast<int>(propImages.size())), 0});
    }
    propProgressBarTrans->SetWidth(spacing * static_cast<float>(count));

    const int highest = Event().GetHighestMainSeriesLevel();
    PropProgressBarMoveTo(std::max(highest, 1), true, false);
    UpgradePropProgressBar(highest);
}

Transform* MainSeriesStrip::SlotOf(int level) const {
    // Level 0, a prop of another series, becomes -1 and so a huge unsigned index, which the one
    // comparison below rejects together with levels past the end.
    const auto index = static_cast<std::size_t>(level - 1);
    return index < propImages.size() ? &propImages[index]->GetTransform() : nullptr;
}

Vector2 MainSeriesStrip::GetPropImagePos(int propID) const {
    const Transform* slot = SlotOf(Event().LevelOf(propID));
    return slot ? slot->GetPosition() : Vector2();
}

void MainSeriesStrip::PropProgressBarMoveTo(int level, bool immediate, bool allowReverse) {
    if (!SlotOf(level) || (level <= currentLevelCache && !allowReverse)) return;
    currentLevelCache = level;
    const float window = propProgressBarTrans->GetObject().GetParent()->GetTransform().GetWidth();
    // Never negative, which keeps the bounds of the clamp below in order; a row narrower than its
    // window simply stays at 0.
    const float hidden = std::max(propProgressBarTrans->GetWidth() - window, 0.0f);
    // Centres the level without baring either end of the row. With ten levels at 130 and a window
    // of 600, 700 are hidden: level 5 gives 300 - 585 = -285, level 1 gives 235 and is held at 0,
    // level 10 gives -935 and is held at -700.
    const Vector2 place(std::clamp(window / 2 - PlaceOf(level), -hidden, 0.0f), 0);
    // Ends an earlier slide first, or it would go on pulling the row to its old place.
    Motion::Kill(*propProgressBarTrans);
    if (immediate) return propProgressBarTrans->SetAnchoredPosition(place);
    Showing().Own(Motion::MoveAnchored(*propProgressBarTrans, place, 0.25f));
}

void MainSeriesStrip::UpgradePropProgressBar(int level) {
    displayedLevel = level;
    // The fill ends in the middle of the level's slot. Level 0 would give half a spacing below
    // zero, hence the lower bound.
    progressBarRect->SetWidth(std::max(PlaceOf(level), 0.0f));
    int each = 0;
    for (const auto& image : propImages) image->SetColour(++each <= level ? Colour() : Shadow);
}

void MainSeriesStrip::FlyToLevel(int propID, Vector2 from, Action<> landed) {
    const Ref<Transform> slot = SlotOf(Event().LevelOf(propID));
    // Counted before the prop has even landed on the board, so that IsPlaying covers the wait as
    // well as the flight.
    ++flights;
    const Action<> arrived = On(Showing(), [=, this] {
        --flights;
        if (slot) hitSE->GetTransform().SetPosition(slot->GetPosition());
        Play(*hitSE);
        landed();
    });
    LiveBoard::WhenLanded(LiveBoard::FindFree(propID), On(Showing(), [=] {
                              IntoStrip.Start(MergeItemData::FromSinglePropID(propID), from, slot,
                                              arrived);
                          }));
}

float MainSeriesStrip::OnNewMainSeriesPropGot(int propID, std::optional<Vector2> start) {
    const int level = Event().LevelOf(propID);
    if (level < 1) return 0;
    PropProgressBarMoveTo(level, false, false);
    const Action<> landed = On(this, [=, this] {
        // Compared on landing, not at the start, since flights can overlap: if level 5 lands
        // before level 4, the later landing must not shrink the bar.
        const bool isNewBest = level > displayedLevel;
        if (isNewBest) UpgradePropProgressBar(level);
        OnLanded(level, isNewBest);
    });

    const PropLogic* prop = LiveBoard::FindFree(propID);
    if (!start && prop) start = LiveBoard::PositionOf(*prop);
    // With no given start and no free prop on the board there is nothing to fly from, so the level
    // counts as reached at once.
    if (!start) {
        landed();
        return 0;
    }
    constexpr float HopAndRest = 0.3f;
    FlyToLevel(propID, *start, landed);
    // The copy leaves only after the prop has landed on its square, hence the time added to that
    // of the flight itself.
    return HopAndRest + CopyFlight::SecondsFor(*start, GetPropImagePos(propID));
}
