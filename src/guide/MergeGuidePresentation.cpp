// Sets up the guide's layer as the running step's row describes it.
#include "engine/ui/Button.h"
#include "guide/MergeGuide.h"

using namespace Guide;

namespace {
// The first is the length of the fade for Shade::FadesIn, the second the pause between two looks
// at a button that does not take presses yet.
constexpr float ShadeFadeSeconds = 0.5f, ButtonCheckInterval = 0.1f;

// A spot that resolves to no object gives an empty area, so a hole without a second spot adds
// nothing to the union in AreaOf.
GuideTargetArea AreaAt(Spot spot, const Hole& hole, const GuideTargets& targets) {
    Transform* target = TargetOf(spot, targets);
    if (!target) return {};
    return hole.isRect ? GuideTargetArea::FromRect(target, hole.half)
                       : GuideTargetArea::FromLocal(target, {}, hole.half);
}

// Both spots share the hole's shape and half size; one hole cannot be round on one object and
// rectangular on the other.
GuideTargetArea AreaOf(const Hole& hole, const GuideTargets& targets) {
    return GuideTargetArea::Union(AreaAt(hole.on, hole, targets),
                                  AreaAt(hole.alsoOn, hole, targets));
}

// A gliding hole becomes Move on a dark screen and Focus on a bright one. Other entrances except
// None give Focus in both cases.
MergeGuideBg::Effect EffectOf(const Hole& hole, bool wasDark) {
    if (hole.entrance == Hole::Entrance::None) return MergeGuideBg::Effect::None;
    // On a bright screen there is no light yet that could lead there.
    return hole.entrance == Hole::Entrance::Glides && wasDark ? MergeGuideBg::Effect::Move
                                                              : MergeGuideBg::Effect::Focus;
}

// Looks below the target first and then above it, so the target may be a frame around the button
// or a picture inside it. Null when neither search finds one.
Button* ButtonOf(const Transform& target) {
    Button* button = target.GetObject().FindBeneath<Button>(true);
    return button ? button : target.GetObject().FindAbove<Button>();
}
}  // namespace

void MergeGuide::Present() {
    if (!row) return;
    // A step without a target keeps the anchor of an earlier step, and hasAnchor stays true once
    // it has been set.
    if (targets.at) anchor = targets.at;
    hasAnchor = hasAnchor || anchor;

    GuideTipBox& tipBox = *Layer().tipBox;
    // Text that came with the targets goes before the row's own.
    const std::string term = targets.term.empty() ? row->tip.term : targets.term;
    if (term.empty()) tipBox.Hide();
    tipBox.SetSprites(targets.sprites);
    // The box answers with the seconds that the other parts may have to wait. Without such a wait
    // the row's Waits is ignored below, and every part is shown at once.
    const float wait =
        tipBox.Show(term, targets.tipHeight.value_or(row->tip.height), row->tip.isClickToContinue);

    const Waits waits = wait > 0 ? row->waits : Waits::Nothing;
    // A gliding hole is left out because it needs the old light in place as the point from which
    // it moves.
    if (waits == Waits::Everything && row->focus.entrance != Hole::Entrance::Glides) {
        // The step before may have left the screen dark. It stays so, and the hole moves on from there.
        if (layer->bg->GetAlpha() > 0) {
            layer->TryBgFadeIn();
        } else {
            layer->bg->SetVisualTargetArea({}, MergeGuideBg::Effect::None, 0);
            layer->SetBgColorToTotalTransparentVersion();
        }
    }
    // The comparison below relies on the order in which Waits declares its values: a part is
    // delayed when the row's value reaches the one beside it. The parts stand in the order in
    // which they run when nothing is delayed.
    const std::pair<Waits, void (MergeGuide::*)()> parts[] = {
        {Waits::Everything, &MergeGuide::ShowFocus},
        {Waits::Input, &MergeGuide::OpenInput},
        {Waits::Finger, &MergeGuide::ShowFinger}};
    // The row is tested again before each immediate part because OpenInput can leave the step, and
    // ShowFinger reads the row.
    for (const auto& [waitsFrom, show] : parts) {
        if (waits >= waitsFrom) {
            After(wait, On(this, show));
        } else if (row) {
            (this->*show)();
        }
    }
}

