// Plays a list of actions without a display and takes pictures: see Usage.
#include <unistd.h>

#include <cinttypes>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <functional>
#include <iostream>
#include <map>
#include <sstream>

#include "debug/cheats/Cheats.h"
#include "debug/tools/SimDevice.h"
#include "debug/tools/TestSaves.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Device.h"
#include "engine/frame/Input.h"
#include "game/GameLists.h"
#include "map/MapDecorationBGPanel.h"
#include "map/decoration/DecorationModel.h"
#include "merge/board/model/MergeModel.h"
#include "merge/inventory/BubbleManager.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "tests/harness/Belongings.h"
#include "tests/harness/BoardEvents.h"
#include "tests/harness/Crowding.h"
#include "tests/harness/EagerPlayer.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Pupil.h"
#include "tests/harness/Screens.h"
#include "tests/lives/LifeRun.h"
#include "tools/playback/Openings.h"

namespace {
// Printed as it stands when the command line is not understood. A new action needs a line here
// besides its entry in `actions`, and a new option one besides its branch in main.
constexpr const char* Usage =
    R"(look [--screen 1080x2400] [--store FOLDER] [--assets FOLDER] [--from splash|map|screens]
     [--cloud FOLDER] [--date 2026-12-24] [--only FEATURE,FEATURE] [--tutorial on|done]
     [--language de] [--seed 2] ACTIONS
ACTIONS is a file, or - for the keyboard, with one action a line:
  wait SECONDS            the game goes on
  tap X Y                 points are layout units from the top left
  tap NAME                the object of that name or class
  open SCREEN [NUMBER]    shows the screen of that class, told this number: a story, an area ...
  drag X Y X Y
  press X Y, move X Y, release      a drag in its parts, for pictures in between
  board                   opens the board; its squares are ROW COLUMN, from 0 0 to 8 6
  put PROP ROW COLUMN [ATTACHMENT]  in place of what lies there; PROP 0 empties the square
  clear                   takes all props off the board
  bubbles                 from now on each merge brings a bubble
  tap-square ROW COLUMN
  drag-square ROW COLUMN ROW COLUMN
  feature NAME [STATION]  begins anew on a day, level and wave at which this feature runs, and
                          plays its life up to that station; alone it lists the names
  lesson STEP             plays until the tutorial shows this step, such as MergeGuide_12_4
  follow                  does what the tutorial's finger shows
  settle                  answers all popups
  decorate                takes the village's next steps while the coins last
  serve                   serves the oldest order, with props that come from nowhere
  credit TYPE|ID|COUNT    gives the player an item
  reward PANEL ITEMS      pays items and presents them: DefaultRewardPanel 1|1002|50;1|1003|5
  screens FOLDER NAME     a picture of each screen of that feature; see tools/screens
  level N                 the player's level
  player LEVEL WAVE       a player who has come so far, at the first order of that wave
  area AREA STEPS         the map in this area, with so many of its steps done
  moves COUNT             plays an event's board with a finger, from the last "feature" of that event;
                          it is given more whenever nothing is left to drop
  play ORDER              plays with a finger until this order and all before it are served
  film FOLDER             from now on takes a picture of each lesson and screen that comes, and of
                          the board after each order
  squares                 prints what lies on the board
  own                     prints what the player owns, and what changed since the last time
  save NAME               for the developer console of the game whose folder is --cloud
  type TEXT               into the field that was tapped
  back                    the back key
  phone NAME              the notch of an iPhoneX, iPhoneXsMax, Pixel3XL_LSL or iPhone14Pro; None: none
  clock +HOURS            the device sleeps so long
  date +HOURS             the player sets the device's date forward, or back with -HOURS
  zone +HOURS             the player travels to where clocks are so far ahead of UTC, or behind it
  restart                 quits and starts anew with what was saved
  shot FILE.png           a picture of the screen
  crowded                 prints which texts and items of the front screen lack room
  # a remark
Without --store the player is new, but has done the main tutorial unless --tutorial is on.
Stores with the same --cloud share an account and its save.
The game is on the map, unless --from says otherwise. MURMELVALE_LOG=all prints its whole log.
)";

