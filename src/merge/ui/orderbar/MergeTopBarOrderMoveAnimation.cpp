/*
 * Animates cards from their old to their new places in a row that is already sorted and rebuilt.
 * TryPlay switches the layout group off, sets the cards back to their old positions and tweens
 * them; completion or Cancel leads to Restore, which sets the final scale and order and switches
 * the group on again.
 */
#include "merge/ui/orderbar/MergeTopBarOrderMoveAnimation.h"

#include <algorithm>

#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/LayoutGroups.h"

namespace {
using Cell = MergeTopBarOrderMoveAnimation::Cell;
constexpr float Beat = 0.3f;  // seconds; the animation has four beats

// One card that is inactive, tweening or scaled makes TryPlay refuse the whole animation.
bool IsAtRest(const Cell& cell) {
    return cell.rect && cell.rect->IsActive() && !Motion::IsTweening(*cell.rect) &&
           (cell.rect->GetScale() - Vector2(1, 1)).Length() < 1e-5f;
}
bool Moves(const Cell& cell) {
    return cell.before.sibling != cell.after.sibling;
}
int NewSibling(const Cell& cell) {
    return cell.after.sibling;
}
}  // namespace

MergeTopBarOrderMoveAnimation::Place MergeTopBarOrderMoveAnimation::Place::Of(
    const Transform& container) {
    return {container.GetAnchoredPosition(), container.GetObject().SiblingIndex()};
}

bool MergeTopBarOrderMoveAnimation::TryPlay(HorizontalGroup& in, std::vector<Cell> moving,
                                            Action<> onFinished) {
    if (IsPlaying() || !in.IsEnabled() || moving.size() < 2) return false;
    if (!std::ranges::all_of(moving, IsAtRest) || std::ranges::none_of(moving, Moves)) return false;
    row = &in;
    row->SetEnabled(false);
    cells = std::move(moving);

    Sequence all(in);
    int top = NewSibling(std::ranges::max(cells, {}, NewSibling));
    for (const Cell& cell : cells) {
        Transform& card = *cell.rect;
        const auto scale = [&](float beat, float to) {
            all.Insert(beat * Beat, Motion::Scale(card, to, Beat));
        };
        card.SetAnchoredPosition(cell.before.position);
        // The move fills beats 1 and 2, from 0.3 to 0.9 seconds; the last beat brings the scale
        // back to 1 by 1.2.
        all.Insert(Beat, Motion::MoveAnchored(card, cell.after.position, 2 * Beat));
        if (cell.after.position.x < cell.before.position.x) {
            scale(0, 0.9f), scale(1, 1.45f), scale(2, 0.8f);
            // A temporary order for drawing only, which Restore replaces.
            card.GetObject().SetSiblingIndex(top--);
        } else {
            scale(0, 0.8f);
        }
        scale(3, 1);
    }
    sequence = all.OnComplete(On(this, [=, this] {
        Restore();
        onFinished();
    }));
    return true;
}

void MergeTopBarOrderMoveAnimation::Cancel() {
    if (!IsPlaying()) return;
    sequence.Kill();
    Restore();
}

void MergeTopBarOrderMoveAnimation::Restore() {
    // Ascending order keeps later insertions from shifting cards already placed. Emptying the list
    // also ends IsPlaying before the rebuild.
    std::ranges::sort(cells, {}, NewSibling);
    for (const Cell& cell : std::exchange(cells, {})) {
        if (!cell.rect) continue;
        cell.rect->SetScale(1);
        cell.rect->GetObject().SetSiblingIndex(cell.after.sibling);
    }
    if (!row) return;
    row->SetEnabled(true);
    row->Rebuild();
}
