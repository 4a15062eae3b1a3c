/*
 * Holds the rules of one pack: its level, its six-hour periods and its two free bundles. PackPaid
 * fixes the level that was bought, ClaimFreeReward then hands out the bundles in order, and
 * RefreshPack clears the flags and tries one level higher. While the pack is unpaid,
 * StartNewPeriod sets the next deadline and lowers the level from time to time. Those level
 * changes go through TryChangeLevel, which refuses while the pack is paid, so the bundles stay
 * those of the purchase.
 */
#include "offers/packs/oneplustwo/OnePlusTwoPackModel.h"

#include <algorithm>
#include <utility>

#include "engine/base/Lists.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/TierLadder.h"
#include "rewards/RewardManager.h"
#include "tables/reading/DayWindow.h"

namespace {
struct FreeBundle {
    // The last two are steps from 1 upwards, which Bundle adds to an item number.
    int diamonds, energy, boxLevel, cameraLevel;
};

// By version of the catalogue and by level: the first and the second bundle.
// clang-format off
constexpr FreeBundle Bundles[2][OnePlusTwoPackModel::Levels][2] = {
    {{{50, 50, 1, 1}, {30, 30, 1, 1}},     {{50, 80, 1, 1}, {30, 50, 1, 1}},
     {{80, 100, 2, 2}, {50, 80, 1, 1}},    {{100, 100, 2, 2}, {50, 50, 1, 1}},
     {{150, 100, 2, 2}, {100, 50, 1, 1}},  {{200, 150, 2, 2}, {150, 100, 2, 2}},
     {{200, 200, 2, 2}, {200, 200, 2, 2}}, {{250, 250, 2, 2}, {250, 250, 2, 2}},
     {{300, 250, 3, 3}, {300, 250, 2, 2}}, {{400, 300, 3, 3}, {350, 300, 3, 3}},
     {{500, 500, 3, 3}, {500, 500, 3, 3}}, {{650, 650, 3, 3}, {650, 650, 3, 3}},
     {{900, 800, 3, 3}, {800, 800, 3, 3}}},
    {{{30, 30, 1, 1}, {20, 20, 1, 1}},     {{30, 50, 1, 1}, {20, 30, 1, 1}},
     {{50, 80, 2, 2}, {30, 50, 1, 1}},     {{60, 80, 2, 2}, {50, 40, 1, 1}},
     {{100, 100, 2, 2}, {50, 80, 1, 1}},   {{100, 100, 2, 2}, {80, 80, 2, 2}},
     {{150, 150, 2, 2}, {100, 100, 2, 2}}, {{200, 200, 2, 2}, {150, 150, 2, 2}},
     {{200, 200, 3, 3}, {150, 150, 2, 2}}, {{250, 250, 3, 3}, {250, 250, 3, 3}},
     {{400, 400, 3, 3}, {400, 400, 3, 3}}, {{500, 500, 3, 3}, {500, 500, 3, 3}},
     {{700, 700, 3, 3}, {600, 600, 3, 3}}}};
// clang-format on
}  // namespace

const OnePlusTwoPackScheduleData* DTOnePlusTwoPackSchedule::GetRecentSchedule() const {
    const std::int64_t now = Offers::Now();
    // Where periods overlap, the first matching row of the table wins.
    return Offers::FirstRow(onePlusTwoPackScheduleData, [&](auto& row) {
        return row.outOfBuild <= 0 && DayWindow::Runs(row, now, Edges::Both);
    });
}

void OnePlusTwoPackModel::Repair(OnePlusTwoPackModelData& data) const {
    // A paid pack needs a real level, so its lower bound is 1; an unpaid one may keep 0, which
    // means that Level chooses later.
    data.level = std::clamp(data.level, data.paid ? 1 : 0, Levels);
    data.noPurchasePeriod = std::clamp(data.noPurchasePeriod, 0, 2);
}

int OnePlusTwoPackModel::Level() {
    // -1 lies below the ladder, so clamping it gives the lowest level allowed.
    if (Data.level == 0) TryChangeLevel(-1);
    return Data.level;
}

