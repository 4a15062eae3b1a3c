/*
 * Answers questions about the running period from the saved record and the tables, and hands
 * changes to the rule object, saving and announcing once that object reports news.
 * TryStartActivity opens a period, SettleActivity notes its end, and EndPeriodOfAWrongClock and
 * ResumePeriod form a pair that puts a period aside and takes it back when the date was wrong.
 * Table lookups go through the schedule and config ids on record, so without a period they give
 * null, which the wheel and shop methods turn into 0, -1 or an empty list. Costs, chances and open
 * goods are worked out again at each call.
 */
#include "events/wheelv2/LotteryWheelV2Model.h"

#include <algorithm>
#include <limits>
#include <numeric>

#include "engine/base/Chance.h"
#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "events/kit/draws/Odds.h"
#include "events/kit/draws/TableRows.h"
#include "framework/assets/DynamicAtlasKey.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/PlayerDataComponent.h"
#include "player/WrongClock.h"
#include "player/saves/EndedSeason.h"
#include "player/saves/RepairBounds.h"
#include "plugins/DynamicAtlasManager.h"
#include "tables/reading/DayWindow.h"
#include "tables/tiers/DTPlayerActivityTier.h"

using Result = LotteryWheelV2Result;

namespace {
// The config depends on the player's tier: the schedule gives an index, and the tier's dictionary
// turns it into a config id. That id may have no row in the table, which PreviewSchedule tests
// for.
int ConfigFor(const LotteryWheelV2Schedule& schedule) {
    return ConfigOfTier(&PlayerActivityTier::LotteryWheelV2ConfigDictionary,
                        schedule.ConfigIndexInPlayerTier());
}
}  // namespace

// Brings a record back into the ranges the wheel counts on. With eight slots the full mask is 255:
// higher bits are dropped, and a mask of exactly 255 starts again at 0, because with every slot
// claimed Probabilities would give each slot a chance of 0 and there would be nothing to draw.
void LotteryWheelV2Model::Repair(LotteryWheelV2ModelData& data) const {
    constexpr int allSlots = (1 << LotteryWheelV2Pool::SlotCount) - 1;
    ClampAtZero({&data.level, &data.tokenNum, &data.ticketNum});
    data.claimedMask &= allSlots;
    if (data.claimedMask == allSlots) data.claimedMask = 0;
}

// The record is saved before the event goes out, so whatever a listener does, the change that woke
// it has already been handed to storage.
void LotteryWheelV2Model::Notify() {
    SaveToLocal();
    GameManager::Event->Fire(LotteryWheelV2ChangedEventArgs{Data.scheduleID});
}

// Passes the result through unchanged. A refused operation has left the record alone, so it costs
// neither a save nor an event.
Result LotteryWheelV2Model::Announced(Result result) {
    if (result == Result::Success) Notify();
    return result;
}

// ---- Periods

std::int64_t LotteryWheelV2Model::Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}

// The ended flag outranks the dates: a period marked as ended stays inactive even while its days
// still include now. ResumePeriod clears the flag in that case.
bool LotteryWheelV2Model::InSchedule(std::int64_t now) const {
    return HasCurrent() && !Data.ended &&
           DayWindow::Holds(Data.startTimestamp, Data.endTimestamp, now);
}

const LotteryWheelV2Schedule* LotteryWheelV2Model::Schedule() const {
    return HasCurrent() ? DTLotteryWheelV2::Get().GetSchedule(Data.scheduleID) : nullptr;
}

// Only who would get the period is told of it: some tiers have none.
const LotteryWheelV2Schedule* LotteryWheelV2Model::PreviewSchedule() const {
    // Below the opening level, or while a period is running, there is nothing to preview.
    if (GameManager::PlayerData->GetAnimLevel() < logic.OpenLevel || Active()) return nullptr;
    const DTLotteryWheelV2& table = DTLotteryWheelV2::Get();
    const LotteryWheelV2Schedule* next = table.GetPreviewSchedule(Now());
    // The id must be higher than the one on record, so a period that was already started is not
    // announced again. A config id without a row means that this player's tier gets no wheel.
    const bool isComing =
        next && next->scheduleID > Data.scheduleID && table.GetConfig(ConfigFor(*next));
    return isComing ? next : nullptr;
}

// Reads the config id on record and does not ask the tier again, so a change of tier during the
// period does not by itself change costs, pools or shop.
const LotteryWheelV2Config* LotteryWheelV2Model::Config() const {
    return HasCurrent() ? DTLotteryWheelV2::Get().GetConfig(Data.configID) : nullptr;
}

std::string LotteryWheelV2Model::GetDynamicAtlasName() const {
    const LotteryWheelV2Schedule* schedule = Schedule();
    return "LotteryWheelV2Atlas" + (schedule ? schedule->suffix : "");
}

