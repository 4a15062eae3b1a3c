#include "events/kit/edition/EditionPropGenerator.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/board/LiveBoard.h"
#include "events/kit/edition/EditionBoardScreen.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "merge/props/PropLogic.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(EditionPropGenerator, image, bubbleButton, gotoBoardButton, restNumText)

void EditionPropGenerator::OnInit(EditionBoardScreen& parentPanel) {
    parentPanelCache = &parentPanel;
    bubbleButton->OnInit(On(this, &EditionPropGenerator::OnBubbleButtonClicked));
    bubbleButton->interactable = true;
    gotoBoardButton->OnInit(On(&parentPanel, &EventBoardScreen::OnGotoMainBoardButtonClicked));
    restNumCache = 0;
    Refresh();
}

void EditionPropGenerator::Refresh() {
    EditionManager& event = parentPanelCache->Event();
    if (const auto next = event.GetFirstNewProp(); next && *next != shownItem) {
        shownItem = *next;
        picture.Load(*image, shownItem);
    }
    const bool hadProps = restNumCache > 0;
    restNumCache = event.GetNewPropNum();
    restNumText->SetText(std::to_string(restNumCache));

    const bool hasProps = restNumCache > 0;
    bubbleButton->GetObject().SetActive(hasProps);
    gotoBoardButton->GetObject().SetActive(!hasProps && !hadProps);
    if (hasProps || !hadProps) return;
    parentPanelCache->TryPopPack();
    parentPanelCache->After(SwapSeconds(), On(this, &EditionPropGenerator::ShowGotoBoardButton));
}

void EditionPropGenerator::ShowGotoBoardButton() {
    if (restNumCache > 0) return;
    gotoBoardButton->GetObject().SetActive(true);
    gotoBoardButton->GetTransform().SetScale(0);
    Motion::Scale(*gotoBoardButton, 1, 0.8f).Ease(Ease::OutBack);
}

Square* EditionPropGenerator::ChooseSquare(const MergeItemData& item) const {
    const MergeComponent& board = *GameManager::Merge;
    Square* near =
        SeeksItsChain(item) ? board.FindABetterPropGenerateSquare(nullptr, item.itemID) : nullptr;
    return near ? near : board.GetRandomEmptySquare();
}

void EditionPropGenerator::OnBubbleButtonClicked() {
    EditionManager& event = parentPanelCache->Event();
    const auto item = event.GetFirstNewProp();
    if (!item || !parentPanelCache->IsLive()) return;
    const Vector2 here = GetTransform().GetPosition();
    Square* square = ChooseSquare(*item);
    if (!square) return UIExtension::ShowWeakHint("Merge.BoardFull", here + Vector2(0, 0.1f));

    SoundExtension::PlayAudio("SFX_ClickGenerator");
    event.RemoveFirstNewProp();
    bubbleButton->interactable = false;
    const auto allowNext = [this] { bubbleButton->interactable = true; };
    const Ref<PropLogic> made =
        LiveBoard::Put(*item, {.square = square,
                               .position = here,
                               .movementState = PropMovementState::NewBouncing,
                               .onSpawnPropComplete = On(this, allowNext)});
    if (made) made->PrepareNotYetGetRewardListForBattleBoardRewardProp_121();
    if (!made || made->GetProp()) allowNext();
    GameManager::Event->Fire(event.Traits().queueChanged);
}

void EditionPropGenerator::OnRelease() {
    bubbleButton->OnReset();
    gotoBoardButton->OnReset();
    gotoBoardButton->GetTransform().SetScale(1);
    picture.Release();
    shownItem = {};
}
