// Turning the album's pages, looking at single cards and choosing one for a joker, by touch.
#include "cards/album/AlbumScreens.h"
#include "cards/album/CardCollectionAlbumDetailMenu.h"
#include "cards/album/CardCollectionMainMenu.h"
#include "cards/album/CardCollectionTutorial.h"
#include "cards/jokers/JokerSelectionMenuV2.h"
#include "cards/tables/DTCardExchangeConfigV2.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tests/cards/Collector.h"
#include "tests/harness/Screens.h"
#include "ui/buttons/DelayButton.h"

namespace {
struct AlbumPages : Collector {
    CardCollectionAlbumDetailMenu& Open(int groupID) {
        return Screens::Open<CardCollectionAlbumDetailMenu>(game, groupID);
    }
    // A set counts as new while at least one of its cards still carries the mark.
    static bool IsNew(int groupID) {
        const CardList& cards = Manager().GetPools().GetSet(groupID);
        return std::ranges::any_of(cards,
                                   [](auto* card) { return Manager().GetCardIsNew(card->ID); });
    }
};

TEST_F(AlbumPages, TurnWithSidewaysSwipesOfFiftyUnits) {
    const auto& book = Open(1);
    // The index is the page expected after the swipe, counted from 0 and carried on from the swipe
    // before. On the first page a swipe to the right changes nothing, 45 units are too few, and
    // (-70, -90) is ignored because it goes further up or down than sideways.
    const struct {
        Vector2 way;
        int index;
    } swipes[] = {{{60, 0}, 0},   {{-45, 0}, 0}, {{-70, 0}, 1}, {{-70, -90}, 1},
                  {{-70, 30}, 2}, {{70, 0}, 1},  {{70, 0}, 0}};
    for (const auto& swipe : swipes) {
        game.Drag({540, 900}, Vector2(540, 900) + swipe.way);
        // Gives the page time to finish turning before the index is read and the next swipe
        // begins.
        game.Pass(0.8);
        EXPECT_EQ(book.IndexInGroupList(), swipe.index) << swipe.way.x << " " << swipe.way.y;
    }
}

TEST_F(AlbumPages, OfTheHelpSayThatATapClosesThemWhileMoreFollow) {
    auto& album = Screens::Open<CardCollectionMainMenu>(game);
    ASSERT_TRUE(visitor.Tap("infoButton"));
    game.Pass(2);
    const auto& help = *album.GetObject().FindBeneath<CardCollectionTutorial>();
    for (const char* tip :
         {"Swipe for more, tap to close", "Swipe for more, tap to close", "Tap to continue"}) {
        // The tip is read before the swipe, so the third pass sees the last page, where nothing
        // more follows.
        EXPECT_EQ(help.tip->Target().GetText(), tip);
        game.Drag({800, 900}, {300, 900});
        game.Pass(1);
    }
}

TEST_F(AlbumPages, HaveNoArrowBeyondTheFirstAndTheLastSet) {
    // The sets are ordered by their ID, so the last key is the last page. Set 2 is the case with
    // both arrows.
    const int last = Manager().GetPools().GetSets().rbegin()->first;
    for (const int groupID : {1, 2, last}) {
        const auto& book = Open(groupID);
        EXPECT_EQ(book.leftButton->GetObject().IsActive(), groupID != 1);
        EXPECT_EQ(book.rightButton->GetObject().IsActive(), groupID != last);
        game.Back();
        game.Pass(1);
    }
}

TEST_F(AlbumPages, TakeTheNewMarksOfSetsThatWereSeen) {
    GiveAll([](const CardInfoData& card) { return card.cardGroup <= 3; });
    Open(1);
    // Opening a set does not take its marks yet; leaving it does, whether by turning the page or
    // by closing the album. Set 3 was never shown and keeps its marks.
    EXPECT_TRUE(IsNew(1));
    ASSERT_TRUE(visitor.Tap("rightButton"));
    game.Pass(1);
    EXPECT_FALSE(IsNew(1));
    EXPECT_TRUE(IsNew(2));
    game.Back();
    game.Pass(1);
    EXPECT_FALSE(IsNew(2));
    EXPECT_TRUE(IsNew(3));
}

TEST_F(AlbumPages, StayOpenUntilAnEnlargedCardIsPutBack) {
    const auto& book = Open(1);
    // Looks the menu up by name each time, so the answer does not rest on the reference to a menu
    // that may have closed.
    const auto isOpen = [] {
        return Visitor::FindShown("CardCollectionAlbumDetailMenu") != nullptr;
    };
    ASSERT_TRUE(visitor.Tap(*book.recentPage->GetCards().front()->button));
    game.Pass(1.2);
    EXPECT_TRUE(book.infoForNotAccuiredCard->IsActive());
    // While the card is enlarged, going back must not close the album. Tapping the mask puts the
    // card away, and after that the same step does close it.
    game.Back();
    game.Pass(1);
    EXPECT_TRUE(isOpen());
    ASSERT_TRUE(visitor.Tap(*book.blackMaskButton));
    game.Pass(1);
    game.Back();
    game.Pass(1);
    EXPECT_FALSE(isOpen());
}

TEST_F(AlbumPages, TheQuestionAboutAFinerAlbumWarnsOfSpareCards) {
    const auto warning = [this] {
        const auto& question = Screens::Open<CardAlbumUpgradeMenu>(game);
        // The text is copied while the menu is still open, and a hidden warning counts as an empty
        // one.
        const std::string text = question.spareCardsWarning->GetObject().IsActive()
                                     ? question.spareCardsWarning->Target().GetText()
                                     : "";
        game.Back();
        game.Pass(1);
        return text;
    };
    const auto countStars = [] { return Manager().GetTotalDuplicateCardStarNum(); };
    // The first row of the exchange table is taken as the cheapest swap.
    const int cheapest = TableOf<DTCardExchangeConfigV2>()->CardExchangeconfigV2.at(0).starCost;
    for (int i = 0; i < 3; ++i) Manager().AddCardToCollection(1109);
    // Guards the next check: should three copies already pay for a swap, the silence expected
    // there would prove nothing.
    ASSERT_LT(countStars(), cheapest);
    EXPECT_EQ(warning(), "") << "too few to swap";
    while (countStars() < cheapest) Manager().AddCardToCollection(1109);
    // Counted anew, since the last copy may carry the stars past the price. The space before the
    // number keeps 12 from being found inside 112.
    const int stars = countStars();
    EXPECT_NE(warning().find(" " + std::to_string(stars) + " stars"), std::string::npos);
}

// With the first sets complete, the toggle brings them back above the unfolded one.
TEST_F(AlbumPages, TheUnfoldedSetStaysWhereItIsWhenOwnedCardsAreListed) {
    GiveAll([](const CardInfoData& card) { return card.cardGroup <= 2; });
    visitor.Credit({MergeItemDataType::JokerCard, 5, 1});
    const auto& menu = dynamic_cast<JokerSelectionMenuV2&>(
        Screens::Open(game, "CardCollectionJokerSelectionMenuV2"));
    game.Pass(1);
    const auto& groups = menu.groupRoot->GetObject();
    // Children count from 0, so this is the third set, the first one with cards still missing.
    const auto heightOfThird = [&] { return groups.GetChild(2).GetTransform().GetPosition().y; };
    const float before = heightOfThird();
    ASSERT_TRUE(visitor.Tap(*menu.ignoreOwnedCardToggle));
    // Shows that the list really grew above the third set; otherwise an unchanged height would say
    // nothing about the scrolling being corrected.
    EXPECT_TRUE(groups.GetChild(0).IsActive());
    EXPECT_NEAR(heightOfThird(), before, 0.01f);
}

TEST_F(AlbumPages, AJokerFindsCardsToChooseInAFullAlbum) {
    GiveAll([](const CardInfoData&) { return true; });
    const auto& menu = dynamic_cast<JokerSelectionMenuV2&>(
        Screens::Open(game, "CardCollectionJokerSelectionMenuV2"));
    game.Pass(1);
    // With no card missing, a list of missing cards alone would be empty, so the owned ones must
    // show without touching the toggle.
    EXPECT_TRUE(menu.groupRoot->GetObject().GetChild(0).IsActive());
    ASSERT_TRUE(visitor.Tap("selectBox"));
    // The button to confirm is expected once a card has been ticked.
    EXPECT_TRUE(menu.selectButton->GetObject().IsActive());
}
}  // namespace
