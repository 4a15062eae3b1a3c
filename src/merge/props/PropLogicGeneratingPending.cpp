// Plain answers, as if no prop did anything.
#include "merge/props/PropLogic.h"

// Answers the calls for tools, dragging, clicking and generating without changing a prop: tests
// say false, lists are empty, numbers are 0 and the rest return at once. In a drop, UseOrMerge
// reads false as not handled and moves on to the next use, so none of the tools here ends one.
bool PropLogic::TryAddGeneratorTimes(PropLogic& tool) {
    return false;
}
bool PropLogic::TryMergeScissorProp(PropLogic& tool) {
    return false;
}
bool PropLogic::TryUseScissorProp(PropLogic& tool) {
    return false;
}
void PropLogic::ConsumeScissorTimes() {}
bool PropLogic::TryUseWildCard(PropLogic& tool) {
    return false;
}
bool PropLogic::TryUseRestorationPotion(PropLogic& tool) {
    return false;
}
bool PropLogic::TryUseDuplicateCameraProp(PropLogic& tool) {
    return false;
}
bool PropLogic::TryUseSingleAcceleratorProp(PropLogic& tool) {
    return false;
}
// A drop passes true for actualInput.
bool PropLogic::TryOpenChestWithKey(PropLogic& key, bool actualInput) {
    return false;
}
bool PropLogic::TryUseConverter(PropLogic& convertable) {
    return false;
}
bool PropLogic::TryActivateDog(PropLogic& key, bool actualInput) {
    return false;
}
bool PropLogic::ApplyAddTimesFromOffBoard(int toolPropId) {
    return false;
}
bool PropLogic::ApplySingleAcceleratorFromOffBoard(int toolPropId) {
    return false;
}
bool PropLogic::ApplyHourglassFromOffBoard(int toolPropId) {
    return false;
}
void PropLogic::MagicWandAddExtraManualCapacity(int amount) {}
void PropLogic::ShowTimeAcceleratedAnim(float delay, bool skipJumpAnim) {}
bool PropLogic::OnAddTimesPropDragStart(int series, int toolPropId) {
    return false;
}
void PropLogic::OnAddTimesPropDragEnd() {}
bool PropLogic::OnScissorPropDragStart(PropLogic& dragged) {
    return false;
}
void PropLogic::OnScissorPropDragEnd() {}
bool PropLogic::OnWildCardPropDragStart(PropLogic& dragged) {
    return false;
}
void PropLogic::OnWildCardPropDragEnd() {}
bool PropLogic::OnRestorationPotionPropDragStart(PropLogic& dragged) {
    return false;
}
void PropLogic::OnRestorationPotionPropDragEnd() {}
bool PropLogic::OnDuplicateCameraPropDragStart(PropLogic& dragged, int cameraLevel) {
    return false;
}
void PropLogic::OnDuplicateCameraPropDragEnd() {}
bool PropLogic::OnSingleAcceleratorDragStart() {
    return false;
}
void PropLogic::OnSelected() {}
void PropLogic::OnClick(bool ignoreWarning) {}
void PropLogic::CollectIntoGeneratorStorage() {}
// The offset is left as the caller passed it.
bool PropLogic::InternalGenerateProp(bool isAutoGenerate, MultiEnergyGenerateOffset& offset) {
    return false;
}
// Called as the last step of TakeView, after the view has its movement state.
void PropLogic::InternalAutoGenerateProp() {}
// GiveNextOfBox calls this when the last tap is used up, after the output was handed over and the
// hooks have run.
void PropLogic::OnOutOfCapacity() {}
// GetNextBoxPropID draws from this list, and an empty one means that the box has nothing to give.
std::vector<int> PropLogic::GetGeneratePropsId(bool isAutoGenerate) const {
    return {};
}
// Must match GetGeneratePropsId entry by entry, because an index drawn from these weights is used
// on the ids.
std::vector<int> PropLogic::GetGeneratePropsRatio(bool isAutoGenerate) const {
    return {};
}
int PropLogic::GetNextBoxPropID() {
    return 0;
}
int PropLogic::GetNextDynamicBoxID() {
    return 0;
}
void PropLogic::CreateClickGiftBoxEffect() {}
void PropLogic::CreateGiftBoxDisappearEffect() {}
void PropLogic::CreateDeletePieceEffect() {}
void PropLogic::InternalSpawnSmallBoardPropRewardManual() {}
void PropLogic::InternalSpawnSmallBoardPropRewardAuto() {}
void PropLogic::PrepareNotYetGetRewardListForBattleBoardRewardProp_121() {}
// 0 lies below the smallest id that SpawnAttachment acts on, so it stands for no attachment.
int PropLogic::GetSmallBoardRewardAttachmentID(int propId) {
    return 0;
}
void PropLogic::MineralPropDowngrade() {}
void PropLogic::OnChessboardLayoutChange() {}
void PropLogic::InitIsWildCardTarget() {}
void PropLogic::InitIsRestoraionPotionTarget() {}
