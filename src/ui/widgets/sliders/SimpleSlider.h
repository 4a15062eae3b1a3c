// A bar with the numbers behind it: "7 / 10".
#pragma once

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Slider.h"

class Slider;
class Text;

class SimpleSlider : public Component {
public:
    Ref<Slider> slider;
    Ref<Text> sliderText;
    float minValue = 0;  // what a small beginning is shown as; 0 is shown empty
    HAS_FIELDS

    float TotalNum = 0;                // seen with the next Refresh; a total of 0 counts as reached
    bool AllowExceedTotalNum = false;  // "12 / 10" in place of "10 / 10"
    void SetCurrentNum(float number);
    float GetValue() const { return currentValue; }
    void SetValue(float part);  // of the total
    void Refresh();
    void OnReset();

    Tween DOValue(float part, float duration, Action<> complete = {});
    // Counts up to a number of a new total.
    Tween DOValue(float targetNum, float totalNum, float duration, Action<> complete = {});

private:
    void ShowFill();
    void ShowNumbers(bool mayExceed);
    Tween Run(float part, float duration);
    float currentValue = 0, currentNum = 0;
    Tween anim;
};
