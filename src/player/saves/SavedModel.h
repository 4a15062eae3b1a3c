// What one saved model can do, whatever its record: keep it in the preference store, and take part
// in a whole save that is exported or imported. See BaseModel.
#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Action.h"
#include "engine/data/Fields.h"

// The form in which a model's record is written.
enum class SaveVersion : std::int32_t {
    Text = 0,    // JSON, under "Player." and the record's name
    Binary = 1,  // the compact record as Base64, under "MP." and the record's name: the store's own
};

// A whole save: entries in a fixed order.
class WholeSave {
public:
    void Set(const std::string& key, std::string value);
    // None when the save has no such entry.
    const std::string* Find(const std::string& key) const;
    const std::vector<std::pair<std::string, std::string>>& Entries() const { return entries; }

private:
    std::vector<std::pair<std::string, std::string>> entries;
};

// One place in the registry of saved models.
class ILocalDebounceSave : public Living {
public:
    virtual void Export(WholeSave& save, SaveVersion version) const = 0;
    // Reads and checks its part of a save; fails when that is damaged. Nothing changes before the
    // answer is called.
    virtual Action<> Import(const WholeSave& save, SaveVersion version) = 0;
};

class SavedModel : public ILocalDebounceSave {
public:
    ~SavedModel() override;

    // The record changed: it is written at the end of this frame. With `immediateSave` now, and
    // with it all else that changed, so that the store never holds half of an action.
    void SaveToLocal(bool immediateSave = false);
    // Writes the record into the store if it is marked; the store itself is not saved. An error
    // leaves the mark.
    void ExecuteSaveToLocal();
    bool NeedsSave() const { return needToSave; }
    // Back to a new player's record; the store keeps the old one until the next change.
    void ClearData();
    // An entry that could not be read is kept aside in the store.
    bool WasEverDamaged() const;
    // Removes the model's entries from the store.
    void ClearPlayerPref();

    std::string GetPrefName(SaveVersion version) const;
    virtual std::string PrefName() const { return "Player." + TypeName(); }
    virtual std::string MemoryPackPrefName() const { return "MP." + TypeName(); }
    // The record's class name.
    virtual const std::string& TypeName() const = 0;

    virtual std::string Serialize(SaveVersion version) const;
    // Drops what the model derived from its record, since that is about to be replaced.
    virtual void ClearCache() {}

    void Export(WholeSave& save, SaveVersion version) const override;
    Action<> Import(const WholeSave& save, SaveVersion version) override;

    // For tools that look at any model by its member list.
    virtual const RecordType& RecordFields() const = 0;
    virtual void* Record() = 0;

protected:
    SavedModel();
    // Fills `record`, which is new, from a stored value. Fails when the value is damaged.
    virtual void Deserialize(void* record, const std::string& value, SaveVersion version) const;
    // Whether the members before the damage are kept when the store's entry cannot be read. Only for
    // a record in which they make sense without the rest.
    virtual bool IsWorthSalvaging() const { return false; }
    // Reads the store's entry. A damaged one is kept aside under "Damaged." and its name, and the
    // other form is tried before the model starts anew.
    void Load();

    // Stores a value; marks the record only when that changed it.
    template <class T>
    void Change(T& member, const std::type_identity_t<T>& value) {
        if (member == value) return;
        member = value;
        SaveToLocal();
    }

    virtual std::shared_ptr<void> NewRecord() const = 0;
    virtual void Mend(void* record) const = 0;
    virtual void Take(void* record) = 0;

private:
    std::shared_ptr<void> Read(const std::string& value, SaveVersion version) const;
    void Salvage(const std::string& binaryValue);
    bool needToSave = false;
};
