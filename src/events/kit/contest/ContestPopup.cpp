/*
 * Keeps a contest popup in step with its phase, blocks leaving while a result plays, and passes
 * the popup's queue step on to whatever follows it. The phase is set on opening and again in each
 * update, since it can turn by the clock alone.
 */
#include "events/kit/contest/ContestPopup.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/contest/ContestWidgets.h"
#include "framework/steps/HandOver.h"
#include "ui/GameUIComponent.h"
#include "ui/popups/Dusk.h"
#include "ui/tutorials/ActivityTutorialBase.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/prompts/ItemPromptBox.h"

FIELDS_OF_AFTER(ContestPopup, Popup, m_ItemPromptBox | MayBeMissing, lastChanceGO | MayBeMissing)

void ContestPopup::OnShowInit() {
    Popup::OnShowInit();
    RefreshPhase();
    if (!tutorial) return;
    tutorial->GetObject().SetActive(false);
    // IsBusy is asked at each click, not when the button is bound, so the button works again as
    // soon as a result has played.
    Bind(infoButton, On(this, [this] {
             if (CanShowInfo()) tutorial->Show();
         }));
}

void ContestPopup::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
    RefreshPhase();
}

void ContestPopup::RefreshPhase() {
    if (lastChanceGO) ShowPhase(GetPhase(), *countdownTimer, *lastChanceGO);
}

void ContestPopup::OnRelease() {
    HideItemPromptBox();
    if (m_ItemPromptBox) m_ItemPromptBox->OnRelease();
    Popup::OnRelease();
}

void ContestPopup::OnCloseClicked() {
    if (!IsBusy()) HideThisForm();
}

void ContestPopup::Leave(Action<const HandOver&> next, bool isNextDark) {
    // Taken before the popup hides, so that its end does not finish the queue step; `next`
    // receives it and decides when the step ends.
    const HandOver rest(onHideCompleteAction.Take());
    if (isNextDark) Dusk::AwaitAfter(*this);
    HideThisForm(Always([rest, next] { next(rest); }));
}

void ContestPopup::ShowItems(const std::vector<MergeItemData>& items,
                             PromptBoxShowDirection direction, const Transform& at) {
    constexpr int screenMargin = 80;
    // Needs a layout that has the prompt box, which is not checked here as it is in
    // HideItemPromptBox.
    m_ItemPromptBox->Init(items);
    m_ItemPromptBox->ShowPromptBox(direction, at.GetPosition());
    m_ItemPromptBox->SetTriangleOffsetToMakeBoxInsideScreen(screenMargin);
}

void ContestPopup::HideItemPromptBox() {
    if (m_ItemPromptBox) m_ItemPromptBox->HidePromptBox();
}
