/*
 * Runs the pass's screen as a chain of steps, each started by the end of the one before. Opening
 * fills the list and the quest strip; once shown, the screen either waits for the panel of
 * finished quests or goes on after a short pause. Then come the quest tutorial, the level
 * animation, the endless chests, the bonus chest and the purchase offer. The gap between the shown
 * level and the earned one decides whether there is anything to animate, and quest events and
 * landing points enter the same chain through RefreshOrShowColumnAnim.
 */
#include "offers/passes/task/screens/TaskPassMainMenuV2.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "engine/draw/GroupAlpha.h"
#include "engine/frame/Input.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferFlow.h"
#include "offers/passes/columns/PassLevelColumn.h"
#include "offers/passes/columns/PooledColumn.h"
#include "offers/passes/task/TaskPassManager.h"
#include "offers/passes/task/screens/TaskPassColumns.h"
#include "offers/passes/task/screens/TaskPassGuideReference.h"
#include "offers/passes/task/screens/TaskPassPointBar.h"
#include "offers/passes/task/screens/TaskPassPurchaseScreens.h"
#include "offers/passes/task/screens/TaskPassTaskAreaHorizontalV2.h"
#include "offers/passes/task/screens/TaskPassTaskPropV2.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "player/RewardPanelType.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/behaviour/PlayerTaskPassData.h"
#include "player/behaviour/taskpass/DTTaskPassLevel.h"
#include "player/behaviour/taskpass/TaskPassEventArgs.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "tables/DataTableComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/lists/ScrollArea.h"
#include "ui/widgets/lists/ScrollColumn.h"
#include "ui/widgets/prompts/ItemPromptBox.h"

FIELDS_OF_AFTER(TaskPassMainMenuV2, Popup, scrollArea, progressRoot, pointBar, activateButtton,
                upgradeButton, activatedRoot, VIPPassImg, superPassImg, VIPPassGuideTargetTrans,
                endlessChestUnlockTip, hidePositionRef, appearPositionRef, itemPromptBox,
                pointCountdownTimer, taskPassTaskAreaHorizontal, finishTaskPanel, finishedTaskCards,
                confirmButton, guideReference)

namespace {
const PlayerTaskPassData& Pass() {
    return TaskPassManager::Record();
}
}  // namespace

TaskPassMainMenuV2* TaskPassMainMenuV2::FindOpen() {
    return GameManager::UI->GetUIForm<TaskPassMainMenuV2>();
}

void TaskPassMainMenuV2::OnOpen(const Value&) {
    GameManager::Event->Subscribe<TaskPassEventArgs>(
        On(Showing(), [this](const TaskPassEventArgs& event) { OnTaskPassEvent(event); }));
    CountDownTo(Pass().endTimeStampInSecond);
    pointCountdownTimer->StartCountdownTillDayEnd();
    // Starts the clock again each time it runs out, so a screen left open past the day's end
    // counts towards the next one.
    pointCountdownTimer->CountdownOver.Add(
        On(pointCountdownTimer.Get(), &CountdownTimer::StartCountdownTillDayEnd));
    Bind(activateButtton, &TaskPassMainMenuV2::OnActivateButttonClick);
    Bind(upgradeButton, &TaskPassMainMenuV2::OnActivateButttonClick);
    Bind(confirmButton, &TaskPassMainMenuV2::FinishAllAutoClaimTasks);
    FillList();
    pointBar->RefreshScoreProgress();
    // Remembered so that OnTaskPassEvent can tell a new day's draw from a mere change in the same
    // quests.
    questsDrawn = Pass().refreshTimeStamp;
    taskPassTaskAreaHorizontal->Init(*this);
    RewardManager::Instance().RegisterItemFlyReceiver(*this);
    // Notes whether the super pass was already owned at opening; the unlock tip is only for a
    // purchase made while the screen is open.
    unlockedSuperVIPWhenShowInit = Pass().hasPurchaseSuperBP;
    SetShown(endlessChestUnlockTip, false);
    UpdateBPVIPLevelState();
}

