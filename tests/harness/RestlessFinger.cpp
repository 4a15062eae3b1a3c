/*
 * Feeds random input from a second finger into the game, driven by a hook that runs after a frame.
 * AfterFrame first carries on a touch that is down, then counts the pause, then ends a running ad
 * or lets Begin draw a new move. The choices come from one seeded generator, so the same seed and
 * the same course of the game give the same moves. Note keeps the latest of them for LastMoves.
 */
#include "tests/harness/RestlessFinger.h"

#include "engine/base/Format.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Selectable.h"
#include "tests/harness/ScriptedServices.h"
#include "tests/harness/Visitor.h"

namespace {
constexpr int Finger = 1;  // the player's own is 0
constexpr std::size_t RememberedMoves = 12;

std::vector<Selectable*> ReachableButtons() {
    std::vector<Selectable*> buttons = Scene::Root().FindAllBeneath<Selectable>();
    std::erase_if(buttons, [](const Selectable* each) {
        return !each->IsActive() || !Visitor::CanBeTouched(each->GetObject());
    });
    return buttons;
}
}  // namespace

// The hook holds this object's address and the watcher found before it, so stacked watchers must
// be destroyed in the reverse order of their making.
RestlessFinger::RestlessFinger(GameRun& game, std::uint64_t seed)
    : game(game), formerWatcher(game.afterFrame), numbers(seed) {
    game.afterFrame = [this] {
        if (formerWatcher) formerWatcher();
        AfterFrame();
    };
}

RestlessFinger::~RestlessFinger() {
    game.afterFrame = formerWatcher;
}

void RestlessFinger::AfterFrame() {
    if (!GameRun::IsOnMap()) return;
    if (isDown) {
        at = at + step;
        if (--framesDown > 0) return Input::FeedMove(Finger, at);
        return Lift();
    }
    // The pause is not counted while isAwake is off or a touch is down. A wait of 20 lets 19
    // counted frames go by and acts on the twentieth.
    if (!isAwake || --framesToWait > 0) return;
    if (ScriptedAds* ads = game.GetRunningAd()) {
        framesToWait = 10;
        Note("end of the ad");
        constexpr void (ScriptedAds::*Ends[])() = {&ScriptedAds::Finish, &ScriptedAds::CloseEarly,
                                                   &ScriptedAds::FailToShow};
        return (ads->*Ends[Below(3)])();
    }
    Begin();
    // Often a few moves in a row, each in the midst of what the last one began.
    framesToWait = Below(3) == 0 ? 40 + Below(160) : 1 + Below(25);
}

void RestlessFinger::Begin() {
    constexpr double Minute = 60, Hour = 3600;
    const Vector2Int size = Screen::Pixels();
    const auto anyPoint = [&] { return Vector2(Below(size.x), Below(size.y)); };
    const int choice = Below(100);
    if (choice < 25) {
        Note("back");
        return Input::FeedBackKey();
    }
    // Of the draws 25 to 29, the odd ones sleep an hour and the even ones a minute.
    if (choice < 30) return Sleep(choice % 2 ? Hour : Minute);
    if (choice < 32) {  // until two seconds before the game's day ends
        const DateTime now = Clock::UtcNow();
        // At 10:00 UTC this gives 21598 s; at 17:00 it is -3602, and a day more makes 82798.
        const double untilEnd = now.Date().AddSeconds(16 * Hour - 2).SecondsSince(now);
        return Sleep(untilEnd > 0 ? untilEnd : untilEnd + 24 * Hour);
    }
    isDown = true;
    step = {};
    framesDown = 1 + Below(3);
    const std::vector<Selectable*> buttons = ReachableButtons();
    // Also guards Below, which divides by its count. Without a reachable button, draws from 32 to
    // 69 become taps at any point.
    if (choice < 70 && !buttons.empty()) {
        const Selectable& button = *buttons[static_cast<std::size_t>(Below(buttons.size()))];
        const Transform& place = button.GetTransform();
        at = Screen::FromWorld(place.ToWorld(place.GetRect().Center()));
        Note("tap " + button.GetName());
    } else if (choice < 80) {
        at = anyPoint();
        Note(Format("tap {0}/{1}", at.x, at.y));
    } else {
        at = anyPoint();
        framesDown = 3 + Below(40);
        // Shares the way out over the frames, so that the last addition, made just before the
        // release, lands on the second point.
        step = (anyPoint() - at) * (1.0f / static_cast<float>(framesDown));
        Note(Format("drag from {0}/{1} for {2} frames", at.x, at.y, framesDown));
    }
    Input::FeedPress(Finger, at);
}

void RestlessFinger::Lift() {
    isDown = false;
    Input::FeedRelease(Finger, at);
}

void RestlessFinger::Sleep(double seconds) {
    // A sleep that would pass the limit is dropped whole, not shortened, and leaves no note.
    if (latest && Clock::UtcNow().AddSeconds(seconds) > *latest) return;
    Note(Format("sleep {0} s", seconds));
    App::SetPaused(true);
    game.GetClock().Advance(seconds);
    App::SetPaused(false);
}

void RestlessFinger::Note(std::string what) {
    if (moves.size() == RememberedMoves) moves.pop_front();
    const UIForm* top = Visitor::TopForm();
    moves.push_back((top ? top->UIFormName : "nothing") + ": " + std::move(what));
}

std::string RestlessFinger::LastMoves() const {
    std::string text;
    for (const std::string& move : moves) text += "\n  " + move;
    return text;
}