// Thrown for a mistake in the list of actions. Play catches it, puts file and line before its
// words and ends the list.
class WrongAction : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Takes the next word of the line as a T and throws when there is none or it does not convert. A
// string ends at the first blank, so names with blanks need another way, as in Tap.
template <class T>
T Next(std::istream& words) {
    T value{};
    if (!(words >> value)) throw WrongAction("something is missing or is no number");
    return value;
}

Vector2 NextPoint(std::istream& words) {
    const auto x = Next<float>(words);
    return {x, Next<float>(words)};
}

// Knows the button that leads on from each popup that the back key does not end.
Visitor WhoAnswers(GameRun& game) {
    // Lives know the answers to their own features' popups. Here the answers of all lives are
    // gathered, because an action may be used while any feature runs.
    Visitor visitor(game);
    for (const Life& life : Life::All())
        visitor.answers.insert(life.answers.begin(), life.answers.end());
    return visitor;
}

void Tap(GameRun& game, std::istream& words) {
    // Takes the whole rest of the line, for a name may contain blanks. If it begins with two
    // numbers it is a point: "540 1200" is tapped there, "Some Button" is sought by name.
    std::string rest;
    std::getline(words >> std::ws, rest);
    std::istringstream point(rest);
    Vector2 at;
    if (point >> at.x >> at.y) {
        game.Tap(at);
    } else {
        // The visitor tries the name first; the game's own search follows when the visitor finds
        // nothing to tap.
        if (!Visitor(game).Tap(rest)) game.TapOn(rest);
    }
}

// The path is one word and ends at the first blank, also when ShootScreens hands it over in a
// stream of its own. It is printed after the picture has been written, so the output lists the
// pictures that were made.
void Shot(GameRun& game, std::istream& words) {
    const auto file = Next<std::string>(words);
    if (!game.Shot(file)) throw WrongAction("cannot write " + file);
    std::printf("%s\n", file.c_str());
}

void PrintCrowding() {
    for (const std::string& line : Crowding::Find()) std::puts(line.c_str());
}

Vector2 NextSquare(std::istream& words) {
    // The row is read into a local first: the order in which a call's arguments are evaluated is
    // not fixed, and row and column must not change places.
    const auto row = Next<int>(words);
    return MainBoard::PointOf(row, Next<int>(words));
}

void Put(GameRun& game, std::istream& words) {
    const auto prop = Next<int>(words), row = Next<int>(words), column = Next<int>(words);
    int attachment = 0;
    // The attachment may be missing; then reading fails and it stays 0.
    words >> attachment;
    // Prop 0 empties the square, so getting nothing back is right for it and an error for other
    // ids.
    if (!MainBoard::Put(game, prop, row, column, attachment) && prop != 0)
        throw WrongAction("there is no such prop");
}

void SetLevel(GameRun& game, std::istream& words) {
    // Only a player of the first level is given the first board.
    if (GameRun::IsOnMap() && !MergeModel::Instance().HadBoard()) {
        // Going to the board and back once makes that first board exist before the level changes.
        // Without it, a new player told "level 20" would come to the board too late for it.
        MainBoard::Open(game);
        game.Back();
        game.Pass(1);
    }
    MainBoard::SetLevel(game, Next<int>(words));
}

void PlayThrough(GameRun& game, std::istream& words) {
    const auto order = Next<int>(words);
    // The game's clock, not that of the wall: the minutes printed are those the player would have
    // spent, however quickly they were computed.
    const double begin = Clock::Time();
    EagerPlayer player(game);
    player.GetBackToTheBoard();  // after hours asleep the game is about to go to the map
    player.PlayThrough(order);
    const PlayerDataComponent& now = *GameManager::PlayerData;
    std::printf("order %d: %.1f minutes played, %d waited; level %d, %d energy, %d coins\n", order,
                (Clock::Time() - begin) / 60, player.GetMinutesWaited(), now.GetAnimLevel(),
                now.GetEnergy(), now.GetCurCoin());
}

void PlayEventBoard(GameRun& game, std::istream& words) {
    const auto moves = Next<int>(words);
    Visitor visitor(game);
    auto player = PlayerOfTheRunningBoard(visitor);
    if (!player) throw WrongAction("no event with a board runs");
    int left = moves;
    try {
        // Counts down at each asking: with 3 moves the answer is no at 3, 2 and 1, and yes at the
        // fourth asking. A count of 0 stops at once.
        player->PlayUntil([&] { return left-- < 1; });
    } catch (const std::runtime_error& stuck) {
        // The reason is printed and not thrown again, so the list goes on with its next action.
        std::printf("%s\n", stuck.what());  // also where an event has no more to give
    }
}

