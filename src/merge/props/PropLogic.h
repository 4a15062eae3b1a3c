// The rules side of a prop on a board. Its view is a Prop, which loads later and may be null.
// MergeComponent creates and pools these objects: keep a Ref, never a pointer, and read ids, square
// and position before you release one.
//
// Sources by chapter: PropLogic.cpp (life), ...Saving.cpp, ...Assembly.cpp (view, attachment and
// cloud), ...Timers.cpp, ...Merging.cpp (drops), ...Taps.cpp, ...Generating.cpp, ...Boxes.cpp,
// ...Rewards.cpp (rewards that it holds), ...Marks.cpp, and the folders tools/ and cooking/.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Assets.h"
#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Listeners.h"
#include "framework/core/ReferencePool.h"
#include "merge/board/SavedData.h"
#include "merge/board/Square.h"
#include "merge/props/PropState.h"

class Prop;
class PropAttachmentLogic;
class SquareCloud;
struct CommonEventArgs;
struct FeverModeEventArgs;
struct MultiEnergyGenerateOffset;

// Its current state is in PropState: plain members that anyone may read and set.
class PropLogic : public IReference, public PropState {
public:
    // Held still by an animation: no input, no drop, no refill.
    bool IsPetrified() const { return isPetrified; }
    void SetPetrified(bool on);
    // May be selected and merged onto, but not moved.
    bool IsImmovable() const { return isImmovable; }
    void SetImmovable(bool on);

    // ---- Life

    // Takes one from the pool and sets its ids and table rows; null for an unknown prop id.
    static PropLogic* Create(int propId, int attachmentId, int levelRestrict);
    // Occupies its square, restores its saved state, and starts to load its view.
    void Initialize(Vector2 position, Square& square, PropMovementState movementState,
                    const PropSavedData* savedData);
    PropSavedData Save() const;
    // Members that the record lacks keep their values.
    void Load(const PropSavedData& savedData);
    // Leaves its square and unsubscribes from events.
    void Reset();
    // Returns it and its view to the pool. See MergeComponent::ReleaseProp.
    void Release();
    void Clear() override;  // for the pool

    Square* GetSquare() const { return square.Get(); }
    void ClearFilledSquare();
    void SetNewSqaure(Square& to, PropMovementState movementState);
    // Highlights its square as far as the prop serves an order.
    void RefreshSquareState();

    // ---- View, attachment and cloud

    Prop* GetProp() const { return view.Get(); }
    PropAttachmentLogic* GetAttachmentLogic() const { return attachmentLogic.get(); }
    Listeners<Prop&> spawnPropComplete;          // fires once
    PropMovementState GetMovementState() const;  // Static without a view
    void SpawnAttachment(int id, Vector2 position);
    void ReleaseAttachment();
    bool HaveAttachmentOfType(std::string_view kind) const;  // "CakeBoardCloud"
    // Views and attachments count their loads here; the prop is assembled when all are done.
    void AddWaitingLoad() { ++waitingLoadCount; }
    void FinishWaitingLoad();
    bool IsLoadedFinished() const { return waitingLoadCount <= 0; }
    // Breaks the cloud of this level.
    void AnimateBoxBroken(int level);

    // ---- Queries

    int GetRank() const;  // on its merge route, from 1 on
    int GetMergeRouteId() const;
    // Returns the prop id that many levels above or below on its route; 0 when there is none.
    int GetNeighbourOnRoute(int levels) const;
    bool IsFrozenProp() const { return frozenPropBreakTimestamp > 0; }
    bool IsLevelRestricted() const;
    bool IsSelected() const;
    // True when no web, box, cloud or bubble holds it, so that it can be used and tools work on it.
    bool IsUsable() const;
    bool CanDropIntoStorage() const {
        return !isGeneratorStorageMaterial && !isInBubble && !IsFrozenProp();
    }
    bool IsConversionProp() const;
    int GetEnergyConsumedForGeneration() const;
    int GetUseUpCovertToPropsId() const;
    bool PropIsHighestLevelCoinOrEnergyPile() const { return propId == 100504 || propId == 100514; }
    bool PropIsDiaPile() const { return propId == 100524; }
    bool PropIsHighestLevelCoinEnergyOrDiaPile() const {
        return PropIsHighestLevelCoinOrEnergyPile() || PropIsDiaPile();
    }
    bool PropIsHighestLevelParrot() const;
    bool PropIsHighestLevelCakeBoardKey() const { return propId == 801205 || propId == 801211; }

