// The time left until a moment on the server's clock: "2h 5min". Whoever shows it starts it, hands
// it every frame and hears when the time is up:
//
//   countdownTimer->CountdownOver.Add(On(this, &PiggyBankPopUp::OnTimeOver));    OnInit
//   countdownTimer->StartCountdown(endTime);
//   countdownTimer->OnUpdate(elapseSeconds, realElapseSeconds);                  OnUpdate
//   countdownTimer->OnReset();                                                   OnRelease
//
// Moments are kept in universal time, so that a change to summer time on the way adds no hour.
#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Action.h"
#include "engine/base/DateTime.h"
#include "engine/base/Listeners.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "services/language/Language.h"

class LocalizedText;
class Text;

// Told when the time is up. A handler that is added twice is told once.
template <class Timer>
class CountdownOverEvent : public Listeners<Timer&> {
public:
    void Add(Action<Timer&> handler) {
        this->Remove(handler);
        Listeners<Timer&>::Add(std::move(handler));
    }
};

// The units that a countdown shows; -1: not shown.
struct CountDownTimerDisplayInfo {
    Language language = Language::Unspecified;
    int days = -1, hours = -1, minutes = -1, seconds = -1;

    static CountDownTimerDisplayInfo ParseFrom(std::int64_t leftSeconds, bool colonFormat);
    // "1d 4h", "4h 10min", "10min 5s"; the short form has the first of them alone. With colons a
    // time under a day reads "04:10:00" or "10:05".
    std::string ToString(bool colonFormat, bool shortVersion) const;
    bool operator==(const CountDownTimerDisplayInfo&) const = default;
};

class CountdownTimer : public Component {
public:
    Ref<Text> timeText;
    // A sentence that holds the time as its parameter "0"; it is filled in place of the text.
    Ref<LocalizedText> timeLocalize;
    // Seconds between two looks at the clock. Much less than a second, or the seconds would
    // stumble.
    float refreshInterval = 0.2f;
    bool useOldColonFormat = false;
    bool isShortVersion = false;
    HAS_FIELDS

    CountdownOverEvent<CountdownTimer> CountdownOver;

    // Shows the time left at once. One that is up already is told in the next update, never in
    // here.
    void StartCountdown(std::int64_t timeStamp);  // Unix seconds
    void StartCountdown(DateTime targetTime);     // of any kind; an unspecified one is local
    void StartCountdownTillDayEnd();              // the game's day
    void OnUpdate(float elapseSeconds, float realElapseSeconds);
    // Stops and forgets who listens. The text stays.
    void OnReset();
    bool IsStart() const { return isStart; }
    std::int64_t LeftSeconds() const { return leftTime; }  // at the last look

protected:
    virtual void RefreshTimeText();

private:
    void OnRefresh();
    void OnCountdownOver();

    std::int64_t targetTime = 0;  // Unix seconds
    std::int64_t leftTime = 0;
    float currentRefreshInterval = 0;  // since the last look
    bool isStart = false;
    bool isOverPending = false;
    CountDownTimerDisplayInfo lastFrameDisplayInfo;
};

// Has a label each for the hours, minutes and seconds as well. Stands wherever a layout puts it in
// place of a plain one.
class ThreePartCountDownTimer : public CountdownTimer {
public:
    Ref<Text> hourText, minuteText, secondText;
    HAS_FIELDS

protected:
    void RefreshTimeText() override;
};
