/*
 * Plays the main game through its screen, turning what a test wants into taps, drags and waits.
 * SettleUntil is the core: it lets time pass and has AnswerScreen deal with one screen per round,
 * until the wanted form stands or three quiet looks follow one another. GoToMap and GoToBoard
 * build on it, and ServeOrder, MergeTwo and SpendEnergy go to the board first. Both forms of Tap
 * end in TapObject, which checks that the object can be reached and reports to afterTap. Screens
 * can vanish while time passes, so objects needed afterwards are held in a Ref and tested again.
 */
#include "tests/harness/Visitor.h"

#include <stdexcept>

#include "engine/frame/Clock.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"
#include "map/decoration/DecorationModel.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/OrderWaves.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Pupil.h"
#include "tests/harness/Screens.h"
#include "tests/harness/ScriptedServices.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/UIGroup.h"

namespace {
constexpr double Breath = 0.3;  // between two actions
constexpr int MostAnswers = 120;
constexpr int Generator = 101555;

void Require(bool condition, const std::string& otherwise) {
    if (!condition) throw std::runtime_error(otherwise);
}

std::string ClassOf(const Component& component) {
    return ShortTypeName(typeid(component));
}

bool IsHome(const UIForm* form) {
    return form && (ClassOf(*form) == "MapTopPanelManager" || ClassOf(*form) == "MergeMainBoard");
}

bool IsCovered() {
    for (const char* cover : {"LoadingMenu", "MergeLoadingPanel", "MergeLoadingPanel_ChangeArea"})
        if (Visitor::FindShown(cover)) return true;
    return false;
}

MergeTopBar* FindOrderBar() {
    // Null while the main board is not shown, which callers must expect.
    const auto* board = Visitor::FindShown<MergeMainBoard>();
    return board ? board->gameTopBar.Get() : nullptr;
}

bool IsWithin(const SceneObject& object, const SceneObject& ancestor) {
    // The walk starts at the object itself, so an object counts as within itself.
    for (const SceneObject* each = &object; each; each = each->GetParent())
        if (each == &ancestor) return true;
    return false;
}

// What takes the tap for an object: itself, or the first button within it.
const SceneObject& TouchPartOf(const SceneObject& object) {
    if (object.Find<Selectable>()) return object;
    for (const Button* button : object.FindAllBeneath<Button>())
        if (button->IsActive()) return button->GetObject();
    // With no active button inside, the object itself is returned, and TapObject decides whether
    // it can be touched.
    return object;
}

std::vector<const SceneObject*> FindNamed(const std::string& name) {
    std::vector<const SceneObject*> found;
    for (const Component* component : Scene::Root().FindAllBeneath<Component>()) {
        const SceneObject& object = component->GetObject();
        // An object comes up once for each of its components; the comparison with the last one
        // found keeps it from being listed again right away.
        if (!object.IsActive() || (!found.empty() && found.back() == &object)) continue;
        if (object.GetName() == name || ClassOf(*component) == name) found.push_back(&object);
    }
    return found;
}

// An empty square, made by taking a plain prop away where there is none.
Square& MakeRoom(GameRun& game, const std::vector<const Square*>& taken) {
    Square* spare = nullptr;
    for (Square* square : GameManager::Merge->GetSquares().All()) {
        // Squares in `taken` are passed over, so that props put down earlier for the same action
        // are not removed again.
        if (std::count(taken.begin(), taken.end(), square) > 0) continue;
        const PropLogic* prop = square->GetFilledProp();
        if (!prop) return *square;
        if (!prop->IsLevelRestricted() && (!spare || prop->attachmentId != 0)) spare = square;
    }
    Require(spare, "the board has no room");
    MainBoard::Put(game, 0, spare->row, spare->col);
    return *spare;
}

Square& PutSomewhere(GameRun& game, int propId, std::vector<const Square*>& taken) {
    Square& square = MakeRoom(game, taken);
    MainBoard::Put(game, propId, square.row, square.col);
    // Remembered here, so that several calls with the same list land on different squares.
    taken.push_back(&square);
    return square;
}
}  // namespace

