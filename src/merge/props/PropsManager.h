// The input of a board: grab, drag and drop; the selected prop, selling it; hints; and how each
// prop serves the orders. A tap runs through Square::PointerClick. Every board screen has one; the
// live board's is PropsManager::Instance.
//
// Sources by chapter: PropsManager.cpp (life of a board's input, props that leave), and the rooms
// input/ (grab, drag, drop and selection), hints/ and matching/.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/SlotMap.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "merge/board/BoardProps.h"
#include "merge/board/MergeComponentType.h"
#include "merge/board/Square.h"

class LevelLockMark;
class MergeBarUnitLogic;
class OrderMatching;
class Prop;
class PropLogic;
class SceneObject;
class SelectedBox;
struct CommonEventArgs;
struct DTMergeLevelGoodsCookingData;
struct OrderNeeds;
struct PropChangeEventArgs;
struct RewardAdEarnedRewardEventArgs;

// A place apart from the squares where props can be dropped: the storage button, an event's statue.
class CustomPropReceiver : public Component {
public:
    // Returns the square that the prop goes to; none sends it back, unless it is gone.
    virtual Square* OnPutOn(PropLogic& dropped) = 0;
    // Whether this prop can be dropped here. The other two are told only of such props.
    virtual bool Takes(const PropLogic&) const { return false; }
    virtual void OnHoverEnter() {}
    virtual void OnHoverExit() {}
    // Says that props could be put here.
    virtual void ShowHintAnim() {}
    virtual void StopHintAnim() {}
};

class PropsManager : public Component {
public:
    // The live board's; none while no board is open.
    static Ref<PropsManager> Instance;

    // Where things fly over the live board; none while no board is open.
    static SceneObject* EffectLayer();

    Ref<SelectedBox> selectedBox;
    Ref<Transform> normalPropRoot;      // of props at rest
    Ref<Transform> frontLayerPropRoot;  // of props in flight
    Ref<Transform> effectRoot;          // of flying rewards and short effects
    Ref<Transform> lockMarkRoot;        // the main board's, at its middle
    bool isMainBoardPropsManager = false;
    MergeComponentType mergeType = MergeComponentType::None;
    bool reverseY = false;                  // row numbers grow upward
    Ref<CustomPropReceiver> storageButton;  // the main board's; set by its screen
    HAS_FIELDS

    void WhenCreated() override;
    void EachFrame() override;
    // Makes this board the live one, and ends that.
    void OnInit();
    void OnReset();
    bool IsInitialized() const { return isInitialized; }

    // ---- Grab, drag and drop

    PropLogic* GetCurGrabProp() const { return curGrabProp.Get(); }
    Square* GetHitSquare() const;  // under the finger
    Square* GetHitSquare(Vector2 screenPosition) const;
    // Whether the held prop could do something there.
    bool SquareIsGood(const Square& square) const;
    void SetHoveredReceiver(CustomPropReceiver* receiver);
    void SetPropToFrontLayer(Prop& prop);
    void SetPropToNormalLayer(Prop& prop);

    // ---- Props that leave

    // Forgets a prop: no longer selected, held or unlocking.
    void ResetProp(PropLogic& prop, bool sendPropEvent);
    // The same, and gives it back to the pool. See MergeComponent::ReleaseProp.
    void ReleaseProp(PropLogic& prop, bool sendPropEvent);
    // Puts a new prop in the place of another and selects it.
    void ReplaceProp(int propId, PropLogic& replaced, Square& square);

    // ---- Selection and selling

    PropLogic* GetSelectedProp() const { return selectedProp.Get(); }
    // The one that was selected before the latest press; the same when a prop is tapped again.
    PropLogic* GetLastSelectedProp() const { return lastSelectedProp.Get(); }
    void SetSelectedProp(PropLogic* prop);
    // The frame around it, which the prop's view moves.
    void ShowSelectedBox(Vector2 worldPosition);
    void HideSelectedBox();
    // The locked prop that is being unlocked; one at a time.
    Ref<PropLogic> curUnlockingProp;
    void CheckSelectedPropSE();
    void StopSelectedPropSE();
    bool CanSell(const PropLogic& prop) const;
    bool CanSell(int propID) const;
    // Returns the price; none when the prop is busy with something else, and stays. A sold prop has
    // left its square, and is released when it can no longer be taken back.
    std::optional<int> SellProp(PropLogic& prop);
    // False when the board is full or the price cannot be paid back: then it stays sold.
    bool CancelSellProp(PropLogic& prop, Square* lastSquare);

    // ---- Marks of the levels that open parts of the main board

    void InitLockLevelMark();
    void SortAllLockLevelMark();

    // ---- Hints

    // The props that a hint moves now.
    const PropList& GetShowMergeHintProps() const { return showMergeHintProps; }
    PropList GetNeedShowMergeHintProps(bool exitAfterHighPriority, bool exitAfterMidHighPrioriy,
                                       bool exitAfterMidPriority);
    void WeakHint_FindOutShowMergeHintProps(bool exitAfterHighPriority,
                                            bool exitAfterMidHighPrioriy,
                                            bool exitAfterMidPriority);
    void ShowMergeHintAnim();
    void StopRecentHintAnim();
    void ExteralStopRecentHintAnim();
    void ResetShowMergeHintTimer();
    PropLogic* FindPropLogicForPuttingIntoStorage(bool showHint);

