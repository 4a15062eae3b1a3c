// The album's screens when something is missing: a picture, a row, another screen, a spare copy.
#include "cards/album/CardCollectionAlbumDetailMenu.h"
#include "cards/jokers/JokerConversionScreens.h"
#include "cards/opening/CardRewardMenu.h"
#include "cards/opening/PackPossibilityMenu.h"
#include "cards/tables/CardPackTables.h"
#include "cards/tables/DTCardExchangeConfigV2.h"
#include "engine/base/Names.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "offers/packs/guarantee/GuaranteeCardPackScreens.h"
#include "player/MergeGuideType.h"
#include "player/fronts/TutorialFront.h"
#include "services/language/LocalizationComponent.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tests/cards/Collector.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/Screens.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/FormFaults.h"
#include "ui/widgets/countdown/CountdownTimer.h"

namespace {
constexpr int FiveStarCard = 2207;

struct AlbumScreens : Collector {};

TEST_F(AlbumScreens, ACardWhosePictureIsMissingDoesNotHoldItsPageBack) {
    // The names point to pictures that do not exist. Both the cards and the sets are changed, so
    // the main menu and the page of set 1 meet the gap.
    for (CardInfoData& card : TableOf<DTCardConfig>()->cardInfoData) card.cardImage = "Nowhere[1]";
    for (auto& set : TableOf<DTCardCollectionGroupConfig>()->cardCollectionGroupData)
        set.groupImg = "Nowhere[set]";
    GiveAll([](const CardInfoData& card) { return card.cardGroup == 1; });
    AllowErrors("Nowhere");
    missing.Allow("Nowhere");
    Screens::Open(game, "CardCollectionMainMenu");
    Screens::Open<CardCollectionAlbumDetailMenu>(game, 1);
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(AlbumScreens, ACardThatIsUsedAgainShowsItsBackAgain) {
    auto& page = Screens::Open<CardCollectionAlbumDetailMenu>(game, 1);
    UISingleCard& card = *page.recentPage->GetCards().front()->card;
    const CardInfoData& info = *page.recentPage->GetCards().front()->GetInfo();
    // Acts out the reuse of a card: released, then given the same info again. The picture is taken
    // away in between, so ApplyInfo has to bring it back even though the info has not changed.
    card.OnRelease();
    card.cardBackImg->SetPicture(nullptr);
    card.ApplyInfo(info, false);
    EXPECT_TRUE(game.Until([&] { return card.cardBackImg->GetPicture() != nullptr; }, 1));
}

TEST_F(AlbumScreens, APackWithoutARowShowsNoCount) {
    const auto countOf = [this](int packID) {
        const auto item = MergeItemData::PackItemData(packID);
        auto& form = Screens::Open<PackPossibilityMenu>(game, item);
        const std::string count = form.numText->GetText();
        visitor.Settle();
        return count;
    };
    EXPECT_EQ(countOf(3), "x4");
    std::erase_if(TableOf<DTCardPackConfig>()->cardPackData,
                  [](const CardPackData& pack) { return pack.cardPackID == 3; });
    EXPECT_EQ(countOf(3), "");
}

TEST_F(AlbumScreens, ASwapWhoseCopiesAreGonePaysNothing) {
    for (int i = 0; i < 11; ++i) Manager().AddCardToCollection(FiveStarCard);
    const int energy = Player().GetEnergy();
    Screens::Open(game, "CardCollectionExchangeConfirmMenuV2",
                  TableOf<DTCardExchangeConfigV2>()->CardExchangeconfigV2.front());
    // The count drops behind the open menu, so the copies it was opened with are no longer there.
    // Their removal is refused, and then no energy may be paid and the three copies must stay.
    Saved().cardIDToInfoDictionary[FiveStarCard].x = 3;
    ExpectError("not enough");
    ASSERT_TRUE(visitor.Tap("exchangeButton"));
    visitor.Settle();
    EXPECT_EQ(Player().GetEnergy(), energy);
    EXPECT_EQ(Manager().GetCardNum(FiveStarCard), 3);
}

TEST_F(AlbumScreens, AJokerGivesOneCardAlsoWhenItsShowCannotOpen) {
    visitor.Credit({MergeItemDataType::JokerCard, 5, 2});
    AllowErrors("JokerCardConvertRewardPanelV2");
    FormFaults::FailOnce({"JokerCardConvertRewardPanelV2"});
    Screens::Open(game, "JokerConfirmMenuV2", 1101);
    const SceneObject& confirm =
        Visitor::FindShown<JokerConfirmMenuV2>()->confirmButton->GetObject();
    // Keeps tapping for half a second whenever the button can be touched. There were two jokers,
    // so a second conversion would show: one joker must be left and one card gained.
    for (int i = 0; i < 5; ++i) {
        if (Visitor::CanBeTouched(confirm)) game.TapOn(confirm);
        game.Pass(0.1);
    }
    visitor.Settle();
    EXPECT_EQ(Manager().GetCardNum(1101), 1);
    EXPECT_EQ(CardCollectionModel::Instance().GetJokerCardV2Num(), 1);
}

// On the board in the last minute of a season, with packs and a prop in the reward area.
struct LastMinute : Collector {
    // Comes back 60 seconds before the season ends and goes to the board before the two packs 5
    // are credited, so that they land in the reward area.
    LastMinute() {
        const std::int64_t end = Manager().GetRecentScheduleInfo()->EndMomentTimeStamp();
        visitor.ComeBackAt(DateTime::FromUnixSeconds(end - 60));
        visitor.Settle();
        visitor.GoToBoard();
        visitor.Credit({MergeItemDataType::CardPack_20, 5, 2});
        visitor.Settle();
    }
};

TEST_F(LastMinute, ThePackThatIsOpenedTooLateWaitsAndItsScreenCloses) {
    ASSERT_TRUE(visitor.Open("AdditionalPropUnit", "CardRewardMenu"));
    // Two minutes carry the clock past the end while the menu is open. The pack on show must be in
    // the list beside the other one, so both 5s are there.
    game.Sleep(120);
    EXPECT_TRUE(game.Until([] { return !Visitor::FindShown<CardRewardMenu>(); }, 5));
    EXPECT_EQ(Saved().waitingCardPackIDList, (std::vector{5, 5}));
}

TEST_F(LastMinute, TheRewardAreaStopsCountingPacksWhenTheAlbumCloses) {
    const auto count = [] {
        const MergeBarUnitLogic* unit = MergeTopBar::Find()->GetGameBarUnit(BarUnits::RewardArea);
        return unit ? unit->As<AdditionalPropUnit>()->numText->GetText() : "";
    };
    const std::string before = count();
    game.Pass(90);
    EXPECT_NE(count(), before);
}

// The offer comes up by itself on the map, whose next popups wait for it.
struct PromisedPack : Collector {
    PromisedPack() : Collector({"Cards", "GuaranteedCards"}) {
        // Goes to the board before the cards are given, so that the offer does not come up yet and
        // the test decides when the map shows it.
        visitor.GoToBoard();
        GiveAll([](const CardInfoData& card) { return card.cardGroup == 6 && card.ID != 1602; });
    }
    // Settle first deals with the offer that comes up by itself, then the entrance opens it again.
    // The price is tapped 0.4 seconds after its button appears, while the cards still turn.
    // Returns void because gtest's ASSERT macros need that.
    void TapPriceWhileCardsTurn() {
        visitor.GoToMap();
        visitor.Settle();
        ASSERT_TRUE(visitor.Open("GuaranteeCardPackEntrance", "GuaranteeCardPackMenu"));
        const auto* offer = Visitor::FindShown<GuaranteeCardPackMenu>();
        ASSERT_TRUE(game.Until([&] { return offer->purchaseButton->GetObject().IsActive(); }));
        game.Pass(0.4);
        ASSERT_TRUE(visitor.Tap("purchaseButton"));
    }
};

TEST_F(PromisedPack, IsOpenedAtTheNextVisitWhenItsCardsCannotBeShown) {
    // False leaves other forms to the visitor's usual handling; for the offer, the result says
    // whether the price was tapped.
    visitor.useScreen = [this](UIForm& form) {
        if (ShortTypeName(typeid(form)) != "GuaranteeCardPackMenu") return false;
        game.Pass(3);
        return visitor.Tap("purchaseButton");
    };
    AllowErrors("GuaranteeCardPackRewardMenu");
    FormFaults::FailOnce({"GuaranteeCardPackRewardMenu"});
    visitor.GoToMap();
    visitor.Settle();
    // The purchase stands although its screen failed: the token stays in the record and the card
    // is not given yet. The next visit to the map finds the token and spends it.
    EXPECT_EQ(Saved().pendingGuaranteeCardPackToken, 1);
    EXPECT_EQ(Manager().GetCardNum(1602), 0);

    visitor.answers = {{"GuaranteeCardPackRewardMenu", "collectButton"}};
    visitor.GoToBoard();
    visitor.GoToMap();
    visitor.Settle();
    EXPECT_EQ(Saved().pendingGuaranteeCardPackToken, 0);
    EXPECT_EQ(Manager().GetCardNum(1602), 1);
}

TEST_F(PromisedPack, SpeaksOfAsManyCardsAsItPromises) {
    const auto words = [this] {
        visitor.GoToMap();
        visitor.Settle();
        // An empty text makes the comparison fail when the offer cannot be opened, instead of
        // reading a form that is not there.
        if (!visitor.Open("GuaranteeCardPackEntrance", "GuaranteeCardPackMenu"))
            return std::string();
        game.Pass(4);
        const std::string text =
            Visitor::FindShown<GuaranteeCardPackMenu>()->promisedText->Target().GetText();
        visitor.Settle();
        return text;
    };
    const auto promise = [](int cards) {
        return GameManager::Localization->GetString("UI.Card.Promise.Sure",
                                                    {std::to_string(cards)});
    };
    EXPECT_EQ(words(), promise(2));
    const auto isRare = [](const CardInfoData& card) {
        return card.cardGroup >= 11 && card.cardType >= 4;
    };
    // Now rare cards are the ones missing, and the offer names no sure card. Later, when set 11
    // lacks 2109 alone, it names one.
    GiveAll([&](const CardInfoData& card) { return !isRare(card); });
    EXPECT_EQ(words(), promise(0));
    GiveAll([](const CardInfoData& card) { return card.cardGroup == 11 && card.ID != 2109; });
    EXPECT_EQ(words(), promise(1));
}

TEST_F(PromisedPack, IsBoughtByATapWhileItsCardsStillTurn) {
    TapPriceWhileCardsTurn();
    // The tap came while the cards were turning, so it has to be kept and carried out within these
    // seconds.
    game.Pass(3);
    EXPECT_EQ(Manager().GetCardNum(1602), 1);
}

TEST_F(PromisedPack, IsNotBoughtWhenItsCrossFollowsThatTap) {
    TapPriceWhileCardsTurn();
    // The cross takes back the tap that still waits: after the three seconds in which it would
    // have bought, there is neither a token nor the card.
    ASSERT_TRUE(visitor.Tap("closeButton"));
    game.Pass(3);
    EXPECT_FALSE(Visitor::FindShown("GuaranteeCardPackMenu"));
    EXPECT_EQ(Saved().pendingGuaranteeCardPackToken, 0);
    EXPECT_EQ(Manager().GetCardNum(1602), 0);
}

TEST_F(PromisedPack, IsNotBoughtWhileATapOnItsCrossIsAboutToCloseIt) {
    // Moves the tap on the cross through half a second in steps of 0.05, after two taps on the
    // price, to look for a moment in which the window closes and the pack is bought all the same.
    for (double wait = 0; wait < 0.5; wait += 0.05) {
        TapPriceWhileCardsTurn();
        ASSERT_TRUE(visitor.Tap("purchaseButton"));
        game.Pass(wait);
        ASSERT_TRUE(visitor.Tap("closeButton"));
        game.Pass(1);
        EXPECT_EQ(Saved().pendingGuaranteeCardPackToken, 0) << wait;
    }
}

TEST_F(PromisedPack, LeftOpenPastItsTwelveHoursIsALastChanceThatStillPays) {
    visitor.GoToMap();
    visitor.Settle();
    ASSERT_TRUE(visitor.Open("GuaranteeCardPackEntrance", "GuaranteeCardPackMenu"));
    game.Pass(3);
    // The clock passes the twelve hours with the window open. The schedule has no offer any more,
    // but the open window must still sell: the token gets spent and 1602 comes.
    game.Sleep(13 * 3600);
    game.Pass(1);
    EXPECT_FALSE(Manager().GuaranteeCardPackScheduleInfo());
    EXPECT_EQ(Visitor::FindShown<GuaranteeCardPackMenu>()->countdownTimer->timeText->GetText(),
              "Last chance!");
    ASSERT_TRUE(visitor.Tap("purchaseButton"));
    visitor.answers = {{"GuaranteeCardPackRewardMenu", "collectButton"}};
    visitor.Settle();
    EXPECT_EQ(Saved().pendingGuaranteeCardPackToken, 0);
    EXPECT_EQ(Manager().GetCardNum(1602), 1);
}

TEST_F(PromisedPack, BoughtAndLeftInTheLastHourIsSeenAndPaidBeforeTheAlbumCloses) {
    const DateTime end =
        DateTime::FromUnixSeconds(Manager().GetRecentScheduleInfo()->EndMomentTimeStamp());
    visitor.ComeBackAt(end.AddSeconds(-3600));
    visitor.GoToMap();
    visitor.Settle();
    ASSERT_TRUE(visitor.Open("GuaranteeCardPackEntrance", "GuaranteeCardPackMenu"));
    game.Pass(3);
    ASSERT_TRUE(visitor.Tap("purchaseButton"));
    // The token is in the record 0.3 seconds after the tap, before the reward has been collected,
    // which is what lets the next visit pay it.
    game.Pass(0.3);
    EXPECT_EQ(Saved().pendingGuaranteeCardPackToken, 1);

    const int energy = Player().GetEnergy();
    std::vector<std::string> seen;
    visitor.answers = {{"GuaranteeCardPackRewardMenu", "collectButton"}};
    visitor.useScreen = [&](UIForm& form) {
        const std::string name = ShortTypeName(typeid(form));
        if (seen.empty() || seen.back() != name) seen.push_back(name);
        if (name == "GuaranteeCardPackRewardMenu") EXPECT_EQ(Manager().GetCardNum(1602), 1);
        return false;
    };
    // An hour after the end the promised pack must come first and the closing of the album second.
    // The card is in the album when its screen shows, and it completes set 6, hence the extra
    // energy.
    visitor.ComeBackAt(end.AddSeconds(3600));
    visitor.Settle();
    ASSERT_GE(seen.size(), 2u);
    EXPECT_EQ(seen[0], "GuaranteeCardPackRewardMenu");
    EXPECT_EQ(seen[1], "CardCollectionOpenEndMenu");
    EXPECT_EQ(Saved().pendingGuaranteeCardPackToken, 0);
    EXPECT_GT(Player().GetEnergy(), energy) << "the reward of the set";
}

TEST_F(PromisedPack, IsNotSoldOnceItsAlbumHasClosed) {
    const std::int64_t seasonEnd = Manager().GetRecentScheduleInfo()->EndMomentTimeStamp();
    visitor.ComeBackAt(DateTime::FromUnixSeconds(seasonEnd - 3600));
    visitor.GoToMap();
    visitor.Settle();
    ASSERT_TRUE(visitor.Open("GuaranteeCardPackEntrance", "GuaranteeCardPackMenu"));
    // With an hour left, the offer ends with the season and not after its twelve hours. Two hours
    // later the window is still open, but a tap on the price must not buy, and the window has to
    // close.
    EXPECT_EQ(Manager().GuaranteeCardPackScheduleInfo(), seasonEnd);
    game.Pass(3);
    game.Sleep(7200);
    ASSERT_TRUE(visitor.Tap("purchaseButton"));
    EXPECT_EQ(Saved().pendingGuaranteeCardPackToken, 0);
    EXPECT_TRUE(game.Until([] { return !Visitor::FindShown("GuaranteeCardPackMenu"); }, 3));
}

// With the tutorial awake, the first pack leads into the album.
struct FirstPack : Collector {
    FirstPack() : Collector({"Cards", "Guide"}) {
        visitor.GoToBoard();
        visitor.Credit(MergeItemData::PackItemData(1));
        // ASSERT macros cannot be used in a constructor, so the results are dropped here;
        // ClaimAndSeeItClose checks the state before it goes on.
        visitor.Open("AdditionalPropUnit", "CardRewardMenu");
        game.Until([] { return MenuIs(CardRewardMenu::State::AfterOpenWaitingToClick); });
    }
    static bool MenuIs(CardRewardMenu::State state) {
        const auto* menu = Visitor::FindShown<CardRewardMenu>();
        return menu && menu->GetState() == state;
    }
    static bool IsLessonDone() {
        return TutorialFront::Get().IsFinished(MergeGuideType::CardCollection_G2_S1);
    }
    void ClaimAndSeeItClose() {
        ASSERT_TRUE(MenuIs(CardRewardMenu::State::AfterOpenWaitingToClick));
        ASSERT_TRUE(visitor.Tap("collectButton"));
        EXPECT_TRUE(game.Until([] { return !Visitor::FindShown<CardRewardMenu>(); }, 5));
    }
};

TEST_F(FirstPack, LeadsToTheAlbumByTheLessonsButton) {
    ASSERT_FALSE(IsLessonDone());
    ClaimAndSeeItClose();
    ASSERT_TRUE(visitor.Tap("bottomRightButton"));
    EXPECT_TRUE(game.Until([] { return Visitor::FindShown("CardCollectionMainMenu"); }));
    EXPECT_TRUE(IsLessonDone());
}

TEST_F(FirstPack, ClosesWhenTheLessonsButtonCannotBeShown) {
    AllowErrors("CardTutorialBottomRightEntrance");
    FormFaults::FailOnce({"CardTutorialBottomRightEntrance"});
    ClaimAndSeeItClose();
    visitor.Settle();
    EXPECT_TRUE(Visitor::IsBoardAtRest());
}

TEST_F(FirstPack, ClosesWhenTheLessonWasDoneMeanwhile) {
    ASSERT_TRUE(visitor.Tap("collectButton"));
    // Marked after the tap on collect, so that the lesson ends while the menu is on its way out;
    // the menu must close without it.
    TutorialFront::Get().MarkFinished(MergeGuideType::CardCollection_G2_S1);
    EXPECT_TRUE(game.Until([] { return !Visitor::FindShown<CardRewardMenu>(); }, 5));
    visitor.Settle();
    EXPECT_TRUE(Visitor::IsBoardAtRest());
}
}  // namespace
