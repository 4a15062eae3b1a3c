/*
 * Runs a counter that follows an amount of the player's. OnInit subscribes to changes, registers
 * the bar as a target for flying icons and shows the amount at once. A change goes through
 * OnNumChange to Refresh, and OnUpdate then moves the shown number until it meets the target.
 * OnRelease ends the subscriptions and the registration, so the bar can be initialised again.
 */
#include "ui/bars/CountUpBar.h"

#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/fronts/RewardFront.h"

FIELDS_OF_AFTER(CountUpBar, UIForm, icon, numText, punchEffect | MayBeMissing,
                addButton | MayBeMissing, registerAsDefaultReceiver)

bool CountUp::Step(float seconds) {
    constexpr float countsASecond = 2;
    if (shown == target) return false;
    // The time is the same for every distance: from 100 to 200, a quarter of a second brings
    // progress to 0.5 and shows 150.
    progress += countsASecond * seconds;
    const int before = shown;
    const double way = static_cast<double>(target) - start;
    shown = progress >= 1 ? target : start + static_cast<int>(way * progress);
    return shown != before;
}

void CountUpBar::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // Ends an earlier use before Listen subscribes anew, or a second OnInit would hear each change
    // twice.
    use.Retire();
    Listen();
    if (ReceiverType() != ::ReceiverType::None) {
        if (registerAsDefaultReceiver) {
            RewardFront::Get().RegisterDefaultItemFlyReceiver(*this);
        } else {
            RewardFront::Get().RegisterItemFlyReceiver(*this);
        }
    }
    if (addButton) {
        addButton->OnInit(On(this, [this] { OnAddButtonClick(); }));
        addButton->GetObject().SetActive(CanGetMore());
    }
    Refresh(false);
    HideEffect(punchEffect.Get());
    UIForm::OnInit(group, ready, userData);
}

void CountUpBar::OnRelease() {
    use.Retire();
    RewardFront::Get().UnregisterItemFlyReceiver(*this);
    if (addButton) addButton->OnReset();
    needRefresh = false;
    // Killed before the scale is reset, or a punch under way could change it again.
    Motion::Kill(GetTransform());
    GetTransform().SetScale(1);
    UIForm::OnRelease();
}

void CountUpBar::WhenDisabled() {
    HideEffect(punchEffect.Get());
}

void CountUpBar::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    UIForm::OnUpdate(elapseSeconds, realElapseSeconds);
    if (count.IsRunning()) {
        if (!count.Step(elapseSeconds)) return;
        ShowNumber();
        // Set by each visible step and used up by the first update after the count ends, which
        // reads the amount once more.
        needRefresh = true;
    } else if (std::exchange(needRefresh, false)) {
        Refresh(false);
    }
}

void CountUpBar::Refresh(bool isShowNumChangeAnim) {
    const int current = GetAmount();
    // With 100 shown, an amount of 80 is shown at once, while 120 leaves 100 in place for GoTo to
    // count up from.
    if (!isShowNumChangeAnim || current < count.Shown()) count.Set(current);
    count.GoTo(current);
    ShowNumber();
}

void CountUpBar::ShowNumber() {
    numText->SetText(Write(std::max(count.Shown(), 0)));
}

std::string CountUpBar::Write(int number) const {
    return std::to_string(number);
}

void CountUpBar::OnNumChange(int changeNum) {
    Refresh(true);
    if (changeNum >= 1) SwingIcon(*icon, 0.2f);
}

SceneObject& CountUpBar::GetReceiverObject() {
    return icon->GetObject();
}

Vector2 CountUpBar::GetItemTargetPos(const MergeItemData&) {
    return icon->GetPosition();
}

void CountUpBar::OnFlyHit(const MergeItemData&) {
    SoundExtension::PlayAudio(hitSound);
    gate.Punch(GetTransform(), punchEffect.Get());
}

void CountUpBar::OnFlyEnd(const MergeItemData& item) {
    OnFlyHit(item);
    // Taken out before it runs, so it runs once and may itself register the next one.
    std::exchange(onFlyEndCache, nullptr)();
}