// Takes a picture whenever something else has come before the player.
class Film {
public:
    Film(GameRun& game, std::string folder) : game(game), folder(std::move(folder)) {}

    // Runs after each frame and waits until the same scene has stood for a while. A change sets
    // the count to 0, so the picture is due at the 16th frame in a row with the same name. The
    // count is compared for equality, so a scene that stays is not taken again, and lastShot keeps
    // it from a second picture when something without a picture of its own came in between.
    void AfterFrame() {
        constexpr int FramesUntilItStands = 15;
        // Letting the game pass runs frames that come back to this method; isShooting ends those
        // calls at once. While a finger is down the count rests, so no picture is taken in the
        // midst of a drag.
        if (isShooting || Input::TouchCount() > 0) return;
        const std::string now = Scene();
        frames = now == scene ? frames + 1 : 0;
        scene = now;
        if (frames != FramesUntilItStands || now.empty() || now == lastShot) return;
        isShooting = true;
        game.Pass(0.8);  // until its entrance is over
        isShooting = false;
        lastShot = now;
        // Four digits keep the files in order when sorted by name: 0001, 0002 and so on.
        game.Shot(Format("{0}/{1:D4}-{2}.png", folder, ++shots, now));
    }

private:
    // Names what stands before the player; an empty name means that no picture is wanted. This is
    // so before the map is reached, when no form is on top, and while a lesson has not yet shown
    // its gesture. A lesson goes before the form beneath it.
    static std::string Scene() {
        if (!GameRun::IsOnMap()) return "";
        if (Pupil::IsTaught())
            return Pupil::FindGesture() ? std::string(EnumName(TutorialFront::Get().CurrentStep()))
                                        : "";
        const UIForm* top = Visitor::TopForm();
        if (!top || top->UIFormName != "MergeMainBoard") return top ? top->UIFormName : "";
        // The number of finished orders is part of the name, so each served order makes a new
        // scene: after board12 comes board13, though the form is the same.
        return Format("board{0}", GameManager::MergeTask->GetFinishedMergeTaskIds().size());
    }

    // The film hangs on this game's own afterFrame, so it must not be kept beyond the game.
    GameRun& game;
    const std::string folder;
    std::string scene, lastShot;
    int frames = 0, shots = 0;
    bool isShooting = false;
};

void BeginFilm(GameRun& game, std::istream& words) {
    const auto folder = Next<std::string>(words);
    std::filesystem::create_directories(folder);
    // The film is shared, so copies of the function go on with the same counts. Another "film"
    // puts a new one in its place, which numbers its pictures from 0001 again.
    game.afterFrame = [film = std::make_shared<Film>(game, folder)] { film->AfterFrame(); };
}

void PlayUntilLesson(GameRun& game, std::istream& words) {
    constexpr int LastOrderWithLessons = 11301;
    const auto step = Next<std::string>(words);
    const auto hasCome = [&] {
        // The step alone is not enough: its gesture must be on the screen too, or there would be
        // nothing to follow yet.
        return EnumName(TutorialFront::Get().CurrentStep()) == step && Pupil::FindGesture();
    };
    // Playing ends with the last order that has lessons, so a mistyped step leads to an error and
    // not to endless play.
    if (!Pupil::PlayUntil(game, LastOrderWithLessons, hasCome))
        throw WrongAction("that step does not come");
    Pupil::WaitForLesson(game);
}

void PrintBelongings(GameRun& game, std::istream&) {
    // Outlives the call and also a change of game. The first call has nothing to compare with; a
    // call after "feature" compares the new player with the one before.
    static std::optional<Belongings> last;
    game.Frame();  // the board of this moment joins its record at the end of a frame
    Belongings now = Belongings::Now();
    std::printf("The player owns\n%s", now.Text().c_str());
    if (last) std::printf("Since the last time\n%s", now.ChangesSince(*last).c_str());
    last = std::move(now);
}

