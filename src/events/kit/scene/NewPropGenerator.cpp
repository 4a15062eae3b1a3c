/*
 * Shows the event's queue and item stock, and turns taps into props on the board. A drop passes
 * the checks, leaves the queue or stock, goes through Launch and ends in OnLaunched, which
 * refreshes the view. The flag isGenerating spans the time from Launch until the prop has appeared
 * and blocks a second drop. While incoming is above zero, Refresh does nothing, so that the count
 * shown for props in flight is not overwritten.
 */
#include "events/kit/scene/NewPropGenerator.h"

#include <algorithm>
#include <utility>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/board/DropQueue.h"
#include "events/kit/board/LiveBoard.h"
#include "events/kit/scene/EventMainBoard.h"
#include "framework/core/GameManager.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/CommonEventType.h"
#include "framework/sound/SoundExtension.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropMovementState.h"
#include "merge/props/PropsManager.h"
#include "services/language/LocalizedText.h"
#include "ui/UIExtension.h"

// itemButton and itemNumText come as a pair: Refresh tests the button alone before it writes the
// text.
FIELDS_OF(NewPropGenerator, image, bubbleButton, gotoBoardButton, restNumText, receiver,
          itemButton | MayBeMissing, itemNumText | MayBeMissing)

namespace {
constexpr float GotoDelay = 0.65f;
}

void NewPropGenerator::OnInit() {
    isGenerating = false;
    // Must be zero before the Refresh at the end, which otherwise returns without showing
    // anything.
    incoming = 0;
    toMainBoard.Reset();
    shownItem.reset();
    bubbleButton->OnInit(On(Showing(), [this] { TryGenerateFromBubble(); }));
    if (itemButton) itemButton->OnInit(On(Showing(), [this] { TryGenerateFromItem(); }));
    gotoBoardButton->OnInit(On(Showing(), [this] { Board().OnGotoMainBoardButtonClicked(); }));
    receiver->receiverType = Event().Traits().receiver;
    receiver->RegisterOnFlyEndCallback(On(Showing(), [this] { Refresh(false); }));
    Refresh(true);
}

void NewPropGenerator::OnRelease() {
    picture.Release();
    for (const auto& button : {bubbleButton, gotoBoardButton, itemButton})
        if (button) button->OnReset();
}

void NewPropGenerator::OnCommonEvent(const CommonEventArgs& event) {
    // These signals refresh with true, so they never bring up the pack; a drop or an arriving
    // flight refreshes with false and can.
    if (event.Type == Event().Traits().events.stockChanged ||
        event.Type == CommonEventType::EndlessTreasureStatusChange ||
        event.Type == CommonEventType::SmallBoardActivityNewPropGeneratorRefreshSignal)
        Refresh(true);
}

// ---- What it shows

void NewPropGenerator::Refresh(bool doNotPopupPack) {
    if (incoming > 0) return;
    // Sorted before NextDrop is asked, so the picture shows the first entry of the sorted queue.
    Event().SortQueue();
    ShowQueue(Event().NextDrop(), Event().GetNewPropNum());
    // The button stays enabled during a drop, although TryGenerateFromBubble refuses the tap then.
    // The end of a drop only clears isGenerating and calls no Refresh, so a button disabled here
    // would remain so.
    bubbleButton->interactable = isGenerating || CanGenerate();

    const int stock = Event().StockCount();
    if (itemButton) {
        itemButton->GetObject().SetActive(stock > 0);
        itemNumText->SetText(std::to_string(stock));
    }
    gotoBoardButton->GetObject().FindBeneath<LocalizedText>(true)->SetTerm(
        Event().AwaitsSettlement() ? "EventBoard.Leave" : "EventBoard.Earn");
    // Called whatever doNotPopupPack says, since the button has to follow the stock in both cases;
    // the flag decides about the pack alone.
    const bool hasJustRunOut =
        toMainBoard.Refresh(*gotoBoardButton, Showing(), stock > 0, GotoDelay);
    if (hasJustRunOut && !doNotPopupPack) Board().PackPopup();
}

