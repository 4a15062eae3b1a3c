/*
 * Keeps a long scroll and its tabs in step both ways. A tab moves the scroll through JumpTo or
 * GlideTo, and a scroll event makes OnScrolled find the section reached. Place remembers the
 * position it set, which lets OnScrolled tell the tabs' own moves from the player's.
 */
#include "offers/shop/SectionTabs.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/ScrollView.h"
#include "framework/sound/SoundExtension.h"

FIELDS_OF(SectionTabs, AllToggles, sectionAnchors, shopScrollRect, scrollToSectionDuration,
          switchOffset)

namespace {
constexpr float Tolerance = 0.001f;

float TopIn(const Transform& space, const Transform& section) {
    return space.ToLocal(section.ToWorld({0, section.GetRect().Top()})).y;
}
}  // namespace

void SectionTabs::OnInit(const Living& owner) {
    for (int i = 0; i < std::ssize(AllToggles); ++i) {
        AllToggles[i]->GetObject().SetActive(Has(i));
        AllToggles[i]->onChange.Add(On(owner, [this, i](bool isOn) {
            // Runs for switching off too: tapping the lit tab lights it again without a glide.
            Highlight(i);
            if (isOn) GlideTo(i);
        }));
    }
    shopScrollRect->onScroll.Add(On(owner, [this](Vector2) { OnScrolled(); }));
    JumpTo(0);
}

bool SectionTabs::Has(int section) const {
    return section >= 0 && section < std::ssize(sectionAnchors) &&
           sectionAnchors[section]->GetObject().IsActiveSelf();
}

void SectionTabs::Highlight(int section) {
    curBtnIndex = section;
    for (int i = 0; i < std::ssize(AllToggles); ++i) AllToggles[i]->SetOnQuietly(i == section);
}

void SectionTabs::JumpTo(int section) {
    if (!Has(section)) return;
    glide.Retire();
    Highlight(section);
    Place(PositionOf(section));
}

void SectionTabs::GlideTo(int section) {
    SoundExtension::PlayAudio("SFX_Click");
    // Ends an earlier glide, so that two never pull at the scroll together.
    glide.Retire();
    const float from = shopScrollRect->GetNormalized().y, to = PositionOf(section);
    Motion::Number(*this, from, to, scrollToSectionDuration, On(glide, [this](float position) {
        Place(position);
    })).Ease(Ease::OutCubic);
}

// 1 is the top of the scroll.
float SectionTabs::PositionOf(int section) {
    Transform& content = *shopScrollRect->content;
    const auto groups = content.GetObject().FindAllBeneath<LayoutGroup>();
    // Positions are measured below, so the layout must be current; going backwards rebuilds nested
    // groups before those around them.
    for (auto inner = groups.rbegin(); inner != groups.rend(); ++inner) (*inner)->Rebuild();
    const float range = content.GetHeight() - shopScrollRect->GetTransform().GetHeight();
    // Content no taller than the window cannot scroll, and dividing by this range would fail.
    if (range <= Tolerance) return 1;
    const float depth = content.GetRect().Top() - TopIn(content, *sectionAnchors[section]);
    // With content of 3000 and a window of 1000 the range is 2000: a section 500 down gives 0.75,
    // one 2600 down is clamped to 0.
    return 1 - std::clamp(depth / range, 0.f, 1.f);
}

void SectionTabs::Place(float position) {
    shopScrollRect->StopMovement();
    shopScrollRect->SetNormalized({0, position});
    // Read back, because the scroll may not hold exactly the value it was given.
    placed = shopScrollRect->GetNormalized().y;
}

void SectionTabs::OnScrolled() {
    const float position = shopScrollRect->GetNormalized().y;
    // With 0.75 placed, an event at 0.7504 is the tabs' own, and one at 0.7 is the player's and
    // stops the glide.
    if (placed && std::abs(position - *placed) < Tolerance) return;
    placed.reset();
    glide.Retire();
    const Transform& window = shopScrollRect->GetTransform();
    const float line = window.GetRect().y + switchOffset;
    int reached = 0;
    for (int i = 1; i < std::ssize(sectionAnchors); ++i)
        if (Has(i) && (position < Tolerance || TopIn(window, *sectionAnchors[i]) >= line))
            reached = i;
    Highlight(position > 1 - Tolerance ? 0 : reached);
}
