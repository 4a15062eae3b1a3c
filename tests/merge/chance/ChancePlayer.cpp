/*
 * Plays the game by weighted chance and reports the first exception as text. MakeMoves repeats
 * MakeMove, which waits for masks, perhaps follows the tutorial's finger, and otherwise asks
 * MovesOn for the moves that suit the front screen and draws one. A move that returns false could
 * not be made, and another is drawn in its place. The moves pick props, slots or buttons and act
 * on them through the tapping and dragging helpers or on the game directly. The moves share one
 * list of notes, written before the act they describe, so that a failure shows what led to it.
 */
#include "tests/merge/chance/ChancePlayer.h"

#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/board/EventBarUnit.h"
#include "events/kit/board/EventBoardScreen.h"
#include "merge/board/MergeComponent.h"
#include "merge/inventory/storage/MergeStorageBottomBar.h"
#include "merge/inventory/storage/MergeStorageMenu.h"
#include "merge/inventory/storage/board/MergeStorageChessBoard.h"
#include "merge/orders/cards/GeneralMergeTaskUnit.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/bottombar/MergeBottomBar.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/fronts/TutorialFront.h"
#include "tables/props/DTMergePropData.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Pupil.h"
#include "tests/harness/Screens.h"
#include "tests/harness/ScriptedServices.h"
#include "ui/buttons/DelayButton.h"

namespace {
using enum PropType;
// Moves in popups; some screens of events take many.
constexpr int Patience = 5, PatienceOfTheCurious = 30;
// How many moves a failure report lists, the failing one included.
constexpr std::size_t RememberedMoves = 25;
constexpr double Minute = 60, Hour = 3600, Day = 24 * Hour;

// The form must exist, as the pointer is not checked. UseBottomBar asks for it by itself because
// it can run after a tap that led away from the board.
MergeMainBoard& BoardForm() {
    return *GameManager::UI->GetUIForm<MergeMainBoard>();
}
MergeStorageMenu& StorageForm() {
    return *GameManager::UI->GetUIForm<MergeStorageMenu>();
}
// Of an event that has a board of its own; null when none runs.
EventBarUnit* EventUnit() {
    return BoardForm().gameTopBar->GetObject().FindBeneath<EventBarUnit>();
}
Vector2 PointOf(const Component& widget) {
    return GameRun::PointOf(widget.GetObject());
}

// Looks at the squares anew on each call, since any move may have changed them. Empty squares are
// left out before the condition is asked.
template <class Fits>
PropList Props(Fits fits) {
    PropList props;
    for (const Square* square : GameManager::Merge->GetSquares().All())
        if (PropLogic* prop = square->GetFilledProp(); prop && fits(*prop))
            props.emplace_back(prop);
    return props;
}
// Props that a finger may carry off. Targets are not held to this: a drag may well end on an
// immovable prop.
PropList LooseProps() {
    return Props([](PropLogic& prop) { return !prop.IsImmovable() && !prop.IsLevelRestricted(); });
}
PropList PropsOf(std::initializer_list<PropType> types) {
    return Props([&](PropLogic& prop) {
        return prop.IsUsable() && std::ranges::count(types, prop.propData->propType) > 0;
    });
}

// Tells whether a drop of this tool could have an effect, so that DropTool seldom wastes a move.
// Drag has already ruled out targets restricted by level.
bool IsToolFor(const PropLogic& tool, const PropLogic& target) {
    switch (tool.propData->propType) {
        case AddTimesProp_15:
            return target.GetRestoreManualPropSeconds() > 0 || target.CanAutoGenerateProps();
        case SingleAccelerator_24:
            return target.propTimerType != PropTimerType::None;
        case RestorationPotion_34:
            return target.restorationPotionTarget;
        default:
            // Reached by the other kinds DropTool offers: scissors, duplicators and wild cards.
            return target.IsUsable() && target.propData->banSplit == 0;
    }
}
}  // namespace

