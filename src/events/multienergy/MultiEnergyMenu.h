// Chooses the multiplier on a slider. The board's button steps it instead, so only the developer
// console opens this popup.
#pragma once

#include <vector>

#include "ui/popups/Popup.h"

class GroupAlpha;

// A slider with a stop for each of the multipliers 1, 2 and 4, or for the first two.
class MultiEnergyMenuChooseMode : public Component {
public:
    std::vector<Ref<DelayButton>> modeButtons;  // the slider rests on them
    Ref<Transform> sliderRoot;
    std::vector<Ref<Image>> sliderImages;
    Colour colorForActive{1, 1, 1, 1}, colorForDeactive{1, 1, 1, 0};
    HAS_FIELDS

    void OnInit(int multiplier, const Action<int>& choose);
    void SlideTo(int multiplier, float seconds);
};

class MultiEnergyMenu : public Popup {
public:
    std::vector<Ref<GroupAlpha>> multiplierCGs;  // for 1, 2 and 4
    std::vector<Ref<Transform>> lightningMarks;
    Ref<MultiEnergyMenuChooseMode> chooseMode, chooseModeBeforeMultiplier4;
    Ref<SceneObject> tempMultiEnergyRoot;
    HAS_FIELDS

    void OnShowInit() override;

private:
    void OnOpen(const Value& userData) override;
    void Choose(int multiplier);
    void Refresh(bool isAnimated);
    bool IsPeriodRunningOut() const;

    bool tempMultiEnergyEnabledCache = false;
};
