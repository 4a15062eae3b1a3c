/*
 * Carries a form through its life and passes nearly every call on to the forms nested in it.
 * OnInit stores the ready action, and OnUpdate runs it once CheckInitComplete agrees. BeginShowing
 * and EndShowing bound the FormShowing that owns whatever was started for the form. showCount
 * tells a hide whether the form has been shown anew in the meantime.
 */
#include "ui/forms/UIForm.h"

#include "engine/scene/SceneObject.h"
#include "ui/forms/UIGroup.h"

// A hook may destroy forms, and with them change the list.
template <class Call>
void UIForm::Forward(Call call) {
    const auto told = childUIForms;
    for (auto& child : told)
        if (child) call(*child);
}

UIGroup* UIForm::GetUIGroup() const {
    return group.Get();
}

void UIForm::WhenCreated() {
    childUIForms.clear();
    for (UIForm* form : GetObject().FindAllBeneath<UIForm>())
        if (form != this) childUIForms.push_back(form);
}

void UIForm::Clear() {
    // The children are told first, since the list that leads to them is emptied below.
    Forward([](UIForm& child) { child.Clear(); });
    group = nullptr;
    initCompleteAction = nullptr;
    onHideCompleteAction.Clear();
    childUIForms.clear();
}

void UIForm::SetGroup(UIGroup* to) {
    group = to;
}

void UIForm::OnInit(UIGroup* to, const Action<>& ready, const Value&) {
    group = to;
    depthInUIGroup = 0;
    if (ready) initCompleteAction = ready;
    startInitProcess = true;
    // Checks at once, so a form that has nothing to wait for reports ready within OnInit and not a
    // frame later.
    OnUpdate(0, 0);
    Forward([to](UIForm& child) { child.OnInit(to, {}, {}); });
}

void UIForm::OnReset() {
    initCompleteAction = nullptr;
    Forward([](UIForm& child) { child.OnReset(); });
}

void UIForm::OnShowInit() {
    Forward([](UIForm& child) { child.OnShowInit(); });
}

void UIForm::OnShow(const ShowAction& shown, const Value&) {
    isAvailable = true;
    shown(*this);
    Forward([](UIForm& child) { child.OnShow({}, {}); });
}

void UIForm::OnHide(const Action<>& hidden, const Value&) {
    isAvailable = false;
    // If the count is 3 and an action below shows the form again, BeginShowing makes it 4. The
    // children then belong to the new showing and must not be hidden.
    const int thisShow = showCount;
    hidden();
    onHideCompleteAction.Run(UIFormName);
    if (showCount != thisShow) return;  // an action above has shown the form again
    Forward([](UIForm& child) { child.OnHide({}, {}); });
}

void UIForm::OnPause() {
    Forward([](UIForm& child) { child.OnPause(); });
}

void UIForm::OnResume() {
    Forward([](UIForm& child) { child.OnResume(); });
}

void UIForm::OnCover() {
    // A form that stays active under another one keeps its masks.
    if (!GetObject().IsActive()) showing.RestMasks(true);
    Forward([](UIForm& child) { child.OnCover(); });
}

void UIForm::OnReveal() {
    showing.RestMasks(false);
    Forward([](UIForm& child) { child.OnReveal(); });
}

void UIForm::OnClose() {
    Forward([](UIForm& child) { child.OnClose(); });
}

void UIForm::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    if (startInitProcess && CheckInitComplete()) {
        startInitProcess = false;
        // The flag and the action are cleared before the call, so the action runs once and may
        // start another init without having it wiped afterwards.
        std::exchange(initCompleteAction, nullptr)();
    }
    Forward([=](UIForm& child) { child.OnUpdate(elapseSeconds, realElapseSeconds); });
}

void UIForm::OnRelease() {
    initCompleteAction = nullptr;
    // Runs at most once, even if the form is released again.
    std::exchange(processFinishAction, nullptr)();
    Forward([](UIForm& child) { child.OnRelease(); });
}

void UIForm::OnDepthChanged(int uiGroupDepth, int depth) {
    depthInUIGroup = depth;
    // A nested form keeps the place that its layout gives it.
    if (group && GetObject().GetParent() == &group->GetObject()) GetObject().SetSiblingIndex(depth);
    Forward([=](UIForm& child) { child.OnDepthChanged(uiGroupDepth, depth); });
}

void UIForm::BeginShowing() {
    // Counted before the old showing ends, so an OnHide still under way can notice the change.
    ++showCount;
    showing.End();
    Forward([](UIForm& child) { child.BeginShowing(); });
}

void UIForm::EndShowing() {
    // An init that is still waiting is called off: its ready action is dropped without being run.
    initCompleteAction = nullptr;
    startInitProcess = false;
    showing.End();
    Forward([](UIForm& child) { child.EndShowing(); });
}