// Each list must hold at least one move that always returns true, such as Back, or MakeMove would
// draw from it without end. A new list with a single move needs that move to succeed every time,
// as OpenEvent and LookAround do.
std::span<const ChancePlayer::Move> ChancePlayer::MovesOn(const std::string& screen, bool isBored) {
    using P = ChancePlayer;
    // The number is a weight relative to the rest of its list. A high one does not make a move
    // common by itself: tapping a bubble has 200, but fails and is drawn again when no bubble is
    // on the board.
    static constexpr Move OnTheBoard[] = {{"merge twins", 130, &P::MergeTwins},
                                          {"drag anywhere", 40, &P::DragAnywhere},
                                          {"tap a giver", 90, &P::TapGiver},
                                          {"tap a prop", 60, &P::TapAnyProp},
                                          {"tap a bubble", 200, &P::TapBubble},
                                          {"drop a tool", 70, &P::DropTool},
                                          {"fill an instrument", 50, &P::FillInstrument},
                                          {"tend an instrument", 50, &P::TendInstrument},
                                          {"use the bottom bar", 70, &P::UseBottomBar},
                                          {"serve", 90, &P::Serve},
                                          {"take a reward", 80, &P::TakeReward},
                                          {"store", 25, &P::Store},
                                          {"open the storage", 12, &P::OpenStorage},
                                          {"open the shop", 6, &P::OpenShop},
                                          {"rest", 25, &P::Rest},
                                          {"press a button", 50, &P::PressAnyButton},
                                          {"tap anywhere", 15, &P::TapAnywhere},
                                          {"swipe", 15, &P::Swipe},
                                          {"back", 8, &P::Back},
                                          {"sleep", 12, &P::Sleep},
                                          {"turn the clock", 3, &P::TurnClock},
                                          {"restart", 2, &P::Restart},
                                          {"kill", 4, &P::Kill}};
    static constexpr Move OnAnEventBoard[] = {{"merge twins", 240, &P::MergeFreeTwins},
                                              {"drop the next prop", 120, &P::DropNextProp},
                                              {"drag anywhere", 40, &P::DragAnywhere},
                                              {"tap a prop", 120, &P::TapAnyProp},
                                              {"press a button", 60, &P::PressAnyButton},
                                              {"tap anywhere", 15, &P::TapAnywhere},
                                              {"swipe", 15, &P::Swipe},
                                              {"back", 8, &P::Back},
                                              {"sleep", 3, &P::Sleep},
                                              {"restart", 2, &P::Restart},
                                              {"kill", 8, &P::Kill}};
    // This list and the next belong to names that MakeMove puts in place of the real screen, not
    // to forms of the UI.
    static constexpr Move ToAnEventBoard[] = {{"open an event", 1, &P::OpenEvent}};
    static constexpr Move ToAnyScreen[] = {{"look around", 1, &P::LookAround}};
    static constexpr Move InTheStorage[] = {{"tap a slot", 60, &P::TapSlot},
                                            {"drag a slot", 40, &P::DragSlot},
                                            {"sell what is stored", 30, &P::SellStored},
                                            {"press a button", 40, &P::PressAnyButton},
                                            {"swipe", 5, &P::Swipe},
                                            {"back", 20, &P::Back},
                                            {"sleep", 3, &P::Sleep},
                                            {"kill", 2, &P::Kill}};
    static constexpr Move OnTheMap[] = {{"open the board", 3, &P::OpenBoard},
                                        {"decorate", 1, &P::Decorate}};
    // Only Back, so the buttons of the panel are left alone.
    static constexpr Move WhenAskedToQuit[] = {{"back", 1, &P::Back}};
    static constexpr Move WhenBored[] = {{"back", 3, &P::Back},
                                         {"press a button", 1, &P::PressAnyButton}};
    static constexpr Move InAnAd[] = {{"end the ad", 20, &P::EndAd},
                                      {"back", 2, &P::Back},
                                      {"sleep", 2, &P::Sleep},
                                      {"kill", 1, &P::Kill}};
    static constexpr Move InAPopup[] = {{"press a button", 140, &P::PressAnyButton},
                                        {"tap anywhere", 20, &P::TapAnywhere},
                                        {"swipe", 5, &P::Swipe},
                                        {"back", 25, &P::Back},
                                        {"sleep", 5, &P::Sleep},
                                        {"restart", 1, &P::Restart},
                                        {"kill", 2, &P::Kill}};
    if (screen == "an event") return ToAnEventBoard;
    if (screen == "any screen") return ToAnyScreen;
    if (screen == "MergeMainBoard") return OnTheBoard;
    // Boards of events are known by their type, as their forms have different names. A cast of
    // null gives null, so a screen without a form simply falls through to the next checks.
    if (dynamic_cast<EventBoardScreen*>(GameManager::UI->GetUIForm(screen))) return OnAnEventBoard;
    if (screen == "MergeStorageMenu") return InTheStorage;
    if (screen.starts_with("Map") || screen.starts_with("Loading")) return OnTheMap;
    if (screen.ends_with("SureQuitPanel")) return WhenAskedToQuit;
    if (screen == "ad") return InAnAd;
    // Boredom counts only here, for screens that no check above has claimed. The explicit span is
    // needed because arrays of different lengths have no common type for the conditional.
    return isBored ? WhenBored : std::span<const Move>(InAPopup);
}

