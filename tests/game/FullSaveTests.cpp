// A save with something in every member of all models comes back as it was, from an exported text
// and from the cloud.
#include <gtest/gtest.h>

#include "account/SyncAccountScreens.h"
#include "account/cloud/CloudDocument.h"
#include "account/cloud/FirebaseServiceUtil.h"
#include "engine/data/RecordTools.h"
#include "engine/services/Services.h"
#include "engine/services/Stores.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "player/profile/DateModel.h"
#include "player/saves/SaveDataUtil.h"
#include "services/account/PlayerLoginModel.h"
#include "services/remote/FirebaseComponent.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GameRun.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

namespace {
// Gives each member another value than it had, and than its neighbours get; small ones, since the
// models mend what no player can have.
class Filler {
public:
    // Walks the fields in their declared order. The overload below handles single values and comes
    // back here for nested records, so the two together reach any depth.
    void Fill(const RecordType& type, void* record) {
        for (const Field& field : type.fields) Fill(*field.type, field.In(record));
    }

private:
    void Fill(const ValueType& type, void* value) {
        // Counts for containers and records too, not just for plain values, so neighbours get
        // different numbers.
        ++next;
        switch (type.kind) {
            case ValueKind::Bool:
                *static_cast<bool*>(value) ^= true;
                break;
            case ValueKind::Int32:
                // Stays within 1 to 7 and is never 0: a count of 6 gives 7, and 7 gives 1 again.
                RecordTools::SetNumber(value, 1 + next % 7);
                break;
            case ValueKind::Enum:
                // Picks from the declared names, so the number is one the enum knows. The list of
                // names must not be empty, or the remainder would divide by zero.
                RecordTools::SetNumber(value, type.names[next % type.names.size()].value);
                break;
            case ValueKind::Int64:
                *static_cast<std::int64_t*>(value) = 1'777'000'000 + next;
                break;
            case ValueKind::Float:
                *static_cast<float*>(value) = 0.1f * static_cast<float>(1 + next % 7);
                break;
            case ValueKind::Double:
                *static_cast<double*>(value) = 0.1 * (1 + next % 7);
                break;
            case ValueKind::DateTime:
                *static_cast<DateTime*>(value) = DateTime::Of(2026, 4, 1).AddSeconds(next);
                break;
            case ValueKind::Text:
                *static_cast<std::string*>(value) = std::to_string(next);
                break;
            case ValueKind::List:
                // An empty list grows to two elements, while a longer one keeps its length. Then
                // each element is filled, old ones included.
                type.list->resize(value, std::max<std::size_t>(type.list->count(value), 2));
                for (std::size_t i = 0; i < type.list->count(value); ++i)
                    Fill(type.element(), type.list->at(value, i));
                break;
            case ValueKind::Map:
                for (int i = 0; i < 2; ++i) {
                    // The key is filled before the insertion because it decides where the entry
                    // goes; insert then returns the place of the value to fill.
                    MapKey key(type.key());
                    Fill(type.key(), key.Value());
                    Fill(type.element(), type.map->insert(value, key.Value()));
                }
                break;
            case ValueKind::OptionalRecord:
                // The record has to exist before its members can be given anything.
                Fill(type.record(), type.optional->create(value));
                break;
            case ValueKind::Record:
                Fill(type.record(), value);
                break;
            case ValueKind::Vector2Int:
                *static_cast<Vector2Int*>(value) = {static_cast<int>(1 + next % 7), 3};
                break;
            default:
                // FAIL marks the test as failed and returns, so a new kind of member is noticed
                // instead of staying silently at its default.
                FAIL() << "a saved member of a kind that this test cannot fill";
        }
    }
    // Never set back: one Filler serves all models, and each goes on counting where the previous
    // one stopped.
    std::size_t next = 0;
};

// The constructor signs in, fills all models and imports the result. A test then takes a snapshot
// with All(), empties the models, brings the save back one way or another and compares the
// snapshots.
struct FullSave : testing::Test {
    using Records = std::map<std::string, std::string>;  // each model in both of its forms
    static GameRun::Settings WithAllFeatures() {
        GameRun::Settings with;
        with.features = Features::Choice::Everything();
        return with;
    }
    GameRun game{WithAllFeatures()};

    FullSave() {
        AllowErrors("");  // the numbers name props and schedules that do not exist
        GameManager::Firebase->InitFirebaseApp();
        GameManager::PlayerData->Init();
        // Game time has to pass after each step so that the answers of the services arrive before
        // the account is read.
        game.Pass(0.2);
        GameManager::Firebase->Signin(LoginType::Google, {});
        game.Pass(0.2);
        // A copy and not a reference, because the Filler overwrites the login model along with the
        // others.
        const PlayerLoginData account = PlayerLoginModel::Instance().Data;
        Filler filler;
        for (SavedModel* model : Models()) filler.Fill(model->RecordFields(), model->Record());
        // The filled-in id would belong to no signed-in account, and the cloud test builds the
        // path of its document from this id.
        PlayerLoginModel::Instance().Data.UserID = account.UserID;
        // What no player can have is mended when it is read, and then the day's first check comes.
        for (int i = 0; i < 2; ++i)
            EXPECT_TRUE(Import(SaveDataUtil::SaveToString(SaveVersion::Binary)));
    }