std::string Visitor::Situation() {
    // Begins with a separator, because callers append the text to their own message.
    std::string text = "; screens:";
    for (const UIForm* form : GameManager::UI->GetAllLoadedUIForms())
        if (form->GetObject().IsActive()) text += " " + form->UIFormName;
    if (Screens::IsMasked()) text += "; masked by " + GameManager::UI->PrintGlobalMaskState();
    if (!GameRun::OpenStep().empty()) text += "; open step " + GameRun::OpenStep();
    if (DelayButton::GetAnyDelayButtonIsPressed()) text += "; a button is pressed";
    if (RewardManager::Instance().IsBusy()) text += "; rewards are shown";
    if (TutorialFront::Get().HasCurrentStep())
        text += Format("; the lesson {0}", EnumName(TutorialFront::Get().CurrentStep()));
    if (!GameManager::CurState.empty()) text += "; " + GameManager::CurState;
    return text;
}

bool Visitor::CanBeTouched(const SceneObject& object) {
    const Vector2 point = GameRun::PointOf(object);
    const auto hit =
        Scene::GraphicsAt(Vector2(point.x, Screen::Size().y - point.y) * Screen::PixelsPerUnit());
    return !hit.empty() && IsWithin(hit.front()->GetObject(), object);
}

bool Visitor::IsBoardAtRest() {
    const UIForm* top = TopForm();
    return top && ClassOf(*top) == "MergeMainBoard" && !Screens::IsMasked() &&
           GameRun::OpenStep().empty() && !RewardManager::Instance().BlocksBoard() &&
           !TutorialFront::Get().HasCurrentStep();
}

bool Visitor::SeesAnOrder() {
    const MergeTopBar* bar = FindOrderBar();
    const MergeBarUnitLogic* first = bar && bar->IsQuiet() ? bar->FindFirstTaskUnit() : nullptr;
    if (!first || !first->IsShown()) return true;
    const Transform &place = first->GetContainerRectTrans(), &row = bar->scrollRect->GetTransform();
    // Both edges of the card are converted to the scroll row's own space, then compared with a
    // tolerance of 1: in a row from 0 to 700, a card from -1 to 701 still counts as in sight.
    const float left = place.ToSpaceOf(row, {place.GetRect().x, 0}).x,
                right = place.ToSpaceOf(row, {place.GetRect().Right(), 0}).x;
    return left >= row.GetRect().x - 1 && right <= row.GetRect().Right() + 1;
}

UIForm* Visitor::TopForm() {
    // Searched from the popups down, so a popup wins over the screen beneath it. A layer whose
    // current form is inactive is passed over.
    for (const UIFormType layer :
         {UIFormType::PopupUI, UIFormType::CenterAboveUI, UIFormType::CenterUI}) {
        const UIGroup* group = GameManager::UI->GetUIGroup(layer);
        UIForm* top = group ? group->CurrentUIForm() : nullptr;
        if (top && top->GetObject().IsActive()) return top;
    }
    return nullptr;
}

UIForm* Visitor::FindShown(const std::string& className) {
    for (UIForm* form : GameManager::UI->GetAllLoadedUIForms())
        if (form->GetObject().IsActive() && ClassOf(*form) == className) return form;
    return nullptr;
}

void Visitor::BecomePlayer(int level, int wave) {
    GoToBoard();  // only a board that was opened is seeded
    GoToMap();
    MainBoard::SetLevel(game, level);
    if (wave > 0) {
        // A wave may have no orders of its own. If 12 and 11 have none, the orders start at 10
        // while the reward index below is still set to 12. The search stops at 1 without testing
        // it.
        int lastWithOrders = wave;
        while (lastWithOrders > 1 && !OrderWaves::FindWave(lastWithOrders)) --lastWithOrders;
        GameManager::MergeTask->DEBUG_SetMergeTaskIdToBeginingOfTargetSingleWaveIndex(
            lastWithOrders);
        GameManager::PlayerData->SetOrderSingleWaveRewardIndexAndProgress(wave, 0);
        MergeModel& model = MergeModel::Instance();
        model.ResetOrderMultiWaveRewardProgress();
        // Progress is reset and then built up by the waves already paid towards the current dish.
        // If a dish took 5 waves, wave 13 would give 12 % 5 = 2 steps.
        for (int paid = (wave - 1) % OrderWaves::WavesOfAGoldDish; paid > 0; --paid)
            model.AddOrderMultiWaveRewardProgress();
    }
    GoToBoard();  // the clouds of the levels passed lift
    GoToMap();
}

void Visitor::WaitForTouch() {
    const auto isFree = [] {
        return !Screens::IsMasked() && !IsCovered() && !DelayButton::GetAnyDelayButtonIsPressed();
    };
    if (game.Until(isFree, 30)) return;
    throw std::runtime_error("touches stay blocked" + Situation());
}