void TaskPassMainMenuV2::FillList() {
    // The rows are added in table order, and the level animation later uses a level's number as
    // its column index. Any extra row put before or between them would light up the wrong level.
    scrollArea->OnReset();
    const int group = GameManager::PlayerData->GetTaskPassRewardGroupID();
    for (const TaskPassLevelData* row :
         TableOf<DTTaskPassLevel>()->GetAllNormalTaskPassLevelDataList(group)) {
        const auto fill = [this, row](SceneObject& made) {
            made.Find<TaskPassColumnV2>()->OnInit(*this, *row);
        };
        scrollArea->AddColumnLast(std::make_unique<PooledColumn>(
            *scrollArea, "TaskPassColumnV2", PassLevelColumn::Height, On(this, fill)));
    }
    int index = Pass().taskPassAnimLevel;
    if (const TaskPassLevelData* endless = TaskPassManager::GetEndlessLevelData()) {
        const auto fill = [this](SceneObject& made) {
            made.Find<TaskPassColumnEndlessChestV2>()->OnInit(*this);
        };
        scrollArea->AddColumnLast(
            std::make_unique<PooledColumn>(*scrollArea, "TaskPassColumnEndlessChestV2",
                                           TaskPassColumnEndlessChestV2::Height, On(this, fill)));
        // Past the last normal level the list opens on the chest. With rows 0 to 30 and an endless
        // level of 31, a shown level of 30 gives index 31, the chest; a shown level of 35 gives
        // 36, which the clamp below brings back to 31. A negative level opens at 0.
        if (index >= endless->level - 1) ++index;
    }
    scrollArea->currentIndex = std::max(std::min(index, scrollArea->Count() - 1), 0);
    scrollArea->OnInit(*progressRoot);
}

bool TaskPassMainMenuV2::CheckInitComplete() {
    return scrollArea->CheckSpawnComplete();
}

void TaskPassMainMenuV2::OnShowInit() {
    TutorialFront::Get().MarkFinished(MergeGuideType::MergeGuide_33_3);
    std::vector<int> finished = TaskPassManager::GetAllFinishedDailyTasks();
    TaskPassManager::MoveMergeTasksToFront(finished);
    TaskPassTaskPropV2::FillCards(*finishedTaskCards, finished);
    auto& panel = finishTaskPanel->FindOrAdd<GroupAlpha>();
    // Closing the panel leaves it transparent and open to touches, so both are set back before it
    // is shown again.
    panel.alpha = 1;
    panel.blocksTouches = true;
    // While this panel is up, nothing else of the chain starts; OnFinishTaskPanelClosed takes it
    // further.
    SetShown(finishTaskPanel, !finished.empty());
    // Once the panel stands, so that the tutorial finds its places.
    if (finished.empty()) {
        // The mask covers the pause, so that no touch comes between the screen's appearance and
        // the first step. Unmasking comes before the next step, which may set the same mask again
        // for its own animation.
        Showing().Mask(GlobalMaskReason::TaskPassAnim);
        GameManager::Task->AddDelayTriggerTask(0.3f, On(Showing(), [this] {
                                                   Showing().Unmask(GlobalMaskReason::TaskPassAnim);
                                                   BeginWithGuideOrLevels();
                                               }));
    }
    Popup::OnShowInit();
}

void TaskPassMainMenuV2::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
    scrollArea->OnUpdate(elapseSeconds, realElapseSeconds);
    pointCountdownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
    if (Input::PressBegan()) TryToSkipColumnAnim();
}

void TaskPassMainMenuV2::OnRelease() {
    // The scrolling is a motion of its own, apart from the level animation, and has to stop before
    // the list is released.
    Motion::Kill(*scrollArea->scrollRect);
    itemPromptBox->HidePromptBox();
    itemPromptBox->OnRelease();
    taskPassTaskAreaHorizontal->OnRelease();
    pointCountdownTimer->OnReset();
    scrollArea->OnRelease();
    RewardManager::Instance().UnregisterItemFlyReceiver(*this);
    FireTaskPassEvent();
    Popup::OnRelease();
}

void TaskPassMainMenuV2::OnEscapeBtnClicked() {
    // Escape first closes the panel, without paying the quests on it. Once the panel has begun to
    // fade it no longer blocks touches, and escape works on the screen itself again.
    if (finishTaskPanel->IsActiveSelf() && finishTaskPanel->Find<GroupAlpha>()->blocksTouches)
        return OnFinishTaskPanelClosed();
    Popup::OnEscapeBtnClicked();
}

