/*
 * Runs a count of idle seconds in EachFrame and, each time it reaches the interval, asks the
 * derived class for a hint through CheckWeakHint. The derived class hands its candidates to
 * ShowFirst, which puts the finger on the first that applies. Input, an animation, a blocked board
 * or a reward panel ends the hint and clears the count, so the pause has to pass again in full.
 */
#include "guide/hints/ActivityWeakHintManager.h"

#include "engine/frame/Clock.h"
#include "engine/scene/Collider.h"
#include "framework/util/InputExtension.h"
#include "merge/board/ChessBoard.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "ui/fronts/RewardFront.h"

FIELDS_OF(ActivityWeakHintManager, weakHintFinger, Check_Weak_Hint_Interval)

namespace {
// A board without a border or a collider counts as open.
bool IsBoardBlocked() {
    const SquareBoarderArea* border = GameManager::Merge->GetBoarderArea();
    const Collider* collider = border ? border->GetObject().Find<Collider>() : nullptr;
    return collider && !collider->IsEnabled();
}
}  // namespace

ActivityWeakHintManager::IdleHint::IdleHint(const PropLogic* prop, bool needsRoom)
    : target(prop && prop->GetProp() ? &prop->GetProp()->GetTransform() : nullptr),
      needsRoom(needsRoom) {}

void ActivityWeakHintManager::EachFrame() {
    // Here, as during a tutorial step, the finger goes but the count keeps its value.
    if (GameManager::PlayerData->GetIsHintDisabled()) return EndWeakHint();
    if (InputExtension::AnyInput()) StartOver();
    if (IsAnimating()) {
        // The board's own merge hint has a separate timer, which is held back as well.
        if (PropsManager::Instance) PropsManager::Instance->ResetShowMergeHintTimer();
        StartOver();
    }
    if (IsBoardBlocked() || RewardFront::Get().IsPanelShown()) return StartOver();
    if (TutorialFront::Get().HasCurrentStep()) return EndWeakHint();
    if (TutorialIsOn() || !PropsManager::Instance) return;

    accumulatedIdleTime += Clock::Delta();
    if (accumulatedIdleTime < Check_Weak_Hint_Interval) return;
    // Keeps the surplus: with an interval of 1.5, a count of 1.52 goes on from 0.02.
    accumulatedIdleTime -= Check_Weak_Hint_Interval;
    CheckWeakHint();
}

void ActivityWeakHintManager::WhenDisabled() {
    accumulatedIdleTime = 0;
    if (weakHintFinger) weakHintFinger->HideFinger();
}

void ActivityWeakHintManager::StartOver() {
    accumulatedIdleTime = 0;
    EndWeakHint();
}

void ActivityWeakHintManager::EndWeakHint() {
    weakHintFinger->HideFinger();
}

bool ActivityWeakHintManager::ShowFirst(std::initializer_list<IdleHint> hints,
                                        bool doubleClickAnim) {
    // Looked up once, so all rows are judged by the same state of the board.
    const bool hasRoom = GameManager::Merge->GetRandomEmptySquare(true) != nullptr;
    for (const IdleHint& hint : hints) {
        if (!hint.target || (hint.needsRoom && !hasRoom)) continue;
        if (!IsWeakHintShown()) weakHintFinger->ShowFinger(doubleClickAnim, *hint.target);
        return true;
    }
    return false;
}

bool ActivityWeakHintManager::HasMergeHint() {
    PropsManager& input = *PropsManager::Instance;
    // Needs a PropsManager, which EachFrame has made sure of before it calls CheckWeakHint.
    input.WeakHint_FindOutShowMergeHintProps(false, false, false);
    return !input.GetShowMergeHintProps().empty();
}
