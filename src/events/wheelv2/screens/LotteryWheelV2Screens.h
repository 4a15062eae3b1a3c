// The carousel's small popups: its announcement, its end, its rules and its chances.
#pragma once

#include <string>

#include "events/kit/draws/PrizeOddsPanel.h"
#include "events/kit/draws/WheelTutorial.h"
#include "ui/popups/Popup.h"

class DelayButton;
class SceneObject;
class Text;

// The preview of a period; it becomes the start popup when the period begins.
class LotteryWheelV2OpenPanel : public Popup {
public:
    Ref<DelayButton> goButton;
    Ref<SceneObject> previewPart, startPart;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OnTimeOver() override;

private:
    void Refresh();

    bool hasStarted = false;
};

// Converts the tokens that are left, and says what they became.
class LotteryWheelV2EndPanel : public Popup {
public:
    Ref<DelayButton> closeButton2;
    Ref<Text> rewardText;
    Ref<SceneObject> normalContentRoot, noRewardContentRoot;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
};

class LotteryWheelV2Tutorial : public WheelTutorial {
protected:
    std::string ProbabilityPanelName() const override;
};

class LotteryWheelV2ProbabilityPanel : public PrizeOddsPanel {
protected:
    void OnOpen(const Value& userData) override;
};