void PresentReward(GameRun&, std::istream& words) {
    // The panel is checked before anything is owed to the player, so a wrong name leaves the
    // rewards untouched.
    const auto panel = EnumFromName<RewardPanelType>(Next<std::string>(words));
    if (!panel) throw WrongAction("there is no such panel");
    std::vector<MergeItemData> items;
    // The items are a single word, parted by semicolons without blanks, such as
    // 1|1002|50;1|1003|5.
    MergeItemData::ParseMergeItemDataList(Next<std::string>(words), items);
    RewardManager::Instance().AddNeedGetReward(items, "Test");
    RewardManager::Instance().ShowNeedGetRewards(*panel, false);
}

void ShowArea(GameRun& game, std::istream& words) {
    const auto area = Next<int>(words);
    const auto steps = Next<int>(words);
    Cheats::SetDecorationAreaToTargetID(area);
    // Steps count from 0. A number beyond the area's last step finds no item and is passed over,
    // so a large count completes the area.
    for (int i = 0; i < steps; ++i)
        if (const DecorateItem* step = DecorationModel::GetTargetDecorationItem(area, i))
            DecorationModel::Instance().SetDecorationType(step->ID, DecorationState::Decorated);
    game.Pass(0.1);
    // The background is changed after the steps are marked, so that it is built from their new
    // state. The panel is used without a check, which is one reason why "area" is wrapped in
    // OnMap.
    MapDecorationBGPanel::Find()->ChangeDecorationArea();
    game.Pass(1);
}

using Command = std::function<void(GameRun&, std::istream&)>;

// Before the map there is no player yet who could own or be given something.
Command OnMap(Command command) {
    // The check runs when the action is played, not when the table is made, so the same entry
    // fails early in a list and works later on.
    return [command = std::move(command)](GameRun& game, std::istream& words) {
        if (!GameRun::IsOnMap()) throw WrongAction("the game has not reached the map yet");
        command(game, words);
    };
}

// Holds the actions that need nothing but the game and the rest of their line. "feature" and
// "screens" replace the game itself, so Play hands them to the Stage instead.
const std::map<std::string, Command> actions{
    {"wait", [](GameRun& game, std::istream& words) { game.Pass(Next<double>(words)); }},
    {"tap", Tap},
    {"drag",
     [](GameRun& game, std::istream& words) {
         // The first point is read in a statement of its own. Two reads within one call could
         // happen in either order, and the drag might run backwards.
         const Vector2 from = NextPoint(words);
         game.Drag(from, NextPoint(words));
     }},
    {"press", [](GameRun& game, std::istream& words) { game.Press(NextPoint(words)); }},
    {"move", [](GameRun& game, std::istream& words) { game.Move(NextPoint(words)); }},
    {"release", [](GameRun& game, std::istream&) { game.Release(); }},
    {"board", [](GameRun& game, std::istream&) { MainBoard::Open(game); }},
    {"put", Put},
    {"clear", [](GameRun& game, std::istream&) { MainBoard::Clear(game); }},
    {"bubbles",
     [](GameRun&, std::istream&) { BubbleManager::Instance().debugMode_alwaysPopBubble = true; }},
    {"tap-square", [](GameRun& game, std::istream& words) { game.Tap(NextSquare(words)); }},
    {"drag-square",
     [](GameRun& game, std::istream& words) {
         // Read beforehand for the same reason as in "drag": the squares must come in the order of
         // the line.
         const Vector2 from = NextSquare(words);
         game.Drag(from, NextSquare(words));
     }},
    {"phone",
     [](GameRun& game, std::istream& words) {
         const auto device = EnumFromName<SimDevice>(Next<std::string>(words));
         if (!device) throw WrongAction("nobody knows that phone");
         Simulate(*device);
         game.Pass(0.1);
     }},
    {"level", OnMap(SetLevel)},
    {"player",
     [](GameRun& game, std::istream& words) {
         const auto level = Next<int>(words);
         WhoAnswers(game).BecomePlayer(level, Next<int>(words));
     }},
    {"area", OnMap(ShowArea)},
    {"play", PlayThrough},
    {"moves", PlayEventBoard},
    {"film", BeginFilm},
    {"lesson", PlayUntilLesson},
    {"follow", [](GameRun& game, std::istream&) { Pupil::Follow(game); }},
    {"squares", [](GameRun&, std::istream&) { std::fputs(MainBoard::Picture().c_str(), stdout); }},
    {"own", OnMap(PrintBelongings)},
    {"open",
     [](GameRun& game, std::istream& words) {
         const auto screen = Next<std::string>(words);
         int number = 0;
         // A missing number differs from 0: without one the screen is told nothing, with 0 it is
         // told 0.
         words >> number ? Screens::Open(game, screen, number) : Screens::Open(game, screen);
     }},
    {"save",
     [](GameRun&, std::istream& words) {
         const auto name = Next<std::string>(words);
         if (!TestSaves::Export(name)) throw WrongAction("cannot write the save " + name);
     }},
    {"type",
     [](GameRun& game, std::istream& words) {
         // Takes one word, up to the first blank. The frame after it lets the field receive the
         // text before the next action.
         Input::FeedText(Next<std::string>(words).c_str());
         game.Frame();
     }},
    {"back", [](GameRun& game, std::istream&) { game.Back(); }},
    {"clock", [](GameRun& game, std::istream& words) { game.Sleep(Next<double>(words) * 3600); }},
    {"date",
     [](GameRun& game, std::istream& words) {
         // Unlike "clock", this moves the date without letting the hours pass: "date -24" sets it
         // back a day. The second of sleep afterwards gives the game an occasion to notice.
         game.GetClock().SetUtc(game.GetClock().Utc().AddSeconds(Next<double>(words) * 3600));
         game.Sleep(1);
     }},
    {"zone",
     [](GameRun& game, std::istream& words) {
         // The sign is turned because TZ counts the other way round: "zone +2" becomes HERE-2, two
         // hours ahead of UTC, and "zone -5" becomes HERE5.
         setenv("TZ", Format("HERE{0}", -Next<int>(words)).c_str(), 1);  // what TZ adds gives UTC
         game.Sleep(1);
     }},
    {"restart", [](GameRun& game, std::istream&) { game.Restart(); }},
    {"shot", Shot},
    {"crowded", [](GameRun&, std::istream&) { PrintCrowding(); }},
    {"settle", [](GameRun& game, std::istream&) { WhoAnswers(game).Settle(); }},
    {"decorate", [](GameRun& game, std::istream&) { WhoAnswers(game).Decorate(); }},
    {"serve", [](GameRun& game, std::istream&) { WhoAnswers(game).ServeOrder(); }},
    {"reward", OnMap(PresentReward)},
    {"credit", OnMap([](GameRun& game, std::istream& words) {
         Visitor(game).Credit(MergeItemData(Next<std::string>(words)));
     })},
};

