/*
 * Plays whole visits by touch, choosing what to tap from the classes of forms and the names of
 * buttons. Visit sets the order of the rounds, while the visitor hands each screen it meets to
 * Use, which answers true as long as it found something to do there. Use passes the screen on to
 * the handler for energy, jigsaws, event boards or plain buttons. The counts in taps, cleared at
 * the start of each visit, keep these answers from going on for ever. A hook on every few frames
 * notes which forms were met.
 */
#include "tests/lives/season/SeasonPlayer.h"

#include <regex>

#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "events/boardpass/SmallBoardPassMapTopEntrance.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "events/jigsaw/JigsawActivityModel.h"
#include "events/jigsaw/puzzle/JigsawActivityPanel.h"
#include "events/kit/board/LiveBoard.h"
#include "merge/board/MergeComponent.h"
#include "merge/inventory/storage/MergeStorageMenu.h"
#include "merge/inventory/storage/board/MergeStorageChessBoard.h"
#include "merge/inventory/storage/board/MergeStorageProp.h"
#include "merge/orders/cards/GeneralMergeTaskUnit.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/props/PropLogic.h"
#include "offers/passes/weekly/WeeklyPassScreens.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/entrances/GeneralBehaviourControl.h"
#include "rewards/RewardManager.h"
#include "tables/props/DTMergePropData.h"
#include "tests/events/jigsaw/JigsawFinger.h"
#include "tests/harness/EagerPlayer.h"
#include "tests/harness/EventBoardPlayer.h"
#include "tests/harness/MainBoard.h"
#include "tests/lives/Life.h"

namespace {
// Upper bounds for boards that would go on offering moves. The first holds for one call of
// PlayMainBoard, the second for a whole visit and each class of board.
constexpr int MostMovesOnTheMainBoard = 600, MostMovesOnAnEventBoard = 80;
constexpr int FramesBetweenGlances = 4, MostEnergyBought = 5;
constexpr int EnergyOfATap = 8;  // at most, with all boosts
// Offers cost nothing and some renew at once, so they are taken only once a visit.
constexpr int MostTapsToClaim = 8, MostTapsToTake = 1, MostTapsOnAProp = 12;

// typeid on a reference gives the class of the object itself, so a UIForm& yields the name of the
// concrete form. The tables and counts here are keyed by these names, so a renamed form needs its
// entries renamed too.
std::string ClassOf(const Component& component) {
    return ShortTypeName(typeid(component));
}

// How often a button is worth a tap in one visit.
int TapsFor(const std::string& form, const std::string& button) {
    // Those whose names do not tell that they lead to a prize.
    static const std::map<std::string, int> known = {
        {"PenguinContestMainMenu.snowBallButton", 2},
        {"PenguinContestMainMenu.throwButton", 16},
        {"LotteryWheelV2Panel.shopButton", 1},
        {"MergeStorageMenu.packButton", 1},
        {"ChooseOneFromThreePackMenu.button", 1},
        {"ChooseOneFromThreePackMenu.confirmButton", 1},
        {"LotteryWheelV2Panel.paidPoolButton", 1},
        {"LotteryWheelV2ShopPanel.exchangeButton", MostTapsToClaim},
        {"LotteryWheelV2ConfirmPanel.continueButton", MostTapsToClaim},
        {"RockPartyMainMenu.buyButton", 2},
        {"SevenDayChallengePopUp.wholePropButton", MostTapsToClaim},
        {"SpirePackMainPanel.unlockButton", 2},
        {"TaskPassMainMenuV2.confirmButton", 1},
        {"TaskPassMainMenuV2.taskChestButton", 1},
        {"TaskPassMainMenuV2.activateButtton", 1},
        {"CardRewardMenu.batchOpenPackButton", 1},
        {"GuaranteeCardPackMenu.purchaseButton", 2},  // the first one comes while it still deals
        {"JokerMenuV2.useJokerCardButton", MostTapsToClaim},
        {"JokerConfirmMenuV2.confirmButton", MostTapsToClaim},
        {"JokerCardConvertRewardPanelV2.continueButton", MostTapsToClaim}};
    // Found anywhere in the name and in any case, and asked before the two patterns below, so a
    // button with both "free" and "ads" in its name gets no tap.
    static const std::regex costsOrLeaves(
        "dia|ads|skip|info|close|cancel|gray|lock|store|goto|gomerge|play", std::regex::icase);
    // "collectButton" counts as a claim, while "collectionButton" does not.
    static const std::regex claims("claim|collect(?!ion)|gacha|spin|flip|draw", std::regex::icase);
    static const std::regex takes("buy|purchase|free|start|^go|continue|action|^ok",
                                  std::regex::icase);
    // The table goes before the patterns, even where these would find something: "purchaseButton"
    // is worth one tap by its name, but two in GuaranteeCardPackMenu.
    if (const auto found = known.find(form + "." + button); found != known.end())
        return found->second;
    if (std::regex_search(button, costsOrLeaves)) return 0;
    return std::regex_search(button, claims)  ? MostTapsToClaim
           : std::regex_search(button, takes) ? MostTapsToTake
                                              : 0;
}

Vector2 PointOf(const PropLogic& prop) {
    return GameRun::PointOf(prop.GetSquare()->GetObject());
}
}  // namespace

