// Materials go into an instrument, from wherever they are, and a dish comes out.
#include "merge/fronts/FeverMode.h"
#include "merge/props/cooking/RecipeChoice.h"
#include "merge/props/views/DefaultProp.h"
#include "merge/ui/confirm/CookingConfirmPanel.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/inventory/KitchenTest.h"

namespace {
using Ids = std::vector<int>;

// Besides the pie, pots make a cake of the tin, bread and flour; the paper form makes toast.
struct Cooking : KitchenTest {
    enum { Pot = 501, QuickPot, Pie = 701, Toast, Cake, Form = 801 };
    Cooking() {
        props.mergePropData.push_back(Prop(Cake, Cake, 1));
        // Materials are written as id|count and the second figure is the instrument's series:
        // pots, series 5, make Pie and Cake, while Form, series 8, makes Toast. Pie has to stay in
        // front because a later test replaces that row through front().
        recipes.mergeLevelGoodsCooking = {Recipe(Pie, 5, "102|1;202|1"), Recipe(Toast, 8, "101|1"),
                                          Recipe(Cake, 5, "200056|1;102|1;201|1")};
        times.mergeLevelInstrumentMaking.push_back({Toast, 8, "801", "10"});
        Reopen();
    }
    // Builds the board again, as a new start of the game would. Tests ask PropAt anew afterwards
    // instead of using a Ref from before.
    void Reopen() {
        OpenKitchen();
        Settle();
    }
    Ref<PropLogic> PutFilled(int instrument, int row, int column, const Ids& materials) {
        const Ref<PropLogic> made = PutReady(instrument, row, column);
        for (int material : materials) EXPECT_TRUE(made->TryStorePropAsMaterial(material, ""));
        return made;
    }
    void FillBoard() {
        for (Square* square : Board().GetSquares().All())
            if (!square->GetFilledProp()) Put(105, square->row, square->col);
        Settle();
        TakeHint();
    }
    static std::string Stored() {
        // Slots are joined without a separator, so two of them read like ID|201ID|502_CML|103.
        std::string text;
        for (auto& slot : GameManager::PlayerData->GetStorageSaveDataList()) text += slot;
        return text;
    }
    static bool IsMasked() { return GameManager::UI->GlobalMaskPanelIsShown(); }
};

TEST(RecipeChoice, NarrowsWithEachMaterial) {
    const auto two = KitchenTest::Recipe(1, 5, "11|1;12|1"), again = two,
               three = KitchenTest::Recipe(2, 5, "11|1;12|1;13|1"),
               other = KitchenTest::Recipe(3, 5, "14|1;12|1");
    const std::vector all{&two, &three, &again, &other};
    // Without materials all four recipes are possible, and their needs are joined without
    // duplicates. Adding 11 rules out other, and 14 leaves with it.
    EXPECT_EQ(RecipeChoice(all, {}).missingMaterials, (Ids{11, 12, 13, 14}));
    EXPECT_EQ(RecipeChoice(all, {11}).missingMaterials, (Ids{12, 13}));
    EXPECT_EQ(RecipeChoice(all, {11}).complete, nullptr);
    const RecipeChoice both(all, {12, 11});
    EXPECT_EQ(both.missingMaterials, Ids{13});
    // Both two and again are complete with 11 and 12, whatever order these came in, and the later
    // recipe in the list is chosen. A complete recipe does not rule out three, which still misses
    // 13.
    EXPECT_EQ(both.complete, &again);
    EXPECT_EQ(both.possible, (std::vector{&two, &three, &again}));
}

TEST_F(Cooking, ADishIsMadeByHandAndCooksWhileTheGameIsClosed) {
    ExpectError("Start failed");
    PutReady(Pot, 0, 0), PutReady(102, 1, 1), PutReady(202, 2, 2);
    Settle();
    Drag(PointOf(1, 1), PointOf(0, 0));
    EXPECT_FALSE(PropAt(0, 0)->StartCooking());
    Reopen();
    Drag(PointOf(2, 2), PointOf(0, 0));
    EXPECT_EQ(Text(), "501 at 0,0");
    // The argument true starts without the question that Warning tests, for no order waits for
    // this pie. The second call is refused because the pot is already cooking.
    ASSERT_TRUE(PropAt(0, 0)->StartCooking(true));
    EXPECT_FALSE(PropAt(0, 0)->StartCooking(true));
    Frame();

    clock->Advance(60);
    Reopen();
    // The pie takes 100 seconds here: 60 went by while the game was closed, leaving 40 less what
    // the frames used. The next 40 finish it.
    EXPECT_NEAR(PropAt(0, 0)->GetRestCookingTime(), 38, 2);
    for (int i = 0; i < 2; ++i) Tap(PointOf(0, 0));
    EXPECT_EQ(Text(), "501 at 0,0");

    clock->Advance(40);
    Reopen();
    EXPECT_EQ(At(0, 0).GetState(), Square::State::CookFinishedState);
    for (int i = 0; i < 4; ++i) Tap(PointOf(0, 0));
    Reopen();
    EXPECT_EQ(Text(), "501 at 0,0; 701 at 0,1");
    EXPECT_TRUE(PropAt(0, 0)->ContainingMaterialIsEmpty());
}

TEST_F(Cooking, AMaterialComesBackAsItWentIn) {
    const Ref<PropLogic> pot = PutFilled(Pot, 0, 0, {102}), tin = PutReady(Tin, 2, 2);
    tin->curManualCapacity = 2, tin->birthday = 12345;
    ASSERT_TRUE(pot->TryStorePropAsMaterial(*tin));
    Frame();
    Reopen();
    PropAt(0, 0)->RemoveFromCookingMaterialList(Tin);
    PropAt(0, 0)->RemoveFromCookingMaterialList(Tin);
    ASSERT_EQ(Text(), "501 at 0,0; 200056 at 0,1");
    EXPECT_EQ(PropAt(0, 1)->curManualCapacity, 2);
    EXPECT_EQ(PropAt(0, 1)->birthday, 12345);
    // With 102 inside, Pie still wants 202, and Cake wants the tin and 201. The 101 for Toast is
    // missing because that recipe belongs to another series.
    EXPECT_EQ(PropAt(0, 0)->allAvailableMaterialList, (Ids{202, Tin, 201}));
}

TEST_F(Cooking, NothingComesOutOntoAFullBoardUnlessAMaterialMakesRoom) {
    const Ref<PropLogic> done = PutCooking(Pot, 0, 0, 100), idle = PutFilled(Pot, 0, 1, {102});
    const Ref<PropLogic> flour = PutReady(201, 2, 2);
    FillBoard();
    done->TakeOutFinishedCookingFood();
    EXPECT_EQ(TakeHint(), "Merge.BoardFull");
    EXPECT_TRUE(done->CookingIsFinished());
    idle->RemoveFromCookingMaterialList(102);
    EXPECT_EQ(TakeHint(), "Merge.BoardFull");
    EXPECT_EQ(idle->containingMaterialList, Ids{102});

    // Storing the flour frees 2,2, and the finished pie goes there, so this works even on a full
    // board. The pot then holds only the new flour.
    EXPECT_TRUE(done->TryStorePropAsMaterial(*flour));
    EXPECT_EQ(PropAt(2, 2)->propId, Pie);
    EXPECT_EQ(done->containingMaterialList, Ids{201});
    EXPECT_FALSE(done->IsCookingOrCookingFinished());
}

TEST_F(Cooking, AOneTimeInstrumentBecomesItsDishOnceWhateverInterruptsIt) {
    PutFilled(Form, 1, 1, {101})->StartCooking(true);
    Frame(10);
    // The board is saved while the dish is on its way out; after reopening, the form must still be
    // there with its dish finished.
    PropAt(1, 1)->TakeOutFinishedCookingFood();
    Board().SavePropDistributedMap();
    Frame();
    Reopen();
    ASSERT_TRUE(PropAt(1, 1)->CookingIsFinished());

    const Ref<PropLogic> form = PropAt(1, 1);
    // Two taps, a direct call and an animation cut short all concern the same dish, yet exactly
    // one Toast, 702, replaces the form.
    form->OnClick();
    form->OnClick();
    form->TakeOutFinishedCookingFood();
    Motion::Kill(form->GetProp()->GetObject());
    Settle();
    Reopen();
    EXPECT_EQ(Text(), "702 at 1,1");
}

TEST_F(Cooking, CanBeStoppedAndSpedUp) {
    const Ref<PropLogic> pot = PutFilled(QuickPot, 0, 0, {102, 202});
    pot->SpeedUpCooking(10, false, 1);
    EXPECT_EQ(pot->startCookingTimeStampInSeconds, 0);
    pot->StartCooking(true);
    pot->SpeedUpCooking(20, false, 1);
    EXPECT_EQ(pot->GetRestCookingTime(), 30);
    pot->RemoveFromCookingMaterialList(102);
    // Removing 102 was ignored while the pot cooked, hence both materials are still there. The
    // next start counts the full 50 seconds again, so 49 is one short and the 20 from before are
    // lost.
    pot->StopCooking();
    EXPECT_EQ(pot->containingMaterialList, (Ids{102, 202}));
    pot->StartCooking(true);
    pot->SpeedUpCooking(49, true, 1);
    EXPECT_FALSE(pot->CookingIsFinished());
    pot->SpeedUpCooking(1, true, 1);
    EXPECT_TRUE(pot->CookingIsFinished());
}

TEST_F(Cooking, FeverSpeedsUpCooking) {
    struct Fever : FeverMode, Singleton<Fever> {
        std::int64_t GetPassedCookingTimeApplyingFeverMode(std::int64_t start, std::int64_t now,
                                                           int instrument) const override {
            // Ten seconds count as 100 in Pot, the full time of its pie, but stay 10 of 50 in
            // QuickPot.
            return (now - start) * (instrument == Pot ? 10 : 1);
        }
    };
    FeverMode::Install<Fever>();
    EXPECT_TRUE(PutCooking(Pot, 0, 0, 10)->CookingIsFinished());
    EXPECT_FALSE(PutCooking(QuickPot, 0, 1, 10)->CookingIsFinished());
}

TEST_F(Cooking, WhatNoRecipeMakesAnyMoreCanBeTakenOutAgain) {
    PutCooking(Pot, 0, 0, 5);
    Frame();
    // No recipe fits 102 and 202 together any longer, so after reopening the pot lets its
    // materials go although it had been cooking.
    recipes.mergeLevelGoodsCooking.front() = Recipe(Pie, 5, "103|1");
    Reopen();
    PropAt(0, 0)->RemoveFromCookingMaterialList(202);
    EXPECT_EQ(Text(), "501 at 0,0; 202 at 0,1");
}

// ---- Starting

struct Warning : Cooking, testing::WithParamInterface<std::tuple<int, int, const char*>> {};
TEST_P(Warning, ComesOnceForADishThatNoOrderWaitsFor) {
    const auto [wanted, held, warning] = GetParam();
    // Remembers which guide steps are finished, starting with none. This lets the warning come
    // once and the second StartCooking() go through.
    struct NewPlayer : TutorialFront, Singleton<NewPlayer> {
        std::set<int> finished;
        bool GetTargetGuideIsFinished(int step) const override { return finished.contains(step); }
        void SetTargetGuideFinished(int step) override { finished.insert(step); }
    };
    TutorialFront::Install<NewPlayer>();
    if (wanted > 0) Order({{Pie, wanted}});
    for (int i = 0; i < held; ++i) PutReady(Pie, 2, i);
    const Ref<PropLogic> pot = PutFilled(Pot, 0, 0, {102, 202});
    EXPECT_EQ(pot->StartCooking(), !*warning);
    Settle();
    const auto* panel = GameManager::UI->GetUIForm<CookingConfirmPanel>();
    EXPECT_STREQ(!panel                                 ? ""
                 : panel->enoughContent->IsActiveSelf() ? "enough"
                                                        : "useless",
                 warning);
    pot->StartCooking();
    Settle();
    EXPECT_TRUE(pot->IsCookingOrCookingFinished());
}
// Without an order the pie is useless; one wanted and one on the board is enough; two wanted with
// one on the board leaves a need, so no panel comes.
INSTANTIATE_TEST_SUITE_P(Cooking, Warning,
                         testing::Values(std::tuple(0, 0, "useless"), std::tuple(1, 1, "enough"),
                                         std::tuple(2, 1, "")));

TEST_F(Cooking, FeaturesHearOfAStart) {
    struct Listener : StartCookingBehaviour {
        int heardOf = 0;
        bool Active() const override { return true; }
        int Priority() const override { return 1; }
        ProcessType Type() const override { return static_cast<ProcessType>(1); }
        void OnStartCooking(PropLogic& instrument) override { heardOf = instrument.propId; }
    };
    auto& listener = CustomContentBehaviourCollection::Instance().Add<Listener>();
    PutFilled(QuickPot, 0, 0, {102, 202})->StartCooking(true);
    Frame();
    EXPECT_EQ(listener.heardOf, QuickPot);
}

// ---- Materials that fly in

TEST_F(Cooking, MaterialsComeFromTheBoardTheStorageAndOtherInstrumentsInThatOrder) {
    const Ref<PropLogic> pot = PutReady(Pot, 0, 0), other = PutFilled(Pot, 0, 2, {102});
    PutCooking(QuickPot, 0, 1, 0);
    // Not to be fetched: this bread, which is held in place, the pot that already cooks, and the
    // stored pot below that has a start time (SCTS).
    PutReady(102, 1, 0)->SetImmovable(true);
    PutReady(102, 2, 2);
    Store("ID|102");
    Store("ID|501_CML|102;202_SCTS|5");
    Store("ID|502_CML|102;201");
    Settle();
    // Asks for bread once and tells by the screen mask whether some flew. The pot is emptied
    // afterwards, without putting the bread on the board, so that the next call starts from the
    // same state.
    const auto fetch = [&] {
        pot->AutoPutNeedMaterialIntoInstrument(102);
        const bool flies = IsMasked();
        Settle();
        EXPECT_FALSE(IsMasked());
        EXPECT_EQ(pot->containingMaterialList, flies ? Ids{102} : Ids{});
        pot->RemoveFromCookingMaterialListWithoutInstantiateProp(102);
        return flies;
    };
    // The sources in turn: the bread on 2,2, the loose one in storage (3 slots become 2), the pot
    // on 0,2, and the stored 502, which keeps 201. The fifth call finds none.
    EXPECT_TRUE(fetch());
    EXPECT_FALSE(PropAt(2, 2));
    EXPECT_EQ(GameManager::PlayerData->GetStorageRecentNum(), 3);
    EXPECT_TRUE(fetch());
    EXPECT_EQ(GameManager::PlayerData->GetStorageRecentNum(), 2);
    EXPECT_EQ(other->containingMaterialList, Ids{102});
    EXPECT_TRUE(fetch());
    EXPECT_TRUE(other->ContainingMaterialIsEmpty());
    EXPECT_TRUE(fetch());
    EXPECT_EQ(Stored(), "ID|501_CML|102;202_SCTS|5ID|502_CML|201");
    EXPECT_FALSE(fetch());
}

TEST_F(Cooking, AMaterialThatIsRefusedStaysWhereItWas) {
    const Ref<PropLogic> pot = PutFilled(Pot, 0, 0, {202}), other = PutFilled(Pot, 0, 2, {Tin});
    const Ref<PropLogic> bread = PutReady(101, 2, 2);
    Store("ID|201");
    Store("ID|502_CML|103");
    Settle();
    // Pie is the only recipe left for a pot with 202, and it needs 102. These four lie in
    // different places: on the board, in storage, in another pot and in a stored pot.
    for (int material : {101, 201, Tin, 103}) pot->AutoPutNeedMaterialIntoInstrument(material);
    Settle();
    EXPECT_EQ(pot->containingMaterialList, Ids{202});
    EXPECT_EQ(other->containingMaterialList, Ids{Tin});
    EXPECT_EQ(Stored(), "ID|201ID|502_CML|103");
    EXPECT_EQ(bread->GetMovementState(), PropMovementState::Static);
    EXPECT_EQ(bread->GetProp()->GetTransform().GetPosition(),
              At(2, 2).GetTransform().GetPosition());
    EXPECT_FALSE(IsMasked());
}

TEST_F(Cooking, OneStoredMaterialGoesIntoOneInstrument) {
    const Ref<PropLogic> first = PutReady(Pot, 0, 0), second = PutReady(Pot, 0, 1),
                         sold = PutReady(Pot, 0, 2);
    Store("ID|102");
    for (auto& pot : {sold, first, second}) pot->AutoPutNeedMaterialIntoInstrument(102);
    // The pot that asked first goes away before the flights have settled, and the one bread must
    // still end in one of the others.
    Board().ReleaseProp(sold.Get(), true);
    Settle();
    EXPECT_EQ(first->containingMaterialList.size() + second->containingMaterialList.size(), 1u);
    EXPECT_EQ(Stored(), "");
    EXPECT_FALSE(IsMasked());
}

TEST_F(Cooking, AStoredMaterialGetsNoNewUsesByAFlight) {
    const Ref<PropLogic> pot = PutReady(Pot, 0, 0);
    // The tin has one use left in both forms. CMC holds it for a loose prop; CMLE has an entry for
    // each material of the CML list, empty for 102 and 1 for the tin.
    for (const char* stored : {"ID|200056_CMC|1", "ID|502_CML|102;200056_CMLE|;1"}) {
        Store(stored);
        pot->AutoPutNeedMaterialIntoInstrument(Tin);
        Settle();
        EXPECT_EQ(pot->RemoveFromCookingMaterialListWithoutInstantiateProp(Tin), "1") << stored;
    }
}
}  // namespace
