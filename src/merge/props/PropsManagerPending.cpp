// Plain answers, as if no prop did anything.
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/ChessBoard.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"

void PropsManager::WhenCreated() {}
void PropsManager::EachFrame() {}
// Null means no square under the finger, a result callers must expect in any case.
Square* PropsManager::GetHitSquare() const {
    return nullptr;
}
Square* PropsManager::GetHitSquare(Vector2 screenPosition) const {
    return nullptr;
}
bool PropsManager::SquareIsGood(const Square& square) const {
    return false;
}
void PropsManager::SetHoveredStorageButton(StorageButtonDropReceiver* button) {}
void PropsManager::SetPropToFrontLayer(Prop& prop) {}
void PropsManager::SetPropToNormalLayer(Prop& prop) {}
void PropsManager::ReplaceProp(int propId, PropLogic& replaced, Square& square) {}
void PropsManager::CheckSelectedPropSE() {}
void PropsManager::StopSelectedPropSE() {}
// Both overloads refuse, so asking by prop or by id gives the same answer.
bool PropsManager::CanSell(const PropLogic& prop) const {
    return false;
}
bool PropsManager::CanSell(int propID) const {
    return false;
}
int PropsManager::SellProp(PropLogic& prop) {
    return 0;
}
bool PropsManager::CancelSellProp(PropLogic& prop, Square& lastSquare) {
    return false;
}
void PropsManager::InitLockLevelMark() {}
void PropsManager::SortAllLockLevelMark() {}

Ref<PropsManager> PropsManager::Instance;

FIELDS_OF(PropsManager, selectedBox, normalPropRoot, frontLayerPropRoot, effectRoot,
          isMainBoardPropsManager, mergeType, reverseY)

void PropsManager::OnInit() {
    Instance = this;
    isInitialized = true;
}
void PropsManager::OnReset() {
    // Lowers the flag only; Instance and the selection keep their values.
    isInitialized = false;
}
void PropsManager::SetSelectedProp(PropLogic* prop) {
    // Must come before the new selection is stored. Selecting A, then B leaves A as the last one;
    // tapping B again makes both B, which is how a repeated tap is recognised. Null deselects.
    lastSelectedProp = selectedProp;
    selectedProp = prop;
}

void PropsManager::ResetProp(PropLogic& prop, bool sendPropEvent) {
    // Runs through all four without stopping at a match, since one prop can be selected and
    // grabbed at once.
    for (auto* held : {&selectedProp, &lastSelectedProp, &curGrabProp, &curHoverProp})
        if (*held == &prop) *held = nullptr;
    prop.Reset();
    // Without an event component the prop is still reset and only the message is left out. propId
    // is read after Reset, which must therefore keep it.
    if (sendPropEvent && GameManager::Event)
        GameManager::Event->FireNow(PropChangeEventArgs{PropChangeType::Release, prop.propId, {}});
}
void PropsManager::ReleaseProp(PropLogic& prop, bool sendPropEvent) {
    // The release event goes out before the prop itself is released, so listeners run first.
    ResetProp(prop, sendPropEvent);
    prop.Release();
}
