// A late save on the fullest day of the calendar, with every feature awake.
#include <ctime>
#include <filesystem>

#include "bench/Bench.h"
#include "engine/base/EngineLog.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/output/Texture.h"
#include "engine/frame/Device.h"
#include "engine/scene/Scene.h"
#include "game/GameLists.h"
#include "tests/harness/Visitor.h"

namespace {
using Steady = std::chrono::steady_clock;

double Megabytes() {
    return static_cast<double>(Texture::GraphicsBytes()) / (1024 * 1024);
}

struct LateGame {
    GameRun game;
    Visitor visitor{game};

    explicit LateGame(bool pictures) : game(Settings(pictures)) {
        EngineLog::PrintFrom(LogLevel::Error);
        visitor.BecomePlayer(34, 88);
        game.WakeAtNextStart(Features::Choice::Everything());
        // Some events only announce themselves at a second visit.
        for (int visit = 0; visit < 3; ++visit) {
            game.Restart();
            visitor.GoToBoard();
        }
    }

    static GameRun::Settings Settings(bool pictures) {
        GameRun::Settings with;
        with.begin = GameRun::Begin::Map;
        with.assets = Device::AssetFolder();
        with.pictures = pictures;
        with.start = DateTime::Of(2026, 12, 26, 12);
        return with;
    }

    // The pages of the splash screen, the map and closed popups leave the graphics memory.
    void PlayOnForAMinute() {
        game.Pass(60);
        Renderer::DrawFrame();
    }

    // Milliseconds of each frame that `play` runs, sorted.
    template <class Play>
    std::vector<double> TimeFrames(Play play) {
        std::vector<double> times;
        auto last = Steady::now();
        game.afterFrame = [&] {
            times.push_back(
                std::chrono::duration<double, std::milli>(Steady::now() - last).count());
            last = Steady::now();
        };
        play();
        game.afterFrame = nullptr;
        std::sort(times.begin(), times.end());
        return times;
    }
};
}  // namespace

double StartLateGame() {
    LateGame late(true);
    const auto start = std::clock();
    late.game.KillAndRestart();
    late.game.Pass(0.5);
    Renderer::DrawFrame();
    Renderer::WaitUntilPainted();
    return static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
}

double RunLateBoard() {
    LateGame late(false);
    const auto times = late.TimeFrames([&] { late.game.Pass(5); });
    return times[times.size() / 2];
}

double ServeLateOrders() {
    LateGame late(false);
    const auto times = late.TimeFrames([&] {
        for (int order = 0; order < 3; ++order) late.visitor.ServeOrder();
    });
    return times[times.size() * 99 / 100];
}

double TexturesOfTheLateBoard() {
    LateGame late(true);
    late.PlayOnForAMinute();
    return Megabytes();
}

double TexturesAfterEveryScreen() {
    LateGame late(true);
    late.PlayOnForAMinute();
    const double before = Megabytes();
    for (const GameLists::Class& each : Features::Lists().classes) {
        if (!each.kind->fields || !each.kind->fields().Find("playPopUpAnim")) continue;  // no popup
        const std::string name = ShortTypeName(*each.kind->type);
        // A few popups are known by the name of their layout, and not by that of their class.
        if (!std::filesystem::exists(Device::AssetFolder() + "/layout/" + name + ".xml")) continue;
        GameManager::UI->ShowUIForm(name);
        late.game.Pass(0.5);
        Renderer::DrawFrame();
        GameManager::UI->HideUIForm(name);
        late.visitor.GoToBoard();
    }
    late.PlayOnForAMinute();
    return Megabytes() / before;
}
