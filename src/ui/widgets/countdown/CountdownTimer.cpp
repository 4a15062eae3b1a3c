/*
 * Counts down to a moment in UTC seconds and writes the time left as text. StartCountdown
 * refreshes at once, and OnUpdate then does so whenever refreshInterval has gone by. OnRefresh
 * takes the time left from the clock afresh, so the frames' elapsed time only sets the pace.
 * Reaching zero merely sets isOverPending, and the next OnUpdate tells the listeners. OnReset
 * drops these, so they have to be added again for another countdown.
 */
#include "ui/widgets/countdown/CountdownTimer.h"

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Text.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "services/language/LocalizationComponent.h"
#include "services/language/LocalizedText.h"

FIELDS_OF(CountdownTimer, timeText | MayBeMissing, timeLocalize | MayBeMissing, refreshInterval,
          useOldColonFormat, isShortVersion)
FIELDS_OF_AFTER(ThreePartCountDownTimer, CountdownTimer, hourText, minuteText, secondText)

using DisplayInfo = CountDownTimerDisplayInfo;

// Splits the time into the parts to show; ToString leaves out parts below zero. From a day on only
// days and hours are set: 90000 seconds give 1 and 1.
DisplayInfo DisplayInfo::ParseFrom(std::int64_t leftSeconds, bool colonFormat) {
    DisplayInfo info;
    if (GameManager::Localization) info.language = GameManager::Localization->GetLanguage();
    const std::int64_t days = leftSeconds / TimeUtil::SECONDS_PER_DAY;
    const int hours = static_cast<int>(leftSeconds / TimeUtil::SECONDS_PER_HOUR % 24);
    const int minutes = static_cast<int>(leftSeconds / TimeUtil::SECONDS_PER_MINUTE % 60);
    const int seconds = static_cast<int>(leftSeconds % 60);
    if (days >= 1) {
        info.days = Saturated(days);
        info.hours = hours;
        return info;
    }
    if (hours >= 1) info.hours = hours;
    // 3725 seconds give 1 hour and 2 minutes, with the 5 seconds added only for the colon format;
    // 125 give 2 minutes and 5 seconds in both.
    if (hours >= 1 || minutes >= 1 || colonFormat) info.minutes = minutes;
    if (hours == 0 || colonFormat) info.seconds = seconds;
    return info;
}

std::string DisplayInfo::ToString(bool colonFormat, bool shortVersion) const {
    // From one day on even the colon format falls through to words. For 125 seconds it gives
    // 02:05, for 3725 it gives 01:02:05.
    if (colonFormat && days < 0) {
        return hours >= 0 ? Format("{0:D2}:{1:D2}:{2:D2}", hours, minutes, seconds)
                          : Format("{0:D2}:{1:D2}", minutes, seconds);
    }
    if (!GameManager::Localization) return {};
    auto& words = *GameManager::Localization;
    std::string text;
    const auto add = [&](int number, const std::string& unit) {
        // The short version stops after the first part, so 2 minutes and 5 seconds show as minutes
        // alone.
        if (number < 0 || (shortVersion && !text.empty())) return;
        text += Format(text.empty() ? "{0}{1}" : " {0}{1}", number, unit);
    };
    add(days, words.Localized_d());
    add(hours, words.Localized_h());
    add(minutes, words.Localized_m());
    add(seconds, words.Localized_s());
    return text;
}

void CountdownTimer::StartCountdown(std::int64_t timeStamp) {
    if (timeStamp == std::numeric_limits<std::int64_t>::max())
        return Log::Error("CountdownTimer: timeStamp is long.MaxValue");
    StartCountdown(DateTime::FromUnixSeconds(timeStamp));
}

void CountdownTimer::StartCountdown(DateTime target) {
    // An end that the last countdown had not yet reported must not be taken for the end of this
    // one.
    isOverPending = false;
    lastFrameDisplayInfo = {};  // its owner may have written into the text meanwhile
    targetTime = target.ToUtc().UnixSeconds();
    OnRefresh();
    isStart = true;
}

void CountdownTimer::StartCountdownTillDayEnd() {
    StartCountdown(TimeUtil::GetNextServerMidnight(TimeUtil::GetRecentTimeStampInSeconds()));
}

void CountdownTimer::OnUpdate(float, float realElapseSeconds) {
    if (isOverPending) {
        OnCountdownOver();
        isOverPending = false;
    }
    if (!isStart) return;
    if (currentRefreshInterval >= refreshInterval) {
        currentRefreshInterval = 0;
        OnRefresh();
    } else {
        currentRefreshInterval += realElapseSeconds;
    }
}

void CountdownTimer::OnReset() {
    isStart = isOverPending = false;
    CountdownOver.Clear();
    currentRefreshInterval = 0;
    leftTime = 0;
}

void CountdownTimer::OnRefresh() {
    leftTime = std::max<std::int64_t>(targetTime - TimeUtil::GetRecentTimeStampInSeconds(), 0);
    RefreshTimeText();
    if (leftTime == 0) isOverPending = true;
}

void CountdownTimer::OnCountdownOver() {
    // Cleared before the listeners run, so that one of them can start the next countdown and it
    // keeps running.
    isStart = false;
    CountdownOver(*this);
}

void CountdownTimer::RefreshTimeText() {
    if (!timeText) return;
    const auto info = DisplayInfo::ParseFrom(leftTime, useOldColonFormat);
    if (info == lastFrameDisplayInfo) return;
    lastFrameDisplayInfo = info;
    std::string words = info.ToString(useOldColonFormat, isShortVersion);
    if (timeLocalize) {
        timeLocalize->SetParameterValue("0", words);
    } else {
        timeText->SetText(std::move(words));
    }
}

void ThreePartCountDownTimer::RefreshTimeText() {
    CountdownTimer::RefreshTimeText();
    const std::int64_t left = LeftSeconds();
    // Hours are not cut at 24, as there is no part for days: 90000 seconds show as 25, 00 and 00.
    hourText->SetText(Format("{0:D2}", left / TimeUtil::SECONDS_PER_HOUR));
    minuteText->SetText(Format("{0:D2}", left / TimeUtil::SECONDS_PER_MINUTE % 60));
    secondText->SetText(Format("{0:D2}", left % 60));
}
