// What a prop keeps from one run of the game to the next: a few named texts, written as one line.
//
//   "ID|101553_BTH|20577_CMC|3"
//
// The line becomes a field of a board's text and a slot of the storage.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class SavedData {
public:
    // Empty when there is none: a value never is.
    const std::string& GetData(std::string_view key) const;
    bool HasData(std::string_view key) const { return !GetData(key).empty(); }
    // Refused when the key or the value is empty or holds one of | _ # $, which the texts around it
    // are made of; the old value then stays.
    void SetData(std::string_view key, std::string value);
    void SetData(std::string_view key, std::int64_t value) { SetData(key, std::to_string(value)); }
    void DeleteData(std::string_view key);

    // Takes over a value where there is one that can be read; a damaged one is logged, and what was
    // there stays.
    void Read(std::string_view key, std::int32_t& value) const;
    void Read(std::string_view key, std::int64_t& value) const;
    void Read(std::string_view key, bool& value) const;  // "True"

    int Count() const { return static_cast<int>(pairs.size()); }
    void Clear() { pairs.clear(); }

    // In the order in which the keys were first set.
    std::string Save() const;
    // Adds what a line holds. A damaged piece is logged and left out.
    void Load(std::string_view saved);

    bool operator==(const SavedData&) const = default;

private:
    std::vector<std::pair<std::string, std::string>> pairs;
};

// A prop's. What is asked of a stored prop without making it:
class PropSavedData : public SavedData {
public:
    PropSavedData() = default;
    explicit PropSavedData(std::string_view saved) { Load(saved); }

    // An instrument that cooks, or whose dish waits to be taken out.
    bool IsCookingOrCookingFinished() const;
    // What an instrument holds. A damaged entry is logged and left out.
    struct Material {
        int propID = 0;
        int usesLeft = 0;  // of one that turns into others use by use; 0: all of them
        bool operator==(const Material&) const = default;
    };
    std::vector<Material> ContainingMaterials() const;
    // Whether an instrument holds this material, and takes one of it out; false when it has none.
    // What is kept for each material goes with it.
    bool ContainingMaterialListContainsTargetPropID(int targetPropID) const;
    bool RemoveTargetPropIDFromCMLList(int targetPropID);
};
