#include "player/saves/SaveDataUtil.h"

#include <charconv>

#include "engine/base/Guard.h"
#include "engine/base/Numbers.h"
#include "engine/data/Json.h"
#include "engine/services/Preferences.h"
#include "framework/core/Log.h"
#include "framework/core/Singleton.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerHooks.h"
#include "player/saves/LivingModels.h"

namespace {
constexpr const char* VersionKey = "SVersion";
constexpr const char* TimeKey = "RecentTimeStampInSeconds";

// A model that this build does not have: its entries stay as they are.
class MissingModel : public ILocalDebounceSave {
public:
    explicit MissingModel(const ModelKind& kind) : keys{kind.textKey, kind.binaryKey} {}

    void Export(WholeSave& save, SaveVersion) const override {
        for (auto& key : keys)
            if (Preferences::Has(key)) save.Set(key, Preferences::GetText(key));
    }
    Action<> Import(const WholeSave& save, SaveVersion) override {
        std::vector<std::pair<std::string, std::string>> values;
        for (auto& key : keys) {
            const std::string* value = save.Find(key);
            values.emplace_back(key, value ? *value : "");
        }
        return Always([values] {
            for (auto& [key, value] : values) {
                if (value.empty())
                    Preferences::Delete(key);
                else
                    Preferences::SetText(key, value);
            }
        });
    }

private:
    std::string keys[2];
};

// The registry of this run.
class Registry : public Singleton<Registry> {
public:
    Registry() {
        for (auto& kind : AllModels()) {
            if (kind.instance) {
                models.push_back(&kind.instance());
            } else {
                missing.push_back(std::make_unique<MissingModel>(kind));
                models.push_back(missing.back().get());
            }
        }
    }
    std::vector<ILocalDebounceSave*> models;

private:
    std::vector<std::unique_ptr<MissingModel>> missing;
};

struct Saving : Singleton<Saving> {
    Listeners<> before;
    bool isUnderWay = false;
};

std::optional<std::int64_t> WholeNumber(const std::string& text) {
    std::int64_t number = 0;
    const auto end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, number);
    if (text.empty() || read.ec != std::errc() || read.ptr != end) return std::nullopt;
    return number;
}

// Nothing of another player's stays, not even in models that no whole save holds.
void DeleteAll() {
    Preferences::DeleteAll();
    if (const int offset = TimeUtil::LocalTimeOffsetInSenconds())
        TimeUtil::SetLocalTimeOffset(offset);
    for (SavedModel* model : LivingModels()) {
        model->ClearCache();
        model->ClearData();
    }
}

WholeSave Parse(const std::string& text) {
    const Json json = Json::Parse(text);
    if (!json.AsObject()) throw JsonError("a save is an object");
    WholeSave save;
    for (auto& [name, value] : *json.AsObject()) {
        if (!value.AsText()) throw JsonError(name + " is no text");
        save.Set(name, *value.AsText());
    }
    const bool holdsModels = std::ranges::any_of(save.Entries(), [](auto& entry) {
        return entry.first.starts_with("Player.") || entry.first.starts_with("MP.");
    });
    if (!holdsModels) throw JsonError("this is no save");
    return save;
}

void WriteModels() {
    auto& models = LivingModels();  // writing one may make another
    for (std::size_t i = 0; i < models.size(); ++i) {
        SavedModel& model = *models[i];
        if (model.NeedsSave()) Safely(model.TypeName(), [&] { model.ExecuteSaveToLocal(); });
    }
    Preferences::Save();
}
}  // namespace

ModelKind ModelKind::Missing(std::string name, std::string recordName) {
    if (recordName.empty()) recordName = name + "Data";
    return {std::move(name), nullptr, "Player." + recordName, "MP." + recordName};
}

ModelKind ModelKind::MissingPack(std::string name) {
    return {name, nullptr, name, "MP." + name};
}

Listeners<>& SaveDataUtil::BeforeSaving() {
    return Saving::Instance().before;
}

void SaveDataUtil::SaveAll() {
    Saving& saving = Saving::Instance();
    if (saving.isUnderWay) return;  // asked for by a board that is just being put into its model
    saving.isUnderWay = true;
    saving.before();
    WriteModels();
    saving.isUnderWay = false;
}

std::string SaveDataUtil::SaveToString(SaveVersion version) {
    BeforeSaving()();  // or the text would hold what a move has cost, and not the move
    WholeSave save;
    save.Set(VersionKey, std::to_string(static_cast<int>(version)));
    for (auto* model : Registry::Instance().models) model->Export(save, version);
    save.Set(TimeKey, std::to_string(TimeUtil::GetRecentTimeStampInSeconds()));

    Json::Object json;
    for (auto& [name, value] : save.Entries()) json.emplace_back(name, value);
    return Json(std::move(json)).Write(true);
}

bool SaveDataUtil::LoadFromString(const std::string& saveData, GameTime time, StoreRest rest) {
    std::vector<Action<>> replacements;
    std::optional<std::int64_t> savedAt;
    try {
        const WholeSave save = Parse(saveData);
        const std::string* version = save.Find(VersionKey);
        const auto form = version && *version == "1" ? SaveVersion::Binary : SaveVersion::Text;
        for (auto* model : Registry::Instance().models)
            replacements.push_back(model->Import(save, form));
        if (const std::string* stamp = save.Find(TimeKey)) {
            savedAt = WholeNumber(*stamp);
            if (!savedAt) throw JsonError("the time of the save is no number");
        }
    } catch (const std::exception& damage) {
        Log::Error("This save cannot be read, nothing was changed: {0}", damage.what());
        return false;
    }

    SaveAll();  // what boards still hold belongs to the old state
    if (rest == StoreRest::Delete) DeleteAll();
    if (time == GameTime::AsSaved && savedAt) {
        TimeUtil::SetLocalTimeOffset(0);
        TimeUtil::SetLocalTimeOffset(Saturated(*savedAt - TimeUtil::GetRecentTimeStampInSeconds()));
    }
    for (auto& replace : replacements) Safely("taking over a save", [&] { replace(); });
    WriteModels();
    RunHooks(AfterSaveLoaded());
    return true;
}
