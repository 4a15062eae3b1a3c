#include "tests/harness/EventBoardPlayer.h"

#include <functional>
#include <stdexcept>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "events/kit/board/EventBoardScreen.h"
#include "events/kit/board/LiveBoard.h"
#include "framework/core/GameManager.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/Square.h"
#include "merge/props/PropLogic.h"
#include "player/fronts/TutorialFront.h"
#include "tables/PropType.h"
#include "tables/props/DTMergePropData.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Screens.h"
#include "tests/harness/Visitor.h"
#include "ui/GameUIComponent.h"

namespace {
constexpr double LongFrame = 0.1;
constexpr int MostMoves = 6000;

// Changes with everything that a move or a tutorial step can do.
std::string State() {
    return MergeComponent::SavePropLogicOnTargetSquareToString(GameManager::Merge->GetSquares(),
                                                               false) +
           std::to_string(static_cast<int>(TutorialFront::Get().CurrentStep()));
}

Vector2 PointOf(const PropLogic& prop) {
    return GameRun::PointOf(prop.GetSquare()->GetObject());
}

bool IsWorthATap(const PropLogic& prop, bool evenIfUnfinished) {
    using enum PropType;
    const PropType type = prop.propData->propType;
    if (prop.attachmentId > 0) return false;
    if (type == CollectaleProp_9 || type == Convertable_33)
        return prop.isMaxLevel || evenIfUnfinished;
    return prop.isSmallBoardBubble || !prop.notYetGetRewardList.empty() || type == Key_29 ||
           type == MultiUseKey_36 || type == Clover_31 || type == CakeBoardDog_35;
}
}  // namespace

void EventBoardPlayer::Hurry(double seconds) {
    for (double passed = 0; passed < seconds; passed += LongFrame) game.Frame(LongFrame);
}

void EventBoardPlayer::Enter() {
    for (int tries = 0; tries < 4 && !Visitor::FindShown(event.board); ++tries) {
        visitor.GoToBoard();
        visitor.Tap(event.door);
        Hurry(1);
        if (!Visitor::FindShown(event.board)) visitor.Tap(event.goButton);
        Hurry(1);
    }
    WaitForRest();
}

void EventBoardPlayer::WaitForRest() {
    for (int quiet = 0, frames = 0; quiet < 2; ++frames) {
        game.Frame(LongFrame);
        const auto* board = dynamic_cast<EventBoardScreen*>(Visitor::FindShown(event.board));
        if (!board) throw std::runtime_error(event.board + " is not open");
        if (frames > 600)
            throw std::runtime_error(
                event.board + " does not come to rest: " + GameManager::UI->PrintGlobalMaskState());
        const bool isMoving = Screens::IsMasked() || !GameManager::Merge->CheckAllPropStatic();
        quiet = isMoving || board->IsCovered() ? 0 : quiet + 1;
        if (Screens::IsMasked() || !board->IsCovered()) continue;
        if (Visitor::TopForm() == board && board->TutorialIsOn()) {
            game.Back();
        } else {
            visitor.SettleUntil(event.board);
        }
    }
}

bool EventBoardPlayer::Changes(const std::function<void()>& move) {
    const std::string before = State();
    move();
    WaitForRest();
    return State() != before;
}

bool EventBoardPlayer::TapSomething(bool evenIfUnfinished) {
    for (const PropLogic* prop : LiveBoard::Props()) {
        const int id = prop->propId;
        if (!IsWorthATap(*prop, evenIfUnfinished) || inVain.contains(id)) continue;
        // The first tap may only select it.
        const auto tap = [this, point = PointOf(*prop)] { game.Tap(point); };
        if (!Changes(tap) && !Changes(tap)) inVain.insert(id);
        return true;
    }
    return false;
}

// Onto webs first, which makes room.
bool EventBoardPlayer::MergeSomething() {
    const PropList props = GameManager::Merge->GetAllProps();
    for (const bool ontoWeb : {true, false}) {
        for (const Ref<PropLogic>& each : props) {
            const PropLogic* onto = each.Get();
            if (!onto || onto->isMaxLevel || onto->isSmallBoardBubble || onto->IsPetrified() ||
                (onto->attachmentId > 0) != ontoWeb)
                continue;
            const PropLogic* twin = LiveBoard::FindFree([onto](const PropLogic& other) {
                return &other != onto && other.propId == onto->propId;
            });
            // A tutorial step takes only the pair that it points at.
            if (twin && Changes([&] { game.Drag(PointOf(*twin), PointOf(*onto), 0.05); }))
                return true;
        }
    }
    return false;
}

bool EventBoardPlayer::DropSomething() {
    if (GameManager::Merge->GetEmptySquareNum() == 0) return false;
    for (const std::string& name : event.dropButtons)
        for (const Button* button :
             Visitor::FindShown(event.board)->GetObject().FindAllBeneath<Button>())
            if (button->IsActive() && button->GetObject().GetName() == name)
                return Changes([&] { game.TapOn(button->GetObject()); });
    event.refill();
    return true;
}

void EventBoardPlayer::PlayUntil(const std::function<bool()>& isDone) {
    if (isDone()) return;
    Enter();
    for (int moves = 0, idle = 0; !isDone(); ++moves) {
        if (moves > MostMoves || idle > 20)
            throw std::runtime_error("stuck on " + event.board + ":\n" + MainBoard::Picture());
        if (moves % 40 == 0) inVain.clear();
        if (TapSomething(false) || MergeSomething() || DropSomething() || TapSomething(true)) {
            idle = 0;
            continue;
        }
        // The board may be about to clear itself, or a tutorial step waits for a tap.
        ++idle;
        inVain.clear();
        if (TutorialFront::Get().HasCurrentStep()) game.Tap({20, 20});
        Hurry(0.5);
        WaitForRest();
    }
}
