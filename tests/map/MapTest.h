// The real game with its compiled content, on the map, played with a finger.
#pragma once

#include <filesystem>

#include "engine/frame/Device.h"
#include "engine/frame/Input.h"
#include "engine/scene/SceneObject.h"
#include "map/MapSettingMenuPanel.h"
#include "player/PlayerDataComponent.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/Screens.h"
#include "ui/GameUIComponent.h"

struct MapTest : testing::Test {
    std::filesystem::path folder;  // for what a test keeps in files
    GameRun::Settings with;
    std::unique_ptr<GameRun> game;

    MapTest() {
        char name[] = "/tmp/map-XXXXXX";
        folder = mkdtemp(name);
        with.begin = GameRun::Begin::Map;
        with.assets = Device::AssetFolder();
        with.cloud = folder;
    }
    ~MapTest() override {
        game = nullptr;
        Device::StopPretending();
        std::filesystem::remove_all(folder);
    }

    void Start() {
        game = nullptr;  // the old run ends before the new one begins
        game = std::make_unique<GameRun>(with);
        Device::PretendNetwork(true);
        game->Pass(1.5);
    }
    // Waits for what the tap opens or closes.
    void Tap(const std::string& name) {
        game->TapOn(name);
        game->Pass(1);
    }
    template <class Part>
    void Tap(const Ref<Part>& part) {
        game->TapOn(part->GetObject());
        game->Pass(1);
    }
    void Back() {
        game->Back();
        game->Pass(1);
    }
    template <class Form>
    static bool IsShown() {
        return GameManager::UI->IsShown<Form>();
    }
    template <class Form>
    static Form& Shown() {
        if (!IsShown<Form>()) throw std::runtime_error(ShortTypeName<Form>() + " is not shown");
        return *GameManager::UI->GetUIForm<Form>();
    }
    MapSettingMenuPanel& OpenSettings() {
        Tap("Setting_Btn");
        return Shown<MapSettingMenuPanel>();
    }
    static PlayerDataComponent& Player() { return *GameManager::PlayerData; }
};