void ChancePlayer::MakeMove() {
    if (moves.size() == RememberedMoves) moves.pop_front();
    // Stands in the list until a move is chosen, so that a fault during the waiting is reported as
    // such.
    moves.emplace_back("wait");
    // Three times in four the mask is waited out in steps of a tenth of a second. The fourth time
    // the player acts while it may still be up. An ad ends the waiting, since it has moves of its
    // own.
    if (!dice.OneIn(4))
        while (Screens::IsMasked() && !game.GetRunningAd()) game.Pass(0.1);

    if (const auto shown = Pupil::FindGesture(); shown && dice.OneIn(2)) {
        // Written, like the tally below, before the gesture, because the gesture may carry the
        // tutorial on to its next step.
        moves.back() =
            Format("follow the finger of {0}", EnumName(TutorialFront::Get().CurrentStep()));
        ++tally[std::string(EnumName(TutorialFront::Get().CurrentStep()))];
        if (shown->from == shown->to) {
            Tap(shown->from);
        } else {
            Drag(shown->from, shown->to);
        }
        if (std::getenv("CHANCE_TELL")) std::printf("%s\n", moves.back().c_str());
        // A followed gesture ends the move here, so it neither counts towards boredom nor appears
        // in the tallies of screens.
        return game.Pass(0.35);
    }

    std::string screen = game.GetRunningAd() ? "ad" : WatchedGame::Front();
    // Counted before the name may be replaced below, so the tally speaks of screens that were
    // really in front.
    ++tally["on " + screen];
    const bool isCurious = taste == Taste::Everything;
    const bool isHome = screen == "MergeMainBoard" || (isCurious && screen == "MapTopPanelManager");
    // The count goes up before it is compared, so with a patience of 5 the sixth move in a row
    // away from home is the first bored one; for the curious it is the 31st.
    movesAway = isHome ? 0 : movesAway + 1;
    // On the main board the curious player looks around in two of three moves. Of the remaining
    // third, a fifth goes to the event if one runs, which leaves 4 in 15 for ordinary moves. The
    // event must be checked second, and only while the name is still that of the board, as
    // EventUnit needs the board's form.
    if (isCurious && isHome && !dice.OneIn(3)) screen = "any screen";
    if (screen == "MergeMainBoard" && EventUnit() && dice.OneIn(5)) screen = "an event";
    std::vector<const Move*> lots;
    // Each move goes in as often as its weight: on the map, opening the board gets three lots and
    // decorating one. The pointers stay valid because the lists are static.
    for (const Move& move :
         MovesOn(screen, movesAway > (isCurious ? PatienceOfTheCurious : Patience)))
        lots.insert(lots.end(), move.weight, &move);
    const Move* move;
    // Failed moves stay among the lots and may be drawn again. Each try overwrites the last entry,
    // which also drops the notes of the try before it.
    do {
        move = dice.AnyOf(lots);
        moves.back() = screen + ": " + move->name;
    } while (!(this->*move->make)());
    ++tally[std::string("move: ") + move->name];

    // Zero is there twice, so a quarter of the moves are followed by the next at once, while
    // things may still be in motion.
    const double pause = dice.AnyOf({0.0, 0.0, 0.02, 0.05, 0.1, 0.2, 0.35, 0.7});
    Note(Format("+{0}s", pause));
    game.Pass(pause);
    if (std::getenv("CHANCE_TELL")) std::printf("%s\n", moves.back().c_str());
}

