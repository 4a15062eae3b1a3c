// Plain answers, as if no prop did anything.
#include "engine/scene/SceneObject.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"

// None of these hooks touches the prop, so they can be called in any order and as often as wanted.
void Prop::OnReset() {}
void Prop::OnRelease() {}
void Prop::EachFrame() {}
// Stores nothing: a state passed in here cannot be read back from the prop afterwards.
void Prop::SetMovementState(PropMovementState to) {}
void Prop::StoreMovementState(PropMovementState to) {}
void Prop::OnDragStart() {}
void Prop::OnDragEnd() {}
void Prop::StartIdle() {}
void Prop::OnMoveStart() {}
void Prop::OnMoveEnd() {}
void Prop::OnBounceStart() {}
void Prop::OnBounceStartNew(bool withScaleAnim) {}
void Prop::OnBounceFromStatueStart() {}
void Prop::OnBounceEnd() {}
void Prop::ClearAnim() {}
void Prop::OnSelected() {}
// False whatever prop hovers, and the hovering prop is left unchanged.
bool Prop::OnHoverEnter(PropLogic& hovering) {
    return false;
}
void Prop::OnHoverExit() {}
void Prop::OnGeneratedByMerge() {}
// The action is dropped without being called, here and in the other empty bodies that take one. A
// step that must happen cannot hang on it.
void Prop::OnMergeToDisappear(Action<> finished) {}
void Prop::OnSold(int salePrice, Action<> shrinkStart, Action<> complete) {}
void Prop::OnCancelSold() {}
void Prop::SetGray(float grayValue) {}
void Prop::SetNormal() {}
void Prop::ShowMergeHintAnim(PropLogic& other) {}
void Prop::StopMergeHintAnim() {}
void Prop::ShowTimeAcceleratedAnim(float delay) {}
void Prop::ShowTimerSpedUp(bool hideRing, Action<> finished) {}
void Prop::ShowAcquiredByMergeTaskAnim(Vector2 target, Action<> done) {}
void Prop::ShowPutIntoAnim() {}
void Prop::ShowAdd8TimesAnim() {}
void Prop::ShowFindAnim() {}
void Prop::ShowScaleUpAnimForFeverRelayModeHit() {}
void Prop::ShowSpeedUpCookingAnim() {}
void Prop::ShowEnergyReturnAnim(int taskId, Vector2 bornPosition) {}
void Prop::CreateGeneratorMark(int energyConsumedForGeneration, Action<> loaded) {}
void Prop::CreatePropTimer(Action<> loaded) {}
void Prop::CreateLockMark(Action<> loaded) {}
void Prop::CreateMergeTaskMark(Action<> loaded) {}
void Prop::CreateCookingMark(Action<> loaded) {}
void Prop::CreateMaxLevelMark(Action<> loaded) {}
void Prop::ShowPropMergeEffect() {}
void Prop::ShowPropGenerateEffect() {}
void Prop::ShowPropGroundFromStorageEffect() {}
void Prop::ShowPropCanMergeEffect() {}
void Prop::RecyclePropCanMergeEffect() {}
void Prop::ShowItemTargetEffect(int animType) {}
void Prop::RecycleItemTargetEffect() {}
void Prop::ShowCanUpgradeEffect() {}
void Prop::RecycleCanUpgradeEffect() {}
void Prop::ShowPropSmokeEffect(bool delay) {}
void Prop::ShowPropTrailEffect() {}
void Prop::RecyclePropTrailEffect() {}
void Prop::ShowFeverModeEffect() {}
void Prop::RecycleFeverModeEffect() {}

// Lists body alone as a field of the prop; propLogic is not in the list and is set by Initialize.
FIELDS_OF(Prop, body)

void Prop::Initialize(PropLogic& logic) {
    // Keeps the address, not a copy, so the view follows later changes of the logic. A second call
    // replaces the first link.
    propLogic = &logic;
}
