/*
 * Plays the real game through the gestures of a person and throws as soon as something is wrong.
 * Gestures go to the GameRun and then to Check, which looks at the error log, the ledger, the
 * squares against the save, and the time a mask has been up. Pass does so frame by frame. Which
 * watchers there are depends on the constructor: two of them start a ledger, the third another
 * hand and the promises. Front and ComeToRest tell a player what lies before it and when the board
 * is still.
 */
#include "tests/merge/chance/WatchedGame.h"

#include "engine/base/EngineLog.h"
#include "engine/draw/Graphic.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Device.h"
#include "engine/frame/Engine.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "merge/board/ActivityBoards.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/inventory/storage/MergeStorageBottomBar.h"
#include "merge/inventory/storage/MergeStorageMenu.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/bottombar/MergeBottomBar.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "rewards/RewardPanel.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Pupil.h"
#include "tests/harness/Screens.h"
#include "tests/harness/ScriptedServices.h"
#include "tests/harness/Visitor.h"
#include "ui/buttons/DelayButton.h"

namespace {
constexpr double SlowFrame = 1.0 / 15;  // between gestures: fewer frames for the same wait
// In seconds, both for a mask that stays up and for a board that does not come to rest.
constexpr double LongestWait = 15;

// Given events replace the list of features even when theirs is empty. The seed also picks the
// screen: 1203 leaves 0 when divided by three and gets 1080 by 1920.
GameRun::Settings SettingsOf(std::uint64_t seed, bool hasTutorial,
                             const std::optional<WatchedGame::Events>& events = {}) {
    constexpr Vector2Int Screens[] = {{1080, 1920}, {1080, 2400}, {1536, 2048}};
    GameRun::Settings settings;
    settings.begin = GameRun::Begin::Map;
    settings.assets = Device::AssetFolder();
    settings.seed = seed;
    settings.isNewcomer = hasTutorial;
    settings.features.names = {hasTutorial ? "Guide" : "Shop"};
    if (events) {
        settings.features.names = events->features;
        settings.start = events->start;
    }
    settings.screen = Screens[seed % std::size(Screens)];
    return settings;
}

// The arguments are worked out even when the demand holds, so they must be valid then too; only
// the text waits for a failure.
template <class... Args>
void Demand(bool holds, std::string_view otherwise, const Args&... arguments) {
    if (!holds) throw std::runtime_error(Format(otherwise, arguments...));
}

// An open storage decides alone, even if the board behind it has an undo of its own. Whether an ad
// is playing is left to the caller.
Ledger::Offers OffersOnScreen() {
    const auto* board = GameManager::UI->GetUIForm<MergeMainBoard>();
    const auto* storage = GameManager::UI->GetUIForm<MergeStorageMenu>();
    return {.undo = storage ? storage->bottomBar->cancelSaleArea->IsActiveSelf()
                            : board && board->gameBottomBar->cancelSaleArea->IsActiveSelf(),
            .energy = GameManager::UI->GetUIForm("MergeNoEnergyMenu") != nullptr};
}

// Of the board that is live.
std::string SavedBoard() {
    const MergeComponentType board = GameManager::Merge->RecentType;
    if (board == MergeComponentType::MainBoard_1)
        return MergeModel::Instance().Data.savedPropDistributedMap;
    const ActivityBoardKind* event = FindActivityBoard(board);
    // An event's board has a word for being empty. It becomes an empty text here, as does a board
    // that is not found, so the caller can read all saves alike.
    const std::string saved = event ? event->read() : "";
    return saved == "__EMPTY_BOARD__" ? "" : saved;
}

// Looks from the props to their squares, then from the squares to their props, and reads the save
// alongside. A prop without a square is let through here.
void CheckSquares() {
    const PropList props = GameManager::Merge->GetAllProps();
    if (props.empty()) return;
    for (const Ref<PropLogic>& prop : props) {
        const Square* square = prop->GetSquare();
        Demand(!square || square->GetFilledProp() == prop.Get(), "{0} shares its square",
               prop->propId);
    }
    const std::string saved = SavedBoard();
    // Start of the next entry in the save. Entries must stand in the order of the squares, divided
    // by '$', each beginning with row, column and id: 2#3#101555# for that prop in row 2, column
    // 3.
    std::size_t entry = 0;
    for (const Square* square : GameManager::Merge->GetSquares().All()) {
        const PropLogic* prop = square->GetFilledProp();
        if (!prop) continue;
        Demand(prop->GetSquare() == square, "{0} is on two squares", prop->propId);
        // Three numbers of at most 11 characters, three signs and the closing zero make 37.
        char begin[40];
        const int length =
            std::snprintf(begin, sizeof begin, "%d#%d#%d#", square->row, square->col, prop->propId);
        // The first condition guards the second: after the last entry the position can lie beyond
        // the end, where compare would throw an error of its own.
        Demand(entry < saved.size() && saved.compare(entry, length, begin) == 0,
               "The save lacks {0}", begin);
        // Without another '$' this ends one past the size, and with one at the very end just at
        // the size. Both count as the end below.
        entry = std::min(saved.find('$', entry), saved.size()) + 1;
    }
    Demand(entry >= saved.size(), "The save has props that the board has not");
}

// Returns words that follow the prop's id in a message, or null when it rests. The square is
// tested first because the last step measures the distance to it.
const char* UnrestOf(const PropLogic& prop) {
    const Prop* view = prop.GetProp();
    if (!prop.GetSquare()) return "without a square";
    if (!view || !view->GetObject().IsActive()) return "that cannot be seen";
    // Such a prop counts as resting once it has a square and can be seen; whether it is held or
    // moves is not asked.
    if (prop.attachmentId != 0 || prop.IsLevelRestricted()) return nullptr;
    if (prop.IsPetrified() || prop.IsImmovable()) return "that is held still";
    if (prop.GetMovementState() != PropMovementState::Static) return "in motion";
    const Vector2 off =
        view->GetTransform().GetPosition() - prop.GetSquare()->GetTransform().GetPosition();
    return off.Length() > 0.05f ? "beside its square" : nullptr;
}

// Empty when all rests.
std::string Unrest() {
    if (Screens::IsMasked()) return "a mask: " + GameManager::UI->PrintGlobalMaskState();
    if (!GameRun::OpenStep().empty()) return "the step " + GameRun::OpenStep();
    if (DelayButton::GetAnyDelayButtonIsPressed()) return "a pressed button";
    if (!MergeModel::Instance().Data.extraWaitingPropIdList.empty())
        return "a prop on its way to the reward area";
    for (const Square* square : GameManager::Merge->GetSquares().All())
        if (square->IsReserved()) return "a reserved square";
    // While a sale can be undone, one prop without a square is excused. A second one is unrest,
    // and so is the first when there is no undo.
    int undoable = OffersOnScreen().undo;
    for (const Ref<PropLogic>& prop : GameManager::Merge->GetAllProps()) {
        if (!prop->GetSquare() && undoable-- > 0) continue;
        if (const char* unrest = UnrestOf(*prop)) return Format("{0} {1}", prop->propId, unrest);
    }
    return {};
}
}  // namespace

