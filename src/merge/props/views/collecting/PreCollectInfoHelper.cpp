/*
 * Keeps a single info card in step with the selected prop of the pre-collect series. Selection
 * events lead to Refresh, which hides the card or calls Show; Show fills a loaded card at once, or
 * starts loading one that OnLoaded fills later. A prop that is dragged or moving sets
 * pendingAfterLand, and OnUpdate calls Refresh once it has come to rest. boundInput remembers
 * which board the card was made for, so that it is dropped when another board takes over.
 */
#include "merge/props/views/collecting/PreCollectInfoHelper.h"

#include "engine/frame/Input.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/ChessBoard.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/views/collecting/CollectableProp.h"
#include "merge/ui/routes/collectables/ActivityMergeRouteMenu.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergeLevelGoodsCollect.h"
#include "ui/GameUIComponent.h"
#include "ui/widgets/items/PropRouteArguments.h"
#include "ui/widgets/prompts/InfoPromptBox.h"

namespace {
constexpr const char* PromptBoxAssetName = "PromptBox_Info";

bool IsOnItsWay(const PropLogic& prop) {
    return prop.GetMovementState() == PropMovementState::Draging ||
           prop.GetMovementState() == PropMovementState::Moveing;
}

SceneObject& LayerOf(const PropsManager& input) {
    // The card becomes a sibling of the selection box when there is one, else of the input's own
    // object. Without a parent to share, it goes beneath the input.
    const SceneObject& beside =
        input.selectedBox ? input.selectedBox->GetObject() : input.GetObject();
    return beside.GetParent() ? *beside.GetParent() : input.GetObject();
}
}  // namespace

PropLogic* PreCollectInfoHelper::SelectedProp() {
    const PropsManager* input = PropsManager::Instance.Get();
    PropLogic* prop = input ? input->GetSelectedProp() : nullptr;
    return CollectableProp::IsPreCollectSeries(prop) ? prop : nullptr;
}

const LevelGoodsCollectData* PreCollectInfoHelper::ContentsOf(const PropLogic& prop) {
    const auto* table = TableOf<DTMergeLevelGoodsCollect>();
    const LevelGoodsCollectData* row = table ? table->GetDataRow(prop.propId) : nullptr;
    // A row with an amount of 0 counts as no contents. Fill uses the result without a check, so
    // whoever calls it must have asked here first.
    return row && row->amount >= 1 ? row : nullptr;
}

// ---- With the board

void PreCollectInfoHelper::OnPropsManagerInit() {
    GameManager::Event->Subscribe<SelectedPropChangeEventArgs>(
        On(this, &PreCollectInfoHelper::Refresh));
    GameManager::Event->Subscribe<DragStartEventArgs>(On(this, &PreCollectInfoHelper::OnDragStart));
    // A card made for an earlier board has to go before Refresh, or Show would find it and use it
    // again.
    if (boundInput.Get() != PropsManager::Instance.Get()) Release();
    Refresh();
}

void PreCollectInfoHelper::OnPropsManagerReset(const PropsManager& input) {
    if (boundInput == &input) {
        Release();
    } else {
        Hide();
    }
    pendingAfterLand = false;
    const PropsManager* live = PropsManager::Instance.Get();
    // The next board may already be running when the old one is reset. The subscriptions then
    // serve that board and must stay.
    if (live && live != &input && live->IsInitialized()) return;
    GameManager::Event->Unsubscribe<SelectedPropChangeEventArgs>(
        On(this, &PreCollectInfoHelper::Refresh));
    GameManager::Event->Unsubscribe<DragStartEventArgs>(
        On(this, &PreCollectInfoHelper::OnDragStart));
}

void PreCollectInfoHelper::OnDragStart() {
    if (!SelectedProp()) return;
    Hide();
    // The drag has hidden the card, and OnUpdate brings it back after the landing even if the
    // selection doesn't change.
    pendingAfterLand = true;
}

void PreCollectInfoHelper::OnUpdate() {
    if (!pendingAfterLand) return;
    const PropsManager* input = PropsManager::Instance.Get();
    const PropLogic* prop = input ? input->GetSelectedProp() : nullptr;
    if (prop && IsOnItsWay(*prop)) return;
    // Cleared before Refresh, which sets it again if needed. If the selection is gone by now, the
    // wait simply ends.
    pendingAfterLand = false;
    if (prop) Refresh();
}

