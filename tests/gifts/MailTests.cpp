/*
 * Checks when letters enter the mail box, when they leave it and what they pay. The fixture
 * empties the live mail table and the player's mail record; a test then writes its own rows and
 * drives the manager by a new day, a new start, a level or a direct send. Results are read from
 * the record's lists of recent and finished letters, and payments from what the base fixture
 * collected. Rows have to be in place before the call that is to deliver them.
 */
#include "GiftTest.h"
#include "engine/frame/Clock.h"
#include "gifts/mail/MailBoxSingleMailEntry.h"
#include "gifts/mail/MailManager.h"
#include "gifts/mail/MailModel.h"
#include "merge/board/MergeComponent.h"
#include "services/account/PlayerLoginModel.h"
#include "startup/ProcedureMap.h"
#include "tables/DataTableComponent.h"

namespace {
constexpr int Letter = 100900;

struct Mail : GiftTest {
    // The game has already started with its own table by now, so both its rows and what they left
    // in the record are cleared.
    Mail() : GiftTest("Mail") {
        Rows().clear();
        Record() = {};
    }
    static std::vector<MailData>& Rows() { return TableOf<DTMail>()->mailData; }
    static MailModelData& Record() { return MailModel::Instance().Data; }
    static MailManager& Post() { return MailManager::Instance(); }
    // Reset and Init together stand for a new start of the mail alone, without the cost of
    // restarting the game.
    static void StartAgain() {
        Post().OnReset();
        Post().Init();
    }
    void SetClock(int daysForward) {
        game.GetClock().SetUtc(game.GetClock().Utc().AddDays(daysForward));
        game.Sleep(1);
    }
    static bool IsInBox(int mailID) {
        return std::ranges::count(Record().recentMailIDList, mailID);
    }
    // A moment near the present one, as the table writes it.
    static std::string In(int seconds) {
        // Table times run eight hours ahead of UTC. At 12:00 UTC on 4 May, In(0) therefore writes
        // 20:00 of that day, and In(-1) one second less.
        const DateTime at = TimeUtil::TimeStampInSecondsToUtcDateTime(Now() + 8 * Hour + seconds);
        return Format("{0}/{1}/{2} {3}:{4}:{5}", at.Year(), at.Month(), at.Day(), at.Hour(),
                      at.Minute(), at.Second());
    }
};

TEST_F(Mail, ArrivesOnlyWhenItsRowAllows) {
    // Both time limits include their own second, so the cases sit on the limit and one second
    // beyond it. The fixture's player has level 7, which makes 7 pass and 8 fail.
    const std::tuple<const char*, MailData, bool> cases[] = {
        {"without times", {.mailID = Letter}, true},
        {"sent this second", {.mailID = Letter, .sendTime = In(0)}, true},
        {"sent in a second", {.mailID = Letter, .sendTime = In(1)}, false},
        {"expires this second", {.mailID = Letter, .expireTime = In(0)}, true},
        {"expired a second ago", {.mailID = Letter, .expireTime = In(-1)}, false},
        {"for the player's level", {.mailID = Letter, .levelRestrict = 7}, true},
        {"for a higher level", {.mailID = Letter, .levelRestrict = 8}, false},
        {"sent by a feature", {.mailID = Letter, .manualSend = 1}, false},
        {"for another platform", {.mailID = Letter, .onlyForSpecificPlatform = 2}, false},
        {"switched off", {.mailID = Letter, .skip = 1}, false},
        {"the storage letter", {.mailID = MailManager::StorageExpansionMailID}, false},
    };
    for (const auto& [name, row, arrives] : cases) {
        Rows() = {row};
        // A letter left from the case before would still be in the box and hide a refusal.
        Record() = {};
        Post().OnNewDay();
        EXPECT_EQ(IsInBox(row.mailID), arrives) << name;
    }
}

TEST_F(Mail, ANewLevelBringsItsLetters) {
    Rows() = {{.mailID = Letter, .levelRestrict = 8}};
    // Neither a new day nor a new start follows, so the rise from 7 to 8 has to bring the letter
    // by itself.
    Player().SetAnimLevel(8);
    game.Pass(0.1);
    EXPECT_TRUE(IsInBox(Letter));
}

TEST_F(Mail, AnExpiredLetterLosesItsDotAtOnceAndIsFinishedAtTheNextStart) {
    Rows() = {{.mailID = Letter, .expireTime = In(Hour)}};
    StartAgain();
    EXPECT_TRUE(Post().ShowRedPoint());

    // One second more than the hour, because a letter is still valid in the second it expires.
    game.Sleep(Hour + 1);
    EXPECT_FALSE(Post().ShowRedPoint());
    EXPECT_TRUE(Post().GetListedMails().empty());

    StartAgain();
    // Without an expiry time the row would be welcome again. That it stays out shows that the
    // start before recorded the letter as finished.
    Rows().front().expireTime = "";
    Post().OnNewDay();
    EXPECT_FALSE(IsInBox(Letter));
}

TEST_F(Mail, ALetterThatExpiredByAClockAheadComesBackUnlessItWasClaimed) {
    for (const bool isClaimed : {false, true}) {
        SCOPED_TRACE(isClaimed);
        Record() = {};
        Rows() = {{.mailID = Letter, .attachmentRewardString = "1|1003|7", .expireTime = In(Day)}};
        StartAgain();
        if (isClaimed) Post().ClaimMailID(Letter);

        // Ten days ahead is well past the expiry of one day, so this start takes the letter out of
        // the box.
        SetClock(10);
        StartAgain();
        EXPECT_FALSE(IsInBox(Letter));

        // With the clock put right the expiry lies ahead again. An unclaimed letter must return,
        // while a claimed one must not, or its reward could be taken twice.
        SetClock(-10);
        StartAgain();
        EXPECT_EQ(IsInBox(Letter), !isClaimed);
    }
}

TEST_F(Mail, ATableThatHasNotArrivedLosesNoLetter) {
    Record().recentMailIDList = {Letter};
    Record().claimedMailIDLIst = {Letter + 1};
    // The start now finds no mail rows. An id without a row must not be taken for an outdated one
    // here, or both lists would lose their entries.
    GameManager::DataTable->GetDataTable<DTMail>()->Shutdown();
    StartAgain();
    EXPECT_TRUE(IsInBox(Letter));
    EXPECT_TRUE(Post().IsMailIDClaimed(Letter + 1));
}

TEST_F(Mail, ASaveRestoredDuringTheGameGetsItsLettersWithTheNewMap) {
    Rows() = {{.mailID = Letter}};
    // The mail is reset but not started, so the letter can come only through the launch that
    // follows.
    Post().OnReset();
    GameManager::Procedure->GetProcedure<ProcedureMap>()->BackToLaunch();
    EXPECT_TRUE(game.Until([] { return IsInBox(Letter); }, 10));
}

TEST_F(Mail, TheFirstAttachmentOfAManualLetterStaysAndIsPaidOnce) {
    Rows() = {{.mailID = Letter,
               .manualSend = 1,
               .attachmentRewardString = "1|1004|1",
               .finishWhenClaim = 1}};
    // The attachment given here replaces the one in the row, and the later one of 99 must not
    // replace it in turn. The payment of seven diamonds below proves both.
    Post().TrySendManualMail(Letter, "1|1003|7");
    Post().TrySendManualMail(Letter, "1|1003|99");
    Post().ReadMailID(Letter);
    // Reading is not enough to clear the dot while the attachment waits.
    EXPECT_TRUE(Post().ShowRedPoint());

    // The second claim stands for a double tap and must add nothing to the payment.
    Post().ClaimAttachment(Rows().front());
    Post().ClaimAttachment(Rows().front());
    visitor.Settle();
    EXPECT_EQ(paid["MailAttachment"], std::vector{MergeItemData::DiamondItemData(7)});
    EXPECT_FALSE(IsInBox(Letter));
    EXPECT_TRUE(Record().mailID2RewardStringDic.empty());
}

TEST_F(Mail, APersonalLetterMayBeAddressedToSeveralPlayers) {
    Rows() = {{.mailID = Letter, .manualSend = 1}, {.mailID = Letter + 1, .manualSend = 1}};
    const std::string me = PlayerLoginModel::Instance().GetGUIDShort();
    // The first letter names another player before this one, so a foreign address must not settle
    // the matter early. The second letter has no entry for this player and goes straight to the
    // finished ones.
    Post().SendPersonalMails({{Letter, "other"}, {Letter, me}, {Letter + 1, "other"}}, "");
    EXPECT_EQ(Record().recentMailIDList, std::vector{Letter});
    EXPECT_EQ(Record().finishedMailIDLIst, std::vector{Letter + 1});
}

TEST_F(Mail, AmendsCountWhatThePlayerOwnsOfAChain) {
    constexpr int first = 100750, last = 100753;  // the last is worth 8
    // Pieces double in worth along the chain: 1, 2, 4, 8. Owning the third and the first makes 4 +
    // 1 = 5, so 8 - 5 = 3 first pieces are missing. One more third piece makes 9, and nothing is
    // owed.
    Player().AddAdditionalPropIdFirst(first + 2);
    Player().AddAdditionalPropIdFirst(first);
    EXPECT_EQ(MailManager::GetDeltaRewardStringForSpecificSeries(first, last), "2|100750|3");
    Player().AddAdditionalPropIdFirst(first + 2);
    EXPECT_EQ(MailManager::GetDeltaRewardStringForSpecificSeries(first, last), "");
}

TEST_F(Mail, APlayerWhoUsesUpTheAmendsOfAChainIsNotPaidAgain) {
    constexpr int first = 200839, needed = 32;
    const auto waiting = [&] {
        return std::ranges::count(Player().GetAllAdditionalPropIds(), first);
    };
    Player().SetOrderSingleWaveRewardIndexAndProgress(528, 0);
    StartAgain();
    EXPECT_EQ(waiting(), needed);
    // With the pieces gone, counting what the player owns would find the full amount missing
    // again. The second start must therefore go by what was already paid.
    for (int i = 0; i < needed; ++i) Player().RemoveFirstPropWithID(first);
    StartAgain();
    EXPECT_EQ(waiting(), 0);
}

TEST_F(Mail, NobodyGetsAmendsForAnotherChainOfTheSameNumbers) {
    constexpr int AmendsOfWave131 = 400001, StoveKnob = 100180;
    // The test rests on this chain having six members, so a changed table stops it here.
    ASSERT_EQ(GameManager::Merge->GetMergeRouteList(StoveKnob).size(), 6u);
    Player().SetOrderSingleWaveRewardIndexAndProgress(131, 0);
    StartAgain();
    EXPECT_FALSE(IsInBox(AmendsOfWave131));
}

TEST_F(Mail, TheTimeLeftIsToldInItsLargestUnit) {
    // A larger unit starts only after its full length has passed: 3600 seconds are still 60m and
    // 3601 become 1h. Half a minute is told as 1m, not as 0m.
    const std::pair<int, const char*> cases[] = {
        {30, "1m"}, {3600, "60m"}, {3601, "1h"}, {Day, "24h"}, {Day + 1, "1d"}};
    for (const auto& [seconds, text] : cases)
        EXPECT_EQ(MailBoxSingleMailEntry::TranslateDeltaTimeToExpireString(seconds), text);
}

TEST(MailLink, LeadsOnlyToTheWebOrTheStore) {
    // A link needs both the Jump prefix and an accepted scheme. Anything else in these cases gives
    // an empty string, as the last one does for lack of the prefix.
    const std::pair<const char*, const char*> cases[] = {
        {"Jump|https://example.org/a", "https://example.org/a"},
        {"Jump|market://details", "market://details"},
        {"Jump|file:///etc/passwd", ""},
        {"Jump|mailto:a@example.org", ""},
        {"https://example.org", ""}};
    for (const auto& [command, link] : cases)
        EXPECT_EQ(MailData{.extraCommandWhenConfirm = command}.Link(), link);
}
}  // namespace