// The game that the actions play: a plain one, until a feature's life takes its place.
class Stage {
public:
    explicit Stage(GameRun::Settings settings) : settings(std::move(settings)) {}
    // Asks first whether a game has begun, since Game() would otherwise start a plain one merely
    // to leave it.
    ~Stage() {
        if (life || plain) Game().Leave();
    }

    // The plain game starts when it is first needed. A list that opens with "feature" therefore
    // never starts one, and once a life runs, it goes before the plain game.
    GameRun& Game() {
        if (!life && !plain) plain.emplace(settings);
        return life ? life->game : *plain;
    }

    // Name and station are checked before Begin, so a wrong word leaves the running game as it is.
    // Without a name the features are listed; without a station the life begins but none of its
    // stations is played.
    void PlayFeature(std::istream& words) {
        std::string name, last;
        if (!(words >> name)) return ListFeatures();
        words >> last;
        const Life* found = Life::Find(name);
        if (!found) throw WrongAction("no life is called " + name);
        const auto& stations = found->stations;
        const auto end = std::ranges::find(stations, last, &Life::Station::name);
        if (!last.empty() && end == stations.end()) throw WrongAction("it has no station " + last);
        Begin(*found);
        if (last.empty()) return;
        // Includes the station that was named: of A, B and C, asking for B plays A and B. The
        // check above makes sure that `end` is a real station here.
        for (auto each = stations.begin(); each <= end; ++each) life->Play(each->play);
    }