void LotteryWheelV2Model::TryStartActivity() {
    const std::int64_t now = Now();
    const LotteryWheelV2Schedule* schedule = DTLotteryWheelV2::Get().GetCurrentSchedule(now);
    if (!schedule) return;
    const int level = GameManager::PlayerData->GetAnimLevel();
    if (!logic.Start(*schedule, ConfigFor(*schedule), now, level)) return;
    // The art's name carries the suffix of the schedule on record, so the cache is reset once
    // Start has accepted the new period and before listeners hear of it and redraw.
    DynamicAtlasManager::Instance().ResetDynamicAtlasCache(DynamicAtlasKey::LotteryWheelV2Atlas);
    Notify();
}

// Can be called repeatedly: Expire returns false when it has nothing new to note, and then nothing
// is saved or announced.
void LotteryWheelV2Model::SettleActivity() {
    if (logic.Expire(Now())) Notify();
}

// The order matters. The leftover currency is converted while the period is still on record,
// KeepPeriod then stores that settled state, and only after that is the record emptied; emptying
// it first would leave no days to file it under. ConvertCurrency is called without Announced, so
// the whole step is saved and announced once, with schedule id 0.
void LotteryWheelV2Model::EndPeriodOfAWrongClock() {
    if (!HasCurrent() || !WrongClock::HasOpened(Data.startTimestamp)) return;
    Data.ended = true;
    logic.ConvertCurrency();
    KeepPeriod();
    Data = {};
    Notify();
}

SeasonDays LotteryWheelV2Model::DaysOnRecord() const {
    return {Data.startTimestamp, Data.endTimestamp};
}

void LotteryWheelV2Model::KeepPeriod() const {
    EndedSeason::Keep(*this, DaysOnRecord());
}

// Acts in two cases: a stored period was given back, or the one on record is marked as ended
// although its days include now. The marks of the end and of both last chances are cleared so that
// those popups can come again at the real end. The start popup's mark stays, since the player has
// already been welcomed.
void LotteryWheelV2Model::ResumePeriod() {
    const bool isBack = EndedSeason::GiveBack(*this, DaysOnRecord());
    const bool endedTooEarly = Data.ended && DaysOnRecord().HoldNow();
    if (!isBack && !endedTooEarly) return;
    Data.ended = Data.endPopupShown = Data.lastChanceExpired = false;
    Data.lastChancePopupShown = Data.shopLastChancePopupShown = false;
    Notify();
}

void LotteryWheelV2Model::ConvertRemainingCurrency() {
    Announced(logic.ConvertCurrency());
}

// ---- The wheel

int LotteryWheelV2Model::SpinCost() const {
    const LotteryWheelV2Config* config = Config();
    return config ? config->TokenCostAt(logic.ConfigLevel(Data.level)) : 0;
}

// Whole spins only: 25 tokens at a cost of 10 give 2. A cost of 0 stands for a missing config as
// well, so it gives no spins instead of a division by zero.
int LotteryWheelV2Model::AffordableSpins() const {
    const int cost = SpinCost();
    return cost >= 1 ? Data.tokenNum / cost : 0;
}

const LotteryWheelV2Pool* LotteryWheelV2Model::GetPool() const {
    const LotteryWheelV2Config* config = Config();
    if (!config) return nullptr;
    // The wheel's level has no upper limit but the table lookup does: a level of 9 is clamped to 7
    // and uses that pool.
    const auto* row =
        DTLotteryWheelV2::Get().GetPool(config->RewardPoolAt(logic.ConfigLevel(Data.level)));
    return row ? row->Pool() : nullptr;
}

// Fills the gap that Probabilities leaves when one kind of slot has run out, and any rounding
// remainder. If one critical slot is open at 0.25 and no normal slot is left, the sum is 0.25, the
// missing 0.75 is added to that slot, and it is certain to be hit.
LotteryWheelV2Pool::Chances LotteryWheelV2Model::GetProbabilities() const {
    const LotteryWheelV2Pool* pool = GetPool();
    if (!pool) return {};
    auto chances = pool->Probabilities(Data.claimedMask);
    const double left = 1 - std::accumulate(chances.begin(), chances.end(), 0.0);
    // An infinite draw lies beyond any running sum, so it asks for the slot on which such a draw
    // comes to rest. With no slot to pick, the chances stay as they are.
    const int last = Odds::Pick(chances, std::numeric_limits<double>::infinity());
    if (last != Odds::Nothing) chances[last] += left;
    return chances;
}

// Halves go to the even neighbour: at a ratio of 0.5 a score of 5 gives 2.5 and pays 2, while a
// score of 7 gives 3.5 and pays 4.
int LotteryWheelV2Model::TokensFor(int score) const {
    const LotteryWheelV2Config* config = Config();
    return config ? ToInt(RoundHalfEven(static_cast<float>(score) * config->tokenRatio)) : 0;
}

