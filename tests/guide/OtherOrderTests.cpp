// The steps that only players of the order experiment meet.
#include "map/decoration/DecorationModel.h"
#include "map/decoration/DecorationTables.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "services/experiments/ABTestModel.h"
#include "tests/guide/LessonTest.h"
#include "tests/harness/MainBoard.h"

using enum MergeGuideType;

namespace {
// Puts the player into group 2 directly in the model, without a restart, and leaves an empty board
// for the props of each test.
struct OtherOrders : LessonTest {
    OtherOrders() {
        ABTestModel::Instance().Data.mergeTask_20261019 = 2;
        MainBoard::Clear(game);
    }
};
}  // namespace

TEST_F(OtherOrders, ASecondBasketPartComesFromTheRewardArea) {
    Forget({MergeGuide_5_3_1, MergeGuide_5_3_2});
    // One part lies on the board and an equal one waits in the reward area. Following the finger
    // takes the second out and merges both into 101554, which the last line looks for.
    MainBoard::Put(game, 101553, 4, 3);
    visitor.Credit(MergeItemData::FromSinglePropID(101553));
    ExpectLessons({MergeGuide_5_3_1, MergeGuide_5_3_2});
    EXPECT_TRUE(GameManager::Merge->FindFirstPropByPropID(101554));
}

TEST_F(OtherOrders, AFingerLeadsToADecorationOnceItsPriceIsThere) {
    struct Case {
        int decoration;
        MergeGuideType go, confirm;
    };
    for (const Case& each : {Case{1004, MergeGuide_9_3, MergeGuide_9_4},
                             {1006, MergeGuide_12_0_1, MergeGuide_12_0_2}}) {
        // Those before it have to be decorated first: for 1004 these are 1001 to 1003, for 1006
        // they go up to 1005.
        for (int done = 1001; done < each.decoration; ++done)
            DecorationModel::Instance().SetDecorationType(done, DecorationState::Decorated);
        const int price = DecorationModel::GetTargetDecorationItem(each.decoration)->Price();
        Forget({each.go, each.confirm});
        // Leaves the player one coin short. With a price of 100 and 30 coins in hand, 69 are
        // credited, which makes 99. The step must refuse to show then and come with the one coin
        // credited next.
        visitor.Credit(
            MergeItemData::CointItemData(price - 1 - GameManager::PlayerData->GetCoinNum()));
        EXPECT_FALSE(Tutorial().CheckAndShow(each.go, {.at = &At(0, 0).GetTransform()}));
        visitor.Credit(MergeItemData::CointItemData(1));
        ExpectLessons({each.go, each.confirm});
        visitor.Settle();
        EXPECT_TRUE(DecorationModel::Instance().IsDecorated(each.decoration));
        // The next case starts from the board again.
        visitor.GoToBoard();
    }
}
