/*
 * Ties the board of an edition to its prop generator and to the hints for an idle player. Opening
 * sets up the generator and listens for common events that refresh it, and closing releases it.
 * The hint manager works from the screen above it in the scene.
 */
#include "events/kit/edition/EditionBoardScreen.h"

#include "engine/scene/SceneObject.h"
#include "events/kit/edition/EditionPropGenerator.h"
#include "framework/events/EventComponent.h"
#include "framework/util/TypeNames.h"
#include "merge/board/MergeComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(EditionBoardScreen, EventBoardScreen, newPropGenerator)

std::string EditionBoardScreen::TutorialName() const {
    // The name comes from the type in the event's traits, so renaming that type changes it too.
    return GameUtility::GetTypeName(Event().Traits().tutorial);
}

void EditionBoardScreen::OnBoardOpened() {
    newPropGenerator->OnInit(*this);
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(Showing(), [this](const CommonEventArgs& event) { OnCommonEvent(event); }));
}

void EditionBoardScreen::OnCommonEvent(const CommonEventArgs& event) {
    // The first type differs by event, while the other two are the same for all editions.
    if (event.Type == Event().Traits().queueChanged ||
        event.Type == CommonEventType::EndlessTreasureStatusChange ||
        event.Type == CommonEventType::SmallBoardActivityNewPropGeneratorRefreshSignal)
        newPropGenerator->Refresh();
}

void EditionBoardScreen::OnTimeOver() {
    GameManager::UI->HideUIForm(this);
}

void EditionBoardScreen::OnBoardClosing() {
    if (Event().GetNewPropNum() == 0) Event().SetNeedToPopUp();
    newPropGenerator->OnRelease();
}

EditionBoardScreen& EditionWeakHintManager::Board() const {
    // The manager must stand beneath an EditionBoardScreen in the scene.
    return *GetObject().FindAbove<EditionBoardScreen>();
}

void EditionWeakHintManager::CheckWeakHint() {
    if (!Board().IsLive() || HasMergeHint()) return;
    const MergeComponent& board = *GameManager::Merge;
    // The order is the priority, and a hint shown here ends the check.
    if (ShowFirst({{board.GetFirstNotYetGetRewardMaxLevelProp(false), NeedsRoom},
                   board.GetFirstActivityBoardBubble(false),
                   board.GetFirstLevelMaxCollectableProp(false)}))
        return;
    const EditionPropGenerator& generator = *Board().newPropGenerator;
    // The generator's button comes last, and only while it still has props to give.
    if (generator.RestNumCache() > 0) ShowFirst({&generator.bubbleButton->GetTransform()}, false);
}
