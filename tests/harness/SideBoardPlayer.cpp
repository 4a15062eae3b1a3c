/*
 * Drives a side board by touch until the caller's condition holds. PlayUntil waits for the board,
 * tests the condition, then follows the tutorial or makes one move, and compares the board's text
 * before and after to notice a standstill. Move tries its kinds of move in a fixed order and stops
 * at the first that succeeds, so props are looked up afresh for each move and not kept from an
 * earlier one.
 */
#include "tests/harness/SideBoardPlayer.h"

#include <stdexcept>

#include "engine/scene/SceneObject.h"
#include "events/kit/board/LiveBoard.h"
#include "framework/core/GameManager.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/Square.h"
#include "merge/props/PropLogic.h"
#include "merge/props/views/collecting/CollectableProp.h"
#include "player/fronts/TutorialFront.h"
#include "player/rewards/RewardManager.h"
#include "tables/props/DTMergePropData.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Pupil.h"
#include "ui/buttons/DelayButton.h"

namespace {
// The first limits the whole run, the second the rounds in a row that leave the board's text
// unchanged.
constexpr int MostMoves = 6000, MostIdleMoves = 30;
constexpr int FirstWeb = 2000;

bool Is(const PropLogic& prop, PropType type) {
    return prop.propData && prop.propData->propType == type;
}

bool HasNextLevel(const PropLogic& prop) {
    return prop.propData && !Is(prop, PropType::Mineral_27) &&
           GameManager::Merge->GetNextRankPropID(prop.propId) > 0;
}

Vector2 PointOf(const PropLogic& prop) {
    return GameRun::PointOf(prop.GetSquare()->GetObject());
}

bool HasRoom() {
    return GameManager::Merge->GetRandomEmptySquare() != nullptr;
}
}  // namespace

void SideBoardPlayer::PlayUntil(const std::function<bool()>& isDone,
                                const std::function<void()>& supply) {
    int idleMoves = 0;
    for (int moves = 0; moves < MostMoves && idleMoves < MostIdleMoves; ++moves) {
        WaitForBoard();
        // Tested only after WaitForBoard, so the condition is not judged while a popup or reward
        // covers the board.
        if (isDone()) return;
        const std::string before = MainBoard::Text();
        if (Pupil::IsTaught()) {
            // While a lesson is on, no free move is made and supply is not called; a round in
            // which the lesson is not ready still counts as idle if the board stays the same.
            if (Pupil::WaitForLesson(visitor.game)) Pupil::Follow(visitor.game);
        } else if (!Move()) {
            supply();
        }
        visitor.game.Pass(0.5);
        idleMoves = MainBoard::Text() == before ? idleMoves + 1 : 0;
    }
    throw std::runtime_error(Format("the board is stuck, at the tutorial step {0}: {1}",
                                    static_cast<int>(TutorialFront::Get().CurrentStep()),
                                    MainBoard::Text()));
}

void SideBoardPlayer::WaitForBoard() {
    visitor.WaitForTouch();
    const UIForm* board = Visitor::FindShown(boardForm);
    if (board && Visitor::TopForm() == board && !RewardManager::Instance().IsBusy()) return;
    if (!visitor.SettleUntil(boardForm)) throw std::runtime_error(boardForm + " is not shown");
}

bool SideBoardPlayer::Move() {
    // The order matters: collectables that could still be merged are taken last, and only when the
    // board is full and nothing else worked.
    return TakeSomething(false) || MergeAPair() || Drop() || Dig() ||
           (!HasRoom() && TakeSomething(true));
}

// A twin in a web comes first.
bool SideBoardPlayer::MergeAPair() {
    for (const bool inWeb : {true, false}) {
        for (const PropLogic* target : LiveBoard::Props()) {
            // The first pass takes attachment ids from 2000 up, the second only 0, so a prop with
            // an id between them is no target.
            if (inWeb ? target->attachmentId < FirstWeb : target->attachmentId != 0) continue;
            // A chest with no rewards waiting is a target for a free key whose data names it. It
            // needs no next level and mayMerge is not asked.
            const bool isChest =
                Is(*target, PropType::LockedChest_28) && target->notYetGetRewardList.empty();
            if (!isChest && (!HasNextLevel(*target) || !mayMerge(target->propId))) continue;
            const PropLogic* moved = LiveBoard::FindFree([&](const PropLogic& each) {
                if (isChest)
                    return Is(each, PropType::Key_29) && each.propData->Names(target->propId);
                return &each != target && each.propId == target->propId;
            });
            if (!moved) continue;
            visitor.game.Drag(PointOf(*moved), PointOf(*target));
            return true;
        }
    }
    return false;
}

bool SideBoardPlayer::TakeSomething(bool alsoMergeable) {
    const PropLogic* prop = LiveBoard::FindFree([&](const PropLogic& each) {
        if (each.isSmallBoardBubble) return true;
        if (Is(each, PropType::CollectaleProp_9))
            return alsoMergeable || !HasNextLevel(each) || each.propData->Atlas.empty();
        return !each.notYetGetRewardList.empty() && HasRoom();
    });
    if (!prop) return false;
    // Asked before the tap, because the tap may take the prop off the board.
    const bool mayAsk = CollectableProp::IsPreCollectSeries(prop);
    Tap(*prop);
    if (mayAsk) {
        visitor.game.Pass(1);
        if (Visitor::FindShown("ActivityPreCollectConfirmMenu"))
            visitor.Tap("confirmCollectButton");
    }
    return true;
}

bool SideBoardPlayer::Dig() {
    const PropLogic* stone =
        LiveBoard::FindFree([](const PropLogic& each) { return Is(each, PropType::Mineral_27); });
    // Needs an empty square as well as the caller's leave, which is refused by default.
    if (!stone || !mayDig() || !HasRoom()) return false;
    Tap(*stone);
    return true;
}

bool SideBoardPlayer::Drop() {
    // The first active button of that name decides; on a full board it is not tapped.
    for (const auto* button : Visitor::TopForm()->GetObject().FindAllBeneath<DelayButton>())
        if (button->GetObject().GetName() == "bubbleButton" && button->IsActive())
            return HasRoom() && visitor.Tap(*button);
    return false;
}

// The first tap may only select it.
void SideBoardPlayer::Tap(const PropLogic& prop) {
    // The point is kept for both taps, since the prop may be gone after the first. A second tap
    // follows only if the board's text has not changed, and a stone gets one tap in either case.
    const Vector2 point = PointOf(prop);
    const bool isStone = Is(prop, PropType::Mineral_27);
    const std::string before = MainBoard::Text();
    visitor.game.Tap(point);
    visitor.game.Pass(0.2);
    if (isStone || MainBoard::Text() != before) return;
    visitor.game.Tap(point);
}