// The order matters. What prepare gives is there before the ledger takes its first look, so it
// needs no deal, and the restart lets play begin from a fresh start.
WatchedGame::WatchedGame(std::uint64_t seed, const std::function<void(GameRun&)>& prepare,
                         Tally& tally, const std::optional<Events>& events)
    : game(SettingsOf(seed, false, events)) {
    EngineLog::PrintFrom(LogLevel::Error);
    MainBoard::Open(game);
    prepare(game);
    game.Restart();
    ledger.emplace(tally);
}

// Has no ledger, so Check skips the books. Only a game made here can be asked by ExpectAnswers,
// which needs the other hand and the promises.
WatchedGame::WatchedGame(std::uint64_t seed, DateTime start,
                         const std::function<void(GameRun&)>& prepare)
    : game(SettingsOf(seed, false, Events{{}, start})) {
    EngineLog::PrintFrom(LogLevel::Error);
    prepare(game);
    // Must be set before the restart, as it is for the next start.
    game.WakeAtNextStart(Features::Choice::Everything());
    game.Restart();
    otherHand.emplace(game, seed);
    promises.emplace(game);
}

// The books begin when the tutorial has reached this step, so what came before is not judged.
WatchedGame::WatchedGame(std::uint64_t seed, Tally& tally) : game(SettingsOf(seed, true)) {
    EngineLog::PrintFrom(LogLevel::Error);
    Pupil::PlayUntil(game, 0,
                     [] { return TutorialFront::Get().IsIn(MergeGuideType::MergeGuide_2_1); });
    ledger.emplace(tally);
}

