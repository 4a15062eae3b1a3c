// A player on a short visit: walks between map and board, answers whatever comes up, and taps
// things by name. Everything is done by touch, except where a comment says otherwise. What cannot
// be done throws.
//
//   Visitor visitor(game);
//   visitor.GoToBoard();
//   visitor.ServeOrder();
//   if (visitor.Open("JungleActivityMergeBarUnit", "JungleActivityMainMenu"))
//       visitor.Tap("guideBtn");
//   visitor.Settle();
#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/base/DateTime.h"
#include "tables/items/MergeItemData.h"
#include "tests/harness/GameRun.h"
#include "ui/GameUIComponent.h"

class Visitor {
public:
    explicit Visitor(GameRun& game) : game(game) {}
    GameRun& game;

    // The button by which a form is answered: {"JungleActivityFinishMenu", "closeButton2"}. Other
    // forms get the back key, and when that does nothing, their buttons in turn.
    std::map<std::string, std::string> answers;
    // Asked before a screen is answered or closed; true when it has done something there.
    std::function<bool(UIForm&)> useScreen;
    // Told after each tap, with the name of the top form and of the object.
    std::function<void(const std::string& what)> afterTap;

    // Without touch: a new player has reached this level, and the first order of this wave (0: the
    // first orders of the game). Ends on the map.
    void BecomePlayer(int level, int wave);

    // Answers popups, reward panels and other screens until the map or the main board is at rest.
    void Settle();
    // The same, but stops when this form stands; false when it did not come.
    bool SettleUntil(const std::string& form);
    void GoToMap();
    void GoToBoard();
    // Takes the village's next steps while the coins last; ends on the map.
    void Decorate();
    // Ends the game and starts it again at that moment; popups are not answered yet.
    void ComeBackAt(DateTime moment);
    DateTime Now() const;

    // Taps the object of that name, or with a component of that class, once touches are taken; an
    // entrance or bar unit is tapped on its first button. Scrolls the order bar to it. False when
    // no such thing can be touched within two seconds.
    bool Tap(const std::string& name);
    bool Tap(const Component& widget);
    // Taps `name` unless `form` is shown already, and returns what comes before that form; false
    // when it does not come.
    bool Open(const std::string& name, const std::string& form);
    // Until nothing blocks touches.
    void WaitForTouch();

    // On the main board. Each first puts the props that it needs there, without touch.
    void ServeOrder(int orderId = 0);  // 0: the oldest; returns with the claim's popups unanswered
    bool ServeOrderAtOnce(int orderId);  // before what is due comes up; false when that was quicker
    void MergeTwo(int propId = 101581);
    void SpendEnergy(int amount);  // taps a generator; gives the energy first
    // Without touch, as a reward with the source "Test".
    void Credit(const MergeItemData& item);

    // What is on the screen and what goes on, for whoever reports a fault.
    static std::string Situation();
    // The main board is in front and takes touches, and no step, lesson or reward waits.
    static bool IsBoardAtRest();
    // The first order's card is wholly in sight; also when there is none, or the row still moves.
    static bool SeesAnOrder();
    // Whether a tap on the object's middle reaches it or one of its children.
    static bool CanBeTouched(const SceneObject& object);
    // The form that the player sees in front, and the shown one of a class whatever its skin.
    static UIForm* TopForm();
    static UIForm* FindShown(const std::string& className);
    template <class Form>
    static Form* FindShown() {
        return dynamic_cast<Form*>(FindShown(ShortTypeName<Form>()));
    }

private:
    bool AnswerScreen(int triesOnThisForm);
    bool TapObject(const SceneObject& object);
    void PutWhatIsWantedBy(int orderId);
    bool TapClaimOf(int orderId);
    void ScrollOrderBarTo(const SceneObject& object);
};
