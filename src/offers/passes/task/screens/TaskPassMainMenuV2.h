// The screen of the task pass: the day's quests above, the levels below. It is where a gain becomes
// visible: finished quests are paid first, then the list scrolls through the new levels, then the
// chests that open by themselves do so, and at last the premium pass may be offered.
#pragma once

#include <vector>

#include "engine/motion/Tween.h"
#include "player/ReceiverType.h"
#include "tables/items/MergeItemData.h"
#include "ui/flights/IItemFlyReceiver.h"
#include "ui/popups/Popup.h"
#include "ui/widgets/prompts/PromptBox.h"

class CountdownTimer;
class DelayButton;
class ItemPromptBox;
class SceneObject;
class ScrollArea;
class TaskPassColumnEndlessChestV2;
class TaskPassGuideReference;
class TaskPassPointBar;
class TaskPassTaskAreaHorizontalV2;
class Transform;
struct TaskPassEventArgs;

class TaskPassMainMenuV2 : public Popup, public IItemFlyReceiver {
public:
    Ref<ScrollArea> scrollArea;
    Ref<Transform> progressRoot;  // around the list
    Ref<TaskPassGuideReference> guideReference;
    Ref<TaskPassPointBar> pointBar;
    Ref<DelayButton> activateButtton, upgradeButton;
    Ref<SceneObject> activatedRoot, VIPPassImg, superPassImg;
    Ref<Transform> VIPPassGuideTargetTrans;
    Ref<Transform> endlessChestUnlockTip;
    Ref<Transform> hidePositionRef, appearPositionRef;  // between which the tip slides
    Ref<ItemPromptBox> itemPromptBox;
    Ref<CountdownTimer> pointCountdownTimer;  // to the next quests
    Ref<TaskPassTaskAreaHorizontalV2> taskPassTaskAreaHorizontal;
    // Lies over all else while finished quests wait to be paid.
    Ref<SceneObject> finishTaskPanel, finishedTaskCards;
    Ref<DelayButton> confirmButton;
    HAS_FIELDS

    static TaskPassMainMenuV2* FindOpen();  // or null
    bool InAnim() const { return levelAnim.IsRunning(); }
    TaskPassColumnEndlessChestV2* GetEndlessChestScript() const;  // null while it is far from sight
    void ShowContents(const std::vector<MergeItemData>& items, Vector2 at,
                      PromptBoxShowDirection side);
    void Refresh();
    void UpdateBPVIPLevelState();
    void ForceHideActivateButton();  // until the next update
    void OnBPPurchased();
    void RefreshOrShowColumnAnim();

    bool CheckInitComplete() override;
    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override;

    ::ReceiverType ReceiverType() const override { return ::ReceiverType::TaskPassScore; }
    SceneObject& GetReceiverObject() override { return GetObject(); }
    Vector2 GetItemTargetPos(const MergeItemData&) override;
    void OnFlyEnd(const MergeItemData&) override;

protected:
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override { UpdateBPVIPLevelState(); }  // the map ends the pass

private:
    void FillList();
    void OnTaskPassEvent(const TaskPassEventArgs& event);
    void OnActivateButttonClick();
    void FinishAllAutoClaimTasks();
    void OnFinishTaskPanelClosed();
    void BeginWithGuideOrLevels();

    void ShowTaskPassColumnAnim();
    void TryToSkipColumnAnim();
    void CenterLevel(float seconds);
    void EndColumnAnim();
    void AfterColumnAnim();
    void ClaimEndlessChests(Action<> done);
    void CheckAndPlayEndlessChestUnlockTips();
    void CheckGuideForProgressRoot();

    Tween levelAnim;
    std::int64_t questsDrawn = 0;  // when those that it shows were drawn
    bool speedUpTaskPassColumnAnim = false;
    bool unlockedSuperVIPWhenShowInit = false;
};
