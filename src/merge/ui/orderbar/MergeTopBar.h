// The order bar: the row above the main board that the player can scroll. From the left stand the
// reward area, the units that features plug in (MergeBarUnitBehaviour), the cards of the current
// orders, and previews of those to come. It is a form within the board's, and lives as long as that
// is shown.
//
// The row is never laid out at once. Whoever changes something defers the work, and the bar does it
// in a frame in which nothing moves: a refresh decides who stands where, a rebuild only computes
// the places.
//
// Sources by chapter: MergeTopBar.cpp (life, units, events), MergeTopBarOrders.cpp (cards, claims),
// MergeTopBarLayout.cpp, MergeTopBarSideUnits.cpp, and the rooms scrolling/ and rewards/.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "merge/orders/units/MergeBarUnitLogic.h"
#include "merge/ui/orderbar/MergeTopBarClaim.h"
#include "merge/ui/orderbar/MergeTopBarOrderMoveAnimation.h"
#include "plugins/Question.h"
#include "tables/items/MergeItemData.h"
#include "ui/flights/IItemFlyReceiver.h"
#include "ui/forms/UIForm.h"

class AdditionalPropUnit;
class HorizontalGroup;
class MergeTaskRewardStage;
class MergeTaskUnitRewardFlyer;
class MergeTopBarScrollController;
class NewDayShowcase;
class OrderRewardPresentation;
class Particles;
class PropLogic;
class ScrollView;
class TaskFocusOperation;
class UISingleItem;
struct AdditionalPropAddEventArgs;
enum class CommonEventType : std::int32_t;

// The units that the bar knows by name.
namespace BarUnits {
inline constexpr const char* Order = "MergeTaskUnit";  // its id and its data: the order's id
inline constexpr const char* Preview = "MergeTaskPreviewUnit";  // the same; 0 for an empty one
inline constexpr const char* ComingSoon = "MergeTaskComingSoon";
inline constexpr const char* RewardArea = "AdditionalPropUnit";
inline constexpr const char* SingleWave = "OrderSingleWaveRewardUnit";
inline constexpr const char* NewDecoration = "NewDecorationObjectUnit";
inline constexpr const char* SevenDayChallenge = "SevenDayChallengeEntranceUnit";
inline constexpr const char* StoryOrder = "MurmelTaskUnit";
inline constexpr const char* Race = "RaceActivityV2EntranceUnit";
inline constexpr const char* MergeMasters = "MergeMastersMergeTopBarUnit";
inline constexpr const char* TaskPass = "TaskPassEntranceUnitV2";
}  // namespace BarUnits

// What a served order pays. The player owns all of it already.
struct OrderRewards {
    std::vector<MergeItemData> rewardList;
    std::vector<MergeItemData> extraMIDList;  // the tokens of events
    // The icons that showed the tokens, which pop out there; none: beside the rewards.
    std::vector<Ref<UISingleItem>> extraRewardPositionRefList;
    Ref<Transform> presentationRect;  // the card's container: all others pop out there
    bool routeGeneratorStorageRewards = false;
    bool cardStays = false;  // for its next order: neither closes its place nor scrolls back
    Action<> onAllFinalCollectStarted;  // all are on their last way: the card's place may close
    Action<> onComplete;                // the row has scrolled back; coins may still fly
};

class MergeTopBar : public UIForm, public IOrderBar, public IItemFlyReceiver {
public:
    using Units = std::vector<Ref<MergeBarUnitLogic>>;
    using Scrolled = Action<bool>;  // whether the scroll was interrupted

    Ref<ScrollView> scrollRect;
    Ref<HorizontalGroup> content;  // the row; each unit's container is a child of it
    Ref<Transform> barUnitPool;    // out of sight; views are made there
    Ref<Transform> rewardFlyerRoot;
    Ref<MergeTaskUnitRewardFlyer> rewardFlyerForEXP, rewardFlyerForCoin, rewardFlyerForEnergy;
    Ref<Transform> topUIRoot;  // for what units show above the row and beyond its edges
    // Where props land without a reward area, and when that is scrolled out of sight.
    Ref<Transform> itemFlyReceiverGO, itemFlyReceiverLeftMostRef;
    Ref<MergeTaskRewardStage> rewardStageTemplate;
    Ref<Particles> firstLegRewardEffectTemplate, activityRewardHitEffectTemplate;
    HAS_FIELDS

