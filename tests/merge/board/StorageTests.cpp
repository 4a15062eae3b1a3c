// The storage keeps props, in every way in which they come and go.
#include "engine/base/Chance.h"
#include "tables/storage/DTMergeStorageSpecialPage.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/BoardTest.h"

namespace {
struct StorageTest : BoardTest {
    StorageTest() {
        // Only series 1 may merge by itself, so props such as 201 stay apart even when two of them
        // are stored.
        for (MergePropData& prop : props.mergePropData) prop.canAutoMerge = prop.Series == 1;
        Begin();
    }
    // Serves for the first start and for each later restart within a case. The page table is given
    // again every time, after Restart(). Its rows hold a slot, the prop it is for and the wave
    // that opens it.
    void Begin() {
        Restart();
        DTMergeStorageSpecialPage page;
        page.mergeStorageSpecialPageData = {{1, 301, 5}, {2, 202, 9}};
        GiveTable(page);
    }
    static MergeModel& Model() { return MergeModel::Instance(); }
    // CMC differs between the levels of a series, so that data which ends up with the wrong prop
    // is noticed: 104 has CMC 4, 103 has CMC 3.
    static PropSavedData Saved(int id) {
        return PropSavedData(Format("ID|{0}_CMC|{1}", id, id % 10));
    }
    static void Store(int id) { GameManager::PlayerData->AddPropToStorage(Saved(id)); }
    // Slots as they are, up to the last filled one: "101 0 102". Each must keep its own data.
    static std::string Stored() {
        // Empty slots wait in gap and reach the text only when a filled one follows. For 101, 0,
        // 102, 0 the text grows to "101 0 102", and the last " 0" is dropped.
        std::string text, gap;
        const auto ids = Model().GetStorageIDList();
        const auto& slots = Model().GetPropsInBoxList();
        for (std::size_t i = 0; i < ids.size(); ++i) {
            gap += gap.empty() && text.empty() ? "" : " ";
            gap += std::to_string(ids[i]);
            EXPECT_EQ(slots[i].GetData("ID"), ids[i] ? std::to_string(ids[i]) : "");
            if (ids[i]) text += std::exchange(gap, "");
        }
        return text;
    }
    // Writes from slot 0 on, with 0 for an empty slot. A failed ASSERT leaves only this function,
    // so the case that called it still goes on.
    static void Fill(const std::vector<int>& ids) {
        std::vector<PropSavedData> slots;
        for (const int id : ids) slots.push_back(id ? Saved(id) : PropSavedData());
        ASSERT_TRUE(Model().SaveStorageSaveData(slots, 0));
    }
};

TEST_F(StorageTest, ASlotStaysInItsPlaceUntilTheNextPropComes) {
    for (const int id : {101, 102, 103, 104}) Store(id);
    GameManager::PlayerData->RemovePropFromStorage(1);
    // There is no slot 99, and asking for it must change nothing.
    GameManager::PlayerData->RemovePropFromStorage(99);
    EXPECT_EQ(Stored(), "101 0 103 104");
    // The gap left by 102 is closed only now, before 201 goes to the end.
    Store(201);
    EXPECT_EQ(Stored(), "101 103 104 201");
    EXPECT_EQ(Model().GetStorageRecentNum(), 4);
    Frame();
    Begin();
    EXPECT_EQ(Stored(), "101 103 104 201");
    EXPECT_EQ(Model().GetPropsInBoxList()[2], Saved(104));
}

TEST_F(StorageTest, NothingIsWrittenBeyondItsSlots) {
    ExpectError("SaveStorageSaveData failed");
    ExpectError("The storage has no room for ID|");
    // Seven slots are open at the start, so the eighth prop is refused with an error.
    for (int i = 0; i < 8; ++i) Store(201);
    EXPECT_EQ(Stored(), "201 201 201 201 201 201 201");
    // Two props from slot 6 on would need a slot 7, so the call fails; a single one fits.
    EXPECT_FALSE(Model().SaveStorageSaveData({Saved(101), Saved(101)}, 6));
    EXPECT_FALSE(Model().SaveStorageSaveData({Saved(101)}, -1));
    EXPECT_TRUE(Model().SaveStorageSaveData({Saved(101)}, 6));
    EXPECT_EQ(Stored(), "201 201 201 201 201 201 101");
}

TEST_F(StorageTest, ADamagedSlotCostsOnlyItself) {
    ExpectError("Saved data ID");
    ExpectError("is damaged and is left out");
    // The second and third entries give no readable ID. They count as 0 but keep their places, so
    // 102 is still in slot 3.
    Model().Data.storageSaveDataList = {"ID|101", "rubbish", "ID|x_CMC|1", "ID|102"};
    Model().Data.storageCapacity = -5;
    Model().SaveToLocal(true);
    Begin();
    EXPECT_EQ(Model().GetStorageIDList(), (std::vector{101, 0, 0, 102}));
    EXPECT_EQ(Model().GetStorageCapacity(), 7);
    // Unlike a slot emptied by a removal, the two damaged ones are not closed up: 103 goes behind
    // 102, into slot 4.
    Store(103);
    EXPECT_EQ(Model().GetStorageIDList()[4], 103);
}

TEST_F(StorageTest, DiamondsAndLevelsOpenSoManySlotsAndItemsAnyNumber) {
    // Both loops ask for more than they may get or just as much: diamonds stop at 100 slots and
    // levels at 73, which makes 173. One more call for diamonds adds nothing, while the item still
    // adds its slot.
    for (int i = 0; i < 100; ++i) Model().ExpandStorageCapacityByDia();
    for (int i = 0; i < 100; ++i) Model().ExpandStorageCapacityByLevel();
    EXPECT_EQ(Model().GetStorageCapacity(), 7 + 173);
    Model().ExpandStorageCapacityByDia();
    Model().ExpandStorageCapacityByItem();
    EXPECT_EQ(Model().GetStorageCapacity(), 7 + 174);
    // Slots opened by level or item are waiting to be shown, those bought with diamonds are not.
    EXPECT_EQ(Model().GetNeedAnimateStorageSlotNum(), 73 + 1);
    Model().MarkLevelAndItemUnlockSlotAnimated();
    EXPECT_EQ(Model().GetNeedAnimateStorageSlotNum(), 0);
    EXPECT_EQ(Model().GetLevelUnlockStorageSlotNum(), 73);
}

TEST_F(StorageTest, TheBestGeneratorsHaveSlotsOfTheirOwnOnceTheseAreOpen) {
    // The wave that is set here stays set for the calls that follow, so the order of the steps
    // matters.
    const auto look = [](int wave) {
        Model().SetOrderSingleWaveRewardIndexAndProgress(wave, 0);
        return std::pair(Model().GetStorageSpecialPageAvailableNum(),
                         Model().GetStorageSpecialPageNextSilverPlateNum());
    };
    EXPECT_EQ(look(4), std::pair(0, 5));
    // At wave 4 no special slot is open, so this 301 goes to the ordinary storage and stays there
    // when the slot opens later.
    Store(301);
    EXPECT_EQ(Stored(), "301");
    EXPECT_EQ(look(5), std::pair(1, 9));
    EXPECT_TRUE(Model().TestSaveToStorageSpecialPage(301));
    Store(301);
    EXPECT_FALSE(Model().TestSaveToStorageSpecialPage(301));
    // The one special slot for 301 is taken by now, and the one for 202 opens only at wave 9, so
    // both props go to the ordinary storage.
    Store(301);
    Store(202);
    EXPECT_EQ(Stored(), "301 301 202");
    EXPECT_EQ(Model().GetStorageSpecialPageSaveDataList(), std::vector{Saved(301).Save()});
    // With both rows open there is no next wave to name, which gives -1.
    EXPECT_EQ(look(20), std::pair(2, -1));
    Model().RemovePropFromStorageSpecialPage(0);
    EXPECT_TRUE(Model().TestSaveToStorageSpecialPage(301));
}

struct AutoMerge : StorageTest,
                   testing::WithParamInterface<std::pair<std::vector<int>, std::string>> {};

TEST_P(AutoMerge, JoinsTwinsInTheEarlierSlot) {
    AllowErrors("AutoMerge Failed newPropID");
    Fill(GetParam().first);
    Model().TriggerAutoMerge();
    // While the switch is off, a row that starts with twins would betray a merge by its first
    // slot: 101 would have become 102.
    EXPECT_EQ(Model().GetStorageIDList()[0], GetParam().first[0]) << "it is switched off";
    Model().SetStorageAutoMerge(true);
    Model().TriggerAutoMerge();
    EXPECT_EQ(Stored(), GetParam().second);
}
// A merged prop may merge again in the same call. In the fourth row the two 101 give 102, this and
// the other 102 give 103, and the two 103 give 104 in slot 1, between the 201 that may not merge.
// The gaps are closed afterwards.
INSTANTIATE_TEST_SUITE_P(
    All, AutoMerge,
    testing::Values(std::pair(std::vector{101, 0, 101, 101}, "102 101"),
                    std::pair(std::vector{101, 101, 101, 101}, "103"),
                    std::pair(std::vector{101, 102, 101}, "103"),
                    std::pair(std::vector{201, 101, 103, 201, 101, 102}, "201 104 201"),
                    std::pair(std::vector{105, 0, 105}, "105 105")));  // the last of their route

TEST_F(StorageTest, AMergedGeneratorIsAsNew) {
    props.mergePropData.push_back(Prop(302, 3, 2, PropType::Generator_2));
    // Series 3 is not among those the fixture lets merge, so it has to be allowed here, before
    // Begin() starts the game anew.
    for (MergePropData& prop : props.mergePropData) prop.canAutoMerge = 1;
    MergePropGenerateData row;
    row.ID = 302;
    row.initialCapacity = 12;
    row.RestorePropSeconds = 60;
    generators.mergePropGenerateData = {row};
    Begin();
    Fill({301, 301});
    Model().SetStorageAutoMerge(true);
    Model().TriggerAutoMerge();
    // Both old generators had CMC 1. The new one takes 12 from its row in the table and carries
    // over nothing from them.
    const PropSavedData& made = Model().GetPropsInBoxList()[0];
    EXPECT_EQ(made.GetData("ID") + " " + made.GetData("CMC") + " " + made.GetData("EMC"),
              "302 12 0");
}

// Two of a level are worth one of the next, so that merging changes no sum.
int Worth(int id) {
    // 101 is worth 1, 102 is 2 and 103 is 4. Other props do not merge in this case, so each has a
    // large worth of its own, and 0 for an empty slot is worth 0.
    return id / 100 == 1 ? 1 << (id % 10 - 1) : id * 1000;
}

TEST_F(StorageTest, NothingIsLostOrDoubledWhateverHappens) {
    Model().SetStorageAutoMerge(true);
    Model().SetOrderSingleWaveRewardIndexAndProgress(5, 0);
    const auto total = [] {
        int sum = 0;
        for (const int id : Model().GetStorageIDList()) sum += Worth(id);
        // At wave 5 only the slot for 301 is open, so any text in this list is one 301.
        for (auto& text : Model().GetStorageSpecialPageSaveDataList())
            if (!text.empty()) sum += Worth(301);
        return sum;
    };
    const auto reverse = [] {
        std::vector<InfoForSortStorage> slots;
        for (auto& slot : Model().GetPropsInBoxList()) slots.push_back({.savedData = slot});
        std::ranges::reverse(slots);
        Model().SetAllStorageData(slots);
    };
    Chance::Seed(5);
    int expected = 0;
    for (int move = 0; move < 3000; ++move) {
        const int kind = Chance::Range(0, 100);
        const int slot = Chance::Range(0, Model().GetStorageCapacity());
        // Read before the move, as a slot that was emptied no longer tells what it held.
        const auto ids = Model().GetStorageIDList();
        // A refused prop would spoil the expected sum, so nothing is stored without room. When the
        // storage is full, these kinds go on to the removal below.
        if (kind < 50 && Model().GetStorageRecentNum() < Model().GetStorageCapacity()) {
            const int id = std::vector{101, 101, 102, 201, 301}[kind / 10];
            Store(id);
            expected += Worth(id);
        } else if (kind < 80 && slot < std::ssize(ids)) {
            GameManager::PlayerData->RemovePropFromStorage(slot);
            // The slot may be empty already; then its id is 0 and nothing is taken from the sum.
            expected -= Worth(ids[static_cast<std::size_t>(slot)]);
        } else if (kind < 90) {
            reverse();
        } else if (kind < 98) {
            // Merely asking for the save data must not change the sum.
            Model().GetStorageSaveDataList();
        } else {
            Frame();
            Begin();
        }
        ASSERT_EQ(total(), expected) << "after move " << move;
    }
}
}  // namespace