void Visitor::Settle() {
    SettleUntil("");
}

bool Visitor::SettleUntil(const std::string& form) {
    Ref<UIForm> last;
    int triesOnThisForm = 0, quietLooks = 0;
    // At 0.3 a look, the limit is at least 36 seconds of game time before this throws.
    for (int looks = 0; looks < MostAnswers; ++looks) {
        game.Pass(Breath);
        WaitForTouch();
        if (ScriptedAds* ad = game.GetRunningAd()) ad->Finish();
        // The form beneath a reward panel has not been tried yet.
        UIForm* top = RewardManager::Instance().IsBusy() ? nullptr : TopForm();
        if (top && ClassOf(*top) == form) return true;
        // Counts the looks at one and the same form, starting at 0. Another form, or a reward
        // panel in between, starts the count again, and AnswerScreen uses it to try other means on
        // a form that stays.
        triesOnThisForm = last == top ? triesOnThisForm + 1 : 0;
        last = top;
        const bool wasAnswered = AnswerScreen(triesOnThisForm);
        // Popups wait until the order row has come to rest.
        const MergeTopBar* bar = FindOrderBar();
        const bool isQuiet =
            !wasAnswered && GameRun::OpenStep().empty() && (!bar || bar->IsQuiet());
        quietLooks = isQuiet ? quietLooks + 1 : 0;
        // One quiet look is not enough, since a popup may follow a moment later. An answered
        // screen, an open step or a moving order row sets the count back to 0.
        if (quietLooks == 3) return false;
    }
    throw std::runtime_error("the game does not come to rest" + Situation());
}

// False when there is nothing to answer.
bool Visitor::AnswerScreen(int triesOnThisForm) {
    // The tutorial goes first; while it has something to do, neither rewards nor popups are
    // answered.
    if (Pupil::Follow(game)) return true;
    if (RewardManager::Instance().IsBusy() || RewardManager::Instance().BlocksBoard()) {
        // Other screens may have a button of this name too, so only one inside the reward panel is
        // tapped.
        for (const Ref<const SceneObject> button : FindNamed("claimButton"))
            if (button && IsWithin(*button, RewardManager::Instance().GetObject()) &&
                TapObject(*button))
                return true;
        game.Tap({Screen::Size().x / 2, Screen::Size().y - 200});
        game.Pass(0.15);  // or a tap on what was beneath would count as the end of a double tap
        return true;
    }
    const Ref<UIForm> top = TopForm();
    // Only a home screen gives false. With no form in front the result is true, so that
    // SettleUntil goes on waiting and does not count a quiet look.
    if (!top || IsHome(top.Get())) return !top;
    if (!top->IsAvailable()) return true;  // it is only seen, and goes by itself

    if (useScreen && useScreen(*top)) return true;
    // useScreen may have closed the form even when it returned false.
    if (!top) return true;
    const auto answer = answers.find(ClassOf(*top));
    if (answer != answers.end()) {
        // From the third look at the same form on, the finger pauses before it taps.
        if (triesOnThisForm > 1) game.Pass(0.8);  // a price refuses a finger that taps on
        if (Tap(answer->second)) return true;
    }
    // Tap can wait for seconds, and the form may be gone by then; going on would send the back key
    // to whatever stands in its place.
    if (!top || TopForm() != top.Get()) return true;
    // Asked whether to leave an offer, "back" would return to the offer.
    for (const SceneObject* leave : FindNamed("giveUpButton"))
        if (IsWithin(*leave, top->GetObject()) && TapObject(*leave)) return true;
    // Looks 0 to 3 and then every third one use the back key. Looks 4 and 5 tap button 1, 7 and 8
    // button 2, and with three buttons 10 and 11 come round to button 0.
    if (triesOnThisForm < 4 || triesOnThisForm % 3 == 0) {
        game.Back();
        return true;
    }
    std::vector<Button*> buttons = top->GetObject().FindAllBeneath<Button>();
    // Hidden or covered buttons are dropped first, as TapObject would refuse them and the look
    // would be wasted.
    std::erase_if(buttons, [](Button* each) {
        return !each->IsActive() || !CanBeTouched(each->GetObject());
    });
    if (buttons.empty()) {
        game.Tap(Screen::Size() / 2);
    } else {
        TapObject(buttons[triesOnThisForm / 3 % buttons.size()]->GetObject());
    }
    return true;
}

