// What the album says of itself when the player comes to the map, visit by visit.
#include <gmock/gmock.h>

#include "cards/album/AlbumScreens.h"
#include "cards/jokers/JokerMenuV2.h"
#include "cards/jokers/JokerSelectionMenuV2.h"
#include "services/language/LocalizedText.h"
#include "tests/cards/Collector.h"

namespace {
using State = CardCollectionOpenEndMenuState;

// Notes the screens of a visit by short names while the visitor walks through them. The tests
// compare whole lists, so an unexpected screen fails them as much as a missing one.
struct SeasonPopups : Collector {
    SeasonPopups() {
        visitor.useScreen = [this](UIForm& form) {
            const std::string name = NameOf(form);
            // A screen met several times in a row is noted once.
            if (seen.empty() || seen.back() != name) seen.push_back(name);
            // False, since this only looks on and taps nothing.
            return false;
        };
    }
    // A screen that is neither the joker menu nor the season notice counts as "album", whatever it
    // is.
    static std::string NameOf(UIForm& form) {
        if (dynamic_cast<JokerMenuV2*>(&form)) return "jokers";
        const auto* news = dynamic_cast<CardCollectionOpenEndMenu*>(&form);
        if (!news) return "album";
        switch (news->GetState()) {
            case State::Preview:
                return "preview";
            case State::Open_LevelNotEnough:
                return "from level 7";
            case State::Open_LevelEnough:
                return "open";
            case State::AboutToEnd:
                return "closes soon";
            case State::End:
                return "closed";
            default:
                return "nothing";
        }
    }
    // Cleared first, so that only screens of this visit are returned.
    std::vector<std::string> ShownAt(DateTime moment) {
        seen.clear();
        visitor.ComeBackAt(moment);
        visitor.Settle();
        return seen;
    }
    std::vector<std::string> seen;
};

TEST_F(SeasonPopups, RemindTwiceBeforeTheEndAndOfJokersInTheLastHour) {
    const DateTime end = DateTime::Of(2026, 6, 21, 16);
    // Visits run in order of time within one game, and each depends on those before: the notice at
    // 47 hours keeps 30 silent, the one at 23 keeps 20 silent. Negative hours lie after the end,
    // so -1 is 17:00.
    const struct {
        double hoursLeft;
        std::vector<std::string> shown;
    } visits[] = {{49, {}}, {47, {"closes soon"}}, {30, {}},  {23, {"closes soon"}},
                  {20, {}}, {0.9, {"jokers"}},     {0.5, {}}, {-1, {"closed", "open", "album"}},
                  {-2, {}}};
    for (const auto& visit : visits)
        EXPECT_EQ(ShownAt(end.AddSeconds(-visit.hoursLeft * 3600)), visit.shown) << visit.hoursLeft;
}

TEST_F(SeasonPopups, OneReminderIsEnoughForWhoComesOnTheLastDay) {
    const DateTime end = DateTime::Of(2026, 6, 21, 16);
    // This first visit is late enough for both reminders, yet shows one, and nothing is left over
    // for the next hour.
    EXPECT_THAT(ShownAt(end.AddSeconds(-20 * 3600)), testing::ElementsAre("closes soon"));
    EXPECT_THAT(ShownAt(end.AddSeconds(-19 * 3600)), testing::IsEmpty());
}

TEST_F(SeasonPopups, AFullAlbumIsNotAskedForMoreBeforeTheEnd) {
    std::string message;
    // Takes the place of the fixture's hook, so seen stays empty in this test. The term is
    // compared, not the text in the player's language.
    visitor.useScreen = [&](UIForm& form) {
        if (const auto* news = dynamic_cast<CardCollectionOpenEndMenu*>(&form))
            message = news->messageText->GetTerm();
        return false;
    };
    // 46 hours before the end, and 22 at the second visit: one for each reminder.
    visitor.ComeBackAt(DateTime::Of(2026, 6, 19, 18));
    visitor.Settle();
    EXPECT_EQ(message, "UI.Card.Season.AboutToEnd");
    GiveAll([](const CardInfoData&) { return true; });
    visitor.ComeBackAt(DateTime::Of(2026, 6, 20, 18));
    visitor.Settle();
    EXPECT_EQ(message, "UI.Card.Season.AboutToEnd.Full");
}

TEST_F(SeasonPopups, TheLastNoticeNamesTheSpareStarsThatGoWithTheAlbum) {
    std::string message;
    visitor.useScreen = [&](UIForm& form) {
        if (const auto* news = dynamic_cast<CardCollectionOpenEndMenu*>(&form))
            message = news->messageText->Target().GetText();
        return false;
    };
    // All copies but the album's own are spare. Their stars are asked for before the visit and
    // must turn up in the notice unchanged.
    for (int i = 0; i < 200; ++i) Manager().AddCardToCollection(1109);
    const int stars = Manager().GetTotalDuplicateCardStarNum();
    visitor.ComeBackAt(DateTime::Of(2026, 6, 20, 18));
    visitor.Settle();
    EXPECT_THAT(message, testing::HasSubstr(Format(" {0} stars", stars)));
}

TEST_F(SeasonPopups, AJokerCanStillCompleteASetAfterTheEnd) {
    // Leaves one gap in the set, which the joker is to fill.
    GiveAll([](const CardInfoData& card) { return card.cardGroup == 1 && card.ID != 1109; });
    visitor.Credit({MergeItemDataType::JokerCard, 5, 1});
    const int energy = Player().GetEnergy();
    visitor.answers = {{"JokerMenuV2", "useJokerCardButton"}};
    // The fixture's hook is copied in and called first, so seen is still filled. The taps run in
    // this order and stop at the first that fails; true is returned only when all went through.
    visitor.useScreen = [this, note = visitor.useScreen](UIForm& form) {
        note(form);
        return dynamic_cast<JokerSelectionMenuV2*>(&form) && visitor.Tap("selectBox") &&
               visitor.Tap("selectButton") && visitor.Tap("confirmButton");
    };
    const auto shown = ShownAt(DateTime::Of(2026, 6, 21, 17));
    ASSERT_FALSE(shown.empty());
    // The joker has to come before the closing notice, while the old album can still take the
    // card.
    EXPECT_EQ(shown.front(), "jokers");
    EXPECT_THAT(shown, testing::Contains("closed"));
    EXPECT_EQ(Player().GetEnergy(), energy + 25) << "the reward of the set";
}

TEST_F(SeasonPopups, SetsThatAKillLeftUnpaidArePaidAtTheEnd) {
    // Completes two sets without anyone collecting their rewards.
    GiveAll([](const CardInfoData& card) { return card.cardGroup <= 2; });
    const int energy = Player().GetEnergy();
    EXPECT_THAT(ShownAt(DateTime::Of(2026, 6, 21, 17)),
                testing::ElementsAre("closed", "open", "album"));
    // 25 is what the first set pays in the joker test too; 35 is for the second.
    EXPECT_EQ(Player().GetEnergy(), energy + 25 + 35);
    EXPECT_EQ(Player().GetCurEnergy(), Player().GetEnergy()) << "and has seen it";
}

TEST_F(SeasonPopups, TellAPlayerOfLevelSixOnceADayWhenTheAlbumOpens) {
    // Below level 7 the notice comes back with a new day, not with a new visit an hour later.
    SetLevel(6);
    EXPECT_THAT(ShownAt(DateTime::Of(2026, 5, 6, 12)), testing::ElementsAre("from level 7"));
    EXPECT_THAT(ShownAt(DateTime::Of(2026, 5, 6, 13)), testing::IsEmpty());
    EXPECT_THAT(ShownAt(DateTime::Of(2026, 5, 7, 12)), testing::ElementsAre("from level 7"));
}
}  // namespace
