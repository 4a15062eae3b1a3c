#include "ui/buttons/DelayButton.h"

#include "engine/frame/Clock.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"

// The lock's own timer runs. Only it can end the lock once the button that holds it was reset.
static bool isLockTimed = false, isLockOrphaned = false;
// The button under the finger holds the lock, too, or the board beneath would hear its press. Other
// buttons take it over with their click. It is only compared.
static const DelayButton* held = nullptr;

static void LetGo() {
    held = nullptr;
    DelayButton::ReleaseLock();
}

void DelayButton::OnInit(Action<> onClickCall) {
    onClick.Clear();
    Bind(On(this, [this, onClickCall = std::move(onClickCall)] {
        if (soundType != SoundType::None) SoundExtension::PlayAudio(EnumName(soundType));
        onClickCall();
    }));
}

void DelayButton::OnReset() {
    // The click is lost, but the lock keeps its time: a second tap must not slip in.
    if (std::exchange(isWaiting, false)) {
        isLockOrphaned = isLockTimed;
        if (!isLockTimed) ReleaseLock();
    }
    Motion::Kill(*this);
    StopRoutines();
    Unbind();
    onClick.Clear();
    Motion::Kill(GetBody());
    GetBody().SetScale(1);
    interactable = true;
}

Transform& DelayButton::GetBody() const {
    return body ? *body : GetTransform();
}

void DelayButton::ShowButtonAnimate(bool pressed) {
    constexpr float seconds = 0.1f;
    Transform& moved = GetBody();
    Motion::Kill(moved);
    if (!pressed) {
        Motion::Scale(moved, 1, seconds);
    } else if (btnAnimType == BtnAnimType::Small) {
        Motion::Scale(moved, 0.8f, seconds);
    } else if (btnAnimType == BtnAnimType::Big) {
        Motion::Scale(moved, 1.24f, seconds).Ease(Ease::OutBack);
    } else if (btnAnimType == BtnAnimType::FormerSmall) {
        Motion::Scale(moved, 0.95f, seconds);
    }
}

void DelayButton::PointerDown(PointerEvent& event) {
    if (IsInteractable()) ShowButtonAnimate(true);
    if (!std::exchange(AnyDelayButtonIsPressed, true)) held = this;
    Button::PointerDown(event);
}

void DelayButton::PointerUp(PointerEvent& event) {
    if (IsInteractable()) ShowButtonAnimate(false);
    if (held == this) LetGo();
    Button::PointerUp(event);
}

void DelayButton::PointerClick(PointerEvent& event) {
    event.ignored = (AnyDelayButtonIsPressed && !held) || !IsInteractable();
    if (event.ignored) return;
    if (delayTime <= 0 || !GameManager::Task) return RunClick();

    interactable = false;
    held = nullptr;
    isWaiting = AnyDelayButtonIsPressed = isLockTimed = true;
    isLockOrphaned = false;
    // So short a wait is not shown: the button would flicker.
    const Colour shownWhenOff = std::exchange(disabledTint, normalTint);
    const auto endWaiting = [this, shownWhenOff] {
        disabledTint = shownWhenOff;
        EndWaiting();
        // Takes note that it is on, since its action may switch it off for longer: that is shown.
        Selectable::EachFrame();
    };
    // Whoever stops all motion on the button loses the click, but not the button.
    Sequence(*this)
        .Wait(delayTime)
        .OnComplete(On(this,
                       [this, endWaiting] {
                           endWaiting();
                           RunClick();
                       }))
        .OnKilled(On(this, endWaiting));
    ShowButtonAnimate(false);
    // While time stands still the click waits, but the rest of the screen does not.
    const auto giveWay = [] {
        isLockTimed = false;
        if (std::exchange(isLockOrphaned, false) || Clock::Scale() <= 0) ReleaseLock();
    };
    GameManager::Task->AddDelayTriggerTask(delayTime, giveWay, true);
}

void DelayButton::EndWaiting() {
    if (!std::exchange(isWaiting, false)) return;
    interactable = true;
    ReleaseLock();
}

void DelayButton::WhenDestroyed() {
    EndWaiting();
    if (held == this) LetGo();
    if (body) Motion::Kill(*body);
}