void Visitor::Decorate() {
    for (int steps = 0; steps < 12; ++steps) {
        GoToMap();
        const auto* next = DecorationModel::Instance().FindNextStep();
        // Ends when no step is left or the coins do not reach for the next one. GoToMap has run
        // just before, so the visit ends on the map.
        if (!next || next->Price() > GameManager::PlayerData->GetCoinNum()) return;
        if (!Open("Help_Btn", "DecorationConfirmMenu") || !Tap("decorateButton")) return;
    }
}

void Visitor::GoToMap() {
    for (int tries = 0; tries < 5; ++tries) {
        Settle();
        if (!FindShown<MergeMainBoard>()) return;
        // Pressed only after Settle, since with a popup in front the back key would go to the
        // popup and not to the board. The next round checks whether it worked.
        game.Back();
    }
    throw std::runtime_error("the board cannot be left" + Situation());
}

// The board may send the player back to the map for a popup there.
void Visitor::GoToBoard() {
    for (int tries = 0; tries < 5; ++tries) {
        Settle();
        if (FindShown<MergeMainBoard>()) return;
        // The result is not looked at, because the next round sees for itself whether the board is
        // shown.
        Tap("playButton");
    }
    throw std::runtime_error("the board does not open" + Situation());
}

DateTime Visitor::Now() const {
    return Clock::UtcNow();
}

void Visitor::ComeBackAt(DateTime moment) {
    // A moment that has already passed restarts the game with no wait, not with a negative one.
    game.RestartAfter(std::max(0.0, static_cast<double>(moment.SecondsSince(Now()))));
}

bool Visitor::Tap(const std::string& name) {
    for (int tries = 0; tries < 8; ++tries) {
        WaitForTouch();
        // The name is looked up again on each try, since the screen may have changed. If several
        // objects bear it, they are tried in turn until one takes the tap.
        for (const Ref<const SceneObject> named : FindNamed(name))
            if (named && TapObject(TouchPartOf(*named))) return true;
        game.Pass(0.25);
    }
    return false;
}

bool Visitor::Tap(const Component& widget) {
    // The widget may be destroyed while this waits. The Ref then turns empty, and the remaining
    // tries run out to false.
    const Ref<const SceneObject> object = &widget.GetObject();
    for (int tries = 0; tries < 8; ++tries) {
        WaitForTouch();
        if (object && object->IsActive() && TapObject(TouchPartOf(*object))) return true;
        game.Pass(0.25);
    }
    return false;
}

bool Visitor::TapObject(const SceneObject& object) {
    const Ref<const SceneObject> target = &object;
    // Comes before the checks, since it can bring the object into reach. It also lets time pass,
    // so the target is tested again before the object is used.
    ScrollOrderBarTo(object);
    if (!target || !CanBeTouched(object)) return false;
    if (const auto* button = object.Find<Selectable>(); button && !button->IsInteractable())
        return false;
    const UIForm* top = TopForm();
    // Put together before the tap, which may close the form or destroy the object.
    const std::string what = (top ? ClassOf(*top) : "") + "." + object.GetName();
    game.TapOn(object);
    game.Pass(0.15);  // a button acts a moment after the tap
    if (afterTap) afterTap(what);
    return true;
}

void Visitor::ScrollOrderBarTo(const SceneObject& object) {
    constexpr float Reach = 400;
    const MergeTopBar* bar = FindOrderBar();
    if (!bar || !IsHome(TopForm()) || !IsWithin(object, bar->GetObject())) return;
    const Ref<const SceneObject> target = &object;
    const Vector2 middle = GameRun::PointOf(bar->GetObject());
    for (int swipes = 0; swipes < 12 && target; ++swipes) {
        const float away = GameRun::PointOf(object).x - middle.x;
        // Near enough when the object is more than 20 from the left edge, and within the same
        // distance on the other side. With the middle at 540 the limit is 520: an object 960 away
        // needs two swipes of 400 if the row follows the finger, leaving 560 and then 160.
        if (std::abs(away) < middle.x - 20) return;
        game.Drag(middle, middle - Vector2(std::clamp(away, -Reach, Reach), 0), 0.6);
        game.Pass(1);
    }
}

bool Visitor::Open(const std::string& name, const std::string& form) {
    WaitForTouch();
    // Already in front, so nothing is tapped; a tap on the entrance might not even reach it.
    if (TopForm() && ClassOf(*TopForm()) == form) return true;
    // A form that failed to load is there at the second try.
    for (int tries = 0; tries < 2; ++tries) {
        if (!Tap(name)) return false;
        if (SettleUntil(form)) return true;
    }
    return false;
}