    // ---- Bubbles

    void SetIsInBubble();
    void SetIsInSmallBoardBubble(const MergeItemData& content);
    void BreakTheBubble();
    void BuyTheBubble();

    // ---- Timers, capacities, unlocking

    void Update(float elapseSeconds, float realElapseSeconds);
    void UpdateTimer();
    void SpeedUpTimer(std::int64_t seconds);
    // The time is credited now; its burst is seen `burstAfter` seconds later.
    void SpeedUpGeneratorTimer(float seconds, float burstAfter = 0);
    // The begin of the refill that SpeedUpGeneratorTimer shortens; null when none is waited for.
    std::int64_t* FindGeneratorWait();
    void StartUnlock();
    void OnDoubleClick();
    void AddMunualCapacity(int count);
    void AddAutoCapacity(int count);
    void AddExtraManualCapacity(int count);
    bool CanManualGenerateProps() const { return propGenerateData != nullptr; }
    bool CanAutoGenerateProps() const { return propAutoGenerateData != nullptr; }
    bool CanGenerate() const;
    int GetMaxManualCapacity() const;
    int GetMaxAutoCapacity() const;
    float GetRestoreManualPropSeconds() const;
    float GetRestoreAutoPropSeconds() const;
    int GetAdsReduceManualTimeInSeconds() const;
    int GetAdsReduceAutoTimeInSeconds() const;
    // Seconds to the next refill and to the end of unlocking.
    float GetRestRestoreManualPropTime() const;
    float GetRestRestoreAutoPropTime() const;
    float GetRestUnlockTime() const;
    int GetSkipByDiamondPrice() const;
    void Debug_SetManualAndAutoCapacity(int capacity);

    // ---- Drops and merging

    // Handles another prop being dropped onto this one. Returns the square that the dropped prop
    // moves to, or null when it glides back. The drop may release either prop.
    Square* OnPutOn(PropLogic& dragged);
    bool TryMergeProp(PropLogic& dragged);
    static void TriggerMergeOccurAround(const Square& center);
    void OnMergeOccurAround();
    void PrepareNotYetGetRewardListWhenMerge();
    // Empty when merging this prop brings nothing.
    std::vector<MergeItemData> GetRewardWhenMergeList() const;
    bool PropIsSmallBoardPropWithReward() const { return !GetRewardWhenMergeList().empty(); }
    void OnDragStart();
    void OnDragEnd(Square* endSquare);
    bool OnHoverEnter(PropLogic& hovering);
    void OnHoverExit();

    // ---- Tools, used on this prop; true when the tool was used

    bool TryAddGeneratorTimes(PropLogic& tool);
    bool TryMergeScissorProp(PropLogic& tool);
    bool TryUseScissorProp(PropLogic& tool);
    void ConsumeScissorTimes();
    bool TryUseWildCard(PropLogic& tool);
    bool TryUseRestorationPotion(PropLogic& tool);
    bool TryUseDuplicateCameraProp(PropLogic& tool);
    bool TryUseSingleAcceleratorProp(PropLogic& tool);
    bool TryOpenChestWithKey(PropLogic& key,
                             bool actualInput);  // without `actualInput` it only checks
    bool TryUseConverter(PropLogic& convertable);
    bool TryActivateDog(PropLogic& key, bool actualInput);
    // Tools that come from the storage or from rewards.
    bool ApplyAddTimesFromOffBoard(int toolPropId);
    bool ApplySingleAcceleratorFromOffBoard(int toolPropId);
    bool ApplyHourglassFromOffBoard(int toolPropId);
    void MagicWandAddExtraManualCapacity(int amount);
    // With `skipJumpAnim` the prop jumps as well; without it there is only the effect.
    void ShowTimeAcceleratedAnim(float delay, bool skipJumpAnim);

