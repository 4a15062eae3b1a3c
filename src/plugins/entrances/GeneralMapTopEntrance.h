// The usual entrance button on the map: opens its event's popup, and counts down to its end.
// Features derive from it to show more.
#pragma once

#include <cstdint>
#include <limits>
#include <string>

#include "engine/data/Fields.h"
#include "framework/events/CommonEventArgs.h"
#include "plugins/entrances/GeneralBehaviourControl.h"

class CountdownTimer;
class DelayButton;

class GeneralMapTopEntrance : public GeneralBehaviourControl {
public:
    Ref<DelayButton> button;
    Ref<CountdownTimer> countDownTimer;
    std::string popUpPanelName;
    bool listenCommonEvent = false;  // refreshes itself after `eventTypeToListen`
    CommonEventType eventTypeToListen = CommonEventType::None;
    static constexpr std::int64_t NoEnd = std::numeric_limits<std::int64_t>::max();
    std::int64_t endTime = NoEnd;  // Unix seconds
    HAS_FIELDS

    void OnInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;
    void OnReopen() override;

    virtual std::string PopupPanelName() const { return popUpPanelName; }
    virtual std::int64_t EndTime() const { return endTime; }
    virtual void OnButtonClicked();
    virtual void OnCountdownOver();
    // Brings badges and numbers up to date.
    virtual void UpdateObj() {}

private:
    void StartCountdown();
    void OnCommonEvent(const CommonEventArgs& event);
};
