// Props whose views answer a tap themselves.
#include "merge/fronts/GateStages.h"
#include "merge/fronts/Pickaxes.h"
#include "merge/props/views/special/GateProp.h"
#include "tables/props/DTLevelItemEffect.h"
#include "tables/props/DTMergeLevelGoodsCollect.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/props/PropTest.h"
#include "ui/popups/GeneralConfirmPopup.h"

namespace {
// Takes the place of the game's own gate stages. The vortex call only counts, so a stage of 2
// means that the gate has led on exactly once.
struct Stages : GateStages, Singleton<Stages> {
    bool RecentStageGateUnlocked() const override { return isOpen; }
    void AnimateVortexProp() override { ++stage; }
    bool isOpen = false;
    int stage = 1;
};

struct Shed : Pickaxes, Singleton<Shed> {
    int PickaxeNum() const override { return count; }
    void UseOne() override { --count; }
    int count = 0;
};

struct SpecialProps : PropTest {
    // The numbering runs on from 801, so Chest is 806 and Milk is 809. The texts of Key and Churn
    // below name these two ids as plain strings; a new name put in between would shift the ids and
    // break the pairs.
    enum { Oven = 301, Hourglass = 801, Wand, Gate, Mineral, DeepMineral, Chest, Key, Churn, Milk };

