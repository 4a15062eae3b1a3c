// How the player made of chance taps, drags and presses buttons.
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "tests/merge/chance/ChancePlayer.h"

namespace {
// Buttons that get nobody anywhere, and are pressed less often.
constexpr std::string_view StepsBack[] = {"closeButton", "cancelButton", "takeOutButton",
                                          "quitButton"};

// In reach means that the middle of the widget is on the screen and that the first graphic hit
// there lies beneath the widget in the scene. A button covered by something else fails, because
// the cover is hit first.
bool CanBeReached(const Component& widget) {
    const Transform& place = widget.GetTransform();
    const Vector2 point = Screen::FromWorld(place.ToWorld(place.GetRect().Center()));
    const Vector2Int size = Screen::Pixels();
    if (point.x < 0 || point.y < 0 || point.x > size.x || point.y > size.y) return false;
    const std::vector<Graphic*> hit = Scene::GraphicsAt(point);
    return !hit.empty() && widget.GetObject().IsAbove(hit.front()->GetObject());
}
}  // namespace

void ChancePlayer::Tap(Vector2 point) {
    game.Press(point);
    game.Release();
}

// Now and then something happens while the finger is down.
void ChancePlayer::Drag(Vector2 from, Vector2 to) {
    game.Press(from);
    game.Move(Between(from, to, 0.5f));
    // Of forty throws, one goes back, one sleeps, two wait a second and the other thirty-six do
    // nothing. The finger is down and halfway here, and the drag is then carried to its end
    // whatever happened.
    switch (dice.Below(40)) {
        case 0:
            Note("(back)");
            Back();
            break;
        case 1:
            Note("(sleep)");
            Sleep();
            break;
        case 2:
        case 3:
            Note("(hesitates)");
            game.Pass(1);
    }
    game.Move(to);
    game.Release();
}

// False means there was nothing to tap, so MakeMove draws another move. The point is worked out
// once, so later taps land on the same spot even if the first one changed what is there.
bool ChancePlayer::Tap(const PropList& candidates, int times) {
    if (candidates.empty()) return false;
    const Ref<PropLogic> prop = dice.AnyOf(candidates);
    const Square& square = *prop->GetSquare();
    Note(Format("{0} at {1}{2} x{3}", prop->propId, square.row, square.col, times));
    const Vector2 point = GameRun::PointOf(square.GetObject());
    while (times-- > 0) Tap(point);
    return true;
}

bool ChancePlayer::Drag(const PropList& candidates,
                        const std::function<bool(PropLogic&, PropLogic&)>& fits) {
    // Each fitting pair is one lot: three equal loose props give six pairs, and a prop with many
    // partners is held more often.
    std::vector<std::pair<PropLogic*, PropLogic*>> pairs;
    for (auto& held : candidates) {
        for (const Square* square : GameManager::Merge->GetSquares().All()) {
            PropLogic* target = square->GetFilledProp();
            if (target && !target->IsLevelRestricted() && held != target && fits(*held, *target))
                pairs.emplace_back(held.Get(), target);
        }
    }
    if (pairs.empty()) return false;
    const auto [held, target] = dice.AnyOf(pairs);
    const Square &from = *held->GetSquare(), &to = *target->GetSquare();
    Note(Format("{0} at {1}{2} onto {3} at {4}{5}", held->propId, from.row, from.col,
                target->propId, to.row, to.col));
    Drag(GameRun::PointOf(from.GetObject()), GameRun::PointOf(to.GetObject()));
    return true;
}

// Draws buttons without putting them back until one can be pressed. A step back is passed over two
// times in three, so the answer may be false even with a button in reach.
bool ChancePlayer::PressButtonIn(const SceneObject& area) {
    std::vector<Selectable*> buttons = area.FindAllBeneath<Selectable>();
    while (!buttons.empty()) {
        Selectable* button = dice.AnyOf(buttons);
        std::erase(buttons, button);
        if (!CanBeReached(*button)) continue;
        if (std::ranges::count(StepsBack, button->GetName()) > 0 && !dice.OneIn(3)) continue;
        const int times = dice.OneIn(5) ? 2 : 1;
        Note(Format("{0} x{1}", button->GetName(), times));
        const Vector2 point = GameRun::PointOf(button->GetObject());
        for (int i = 0; i < times; ++i) Tap(point);
        return true;
    }
    return false;
}

// What is out of sight is scrolled to first.
bool ChancePlayer::PressInOrderBar(const SceneObject& area) {
    if (PressButtonIn(area)) return true;
    Note("scrolls");
    const Vector2 place = GameRun::PointOf(area);
    // The finger travels as far as the area is from the middle, but at most 400. With the middle
    // at 540, an area at 700 is pulled 160 to the left and one at 1300 only 400.
    const float middle = Screen::Size().x / 2, way = std::clamp(middle - place.x, -400.f, 400.f);
    Drag({middle, place.y}, {middle + way, place.y});
    return true;
}

Vector2 ChancePlayer::AnyPoint() {
    // Drawn in two statements because the order in which arguments are evaluated is not fixed, and
    // a seed should give the same point again.
    const int x = dice.Below(static_cast<int>(Screen::Size().x));
    const int y = dice.Below(static_cast<int>(Screen::Size().y));
    Note(Format("{0}/{1}", x, y));
    return Vector2(x, y);
}
