// Easter's gift boxes.
#include "framework/core/TimeUtil.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/fronts/AdsFront.h"

namespace {
constexpr std::int64_t DaysToHandOut = 14;

struct Run {
    std::int64_t start, end;
};
// From 16:00 UTC of the day before on.
const Run& RunOf(bool second) {
    static const auto at = [](std::string_view day) {
        return TimeUtil::ParseConfigTimeStringOfYMD(day);
    };
    static const Run runs[] = {{at("2025/4/15"), at("2025/4/19")},
                               {at("2025/4/19"), at("2025/4/23")}};
    return runs[second];
}

// An offer is made again when the time that is left has come to another of these phrases.
constexpr int NoPhrase = -1;
int PhraseOf(std::int64_t secondsLeft) {
    constexpr std::int64_t hours[] = {6, 12, 24, 36, 48, 60};
    if (secondsLeft < 0) return NoPhrase;
    for (int phrase = 0; phrase < 6; ++phrase)
        if (secondsLeft < hours[phrase] * TimeUtil::SECONDS_PER_HOUR) return phrase;
    return NoPhrase;
}
}  // namespace

std::int64_t PlayerBehaviorModel::GetEasterEggStartTimeStamp() const {
    return RunOf(Data.LoginData.easterEggFirstPartIsFinished).start;
}
std::int64_t PlayerBehaviorModel::GetEasterEggEndTimeStamp() const {
    return RunOf(Data.LoginData.easterEggFirstPartIsFinished).end;
}

PlayerBehaviorModel::GiftStatus PlayerBehaviorModel::GetEasterEggOptionalGiftStatus() const {
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    const std::int64_t end = GetEasterEggEndTimeStamp();
    const auto& boxes = Data.LoginData.easterEggOptionalGiftPool;
    if (now < GetEasterEggStartTimeStamp()) return GiftStatus::Nothing;
    if (now <= end) {
        if (std::ranges::count(boxes, MergePlayerLoginData::Opened) == std::ssize(boxes))
            return GiftStatus::Nothing;
        const std::int64_t offered = Data.LoginData.easterEggOptionalGiftStrikeTimeStamp;
        if (offered == 0) return GiftStatus::OfferNow;
        const int phrase = PhraseOf(end - now);
        return phrase == NoPhrase || phrase == PhraseOf(end - offered) ? GiftStatus::Offered
                                                                       : GiftStatus::OfferAgain;
    }
    const auto untouched = std::ranges::count(boxes, MergePlayerLoginData::CanBeOpened);
    const bool isTime = now < end + DaysToHandOut * TimeUtil::SECONDS_PER_DAY;
    return isTime && untouched > 0 && untouched < std::ssize(boxes) ? GiftStatus::Over
                                                                    : GiftStatus::Nothing;
}

int PlayerBehaviorModel::GetEasterEggOptionalGiftReward(int index) const {
    const auto& rewards = Data.LoginData.easterEggOptionalGiftRewardPool;
    const bool isThere = index >= 0 && index < std::ssize(rewards);
    return isThere ? rewards[static_cast<std::size_t>(index)] : 0;
}

void PlayerBehaviorModel::RecordEasterEggOptionalGiftFirstStrike(std::int64_t now) {
    Data.LoginData.easterEggOptionalGiftStrikeTimeStamp = now;
    Data.LoginData.easterEggOptionalGiftLevel = AdsFront::Get().IsRemoveAds() ? 1 : 0;
    SaveToLocal();
}
void PlayerBehaviorModel::RecordEasterEggOptionalGiftSecondStrike() {
    Change(Data.LoginData.easterEggOptionalGiftStrikeTimeStamp,
           TimeUtil::GetRecentTimeStampInSeconds());
}

void PlayerBehaviorModel::RecordEasterEggOptionalGiftOpened(int index) {
    auto& boxes = Data.LoginData.easterEggOptionalGiftPool;
    auto& rewards = Data.LoginData.easterEggOptionalGiftRewardPool;
    if (index < 0 || index >= std::ssize(boxes)) return;
    const auto opened = static_cast<std::size_t>(index);
    // The first one is free: it holds the first reward, and the others are locked.
    if (std::ranges::count(boxes, MergePlayerLoginData::CanBeOpened) == std::ssize(boxes)) {
        int reward = 0;
        for (std::size_t i = 0; i < boxes.size(); ++i) {
            if (i == opened) continue;
            boxes[i] = MergePlayerLoginData::Locked;
            rewards[i] = ++reward;
        }
    }
    boxes[opened] = MergePlayerLoginData::Opened;
    SaveToLocal();
}

void PlayerBehaviorModel::RecordEasterEggOptionalGiftBought() {
    std::ranges::replace(Data.LoginData.easterEggOptionalGiftPool,
                         int{MergePlayerLoginData::Locked}, int{MergePlayerLoginData::CanBeOpened});
    SaveToLocal();
}

void PlayerBehaviorModel::CheckEasterEggFirstPartFinish() {
    MergePlayerLoginData& gifts = Data.LoginData;
    if (gifts.easterEggFirstPartIsFinished ||
        TimeUtil::GetRecentTimeStampInSeconds() <= RunOf(false).end)
        return;
    gifts.easterEggFirstPartIsFinished = true;
    gifts.easterEggOptionalGiftStrikeTimeStamp = 0;
    gifts.easterEggOptionalGiftPool.assign(3, 0);
    gifts.easterEggOptionalGiftRewardPool.assign(3, 0);
    gifts.easterEggOptionalGiftLevel = 0;
    SaveToLocal();
}