void OnePlusTwoPackModel::TryChangeLevel(int level) {
    if (Data.paid) return;
    Change(Data.level,
           TierLadder(Offers::Ladder(ProductNameType::GeneralOnePlusTwoPack_1Plus2_199, Levels))
               .Clamp(level));
}

std::vector<MergeItemData> OnePlusTwoPackModel::Bundle(int index) {
    constexpr int BeforeFirstBox = 100763, BeforeFirstCamera = 102260;
    // The catalogue version counts from 1, hence the subtraction. Version 1, level 3, index 0
    // gives 80 diamonds, 100 energy, box 100765 and camera 102262. The level is clamped because
    // PackPaid stores it as it came; index must be 0 or 1.
    const FreeBundle& bundle =
        Bundles[Offers::TableVersion() - 1][std::clamp(Level(), 1, Levels) - 1][index];
    return {MergeItemData::DiamondItemData(bundle.diamonds),
            MergeItemData::EnergyItemData(bundle.energy),
            MergeItemData::FromSinglePropID(BeforeFirstBox + bundle.boxLevel),
            MergeItemData::FromSinglePropID(BeforeFirstCamera + bundle.cameraLevel)};
}

OnePlusTwoPackModel::PackInfo OnePlusTwoPackModel::GetPackInfo(
    const OnePlusTwoPackScheduleData& row) {
    // Relies on the packages of a feast being numbered in a row: level 4 is the first package plus
    // 3.
    return {static_cast<ProductNameType>(row.productNameTypeStartFrom + Level() - 1), Bundle(0),
            Bundle(1)};
}

void OnePlusTwoPackModel::StartNewPeriod(const OnePlusTwoPackScheduleData& row) {
    // A period never outlasts the feast: with four hours left it lasts four, not six.
    Data.currentEndTimestamp =
        std::min(Offers::Now() + 6 * TimeUtil::SECONDS_PER_HOUR, row.EndMomentTimeStamp());
    // Counting from 0 after a purchase, the third period sinks the level and sets the counter to
    // 1. From then on two more periods are enough for the next drop.
    const bool sinks = ++Data.noPurchasePeriod >= 3;
    if (sinks) Data.noPurchasePeriod = 1;
    // Called even when nothing sinks, so that the level is fitted again to what the ladder allows
    // now.
    TryChangeLevel(Level() - (sinks ? 1 : 0));
    SaveToLocal();
    GameManager::Event->Fire(CommonEventType::OnePlusTwoPackStatusChange);
}

bool OnePlusTwoPackModel::IsPeriodOver() const {
    // A model that never had a period has an end of 0 and counts as over.
    return Data.currentEndTimestamp <= Offers::Now();
}

void OnePlusTwoPackModel::RecordPopup() {
    Change(Data.lastPopupTimestamp, Offers::Now());
}

void OnePlusTwoPackModel::PackPaid(int level) {
    // Sets the flag and tests its old value in one step, so a second key changes neither the level
    // nor the save.
    if (std::exchange(Data.paid, true)) return;
    Data.level = level;
    Data.noPurchasePeriod = 0;
    SaveToLocal();
}

std::vector<MergeItemData> OnePlusTwoPackModel::GetLeftRewards() {
    std::vector<MergeItemData> left;
    if (Data.paid && !Data.freeRewards1Claimed) left = Bundle(0);
    if (Data.paid && !Data.freeRewards2Claimed) AddAll(left, Bundle(1));
    return left;
}

bool OnePlusTwoPackModel::ClaimFreeReward() {
    if (!Data.paid || Data.freeRewards2Claimed) return false;
    // Read before Change flips the flag. Asking again afterwards would make the first claim pay
    // out the second bundle.
    const bool isSecond = Data.freeRewards1Claimed;
    Change(isSecond ? Data.freeRewards2Claimed : Data.freeRewards1Claimed, true);
    RewardManager::Instance().AddNeedGetReward(Bundle(isSecond ? 1 : 0), "OnePlusTwoPack");
    return true;
}

void OnePlusTwoPackModel::RefreshPack() {
    // The flags must be cleared first, since TryChangeLevel does nothing while paid is set.
    Data.paid = Data.freeRewards1Claimed = Data.freeRewards2Claimed = false;
    TryChangeLevel(Level() + 1);
    SaveToLocal();
}
