/*
 * Guards the stored form of the behaviour record and the rules by which parts of it are forgotten.
 * Filler walks the field descriptions and gives the members values that differ from a cleared
 * record, so a lost or reset member shows up in a comparison. The record is then exported and
 * imported, read from a short handmade save, or refreshed for a new day or version and compared by
 * name. The last tests cover the start of the game day, trust in the clock and the update states.
 */
#include <set>

#include "engine/data/Base64.h"
#include "engine/data/RecordTools.h"
#include "engine/frame/Device.h"
#include "framework/core/TimeUtil.h"
#include "player/GameDay.h"
#include "tests/player/behaviour/BehaviourTest.h"

namespace behaviour {
namespace {
// Gives every member of a record a value of its own, as deep as it goes.
struct Filler {
    // Starts at 1 so that no number equals the 0 of a cleared member.
    int next = 1;
    void Fill(const RecordType& type, void* record) {
        for (auto& field : type.fields) Fill(*field.type, field.In(record));
    }
    void Fill(const ValueType& type, void* value) {
        // Taken before the kind is known, so lists, maps and records use up a number as well; a
        // map needs it as its key.
        const int number = next++;
        switch (type.kind) {
            case ValueKind::Bool:
                *static_cast<bool*>(value) = true;
                break;
            case ValueKind::Int32:
            case ValueKind::Enum:
                RecordTools::SetNumber(value, number);
                break;
            // Adding 2^33 pushes the value beyond 32 bits, so a form that stored it in fewer would
            // not give it back.
            case ValueKind::Int64:
                *static_cast<std::int64_t*>(value) = number + (std::int64_t{1} << 33);  // a moment
                break;
            // Shaped like a version, for example 1.7.0 for number 7.
            case ValueKind::Text:
                *static_cast<std::string*>(value) = "1." + std::to_string(number) + ".0";
                break;
            case ValueKind::List:
                // An empty list gets two elements, while a list that already has entries keeps its
                // length, as the model may count on it.
                if (type.list->count(value) == 0) type.list->resize(value, 2);
                for (std::size_t i = 0; i < type.list->count(value); ++i)
                    Fill(type.element(), type.list->at(value, i));
                break;
            // One entry is enough: with number 7 the key is 7 and a plain number as its value is
            // 8.
            case ValueKind::Map:
                Fill(type.element(), type.map->insert(value, &number));
                break;
            case ValueKind::Record:
                Fill(type.record(), value);
                break;
            default:
                // FAIL returns from the function, which is why Fill has to return void. A member
                // of a new kind ends here until Filler learns to fill it.
                FAIL() << "a kind that the record did not have";
        }
    }
};

TEST_F(Behaviour, TheWholeRecordComesBackInBothForms) {
    Filler().Fill(PlayerBehaviorModelData::Fields(), &Record());
    // Set by hand because this member is not among the described fields: Filler does not reach it,
    // and Copy and Same pass over it. It is therefore expected to be false after loading.
    Record().LoginData.todayHavePopedDailySignIn = true;
    for (const SaveVersion form : {SaveVersion::Binary, SaveVersion::Text}) {
        // A fresh save for each form, so the second cannot be read from what the first one wrote.
        WholeSave save;
        Model().Export(save, form);
        PlayerBehaviorModelData before;
        // The copy has to be made before ClearData, since it is the only thing left to compare
        // with.
        RecordTools::Copy(Record(), before);
        Model().ClearData();
        // Proves that clearing really changed the record; without this the last comparison would
        // also hold if Import did nothing.
        EXPECT_FALSE(RecordTools::Same(Record(), before));
        // Import hands back a callable, and calling it is what puts the loaded values in place.
        Model().Import(save, form)();
        EXPECT_TRUE(RecordTools::Same(Record(), before));
        EXPECT_FALSE(Record().LoginData.todayHavePopedDailySignIn);
    }
}

// Member counts are what saves of other versions are read by.
TEST_F(Behaviour, EachPartHasItsStoredMembers) {
    std::vector<std::size_t> counts;
    for (auto& field : PlayerBehaviorModelData::Fields().fields)
        if (field.type->kind == ValueKind::Record)
            counts.push_back(field.type->record().fields.size());
    // In the order of the fields, ten of the sixteen members are parts. Adding or removing a
    // member of a part changes its number here.
    EXPECT_EQ(counts, (std::vector<std::size_t>{2, 4, 6, 21, 31, 11, 44, 21, 7, 13}));
    EXPECT_EQ(PlayerBehaviorModelData::Fields().fields.size(), 16u);
    EXPECT_NE(PlayerBehaviorModelData::Fields().Find("ActivityPackData"), nullptr);
}

// A save that an early version wrote holds fewer parts, and parts with fewer members.
TEST_F(Behaviour, AShortSaveGetsWhatItLacks) {
    // A record opens with the number of its members. These eight are four plain values followed by
    // four parts.
    std::string bytes = "\x08";                       // up to the shop
    // The length is passed along because a text literal would otherwise end at its first zero
    // byte.
    bytes += std::string("\0\0\0\0", 4);              // AppVersion
    // Whole numbers take four bytes with the lowest first, so this is 5.
    bytes += std::string("\x05\0\0\0", 4);            // RecordDateByDay
    bytes += std::string("\0\0\0\0\0\0\0\0", 8);      // two versions
    // The first byte is the member count of the part, the second its one member; each FF after
    // that marks a part that was not stored.
    bytes += std::string("\x01\x01\xFF\xFF", 4);      // the film was seen; none; none
    bytes += std::string("\x01\xFF\xFF\xFF\xFF", 5);  // the shop's first list: none
    store->SetText("MP.PlayerBehaviorModelData", Base64::Write(bytes));
    Start();
    // Given after the start and before Refresh, since the shop cannot draw its goods without this
    // table.
    GiveTable(DTShopRandomGoods());
    EXPECT_TRUE(Model().GetEverWatchedIntroMovie());
    EXPECT_EQ(Record().RecordDateByDay, 5);
    // Lists that the save lacks must still come out at full length, as the model reaches into them
    // by place.
    EXPECT_EQ(Record().ShopData.dailyPropArea1BuyTimesArray, std::vector<int>(6));
    EXPECT_EQ(Record().LoginData.easterEggOptionalGiftPool, std::vector<int>(3));
    // A missing time becomes a marker of its own, so that the model can tell it from a known
    // answer and work the date out later.
    EXPECT_EQ(Record().RVData.playerFirstTopUpTimeStamp, PlayerRVData::NotYetKnown);
    Model().Refresh();
    Model().RecordDailyPropBuy(1, 0);
    EXPECT_FALSE(Model().FreeDailyPropAvailable());
    EXPECT_TRUE(errors.empty());
}

// The names of the members that differ, as "RateData.IfHaveEffectiveRate".
std::set<std::string> Differences(const PlayerBehaviorModelData& a,
                                  const PlayerBehaviorModelData& b) {
    std::set<std::string> found;
    // A lambda cannot call itself by name here, so it receives itself as the first argument.
    const auto compare = [&](auto& self, const RecordType& type, const void* x, const void* y,
                             const std::string& path) -> void {
        for (auto& field : type.fields) {
            const std::string name = path + std::string(field.name);
            // Parts are entered and add their name to the path. Lists and maps are compared whole,
            // so one changed element reports the list once.
            if (field.type->kind == ValueKind::Record) {
                self(self, field.type->record(), field.In(x), field.In(y), name + ".");
            } else if (const RecordType one{"", {field}}; !RecordTools::Same(one, x, y)) {
                found.insert(name);
            }
        }
    };
    compare(compare, PlayerBehaviorModelData::Fields(), &a, &b, "");
    return found;
}

struct Passes : Behaviour {
    // Fills the record as of this day and version, lets one of them change, and says what differs.
    std::set<std::string> After(int day, const std::string& version) {
        Filler().Fill(PlayerBehaviorModelData::Fields(), &Record());
        Record().RecordDateByDay = GameDay::Today() - day;
        Record().AppVersion = version;
        // An open pass would begin new quests with the day and bring its quest lists into the
        // differences.
        Record().TaskPassData.isOpen = false;
        // Filler's own value lies above 2^33 seconds, in the twenty-third century, and Refresh
        // would pull it back to the present.
        Record().LoginData.playerReachLv5TimeStamp = 1;  // not ahead of the clock
        // An hour ahead, so the second area is not due by its own clock and its goods stay out of
        // the result.
        Record().ShopData.nextArea2RefreshTimeStamp =
            TimeUtil::GetRecentTimeStampInSeconds() + 3600;
        PlayerBehaviorModelData before;
        RecordTools::Copy(Record(), before);
        Model().Refresh();
        return Differences(before, Record());
    }
};

// The sets must match exactly: a member that is newly reset each day has to be added here, and one
// that is missing was kept by mistake or by choice. The version is the present one, so only the
// day acts.
TEST_F(Passes, ANewDayForgetsWhatWasOfTheDay) {
    Goods::Instance().area2 = {11, 12, 13, 14, 15, 16};
    EXPECT_EQ(After(1, Device::AppVersion()),
              (std::set<std::string>{"RecordDateByDay",
                                     "daysSinceClockWentBack",
                                     "LevelData.GameToMapCountByDay",
                                     "RateData.TodayOpenRateCount",
                                     "ActivityPackData.TodayActivityPackShowTimes",
                                     "ActivityPackData.everJumpToShopFromEnergyEmptyPack",
                                     "ShopData.dailyPackAreaBuyTimesArray",
                                     "ShopData.dailyPropArea1BuyTimesArray",
                                     "ShopData.area1PropIDArray",
                                     "ShopData.normalBarBuyTimesDic",
                                     "ShopData.manualRefreshArea2Times",
                                     "ShopData.todyaBuyEnergyTimes",
                                     "ShopData.todayEndlessEnergyRewardIndex",
                                     "ShopData.todayUseEndlessRewardPanel",
                                     "ShopData.refreshTimeStamp",
                                     "ShopData.todayHaveJumpToShopFreePack",
                                     "ShopData.todayHaveTriggerMoreEnergyPack",
                                     "TaskPassData.refreshTimeStamp",
                                     "TaskPassData.isTaskPassEveryDayTaskShown",
                                     "BubbleData.todayBubbleAdsBuyNum",
                                     "LoginData.havePopDailySignIn",
                                     "LoginData.havePopBlackFridayPack",
                                     "LoginData.shoppingPackPoped",
                                     "LoginData.midsummerChainPackPoped",
                                     "LoginData.diamondExtraCardPackPoped",
                                     "LoginData.todayEnterMainMenuTimes",
                                     "RVData.RVWatchTimesDic",
                                     "RVData.adsActivityClaimedIndex",
                                     "RVData.lastAdsActivityAutoPopTimeStamp",
                                     "RVData.getEnergyTypeRV_TodayNum",
                                     "RVData.generalTypeRV_TodayNum",
                                     "RVData.bubbleTypeRV_TodayNum",
                                     "RVData.refreshHotSaleTypeRV_Num",
                                     "RVData.buyAdsBoxTypeRV_TodayNum",
                                     "DailyChallengeData.todayHasCheckActivity"}));
}

// The day is today's, so daily counters keep their values and only what belongs to a version goes.
// AppVersion is listed because Refresh stores the new one.
TEST_F(Passes, ANewVersionForgetsWhatWasOfTheVersion) {
    EXPECT_EQ(After(0, "0.9.9"),
              (std::set<std::string>{
                  "AppVersion", "RateData.IfHaveEffectiveRate", "RateData.RecordOpenRateCount",
                  "ActivityPackData.everFocusedOnEventBGItemInChangeImagePanel",
                  "ActivityPackData.everFocusedOnFirstTileItemInChangeImagePanel",
                  "remoteAddressableCacheCleaned"}));
}

// Asking also stores the day, so the second question at 16:00 answers false. Any other day counts
// as new, an earlier one too, as the step back to 3 May shows.
TEST_F(Behaviour, ADayBeginsOnceAtSixteenHoursUtc) {
    const auto begins = [this](DateTime now) {
        At(now);
        return Record().IsRefreshData();
    };
    EXPECT_TRUE(begins(DateTime::Of(2026, 5, 4, 12)));
    EXPECT_FALSE(begins(DateTime::Of(2026, 5, 4, 15, 59, 59)));
    EXPECT_TRUE(begins(DateTime::Of(2026, 5, 4, 16)));
    EXPECT_FALSE(begins(DateTime::Of(2026, 5, 4, 16)));
    EXPECT_TRUE(begins(DateTime::Of(2026, 5, 3, 12)));  // the clock was set back
}

TEST_F(Behaviour, ADateFarBackIsTrustedOnceThePlayerCameOnThreeLaterDays) {
    const auto isTrusted = [this](DateTime now) {
        // Asked on both sides of Refresh, because Refresh takes in the new day and may change the
        // answer.
        At(now);
        const bool beforeTheNewDay = Model().IsDateTrusted();
        Model().Refresh();
        return beforeTheNewDay || Model().IsDateTrusted();
    };
    // Builds up a history in May first, so that the jump to April is a clear step back. From 8
    // April on, the days 9, 10 and 11 are the three later ones, and trust returns with the third.
    for (const int day : {4, 5, 6, 7}) isTrusted(DateTime::Of(2026, 5, day));
    EXPECT_TRUE(isTrusted(DateTime::Of(2026, 5, 8)));
    EXPECT_FALSE(isTrusted(DateTime::Of(2026, 4, 8)));
    EXPECT_FALSE(isTrusted(DateTime::Of(2026, 4, 9)));
    EXPECT_FALSE(isTrusted(DateTime::Of(2026, 4, 10)));
    EXPECT_TRUE(isTrusted(DateTime::Of(2026, 4, 11)));
}

struct Update {
    // Two versions joined by a bar. A game below the second gets state 2; otherwise a game below
    // the first gets state 1, and the rest get 0.
    const char* versions;
    int state;
};
struct UpdateGate : Behaviour, testing::WithParamInterface<Update> {};
// In 0.9.0|1.0.1 the second version decides, although the first is older than the game. Text that
// cannot be read gives 0, so a bad answer does not lock the player out: 1.10|2.0 has too few
// numbers, while a fourth number does no harm.
TEST_P(UpdateGate, KnowsWhatTheGameOfVersionOneMayStillDo) {
    Model().Debug_SetVersionInfo(GetParam().versions);
    EXPECT_EQ(Model().GetForceUpdateState(), GetParam().state);
}
INSTANTIATE_TEST_SUITE_P(Versions, UpdateGate,
                         testing::Values(Update{"1.0.0|0.9.5", 0}, Update{"1.0.1|1.0.0", 1},
                                         Update{"1.2.0|1.0.1", 2}, Update{"0.9.0|1.0.1", 2},
                                         Update{"", 0}, Update{"2.0.0", 0}, Update{"1.10|2.0", 0},
                                         Update{"new|2.0.0", 0}, Update{"2.0.0.7|0.9.9.9", 1}));
}  // namespace
}  // namespace behaviour
