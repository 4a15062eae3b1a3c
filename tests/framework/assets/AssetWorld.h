// The framework's services in a game with a small asset folder, and a folder that plays the server.
#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/assets/FileHash.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/ResourceComponent.h"
#include "framework/assets/SceneComponent.h"
#include "framework/assets/downloads/DownloadComponent.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundComponent.h"
#include "framework/steps/TaskComponent.h"

// Write and Offer prepare files, Start writes the catalog and builds the engine with its
// components, and Frame lets time pass. Offers have to come before Start, since the catalog is
// written there.
struct AssetWorld : testing::Test {
    // The process id keeps test programs that run side by side out of each other's files.
    std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("murmelvale-" + std::to_string(::getpid()));
    // Shared with the engine, so time passes there as Frame advances it by hand.
    std::shared_ptr<HandClock> clock = std::make_shared<HandClock>(DateTime::Of(2026, 5, 4, 12));
    std::unique_ptr<Engine> engine;
    // Seen from the assets folder, ../server is the folder into which Offer writes.
    std::string catalog = "server ../server\n";
    Living hearer;
    bool threads = false;

    ~AssetWorld() override {
        // The engine goes before its files do, and before hearer, which as a later member would
        // otherwise be destroyed first.
        engine = nullptr;
        std::filesystem::remove_all(folder);
    }
    void Write(const std::string& name, const std::string& bytes) {
        std::filesystem::create_directories((folder / name).parent_path());
        std::ofstream(folder / name, std::ios::binary) << bytes;
    }
    // A file that has to be downloaded, in a group of its own.
    void Offer(const std::string& name, const std::string& bytes) {
        Write("server/" + name, bytes);
        // Size and hash come from the bytes offered: four bytes as a.txt add "file a.txt 4" and
        // the hash. Overwriting the server's file later leaves this entry as it is.
        catalog += "group " + name + "\nfile " + name + " " + std::to_string(bytes.size()) + " " +
                   HashOfFile((folder / "server" / name).string()) + "\n";
    }
    void Start() {
        // The old engine has to be gone before the next one is built. The data folder stays, so a
        // second Start acts like the next run of the game.
        engine = nullptr;
        Write("assets/remote.txt", catalog);
        EngineSettings settings{.display = Display::None, .time = clock, .threads = threads};
        settings.assetFolder = folder / "assets";
        settings.dataFolder = folder / "data";
        engine = std::make_unique<Engine>(settings);
        GameManager::Build({&KindOf<EventComponent>(), &KindOf<TaskComponent>(),
                            &KindOf<ResourceComponent>(), &KindOf<DownloadComponent>(),
                            &KindOf<ObjectPoolComponent>(), &KindOf<SoundComponent>(),
                            &KindOf<SceneComponent>()});
    }
    void Frame(double seconds = 1.0 / 64) {
        clock->Advance(seconds);
        engine->Frame();
    }
    void Frames(int count) {
        for (int i = 0; i < count; ++i) Frame();
    }
};