// Returns an empty text when all moves went through. Otherwise it stops at the first exception and
// tells the number of the move within this call, while the list of last moves may reach back into
// earlier calls.
std::string ChancePlayer::MakeMoves(int count) {
    for (int move = 1; move <= count; ++move) {
        try {
            MakeMove();
            ++tally["moves"];
        } catch (const std::exception& fault) {
            std::string text = Format("Move {0}: {1}\nThe last moves:", move, fault.what());
            for (const std::string& made : moves) text += "\n  " + made;
            return text;
        }
    }
    return {};
}

// ---- On the board

bool ChancePlayer::MergeTwins() {
    // Both orders of a pair are offered, so either twin may be the one held.
    return Drag(LooseProps(),
                [](PropLogic& held, PropLogic& target) { return held.propId == target.propId; });
}

bool ChancePlayer::DragAnywhere() {
    const std::vector<Square*> squares = GameManager::Merge->GetSquares().All();
    // The two may be the same square, and either may be empty; then the drag is no more than a
    // press or a pull at nothing.
    const Square &from = *dice.AnyOf(squares), &to = *dice.AnyOf(squares);
    Note(Format("{0}{1} to {2}{3}", from.row, from.col, to.row, to.col));
    Drag(PointOf(from), PointOf(to));
    return true;
}

bool ChancePlayer::TapGiver() {
    // From two to four taps, so that a giver can be asked again before its first gift has settled.
    return Tap(PropsOf({Generator_2, AutoGenerator_5, ChangeToOtherProp_3, Box_10, DynamicBox_14,
                        Battery_25, CollectaleProp_9}),
               2 + dice.Below(3));
}

bool ChancePlayer::TapAnyProp() {
    return Tap(Props([](PropLogic&) { return true; }), 1 + dice.Below(3));
}

bool ChancePlayer::TapBubble() {
    return Tap(Props([](PropLogic& prop) { return prop.isInBubble; }), 2);
}

bool ChancePlayer::DropTool() {
    return Drag(PropsOf({AddTimesProp_15, Scissors_16, Duiplicate_23, SingleAccelerator_24,
                         WildCard_30, RestorationPotion_34}),
                IsToolFor);
}

bool ChancePlayer::FillInstrument() {
    return Drag(LooseProps(), [](PropLogic& held, PropLogic& target) {
        return target.propData->IsCookingInstrument() && target.CanAcceptTargetProp(held);
    });
}

bool ChancePlayer::TendInstrument() {
    // One tap picks out an instrument that holds something; the bar is then used for whatever it
    // offers. The result of the bar does not matter, because the tap was already a move.
    if (!Tap(Props([](PropLogic& prop) { return !prop.ContainingMaterialIsEmpty(); }), 1))
        return false;
    game.Pass(0.1);
    UseBottomBar();
    return true;
}

bool ChancePlayer::UseBottomBar() {
    const auto* board = GameManager::UI->GetUIForm<MergeMainBoard>();
    if (!board || !PressButtonIn(board->gameBottomBar->GetObject())) return false;
    // Half the time a further press follows, so a second comes with a chance of 1 in 2 and a third
    // with 1 in 4, as long as buttons can be pressed. A further press that fails does not undo the
    // success of the first.
    if (dice.OneIn(2)) return true;
    game.Pass(0.1);
    UseBottomBar();
    return true;
}