    // Return whether the dragged tool works on this prop, and highlight the prop if so.
    bool OnAddTimesPropDragStart(int series, int toolPropId);
    void OnAddTimesPropDragEnd();
    bool OnScissorPropDragStart(PropLogic& dragged);
    void OnScissorPropDragEnd();
    bool OnWildCardPropDragStart(PropLogic& dragged);
    void OnWildCardPropDragEnd();
    bool OnRestorationPotionPropDragStart(PropLogic& dragged);
    void OnRestorationPotionPropDragEnd();
    bool OnDuplicateCameraPropDragStart(PropLogic& dragged, int cameraLevel);
    void OnDuplicateCameraPropDragEnd();
    bool OnSingleAcceleratorDragStart();

    // ---- Taps, generators, boxes

    void OnSelected();
    void OnClick();
    void CollectIntoGeneratorStorage();
    // Returns true when the tap had an effect. `given` runs once the output exists, which is
    // delayed when the prop turns into another.
    bool InternalGenerateProp(bool isAutoGenerate, MultiEnergyGenerateOffset& offset,
                              Action<> given = {});
    void InternalAutoGenerateProp();
    void OnOutOfCapacity();
    std::vector<int> GetGeneratePropsId(bool isAutoGenerate) const;
    std::vector<int> GetGeneratePropsRatio(bool isAutoGenerate) const;  // their weights
    int GetNextBoxPropID();
    int GetNextDynamicBoxID();
    void CreateClickGiftBoxEffect();
    void CreateGiftBoxDisappearEffect();
    void CreateDeletePieceEffect();
    // Rewards that a prop of an event board holds.
    void InternalSpawnSmallBoardPropRewardManual();
    void InternalSpawnSmallBoardPropRewardAuto();
    void PrepareNotYetGetRewardListForBattleBoardRewardProp_121();
    static int GetSmallBoardRewardAttachmentID(int propId);
    void MineralPropDowngrade();

    // ---- Cooking

    void CalculateAvailableMaterialListAndRecentEffectiveRecipe();
    bool IsCookingOrCookingFinished() const;
    bool CookingIsFinished() const;
    bool ContainingMaterialIsEmpty() const { return containingMaterialList.empty(); }
    int GetNeedCookingTime(int goodsID) const;  // seconds
    double GetRestCookingTime() const;          // seconds until its dish is ready
    bool CanStorePropAsFirstMaterial(int materialPropId) const;
    bool CanAcceptTargetProp(const PropLogic& dragged) const;
    bool TryStorePropAsMaterial(PropLogic& dropped);
    bool TryStorePropAsMaterial(int materialPropId, const std::string& extraData);
    // The state that a material keeps while it is inside an instrument.
    std::string GetMyCMLEString() const;
    std::string GetMyBTHString() const;
    static void ApplyCMLEString(const std::string& text, PropLogic& prop);
    static void ApplyBTHString(const std::string& text, PropLogic& prop);
    void AutoPutNeedMaterialIntoInstrument(int materialPropId);
    void RemoveFromCookingMaterialList(int materialPropId);
    std::string RemoveFromCookingMaterialListWithoutInstantiateProp(int materialPropId);
    bool StartCooking(bool ignoreWarning = false);
    void StopCooking();
    void PlayStopCookingEffect();
    void SpeedUpCooking(int seconds, bool ignoreEffect, float scale);
    void UpdateCookingState();
    void RefreshCookingMarkState(bool forceStartCooking);
    void TakeOutFinishedCookingFood();
    void ShowPutIntoAnim();

    // ---- Marks and looks; nothing happens without a view

