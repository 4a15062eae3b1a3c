/*
 * Carries one model's record between memory, the preference store and a whole save. A change only
 * sets a mark, and a later pass writes the marked record in its binary form. Reading goes the
 * other way through a fresh record, which is filled and mended before Take hands it to the model,
 * so damage found on the way leaves the model's present record alone.
 */
#include "player/saves/SavedModel.h"

#include "engine/data/Base64.h"
#include "engine/data/RecordBinary.h"
#include "engine/data/RecordText.h"
#include "engine/services/Preferences.h"
#include "framework/core/Log.h"
#include "player/saves/LivingModels.h"
#include "player/saves/SaveDataUtil.h"

// Appends without looking for the key. When a key is set twice, Find returns the first value.
void WholeSave::Set(const std::string& key, std::string value) {
    entries.emplace_back(key, std::move(value));
}

const std::string* WholeSave::Find(const std::string& key) const {
    for (auto& [name, value] : entries)
        if (name == key) return &value;
    return nullptr;
}

SavedModel::SavedModel() {
    LivingModels().push_back(this);
}
SavedModel::~SavedModel() {
    std::erase(LivingModels(), this);
}

std::vector<SavedModel*>& LivingModels() {
    // Made on first use, inside the constructor of the first model. It is therefore complete
    // before any model is, and outlives those with static storage, whose destructors still erase
    // themselves from it.
    static std::vector<SavedModel*> models;
    return models;
}

void SavedModel::SaveToLocal(bool immediateSave) {
    needToSave = true;
    if (immediateSave) SaveDataUtil::SaveAll();
}

void SavedModel::ExecuteSaveToLocal() {
    if (!needToSave) return;
    Preferences::SetText(GetPrefName(SaveVersion::Binary), Serialize(SaveVersion::Binary));
    needToSave = false;
}

void SavedModel::ClearData() {
    ClearCache();
    Take(NewRecord().get());
}

void SavedModel::ClearPlayerPref() {
    Preferences::Delete(PrefName());
    Preferences::Delete(MemoryPackPrefName());
}

std::string SavedModel::GetPrefName(SaveVersion version) const {
    return version == SaveVersion::Binary ? MemoryPackPrefName() : PrefName();
}

std::string SavedModel::Serialize(SaveVersion version) const {
    // Record() is not const because tools may write through it; here it is only read.
    const void* record = const_cast<SavedModel*>(this)->Record();
    if (version == SaveVersion::Text) return RecordText::ToJson(RecordFields(), record).Write();
    return Base64::Write(RecordBinary::Write(RecordFields(), record));
}

void SavedModel::Deserialize(void* record, const std::string& value, SaveVersion version) const {
    if (version == SaveVersion::Text) {
        const Json json = Json::Parse(value);
        if (!json.IsNull()) RecordText::FromJson(RecordFields(), record, json);
        return;
    }
    const auto bytes = Base64::Read(value);
    if (!bytes) throw RecordError(TypeName() + ": no Base64 text");
    // A newer version of the game may have written it, before the player went back to this one.
    RecordBinary::Read(RecordFields(), record, *bytes, RecordBinary::NewerMembers::LeaveOut);
}

// An empty value counts as a new record and not as damage. Otherwise a damaged value throws before
// the caller has anything to take.
std::shared_ptr<void> SavedModel::Read(const std::string& value, SaveVersion version) const {
    std::shared_ptr<void> record = NewRecord();
    if (value.empty()) return record;
    Deserialize(record.get(), value, version);
    Mend(record.get());
    return record;
}

void SavedModel::Load() {
    // Binary comes first because it is the form that ExecuteSaveToLocal writes. Text is reached
    // when the binary entry is empty or fails.
    for (const SaveVersion version : {SaveVersion::Binary, SaveVersion::Text}) {
        const std::string key = GetPrefName(version);
        const std::string value = Preferences::GetText(key);
        if (value.empty()) continue;
        try {
            return Take(Read(value, version).get());
        } catch (const std::exception& damage) {
            Log::Error("{0} cannot be read and is kept aside: {1}", key, damage.what());
            // The copy is needed because the next save of this model overwrites the binary entry.
            Preferences::SetText("Damaged." + key, value);
        }
    }
    // The damaged entry is still under its own name, as only a copy was put aside. Without an
    // entry the text is empty, and Salvage leaves the model as it is.
    if (IsWorthSalvaging()) Salvage(Preferences::GetText(MemoryPackPrefName()));
}

bool SavedModel::WasEverDamaged() const {
    return Preferences::Has("Damaged." + MemoryPackPrefName());
}

void SavedModel::Salvage(const std::string& binaryValue) {
    constexpr const char* Base64Signs =
        "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/=";
    const std::size_t sound =
        std::min(binaryValue.find_first_not_of(Base64Signs), binaryValue.size());
    // Base64 decodes in groups of four signs, so an incomplete last group is cut off: of 10 sound
    // signs 8 are used, which give up to 6 bytes.
    const auto bytes = Base64::Read(binaryValue.substr(0, sound - sound % 4));
    if (!bytes || bytes->empty()) return;
    const std::shared_ptr<void> record = NewRecord();
    RecordBinary::Salvage(RecordFields(), record.get(), *bytes);
    Mend(record.get());
    Take(record.get());
}

void SavedModel::Export(WholeSave& save, SaveVersion version) const {
    save.Set(GetPrefName(version), Serialize(version));
}

Action<> SavedModel::Import(const WholeSave& save, SaveVersion version) {
    // A build without this model passes its entries on as it finds them, in either form.
    const SaveVersion other =
        version == SaveVersion::Binary ? SaveVersion::Text : SaveVersion::Binary;
    std::shared_ptr<void> record;
    // The first form present decides. Unlike in Load, a damaged one throws instead of giving way
    // to the other, so that the whole import is refused.
    for (const SaveVersion form : {version, other}) {
        const std::string* value = save.Find(GetPrefName(form));
        if (!value) continue;
        record = Read(*value, form);
        break;
    }
    if (!record) {
        Log::Warning("SaveFile Not Contain Data {0} -> ClearData", GetPrefName(version));
        record = NewRecord();
    }
    return On(this, [this, record] {
        ClearCache();
        Take(record.get());
        // Without the mark, the write after the import would skip this model and the store would
        // keep its old entry.
        SaveToLocal();
    });
}
