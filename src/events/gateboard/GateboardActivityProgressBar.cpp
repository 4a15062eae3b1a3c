/*
 * Shows the climb through the chain and starts the gate's opening when the stage's target is
 * reached. Refresh sizes the content for the stage, blocks input if it is animated and leaves the
 * rest to the base class; OnRefreshed then lifts the block, places the key and, after an
 * animation, looks for a new level. A new level with an open gate leads to the opening menu, and
 * onGateOpened follows once that menu has hidden.
 */
#include "events/gateboard/GateboardActivityProgressBar.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"
#include "events/gateboard/GateboardOpenGateMenu.h"
#include "events/kit/board/LiveBoard.h"
#include "merge/props/PropLogic.h"
#include "merge/props/views/special/GateProp.h"
#include "ui/GameUIComponent.h"

FIELDS_OF_AFTER(GateboardActivityProgressBar, ChainProgressBar, keyBubbleGO)

namespace {
using Bar = GateboardActivityProgressBar;

// The view reaches only a little beyond the stage's last level.
float ContentWidth(int stageID) {
    if (stageID == 1) return 1239;
    return stageID == 2 ? 1494 : 1630;
}

void ShowGateOpenEffect() {
    const PropLogic* gate = GameManager::Merge->FindGatePropOnBoard();
    if (auto* view = gate ? dynamic_cast<GateProp*>(gate->GetProp()) : nullptr)
        view->RefreshGateOpenEffect();
}
}  // namespace

std::span<const float> Bar::SliderValues() const {
    // One fill value for each of the 14 levels, unevenly spaced. The array is static because the
    // returned span only points at it.
    static constexpr float Values[] = {0,      0.013f, 0.101f, 0.183f, 0.27f,  0.35f,  0.41f,
                                       0.511f, 0.584f, 0.667f, 0.75f,  0.831f, 0.921f, 1};
    return Values;
}

float Bar::ScrollPosition(int highestIndex) const {
    if (highestIndex < 3) return 0;
    return highestIndex < 8 ? 0.8f : 1;
}

// The target itself is not locked: in stage 1 index 8 is open and index 9 is the first locked one.
bool Bar::IsLocked(int index) const {
    return index > Event().GetRecentStageTargetPropLevel();
}

void Bar::Refresh(bool withAnim) {
    scrollRect->content->SetWidth(ContentWidth(Event().StageID()));
    if (withAnim) newPropMask.Raise(GlobalMaskReason::GateboardShowNewPropAnim);
    ChainProgressBar::Refresh(withAnim);
}

void Bar::OnRefreshed(bool wasAnimated) {
    newPropMask.Drop();
    // The key pops in only after a plain refresh; after an animated one it is just moved.
    RefreshKeyBubblePosition(!wasAnimated);
    if (wasAnimated) CheckIfNeedToShowNewProp();
}

void Bar::RefreshKeyBubblePosition(bool playAnim) {
    const int target = Event().GetRecentStageTargetPropLevel();
    // The size check hides the key in the last stage, whose target of 20 has no node, and keeps
    // the index below within bounds.
    const bool isAhead = target < std::ssize(GetNodes()) && !Event().RecentStageGateUnlocked();
    keyBubbleGO->GetObject().SetActive(isAhead);
    if (!isAhead) return;
    keyBubbleGO->GetObject().SetParent(&GetNodes()[target]->GetObject());
    keyBubbleGO->SetLocalPosition({});
    if (!playAnim) return;
    // A scaling still running from an earlier refresh would work against the new one.
    Motion::Kill(*keyBubbleGO);
    keyBubbleGO->SetScale(0);
    Motion::Scale(*keyBubbleGO, 1, 0.5f).Ease(Ease::OutBack);
}

void Bar::CheckIfNeedToShowNewProp() {
    // The level is taken first, so it counts as shown even while the gate is shut. A later call
    // finds nothing new and cannot open the menu twice for one level.
    if (Event().TakeNewHighestLevel() > 0 && Event().RecentStageGateUnlocked()) ShowOpenGateMenu();
}

// A scene that cannot be shown still leaves the gate open.
void Bar::ShowOpenGateMenu() {
    const auto play = [this](GateboardOpenGateMenu& menu) {
        const PropLogic* gate = GameManager::Merge->FindGatePropOnBoard();
        // The index is valid because the gate is open: the target is then below a highest level of
        // at most 14.
        const auto& keyNode = GetNodes()[Event().GetRecentStageTargetPropLevel()];
        menu.StartAnim([] { ShowGateOpenEffect(); }, keyNode->GetTransform().GetPosition(),
                       gate ? LiveBoard::PositionOf(*gate) : Vector2());
        menu.onHideCompleteAction.Append(onGateOpened);
    };
    GameManager::UI->ShowUIFormWithGlobalMask<GateboardOpenGateMenu>(On(this, play),
                                                                     [] { ShowGateOpenEffect(); });
}

void Bar::OnRelease() {
    // If the bar goes away during an animation, OnRefreshed may not come, and the mask would stay
    // up.
    newPropMask.Drop();
    ChainProgressBar::OnRelease();
}