    // ---- How props serve the orders

    // Computes it, unless that was done in this frame.
    void PreparePropIDMatchingState();
    const OrderMatching& GetOrderMatching();  // all of it, as of now
    // Normal for what serves none.
    Square::State GetTargetPropIDTaskMatchingState(int propId);
    bool GetTargetPropIDTaskMatchingState_CanBe3(int propId);
    int GetTotalPropNumFromCacheResult(int propId);
    int GetCookingFinishedNotTakenTargetPropNumFromCache(int propId);
    int GetReadyToCookTargetPropNumFromCache(int propId);
    PropLogic* FindPropLogicReadyToCookTaskItem() const;
    PropLogic* FindPropLogicReadyToTakeOut() const;

    using Recipes = std::vector<const DTMergeLevelGoodsCookingData*>;
    Recipes GetMaterialPropRelatedCookingDataList(int materialId) const;
    Recipes GetAllRelatedCookingDataList() const;
    Recipes GetAllRelatedCookingDataList_WithInputPropList(const std::vector<int>& materials) const;
    const DTMergeLevelGoodsCookingData* GetRecipe(int productId) const;
    // Null where the cooking table lacks them.
    const DTMergeLevelGoodsCookingData* BigDoughRecipe() const { return GetRecipe(200056); }
    const DTMergeLevelGoodsCookingData* RiceRecipe() const { return GetRecipe(200421); }
    const DTMergeLevelGoodsCookingData* TofuRecipe() const { return GetRecipe(200381); }
    const DTMergeLevelGoodsCookingData* NerikiriRecipe() const { return GetRecipe(200427); }
    const DTMergeLevelGoodsCookingData* StackOfTortillasRecipe() const { return GetRecipe(200892); }
    // Material, series of the instrument, dish: for the weak hints.
    struct PutIntoInstrumentHint {
        int materialId, instrumentType, productId;
        bool operator==(const PutIntoInstrumentHint&) const = default;
    };
    std::vector<PutIntoInstrumentHint> GetWeakHintToPutIntoInstrumentInfoList() const;

    // New orders count when their card has appeared.
    void AddTaskIDSkipCheckForPropIDMatching(int taskId);
    void RemoveTaskIDSkipCheckForPropIDMatching(int taskId);
    // The orders as the bar shows them.
    void RecordTaskSequence(const std::vector<int>& taskIds);
    const std::vector<int>& GetTaskIDSequenceList() const;

    void PrepareMergeTaskNeedPropInfo();
    const OrderNeeds& GetOrderNeeds() const;  // as that left them
    bool ContainsInMergeTaskNeedPropsIdList(int propId) const;
    // Those of the candidates that help where an order is short.
    std::vector<int> FindOutUsefulPropFromList(const std::vector<int>& candidates) const;
    bool TargetPropIDIsTaskRelated(int propId) const;
    int GetDistributedMaterialProducibleCountForSort(int productId, int maximum, int finishedTaken,
                                                     int readyTaken);

private:
    void FollowTouch();
    void OnInputDown();
    void OnInput();
    void OnInputUp();
    bool IsTouchBlocked() const;
    void PutBack();
    void Drop();
    void HoverOver(PropLogic* prop);
    // A drop is meant for a better square than the one right under the finger.
    Square* GetBetterHitSquare(Square* formerHitSquare, bool takeTempHoverIntoAccount) const;
    Square* GetHitSquareFromBoarderArea() const;
    void PulseWhileIdle();
    void HintNowAndThen();
    void PlaceLockMark(SceneObject& object, int level, Vector2 place);
    void NudgeLockMark(int level);  // the answer to a tap on the clouds
    void OnPropChange(const PropChangeEventArgs& event);
    void OnCommonEvent(const CommonEventArgs& event);
    void OnRewardAdEarned(const RewardAdEarnedRewardEventArgs& event);

    static constexpr float FirstIdlePulseAfter = 1;  // seconds
    static constexpr float FirstHintAfter = 2;       // seconds without a touch
    static constexpr float NextHintAfter = 5;

    bool isInitialized = false;
    Ref<PropLogic> selectedProp, lastSelectedProp;
    Ref<PropLogic> curGrabProp, curHoverProp;
    float idlePulseTimer = FirstIdlePulseAfter;
    int idlePulseIndex = 0;  // of the last pulse
    float showMergeHintTimer = FirstHintAfter;
    PropList showMergeHintProps;
    Ref<PropLogic> showPuttingIntoStorageAnimProp;  // a hint says to put it away
    bool matchingStateIsFresh = false;              // how props serve the orders, in this frame
    int playingMakerSEID = 0;                       // the sound of the selected instrument's work
    SlotMap<int, Ref<LevelLockMark>> levelLockMarkDic;

    // What the chapters on input and orders keep; each declares its own beside its source.
    struct Touch;
    struct Matching;
    std::shared_ptr<Touch> touch;
    std::shared_ptr<Matching> matching;
};