    void RefreshPropMark();
    void RefreshGeneratorMark();
    void Debug_DisableAllGeneratorMark();
    void RefreshPropTimer();
    void RefreshLockMark();
    void RefreshMergeTaskMark();
    void RefreshCookingMark();
    void RefreshMaxLevelMark();
    void RefreshFeverModeEffect();
    void HideFeverModeEffect();
    void SetGray(float grayValue);
    void SetNormal();
    void OnSold(int salePrice);
    void OnCancelSold();
    void ShowMergeHintAnim(PropLogic& other);
    void StopMergeHintAnim();
    void ShowHintPuttingIntoStorageAnim();
    // Flies to an order and is gone.
    void ShowAcquiredByMergeTaskAnim(Vector2 target, Action<> done);
    void PlaySelectedScaleTween();
    // Shows a short hint above it.
    void ShowHint(const std::string& term) const;
    // Becomes the selected prop, with the frame around it.
    void Select();
    // Shrinks the prop and then runs the action that replaces it. It is locked meanwhile, so a
    // second tap is ignored. If another board was opened by then, it grows back instead.
    void ShrinkAway(Action<> gone);
    // Called when the view has stopped moving.
    void OnSetStatic();

private:
    // Life: what it reads, loads and listens to.
    void ReadTables();
    void ReadRecipes();
    void TellOfUnlocking();
    void DropUnknownMaterials();
    void SpawnProp(Vector2 position, PropMovementState movementState);
    void TakeView(Prop& spawned, PropMovementState movementState);
    bool IsViewPending() const { return propHandle.IsValid() && !propHandle.IsDone(); }
    void SpawnCloud(Vector2 position);
    void RemoveCloud();
    void AssemblePropAttachmentAndCloud();
    void ReleaseAssets();
    void Listen(bool on);
    void OnChessboardLayoutChange();
    void OnMergeTaskChange();
    void ShowOccupied();
    Square::State GetMainBoardSquareState() const;
    void OnCommonEvent(const CommonEventArgs& event);
    void OnFeverModeEvent(const FeverModeEventArgs& event);

    // Timers.
    void OnUnlockCompleted();
    void OnRestoreCapacity();
    void UpdatePropAccordingToTimer();

    // Drops.
    bool UseOrMerge(PropLogic& dragged);
    const char* GetMergeRefusal(const PropLogic& dragged) const;

    // Cached checks of whether each tool, and the fever, apply to this prop.
    void InitIsWildCardTarget();
    void InitIsRestoraionPotionTarget();
    void UpdateIsFeverModeTargetCache();

    // Taps. False means that the tap was not on the prop itself and begins no double tap.
    bool UseByTap();
    bool TapGenerator();
    void TapAutoGenerator();
    void TapBox(bool (PropLogic::*giveNext)());
    void TapBattery();
    bool TapKey();
    bool FlyToLock();
    void ShowThatItIsEmpty();

    // Generators and boxes.
    // A new prop jumps out of this one.
    Ref<PropLogic> GiveOut(int newPropId, Square& to, Action<Prop&> shown = {}) const;
    // A new prop grows where another one was.
    static Ref<PropLogic> PutInPlace(int newPropId, Square& on);
    // Returns the best square for the new prop, falling back to the one known to be free.
    Square& FindRoom(int newPropId, Square& free) const;
    bool TurnInto(const std::vector<MergeItemData>& items, Square* free, Action<> given);
    void BecomeTwo(int newPropId, int furtherPropId, Square& free, Action<> given);
    void BecomeOne(int newPropId, Action<> given);
    void SpendUse(int& capacity);
    void Leave();
    void ProduceByItself();
    // With `canWait`, a prop that finds no room joins the waiting props.
    bool GiveNextOfBox(int (PropLogic::*draw)(), bool canWait);
    void LetWait(int output) const;
    bool InternalManualGenerateAutoGenerator();
    bool InternalGenerateNextBoxProp();
    bool InternalGenerateNextDynamicBoxProp();
    bool SmallBoardRewardAutoSpawn();
    static Ref<PropLogic> PutReward(const MergeItemData& reward, Square& on, Vector2 from);
    void EmptyAndLeave();

    // Cooking.
    void AddMaterial(int materialPropId, const std::string& extraData, const std::string& born);
    void TellOfMaterial(int materialPropId);
    void GiveOutDish(int dishId);
    void BecomeDish(int dishId);

    Ref<Prop> view;
    Ref<Square> square;
    std::shared_ptr<PropAttachmentLogic> attachmentLogic;
    Ref<SquareCloud> levelRestrictCloud;
    AssetRequest propHandle, boxBrokenHandle, cloudHandle;
    int waitingLoadCount = 0;
    bool isPetrified = false;
    bool isImmovable = false;
    float doubleClickTimer = 0;  // seconds in which a second tap makes a double tap
    Action<> setStaticAction;    // runs once when the view comes to rest
};