bool ChancePlayer::Serve() {
    // Each card that can be claimed is taken with a chance of one half, so the first gets 1 in 2
    // and the second 1 in 4. When all are passed over, the first claimable card of the other kind
    // is served.
    for (const auto* card :
         BoardForm().gameTopBar->GetObject().FindAllBeneath<GeneralMergeTaskUnit>())
        if (card->m_ClaimButton->IsActive() && dice.OneIn(2))
            return PressInOrderBar(card->m_ClaimButton->GetObject());
    for (const auto* card : BoardForm().gameTopBar->GetObject().FindAllBeneath<MergeTaskUnit>())
        if (card->claimButton->IsActive()) return PressInOrderBar(card->claimButton->GetObject());
    return false;
}

bool ChancePlayer::TakeReward() {
    const auto* area = BoardForm().gameTopBar->GetAdditionalPropUnit();
    return area && PressInOrderBar(area->GetObject());
}

bool ChancePlayer::Store() {
    const PropList props = LooseProps();
    // Without an active storage button there is nowhere to drop the prop, so the move is refused
    // before anything is touched.
    if (props.empty() || !BoardForm().storageButton->IsActive()) return false;
    const Ref<PropLogic> prop = dice.AnyOf(props);
    Note(std::to_string(prop->propId));
    Drag(PointOf(*prop->GetSquare()), PointOf(*BoardForm().storageButton));
    return true;
}

bool ChancePlayer::OpenStorage() {
    return PressButtonIn(BoardForm().storageButton->GetObject());
}

bool ChancePlayer::Rest() {
    tally["at rest"] += game.ComeToRest();
    return true;
}

// ---- On the board of an event

bool ChancePlayer::MergeFreeTwins() {
    // Only the held prop must be free of an attachment; the target may have one. Twins at the
    // highest level are left out, as they have nothing to become.
    return Drag(Props([](PropLogic& prop) { return prop.attachmentId == 0; }),
                [](PropLogic& held, PropLogic& target) {
                    return held.propId == target.propId && !target.isMaxLevel;
                });
}

bool ChancePlayer::DropNextProp() {
    // The second button is tried only when the first is absent or was not pressed.
    for (const char* name : {"itemButton", "bubbleButton"})
        if (const SceneObject* button = Scene::Find(name); button && PressButtonIn(*button))
            return true;
    return false;
}

// ---- In the storage

namespace {
// With filledOnly false, free slots are added to the filled ones. Slots that are neither are left
// out in both cases.
std::vector<Vector2> Slots(bool filledOnly) {
    std::vector<Vector2> points;
    for (auto& slot : StorageForm().chessBoard->GetSquares())
        if (slot->FilledProp || (!filledOnly && slot->IsFree())) points.push_back(PointOf(*slot));
    return points;
}
}  // namespace

bool ChancePlayer::TapSlot() {
    const std::vector<Vector2> filled = Slots(true);
    if (filled.empty()) return false;
    const Vector2 point = dice.AnyOf(filled);
    for (int taps = 1 + dice.Below(3); taps > 0; --taps) Tap(point);
    return true;
}

bool ChancePlayer::DragSlot() {
    const std::vector<Vector2> filled = Slots(true);
    if (filled.empty()) return false;
    const Vector2 from = dice.AnyOf(filled);
    // One time in four the prop goes to the button of the main board, otherwise to a filled or
    // free slot, perhaps its own. The second list cannot be empty, as it contains the filled slot
    // just chosen.
    Drag(from, dice.OneIn(4) ? PointOf(*StorageForm().mainBoardButton) : dice.AnyOf(Slots(false)));
    return true;
}