    static std::vector<SavedModel*> Models() {
        std::vector<SavedModel*> models;
        // The cast gives null for a model that is not a SavedModel, and callers use the pointers
        // without a check, so each kind in AllModels() has to be one.
        for (const ModelKind& kind : AllModels())
            models.push_back(dynamic_cast<SavedModel*>(&kind.instance()));
        return models;
    }
    static bool Import(const std::string& save) {
        return SaveDataUtil::LoadFromString(save, SaveDataUtil::GameTime::Keep,
                                            SaveDataUtil::StoreRest::Delete);
    }
    static Records All() {
        // These tell when the last import and the last upload were made.
        DateTime& login = DateModel::Instance().Data.LastLoginDate;
        std::int64_t& upload = PlayerLoginModel::Instance().Data.LastSaveDataTimeStamp;
        // Both times are set to zero while the records are written, since otherwise two snapshots
        // of the same save would differ. The pair keeps the old values, and the tie below puts
        // them back through the references, so taking a snapshot changes nothing.
        const std::pair times(std::exchange(login, {}), std::exchange(upload, 0));
        Records records;
        for (SavedModel* model : Models())
            for (const SaveVersion form : {SaveVersion::Text, SaveVersion::Binary})
                records[model->GetPrefName(form)] = model->Serialize(form);
        std::tie(login, upload) = times;
        return records;
    }
    // On a device that is signed in to the same account.
    static void BeginAnew() {
        // Copied first, since the loop clears the login model as well.
        const PlayerLoginData account = PlayerLoginModel::Instance().Data;
        for (SavedModel* model : Models()) model->ClearData();
        PlayerLoginModel::Instance().Bind(account.UserID, account.UserName,
                                          account.loginSdkNameType);
    }
};

TEST_F(FullSave, HoldsSomethingInNearlyEveryMember) {
    int filled = 0;
    for (SavedModel* model : Models()) {
        const Json played = Json::Parse(model->Serialize(SaveVersion::Text));
        // The filled state has to be written out before this line; what the cleared model writes
        // afterwards are the defaults to compare with.
        model->ClearData();
        const Json fresh = Json::Parse(model->Serialize(SaveVersion::Text));
        // Members are matched by position, which works because both texts come from the same
        // model. Only the outermost members count, so a changed list is one, however long it is.
        for (std::size_t i = 0; i < fresh.AsObject()->size(); ++i)
            filled +=
                played.AsObject()->at(i).second.Write() != fresh.AsObject()->at(i).second.Write();
    }
    // A lower bound, since a member that loading mends back to its default counts as not filled.
    EXPECT_GT(filled, 950) << "of some 1000";
}

TEST_F(FullSave, ComesBackFromAnExportInEitherForm) {
    const Records full = All();
    // Two models that shared an entry name would overwrite each other in the map and make it
    // smaller.
    EXPECT_EQ(full.size(), 2 * AllModels().size());
    // The second pass exports what the first one brought back, so a loss in the text form would
    // show there too.
    for (const SaveVersion form : {SaveVersion::Text, SaveVersion::Binary}) {
        const std::string save = SaveDataUtil::SaveToString(form);
        BeginAnew();
        ASSERT_TRUE(Import(save));
        // Compared one by one so that a failure names the record; at() throws for an entry that
        // the full save did not have.
        for (auto& [entry, record] : All()) EXPECT_EQ(record, full.at(entry)) << entry;
    }
}

TEST_F(FullSave, ComesBackFromTheCloud) {
    const Records full = All();
    // Make gets only a time, so the contents come from the models as they stand. This has to
    // happen before BeginAnew empties them.
    Services::Get().documents->Write(
        "AllUsers/" + PlayerLoginModel::Instance().GetUserID(),
        CloudDocument::Make(TimeUtil::GetRecentTimeStampInSeconds() + 5000), {});
    BeginAnew();
    // Makes sure that the models were really emptied. Otherwise the comparison at the end would
    // hold without any help from the cloud.
    ASSERT_NE(All(), full);
    FirebaseServiceUtil::Instance().SyncWithPlayer({});
    game.Pass(1.5);
    const auto* panel = GameManager::UI->GetUIForm<SyncAccountDataPanel>();
    ASSERT_TRUE(panel);
    // Choosing the server's save opens a second panel that asks again, and only its button brings
    // the data in. The passes between give each panel time to appear.
    panel->serverDataItem->useThisDataButton->Press();
    game.Pass(4.5);
    GameManager::UI->GetUIForm<SyncAccountConfirmPanel>()->dataItem->useThisDataButton->Press();
    // Asked repeatedly while the game runs, since the data need not be there right after the
    // press.
    EXPECT_TRUE(game.Until([&] { return All() == full; }, 2));
}
}  // namespace