    static MergeTopBar* Find();  // none while the board is closed

    MergeTopBar();
    ~MergeTopBar() override;
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnReveal() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;
    bool CheckInitComplete() override;

    // ---- Units

    // At the end of the row. None when the unit has left again at once.
    MergeBarUnitLogic* SpawnGameBarUnit(NewBarUnit wish);
    void UnspawnGameBarUnit(MergeBarUnitLogic* unit);
    MergeBarUnitLogic* GetGameBarUnit(std::string_view unitName) const;  // the first of that name
    Units GetGameBarUnits(std::string_view unitName) const;              // the oldest first
    IOrderBarUnit* SpawnContentUnit(const std::string& unitName) override;
    IOrderBarUnit* GetContentUnit(const std::string& unitName) const override;

    // ---- Orders

    // Accepts all orders that are due now, unless the tutorial holds them back. Returns the new ones.
    std::vector<int> AcceptMergeTasks();
    // Gives a card to each current order that has none; answers whether there was one. With the
    // second flag the row waits until all of them have appeared, and then scrolls to the first.
    bool SpawnMergeTasks(bool skipAnim, bool scrollToSingleWaveUnitAfterSpawn);
    // While only one order is left, those that follow it are shown.
    void CheckMergeTaskPreviewUnitsSpawnOrUnspawn();
    void UnSpawnAllMergeTaskPreviewUnits();
    // The leftmost card, or the leftmost that fits.
    using CardTest = Question<bool(const MergeBarUnitLogic&)>;
    MergeBarUnitLogic* FindFirstTaskUnit(const CardTest& condition = {}) const;
    MergeBarUnitLogic* FindTaskUnit(int taskId) const;
    bool HasCanFinishTask() const { return canFinishTaskNum > 0; }  // at the last refresh

    // ---- Claims: see MergeTopBarClaim.h

    TaskClaim TryBeginTaskClaim(int taskId);  // none while another runs
    bool TryAdvanceTaskClaim(const TaskClaim& claim, MergeTopBarClaimStage nextStage);
    bool CompleteTaskClaim(const TaskClaim& claim);
    bool CancelTaskClaim();
    bool IsTaskClaimCurrent(const TaskClaim& claim) const;

    // ---- Layout

    void DeferRefreshLayout() { deferredRefreshLayout = true; }
    void DeferRebuildLayout() { deferredRebuildLayout = true; }
    // While set, no refresh or rebuild runs and the player cannot drag. Its setter must clear it.
    bool GetDelayRefreshLayout() const { return delayRefreshLayout; }
    void SetDelayRefreshLayout(bool on);
    // Where something stands over the row's right end, the row scrolls on until its last card is clear
    // of it, and the customers under it duck.
    void KeepClearOf(const Transform& cover);
    // Now, or as soon as nothing moves.
    void RefreshLayout();
    void RebuildLayout();
    void RevealUnitsAfterLayout();  // shows units that waited for the new layout

    // ---- Scrolling. Each action is answered once, also when the board closes first.

    void ScrollToLeftMost(Scrolled onComplete = {}, float seconds = 0.6f);
    // From the left end, where event units may fill the view.
    void BringOrdersIntoSight();
    // Returns the card's container.
    Transform* ScrollToFirstTaskUnitWhere(const CardTest& condition = {});
    // Anchor style 2: to the middle; 3: to the right edge; any other: near the left one.
    void ScrollToSpecificGameBarUnit(const std::string& unitName, Action<> callback,
                                     int anchorStyle, bool requiresLayoutReady = true);
    void ScrollToSingleWaveRewardUnit(Action<> callback);
    // Brings a card's container to the middle.
    void ScrollToTaskBeforeClaim(Transform* target, Action<> callback);
    // Closes the place of the served card, and comes back from an event's unit.
    void ScrollBackToRemainingTask(bool movedToActivity, Transform* claimed, Scrolled onComplete);

