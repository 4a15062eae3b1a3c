// From the start of the program to the map, as players wait for it, and the tables within.
#include "bench/Bench.h"
#include "engine/assets/Assets.h"
#include "engine/base/EngineLog.h"
#include "engine/draw/Renderer.h"
#include "engine/frame/Answers.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Device.h"
#include "tables/DataTableManager.h"
#include "tests/harness/GameRun.h"

// Seconds of the processor, its first and last picture included. What a graphics card does in the
// frames between is not.
double ReachMap() {
    GameRun::Settings settings;
    settings.begin = GameRun::Begin::Splash;
    settings.pictures = true;
    settings.assets = Device::AssetFolder();
    settings.script = nullptr;
    const double start = ProcessorSeconds();
    GameRun game(settings);
    EngineLog::PrintFrom(LogLevel::Error);
    game.Pass(1);
    Renderer::DrawFrame();
    if (!game.Until(&GameRun::IsOnMap, 60)) throw std::runtime_error("the map is not reached");
    game.Pass(0.5);
    Renderer::DrawFrame();
    return ProcessorSeconds() - start;
}

double ReadTables() {
    EngineLog::PrintFrom(LogLevel::Error);
    Clock::Start(std::make_shared<HandClock>(DateTime::Of(2026, 5, 4)));
    Assets::Open(Device::AssetFolder(), "");
    const double time = Milliseconds([] {
        DataTableManager tables;
        std::size_t read = 0;
        const auto done = Always([&read] { ++read; });
        for (auto& kind : AllTables()) tables.CreateDataTable(kind).ReadData(kind.name, done, {});
        for (int frame = 0; frame < 100 && read < AllTables().size(); ++frame) {
            Clock::BeginFrame();
            Answers::Deliver();
        }
        if (read < AllTables().size()) throw std::runtime_error("a table cannot be read");
    });
    Assets::Close();
    Answers::Stop();
    return time;
}
