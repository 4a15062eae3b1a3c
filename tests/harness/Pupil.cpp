/*
 * Turns what the tutorial layer displays into one touch, and can play on until a test's condition
 * holds. Follow waits for a lesson, asks FindGesture for two points, checks that the tip box
 * covers neither, then taps or drags through GameRun. The guide and the tutorial front are read
 * afresh on each call, as nothing is kept here in between. PlayUntil takes over the game's
 * afterFrame hook while it runs.
 */
#include "tests/harness/Pupil.h"

#include <stdexcept>

#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "guide/MergeGuide.h"
#include "guide/layer/GuideFinger.h"
#include "guide/layer/MergeGuideBase.h"
#include "player/fronts/TutorialFront.h"
#include "tests/harness/EagerPlayer.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/Screens.h"

namespace {
// As GameRun counts: layout units from the top left.
Vector2 PointOf(Vector2 world) {
    // Screen points count y from the bottom, GameRun from the top: on a screen 1000 units high, y
    // 300 becomes 700.
    const Vector2 point = Screen::FromWorld(world) / Screen::PixelsPerUnit();
    return {point.x, Screen::Size().y - point.y};
}

// Some steps have no finger: of all the screen only their button is lit, and takes touches.
bool OnlyLightsButton() {
    MergeGuide& guide = MergeGuide::Instance();
    const Ref<Transform>& target = guide.GetTargets().at;
    return guide.GetRow()->finger == Guide::Finger::None && target &&
           !guide.IsOutsideHole(Screen::FromWorld(target->GetPosition()));
}

bool ShowsWhatToDo() {
    const MergeGuideBase& layer = MergeGuide::Instance().Layer();
    return !Screens::IsMasked() &&
           (layer.AwaitsTap() || layer.finger->IsShown() ||
            layer.guideArrowRoot->GetObject().IsActive() || OnlyLightsButton());
}
// The portrait and its speech bubble would hide what the player shall touch.
bool IsUnderTip(Vector2 point) {
    const GuideTipBox& tip = *MergeGuide::Instance().Layer().tipBox;
    const Vector2 pixel = Vector2(point.x, Screen::Size().y - point.y) * Screen::PixelsPerUnit();
    return tip.IsActive() &&
           (tip.textBox->ContainsScreenPoint(pixel) || tip.portrait->ContainsScreenPoint(pixel));
}
}  // namespace

std::optional<Pupil::Gesture> Pupil::FindGesture() {
    if (!IsTaught() || !ShowsWhatToDo()) return std::nullopt;
    const MergeGuideBase& layer = MergeGuide::Instance().Layer();
    if (layer.AwaitsTap()) return Gesture{Screen::Size() / 2, Screen::Size() / 2};
    const Vector2 start =
        PointOf(layer.finger->IsShown() ? layer.finger->GetStart()
                                        : MergeGuide::Instance().GetTargets().at->GetPosition());
    return Gesture{start, layer.finger->IsDragging() ? PointOf(layer.finger->GetDragEnd()) : start};
}

bool Pupil::IsTaught() {
    return TutorialFront::Get().HasCurrentStep() && !MergeGuide::Instance().Layer().IsSuspended();
}

bool Pupil::WaitForLesson(GameRun& game) {
    if (!game.Until([] { return !IsTaught() || ShowsWhatToDo(); }))
        throw std::runtime_error(Format("the step {0} shows nothing to do",
                                        EnumName(TutorialFront::Get().CurrentStep())));
    // The step may end or yield to a popup during this pause, hence the second look at both
    // conditions below.
    if (IsTaught()) game.Pass(0.7);  // what it points at may still move in
    return IsTaught() && ShowsWhatToDo();
}

bool Pupil::Follow(GameRun& game) {
    if (!IsTaught()) return false;
    // A step was running when the call began, so this is true although nothing was touched; the
    // caller should look again.
    if (!WaitForLesson(game)) return true;
    // No frame passes between the check in WaitForLesson and this call, so the gesture is there.
    const Gesture gesture = *FindGesture();
    if (!MergeGuide::Instance().Layer().AwaitsTap() &&
        (IsUnderTip(gesture.from) || IsUnderTip(gesture.to)))
        throw std::runtime_error(Format("the tip of {0} hides its target",
                                        EnumName(TutorialFront::Get().CurrentStep())));
    // A tap carries two copies of one point, so exact comparison is enough.
    if (gesture.from == gesture.to) {
        game.Tap(gesture.from);
    } else {
        game.Drag(gesture.from, gesture.to);
    }
    return true;
}

bool Pupil::PlayUntil(GameRun& game, int orderId, const std::function<bool()>& condition) {
    struct Reached {};
    // Throwing is the way out of PlayThrough from within a frame. While a touch is down the
    // condition is not asked, so the game is not left with a held finger.
    game.afterFrame = [&] {
        if (Input::TouchCount() == 0 && condition()) throw Reached{};
    };
    bool isReached = false;
    try {
        EagerPlayer player(game);
        player.GetBackToTheBoard();
        player.PlayThrough(orderId);
    } catch (const Reached&) {
        isReached = true;
    } catch (...) {
        // The hook refers to this call's condition, so it has to go before an error leaves, too.
        game.afterFrame = nullptr;
        throw;
    }
    game.afterFrame = nullptr;
    return isReached;
}