void PreCollectInfoHelper::Refresh() {
    PropLogic* prop = SelectedProp();
    pendingAfterLand = prop && !prop->isLocked && IsOnItsWay(*prop);
    if (!prop) {
        // The tap that ends the selection may be one on the card's own button.
        if (!box || !box->IsPointerOverInfoButton(Input::PointerPosition())) Hide();
    } else if (prop->isLocked || pendingAfterLand || !ContentsOf(*prop)) {
        Hide();
    } else {
        // Stored before Show, since OnLoaded compares it with the selection when loading ends. It
        // outlives Hide, so the info button still knows its prop after the selection has ended.
        propId = prop->propId;
        Show(*prop);
    }
}

// ---- The card

void PreCollectInfoHelper::Show(PropLogic& prop) {
    PropsManager& input = *PropsManager::Instance;
    if (box) {
        box->GetObject().SetParent(&LayerOf(input), Keep::LocalPlace);
        return Fill(prop);
    }
    // One request at a time. If the selection goes from A to B during loading, propId is already
    // B's, and OnLoaded fills the card for B.
    if (boxHandle.IsValid() && !boxHandle.IsDone()) return;
    boundInput = &input;
    boxHandle = Assets::Instantiate(PromptBoxAssetName, &LayerOf(input),
                                    On(this, &PreCollectInfoHelper::OnLoaded));
}

void PreCollectInfoHelper::OnLoaded() {
    SceneObject* made = boxHandle.GetObject();
    if (!made) {
        Log::Error("PreCollectInfoHelper load {0} failed: {1}", PromptBoxAssetName,
                   boxHandle.GetError());
        return Release();
    }
    // The board may have changed during loading; a card in the old one's layer is of no use.
    if (boundInput.Get() != PropsManager::Instance.Get()) return Release();
    box = made->Find<InfoPromptBox>();
    if (!box) return Release();
    box->HidePromptBox();
    box->IsPointerOverOwner = [this](Vector2 point) { return IsPointerOverDisplayedProp(point); };
    PropLogic* prop = SelectedProp();
    // The selection may have ended or changed since the request, so the conditions are checked
    // again. Otherwise the card stays hidden until the next Refresh.
    if (prop && prop->propId == propId && !prop->isLocked && ContentsOf(*prop)) Fill(*prop);
}

void PreCollectInfoHelper::Fill(PropLogic& prop) {
    // Already showing this prop. Hide clears displayedProp, so a card that was hidden is filled
    // and placed anew.
    if (displayedProp == &prop) return;
    const LevelGoodsCollectData& contents = *ContentsOf(prop);
    box->ApplyCollectData(contents.itemId, contents.amount);
    box->BindInfoButton(On(this, &PreCollectInfoHelper::OnInfoButtonClicked));
    const Component& place =
        prop.GetSquare() ? static_cast<const Component&>(*prop.GetSquare()) : *prop.GetProp();
    box->ShowPromptBox(place.GetTransform().GetPosition());
    displayedProp = &prop;
}

void PreCollectInfoHelper::Hide() {
    displayedProp = nullptr;
    if (box) box->HidePromptBox();
}

void PreCollectInfoHelper::Release() {
    displayedProp = nullptr;
    boundInput = nullptr;
    if (box) box->OnRelease();
    box = nullptr;
    // The member is emptied before the request is released, so Show finds no valid handle and can
    // start a new load.
    std::exchange(boxHandle, {}).Release();
}

void PreCollectInfoHelper::OnInfoButtonClicked() const {
    const PropsManager* input = PropsManager::Instance.Get();
    const PropLogic* selected = input ? input->GetSelectedProp() : nullptr;
    // The remembered id comes first because the tap on the button may have ended the selection. 0
    // stands for no prop.
    const int shown = propId >= 1 ? propId : selected ? selected->propId : 0;
    if (shown < 1) return;
    GameManager::UI->ShowUIFormWithGlobalMask<ActivityMergeRouteMenu>(
        {}, {}, PropRouteArguments{shown, false});
}

bool PreCollectInfoHelper::IsPointerOverDisplayedProp(Vector2 screenPoint) const {
    if (!displayedProp || !boundInput || boundInput.Get() != PropsManager::Instance.Get())
        return false;
    const Square* square = boundInput->GetHitSquare(screenPoint);
    return square && square->GetFilledProp() == displayedProp.Get();
}
