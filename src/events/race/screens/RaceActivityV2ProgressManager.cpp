/*
 * Announces ranks with a sliding banner, one at a time. ShowProp queues a rank and starts the
 * banner if it rests; each finished slide calls CheckPending, which takes the next rank or hides
 * the banner.
 */
#include "events/race/screens/RaceActivityV2ProgressManager.h"

#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

FIELDS_OF(RaceActivityV2ProgressManager, prop, startTransRef, endTransRef, captions)

void RaceActivityV2ProgressManager::ShowProp(int rank) {
    pendingValueQueue.push_back(rank);
    if (!inAnim) CheckPending();
}

void RaceActivityV2ProgressManager::Stop() {
    // The running slide is killed first, and the check on the emptied queue then hides the banner
    // and clears inAnim.
    Motion::Kill(*this);
    pendingValueQueue.clear();
    CheckPending();
}

void RaceActivityV2ProgressManager::CheckPending() {
    // Set before the rank is taken out, so it stays true during the last slide, when the queue is
    // already empty.
    inAnim = !pendingValueQueue.empty();
    prop->GetObject().SetActive(inAnim);
    if (!inAnim) return;
    for (int i = 0; i < std::ssize(captions); ++i)
        captions[i]->SetActive(i + 1 == pendingValueQueue.front());
    pendingValueQueue.pop_front();

    const Vector2 hidden = startTransRef->GetLocalPosition();
    prop->SetLocalPosition(hidden);
    Sequence(*this)
        .Append(Motion::MoveLocal(*prop, endTransRef->GetLocalPosition(), 0.5f).Ease(Ease::OutBack))
        .Wait(0.5f)
        .Append(Motion::MoveLocal(*prop, hidden, 0.2f))
        .OnComplete(On(this, &RaceActivityV2ProgressManager::CheckPending));
}
