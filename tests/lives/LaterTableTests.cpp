// The player updates the game in the middle of a feature's life, and one of its tables has lost half of
// its rows: the game must still start, open the feature's screen or refuse to, let an order be served,
// and leave alone what the player owns besides.
#include <gtest/gtest.h>

#include "engine/data/RecordBinary.h"
#include "game/FeatureList.h"
#include "game/GameLists.h"
#include "merge/orders/MergeTaskComponent.h"
#include "tests/harness/Belongings.h"
#include "tests/harness/BorrowedAssets.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GameCopy.h"
#include "tests/lives/LifeRun.h"

namespace {
enum class Half { First, Second };

void Drop(Half half, const Field& list, void* table) {
    if (list.type->kind != ValueKind::List || list.type->element().kind != ValueKind::Record)
        return;
    const ListAccess& access = *list.type->list;
    const RecordType& row = list.type->element().record();
    void* rows = list.In(table);
    const std::size_t count = access.count(rows), rest = count / 2;
    for (std::size_t i = 0; half == Half::First && i < rest; ++i)
        RecordBinary::Read(row, access.at(rows, i),
                           RecordBinary::Write(row, access.at(rows, count - rest + i)));
    access.resize(rows, rest);
}

// Those of the ground are asked about in the board's own life.
std::vector<TableKind> TablesOf(const std::string& feature) {
    GameLists lists;
    for (const FeatureLine& line : FeatureLines()) {
        if (line.name != feature && !(line.isGround && feature == "Board")) continue;
        Feature entries(line.name, lists, false);
        line.add(entries);
    }
    return lists.tables;
}

// What no event's end takes away. `table` itself may say what some of it is.
std::string FindLosses(const Belongings& before, const std::string& table) {
    const auto isKept = [&table](const std::string& thing) {
        return thing == "purse coins" || thing == "purse diamonds" || thing == "purse exp" ||
               (thing.starts_with("cards Card") && table != "DTCardConfig" &&
                table != "DTCardCollectionSchedule") ||
               ((thing.starts_with("board") || thing.starts_with("storage")) &&
                table != "DTMergePropData");
    };
    std::string losses;
    Belongings::Amounts owned = Belongings::Now().Owned();
    for (const auto& [thing, amount] : before.Owned())
        if (isKept(thing) && owned[thing] < amount)
            losses += Format(", {0} {1} -> {2}", thing, static_cast<int>(amount),
                             static_cast<int>(owned[thing]));
    return losses;
}

struct LaterTables : testing::TestWithParam<std::string> {};

TEST_P(LaterTables, LeaveAGameThatGoesOn) {
    AllowErrors("");  // a lost row may well be reported
    const Life& life = *Life::Find(GetParam());
    const BorrowedAssets assets;
    GameRun::Settings with;
    with.assets = assets.folder;
    with.frame = 1.0 / 15;
    LifeRun run(life, with);
    for (std::size_t i = 0; i + 1 < life.stations.size(); ++i) run.Play(life.stations[i].play);
    run.visitor.GoToMap();

    constexpr const char* GoesOn = "goes on";
    const Belongings before = Belongings::Now();
    const auto playOn = [&](const std::string& table) {
        run.game.KillAndRestart();
        run.visitor.GoToBoard();
        run.visitor.GoToMap();
        const std::string losses = FindLosses(before, table);
        if (life.openScreen) Safely("opening its screen", [&] { life.openScreen(run.visitor); });
        run.visitor.GoToBoard();
        // They may ask for a prop that is gone; and the guild's go with it.
        if (table != "DTMergePropData" && table != "DTMergeMasters") run.visitor.ServeOrder();
        run.visitor.GoToBoard();
        return GoesOn + losses;
    };
    for (const TableKind& table : TablesOf(life.feature)) {
        if (table.name == "DTActivityLevelInit") continue;  // lessons point at the board's squares
        for (const Half half : {Half::First, Half::Second}) {
            const GameCopy::Answer answer = GameCopy::Ask([&] {
                assets.Change(table, [&](void* record) {
                    for (const Field& list : table.fields().fields) Drop(half, list, record);
                });
                return playOn(table.name);
            });
            assets.Restore("MemoryPack/" + table.name + ".bytes");
            EXPECT_EQ(answer.text, GoesOn)
                << table.name << " without its " << (half == Half::First ? "first" : "second")
                << " half: " << answer.fault;
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Of, LaterTables, testing::ValuesIn(Life::Names()),
                         [](auto& info) { return info.param; });
}  // namespace
