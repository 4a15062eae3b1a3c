// The gift boxes of Easter and Christmas.
#include "framework/core/FeatureDates.h"
#include "framework/core/TimeUtil.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/fronts/AdsFront.h"

namespace {
constexpr std::int64_t DaysToHandOut = 14;

// Both ends belong to the run: StatusOf still makes offers in the second that equals the end.
struct Run {
    std::int64_t start, end;
};
const Run& RunOf(bool second) {
    static constexpr Run runs[] = {
        {EasterOptionalGiftPackStartTimeStamp, EasterOptionalGiftPackEndTimeStamp},
        {EasterOptionalGiftPackStartTimeStamp_2, EasterOptionalGiftPackEndTimeStamp_2}};
    // False picks the first run and true the second. The table is static, so the reference stays
    // valid after the call.
    return runs[second];
}

// An offer is made again when the time that is left has come to another of these phrases.
constexpr int NoPhrase = -1;
// Gives the first phrase whose hours are more than what is left. With 10 hours left that is phrase
// 1, as 10 is not below 6 but is below 12. With 40 hours left a count of 6 gives phrase 4, and a
// count of 4 gives NoPhrase. The count must not exceed the six entries of the table.
int PhraseOf(std::int64_t secondsLeft, int phraseCount) {
    constexpr std::int64_t hours[] = {6, 12, 24, 36, 48, 60};
    if (secondsLeft < 0) return NoPhrase;
    for (int phrase = 0; phrase < phraseCount; ++phrase)
        if (secondsLeft < hours[phrase] * TimeUtil::SECONDS_PER_HOUR) return phrase;
    return NoPhrase;
}

using GiftStatus = PlayerBehaviorModel::GiftStatus;

// Before the run there is nothing to show. During it the boxes and the moment of the last offer
// decide. For 14 days after it, only boxes that were unlocked and left closed still matter.
GiftStatus StatusOf(const Run& run, const std::vector<int>& boxes, std::int64_t offered,
                    int phraseCount) {
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    if (now < run.start) return GiftStatus::Nothing;
    if (now <= run.end) {
        // An empty list counts as all opened too, since 0 equals 0, and so brings no offer.
        if (std::ranges::count(boxes, MergePlayerLoginData::Opened) == std::ssize(boxes))
            return GiftStatus::Nothing;
        // 0 means that no offer was made yet. The two strike methods store the moment of each
        // offer.
        if (offered == 0) return GiftStatus::OfferNow;
        const int phrase = PhraseOf(run.end - now, phraseCount);
        // An offer made with 30 hours left belongs to phrase 3. With 20 hours left the phrase is
        // 2, so the offer is made again. Once the second strike has stored the new moment both
        // sides give 2, and the answer is Offered until the next phrase begins.
        const bool isNew = phrase != NoPhrase && phrase != PhraseOf(run.end - offered, phraseCount);
        return isNew ? GiftStatus::OfferAgain : GiftStatus::Offered;
    }
    const auto untouched = std::ranges::count(boxes, MergePlayerLoginData::CanBeOpened);
    // The count must lie strictly between none and all. If all boxes are untouched the player
    // never opened the free one, and locked boxes are not counted because they were not bought.
    const bool isTime = now < run.end + DaysToHandOut * TimeUtil::SECONDS_PER_DAY;
    return isTime && untouched > 0 && untouched < std::ssize(boxes) ? GiftStatus::Over
                                                                    : GiftStatus::Nothing;
}

// An index outside the list gives 0, the same value that Open puts into places it adds.
int RewardOf(const std::vector<int>& rewards, int index) {
    return index >= 0 && index < std::ssize(rewards) ? rewards[static_cast<std::size_t>(index)] : 0;
}

void Open(std::vector<int>& boxes, std::vector<int>& rewards, int index) {
    if (index < 0 || index >= std::ssize(boxes)) return;
    // The rewards may be fewer than the boxes. Both lists need the same length before one index
    // can serve them both.
    rewards.resize(boxes.size());
    const auto opened = static_cast<std::size_t>(index);
    // The first one is free: it holds the first reward, and the others are locked.
    if (std::ranges::count(boxes, MergePlayerLoginData::CanBeOpened) == std::ssize(boxes)) {
        // Of three boxes with the middle one opened, the left gets reward 1 and the right reward
        // 2, both locked. The opened one keeps the reward it has, 0 in a new list. Later openings
        // skip this, as not all boxes can be opened any more, so the rewards stay where they are.
        int reward = 0;
        for (std::size_t i = 0; i < boxes.size(); ++i) {
            if (i == opened) continue;
            boxes[i] = MergePlayerLoginData::Locked;
            rewards[i] = ++reward;
        }
    }
    boxes[opened] = MergePlayerLoginData::Opened;
}

// Only locked boxes change. The free one stays opened, which also keeps Open from dealing the
// rewards again.
void Unlock(std::vector<int>& boxes) {
    std::ranges::replace(boxes, int{MergePlayerLoginData::Locked},
                         int{MergePlayerLoginData::CanBeOpened});
}
}  // namespace