void NewPropGenerator::ShowQueue(const std::optional<MergeItemData>& next, int count) {
    bubbleButton->GetObject().SetActive(count > 0);
    restNumText->SetText(std::to_string(count));
    // The same item again needs no new load. With an empty queue the last picture stays loaded
    // behind the hidden button.
    if (!next || next == shownItem) return;
    picture.Load(*image, *next, {}, false);
    // The old picture stays until the new one is there.
    if (std::exchange(shownItem, next)) image->SetEnabled(true);
}

void NewPropGenerator::ShowIncomingProp(const MergeItemData& item) {
    // With 3 in the queue the first flying prop shows 4 and the second 5, as the queue itself does
    // not grow until they are in.
    ShowQueue(item, Event().GetNewPropNum() + ++incoming);
    if (!itemButton) gotoBoardButton->GetObject().SetActive(false);
    receiver->ExternalPlayPunchAnim();
}

void NewPropGenerator::EndIncoming() {
    // Zeroed first, or Refresh would still hold back and the true count would not appear.
    incoming = 0;
    Refresh(true);
}

// ---- Dropping

bool NewPropGenerator::HasRoom() const {
    // A refusal shows the hint at once, so callers ask this last, when a full board is the one
    // thing left that can stop the drop.
    if (GameManager::Merge->GetRandomEmptySquare()) return true;
    UIExtension::ShowWeakHint("Merge.BoardFull", GetTransform().GetPosition() + Vector2(0, 0.1f));
    return false;
}

MergeComponent::NewProp NewPropGenerator::Launch(int propID, const DelayButton& from) {
    SoundExtension::PlayAudio("SFX_ClickGenerator");
    // Set before the prop is made. The spawn callback below clears it, or OnLaunched when no prop
    // came, so a call of Launch must be followed by OnLaunched.
    isGenerating = true;
    MergeComponent::NewProp prop;
    // An id of zero or less is passed on as 0 and gets no square of its own choosing, just a
    // random empty one.
    prop.propId = std::max(propID, 0);
    if (propID > 0)
        prop.square = GameManager::Merge->FindABetterPropGenerateSquare(nullptr, propID);
    // Also the fallback when no better square was found; HasRoom has made sure beforehand that an
    // empty one exists.
    if (!prop.square) prop.square = GameManager::Merge->GetRandomEmptySquare();
    prop.position = from.GetTransform().GetPosition();
    prop.movementState = PropMovementState::NewBouncing;
    prop.onSpawnPropComplete = On(Showing(), [this] { isGenerating = false; });
    return prop;
}

void NewPropGenerator::OnLaunched(const Ref<PropLogic>& prop) {
    if (!prop) isGenerating = false;  // the table no longer has it
    LiveBoard::Changed();
    Refresh(false);
}

bool NewPropGenerator::TryGenerateFromBubble() {
    if (!CanGenerate() || Event().GetNewPropNum() < 1 || !HasRoom()) return false;
    // Takes the entry out of the queue, so it comes after the checks: a refused tap costs nothing.
    const DropQueue::Entry entry = Event().PopFirstActivityBoardProp();
    const MergeComponent::NewProp launch = Launch(entry.propID, *bubbleButton);
    Ref<PropLogic> prop;
    if (entry.propID != DropQueue::Bubble) {
        prop = GameManager::Merge->GenerateProp(launch);
        // Rewards that came with the entry are handed to the prop; without them it prepares its
        // own list. A bubble entry that carries nothing makes no prop, and OnLaunched then frees
        // the button.
        if (prop) prop->notYetGetRewardList = entry.carried;
        if (prop && entry.carried.empty())
            prop->PrepareNotYetGetRewardListForBattleBoardRewardProp_121();
    } else if (!entry.carried.empty()) {
        prop = GameManager::Merge->GenerateSmallBoardBubbleProp(launch, entry.carried.front());
    }
    OnLaunched(prop);
    return static_cast<bool>(prop);
}

bool NewPropGenerator::TryGenerateFromItem() {
    if (!CanGenerate() || Event().GetItemNum() < 1 || !HasRoom()) return false;
    const Ref<PropLogic> prop =
        GameManager::Merge->GenerateProp(Launch(Staged().UseItem(), *itemButton));
    OnLaunched(prop);
    return static_cast<bool>(prop);
}
