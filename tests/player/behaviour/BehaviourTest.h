// The player's behaviour record, with a scripted board, shop and purse of real money.
#pragma once

#include "framework/core/TimeUtil.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/fronts/AdsFront.h"
#include "player/fronts/BoardRecords.h"
#include "player/fronts/DailyGoods.h"
#include "tables/items/DTShopRandomGoods.h"
#include "tests/harness/GiveTable.h"
#include "tests/player/PlayerTest.h"

namespace behaviour {
// The wave is read when the model asks for it, so a test may change it between two calls and the
// next answer follows.
struct Orders : BoardRecords, Singleton<Orders> {
    int wave = 0;
    int GetOrderSingleWaveRewardIndex() const override { return wave; }
};
struct Goods : DailyGoods, Singleton<Goods> {
    // Six ids, one for each place of the second area; a 0 stands for a place that nothing fits.
    // Tests swap the list, so the ids that the shop shows tell whether it drew again.
    std::vector<int> area2 = {1, 2, 3, 4, 5, 6};
    std::vector<int> DrawArea1() const override { return {114500, 100620, 1007, 7, 8}; }
    std::vector<int> DrawArea2() const override { return area2; }
};
struct Payer : AdsFront, Singleton<Payer> {
    bool isWithoutAds = false;
    int group = 0;
    bool IsRemoveAds() const override { return isWithoutAds; }
    int PlayerIAPGroupCode() override { return group; }
};

struct Behaviour : PlayerTest {
    // Puts the three scripted fronts and an empty goods table in place before any test body runs,
    // so the model finds them at its first question.
    Behaviour() {
        BoardRecords::Install<Orders>();
        DailyGoods::Install<Goods>();
        AdsFront::Install<Payer>();
        GiveTable(DTShopRandomGoods());
    }
    static PlayerBehaviorModel& Model() { return PlayerBehaviorModel::Instance(); }
    static PlayerBehaviorModelData& Record() { return Model().Data; }
    // Jumps to a date, backwards too, and then runs a frame of no length, so that frame work sees
    // the new time.
    void At(DateTime now) {
        time->SetUtc(now);
        Frame(0);
    }
    static std::int64_t Now() { return TimeUtil::GetRecentTimeStampInSeconds(); }
    void Pass(std::int64_t seconds) {
        time->Advance(static_cast<double>(seconds));
        Frame(0);
    }
};
}  // namespace behaviour