    // Each form as the feature's life meets it; then those that it has not met, opened by name.
    void ShootScreens(std::istream& words) {
        const auto folder = Next<std::string>(words), name = Next<std::string>(words);
        if (name == Openings::Rewards) return ShootRewardPanels(folder);
        const Life* found = Life::Find(name);
        // A feature without a life gets one with no stations. It is kept in a member because the
        // run begun from it stays in `life` after this method returns.
        lifeless = {.feature = name == Openings::Rest ? "Board" : name};
        const Life& played = found ? *found : lifeless;
        // The screens still without a picture. Both passes take from this set, so a screen met in
        // the first is not opened again in the second.
        std::set<std::string> left = Openings::ScreensOf(found ? found->feature : name);
        const auto shoot = [&](const std::string& form) {
            // Time for the screen's entrance to end. It may have closed in the meantime, hence the
            // check that follows.
            Game().Pass(1.2);
            // One with a skin is not called like its class.
            if (!Visitor::FindShown(form) && !GameManager::UI->IsShown(form)) return;
            // Shot reads its path from the words of an action, so the path is wrapped in a stream.
            std::istringstream file(folder + "/" + name + "-" + form + ".png");
            Shot(Game(), file);
            PrintCrowding();
            // Taken off the list after the picture is written. A screen that had closed too soon
            // stays on it for the second pass.
            left.erase(form);
        };
        Begin(played);
        // Shoots a form as soon as the life reports it, while it still stands in its natural
        // surroundings.
        life->atNewMoment = [&](const std::string& moment) {
            if (left.contains(moment)) shoot(moment);
        };
        // What the player closes at once has not stood long enough for that.
        life->visitor.useScreen = [&](const UIForm& form) {
            // This name is the form's class and hides the feature's name outside. The files are
            // still named after the feature, as `shoot` was made before.
            const std::string name = ShortTypeName(typeid(form));
            if (left.contains(name)) shoot(name);
            return false;
        };
        for (auto& station : played.stations) life->Play(station.play);
        life->PlayEnd();

        // A fresh game for the second pass, since the first has been played to its end. The two
        // functions set above went with the old run, so from here on pictures are taken only by
        // the loop below.
        Begin(played);
        // The first station brings the game to where the feature has begun, as its screens may
        // need its data.
        if (found) life->Play(found->stations.front().play);
        // Goes through a copy, because `shoot` erases from the set itself.
        for (const std::string& form : std::set(left)) {
            // A form that already stands there is shot as it is and left open; Settle deals with
            // it before the next one is opened.
            if (Visitor::FindShown(form)) {
                shoot(form);
                continue;
            }
            // Popups left from before are answered first and the form is hidden after its picture,
            // so that no screen covers the next.
            life->visitor.Settle();
            Openings::Show(life->visitor, form);
            shoot(form);
            GameManager::UI->HideUIForm(form);
        }
    }

private:
    void ShootRewardPanels(const std::string& folder) {
        constexpr double UntilAllLies = 3;
        lifeless = {.feature = "Player"};
        Begin(lifeless);
        for (const std::string& panel : Openings::RewardPanels()) {
            // Ends the panel shown before this one, so that two do not lie over each other.
            life->visitor.Settle();
            Openings::ShowRewardPanel(panel);
            // Longer than for other screens, as the items of a reward need time to come to rest.
            Game().Pass(UntilAllLies);
            std::istringstream file(Format("{0}/{1}-{2}.png", folder, Openings::Rewards, panel));
            Shot(Game(), file);
        }
    }

    // Neither the plain game nor an earlier life is still there when the new one is made: reset
    // ends the first, and emplace destroys the old value before it builds another. Two games at
    // once would share the same managers.
    void Begin(const Life& next) {
        plain.reset();
        life.emplace(next, settings);
    }

    static void ListFeatures() {
        std::set<std::string> listed;
        for (const Life& each : Life::All()) {
            std::string line = each.Name();
            for (auto& station : each.stations) line += " " + station.name;
            std::puts(line.c_str());
            listed.insert(each.Name());
        }
        // Adds the features that have classes but no life. The insertion succeeds once per name,
        // so none is printed twice.
        for (auto& each : Features::Lists().classes)
            if (listed.insert(each.feature).second)
                std::printf("%s (screens only)\n", each.feature.c_str());
        for (const char* more : {Openings::Rewards, Openings::Rest})
            std::printf("%s (screens only)\n", more);
    }

    // The same for each game begun here, so store, language and seed hold after a change of
    // feature too.
    const GameRun::Settings settings;
    // Declared before `life`, and so destroyed after the run that was begun from it.
    Life lifeless;
    std::optional<GameRun> plain;
    std::optional<LifeRun> life;
};

const std::map<std::string, GameRun::Begin> begins{{"splash", GameRun::Begin::Splash},
                                                   {"map", GameRun::Begin::Map},
                                                   {"screens", GameRun::Begin::Screens}};