SeasonPlayer::SeasonPlayer(GameRun& game, bool takesWeeklyPasses)
    : game(game), takesWeeklyPasses(takesWeeklyPasses) {
    // Inserting keeps what is already there, so when two lives answer the same form the earlier
    // one wins.
    for (const Life& life : Life::All())
        visitor.answers.insert(life.answers.begin(), life.answers.end());
    visitor.answers.try_emplace("MergeShopMenu", "closeButton");  // "back" leads to what sent there
    // Scenes such as the post dog's never stand in front, and are seen only here.
    game.afterFrame = [this] {
        // Frames are counted even without a UI, but nothing is looked at until there is one.
        if (++frames % FramesBetweenGlances != 0 || !GameManager::UI) return;
        for (const UIForm* form : GameManager::UI->GetAllLoadedUIForms())
            if (form->IsActive()) formsMet.insert(ClassOf(*form));
        if (atGlance) atGlance();
    };
    // This hook and the one above hold a pointer to this object, so it has to stay where it was
    // made.
    visitor.useScreen = [this](UIForm& form) { return Use(form); };
    // With this variable set in the environment, every tap is printed with the game's time.
    if (std::getenv("SEASON_TAPS"))
        visitor.afterTap = [this](const std::string& what) {
            std::printf("%s %s\n", visitor.Now().ToIso().c_str(), what.c_str());
        };
}

SeasonPlayer::~SeasonPlayer() {
    // The game is only borrowed and may run on after this object is gone, when the hook would call
    // into nothing.
    game.afterFrame = nullptr;
}

void SeasonPlayer::Visit(Evening evening) {
    // Off until the end of the visit, so an energy menu that comes up earlier is not answered with
    // a purchase.
    buysEnergy = false;
    taps.clear();
    formsInFront.clear();
    visitor.Settle();
    // Has to come right after the first Settle: so far the set holds only forms that came up
    // without a tap of this visit. Two forms of one class count once.
    unaskedPopups += static_cast<int>(formsInFront.size());

    visitor.Decorate();
    LookBehindEach<GeneralBehaviourControl>(&Visitor::GoToMap);
    PlayMainBoard();
    LookBehindEach<MergeBarUnit>(&Visitor::GoToBoard);
    LookBehindEach<GeneralBehaviourControl>(&Visitor::GoToBoard);
    ServeSpecialOrders();
    PlayMainBoard();  // with what the events have paid
    OpenChoiceBox();
    LookIntoStorage();
    LookIntoShop();
    // Set before the generators are tapped, since the menu that this may bring up is answered in
    // Use, which reads the flag.
    buysEnergy = evening == Evening::Long;
    TapGenerator(Generator::Spent);
    // A long evening makes six rounds, for 5 down to 0, each followed by play on the main board. A
    // short one makes a single round and only taps.
    for (int purchases = buysEnergy ? MostEnergyBought : 0; purchases >= 0; --purchases) {
        TapGenerator(Generator::Ready);
        if (buysEnergy) PlayMainBoard();
    }
    visitor.GoToMap();
}

