#include "story/MergeStorySkipButton.h"

#include "engine/draw/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(MergeStorySkipButton, skipButton, skipInfo, formerSize)

void MergeStorySkipButton::OnInit(Action<> onSkip) {
    onRealSkipAction = std::move(onSkip);
    skipButton->OnInit(On(this, &MergeStorySkipButton::OnSkipButtonClicked));
    isExpanded = false;
    skipInfo->GetObject().SetActive(false);
    Motion::Kill(*this);
    GetTransform().SetSize(formerSize);
}

void MergeStorySkipButton::OnSkipButtonClicked() {
    SetExpanded(!isExpanded);
    if (!isExpanded) std::exchange(onRealSkipAction, nullptr)();
}

void MergeStorySkipButton::SetExpanded(bool on) {
    if (std::exchange(isExpanded, on) == on) return;
    skipInfo->GetObject().SetActive(on);
    const float more = on ? skipInfo->GetPreferredSize().x : 0;
    Motion::Kill(*this);
    Motion::Resize(*this, {formerSize.x + more, formerSize.y}, 0.2f).Ease(Ease::OutBack);
}