Result LotteryWheelV2Model::TrySpin(LotteryWheelV2SpinResult& spin) {
    return Announced(logic.Spin(Chance::Unit(), spin));
}

Result LotteryWheelV2Model::AddCurrency(int itemID, int count, int scheduleID) {
    return Announced(logic.Credit(itemID, count, scheduleID));
}

Result LotteryWheelV2Model::OnPaidKeyGranted() {
    return Announced(logic.OnPaidKeyGranted());
}

// ---- The shop

const LotteryWheelV2Shop* LotteryWheelV2Model::GetShop() const {
    const LotteryWheelV2Config* config = Config();
    return config ? DTLotteryWheelV2::Get().GetShop(config->shopID) : nullptr;
}

// Stops at the first group with a good not yet exchanged. With groups {1, 2} and {3}, having 1 and
// 2 gives stage 1, and having all three gives 1 too, so a finished shop can't be told from the
// stage; AllFiniteClaimed answers that.
int LotteryWheelV2Model::GetShopStage() const {
    const LotteryWheelV2Shop* shop = GetShop();
    if (!shop) return -1;
    int stage = -1;
    for (const auto& goods : shop->Groups()) {
        ++stage;
        if (!ContainsAll(Data.exchangedRewardIDs, goods)) break;
    }
    return stage;
}

bool LotteryWheelV2Model::IsExchanged(int goodID) const {
    return Contains(Data.exchangedRewardIDs, goodID);
}

// A shop without groups counts as fully claimed, whereas a missing shop does not.
bool LotteryWheelV2Model::AllFiniteClaimed() const {
    const LotteryWheelV2Shop* shop = GetShop();
    return shop && std::ranges::all_of(shop->Groups(), [this](const std::vector<int>& goods) {
               return ContainsAll(Data.exchangedRewardIDs, goods);
           });
}

// A stage of 0 or more proves that there is a shop, which is why GetShop is not tested again. The
// infinite goods join as soon as the last stage is reached, not once it is bought out, and they
// are never filtered out as exchanged.
std::vector<int> LotteryWheelV2Model::GetOpenGoods() const {
    const int stage = GetShopStage();
    if (stage < 0) return {};
    const auto groups = GetShop()->Groups();
    std::vector<int> goods = groups[stage];
    std::erase_if(goods, [this](int id) { return IsExchanged(id); });
    if (stage + 1 == std::ssize(groups)) AddAll(goods, GetShop()->InfiniteGoodIDs());
    return goods;
}

bool LotteryWheelV2Model::HasExchangeableGoods() const {
    return std::ranges::any_of(GetOpenGoods(), [this](int id) {
        const LotteryWheelV2SingleGood* good = DTLotteryWheelV2::Get().GetSingleGood(id);
        return good && good->ticketCost <= Data.ticketNum;
    });
}

Result LotteryWheelV2Model::TryExchange(int goodID) {
    return Announced(logic.Exchange(goodID));
}

// ---- Popups that come once

bool LotteryWheelV2Model::IsShopLastChance(std::int64_t now) const {
    // Begins where the period's own window ends and judges by dates alone; the ended flag is left
    // to the callers that need it.
    return HasCurrent() && DayWindow::Holds(Data.endTimestamp, Data.lastChanceEndTimestamp, now);
}

// Turns false once its popup is recorded, so it means that the offer is still to be made, not
// merely that the time for it is running.
bool LotteryWheelV2Model::IsLastChance(std::int64_t now) const {
    return IsShopLastChance(now) && !Data.lastChancePopupShown && !Data.purchased &&
           !Data.paidPool.empty();
}

bool LotteryWheelV2Model::HasPendingShopLastChancePopup() const {
    return Data.ended && IsShopLastChance(Now()) && !Data.shopLastChancePopupShown &&
           HasExchangeableGoods();
}

// Without a period to preview this is true, so that callers see nothing left to show.
bool LotteryWheelV2Model::PreviewPopupShown() const {
    const LotteryWheelV2Schedule* next = PreviewSchedule();
    return !next || Data.previewPopupScheduleID == next->scheduleID;
}

void LotteryWheelV2Model::RecordPopup(OncePopup popup) {
    if (!HasCurrent()) return;
    switch (popup) {
        case OncePopup::Start:
            return Change(Data.startPopupShown, true);
        case OncePopup::End:
            return Change(Data.endPopupShown, true);
        case OncePopup::LastChance:
            return Change(Data.lastChancePopupShown, true);
        case OncePopup::ShopLastChance:
            return Change(Data.shopLastChancePopupShown, true);
    }
}

// The highest id wins, so recording an older period can't bring back a popup that was already
// seen. No current period is needed, because a preview may come before the first one.
void LotteryWheelV2Model::RecordPreviewPopup(int scheduleID) {
    Change(Data.previewPopupScheduleID, std::max(Data.previewPopupScheduleID, scheduleID));
}
