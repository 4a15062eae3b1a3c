/*
 * Tests the popups around rewards: the panel for unclaimed rewards, the menu that sells energy,
 * and the portraits with the hints that tell how to unlock them. The popup tests open a screen,
 * press its buttons, let the game run and then compare the player's balances. Prices depend on the
 * purchases counted in Today, which a test can set directly. The portrait tests look at the order
 * of a table and at the text of a prompt instead.
 */
#include "account/HeadPortraitPanel.h"
#include "ads/AdsComponent.h"
#include "engine/draw/Text.h"
#include "engine/frame/Device.h"
#include "framework/core/Singleton.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/fronts/BehaviourRecords.h"
#include "player/fronts/DecorationRecords.h"
#include "player/fronts/ShopFront.h"
#include "player/profile/DTUserPortrait.h"
#include "rewards/popups/MergeNoEnergyMenu.h"
#include "rewards/popups/UnclaimedRewardPanel.h"
#include "services/language/LocalizedText.h"
#include "services/remote/FirebaseComponent.h"
#include "tests/harness/LoggedErrors.h"
#include "tests/harness/ScriptedServices.h"
#include "tests/rewards/RewardTest.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/prompts/PromptBox.h"

namespace {
// Keeps the count of purchases in memory. Setting it back to 0 plays the start of a new day.
struct Today : BehaviourRecords, Singleton<Today> {
    int purchases = 0;
    int GetTodayBuyEnergyTimes() const override { return purchases; }
    void AddTodayBuyEnergyTimes() override { ++purchases; }
    bool RecentHasPopEnergyEmptyPack(std::int64_t) const override { return true; }
};

struct Popups : LaidOutRewardTest {
    Popups() { BehaviourRecords::Install<Today>(); }
};

TEST_F(Popups, UnclaimedRewardsArePaidOnceHoweverTheyAreClosed) {
    // The value goes to the panel as it opens. With true the panel shows its rewards without
    // paying them.
    const auto open = [this](const Value& onlyShow = {}) -> UnclaimedRewardPanel& {
        auto& panel = Screens::Open<UnclaimedRewardPanel>(game, onlyShow);
        panel.SetUnclaimedRewards({Coins(10), Diamonds(1)}, "test");
        return panel;
    };
    auto& panel = open();
    panel.confirmButton->Press();
    EXPECT_EQ(Player().GetCoinNum(), 10) << "with the tap, not when the panel has faded";
    // Pressed while the panel is still closing after the confirmation. The balance stays at 10, so
    // the second press pays nothing.
    panel.closeButton->Press();
    game.Pass(1);
    EXPECT_EQ(Player().GetCurCoin(), 10);
    open();
    // Closes the panel without any of its buttons, and the reward is still paid: 10 + 10 = 20.
    GameManager::UI->HideAllUIForm();
    game.Pass(1);
    EXPECT_EQ(Player().GetCurCoin(), 20);
    open(true).closeButton->Press();
    game.Pass(1);
    EXPECT_EQ(Player().GetCurCoin(), 20);
}

TEST_F(Popups, EnergyBecomesDearerWithEachPurchaseOfTheDay) {
    // Six purchases cost 10 + 20 + 40 + 80 + 160 + 160 = 470, so the diamonds must not run out on
    // the way.
    Player().AddDiamond(1000);
    const int energy = Player().GetEnergy();
    int diamonds = Player().GetDiamondNum();
    std::vector<int> paid;
    for (int i = 0; i < 6; ++i) {
        auto& menu = Screens::Open<MergeNoEnergyMenu>(game, true);
        // i purchases have been made by now, so the text has to show the price for that count.
        EXPECT_EQ(menu.buyWithDiaPriceText->GetText(),
                  std::to_string(MergeNoEnergyMenu::GetDiaPrice(i)));
        menu.lowerBuyWithDiaButton->Press();
        // A second press on the same menu must not buy again; the sums below would show it.
        menu.lowerBuyWithDiaButton->Press();
        game.Pass(5);
        // std::exchange stores the new balance and returns the old one. The first round gives 1100
        // - 1090 = 10.
        paid.push_back(std::exchange(diamonds, Player().GetDiamondNum()) -
                       Player().GetDiamondNum());
    }
    // The price doubles up to 160 and stays there.
    EXPECT_EQ(paid, (std::vector<int>{10, 20, 40, 80, 160, 160}));
    EXPECT_EQ(Player().GetEnergy(), energy + 600);
}

TEST_F(Popups, EnergyIsOfferedAsOfTodayAfterANightWithTheMenuOpen) {
    // After four purchases the fifth costs 10 doubled four times, which is 160.
    Today::Instance().purchases = 4;
    PlayerTaskPassData& pass = PlayerBehaviorModel::Instance().Data.TaskPassData;
    pass.isOpen = true;
    // The pass runs out after five hours, within the eight of the night below.
    pass.endTimeStampInSecond = TimeUtil::GetRecentTimeStampInSeconds() + 5 * 3600;
    auto& menu = Screens::Open<MergeNoEnergyMenu>(game, true);
    EXPECT_EQ(menu.buyWithDiaPriceText->GetText(), "160");
    EXPECT_TRUE(menu.jumpToTaskPassRoot->IsActive());

    Today::Instance().purchases = 0;
    // The menu stays open throughout. The short Pass afterwards lets it notice the new day and the
    // ended pass.
    game.Sleep(8 * 3600);
    game.Pass(0.1);
    EXPECT_EQ(menu.buyWithDiaPriceText->GetText(), "10");
    EXPECT_FALSE(menu.jumpToTaskPassRoot->IsActive());
    menu.lowerBuyWithDiaButton->Press();
    // The sale uses the new price too: 100 - 10 = 90.
    EXPECT_EQ(Player().GetDiamondNum(), 90);
}

TEST_F(Popups, WithoutDiamondsNoEnergyIsSold) {
    // Leaves 9 diamonds, one less than the lowest price.
    ASSERT_TRUE(Player().UseDiamond(Player().GetDiamondNum() - 9));
    const int energy = Player().GetEnergy();
    auto& menu = Screens::Open<MergeNoEnergyMenu>(game, true);
    menu.lowerBuyWithDiaButton->Press();
    game.Pass(3);
    EXPECT_EQ(Player().GetDiamondNum(), 9);
    EXPECT_EQ(Player().GetEnergy(), energy);
    EXPECT_EQ(Today::Instance().purchases, 0);
    // A refused purchase must also lift the mask, or the player could not touch anything any more.
    EXPECT_FALSE(Screens::IsMasked());
    EXPECT_EQ(GameManager::UI->IsShown<MergeNoEnergyMenu>(), !ShopFront::Get().IsOn())
        << "it gives way only to a shop that is there";
}

TEST_F(Popups, EnergyCanBeBoughtWhileTheLastStillFlies) {
    Player().AddDiamond(100);
    const int energy = Player().GetEnergy();
    // Set up before the rewards start, so that it hears errors from both flights.
    const LoggedErrors errors;
    Rewards().AddNeedGetReward(MergeItemData::EnergyItemData(25), "test");
    Rewards().ShowNeedGetRewards(RewardPanelType::None, true);
    Screens::Open<MergeNoEnergyMenu>(game, true).lowerBuyWithDiaButton->Press();
    game.Pass(5);
    // 25 from the reward and 100 from the purchase: neither flight may swallow the other's energy.
    EXPECT_EQ(Player().GetEnergy(), energy + 125);
    EXPECT_THAT(errors.text, testing::Not(testing::HasSubstr("not finish")));
}

TEST_F(Popups, AdOfAnotherOfferBringsNoEnergy) {
    const int energy = Player().GetEnergy();
    GameManager::Firebase->InitFirebaseApp();
    GameManager::Ads->RequestAds();
    // Gives the ads time to load before the button is pressed.
    game.Pass(12);
    Screens::Open<MergeNoEnergyMenu>(game, true).upperWatchAdsButton->Press();
    // Fired while the menu waits for its own ad. The type does not match, so no energy is paid.
    GameManager::Event->Fire(RewardAdEarnedRewardEventArgs{false, "DoubleDecoChest"});
    game.Pass(4);
    EXPECT_EQ(Player().GetEnergy(), energy);
    // The ad that the menu asked for ends now, which brings 25 energy and closes the menu.
    game.GetServices().ads->Finish();
    game.Pass(4);
    EXPECT_EQ(Player().GetEnergy(), energy + 25);
    EXPECT_FALSE(GameManager::UI->IsShown<MergeNoEnergyMenu>());
}

struct DecoratedUpTo5 : DecorationRecords, Singleton<DecoratedUpTo5> {
    bool IsDecorated(int step) const override { return step <= 5; }
};

TEST_F(Popups, PortraitsThatCanBeHadComeFirst) {
    DecorationRecords::Install<DecoratedUpTo5>();
    Player().AddUnlockedPortraitID(15);
    DTUserPortrait table;
    // Each pair is an id and the decoration step that unlocks it. Step 0 and step 5 are done and
    // 15 was unlocked directly, so 12, 13 and 15 come first in table order. 11 waits for step 9
    // and follows them; 14 has no step and is not unlocked, so it is left out.
    for (auto [id, source] : {std::pair{11, 9}, {12, 0}, {13, 5}, {14, -1}, {15, -1}}) {
        UserPortraitData row;
        row.id = id;
        row.Type = UserPortraitData::Portrait;
        row.UnlockByDecorateItem = source;
        table.userPortraitData.push_back(row);
    }
    std::vector<int> ids;
    for (auto* row : table.GetAllDataOfType(UserPortraitData::Portrait)) ids.push_back(row->id);
    EXPECT_EQ(ids, (std::vector<int>{12, 13, 15, 11}));

    // Seven are asked for but the table has five rows: the first five differ, and the last one is
    // repeated to fill up.
    ids = table.GetRandomDistinctPortraitIDs(7);
    EXPECT_EQ(std::set<int>(ids.begin(), ids.begin() + 5).size(), 5u);
    EXPECT_EQ(ids[5], ids[4]);
    EXPECT_EQ(table.GetRandomFrameIDsWithSpecialWeight(3).size(), 3u) << "also without frames";
}

struct OneStory : DecorationRecords, Singleton<OneStory> {
    std::string GetStoryTitleTerm(int step) const override {
        return step == 7 ? "Portrait.Title" : "";  // any term that has a text
    }
};

TEST(Portraits, ALockedOneNamesItsStoryInThePlayersLanguage) {
    GameRun::Settings with;
    // Takes the whole asset folder, as this test needs the texts of the language and LaidOut
    // copies just the layouts.
    with.assets = Device::AssetFolder();
    GameRun game(with);
    DecorationRecords::Install<OneStory>();
    auto& panel = Screens::Open<HeadPortraitPanel>(game);
    UserPortraitData row;
    row.UnlockDescription = "Portrait.UnlockByDecorating";
    // Step 7 has a term, so its translated text is expected. Step 8 gives an empty term and falls
    // back to a name made from its number.
    for (auto [step, story] : {std::pair{7, "My look"}, {8, "UNKNOWN_STORY_8"}}) {
        row.UnlockByDecorateItem = step;
        // The same panel is used for both rows, so the second prompt must replace the text of the
        // first.
        panel.ShowPromptBox(panel.GetTransform(), row);
        const std::string text = panel.textPromptBox->promptText->Target().GetText();
        EXPECT_NE(text.find(story), std::string::npos) << text;
    }
}
}  // namespace
