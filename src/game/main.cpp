// Opens the window and plays.
#include <chrono>
#include <cstdio>
#include <thread>

#include "engine/frame/Device.h"
#include "engine/frame/Engine.h"
#include "engine/scene/SceneObject.h"
#include "engine/services/Preferences.h"
#include "engine/services/local/Sheet.h"
#include "framework/util/Settings.h"
#include "game/Game.h"
#include "game/SharedDatabase.h"
#include "startup/ProcedureMap.h"

namespace {
constexpr const char* Usage = R"(murmelvale [--store FOLDER] [--quit-on-map]
  --store FOLDER   plays as another device of the same player
  --quit-on-map    ends as soon as the map is shown: checks that an installation starts
)";

// Who starts the game from a desktop sees no terminal, and would lose hours of play. The desktop's
// own message boxes are no help: many lack what SDL draws them with.
void TellThatNothingIsStored(Engine& engine) {
    const std::string& reason = Preferences::Store().WhyNotStored();
    if (reason.empty() || !Device::HasDisplay()) return;
    // Two empty lines push the text down to the middle between the top and the button.
    Sheet::Open("",
                "\n\nYour game can't be saved on this device. What you play now will be lost.\n"
                "<size=60%>" +
                    reason)
        .AddWayOut("Play nevertheless", {});
    while (Sheet::IsAnyOpen() && !App::IsQuitting()) {
        engine.Frame();
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
}

class QuitOnMap : public Component {
public:
    void EachFrame() override {
        if (dynamic_cast<ProcedureMap*>(GameManager::Procedure->CurrentProcedure())) App::Quit();
    }
};
}  // namespace

int main(int count, char** arguments) {
    EngineSettings settings;
    settings.assetFolder = Device::AssetFolder();
    // Another store shares the cloud and the settings, whose cipher opens the saves there.
    settings.dataFolder = settings.cloudFolder = Device::DataFolder();
    bool quitsOnMap = false;
    for (int i = 1; i < count; ++i) {
        const std::string_view option = arguments[i];
        if (option == "--store" && i + 1 < count) {
            settings.dataFolder = arguments[++i];
        } else if (option == "--quit-on-map") {
            quitsOnMap = true;
        } else {
            std::fputs(Usage, stderr);
            return 2;
        }
    }
    try {
        Engine engine(settings);
        Settings::Load(settings.cloudFolder + "/settings.txt");
        UseSharedDatabaseIfSet(settings.dataFolder);
        if (!quitsOnMap) TellThatNothingIsStored(engine);
        if (App::IsQuitting()) return 0;
        Game::Start();
        if (quitsOnMap) SceneObject::Create("QuitOnMap").Add<QuitOnMap>();
        engine.Run();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "Murmelvale cannot start: %s\n", error.what());
        return 1;
    }
}
