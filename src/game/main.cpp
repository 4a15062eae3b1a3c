// murmelvale [--store FOLDER]: opens the window and plays.
#include <cstdio>

#include "engine/frame/Device.h"
#include "engine/frame/Engine.h"
#include "framework/util/Settings.h"
#include "game/Game.h"

int main(int count, char** arguments) {
    EngineSettings settings;
    settings.assetFolder = Device::AssetFolder();
    // Another store is another device of the same player: it shares the cloud and the settings,
    // whose cipher opens the saves there.
    settings.dataFolder = settings.cloudFolder = Device::DataFolder();
    if (count == 3 && std::string_view(arguments[1]) == "--store") {
        settings.dataFolder = arguments[2];
    } else if (count != 1) {
        std::fprintf(stderr, "murmelvale [--store FOLDER]\n");
        return 2;
    }
    try {
        Engine engine(settings);
        Settings::Load(settings.cloudFolder + "/settings.txt");
        Game::Start();
        engine.Run();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "Murmelvale cannot start: %s\n", error.what());
        return 1;
    }
}
