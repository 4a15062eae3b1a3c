// GameManager::Scene: where the player is, and came from.
#pragma once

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
    int GameToMapTimes = 0;  // how often the player left the board or the storage for the map

    void TakeSlot() override { GameManager::Take(GameManager::Scene, this); }

private:
    ::SceneType sceneType = SceneType::None;
    ::SceneChangeType sceneChangeType = SceneChangeType::None;
};
