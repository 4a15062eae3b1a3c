// Records are stored without the names of their members. So a member that players have saved keeps its
// place, name and kind for good, and new ones come last: reading the old members in another order
// would garble every player's save, without an error.
#include <gtest/gtest.h>

#include <map>

#include "engine/base/Format.h"
#include "engine/data/Fields.h"
#include "player/saves/SaveDataUtil.h"
#include "tests/harness/GameRun.h"

namespace {
struct SavedRecord {
    const char* name;
    int members;         // that players have saved
    std::uint32_t hash;  // of their names and kinds
};
// PRINT_RECORDS=1 prints the list as it is now. A new record may join it once players have it.
constexpr SavedRecord Saved[] = {
    {"ABTestModelData", 46, 0xdae28372},
    {"AchievementModelData", 6, 0x9c35370c},
    {"ActivityPackData", 6, 0xf6378630},
    {"AdsModelData", 15, 0xbcf5d005},
    {"AdsStateModelData", 9, 0x18b65885},
    {"AirDropActivityModelData", 20, 0xb36d59a4},
    {"AirDropPendingRewardBatch", 2, 0xf5feb65d},
    {"AmusementParkModelData", 20, 0x75e6a245},
    {"AnniversarySecondModelData", 1, 0xcb126d5b},
    {"BattleBoardActivityModelData", 21, 0x92d29785},
    {"BlackFridayPackModelData", 10, 0x55ebc7ee},
    {"CakeActivityModelData", 32, 0x0f248d1d},
    {"CardCollectionModelData", 30, 0x1847a9cb},
    {"CatRescueActivityModelData", 10, 0x20b348ec},
    {"Christmas2026ModelData", 1, 0x88998865},
    {"ClimbingPackData", 7, 0xd2f6a665},
    {"ColossalActivityModelData", 14, 0x3631804e},
    {"ComboFivePackData", 9, 0x8755cbfd},
    {"CommonModelData", 18, 0xc076b721},
    {"CookingManiaActivityModelData", 8, 0x6c4ed7be},
    {"CrayonActivityModelData", 10, 0x6bfefbaa},
    {"DailyChallengeSimpleTaskData", 5, 0xb9b5ac64},
    {"DataOverriderData", 2, 0xaa18a891},
    {"DateModelData", 2, 0x96d0e07d},
    {"DecorationModelData", 8, 0xe0086517},
    {"DoubleCardPackActivityModelData", 5, 0xd6c12150},
    {"EndedSeasonData", 4, 0x84fee14f},
    {"EndedSeasonModelData", 1, 0x057a0de0},
    {"EndlessTreasureData", 6, 0x1f251dd6},
    {"EndlessTreasureType2Data", 6, 0xed94102a},
    {"EnergyChallengeModelData", 19, 0xea657f0c},
    {"ExcavationActivityModelData", 17, 0x2cb3ae7e},
    {"FarmActivityModelData", 28, 0x9477dafd},
    {"FeverModeModelData", 10, 0x213c566e},
    {"GateboardActivityModelData", 19, 0xad6b2591},
    {"GuideModelData", 2, 0xdb99c5f2},
    {"ItemModelData", 11, 0x9a8be6d5},
    {"JigsawActivityData", 6, 0x86d58fdc},
    {"JungleActivityModelData", 9, 0xe187f1e6},
    {"LimitedStageRewardModelData", 5, 0x17e11db0},
    {"LotteryWheelModelData", 15, 0x5a8ad74c},
    {"LotteryWheelV2ModelData", 20, 0x08881729},
    {"MailModelData", 6, 0x6dff8ea9},
    {"MatrixPackModelData", 8, 0x24afdbc2},
    {"MergeGeneratorStorageData", 7, 0x0265da0e},
    {"MergeItemData", 3, 0xb354ba65},
    {"MergeMastersModelData", 19, 0x0064062c},
    {"MergeMastersNPC", 7, 0x7cae257d},
    {"MergeModelData", 70, 0xbb54a410},
    {"MergePlayerLoginData", 44, 0x7355fdbd},
    {"MurmelDressUpModelData", 9, 0x0220450c},
    {"NotificationModelData", 1, 0xe32f4a59},
    {"OnePlusTwoPackModelData", 7, 0x7c32a3e9},
    {"PackChallengeModelData", 12, 0x86597997},
    {"ParrotActivityModelData", 10, 0x1ef1228b},
    {"PenguinContestBotCurve", 2, 0x6fa37e38},
    {"PenguinContestModelData", 30, 0x771634e4},
    {"PenguinContestOpponentData", 5, 0x4da26fae},
    {"PetalActivityModelData", 11, 0x412a26ff},
    {"PiggyBankModelData", 10, 0x84d1d1ab},
    {"PlayerActivityLevelModelData", 9, 0x03b271c5},
    {"PlayerBehaviorModelData", 16, 0x43379a58},
    {"PlayerBubbleData", 11, 0x5678b47f},
    {"PlayerDailyChallengeTaskData", 7, 0xc8862d89},
    {"PlayerDiaPassData", 13, 0x413fb5c4},
    {"PlayerLevelData", 2, 0xb579c3a6},
    {"PlayerLevelModelData", 8, 0xea5c789b},
    {"PlayerLoginData", 6, 0x584be342},
    {"PlayerRVData", 21, 0xe3c73394},
    {"PlayerRateData", 4, 0x930cbb1c},
    {"PlayerShopData", 21, 0x395e2e8f},
    {"PlayerTaskPassData", 31, 0xbce1a95a},
    {"RaceActivityV2ModelData", 18, 0x6dee1601},
    {"Racer", 9, 0xb216e10a},
    {"RazizudiModelData", 14, 0x5c46d504},
    {"RebateActivityModelData", 13, 0x1bc02b51},
    {"RecycleTaskModelData", 9, 0xf8528fa6},
    {"RecycleTaskV2ModelData", 18, 0x3377eded},
    {"ReturningPlayerModelData", 4, 0x142b095d},
    {"RockPartyData", 6, 0x3b480909},
    {"ScoreGraph", 2, 0x387b6260},
    {"SevenDayChallengeModelData", 14, 0x52736d81},
    {"SevenDayChallengeTaskProgressData", 6, 0x8d42c7c2},
    {"SingleWavePackModelData", 4, 0xa91d5029},
    {"SmallBoardActivityModelData", 13, 0xc9bba703},
    {"SmallBoardBoostV2ModelData", 6, 0x4f42d206},
    {"SmallBoardPassModelData", 7, 0x3762bba4},
    {"SmallBoardPassTaskStatus", 6, 0xce128e76},
    {"SpirePackModelData", 16, 0xe5d13d1f},
    {"SpirePackStepData", 3, 0xfc4471d2},
    {"StackedPackModelData", 23, 0x6a9a999b},
    {"StageCompActivityModelData", 11, 0x4b2b4c1d},
    {"StageCompActivityPlayerData", 10, 0x3a437796},
    {"StageCompScoreGraph", 1, 0xb2276b96},
    {"StoragePackModelData", 5, 0x063b70af},
    {"StreakContestModelData", 27, 0x81415f15},
    {"TaichiModelData", 7, 0x161072dc},
    {"TimeLimitedMergeTaskModelData", 14, 0xed6cda65},
    {"TimerTestModelData", 2, 0x22b9a6bd},
    {"WC26ActivityModelData", 22, 0xbd234194},
    {"WC26RankFinalResult", 5, 0x05df8cd3},
    {"WC26RankModelData", 18, 0x9e99a93e},
    {"WeeklyPass", 10, 0xdd9b4eff},
    {"WeeklyPassModelData", 6, 0x96752285},
    {"WishActivityModelData", 27, 0x37cfd15e},
};

class RecordLists {
public:
    std::map<std::string, std::vector<std::string>> members;  // by record

