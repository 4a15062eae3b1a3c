// The tombola's small popups: its announcement, its end, its rules and its chances.
#pragma once

#include <string>

#include "events/kit/draws/PrizeOddsPanel.h"
#include "events/kit/draws/WheelTutorial.h"
#include "ui/popups/Popup.h"

class DelayButton;
class Text;

class LotteryWheelOpenPanel : public Popup {
public:
    Ref<DelayButton> goBtn;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
};

// Goes on to the list of the pack's free part, when the end has paid one.
class LotteryWheelEndPanel : public Popup {
public:
    Ref<DelayButton> seeUBtn;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
};

// Asks before the player leaves tokens behind. The main screen passes a Ref to itself as user data.
class LotteryWheelLastChancePanel : public Popup {
public:
    Ref<Text> tokenNumText;
    Ref<DelayButton> exitButton, continueButton;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
};

class LotteryWheelTutorial : public WheelTutorial {
protected:
    std::string ProbabilityPanelName() const override { return "LotteryWheelProbabilityPanel"; }
};

class LotteryWheelProbabilityPanel : public PrizeOddsPanel {
protected:
    void OnOpen(const Value& userData) override;
};
