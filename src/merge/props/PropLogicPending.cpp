// Plain answers, as if no prop did anything.
#include "merge/props/PropLogic.h"

#include "framework/core/TimeUtil.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/Prop.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"

void PropLogic::RefreshSquareState() {}
void PropLogic::SpawnAttachment(int id, Vector2 position) {}
void PropLogic::ReleaseAttachment() {}
bool PropLogic::HaveAttachmentOfType(const std::type_info& type) const {
    return false;
}
void PropLogic::AnimateBoxBroken(int level) {}
bool PropLogic::IsSelected() const {
    return false;
}
bool PropLogic::IsConversionProp() const {
    return false;
}
int PropLogic::GetEnergyConsumedForGeneration() const {
    return 0;
}
int PropLogic::GetUseUpCovertToPropsId() const {
    return 0;
}
bool PropLogic::PropIsHighestLevelParrot() const {
    return false;
}
void PropLogic::Update(float elapseSeconds, float realElapseSeconds) {}
void PropLogic::UpdateTimer() {}
void PropLogic::SpeedUpTimer(std::int64_t seconds) {}
void PropLogic::SpeedUpGeneratorTimer(float seconds) {}
void PropLogic::StartUnlock() {}
void PropLogic::OnDoubleClick() {}
void PropLogic::AddMunualCapacity(int count) {}
void PropLogic::AddAutoCapacity(int count) {}
void PropLogic::AddExtraManualCapacity(int count) {}
bool PropLogic::CanGenerate() const {
    return false;
}
int PropLogic::GetMaxManualCapacity() const {
    return 0;
}
int PropLogic::GetMaxAutoCapacity() const {
    return 0;
}
float PropLogic::GetRestoreManualPropSeconds() const {
    return 0;
}
float PropLogic::GetRestoreAutoPropSeconds() const {
    return 0;
}
int PropLogic::GetAdsReduceManualTimeInSeconds() const {
    return 0;
}
int PropLogic::GetAdsReduceAutoTimeInSeconds() const {
    return 0;
}
float PropLogic::GetRestRestoreManualPropTime() const {
    return 0;
}
float PropLogic::GetRestRestoreAutoPropTime() const {
    return 0;
}
float PropLogic::GetRestUnlockTime() const {
    return 0;
}
int PropLogic::GetSkipByDiamondPrice() const {
    return 0;
}
void PropLogic::Debug_SetManualAndAutoCapacity(int capacity) {}
Square* PropLogic::OnPutOn(PropLogic& dragged) {
    return nullptr;
}
bool PropLogic::TryMergeProp(PropLogic& dragged) {
    return false;
}
void PropLogic::TriggerMergeOccurAround(const Square& center) {}
void PropLogic::OnMergeOccurAround() {}
void PropLogic::PrepareNotYetGetRewardListWhenMerge() {}
std::vector<MergeItemData> PropLogic::GetRewardWhenMergeList() const {
    return {};
}
void PropLogic::OnDragStart() {}
void PropLogic::OnDragEnd(Square* endSquare) {}
bool PropLogic::OnHoverEnter(PropLogic& hovering) {
    return false;
}
void PropLogic::OnHoverExit() {}

// A petrified prop is skipped by UseByTap, just as a locked or immovable one is. PropMerge sets
// this on both its props while they merge and lifts it again in GiveUp.
void PropLogic::SetPetrified(bool on) {
    isPetrified = on;
}
void PropLogic::SetImmovable(bool on) {
    isImmovable = on;
}

// Gives nullptr when the table or the row is absent, so callers must check. The pool's owning
// pointer is let go here: the caller holds a raw pointer, and the prop goes back to the pool
// through Release. It stands on no square until Initialize.
PropLogic* PropLogic::Create(int propId, int attachmentId, int levelRestrict) {
    const auto* props = TableOf<DTMergePropData>();
    const MergePropData* row = props ? props->GetDataRow(propId) : nullptr;
    if (!row) return nullptr;
    PropLogic* prop = ReferencePool::Acquire<PropLogic>().release();
    prop->propId = propId;
    prop->attachmentId = attachmentId;
    prop->levelRestrict = levelRestrict;
    // Points into the table and copies nothing, so the row must outlive the prop.
    prop->propData = row;
    return prop;
}

void PropLogic::Initialize(Vector2, Square& to, PropMovementState, const PropSavedData* savedData) {
    // Whole days, so a stamp of 200000 seconds gives day 2. It is set before Load, so that a saved
    // birthday replaces it and a new prop keeps today's.
    birthday = TimeUtil::GetRecentTimeStampInSeconds() / TimeUtil::SECONDS_PER_DAY;
    if (savedData) Load(*savedData);
    square = &to;
    // Prop and square point at each other; both sides have to be set together, here as in
    // SetNewSqaure.
    to.SetFilledProp(this);
}

PropSavedData PropLogic::Save() const {
    PropSavedData saved;
    saved.SetData("ID", propId);
    saved.SetData("BTH", birthday);
    return saved;
}
void PropLogic::Load(const PropSavedData& savedData) {
    savedData.Read("BTH", birthday);
}

void PropLogic::Reset() {
    ClearFilledSquare();
}
void PropLogic::Release() {
    // The square must be left first. Otherwise it would go on pointing at an object that the pool
    // may hand out as another prop.
    Reset();
    ReferencePool::Release(this);
}
void PropLogic::Clear() {
    // Assigning a fresh PropState resets that whole base at once. Members declared outside it are
    // reset by hand below, so a new one has to be added here or it carries over into the next use
    // of the object.
    static_cast<PropState&>(*this) = PropState();
    spawnPropComplete.Clear();
    view = nullptr;
    // Drops the pointer without telling the square, which is why Release calls Reset beforehand.
    square = nullptr;
    attachmentLogic = nullptr;
    waitingLoadCount = 0;
    isPetrified = isImmovable = false;
}

void PropLogic::ClearFilledSquare() {
    // The square may have been given to another prop in the meantime, and then that prop must
    // stay. Without a square nothing happens.
    if (square && square->GetFilledProp() == this) square->SetFilledProp(nullptr);
    square = nullptr;
}
void PropLogic::SetNewSqaure(Square& to, PropMovementState) {
    // Leaving comes first, so that the old square is emptied while it is still known. Moving to
    // the same square works too: it is emptied and then filled again.
    ClearFilledSquare();
    square = &to;
    to.SetFilledProp(this);
}

PropMovementState PropLogic::GetMovementState() const {
    // A prop without a view counts as standing still, so it passes the check in
    // CollectIntoGeneratorStorage.
    return view ? view->GetMovementState() : PropMovementState::Static;
}
void PropLogic::FinishWaitingLoad() {
    --waitingLoadCount;
}

int PropLogic::GetRank() const {
    return GameManager::Merge->GetPropRank(propId);
}
int PropLogic::GetMergeRouteId() const {
    return GameManager::Merge->GetMergeRouteId(propId);
}
bool PropLogic::IsLevelRestricted() const {
    // The level itself is enough: with levelRestrict 5, a player at level 4 is held back and one
    // at level 5 is not.
    return GameManager::PlayerData->GetAnimLevel() < levelRestrict;
}
