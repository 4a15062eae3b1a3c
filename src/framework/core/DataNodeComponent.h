// GameManager::DataNode: values that parts of the game leave for each other under a path, such as
// "shop.door/isOpen".
#pragma once

#include <map>
#include <string>

#include "engine/base/Value.h"
#include "framework/core/GameManager.h"

class DataNodeComponent : public GameFrameworkComponent {
public:
    // The steps of a path stand between ".", "/" or "\"; which of them makes no difference.
    void SetData(const std::string& path, Value data) { nodes[Normalised(path)] = std::move(data); }
    // Empty where nothing was left.
    Value GetData(const std::string& path) const;

    void TakeSlot() override { GameManager::Take(GameManager::DataNode, this); }

private:
    static std::string Normalised(std::string path);

    std::map<std::string, Value> nodes;
};