// The log comes first, so that an error is reported itself and not by what it did to the books or
// the board.
void WatchedGame::Check(double seconds) {
    Demand(errors.text.empty(), "An error was logged: {0}", errors.text);
    Ledger::Offers offers = OffersOnScreen();
    offers.ad = GetRunningAd() != nullptr;
    if (ledger) ledger->Book(offers);
    CheckSquares();
    // An ad may cover the game for as long as it likes. Its time is not counted, and one check
    // without a mask sets the sum back to zero.
    maskedSeconds = Screens::IsMasked() && !GetRunningAd() ? maskedSeconds + seconds : 0;
    if (maskedSeconds > LongestWait)
        throw std::runtime_error("A mask stays up: " + GameManager::UI->PrintGlobalMaskState());
}

// A rest shorter than a sixtieth of a second is played as a full one, so slightly more time may
// pass than asked. Nothing happens for zero.
void WatchedGame::Pass(double seconds) {
    for (; seconds > 0; seconds -= SlowFrame) {
        const double frame = std::clamp(seconds, 1.0 / 60, SlowFrame);
        game.Frame(frame);
        Check(frame);
    }
}

// Asks whether the game still works after all that was done to it. The other hand is stilled
// first, so that it does not disturb the visitor, and its last moves are added to any fault.
void WatchedGame::ExpectAnswers() {
    otherHand->isAwake = false;
    try {
        Visitor visitor(game);
        visitor.GoToBoard();
        Demand(MainBoard::TakesDrags(game), "The board takes no touches");
        visitor.GoToMap();
    } catch (const std::exception& fault) {
        throw std::runtime_error(fault.what() + otherHand->LastMoves());
    }
    // Throws at the first entry, so the loop is passed only when the list is empty.
    for (const std::string& item : promises->Unpaid())
        throw std::runtime_error("More was shown than paid by " + item);
    // The visitor moves the game without Check, so the time counted before its visit no longer
    // holds.
    maskedSeconds = 0;
    Check();
}

void WatchedGame::Press(Vector2 point) {
    game.Press(point);
    Check();
}
void WatchedGame::Move(Vector2 point) {
    game.Move(point);
    Check();
}
void WatchedGame::Release() {
    game.Release();
    Check();
}
void WatchedGame::Back() {
    game.Back();
    Check();
}
void WatchedGame::Sleep(double seconds) {
    game.Sleep(seconds);
    Check();
}
void WatchedGame::TurnClock(double seconds) {
    // A negative number turns the clock back. The short sleep that follows lets the game return to
    // a changed time, and does the check.
    game.GetClock().SetUtc(game.GetClock().Utc().AddSeconds(seconds));
    Sleep(1);
}
void WatchedGame::Restart() {
    // Unlike a kill, this lets the game hear that it is quitting and gives it one frame before it
    // ends.
    App::Quit();
    Pass(1.0 / 60);
    KillAndRestart();
}
void WatchedGame::KillAndRestart() {
    game.KillAndRestart();
    Check();
}

ScriptedAds* WatchedGame::GetRunningAd() {
    return game.GetRunningAd();
}

// Names what a finger in the middle of the screen would meet. A reward panel wins if it blocks the
// board or lies above the graphic found there.
std::string WatchedGame::Front() {
    const RewardPanel* rewards = RewardManager::Instance().CurrentRewardPanel();
    if (rewards && rewards->BlockBoardInteraction()) return "RewardPanel";
    const Vector2 middle = Screen::FromWorld({0, 0});
    for (const Graphic* graphic : Scene::GraphicsAt(middle)) {
        if (rewards && rewards->GetObject().IsAbove(graphic->GetObject())) return "RewardPanel";
        std::string outermost;
        // Climbs up to the root and overwrites the name on the way, so a form within a form
        // answers with the outer one. Graphics that belong to no form are passed over.
        for (const SceneObject* each = &graphic->GetObject(); each; each = each->GetParent())
            if (const auto* form = each->Find<UIForm>()) outermost = form->UIFormName;
        if (!outermost.empty()) return outermost;
    }
    // Reached when no form has a graphic in the middle, as can be the case with the storage, the
    // board or the map.
    if (GameManager::UI->IsShown<MergeStorageMenu>()) return "MergeStorageMenu";
    return GameManager::UI->IsInMainBoard() ? "MergeMainBoard" : "MapTopPanelManager";
}

// True when the board is still, false when something else is in front or an ad plays. Both are
// asked anew after each frame, since a popup may open during the wait. Throws when unrest lasts
// for LongestWait, and Pass may throw before that.
bool WatchedGame::ComeToRest() {
    for (double waited = 0; Front() == "MergeMainBoard" && !GetRunningAd(); waited += SlowFrame) {
        const std::string unrest = Unrest();
        if (unrest.empty()) return true;
        Demand(waited < LongestWait, "The board does not come to rest: there is {0}", unrest);
        Pass(SlowFrame);
    }
    return false;
}
