/*
 * Slides the order row sideways until the card of the wished order has the same x as the wished
 * transform. Start switches scrolling off and sets the tween going; the row stays held after the
 * arrival, until Dispose. Arrival and Abort both take the callback out of the wish before they
 * call it, so one answer uses it up.
 */
#include "merge/ui/orderbar/scrolling/TaskFocusOperation.h"

#include "engine/ui/LayoutGroups.h"
#include "engine/ui/ScrollView.h"
#include "merge/orders/units/IOrderCard.h"
#include "merge/orders/units/MergeBarUnit.h"

void TaskFocusOperation::Start() {
    const MergeBarUnitLogic* unit = bar.FindTaskUnit(wish.taskId);
    const Ref<MergeBarUnit> card = unit ? unit->GetInstance() : nullptr;
    if (!card || !wish.focusPosition) return Abort();
    if (auto* looks = unit->As<IOrderCard>(); looks && wish.showsTimeLimit) looks->ResetBG(true);
    // Remembers whether the row could scroll, so that Dispose does not enable a row that was
    // already disabled.
    holdsRow = bar.scrollRect->IsEnabled();
    bar.scrollRect->SetEnabled(false);

    const float way = wish.focusPosition->GetPosition().x - card->GetTransform().GetPosition().x;
    const auto arrive = [=, this] {
        const MergeBarUnitLogic* shown = card ? card->GetLogic() : nullptr;
        // The order may have gone or changed its card during the slide, so the card is looked up
        // again before it is handed over.
        if (!shown || shown != bar.FindTaskUnit(wish.taskId)) return Abort();
        std::exchange(wish.onComplete, {})(card.Get(), false);
    };
    tween = Motion::MoveX(*bar.content, bar.content->GetTransform().GetPosition().x + way, 0.6f)
                .Ease(Ease::InOutSine)
                .OnComplete(On(this, arrive));
}

void TaskFocusOperation::Abort() {
    // Taken out first, because Dispose clears the callback.
    const auto answer = std::exchange(wish.onComplete, {});
    Dispose();
    answer(nullptr, true);
}

void TaskFocusOperation::Dispose() {
    Retire();
    wish.onComplete = nullptr;
    tween.Kill();
    if (std::exchange(holdsRow, false)) bar.scrollRect->SetEnabled(true);
}