    void Add(const RecordType& type) {
        const auto [place, isNew] = members.try_emplace(type.name);
        if (!isNew) return;
        for (const Field& field : type.fields)
            if (!(field.marks & NotInBinary))
                place->second.push_back(Format("{0} {1}", field.name, KindOf(*field.type)));
    }

    std::uint32_t HashOf(const std::string& record, int count) {
        std::uint32_t hash = 2166136261u;
        for (int i = 0; i < count; ++i)
            for (const char letter : members[record][i] + ",")
                hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
        return hash;
    }

private:
    std::string KindOf(const ValueType& type) {
        if (type.kind == ValueKind::List) return Format("[{0}]", KindOf(type.element()));
        if (type.kind == ValueKind::Map)
            return Format("[{0}:{1}]", KindOf(type.key()), KindOf(type.element()));
        if (type.record) {
            Add(type.record());
            return type.record().name;
        }
        return std::to_string(static_cast<int>(type.kind));
    }
};

TEST(SavedRecords, KeepTheMembersThatPlayersHaveSaved) {
    const GameRun game;
    RecordLists now;
    for (const ModelKind& kind : AllModels())
        now.Add(dynamic_cast<SavedModel&>(kind.instance()).RecordFields());
    if (std::getenv("PRINT_RECORDS"))
        for (const auto& [name, members] : now.members) {
            const int count = static_cast<int>(members.size());
            std::printf("{\"%s\", %d, 0x%08x}, ", name.c_str(), count, now.HashOf(name, count));
        }
    for (const auto& [name, count, hash] : Saved) {
        ASSERT_GE(std::ssize(now.members[name]), count) << name << " has lost a member";
        EXPECT_EQ(now.HashOf(name, count), hash)
            << "the first " << count << " members of " << name << " are no longer the saved ones";
    }
}
}  // namespace
