/*
 * Replays a task pool's progress from what the player last saw to what is true now. OnInit
 * compares the model's present state with the recorded one and shows the older. Play fills the bar
 * and, when a task was finished, sends off a token; TurnOver then brings in the next task. Both
 * rely on the pool and indices set by OnInit.
 */
#include "events/wheel/screens/LotteryWheelTaskProp.h"

#include <algorithm>

#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/wheel/DTLotteryWheel.h"
#include "events/wheel/screens/LotteryWheelTaskCard.h"
#include "ui/flights/receivers/PunchGate.h"

FIELDS_OF(LotteryWheelTaskProp, taskPoolType, card, tokenTrans, tokenFlyItem, completedEffect)

void LotteryWheelTaskProp::OnInit() {
    auto& model = LotteryWheelModel::Instance();
    now = model.Task(taskPoolType);
    pool = model.TaskPool(taskPoolType);
    // With no task left at this index the pool is dropped, which hides the prop and makes Play
    // return nothing.
    if (pool && now.index >= pool->TaskCount()) pool = nullptr;
    GetObject().SetActive(pool != nullptr);
    if (!pool) return;

    const LotteryWheelModel::TaskState seen = model.RecordedTask(taskPoolType);
    // At most one task behind. Seen at index 2 and now at 5, it starts from task 4 with progress
    // 0, as the recorded progress belongs to another task; seen at 5, it keeps that progress.
    shownIndex = std::clamp(seen.index, now.index - 1, now.index);
    shownProgress = seen.index == shownIndex ? seen.progress : 0;
    card->GetTransform().SetScale(1);
    ShowTask(shownIndex, shownProgress);
}

void LotteryWheelTaskProp::ShowTask(int index, int progress) {
    card->Show(pool->taskPoolType, progress, pool->Requirement(index));
    tokenTrans->SetScale(1);
    tokenFlyItem->GetObject().SetActive(false);
    HideEffect(completedEffect.Get());
}

std::optional<Sequence> LotteryWheelTaskProp::Play(Vector2 counter, Action<> onTokenHit) {
    if (!pool || (!DeliversToken() && shownProgress == now.progress)) return std::nullopt;
    Sequence show(*this);
    if (!DeliversToken()) return show.Append(card->Fill(shownProgress, now.progress));

    // The bar fills to the shown task's own requirement, not to the new task's progress. The token
    // lands, and onTokenHit runs, 2.25 s after the start.
    show.Append(card->Fill(shownProgress, pool->Requirement(shownIndex)))
        .Wait(0.5f)
        .Append(card->Complete(0.4f, 0.2f));
    AppendTokenFlight(show, counter);
    return show.Call(std::move(onTokenHit)).Wait(0.2f);
}

Sequence LotteryWheelTaskProp::TurnOver() {
    return Sequence(*this)
        .Append(Motion::Scale(*card, 0.2f, 0.2f))
        .Call(On(this,
                 [this] {
                     ShowTask(now.index, now.progress);
                     // ShowTask has just reset tokenTrans to full size, so the zero scales must
                     // come after it for both to pop in.
                     card->GetTransform().SetScale(0);
                     tokenTrans->SetScale(0);
                 }))
        .Wait(0.1f)
        .Append(Motion::Scale(*card, 1, 0.2f).Ease(Ease::OutBack))
        .Join(Motion::Scale(*tokenTrans, 1, 0.2f).Ease(Ease::OutBack));
}

// The resting token shrinks away, and tokenFlyItem starts small from the same spot and flies in
// its stead. Its position is read inside the call, at take-off, not when the sequence is built.
void LotteryWheelTaskProp::AppendTokenFlight(Sequence& show, Vector2 counter) {
    show.Call(On(this, [this] { PlayEffect(completedEffect.Get()); }))
        .Append(Motion::Scale(*tokenTrans, 0, 0.15f).Ease(Ease::InBack))
        .Call(On(this,
                 [this] {
                     tokenFlyItem->GetObject().SetActive(true);
                     tokenFlyItem->SetPosition(tokenTrans->GetPosition());
                     tokenFlyItem->SetScale(0.2f);
                 }))
        .Append(Motion::Scale(*tokenFlyItem, 1, 0.2f))
        .Append(Motion::Move(*tokenFlyItem, counter, 0.3f).Ease(Ease::InCubic))
        .Call(On(this, [this] { tokenFlyItem->GetObject().SetActive(false); }));
}
