/*
 * Keeps a share and a number side by side and draws them as a fill and a text. SetValue derives
 * the number from the share, Refresh the share from the number. A tween steps through SetValue, so
 * the text counts along, and its end goes through Refresh.
 */
#include "ui/widgets/sliders/SimpleSlider.h"

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Text.h"
#include "engine/ui/Button.h"

FIELDS_OF(SimpleSlider, slider, sliderText, minValue)

void SimpleSlider::SetValue(float part) {
    currentValue = part;
    currentNum = part * TotalNum;
    ShowFill();
    ShowNumbers(false);
}

void SimpleSlider::SetCurrentNum(float number) {
    currentNum = number;
    Refresh();
}

void SimpleSlider::Refresh() {
    currentValue = TotalNum > 0 ? currentNum / TotalNum : 1;
    ShowFill();
    ShowNumbers(AllowExceedTotalNum);
}

void SimpleSlider::ShowFill() {
    // With a minValue of 0.1, a share of 0.02 is drawn as 0.1, while currentValue keeps 0.02.
    slider->SetValue(currentValue > 0 ? std::max(currentValue, minValue) : currentValue);
}

void SimpleSlider::ShowNumbers(bool mayExceed) {
    const int current = ToInt(currentNum), total = ToInt(TotalNum);
    sliderText->SetText(
        Format("{0} / {1}", mayExceed ? current : std::min(current, total), TotalNum));
}

void SimpleSlider::OnReset() {
    anim.Kill();
}

Tween SimpleSlider::Run(float part, float duration) {
    anim.Kill();
    anim = Motion::Number(*this, currentValue, part, duration, On(this, &SimpleSlider::SetValue));
    return anim;
}

Tween SimpleSlider::DOValue(float part, float duration, Action<> complete) {
    return Run(part, duration)
        .OnComplete(On(this, &SimpleSlider::Refresh))
        .OnComplete(std::move(complete));
}

Tween SimpleSlider::DOValue(float targetNum, float totalNum, float duration, Action<> complete) {
    TotalNum = totalNum;
    // For 12 of 10 the fill runs to 1, and the end stores 12, which the text may then show.
    return Run(totalNum > 0 ? std::min(targetNum / totalNum, 1.0f) : 1, duration)
        .OnComplete(On(this, [=, this] { SetCurrentNum(targetNum); }))
        .OnComplete(std::move(complete));
}