// Without uses, or without energy for it, the game has something to offer.
void SeasonPlayer::TapGenerator(Generator which) {
    visitor.GoToBoard();
    // With more than 8 energy left, a tap on a ready generator would just use it, and the menu for
    // empty energy would not come.
    if (which == Generator::Ready && GameManager::PlayerData->GetEnergy() > EnergyOfATap) return;
    // Ready looks for a generator that can still generate, Spent for one that cannot. Only the
    // first match is tapped, and the list is not read again after that.
    for (const Ref<PropLogic>& prop : GameManager::Merge->GetAllProps()) {
        if (!prop || !prop->IsUsable() || prop->propData->propType != PropType::Generator_2 ||
            prop->CanGenerate() != (which == Generator::Ready))
            continue;
        TapTwice(PointOf(*prop));
        return visitor.GoToBoard();
    }
}

void SeasonPlayer::OpenChoiceBox() {
    visitor.GoToBoard();
    const PropLogic* box = LiveBoard::FindFree([](const PropLogic& prop) {
        return prop.propData->propType == PropType::ChooseOnFromThreePack_18;
    });
    // Without a free box on the board there is nothing to open.
    if (!box) return;
    TapTwice(PointOf(*box));
    visitor.GoToBoard();
}

// The first tap selects, the second one uses.
void SeasonPlayer::TapTwice(Vector2 point) {
    // The board is checked before each tap, so the second one is dropped when the first has
    // already set something off.
    for (int tap = 0; tap < 2 && Visitor::IsBoardAtRest(); ++tap) {
        game.Tap(point);
        game.Pass(0.6);
    }
}

void SeasonPlayer::LookIntoStorage() {
    // A tutorial step in progress is left alone; the storage is looked into on a later visit.
    if (TutorialFront::Get().HasCurrentStep()) return;
    if (!visitor.Open("storageButton", "MergeStorageMenu")) return;
    TakeOutGenerators();
    visitor.GoToBoard();
}

// Offers and empty purses lead there, too, but only some players meet them.
void SeasonPlayer::LookIntoShop() {
    // formsMet is never cleared, so once the shop has been seen, on whatever way, it is not opened
    // from here again.
    if (formsMet.contains("MergeShopMenu") || TutorialFront::Get().HasCurrentStep()) return;
    if (visitor.Open("shopButton", "MergeShopMenu")) visitor.GoToBoard();
}

// Late in the game the best generators come there by themselves.
void SeasonPlayer::TakeOutGenerators() {
    constexpr int TheirPage = 100;
    const Ref<MergeStorageMenu> menu = Visitor::FindShown<MergeStorageMenu>();
    const auto tab = std::ranges::find(menu->indexButtonList, TheirPage,
                                       [](auto& each) { return each->targetIndex; });
    // Gives up when the page has no tab, the tab is hidden or the tap does not land, so that slots
    // of another page are not emptied.
    if (tab == menu->indexButtonList.end() || !(*tab)->IsActive() || !visitor.Tap(**tab)) return;
    game.Pass(0.5);
    for (const Ref<MergeStorageSquare>& slot : menu->chessBoard->GetSquares())
        for (int tap = 0; tap < 2; ++tap) {  // the first one selects it
            // Asked again before each tap, because the tap before may have emptied the slot or
            // closed the menu.
            if (!menu || !slot || !slot->FilledProp || slot->FilledProp->IsShadowProp()) break;
            game.TapOn(slot->GetObject());
            game.Pass(0.5);
        }
}

void SeasonPlayer::PlayMainBoard() {
    visitor.GoToBoard();
    EagerPlayer eager(game);
    // The limit is checked first, so no move is made beyond it. Otherwise the play ends when the
    // eager player finds no move.
    for (int moves = 0; moves < MostMovesOnTheMainBoard && eager.MakeMove(); ++moves) {
        game.Pass(0.5);
        // A move can bring up something over the board, which must be gone before the next one.
        if (!Visitor::IsBoardAtRest()) visitor.GoToBoard();
    }
}