    // Once all has settled, moves the row until the order's card stands below a point of another
    // screen, and holds it there until the operation is disposed. A new focus ends the one before.
    using Focused = Action<MergeBarUnit*, bool>;  // the card, and whether it was interrupted
    Ref<TaskFocusOperation> FocusTaskAfterOrderLayoutSettles(int taskId, Transform& focusPosition,
                                                             Focused onComplete);
    Ref<TaskFocusOperation> FocusStackedPackTask(int taskId, Transform& focusPosition,
                                                 Focused onComplete);
    // Brings the entrance of the task pass to the middle; answers what to point at, or none.
    void FocusTaskPassForGuide(Question<bool()> isCurrent, Action<Transform*, bool> onComplete);
    // After one more refresh, when nothing moves. False when the board is closed.
    bool RunAfterTaskOrderLayoutSettles(Action<> action);

    // ---- The reward area, and what others point at

    AdditionalPropUnit* GetAdditionalPropUnit() const;  // none while nothing waits
    Transform* GetAdditionalPropUnitTrans() const;
    Transform* GetAdditionalPropUnitOffsetTrans() const;
    void ExternalHideAdditionalPropUnitIfPossible();
    Transform* GetNewDecorationUnitTrans() const;
    Transform* GetSilverDishTrans() const;
    Transform* GetTaskPassEntrancePropUnitTrans() const;
    Transform* GetFirstTaskUnitClaimBtnTrans() const;
    Transform* GetTaskUnitTaskTargetTrans(int targetTaskID) const;
    bool IsQuiet() const;  // nothing moves, and no new wave is being presented
    // Whether the popups after an order may be about to show a new level. A lesson that began before
    // that would vanish at once, and come back. What has not come in a second of rest does not count.
    bool IsLevelUpDue() const;
    // Offers the unit for a new decoration to the tutorial, as soon as it can be seen. The level does
    // not count once the lesson has waited: it may have risen meanwhile.
    void DelayCheckGuide(SceneObject& target, bool levelCounts = true);

    // ---- A new wave of orders

    // While the wave's reward is shown the row does not scroll by itself.
    void SetSilverDishRewardInProgress(bool inProgress);
    // The reward's panel covers the board: the new cards take their places unseen. The next
    // SpawnMergeTasks that waits for its cards lets them pop up.
    void PrepareNewDayShowcaseUnderCover();

    // ---- What flies while an order is served. It only shows: nothing is credited here.

    // Holds the layout back, and ends an earlier presentation, whose actions then never run.
    void ShowReward(OrderRewards rewards);
    void CancelRewardPresentation();
    // From the card's icon to the reward area.
    void ShowPackReward(int taskID, UISingleItem& packItem, int packCount);
    // A prop that the order takes, from the storage button or an instrument to a point of the
    // world.
    void ShowAcquiredFromStorageAnim(int propID, Vector2 destWorldPosition, Action<> callback);
    void ShowAcquairedFromInstrument(PropLogic& instrument, int propID, Vector2 destWorldPosition,
                                     Action<> callback);
    // The picture of an item above the row, at a point of the world.
    MergeTaskRewardStage& CreateRewardStage(const MergeItemData& item, Vector2 worldPosition) const;
    // Sparks on a unit, ready to be played.
    Particles& CreateActivityRewardHitEffect(Transform& target) const;

    // Props and card packs land on the reward area.
    ::ReceiverType ReceiverType() const override { return ::ReceiverType::Common; }
    SceneObject& GetReceiverObject() override;
    Vector2 GetItemTargetPos(const MergeItemData& item) override;
    void OnFlyEnd(const MergeItemData& item) override;

private:
    void Subscribe();
    void Close();
    void OnCommonEvent(CommonEventType type);
    Units GetUnits() const;
    MergeBarUnitLogic* GetShownUnit(std::string_view unitName) const;
    void UnspawnAll(std::string_view unitName);
    void LayOutPlugIns();
    void SetPlugInsWidth(float width, bool movesRow);
    void RefreshWhenBack();