void TaskPassMainMenuV2::OnTaskPassEvent(const TaskPassEventArgs& event) {
    const std::int64_t drawn = Pass().refreshTimeStamp;
    // The new draw time is stored even if the panel then ends the method early. Nothing is lost by
    // that, since closing the panel refreshes the strip and starts the levels itself.
    const bool isNewDay = std::exchange(questsDrawn, drawn) != drawn;
    if (finishTaskPanel->IsActiveSelf()) return;
    taskPassTaskAreaHorizontal->Refresh(event.Type != TaskPassEventType::TaskPassTaskStateChange);
    if (isNewDay) OnFlyEnd({});  // it has paid the finished quests of the last one
}

void TaskPassMainMenuV2::ShowContents(const std::vector<MergeItemData>& items, Vector2 at,
                                      PromptBoxShowDirection side) {
    if (items.empty()) return;
    itemPromptBox->Init(items);
    itemPromptBox->ShowPromptBox(side, at);
    itemPromptBox->SetTriangleOffsetToMakeBoxInsideScreen(40);
}

TaskPassColumnEndlessChestV2* TaskPassMainMenuV2::GetEndlessChestScript() const {
    const ScrollColumn* last = scrollArea->GetColumn("TaskPassColumnEndlessChestV2");
    return last && last->Instance() ? last->Instance()->Find<TaskPassColumnEndlessChestV2>()
                                    : nullptr;
}

Vector2 TaskPassMainMenuV2::GetItemTargetPos(const MergeItemData&) {
    const TaskPassColumnEndlessChestV2* chest = GetEndlessChestScript();
    // Points fly to the bar that is counting. If that is the chest's but its row is not in place,
    // the head bar's position serves instead, even though that bar is hidden by then.
    const bool toChest = chest && TaskPassColumnEndlessChestV2::IsCounting();
    return (toChest ? chest->progressRoot : pointBar)->GetTransform().GetPosition();
}

void TaskPassMainMenuV2::OnFlyEnd(const MergeItemData&) {
    RefreshOrShowColumnAnim();
    pointBar->AnimateScoreProgress();
}

// ---- The premium pass

void TaskPassMainMenuV2::Refresh() {
    UpdateBPVIPLevelState();
    scrollArea->Refresh();
    CheckAndPlayEndlessChestUnlockTips();
}

void TaskPassMainMenuV2::UpdateBPVIPLevelState() {
    const bool isPremium = Pass().hasPurchaseBP, isSuper = Pass().hasPurchaseSuperBP;
    SetShown(activatedRoot, isSuper);
    SetShown(superPassImg, isSuper);
    SetShown(VIPPassImg, !isSuper);
    const bool isOver = Pass().endTimeStampInSecond <= Offers::Now();
    // At most one of the two buttons shows: activation without the premium pass, the upgrade with
    // it but without the super pass. After the pass's end both are gone.
    SetShown(activateButtton, !isPremium && !isOver);
    SetShown(upgradeButton, isPremium && !isSuper && !isOver);
    SetShown(pointBar, !TaskPassColumnEndlessChestV2::IsCounting());
}

void TaskPassMainMenuV2::ForceHideActivateButton() {
    SetShown(activateButtton, false);
    SetShown(upgradeButton, false);
}

void TaskPassMainMenuV2::OnActivateButttonClick() {
    // Both buttons lead here, so only a player who owns both passes is turned away.
    if (Pass().hasPurchaseBP && Pass().hasPurchaseSuperBP) return Log::Error("Already bought");
    GameManager::UI->ShowUIFormWithGlobalMask<TaskPassPurchaseMenuV2>();
}

void TaskPassMainMenuV2::OnBPPurchased() {
    SoundExtension::PlayAudio("SFX_BP_Unlock");
    // The bonus chest is tried only after the last endless chest's panel, so that the two never
    // open over each other.
    ClaimEndlessChests(
        On(Showing(), [this] { taskPassTaskAreaHorizontal->TryClaimBonusPointReward(); }));
}

