/*
 * Plays the arrival of a new wave's cards as one sequence over the bar. Expect stores the ids,
 * Start finds the cards, measures the row and builds the sequence, and Uncover lets a paused one
 * run. While the cards pop up the layout group is off, because both would write the same
 * positions. The ids are kept until the end or Cancel, since FindCards works from them.
 */
#include "merge/ui/orderbar/NewDayShowcase.h"

#include <algorithm>

#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/LayoutGroups.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "merge/ui/orderbar/scrolling/MergeTopBarScrollController.h"

namespace {
using Alignment = MergeTopBarScrollAlignment;
constexpr float RiseSeconds = 0.2f, SettleSeconds = 0.1f;
constexpr float ScrollBackAt = 0.4f;
constexpr float ScrollBackSpeed = 450 / 0.35f;  // layout units a second

// Must run after the layout is rebuilt, as it takes the container's current position as the goal.
// A card at y = -60 starts at -120 and rises for 0.2 seconds; its view grows from 0 to 1.1, then
// settles at 1 by 0.3.
void PopUp(Sequence& in, const MergeBarUnitLogic& card) {
    Transform& container = card.GetContainerRectTrans();
    Transform& view = card.GetView()->GetTransform();
    const Vector2 place = container.GetAnchoredPosition();
    container.SetAnchoredPosition({place.x, 2 * place.y});
    view.SetScale(0);
    in.Insert(0, Motion::MoveAnchored(container, place, RiseSeconds))
        .Insert(0, Motion::Scale(view, 1.1f, RiseSeconds))
        .Insert(RiseSeconds, Motion::Scale(view, 1, SettleSeconds));
}
}  // namespace

void NewDayShowcase::Expect(const std::vector<int>& newTaskIds) {
    isPending = true;
    taskIds = newTaskIds;
}

std::vector<MergeBarUnitLogic*> NewDayShowcase::FindCards() const {
    std::vector<MergeBarUnitLogic*> cards;
    for (int id : taskIds)
        if (auto* card = bar.FindTaskUnit(id); card && card->GetView()) cards.push_back(card);
    // The ids come in any order, while Start relies on the first and last card being the ends of
    // the group.
    std::ranges::sort(cards, {}, [](auto* card) { return card->GetContainer()->SiblingIndex(); });
    return cards;
}

bool NewDayShowcase::Start(bool pauseUnderCover) {
    const auto cards = FindCards();
    // Fails before anything is changed, so the caller can try again later.
    if (cards.empty() || cards.size() < taskIds.size()) return false;
    for (auto* card : cards) card->GetContainer()->SetActive(true);
    PutCardsRight();
    isPlaying = true;
    const Ref<Transform> last = &cards.back()->GetContainerRectTrans();
    ShowLast(*last);
    const float span =
        RowSpan::Of(*last).Right() - RowSpan::Of(cards.front()->GetContainerRectTrans()).left;
    // The time follows from the width: 900 units take 0.7 seconds, so the whole showcase lasts
    // 1.1.
    const float seconds = span / ScrollBackSpeed;

    bar.content->SetEnabled(false);
    Sequence all(bar);
    for (auto* card : cards) PopUp(all, *card);
    // The pops are over at 0.3 seconds, so at 0.4 the layout can take the positions back.
    all.InsertCall(ScrollBackAt, On(this, [=, this] {
                       bar.content->SetEnabled(true);
                       if (last) ShowLast(*last);
                       bar.RevealUnitsAfterLayout();
                       ScrollBack(seconds);
                   }));
    all.InsertCall(ScrollBackAt + seconds, On(this, [this] {
                       isPlaying = false;
                       // Has to come before the ids are cleared, or no card would be found.
                       PutCardsRight();
                       taskIds.clear();
                       onFinished();
                   }));
    sequence = all;
    isUnderCover = pauseUnderCover;
    if (isUnderCover) sequence.Pause();
    return true;
}

void NewDayShowcase::ShowLast(const Transform& last) {
    bar.content->Rebuild();
    scroll.ScrollToRect(&last, Alignment::Right, 0, ScrollPace::Firm(0));
}

void NewDayShowcase::ScrollBack(float seconds) {
    const MergeBarUnitLogic* first = bar.FindFirstTaskUnit();
    // Nothing to scroll when the first order is in view already; the sequence still runs its full
    // time.
    if (!first || scroll.Shows(RowSpan::Of(first->GetContainerRectTrans()))) return;
    scroll.ScrollToRect(&first->GetContainerRectTrans(), Alignment::Left, bar.content->spacing,
                        ScrollPace::Swinging(seconds));
}

void NewDayShowcase::Uncover() {
    isUnderCover = false;
    sequence.Play();
}

// Restores scales only. Positions are left to the layout, which is why Cancel asks for a refresh.
void NewDayShowcase::PutCardsRight() {
    for (auto* card : FindCards()) {
        card->GetContainerRectTrans().SetScale(1);
        card->GetView()->GetTransform().SetScale(1);
    }
}

void NewDayShowcase::Cancel() {
    Retire();
    sequence.Kill();
    PutCardsRight();
    if (!taskIds.empty()) bar.DeferRefreshLayout();
    taskIds.clear();
    isRequested = isPending = isUnderCover = false;
    // The layout group was switched off only if the showcase had started.
    if (!std::exchange(isPlaying, false)) return;
    bar.content->SetEnabled(true);
    scroll.CancelActive();
}
