// GameManager::Scene: where the player is, and came from.
#pragma once

#include "engine/assets/Assets.h"
#include "engine/frame/Screen.h"
#include "framework/core/GameManager.h"

enum class SceneType { None, Menu, Map };
enum class SceneChangeType {
    None,
    MenuToMap,
    MenuToGame,
    MapToGame,
    GameToMap,
    HyperToMap,
    MenuToHyper,
    MapToHyper
};

class SceneComponent : public GameFrameworkComponent {
public:
    ::SceneType GetSceneType() const { return sceneType; }
    ::SceneChangeType GetSceneChangeType() const { return sceneChangeType; }
    void SetSceneType(::SceneType to) {
        if (to == SceneType::Map && sceneType == SceneType::Menu)
            sceneChangeType = SceneChangeType::MenuToMap;
        sceneType = to;
    }
    // Half of the screen's height in world units: 1, and more on phones that are taller than 16:9.
    // The engine fits the view by itself; this notes the figure for whoever lays things out by it.
    void RefreshMainCamera() {
        mainCameraSize = Screen::Size().y / 2 / Screen::UnitsPerWorldUnit;
        IsMainCameraMove = false;
    }
    float mainCameraSize = 1;
    bool IsMainCameraMove = false;
    int GameToMapTimes = 0;  // how often the player left the board or the storage for the map

    // Puts that layout in the place of the one that was loaded here before; what the device lacks of
    // it is downloaded first. The game itself stays: its own screens are no such scene.
    void LoadSceneAsync(const std::string& name, Action<bool> loaded = {});
    // What was loaded here last, or the game's own scene.
    std::string ActiveSceneName() const;
    // Of the last load, from 0 to 1.
    float GetPercentComplete() const { return percentComplete; }

    void TakeSlot() override { GameManager::Take(GameManager::Scene, this); }

private:
    void Enter(const Action<bool>& loaded);

    AssetRequest scene, loading;
    std::uint64_t download = 0;
    float percentComplete = 0;
    ::SceneType sceneType = SceneType::None;
    ::SceneChangeType sceneChangeType = SceneChangeType::None;
};