void Visitor::ServeOrder(int orderId) {
    GoToBoard();
    const MergeTaskComponent& orders = *GameManager::MergeTask;
    Require(orders.GetCurrentMergeTaskCount() > 0, "there is no order to serve");
    if (orderId == 0) orderId = orders.GetCurrentMergeTaskIds().back();
    // The props come before Settle, so that popups are answered and the order row is at rest when
    // the claim button is looked for. ServeOrderAtOnce leaves that step out.
    PutWhatIsWantedBy(orderId);
    Settle();
    Require(TapClaimOf(orderId), Format("order {0} cannot be served", orderId));
    game.Pass(3);
}

bool Visitor::ServeOrderAtOnce(int orderId) {
    PutWhatIsWantedBy(orderId);
    return TapClaimOf(orderId);
}

void Visitor::PutWhatIsWantedBy(int orderId) {
    const MergeTaskComponent& orders = *GameManager::MergeTask;
    // An order that can be finished already gets nothing more. Otherwise the full amount is put
    // down, whatever lies on the board: two of one item and one of another make three props on
    // three squares.
    if (orders.CheckMergeTaskCanFinish(orderId)) return;
    std::vector<const Square*> taken;
    for (const MergeItemData& wanted : orders.GetRow(orderId)->RecipeItemDataList())
        for (int i = 0; i < wanted.itemNum; ++i) PutSomewhere(game, wanted.itemID, taken);
}

bool Visitor::TapClaimOf(int orderId) {
    const auto button = [=]() -> const Button* {
        const MergeTopBar* bar = FindOrderBar();
        const MergeBarUnitLogic* unit = bar ? bar->FindTaskUnit(orderId) : nullptr;
        const auto* card = unit && unit->GetInstance() ? unit->As<MergeTaskUnit>() : nullptr;
        return card && card->claimButton->IsActive() ? card->claimButton.Get() : nullptr;
    };
    // The card is looked up again and not kept from the wait, as the bar may rebuild its cards.
    // Null from the lookup means the button cannot be tapped yet.
    return game.Until(button) && Tap(*button());
}

void Visitor::MergeTwo(int propId) {
    GoToBoard();
    std::vector<const Square*> taken;
    const Square& from = PutSomewhere(game, propId, taken);
    // The shared list keeps the second prop off the first one's square; without it the second
    // could replace the first on a full board.
    const Square& to = PutSomewhere(game, propId, taken);
    game.Drag(MainBoard::PointOf(from.row, from.col), MainBoard::PointOf(to.row, to.col));
    game.Pass(1);
}

void Visitor::SpendEnergy(int amount) {
    GoToBoard();
    Credit(MergeItemData::EnergyItemData(amount));
    std::vector<const Square*> taken;
    const Square& generator = PutSomewhere(game, Generator, taken);
    for (int spent = 0, idleTaps = 0; spent < amount;) {
        // A tap may bring up a popup or a mask, and the generator can only be tapped once the
        // board is in front again.
        if (!IsHome(TopForm()) || Screens::IsMasked()) GoToBoard();
        // Keeps a square free for what the generator gives; its own square is in `taken` and is
        // spared.
        MakeRoom(game, taken);
        const int before = GameManager::PlayerData->GetEnergy();
        game.Tap(MainBoard::PointOf(generator.row, generator.col));
        game.Pass(0.1);
        const int used = before - GameManager::PlayerData->GetEnergy();
        // Energy that rises between the two readings makes this negative and counts as nothing
        // spent. One tap may use more than 1, so the total can go past the amount.
        spent += std::max(used, 0);
        idleTaps = used > 0 ? 0 : idleTaps + 1;
        // After 3 idle taps in a row, and then after every fourth (7, 11 and so on), a new
        // generator is put on the same square. At 30 idle taps the loop gives up.
        if (idleTaps % 4 == 3)
            MainBoard::Put(game, Generator, generator.row, generator.col);  // it rests
        Require(idleTaps < 30, "the generator takes no energy");
    }
    game.Pass(1);
    // Takes the generator away again, so that it does not stay on the board for the rest of the
    // test.
    MainBoard::Put(game, 0, generator.row, generator.col);
}

void Visitor::Credit(const MergeItemData& item) {
    RewardManager::Instance().AddRewardWithoutAnim(item, "Test", true);
    game.Frame();
}