// The post dog's and the like, when what they ask for happens to lie on the board.
void SeasonPlayer::ServeSpecialOrders() {
    // Serves one order at most and then leaves the loop, as the cards found before the tap may be
    // gone after it.
    for (const auto* card : Scene::Root().FindAllBeneath<GeneralMergeTaskUnit>()) {
        if (!card->m_ClaimButton->IsActive()) continue;
        visitor.Tap(*card->m_ClaimButton);
        return visitor.GoToBoard();
    }
}

// Entrances come and go while they are tried, so each is looked for anew by its name.
template <class Door>
void SeasonPlayer::LookBehindEach(void (Visitor::*goThere)()) {
    (visitor.*goThere)();
    std::vector<std::string> doors;
    for (const Door* door : Scene::Root().FindAllBeneath<Door>()) {
        // Seen as a plain Component, so that the casts below can be tried whatever Door is. Order
        // cards and additional prop units are left out.
        const Component* unit = door;
        if (door->IsActive() && !dynamic_cast<const MergeTaskUnit*>(unit) &&
            !dynamic_cast<const AdditionalPropUnit*>(unit))
            doors.push_back(door->GetName());
    }
    for (const std::string& door : doors) {
        visitor.Tap(door);
        (visitor.*goThere)();
    }
}

// False when there is nothing more to do on it, and it may be closed.
bool SeasonPlayer::Use(UIForm& form) {
    // The first meeting of a class in a visit only waits and answers true, so that buttons are
    // searched for once they have come in. It also fills the set that Visit counts.
    if (formsInFront.insert(ClassOf(form)).second) {
        game.Pass(ClassOf(form) == "RockPartyMainMenu" ? 4 : 1);  // buttons come in, bubbles go
        return true;
    }
    // Answering false has the menu closed without a purchase.
    if (!takesWeeklyPasses && ClassOf(form) == "WeeklyPassDetailMenu") return false;
    // Goes before the search for buttons, because "dia" in their names makes TapsFor refuse them.
    // On a short evening the menu gets no such treatment.
    if (buysEnergy && ClassOf(form) == "MergeNoEnergyMenu") return BuyEnergy(form);
    if (ClassOf(form) == "JokerSelectionMenuV2")  // the first card that is missing
        return visitor.Tap("selectBox") && visitor.Tap("selectButton");
    if (const auto* jigsaw = dynamic_cast<JigsawActivityPanel*>(&form);
        jigsaw && LayPiece(*jigsaw->board))
        return true;
    // A popup over an event's board is handled by its buttons, although the board beneath is still
    // the current one.
    const bool isEventBoard = form.UIType != UIFormType::PopupUI &&
                              GameManager::Merge->RecentType > MergeComponentType::MainBoard_1;
    if (!isEventBoard) return PressPromisingButton(form);
    // A move can close the form, so it is watched through a Ref, and the form is not touched again
    // once that is empty.
    const Ref<UIForm> board = &form;
    bool hasMoved = false;
    // The move is counted only when the checks before it hold, and made only when the count allows
    // it. The count lasts for the visit, so coming back to the same board does not grant another
    // 80.
    while (board && Visitor::TopForm() == board.Get() && !RewardManager::Instance().IsBusy() &&
           !TutorialFront::Get().HasCurrentStep() &&
           ++taps["moves on " + ClassOf(form)] <= MostMovesOnAnEventBoard &&
           MoveOnEventBoard(form)) {
        hasMoved = true;
        game.Pass(0.5);
        visitor.WaitForTouch();
    }
    // The pass is tried only when no move was made at all; after moves the answer is true and the
    // pass waits for the next call.
    return hasMoved || (board && VisitPassOf(form));
}

// The count rises before the tap, so a tap that fails uses up one of the five tries as well.
bool SeasonPlayer::BuyEnergy(const UIForm& menu) {
    for (const Button* button : menu.GetObject().FindAllBeneath<Button>())
        if (button->IsActive() && button->GetName().ends_with("owerBuyWithDiaButton") &&
            ++taps["energy"] <= MostEnergyBought && visitor.Tap(*button))
            return true;
    return false;
}

// Once a visit: the count rises only while the door is shown, so a hidden door does not use up the
// chance.
bool SeasonPlayer::VisitPassOf(UIForm& board) {
    const auto* door = board.GetObject().FindBeneath<SmallBoardPassMapTopEntrance>();
    return door && door->IsActive() && ++taps["board pass"] == 1 && visitor.Tap(*door);
}

