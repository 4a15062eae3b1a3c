/*
 * Plays an event's board in rounds of one move: PlayUntil asks Move for a touch, and Changes makes
 * it, waits for the screen to rest and compares the text of State before and after. That
 * comparison decides whether a move counts, so a touch whose effect is not in the text is taken as
 * vain. Ids of props and covers that did not react go into inVain, which tapping and merging skip
 * until PlayUntil clears it. Lessons of the tutorial take precedence over free play, and supply is
 * called only after a round without a move.
 */
#include "tests/harness/EventBoardPlayer.h"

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
#include "tests/harness/Pupil.h"
#include "tests/harness/Screens.h"
#include "ui/GameUIComponent.h"

namespace {
using enum PropType;

constexpr double LongFrame = 0.1;
// Idle rounds count as moves too, and after 21 of them in a row the play is given up.
constexpr int MostMoves = 6000, MostIdleMoves = 20;

// Changes with everything that a move or a tutorial step can do.
std::string State() {
    return MergeComponent::SavePropLogicOnTargetSquareToString(GameManager::Merge->GetSquares(),
                                                               false) +
           std::to_string(static_cast<int>(TutorialFront::Get().CurrentStep()));
}

Vector2 PointOf(const PropLogic& prop) {
    return GameRun::PointOf(prop.GetSquare()->GetObject());
}

bool HasRoom() {
    return GameManager::Merge->GetRandomEmptySquare() != nullptr;
}

// A covered prop is refused before anything else, and a bubble is accepted whatever it holds.
bool IsWorthATap(const PropLogic& prop, bool evenIfUnfinished) {
    if (prop.attachmentId > 0) return false;
    if (prop.isSmallBoardBubble) return true;
    const PropType type = prop.propData->propType;
    // Coins and the like are worth more as room than merged.
    if (type == CollectaleProp_9 || type == Convertable_33)
        return prop.isMaxLevel || evenIfUnfinished || prop.propData->Atlas.empty();
    return type == Key_29 || type == MultiUseKey_36 || type == Clover_31 ||
           type == CakeBoardDog_35 || (!prop.notYetGetRewardList.empty() && HasRoom());
}
}  // namespace

EventBoardPlayer::EventBoardPlayer(Visitor& visitor, EventBoard board)
    : visitor(visitor), game(visitor.game), board(std::move(board)) {
    // try_emplace leaves an answer alone that the caller has already chosen.
    visitor.answers.try_emplace("ActivityPreCollectConfirmMenu", "confirmCollectButton");
}

void EventBoardPlayer::Hurry(double seconds) {
    // Adding up 0.1 falls just short of 1 after ten steps, so Hurry(1) runs eleven frames, while
    // Hurry(0.5) runs five.
    for (double passed = 0; passed < seconds; passed += LongFrame) game.Frame(LongFrame);
}

void EventBoardPlayer::Enter() {
    // Four failed tries do not throw here; WaitForRest does, if the screen still cannot be
    // reached.
    for (int tries = 0; tries < 4 && !Visitor::FindShown(board.screen); ++tries) {
        visitor.GoToBoard();
        visitor.Tap(board.door);
        Hurry(1);
        if (!Visitor::FindShown(board.screen)) visitor.Tap("goButton");  // of its announcement
        Hurry(1);
        if (Visitor::FindShown("MergeStoryPanel")) visitor.SettleUntil(board.screen);
    }
    WaitForRest();
}

void EventBoardPlayer::WaitForRest() {
    // Rest means two quiet frames in a row, as a mask, a moving prop or a cover sets quiet back to
    // 0. At 0.1 seconds each, the limit of 600 frames is about a minute.
    for (int quiet = 0, frames = 0; quiet < 2; ++frames) {
        game.Frame(LongFrame);
        const auto* screen = dynamic_cast<EventBoardScreen*>(Visitor::FindShown(board.screen));
        if (!screen) {
            if (!visitor.SettleUntil(board.screen))
                throw std::runtime_error(board.screen + " is not open");
            continue;
        }
        if (frames > 600)
            throw std::runtime_error(board.screen + " does not come to rest: " +
                                     GameManager::UI->PrintGlobalMaskState());
        const bool isMoving = Screens::IsMasked() || !GameManager::Merge->CheckAllPropStatic();
        quiet = isMoving || screen->IsCovered() ? 0 : quiet + 1;
        // Under a mask nothing is answered yet; the loop only lets time pass.
        if (Screens::IsMasked() || !screen->IsCovered()) continue;
        if (Visitor::TopForm() == screen && screen->TutorialIsOn()) {
            game.Back();
        } else {
            visitor.SettleUntil(board.screen);
        }
    }
}