void TaskPassMainMenuV2::CheckAndPlayEndlessChestUnlockTips() {
    // Without the super pass the flag is left alone, so the first Refresh after the purchase still
    // finds it false. That call sets it to true, and later ones show no tip.
    if (!Pass().hasPurchaseSuperBP || std::exchange(unlockedSuperVIPWhenShowInit, true)) return;
    Transform& tip = *endlessChestUnlockTip;
    const auto slideTo = [&tip](const Ref<Transform>& place) {
        return Motion::Move(tip, place->GetPosition(), 0.5f).Ease(Ease::InOutSine);
    };
    tip.SetPosition(hidePositionRef->GetPosition());
    SetShown(endlessChestUnlockTip, true);
    // The tip takes 1.5 seconds in all: 0.5 to slide in, 0.5 at rest and 0.5 to slide back, after
    // which it is hidden.
    Showing().Own(Sequence(*this)
                      .Append(slideTo(appearPositionRef))
                      .Wait(0.5f)
                      .Append(slideTo(hidePositionRef))
                      .OnComplete(On(this, [this] { SetShown(endlessChestUnlockTip, false); })));
}

// ---- From finished quests to new levels

void TaskPassMainMenuV2::FinishAllAutoClaimTasks() {
    for (const int id : TaskPassManager::GetAllFinishedDailyTasks())
        TaskPassManager::Instance().FinishTargetDailyTaskV2(id);
    SoundExtension::PlayAudio("merge_taskcomplete");
    // Confirming goes on exactly as escape does; the only difference is that the quests have been
    // paid by now.
    OnFinishTaskPanelClosed();
}

void TaskPassMainMenuV2::OnFinishTaskPanelClosed() {
    auto& panel = finishTaskPanel->FindOrAdd<GroupAlpha>();
    // Touches are let through at once, not after the fade; OnEscapeBtnClicked also takes this as
    // the sign that the panel is already closing.
    panel.blocksTouches = false;
    Showing().Own(Motion::Fade(panel, 0, 0.2f).OnComplete(On(this, [this] {
        SetShown(finishTaskPanel, false);
    })));
    taskPassTaskAreaHorizontal->Refresh(false);
    // With a new level, say 3 shown and 5 earned, the bar moves while the list scrolls. Without
    // one, the next step waits for the bar.
    if (Pass().taskPassAnimLevel < Pass().taskPassLevel) {
        pointBar->AnimateScoreProgress();
        return BeginWithGuideOrLevels();
    }
    // A chest that has become ready waits until the bar has moved.
    pointBar->AnimateScoreProgress(On(Showing(), [this] { BeginWithGuideOrLevels(); }));
}

void TaskPassMainMenuV2::BeginWithGuideOrLevels() {
    if (!TutorialFront::Get().IsFinished(MergeGuideType::MergeGuide_33_2)) {
        Transform& strip = taskPassTaskAreaHorizontal->scrollRect->GetTransform();
        const GuideTargets targets{
            .at = &strip, .area = &strip, .owner = &Showing(), .onFinished = On(Showing(), [this] {
                                                                   RefreshOrShowColumnAnim();
                                                               })};
        // If the tutorial step shows, its end starts the levels. If it declines, the code falls
        // through to start them directly, so the chain goes on either way.
        if (TutorialFront::Get().CheckAndShow(MergeGuideType::MergeGuide_33_2, targets)) return;
    }
    RefreshOrShowColumnAnim();
}

void TaskPassMainMenuV2::RefreshOrShowColumnAnim() {
    // A call during the animation is dropped, because EndColumnAnim refreshes the screen and
    // continues the chain anyway.
    if (InAnim()) return;
    if (Pass().taskPassAnimLevel < Pass().taskPassLevel) return ShowTaskPassColumnAnim();
    Refresh();
    AfterColumnAnim();
}

// One second for each new level, while the list scrolls along.
void TaskPassMainMenuV2::ShowTaskPassColumnAnim() {
    Showing().Mask(GlobalMaskReason::TaskPassAnim);
    speedUpTaskPassColumnAnim = false;
    const int from = std::max(Pass().taskPassAnimLevel, 0);
    // From 3 shown to 5 earned, the list scrolls for 2 seconds, level 4 lights up at once, level 5
    // after 1 second, and the end comes at 2.5. The target stops at the last column, so levels
    // beyond the list add no steps; with none at all there remains the half second's wait, while
    // the scroll still takes 1 second.
    const int to = std::min(Pass().taskPassLevel, scrollArea->Count() - 1);
    CenterLevel(static_cast<float>(std::max(to - from, 1)));
    Sequence levels(*this);
    for (int level = from + 1; level <= to; ++level) {
        const auto reach = [this, level] {
            // The shown level goes up before the row is refreshed, since the row reads it to
            // decide whether it is reached.
            GameManager::PlayerData->SetTaskPassAnimLevel(level);
            scrollArea->GetColumn(level)->Refresh(false);
            SoundExtension::PlayAudio("SFX_magic_pop_open_02");
        };
        levels.Call(On(this, reach)).Wait(1);
    }
    levelAnim =
        Showing().Own(levels.Wait(0.5f).OnComplete(On(this, &TaskPassMainMenuV2::EndColumnAnim)));
}