// Follows the flag that CheckEasterEggFirstPartFinish sets, so from then on this is the start of
// the second run.
std::int64_t PlayerBehaviorModel::GetEasterEggStartTimeStamp() const {
    return RunOf(Data.LoginData.easterEggFirstPartIsFinished).start;
}
std::int64_t PlayerBehaviorModel::GetEasterEggEndTimeStamp() const {
    return RunOf(Data.LoginData.easterEggFirstPartIsFinished).end;
}

GiftStatus PlayerBehaviorModel::GetEasterEggOptionalGiftStatus() const {
    return StatusOf(RunOf(Data.LoginData.easterEggFirstPartIsFinished),
                    Data.LoginData.easterEggOptionalGiftPool,
                    Data.LoginData.easterEggOptionalGiftStrikeTimeStamp, 6);
}

int PlayerBehaviorModel::GetEasterEggOptionalGiftReward(int index) const {
    return RewardOf(Data.LoginData.easterEggOptionalGiftRewardPool, index);
}

void PlayerBehaviorModel::RecordEasterEggOptionalGiftFirstStrike(std::int64_t now) {
    Data.LoginData.easterEggOptionalGiftStrikeTimeStamp = now;
    // The level is fixed by whether the player has ads at the first offer. The second strike moves
    // only the time.
    Data.LoginData.easterEggOptionalGiftLevel = AdsFront::Get().IsRemoveAds() ? 1 : 0;
    SaveToLocal();
}

void PlayerBehaviorModel::RecordEasterEggOptionalGiftSecondStrike() {
    Change(Data.LoginData.easterEggOptionalGiftStrikeTimeStamp,
           TimeUtil::GetRecentTimeStampInSeconds());
}

void PlayerBehaviorModel::RecordEasterEggOptionalGiftOpened(int index) {
    Open(Data.LoginData.easterEggOptionalGiftPool, Data.LoginData.easterEggOptionalGiftRewardPool,
         index);
    SaveToLocal();
}

void PlayerBehaviorModel::RecordEasterEggOptionalGiftBought() {
    Unlock(Data.LoginData.easterEggOptionalGiftPool);
    SaveToLocal();
}

void PlayerBehaviorModel::CheckEasterEggFirstPartFinish() {
    MergePlayerLoginData& gifts = Data.LoginData;
    // The last second of the first run still belongs to it, as in StatusOf, so the change comes
    // only after that.
    if (gifts.easterEggFirstPartIsFinished ||
        TimeUtil::GetRecentTimeStampInSeconds() <= RunOf(false).end)
        return;
    gifts.easterEggFirstPartIsFinished = true;
    // The second run shares these fields with the first, so they must be cleared before it can use
    // them. A time of 0 is what StatusOf takes for an offer not yet made.
    gifts.easterEggOptionalGiftStrikeTimeStamp = 0;
    gifts.easterEggOptionalGiftPool.assign(3, 0);
    gifts.easterEggOptionalGiftRewardPool.assign(3, 0);
    gifts.easterEggOptionalGiftLevel = 0;
    SaveToLocal();
}

std::int64_t PlayerBehaviorModel::GetChristmasOptionalGiftEndTime() const {
    return ChristmasOptionalGiftPackEndTimeStamp;
}

GiftStatus PlayerBehaviorModel::GetChristmasOptionalGiftStatus() const {
    // The run is built for this call alone, which is enough because StatusOf keeps no reference to
    // it. With 4 phrases the offer is repeated only in the last 36 hours, where the Easter one
    // begins with 60.
    return StatusOf(
        {ChristmasOptionalGiftPackStartTimeStamp, ChristmasOptionalGiftPackEndTimeStamp},
        Data.LoginData.christmasOptionalGiftPool,
        Data.LoginData.christmasOptionalGiftStrikeTimeStamp, 4);
}

int PlayerBehaviorModel::GetChristmasOptionalGiftReward(int index) const {
    return RewardOf(Data.LoginData.christmasOptionalGiftRewardPool, index);
}

void PlayerBehaviorModel::RecordChristmasOptionalGiftFirstStrike(std::int64_t now) {
    Data.LoginData.christmasOptionalGiftStrikeTimeStamp = now;
    Data.LoginData.christmasOptionalGiftLevel = AdsFront::Get().IsRemoveAds() ? 1 : 0;
    SaveToLocal();
}

void PlayerBehaviorModel::RecordChristmasOptionalGiftSecondStrike() {
    Change(Data.LoginData.christmasOptionalGiftStrikeTimeStamp,
           TimeUtil::GetRecentTimeStampInSeconds());
}

void PlayerBehaviorModel::RecordChristmasOptionalGiftOpened(int index) {
    Open(Data.LoginData.christmasOptionalGiftPool, Data.LoginData.christmasOptionalGiftRewardPool,
         index);
    SaveToLocal();
}

void PlayerBehaviorModel::RecordChristmasOptionalGiftBought() {
    Unlock(Data.LoginData.christmasOptionalGiftPool);
    SaveToLocal();
}
