// Any record may be absurd. In the middle of each feature's life, each member of its saved models
// in turn gets extreme numbers, unknown ids or short lists: the game must still start, open the
// feature's screen or refuse to, and let an order be served.
#include "engine/data/RecordBinary.h"
#include "engine/services/Preferences.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/saves/LivingModels.h"
#include "player/saves/SavedModel.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/lives/LifeRun.h"

namespace {
// A record is damaged in memory, written out as text and put right again, and only afterwards is
// the game restarted once for each such text. SpoilEachMember therefore works on living models and
// never restarts anything, while the test puts the sound saves back before each round so that
// damage does not add up. Spoil finds its way through a record by the type descriptions alone, so
// a new member of a saved model is covered without a change here.
struct Absurdity {
    const char* name;
    int number;
    std::int64_t longNumber;
    const char* text;
    bool shortensLists;
};
constexpr Absurdity Absurdities[] = {
    {"largest", INT32_MAX, INT64_MAX, "2147483647|2147483647|9", false},
    {"smallest", INT32_MIN, INT64_MIN, "-1", false},
    {"unknown and short", 9999, 1, "x", true},
};

// The value must really be of the kind that the type names, since the casts check nothing. Lists,
// maps and records call this again for what they hold, so one absurd member may change a whole
// tree.
void Spoil(const ValueType& type, void* value, const Absurdity& with) {
    switch (type.kind) {
        // True for the largest and the smallest, false for the short one. Two of the three thus
        // give the same text, and SpoilEachMember keeps one of them at most.
        case ValueKind::Bool:
            *static_cast<bool*>(value) = !with.shortensLists;
            break;
        case ValueKind::Int32:
        case ValueKind::Enum:
            // An enum's own type is unknown here, so the bytes are copied. Four are written,
            // whatever the enum's width.
            std::memcpy(value, &with.number, sizeof with.number);
            break;
        case ValueKind::Int64:
            *static_cast<std::int64_t*>(value) = with.longNumber;
            break;
        case ValueKind::Float:
            *static_cast<float*>(value) = static_cast<float>(with.longNumber);
            break;
        case ValueKind::Double:
            *static_cast<double*>(value) = static_cast<double>(with.longNumber);
            break;
        case ValueKind::Text:
            *static_cast<std::string*>(value) = with.text;
            break;
        case ValueKind::List: {
            const std::size_t count = type.list->count(value);
            // Five elements are cut to two, and one to none. Otherwise the count stays, but an
            // empty list grows to one element so that there is something to spoil.
            type.list->resize(value,
                              with.shortensLists ? count / 2 : std::max<std::size_t>(count, 1));
            // What is left of a shortened list keeps its sound elements: there the length alone is
            // absurd.
            for (std::size_t i = 0; i < type.list->count(value) && !with.shortensLists; ++i)
                Spoil(type.element(), type.list->at(value, i), with);
            break;
        }
        case ValueKind::Map: {
            // A map is emptied instead of halved. With the other absurdities its entries are
            // spoiled in place, and an empty map stays empty, unlike a list.
            if (with.shortensLists) return type.map->clear(value);
            struct Context {
                const ValueType& type;
                const Absurdity& with;
            } context{type.element(), with};
            type.map->visit(value, &context, [](void* of, const void*, const void* entry) {
                Spoil(static_cast<Context*>(of)->type, const_cast<void*>(entry),
                      static_cast<Context*>(of)->with);
            });
            break;
        }
        case ValueKind::OptionalRecord:
            if (with.shortensLists) return type.optional->clear(value);
            // The case below tests for null, so an optional without a record is left as it is.
            value = type.optional->get(value);
            [[fallthrough]];
        case ValueKind::Record:
            if (value)
                for (const Field& field : type.record().fields)
                    Spoil(*field.type, field.In(value), with);
            break;
        default:
            break;
    }
}

struct SpoiledEntry {
    std::string what, key, text;
};

std::vector<SpoiledEntry> SpoilEachMember(SavedModel& model) {
    const RecordType& type = model.RecordFields();
    // Taken before anything is spoiled, as each later repair reads from it.
    const std::string sound = RecordBinary::Write(type, model.Record());
    std::vector<SpoiledEntry> entries;
    // Starts with the sound text, so that an absurdity that changes nothing, such as true for a
    // flag already true, makes no entry and costs no restart.
    std::set<std::string> texts{model.Serialize(SaveVersion::Binary)};
    for (const Field& field : type.fields) {
        for (const Absurdity& with : Absurdities) {
            Spoil(*field.type, field.In(model.Record()), with);
            const std::string text = model.Serialize(SaveVersion::Binary);
            // Must come before the check for duplicates, or a skipped text would leave its damage
            // in the record for the next member.
            RecordBinary::Read(type, model.Record(), sound);
            if (!texts.insert(text).second) continue;
            entries.push_back(
                {Format("{0}.{1}: {2}", type.name, std::string(field.name), with.name),
                 model.MemoryPackPrefName(), text});
        }
    }
    return entries;
}

struct AbsurdRecords : testing::TestWithParam<std::string> {};

TEST_P(AbsurdRecords, LeaveAGameThatStartsAndServesOrders) {
    AllowErrors("");  // an absurd record may well be reported
    const Life& life = *Life::Find(GetParam());
    LifeRun run(life);
    // All stations but the last: of three, the first two are played. Adding to i instead of
    // subtracting from the size keeps an empty list from wrapping around.
    for (std::size_t i = 0; i + 1 < life.stations.size(); ++i) run.Play(life.stations[i].play);
    run.visitor.GoToMap();

    // The records of the ground are spoiled in the board's own life, the others in their feature's.
    std::map<std::string, std::string> sound;
    std::vector<SpoiledEntry> spoiled;
    for (SavedModel* model : std::vector(LivingModels())) {
        const std::string key = model->MemoryPackPrefName();
        // Noted before the choice below, so that the records that are not spoiled are put back as
        // well.
        sound[key] = Preferences::GetText(key);
        if (sound[key].empty() || run.WasSavedBefore(key) != (life.feature == "Board")) continue;
        for (SpoiledEntry& entry : SpoilEachMember(*model)) spoiled.push_back(std::move(entry));
    }

    for (const SpoiledEntry& entry : spoiled) {
        // A crash or an endless loop leaves this line as its only trace.
        if (std::getenv("MURMELVALE_LOG")) std::fprintf(stderr, "%s\n", entry.what.c_str());
        // The round before has played on and may have saved anything. All records are put back
        // first and the absurd one is set last, or the loop would overwrite it.
        for (const auto& [key, text] : sound) Preferences::SetText(key, text);
        Preferences::SetText(entry.key, entry.text);
        try {
            run.game.KillAndRestart();
            run.visitor.GoToMap();
            if (life.openScreen)
                Safely("opening its screen", [&] { life.openScreen(run.visitor); });
            run.visitor.GoToBoard();
            if (GameManager::MergeTask->GetCurrentMergeTaskCount() > 0) run.visitor.ServeOrder();
            run.visitor.Settle();
        } catch (const std::exception& error) {
            // Noted without ending the test, so the remaining entries still get their turn.
            ADD_FAILURE() << entry.what << ": " << error.what();
        }
    }
}
INSTANTIATE_TEST_SUITE_P(Of, AbsurdRecords, testing::ValuesIn(Life::Names()),
                         [](auto& info) { return info.param; });
}  // namespace
