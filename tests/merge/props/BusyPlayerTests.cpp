// A player who taps and drags whatever there is, and quits now and then. Bread comes from ovens for
// energy, from boxes, and from seeds and eggs that turn into it: whatever happens, none is lost or
// comes of nothing.
#include "engine/base/Chance.h"
#include "tables/props/DTMergeLevelGoodsCollect.h"
#include "tests/merge/props/PropTest.h"

namespace {

// Makes thousands of random moves and checks that bread is neither lost nor made from nothing. The
// player's energy and the props on the board are added up in units of the smallest bread. Moves
// such as tapping, dragging, waiting or reopening must leave that sum alone, while finds, throwing
// away and added energy change the expected sum by a known amount. The comparison is made after
// the board has settled, since props are counted on their squares.
struct BusyPlayer : PropTest {
    enum { Oven = 301, Seed = 321, Egg = 331, Box = 341, Card = 351, Accelerator = 361 };

    BusyPlayer() {
        // A small board fills up quickly, so moves often meet a lack of room.
        rows = 5, columns = 5;
        using enum PropType;
        for (auto& row :
             {Prop(Seed, 32, 1, ChangeToOtherProp_3), Prop(Egg, 33, 1, ChangeToOtherProp_3),
              Prop(Box, 34, 1, Box_10), Prop(Card, 35, 1, AddTimesProp_15),
              Prop(Accelerator, 36, 1, SingleAccelerator_24)})
            props.mergePropData.push_back(row);
        Add(Oven, 4, "101|1").EnergyConsumedForGeneration = 1;
        Add(Seed, 3, "").ConversionPropString = "2|101|1";
        // An egg becomes one 101 and one 201. The latter is worth nothing here, which is why Worth
        // gives the egg 1.
        Add(Egg, 1, "").ConversionPropString = "2|101|1;2|201|1";
        Add(Box, 3, "101|1").RestorePropSeconds = 0;
        Open();
    }
    // The returned reference is good until the next Add, which may move the rows, so callers use
    // it at once.
    MergePropGenerateData& Add(int id, int capacity, const char* gives) {
        auto& row = generators.mergePropGenerateData.emplace_back();
        row.ID = id, row.GeneratePropString = gives, row.RestorePropSeconds = 60;
        row.initialCapacity = row.maxCapacity = row.restorePropNum = capacity;
        return row;
    }
    void Open() {
        Begin();
        DTMergeLevelGoodsCollect strengths;
        strengths.levelGoodsCollectData = {{Card, 0, 8}, {Accelerator, 0, 60}};
        GiveTable(strengths);
    }
    static int Worth(const PropLogic& prop) {
        // Each level doubles: 101 is 1, 102 is 2, 103 is 4. Two merged props are thus worth as
        // much as before.
        if (prop.propData->Series == 1) return 1 << (prop.propId - 101);
        if (prop.propId == Seed || prop.propId == Box) return prop.curManualCapacity;
        return prop.propId == Egg;
    }
    static int WorthOfAll() {
        int worth = GameManager::PlayerData->GetEnergy();
        for (const Square* square : Board().GetSquares().All())
            if (const PropLogic* prop = square->GetFilledProp()) worth += Worth(*prop);
        return worth;
    }
    // Something new, and what it is worth.
    int FindSomething() {
        static constexpr int Things[] = {Seed, Egg, Box, Card, Accelerator, Oven};
        const Square* free = Board().GetRandomEmptySquare();
        // Worth 0 on a full board, because nothing was placed.
        if (!free) return 0;
        // The upper bound of Range is left out, so 0 to 5 pick from the six things.
        return Worth(*Put(Things[Chance::Range(0, 6)], free->row, free->col));
    }
    Vector2 AnySquare() { return PointOf(Chance::Range(0, rows), Chance::Range(0, columns)); }
    // Throws away a third of it, and says what that was worth.
    int TidyUp() {
        int worth = 0;
        for (auto& prop : Board().GetAllProps()) {
            if (prop->IsPetrified() || Chance::Range(0, 3) != 0) continue;
            // Counted before the release, while the prop can still be read.
            worth += Worth(*prop);
            Board().ReleaseProp(prop.Get(), true);
        }
        // Without saving, the next reopening could bring back what was thrown away.
        Board().SavePropDistributedMap();
        return worth;
    }
};

TEST_F(BusyPlayer, LosesNothingAndGetsNothingForNothing) {
    // A fixed seed, so that a failure comes again at the same move.
    Chance::Seed(11);
    Put(Oven, 2, 2);
    int expected = WorthOfAll();
    for (int move = 0; move < 4000; ++move) {
        // Of 60 values, 8 to 34 are taps and 35 to 59 are drags.
        const int choice = Chance::Range(0, 60);
        if (choice == 0) {
            Frame();
            Open();
        } else if (choice < 3) {
            // The 60 seconds match the restore time of the ovens; what refills is free, as the
            // bread still costs energy.
            clock->Advance(60);
        } else if (choice < 6) {
            expected += FindSomething();
        } else if (choice == 6) {
            expected -= TidyUp();
        } else if (choice == 7) {
            GameManager::PlayerData->AddEnergy(5, PlayerDataComponent::EnergySource::Other);
            expected += 5;
        } else if (choice < 35) {
            const Vector2 point = AnySquare();
            for (int taps = Chance::Range(1, 5); taps > 0; --taps) Tap(point);
        } else {
            Press(AnySquare());
            Move(AnySquare());
            LetGo(AnySquare());
        }
        // Sometimes no frame passes at all, so the next move can meet props still on their way.
        for (int i = Chance::Range(0, 12); i > 0; --i) Frame();
        if (move % 20 != 0) continue;
        Settle();
        ASSERT_EQ(WorthOfAll(), expected) << "after move " << move << ": " << Text();
        // A reservation left behind would keep its square closed to drops for good.
        for (const Square* square : Board().GetSquares().All()) ASSERT_FALSE(square->IsReserved());
        ASSERT_FALSE(GameManager::UI->GlobalMaskPanelIsShown());
    }
}
}  // namespace