void EventBoardPlayer::PlayUntil(const std::function<bool()>& isDone) {
    // Checked before Enter, so a goal already reached costs no touch.
    if (isDone()) return;
    Enter();
    for (int moves = 0, idle = 0; !isDone(); ++moves) {
        if (moves > MostMoves || idle > MostIdleMoves)
            throw std::runtime_error(
                Format("stuck on {0}, at the tutorial step {1}:\n{2}", board.screen,
                       static_cast<int>(TutorialFront::Get().CurrentStep()), MainBoard::Picture()));
        // What was in vain may work once the board has changed, so after 40 rounds everything gets
        // another chance.
        if (moves % 40 == 0) inVain.clear();
        if (Move()) {
            idle = 0;
            continue;
        }
        // The board may also be about to clear itself.
        ++idle;
        inVain.clear();
        // An idle round calls for no supply during a lesson or while a drop button is shown, even
        // if a full board keeps that button from being used.
        if (!Pupil::IsTaught() && !FindDropButton()) supply();
        Hurry(0.5);
        WaitForRest();
    }
}

bool EventBoardPlayer::Move() {
    if (Pupil::IsTaught())
        return Changes([this] {
            if (Pupil::WaitForLesson(game)) Pupil::Follow(game);
        });
    // The first success ends the move. Unfinished coins are given up last, and only when the board
    // is full.
    return TapSomething(false) || MergeSomething() || DropSomething() || Dig() ||
           (!HasRoom() && TapSomething(true));
}

bool EventBoardPlayer::Changes(const std::function<void()>& touch) {
    const std::string before = State();
    touch();
    WaitForRest();
    return State() != before;
}

bool EventBoardPlayer::TapSomething(bool evenIfUnfinished) {
    for (const PropLogic* prop : LiveBoard::Props()) {
        const int id = prop->propId;
        if (!IsWorthATap(*prop, evenIfUnfinished) || inVain.contains(id)) continue;
        // The first tap may only select it.
        const auto tap = [this, point = PointOf(*prop)] { game.Tap(point); };
        if (Changes(tap) || Changes(tap)) return true;
        // From now on this skips all props of the same id. The search starts afresh because frames
        // have passed and the listed pointers may no longer hold; each call adds an id, which ends
        // the recursion.
        inVain.insert(id);
        return TapSomething(evenIfUnfinished);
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
                onto->propData->propType == Mineral_27 || (onto->attachmentId > 0) != ontoWeb ||
                inVain.contains(onto->attachmentId) || !mayMerge(onto->propId))
                continue;
            // The dragged prop must be free, while the target may be webbed: with one 301012 under
            // a web and another free, the free one goes onto the web.
            const PropLogic* twin = LiveBoard::FindFree([onto](const PropLogic& other) {
                return &other != onto && other.propId == onto->propId;
            });
            if (!twin) continue;
            // Read before the drag, which may do away with the prop.
            const int cover = onto->attachmentId;
            if (Changes([&] { game.Drag(PointOf(*twin), PointOf(*onto), 0.05); })) return true;
            // Only a cover is remembered, which rules out other targets under the same attachment
            // id. A free pair that fails is passed over and tried again in the next round.
            if (cover > 0) inVain.insert(cover);
        }
    }
    return false;
}

// Needs the board's screen to be open, which WaitForRest sees to. An active bubbleButton wins over
// an itemButton.
const Button* EventBoardPlayer::FindDropButton() const {
    const UIForm* screen = Visitor::FindShown(board.screen);
    for (const char* name : {"bubbleButton", "itemButton"})
        for (const Button* button : screen->GetObject().FindAllBeneath<Button>())
            if (button->IsActive() && button->GetObject().GetName() == name) return button;
    return nullptr;
}

bool EventBoardPlayer::DropSomething() {
    const Button* button = HasRoom() ? FindDropButton() : nullptr;
    return button && Changes([&] { game.TapOn(button->GetObject()); });
}

bool EventBoardPlayer::Dig() {
    if (!mayDig() || !HasRoom()) return false;
    const PropLogic* stone = LiveBoard::FindFree(
        [](const PropLogic& prop) { return prop.propData->propType == Mineral_27; });
    return stone && Changes([&] { game.Tap(PointOf(*stone)); });
}

// Lets 0.2 seconds pass instead of calling WaitForRest, which would answer popups. The point is
// read first, since the prop may be gone after the tap.
void EventBoardPlayer::Tap(const PropLogic& prop) {
    const Vector2 point = PointOf(prop);
    const std::string before = State();
    game.Tap(point);
    game.Pass(0.2);
    if (State() == before) game.Tap(point);  // the first one only selected it
}
