/*
 * Holds one wait at a time: Begin shows the spinner, OnUpdate looks in each frame for the answer
 * or the end of the patience, and the stored action then runs once. An empty action means that
 * nothing is awaited.
 */
#include "events/teamrank/screens/DatabaseWait.h"

#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/teamrank/WC26RankModel.h"
#include "ui/UIExtension.h"

FIELDS_OF(DatabaseWait, idleLabel, refreshingObj)

void DatabaseWait::Begin(Until until, Action<> action) {
    constexpr float patience = 5;
    goal = until;
    ended = std::move(action);
    secondsLeft = patience;
    idleLabel->SetActive(false);
    refreshingObj->GetObject().SetActive(true);
    Motion::Rotate(*refreshingObj, -720, 2, Turn::Full).Ease(Ease::Linear).Loops(10);
}

void DatabaseWait::OnUpdate(float realElapseSeconds) {
    if (!ended) return;
    secondsLeft -= realElapseSeconds;
    if (!IsAnswered()) {
        if (secondsLeft > 0) return;
        OnTimeOut();
    }
    // Copied first because Reset empties it, and called last so that it can begin a new wait
    // without Reset wiping that one.
    const Action<> next = ended;
    Reset();
    next();
}

void DatabaseWait::Reset() {
    ended = {};
    Motion::Kill(*refreshingObj);
    refreshingObj->SetRotation(0);
    refreshingObj->GetObject().SetActive(false);
    idleLabel->SetActive(true);
}

void DatabaseWait::ShowNetworkHint() const {
    UIExtension::ShowWeakHint("WeakHint.NetworkInaccessible", GetTransform().GetPosition());
}

bool DatabaseWait::IsAnswered() const {
    const WC26RankModel& model = WC26RankModel::Instance();
    if (goal == Until::TeamIsHeld) return model.HasTeam();
    // A count of 0 is not enough: the answers reach the model's data only with the delayed flush.
    return model.LoadingCount() == 0 && !model.IsWaitingForFlush();
}

// A reply that is lost would hold back every later pass, so each second time-out gives up on it.
void DatabaseWait::OnTimeOut() {
    ShowNetworkHint();
    if (goal == Until::PassIsIn && ++timeOuts % 2 == 0)
        WC26RankModel::Instance().ResetLoadingCount();
}