void MergeGuide::ShowFocus() {
    // What the step before has lit stays so while the mask fades.
    if (row->shade == Shade::Clear && row->focus.on == Nowhere)
        return Layer().SetBgColorToTotalTransparentVersion();
    MergeGuideBg& bg = *Layer().bg;
    // Read before anything below changes the mask, since both holes choose their effect by how the
    // screen looked until now.
    const bool wasDark = bg.GetAlpha() > 0;
    const bool staysDark = row->waits == Waits::Everything && wasDark;
    // A row that waits for everything found the screen kept dark by Present, so its hole moves
    // whatever entrance it names.
    bg.SetVisualTargetArea(AreaOf(row->focus, targets),
                           staysDark ? MergeGuideBg::Effect::Move : EffectOf(row->focus, wasDark),
                           row->focus.radius);
    bg.SetSecondVisualTargetArea(AreaOf(row->secondFocus, targets),
                                 EffectOf(row->secondFocus, wasDark));
    // Zero means that the row has no wish, and the mask keeps the edge it has.
    if (row->focus.edge > 0) bg.SetEdge(row->focus.edge);
    switch (row->shade) {
        case Shade::Clear:
            return layer->SetBgColorToTotalTransparentVersion();
        case Shade::Unfocused:
            return layer->SetBgColorToUnFocusedVersion();
        case Shade::Focused:
            return layer->SetBgColorToFocusedVersion();
        case Shade::FadesIn:
            return layer->FadeBgColorToTargetAlpha(MergeGuideBase::FocusedAlpha, ShadeFadeSeconds);
    }
}

void MergeGuide::OpenInput() {
    // The logic areas are set apart from the visual ones of ShowFocus, so a row can light one
    // place and take input in another.
    Layer().bg->SetLogicTargetArea(AreaOf(row->input, targets));
    layer->bg->SetSecondLogicTargetArea(AreaOf(row->secondInput, targets));
    if (Transform* lifted = TargetOf(row->lift, targets))
        layer->SetTargetGOLayerFront(lifted->GetObject());

    // Bound to the step and not to the guide, because the tap that runs it belongs to this step
    // alone.
    const Action<> finish = On(step, [this] { FinishRecentGuide(); });
    // Returns before a button is looked up, so ShowFinger has no button to wait for on such a row.
    if (row->ends == Ends::OnTapAnywhere) return layer->ShowFullScreenInputBreaker(finish);
    Button* button = targets.at ? ButtonOf(*targets.at) : nullptr;
    // Remembered even if the step does not end with a click, since ShowFinger holds the finger
    // back until this button can be pressed.
    if (button && button->IsActive()) buttonToPress = button;
    if (row->ends != Ends::OnClick) return;
    // Without a button no click could ever end the step, so it is left at once.
    if (!button) return Leave(row->id);
    button->onClick.Add(finish);
}

// While the button refuses presses, this calls itself again every 0.1 seconds and shows nothing.
void MergeGuide::ShowFinger() {
    // When a tap anywhere will do, there is nothing to point at, unless the row says so.
    if (!targets.at || (layer->AwaitsTap() && row->ends != Ends::OnTapAnywhere)) return;
    // A button that never takes a press makes the step give way: see CanStillBeDone.
    if (buttonToPress && !buttonToPress->IsInteractable())
        return After(ButtonCheckInterval, On(this, &MergeGuide::ShowFinger));
    // Read after the waiting, so a target that moved in the meantime is pointed at where it is
    // now.
    const Vector2 at = targets.at->GetPosition();
    GuideFinger& finger = *Layer().finger;
    switch (row->finger) {
        case Finger::None:
            return;
        case Finger::Tap:
        case Finger::TapFromAbove:
        case Finger::DoubleTap:
            finger.Tap(at, row->finger == Finger::DoubleTap);
            if (row->finger == Finger::TapFromAbove) finger.PointFromAbove();
            return finger.Follow(targets.at.Get());
        case Finger::Drag:
            // Without a second target the drag begins and ends at the same point.
            return finger.Drag(at, targets.other ? targets.other->GetPosition() : at);
        case Finger::Arrow:
            return layer->ShowGuideArrowAbove(at);
        case Finger::ArrowFromTip:
            return layer->ShowGuideArrowFromTo(layer->tipBox->GetTransform().GetPosition(), at);
        case Finger::ArrowFromUpperLeft:
            // For a target at (3, 2) the arrow runs from (2, 3.5) to (3, 2).
            return layer->ShowGuideArrowFromTo(at + Vector2(-1, 1.5f), at);
    }
}