void TaskPassMainMenuV2::CenterLevel(float seconds) {
    Motion::Kill(*scrollArea->scrollRect);
    scrollArea->CenterTheTargetColumn(std::min(Pass().taskPassLevel, scrollArea->Count() - 1),
                                      seconds, Ease::Linear);
}

void TaskPassMainMenuV2::TryToSkipColumnAnim() {
    // Only the first press during an animation counts; the flag is cleared when the next animation
    // starts.
    if (!InAnim() || std::exchange(speedUpTaskPassColumnAnim, true)) return;
    levelAnim.Kill();
    CenterLevel(0.1f);
    GameManager::PlayerData->SetTaskPassAnimLevel(Pass().taskPassLevel);
    for (ScrollColumn* column : scrollArea->GetColumns()) column->Refresh(true);
    // The stopped sequence would have lifted the mask at its end, so a short one takes over that
    // duty. It also keeps InAnim true until the rows have settled.
    levelAnim = Showing().Own(
        Sequence(*this).Wait(0.5f).OnComplete(On(this, &TaskPassMainMenuV2::EndColumnAnim)));
}

void TaskPassMainMenuV2::EndColumnAnim() {
    // The loop may have stopped at the last column: with 32 columns and level 35 it reaches only
    // 31. Without this line the gap would remain and the same animation would start again at the
    // next refresh.
    GameManager::PlayerData->SetTaskPassAnimLevel(Pass().taskPassLevel);
    Showing().Unmask(GlobalMaskReason::TaskPassAnim);
    Refresh();
    AfterColumnAnim();
}

void TaskPassMainMenuV2::AfterColumnAnim() {
    CheckGuideForProgressRoot();
    // The conditions are checked when the offer's turn comes, after the chests, as a purchase or a
    // tutorial step may have come in between. Owners of the premium pass get no offer.
    const Action<> offer = On(Showing(), [this] {
        if (Pass().hasPurchaseBP || TutorialFront::Get().HasCurrentStep()) return;
        if (PlayerBehaviorModel::Instance().CheckNeedToPopPurchase()) OnActivateButttonClick();
    });
    ClaimEndlessChests(
        On(Showing(), [=, this] { taskPassTaskAreaHorizontal->TryClaimBonusPointReward(offer); }));
}

void TaskPassMainMenuV2::ClaimEndlessChests(Action<> done) {
    // Claims one chest, shows its panel and calls itself when that is done. With two chests due
    // there are two panels, and the third call finds none and runs `done`.
    if (!TaskPassManager::Instance().ClaimFirstEndlessChestReward()) return done();
    OfferFlow::Present(On(Showing(), [=, this] { ClaimEndlessChests(done); }),
                       RewardPanelType::TaskPassEndlessChestRewardPanel, true);
}

void TaskPassMainMenuV2::CheckGuideForProgressRoot() {
    using enum MergeGuideType;
    if (!TutorialFront::Get().IsFinished(MergeGuide_33_4)) {
        // The end of this step calls the method again, which then finds it finished and moves on
        // to the next.
        TutorialFront::Get().CheckAndShow(
            MergeGuide_33_4,
            {.area = guideReference->TryGetGuideReference_33_4(),
             .owner = &Showing(),
             .onFinished = On(Showing(), [this] { CheckGuideForProgressRoot(); })});
    } else if (Pass().hasPurchaseBP) {
        // Owners of the premium pass have no activate button for this step to point at, so it is
        // marked finished without being shown.
        TutorialFront::Get().MarkFinished(MergeGuide_33_5);
    } else {
        TutorialFront::Get().CheckAndShow(MergeGuide_33_5,
                                          {.at = &activateButtton->GetTransform()});
    }
}
