/*
 * Swaps in the view of the area the model is operating on, and takes the player through the
 * purchase of a step as a chain of callbacks. A part of the chain either calls the next at once or
 * hands it to a menu, a story or an animation by way of Then(). OnDressUpClicked() sets
 * stepDataCache, and the parts up to TellBubbles() read it without a null check, so the chain has
 * to start there.
 */
#include "story/dressup/MurmelDressUpPanel.h"

#include "framework/events/GameEvents.h"
#include "player/PlayerDataComponent.h"
#include "story/chat/MurmelStoryPanel.h"
#include "story/dressup/DressUpPopupScreens.h"
#include "story/dressup/DressUpScreens.h"
#include "story/dressup/MurmelDressUpModel.h"
#include "story/dressup/MurmelMainPanel.h"
#include "story/dressup/UIDressUpArea.h"
#include "ui/GameUIComponent.h"

FIELDS_OF_AFTER(MurmelDressUpPanel, UIForm, decorationAreaRoot)

namespace {
MurmelDressUpModel& Model() {
    return MurmelDressUpModel::Instance();
}

void HideAppeal() {
    if (GameManager::UI->IsShown<MurmelDressUpAppealMenu>())
        GameManager::UI->HideUIForm<MurmelDressUpAppealMenu>();
}
}  // namespace

// ---- The chapter's view

void MurmelDressUpPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    GameManager::Event->Subscribe<ChangeMurmelAreaEventArgs>(
        On(Showing(), [this] { ChangeDressUpArea(); }));
    ChangeDressUpArea();
    UIForm::OnInit(group, ready, userData);
}

// The old view stays until the new one is there. One that was still loading is given up.
void MurmelDressUpPanel::ChangeDressUpArea() {
    // Closes the gate behind CheckInitComplete() again for the new load; done() below opens it
    // whether or not the view holds an area.
    comingArea.Release();
    loads.Reset();
    const int areaID = Model().GetDressUpOperatingAreaID();
    const auto arrived = [this, areaID, done = loads.Add()](AssetRequest) {
        shownArea.Release();
        // Leaves comingArea empty, so that the Release() at the next change does not hit the view
        // that is now shown.
        shownArea = std::exchange(comingArea, {});
        const auto bought = Model().BoughtSteps(areaID);
        // The figure wears the last step bought: with steps of animID 2 and 3 bought it takes pose
        // 3, with none bought pose 1.
        if (GetArea()) GetArea()->Pose(bought.empty() ? 1 : bought.back()->animID);
        done();
    };
    comingArea = Assets::Instantiate(MurmelDressUpModel::GetAreaNameById(areaID),
                                     decorationAreaRoot.Get(), On(Showing(), arrived));
}

UIDressUpArea* MurmelDressUpPanel::GetArea() const {
    const SceneObject* view = shownArea.GetObject();
    return view ? view->Find<UIDressUpArea>() : nullptr;
}

void MurmelDressUpPanel::OnRelease() {
    // When the panel goes during the animation, TellBubbles() no longer runs to drop the mask.
    animMask.Drop();
    comingArea.Release();
    shownArea.Release();
    UIForm::OnRelease();
}

// ---- A purchase

Action<> MurmelDressUpPanel::Then(void (MurmelDressUpPanel::*part)()) {
    return On(Showing(), [this, part] { (this->*part)(); });
}

void MurmelDressUpPanel::OnDressUpClicked() {
    stepDataCache = Model().GetNextDressUpStepDataInRecentArea();
    if (!stepDataCache) return;
    DressUpScreens::ShowButtons(false);
    GameManager::UI->ShowUIFormWithGlobalMask<MurmelDressUpConfirmMenu>(
        On(Showing(),
           [this](MurmelDressUpConfirmMenu& menu) {
               menu.onConfirm = Then(&MurmelDressUpPanel::OnConfirmMenuConfirmed);
           }),
        [] { DressUpScreens::ShowButtons(true); }, stepDataCache);
}

void MurmelDressUpPanel::OnConfirmMenuConfirmed() {
    // Checked before any story is told, so that the player does not sit through it for a step that
    // is too dear. Buy() still has the last word.
    if (GameManager::PlayerData->GetMurmelCoin() < stepDataCache->tokenCost)
        return DressUpScreens::ShowButtons(true);
    // Goes on by the menu's beforeHideAction or by the second callback, so the purchase does not
    // hang on the menu.
    const Action<> goOn = Then(&MurmelDressUpPanel::CheckStoryStepDialogue);
    if (stepDataCache->appealEffect < 1) return goOn();
    GameManager::UI->ShowUIFormWithGlobalMask<MurmelDressUpAppealMenu>(
        Always([goOn](MurmelDressUpAppealMenu& menu) { menu.beforeHideAction = goOn; }), goOn,
        stepDataCache->animID);
}

void MurmelDressUpPanel::CheckStoryStepDialogue() {
    if (stepDataCache->storyStepDialogueID < 1) return ConsumeCoinAndDressUp();
    MurmelStoryPanel::Tell({stepDataCache->storyStepDialogueID},
                           Then(&MurmelDressUpPanel::ConsumeCoinAndDressUp), [] { HideAppeal(); });
}

void MurmelDressUpPanel::ConsumeCoinAndDressUp() {
    // Without a dialogue nothing has closed the appeal menu up to here; after one this may find it
    // gone already.
    HideAppeal();
    if (!Model().Buy(*stepDataCache)) return DressUpScreens::ShowButtons(true);
    // The step is paid by now, so a missing view skips the animation and not the rest.
    if (!GetArea()) return TellBubbles();
    animMask.Raise(GlobalMaskReason::DressUpAnim);
    GetArea()->DressUp(*stepDataCache, Then(&MurmelDressUpPanel::TellBubbles));
}

void MurmelDressUpPanel::TellBubbles() {
    animMask.Drop();
    const int story = stepDataCache->dressUpStepDialogueID;
    if (story < 1 || !GameManager::UI->IsShown<MurmelMainPanel>()) return CheckChapter();
    GameManager::UI->GetUIForm<MurmelMainPanel>()->chattingBubbleManager->PlayStoryID(
        story, Then(&MurmelDressUpPanel::CheckChapter));
}

void MurmelDressUpPanel::CheckChapter() {
    // The buttons come back whether or not the chapter was paid; the data moves to the next area
    // before the closing menu shows.
    Model().CheckDressUpChapterFinish(On(Showing(), [](bool wasPaid) {
        DressUpScreens::ShowButtons(true);
        if (!wasPaid) return;
        Model().AdvanceDataToNextArea();
        GameManager::UI->ShowUIFormWithGlobalMask<MurmelDressUpCompleteMenu>();
    }));
}
