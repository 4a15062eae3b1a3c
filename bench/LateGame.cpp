// A late save on the fullest day of the calendar, with every feature awake.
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

    // While the player does nothing.
    double FramesPaintedASecond() {
        constexpr int Seconds = 20;
        game.Pass(5);
        const int before = Renderer::PaintedFrames();
        for (int i = 0; i < Seconds * 60; ++i) {
            game.Frame();
            Renderer::DrawFrame();
        }
        return 1.0 * (Renderer::PaintedFrames() - before) / Seconds;
    }

    // Milliseconds of the processor for each frame that `play` runs, sorted.
    template <class Play>
    std::vector<double> TimeFrames(Play play) {
        std::vector<double> times;
        double last = ProcessorSeconds();
        game.afterFrame = [&] {
            const double now = ProcessorSeconds();
            times.push_back((now - last) * 1000);
            last = now;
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
    const double start = ProcessorSeconds();
    late.game.KillAndRestart();
    late.game.Pass(0.5);
    Renderer::DrawFrame();
    Renderer::WaitUntilPainted();
    return ProcessorSeconds() - start;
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

// Each stands for a frame of the display: one that equals the last is not painted.
double FramesPaintedOnTheRestingMap() {
    LateGame late(true);
    late.visitor.GoToMap();
    return late.FramesPaintedASecond();
}

double FramesPaintedOnTheRestingBoard() {
    LateGame late(true);
    return late.FramesPaintedASecond();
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