    Units GetCardsFromLeft() const;
    std::vector<int> FindOrdersWithoutCard();
    void SpawnBatch(const std::vector<int>& ids, bool skipAnim);
    void CompleteSpawnBatch(bool hasCards);
    void RespawnMergeTasks();
    void BeginNewDayShowcase();
    void OnShowcaseFinished();
    void CancelNewDayShowcase();
    void GiveUpNewDayShowcase();

    bool IsRowMoving() const;
    bool IsLayoutReady() const;
    bool IsAtRest() const;
    bool HasDeferredWork() const { return deferredRefreshLayout || deferredRebuildLayout; }
    bool HaveAllUnitsLoaded() const;
    void DoDeferredLayout();
    int SortCards();  // answers the first order that can be served, or 0
    void PlaceSideUnits();
    void RevealOrder(int taskId);
    void RevealFinishedStoryOrder();
    bool MayAnimateReorder() const;
    void TryPlayTaskOrderMoveAnimation(std::vector<MergeTopBarOrderMoveAnimation::Cell> moves);
    void ApplyFeverPadding();

    // Exactly one of the two runs.
    void RunAfterLayoutReady(Action<> start, Action<> dropped = {});
    void FlushPendingScrollActions();
    void DropPendingScrolls();
    void EndScrolls();
    void FlushPendingTaskFocusActions();
    Ref<TaskFocusOperation> Focus(int taskId, Transform& focusPosition, bool showsTimeLimit,
                                  Focused onComplete);
    void EndFocus();

    void RefreshRewardArea();
    void OnAdditionalPropAdd(const AdditionalPropAddEventArgs& event);
    void DelayCheckAdditionalPropUnitGuide(bool levelCounts = true);
    bool IsCovered() const;  // by a popup or a reward panel
    void CountRest(float elapseSeconds);

    void ShowSinglePackReward(int stars, Vector2 from, float horizontalOffset);
    void FlyTakenProp(int propID, Vector2 from, Vector2 to, Action<> arrived);

    struct PendingScroll {
        Action<> start, dropped;
    };

    bool isInit = false;
    bool mayBeOutdated = false;  // the units, since something has covered them
    Living opening;              // ends first of all when the board closes, before the units leave
    std::vector<std::shared_ptr<MergeBarUnitLogic>> units;  // the oldest first
    MergeTopBarClaimCoordinator claims;
    std::unique_ptr<OrderRewardPresentation> presentation;  // the last one

    std::unique_ptr<CompletionBarrier> spawnBatch;  // while new cards appear
    int spawnBatchCount = 0;
    std::unique_ptr<NewDayShowcase> showcase;
    int lastPresentedSingleWaveIndex = 0;
    bool isSilverDishShown = false;

    bool deferredRefreshLayout = false, deferredRebuildLayout = false, delayRefreshLayout = false;
    Units lastLaidOutTasks;
    float plugInsWidth = 0;  // what their units took in front of the orders
    int canFinishTaskNum = 0;
    bool sortsCardsOnceLoaded = false;  // all are new, and are to grow in their places
    bool scrollsToFirstTaskNext = false, skipsNextAutoScroll = false;  // at the next refresh
    MergeTopBarOrderMoveAnimation orderMoveAnimation;

    std::unique_ptr<MergeTopBarScrollController> scroll;
    std::vector<PendingScroll> pendingScrolls;
    bool isCentringClaim = false;
    ActionList pendingTaskFocusActions;
    bool taskFocusRefreshPending = false;
    std::unique_ptr<TaskFocusOperation> focus;
    Living guideFocus;
    Action<> cancelTaskPassGuideFocus;
    int rewardAreaGuideTask = 0, decorationGuideTask = 0;
    float restSeconds = 0;  // since the last popup or order
};
