// All saved models together: written once a frame, exported and imported as one text.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Listeners.h"
#include "player/saves/SavedModel.h"

// A model of the whole save.
struct ModelKind {
    std::string name;  // "AdsModel"
    ILocalDebounceSave& (*instance)() = nullptr;

    template <class Model>
    static ModelKind Of() {
        return {ShortTypeName<Model>(), []() -> ILocalDebounceSave& { return Model::Instance(); }};
    }
};

// The models of a whole save, in their fixed order; src/game/GameListsModels.cpp lists them.
const std::vector<ModelKind>& AllModels();

namespace SaveDataUtil {
// Writes every changed model into the store, then saves the store once. One that fails is logged,
// stays marked and holds nobody up.
void SaveAll();
// Told before the models are written: boards put what they hold into theirs.
Listeners<>& BeforeSaving();

std::string SaveToString(SaveVersion version = SaveVersion::Text);

enum class GameTime { Keep, AsSaved };
enum class StoreRest { Keep, Delete };  // entries that belong to no model
// Replaces the player's state by that of an exported text and starts what depends on it anew. All
// of the text is read and checked first: when any of it is damaged, the answer is false and
// nothing has changed.
bool LoadFromString(const std::string& saveData, GameTime time, StoreRest rest = StoreRest::Keep);
}  // namespace SaveDataUtil