bool ChancePlayer::SellStored() {
    const std::vector<Vector2> filled = Slots(true);
    if (filled.empty()) return false;
    // Fetched before the tap and tested before each press, because a press may lead out of the
    // storage, where StorageForm could no longer be asked.
    const Ref<MergeStorageBottomBar> bar = StorageForm().bottomBar;
    Tap(dice.AnyOf(filled));
    for (int presses = 1 + dice.Below(2); presses > 0; --presses) {
        game.Pass(0.1);
        if (bar) PressButtonIn(bar->GetObject());
    }
    return true;
}

// ---- Anywhere

bool ChancePlayer::OpenBoard() {
    const SceneObject* button = Scene::Find("playButton");
    // Going back is the way out when the button is absent or covered. The move succeeds in any
    // case, which the list for the map relies on.
    if (!button || !PressButtonIn(*button)) Back();
    game.Pass(0.5);
    return true;
}

bool ChancePlayer::OpenEvent() {
    // MakeMove has made sure that an event runs before it offers this move, so the unit is not
    // checked again.
    PressInOrderBar(EventUnit()->GetObject());
    game.Pass(0.8);
    return true;
}

// On the board, the ways to other screens are in the order bar.
bool ChancePlayer::LookAround() {
    if (WatchedGame::Front() != "MergeMainBoard") {
        PressAnyButton();
    } else {
        const SceneObject& bar = BoardForm().gameTopBar->GetObject();
        const Vector2 middle = GameRun::PointOf(bar);
        // Half the time the bar is first pulled 400 to one side, so that buttons lying beyond the
        // edge get their turn.
        if (dice.OneIn(2)) Drag(middle, middle + Vector2(dice.AnyOf({-400.f, 400.f}), 0));
        PressButtonIn(bar);
    }
    game.Pass(0.8);
    return true;
}

bool ChancePlayer::OpenShop() {
    const SceneObject* button = Scene::Find("shopButton");
    if (!button || !PressButtonIn(*button)) return false;
    game.Pass(0.8);
    return true;
}

bool ChancePlayer::Decorate() {
    for (const char* name : {"Help_Btn", "decorateButton"}) {
        const SceneObject* button = Scene::Find(name);
        // Failing at the first button means nothing was done, so another move may be drawn.
        // Failing at the second still counts as a move, because the first was already pressed.
        if (!button || !PressButtonIn(*button)) return name != std::string_view("Help_Btn");
        game.Pass(0.8);
    }
    return true;
}

bool ChancePlayer::PressAnyButton() {
    return PressButtonIn(Scene::Root());
}

bool ChancePlayer::TapAnywhere() {
    Tap(AnyPoint());
    return true;
}

bool ChancePlayer::Swipe() {
    // The start is drawn in a statement of its own, which keeps the throws of the dice and the
    // notes in the order of the swipe.
    const Vector2 from = AnyPoint();
    Drag(from, AnyPoint());
    return true;
}

bool ChancePlayer::Back() {
    game.Back();
    return true;
}

bool ChancePlayer::Sleep() {
    const double seconds = dice.AnyOf({5.0, Minute, 3 * Minute, 10 * Minute, Hour, 5 * Hour, Day});
    Note(Format("{0}s", seconds));
    game.Sleep(seconds);
    return true;
}

bool ChancePlayer::TurnClock() {
    // The clock may go back as well as ahead, by up to a day one way and eight days the other.
    const double seconds = dice.AnyOf({-Day, -Hour, -Minute, Hour, 8 * Day});
    Note(Format("{0}s", seconds));
    game.TurnClock(seconds);
    return true;
}

bool ChancePlayer::Restart() {
    game.Restart();
    return true;
}

bool ChancePlayer::Kill() {
    game.KillAndRestart();
    return true;
}

// Offered only for the screen named "ad", which MakeMove gives while an ad is running, so there is
// one to end. It is watched to its end, closed early or fails to show, each as likely as the
// others.
bool ChancePlayer::EndAd() {
    using Ads = ScriptedAds;
    (game.GetRunningAd()->*dice.AnyOf({&Ads::Finish, &Ads::CloseEarly, &Ads::FailToShow}))();
    return true;
}