    SpecialProps() {
        using enum PropType;
        const auto add = [this](int id, int series, int level, PropType type, const char* text) {
            props.mergePropData.push_back(Prop(id, series, level, type));
            props.mergePropData.back().customString = text;
        };
        add(Hourglass, 1183, 1, CollectaleProp_9, "");
        add(Wand, 1286, 1, CollectaleProp_9, "");
        add(Gate, 80, 1, Gate_26, "");
        add(Mineral, 81, 1, Mineral_27, "2|101|1");
        add(DeepMineral, 81, 2, Mineral_27, "2|601001|1;2|601002|1");
        // The two ids in the text of DeepMineral need props of their own, or its finds could not
        // be put on the board.
        for (const int find : {601001, 601002}) add(find, find, 1, DefaultProp_1, "");
        add(Chest, 82, 1, LockedChest_28, "2|101|1");
        add(Key, 83, 1, Key_29, "806");
        add(Churn, 84, 1, Converter_32, "809");
        add(Milk, 85, 1, Convertable_33, "2|201|1");
        auto& oven = generators.mergePropGenerateData.emplace_back();
        oven.ID = Oven, oven.GeneratePropString = "101|1", oven.RestorePropSeconds = 600;
        // One refill fills the oven completely, from 0 to 2, which is what the hourglass test
        // looks for.
        oven.initialCapacity = oven.maxCapacity = oven.restorePropNum = 2;
        Begin();
        DTMergeLevelGoodsCollect strengths;
        // The 12 of the wand comes back in its test as the extra capacity of the oven.
        strengths.levelGoodsCollectData = {{Hourglass, 1005, 600}, {Wand, 1026, 12}};
        GiveTable(strengths);
        DTLevelItemEffect effects;
        effects.levelItemEffectData = {{Oven, 10, 10, 0}};
        GiveTable(effects);
    }
    // Serves the tests as the sign of an effect at work: up after the tap that starts it, and down
    // once everything has settled.
    static bool IsMasked() { return GameManager::UI->GlobalMaskPanelIsShown(); }
};

// Without its figure the clip is a short one.
TEST_F(SpecialProps, AnHourglassWorksThoughItIsGoneBeforeItsWaveBegins) {
    const Ref<PropLogic> oven = PutReady(Oven, 2, 2), hourglass = PutReady(Hourglass, 0, 0);
    oven->curManualCapacity = 0;
    hourglass->OnClick();
    for (int i = 0; i < 30; ++i) Frame();
    // The test only proves its point if the hourglass is gone by now while the mask is still up,
    // so it stops here otherwise.
    ASSERT_FALSE(hourglass);
    EXPECT_TRUE(IsMasked());
    Settle();
    EXPECT_FALSE(IsMasked());
    EXPECT_EQ(oven->curManualCapacity, 2);
}

TEST_F(SpecialProps, AWandIsSpentOnlyWhenAGeneratorGainsByIt) {
    const Ref<PropLogic> wand = PutReady(Wand, 0, 0);
    // Empties the hint left by the setup, so that the one read after the tap belongs to the tap.
    TakeHint();
    wand->OnClick();
    EXPECT_EQ(TakeHint(), "prop_use_hint");
    Settle();
    ASSERT_TRUE(wand);

    const Ref<PropLogic> oven = PutReady(Oven, 2, 2);
    GameManager::UI->HideAllUIForm();
    // The second tap falls while the first is being carried out. It must not count: the oven gains
    // 12, not 24.
    for (int tap = 0; tap < 2; ++tap) wand->OnClick();
    EXPECT_TRUE(IsMasked());
    Settle();
    EXPECT_FALSE(IsMasked());
    EXPECT_FALSE(wand);
    EXPECT_EQ(oven->extraManualCapacity, 12);
}

TEST_F(SpecialProps, OnlyAnOpenGateLeadsOn) {
    GateStages::Install<Stages>();
    const Ref<PropLogic> gate = PutReady(Gate, 0, 0);
    auto& view = static_cast<GateProp&>(*gate->GetProp());
    gate->OnClick();
    Settle();
    EXPECT_FALSE(GameManager::UI->IsShown<GeneralConfirmPopup>());
    EXPECT_FALSE(view.gateOpen->IsActive());

    Stages::Instance().isOpen = true;
    // The test asks for the refresh itself after opening the gate, because the view shows the
    // state that it last read.
    view.RefreshGateOpenEffect();
    EXPECT_TRUE(view.gateOpen->IsActive());
    gate->OnClick();
    Settle();
    // The tap only brings up the question. The stage moves on with the answer.
    EXPECT_EQ(Stages::Instance().stage, 1);
    GameManager::UI->GetUIForm<GeneralConfirmPopup>()->OnConfirmButtonClicked();
    Settle();
    EXPECT_EQ(Stages::Instance().stage, 2);
}

TEST_F(SpecialProps, ALockFetchesOneOfWhatItWaitsFor) {
    // The strengths given in the constructor list only Hourglass and Wand, so the locks and their
    // keys have no row there and this error is due.
    ExpectError("Not Found In DTMergeLevelGoodsCollect");
    ExpectError("belongs to no event and is not saved");
    GoTo(MergeComponentType::WishBoard_6);
    for (const auto& [lock, key] : {std::pair(Chest, Key), std::pair(Churn, Milk)}) {
        const Ref<PropLogic> waiting = PutReady(lock, 0, 0);
        waiting->OnClick();
        // With no partner on the board the tap starts nothing, and the mask must not come up.
        EXPECT_FALSE(IsMasked());
        const Ref<PropLogic> first = PutReady(key, 2, 2), second = PutReady(key, 1, 1);
        waiting->OnClick();
        EXPECT_TRUE(IsMasked());
        Settle();
        EXPECT_FALSE(IsMasked());
        // Exactly one of the two must be used up. Which one is left open, so the test only asks
        // that their fates differ.
        EXPECT_NE(static_cast<bool>(first), static_cast<bool>(second)) << key;
        for (auto& prop : Board().GetAllProps()) Board().ReleaseProp(prop.Get(), true);
    }
}

TEST_F(SpecialProps, AMineralStepsDownOnceAllItsFindsAreOut) {
    ExpectError("belongs to no event and is not saved");
    Pickaxes::Install<Shed>();
    GoTo(MergeComponentType::ExcavationBoard_4);
    const Ref<PropLogic> rock = PutReady(DeepMineral, 0, 0);
    const auto tap = [&] {
        TakeHint();
        PropAt(0, 0)->OnClick();
        Settle();
        return TakeHint();
    };
    EXPECT_EQ(tap(), "UI.EXCVB.NoTool");
    Shed::Instance().count = 3;
    // Fills squares 2 to 8, from 0,2 to 2,2. With the rock on 0,0 this leaves 0,1 as the only free
    // square, where the first find has to land.
    for (int square = 2; square < 9; ++square) Put(105, square / 3, square % 3);
    EXPECT_EQ(tap(), "");
    EXPECT_EQ(PropAt(0, 1)->propId, 601001);
    ASSERT_TRUE(rock);
    EXPECT_EQ(tap(), "Merge.BoardFull");
    // Three pickaxes less one: neither the tap without a tool nor the one on the full board has
    // cost anything.
    EXPECT_EQ(Shed::Instance().count, 2);

    for (const int column : {1, 2}) Board().ReleaseProp(PropAt(2, column).Get(), true);
    // No tap follows. The news of a changed layout is enough to let the waiting find out, and with
    // its last find gone the rock turns into the mineral one level lower.
    GameManager::Event->Fire(ChessboardLayoutChangeEventArgs{});
    Settle();
    EXPECT_EQ(PropAt(0, 0)->propId, Mineral);
    EXPECT_EQ(tap(), "");
    // This is level 1 of its series, so nothing is left to step down to and the square becomes
    // free.
    EXPECT_FALSE(PropAt(0, 0));
    EXPECT_TRUE(Board().FindFirstPropByPropID(601002));
    EXPECT_TRUE(Board().GetFirstActivityBoardBubble(true));  // bread is no prop of this board
    EXPECT_FALSE(IsMasked());
}

TEST_F(SpecialProps, ABubbleOfAnEventBoardPaysWhatItHolds) {
    ExpectError("belongs to no event and is not saved");
    GoTo(MergeComponentType::SmallBoard_2);
    // Taken as the starting point for both readings below, which therefore have to agree before
    // the tap. The tap is followed by no Settle, because the difference between them lasts only
    // while the icon is on its way.
    const int energy = GameManager::PlayerData->GetCurEnergy();
    const Ref<PropLogic> bubble = Board().GenerateSmallBoardBubbleProp(
        {.square = &At(1, 1)}, MergeItemData::EnergyItemData(7));
    Settle();
    bubble->OnClick();
    EXPECT_EQ(Text(), "");
    EXPECT_EQ(GameManager::PlayerData->GetEnergy(), energy + 7);
    EXPECT_EQ(GameManager::PlayerData->GetCurEnergy(), energy) << "the counter waits for the icon";
}
}  // namespace
