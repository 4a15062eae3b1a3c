/*
 * Releases waiting props onto the edition's board, one for each tap, and leads to the main board
 * when none are left. The queue belongs to the event's manager; this component only keeps the
 * picture and the number last shown. OnInit must come before Refresh or a tap, as both reach the
 * event through the cached panel. OnRelease undoes it.
 */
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
    toMainBoard.Reset();
    Refresh();
}

void EditionPropGenerator::Refresh() {
    EditionManager& event = parentPanelCache->Event();
    // The picture is loaded only when the next prop differs from the one shown. With an empty
    // queue the last picture stays, behind a hidden button.
    if (const auto next = event.GetFirstNewProp(); next && *next != shownItem) {
        shownItem = *next;
        picture.Load(*image, shownItem);
    }
    restNumCache = event.GetNewPropNum();
    restNumText->SetText(std::to_string(restNumCache));

    bubbleButton->GetObject().SetActive(restNumCache > 0);
    if (toMainBoard.Refresh(*gotoBoardButton, parentPanelCache->Showing(), restNumCache > 0,
                            SwapSeconds()))
        parentPanelCache->TryPopPack();
}

Square* EditionPropGenerator::ChooseSquare(const MergeItemData& item) const {
    const MergeComponent& board = *GameManager::Merge;
    Square* near =
        SeeksItsChain(item) ? board.FindABetterPropGenerateSquare(nullptr, item.itemID) : nullptr;
    // Falls back to a random empty square when no place near its chain is found or wanted. A null
    // result means to the caller that the board is full.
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
    // The prop leaves the queue only once a square is found, so a tap on a full board costs
    // nothing. The item is a copy and stays usable after the removal.
    event.RemoveFirstNewProp();
    // Locked until the new prop has finished spawning, so that quick taps do not overlap.
    bubbleButton->interactable = false;
    const auto allowNext = [this] { bubbleButton->interactable = true; };
    const Ref<PropLogic> made =
        LiveBoard::Put(*item, {.square = square,
                               .position = here,
                               .movementState = PropMovementState::NewBouncing,
                               .onSpawnPropComplete = On(this, allowNext)});
    if (made) made->PrepareNotYetGetRewardListForBattleBoardRewardProp_121();
    // If nothing was made, or the prop is already there, the button is freed right here. Otherwise
    // the spawn callback frees it.
    if (!made || made->GetProp()) allowNext();
    // Fired after the removal, so the map entrance and the bar unit count the shorter queue.
    GameManager::Event->Fire(event.Traits().queueChanged);
}

void EditionPropGenerator::OnRelease() {
    bubbleButton->OnReset();
    gotoBoardButton->OnReset();
    picture.Release();
    // Forgotten together with the picture; otherwise the next Refresh would take the same prop as
    // already shown and load nothing.
    shownItem = {};
}