// Needs both a usable item and a piece in the tray, and only then counts. After eight pieces in a
// visit it answers false, and Use goes on to the buttons.
bool SeasonPlayer::LayPiece(const JigsawBoard& board) {
    if (JigsawActivityModel::Instance().GetUsableItemNum() == 0 ||
        !JigsawFinger::FirstInTray(board) || ++taps["jigsaw"] > MostTapsToClaim)
        return false;
    JigsawFinger::PlaceOne(game, board);
    return true;
}

// Taps one button and returns, since the tap may change the form whose buttons are being listed.
// The caller comes back for the next.
bool SeasonPlayer::PressPromisingButton(UIForm& form) {
    for (const Button* button : form.GetObject().FindAllBeneath<Button>()) {
        if (!button->IsActive() || !button->IsInteractable()) continue;
        // Offers for the weekly passes sit in a shop among others, so they are told apart by the
        // unit above the button.
        if (!takesWeeklyPasses && button->GetObject().FindAbove<WeeklyPassShopMenuUnit>()) continue;
        // Buttons of the same name on one form share this count: three "claimButton"s get eight
        // taps together, not eight each.
        int& count = taps[ClassOf(form) + "." + button->GetName()];
        if (count >= TapsFor(ClassOf(form), button->GetName()) ||
            !Visitor::CanBeTouched(button->GetObject()))
            continue;
        // Counted before the tap, so a button that does not react is given up in the end.
        ++count;
        return visitor.Tap(*button);
    }
    return false;
}

bool SeasonPlayer::MoveOnSideBoard(UIForm& form) {
    EventBoardPlayer player(visitor, {.screen = ClassOf(form)});
    // Digging is allowed only while a pickaxe is left, asked anew each time.
    player.mayDig = [] { return ExcavationActivityModel::Instance().Data.pickaxeNum > 0; };
    return player.Move();
}

// Makes one move and returns, in a fixed order: merge a pair, then use a prop, then let a waiting
// item drop. Merging first frees squares for what the other two bring.
bool SeasonPlayer::MoveOnEventBoard(UIForm& form) {
    static const std::set<std::string> sideBoards = {
        "SmallboardActivityBoard", "GateboardActivityBoard", "ExcavationActivityMainMenu"};
    if (sideBoards.contains(ClassOf(form))) return MoveOnSideBoard(form);
    const PropList props = GameManager::Merge->GetAllProps();
    for (const Ref<PropLogic>& onto : props) {
        const bool isFree = onto && onto->attachmentId == 0;
        if (!onto || onto->isMaxLevel || onto->IsPetrified() || onto->isSmallBoardBubble) continue;
        // The twin has to be free, as it is the one dragged; the prop it lands on may still be
        // under a cover.
        const PropLogic* twin = LiveBoard::FindFree([&](const PropLogic& other) {
            return &other != onto.Get() && other.propId == onto->propId;
        });
        // A twin that a cover refuses is tried once.
        if (!twin || (!isFree && ++taps[Format("cover at {0}", onto->GetSquare()->GetName())] > 1))
            continue;
        game.Drag(PointOf(*twin), PointOf(*onto), 0.1);
        return true;
    }
    for (const Ref<PropLogic>& prop : props) {
        const bool canBeUsed =
            prop && prop->IsUsable() && prop->propData->propType != PropType::DefaultProp_1;
        // Counted by kind and not by prop, so two props of the same id share twelve taps in a
        // visit.
        if (!canBeUsed || ++taps[Format("prop {0}", prop->propId)] > MostTapsOnAProp) continue;
        game.Tap(PointOf(*prop));
        return true;
    }
    for (const Button* button : form.GetObject().FindAllBeneath<Button>()) {
        const bool drops = button->GetName() == "bubbleButton" || button->GetName() == "itemButton";
        // Without an empty square the item has nowhere to go, so the button is not pressed.
        if (drops && button->IsActive() && GameManager::Merge->GetEmptySquareNum() > 0)
            return visitor.Tap(*button);
    }
    return false;
}