// False when a line was wrong.
bool Play(Stage& stage, std::istream& list, const std::string& name) {
    // Counts blank lines and remarks as well, so the number in a message is the one an editor
    // shows.
    int number = 0;
    for (std::string line; std::getline(list, line);) {
        ++number;
        // Each line has a stream of its own. What an action leaves unread is dropped with it and
        // cannot spill into the next line.
        std::istringstream words(line);
        std::string what;
        if (!(words >> what) || what[0] == '#') continue;
        try {
            const auto action = actions.find(what);
            if (action != actions.end()) {
                // Asking for the game here starts the plain one if none runs yet.
                action->second(stage.Game(), words);
            } else if (what == "feature") {
                stage.PlayFeature(words);
            } else if (what == "screens") {
                stage.ShootScreens(words);
            } else {
                throw WrongAction("there is no action " + what);
            }
        } catch (const std::exception& error) {
            // The first error ends the list, as later actions build on what the earlier ones have
            // done. Errors thrown by the game itself are caught here too.
            std::fprintf(stderr, "%s:%d: %s\n", name.c_str(), number, error.what());
            return false;
        }
    }
    return true;
}
}  // namespace

int main(int count, char** arguments) {
    GameRun::Settings settings;
    settings.pictures = true;
    settings.script = nullptr;
    // Everything runs unless --only names a choice.
    settings.features = Features::Choice::Everything();
    settings.begin = GameRun::Begin::Map;
    settings.assets = Device::AssetFolder();
    std::string list;
    bool understood = true;
    for (int i = 1; i < count; ++i) {
        const std::string word = arguments[i];
        const bool option = word.rfind("--", 0) == 0;
        // An option takes the next word as its value, whatever it looks like, and an empty one at
        // the end of the line. A lone "-" has a single dash, so it counts as the list and not as
        // an option.
        const char* value = option && i + 1 < count ? arguments[++i] : "";
        if (word == "--screen") {
            // Both numbers must be read. Here and below a failure is gathered in `understood`,
            // which never turns true again, and Usage is printed after the loop.
            understood &= std::sscanf(value, "%dx%d", &settings.screen.x, &settings.screen.y) == 2;
        } else if (word == "--store") {
            settings.data = value;
        } else if (word == "--cloud") {
            settings.cloud = value;
        } else if (word == "--assets") {
            settings.assets = value;
        } else if (word == "--from") {
            const auto begin = begins.find(value);
            understood &= begin != begins.end();
            // The entry is used after the check, since an unknown word finds none.
            if (understood) settings.begin = begin->second;
        } else if (word == "--tutorial") {
            settings.isNewcomer = std::string_view(value) == "on";
            understood &= settings.isNewcomer || std::string_view(value) == "done";
        } else if (word == "--language") {
            Device::PretendLanguage(value);
        } else if (word == "--seed") {
            understood &= std::sscanf(value, "%" SCNu64, &settings.seed) == 1;
        } else if (word == "--only") {
            // Starts from an empty choice in place of everything; "A,B" adds two names.
            settings.features = {};
            std::istringstream names(value);
            for (std::string name; std::getline(names, name, ',');)
                settings.features.names.push_back(name);
        } else if (word == "--date") {
            // The day begins at noon UTC: 2026-12-24 becomes 2026-12-24T12:00:00Z. A date that
            // cannot be read keeps the former start and counts as not understood.
            const auto date = DateTime::FromIso(std::string(value) + "T12:00:00Z");
            understood &= date.has_value();
            settings.start = date.value_or(settings.start);
        } else {
            // Comes to this branch for an unknown option, which is an error, or for the list,
            // which may be given once.
            understood &= !option && list.empty();
            list = word;
        }
    }
    if (!understood || list.empty()) {
        std::fputs(Usage, stderr);
        return 2;
    }
    std::ifstream file(list);
    // With "-" the file did not open, but it is not looked at either: `in` is then the keyboard.
    std::istream& in = list == "-" ? std::cin : file;
    if (!in) {
        std::fprintf(stderr, "cannot read %s\n", list.c_str());
        return 1;
    }
    try {
        // The stage lives within the try, so the game is left before main returns, and errors on
        // the way are printed. The program ends with 0 when all lines were played, 1 when
        // something failed and 2 when the command line was wrong.
        Stage stage(settings);
        return Play(stage, in, list) ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
