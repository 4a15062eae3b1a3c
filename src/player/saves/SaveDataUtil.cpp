/*
 * Writes the changed models into the preference store and turns the whole set into a JSON text and
 * back. Loading has two phases: first the text is parsed and each model prepares its replacement,
 * with failures ending the load there. Then the old state is flushed, the store and clock are
 * adjusted if asked, the replacements run, and the result is written before the hooks hear of it.
 */
#include "player/saves/SaveDataUtil.h"

#include <charconv>

#include "engine/base/Guard.h"
#include "engine/base/Listeners.h"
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

struct Saving : Singleton<Saving> {
    Listeners<> before;
    bool isUnderWay = false;
};

// Accepts a text only when all of it is one number that fits: "12" gives 12, while "", "12a" and
// an overflowing number give none.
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
    // A model without an entry is reset on import, so an unrelated object such as {"a":"b"} would
    // wipe the player's progress if it passed here.
    const bool holdsModels = std::ranges::any_of(save.Entries(), [](auto& entry) {
        return entry.first.starts_with("Player.") || entry.first.starts_with("MP.");
    });
    if (!holdsModels) throw JsonError("this is no save");
    return save;
}

void WriteModels() {
    auto& models = LivingModels();  // writing one may make another
    // An index stays valid when the list grows and moves its storage, and asking for the size each
    // round also reaches the models added meanwhile.
    for (std::size_t i = 0; i < models.size(); ++i) {
        SavedModel& model = *models[i];
        if (model.NeedsSave()) Safely(model.TypeName(), [&] { model.ExecuteSaveToLocal(); });
    }
    Preferences::Save();
}
}  // namespace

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
    for (const ModelKind& kind : AllModels()) kind.instance().Export(save, version);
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
        // A missing version, or one other than "1", is read as Text. This is only the form that is
        // tried first, since Import also looks for the other one.
        const auto form = version && *version == "1" ? SaveVersion::Binary : SaveVersion::Text;
        for (const ModelKind& kind : AllModels())
            replacements.push_back(kind.instance().Import(save, form));
        if (const std::string* stamp = save.Find(TimeKey)) {
            savedAt = WholeNumber(*stamp);
            if (!savedAt) throw JsonError("the time of the save is no number");
        }
    } catch (const std::exception& damage) {
        Log::Error("This save cannot be read, nothing was changed: {0}", damage.what());
        return false;
    }

    SaveAll();  // what boards still hold belongs to the old state
    // Has to come before the replacements, as it would clear the records that they bring.
    if (rest == StoreRest::Delete) DeleteAll();
    if (time == GameTime::AsSaved && savedAt) {
        // The offset goes to 0 first, so that the difference is not measured from a clock that is
        // already shifted. A save from 1000, loaded when the unshifted clock shows 1600, gives
        // -600.
        TimeUtil::SetLocalTimeOffset(0);
        TimeUtil::SetLocalTimeOffset(Saturated(*savedAt - TimeUtil::GetRecentTimeStampInSeconds()));
    }
    for (auto& replace : replacements) Safely("taking over a save", [&] { replace(); });
    // Not SaveAll, whose listeners would put what the boards hold into the models that were just
    // replaced. Each replacement has marked its model, so all that succeeded are written here.
    WriteModels();
    RunHooks(AfterSaveLoaded());
    return true;
}
