/*
 * Shows the running week as a window with a tab for each day, the tasks of the chosen day, the
 * ribbon bar and the star streak. OnOpen fills it from the manager, and OnShowInit then moves the
 * parts in. The first opening of a day differs from later ones: it shows today's tasks as locked,
 * unlocks them before the player's eyes and then breaks a lost star if there is one. Later
 * openings claim at once what the bar has reached. Rows are built anew whenever a day is selected,
 * and OnRelease gives back all that the window has taken.
 */
#include "events/sevenday/screens/SevenDayChallengePopUp.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/sevenday/SevenDayChallengeBehaviours.h"
#include "events/sevenday/SevenDayChallengeManager.h"
#include "events/sevenday/SevenDayChallengeModel.h"
#include "events/sevenday/screens/SevenDayChallengeProgressBar.h"
#include "events/sevenday/screens/SevenDayChallengeWidgets.h"
#include "events/sevenday/screens/SevenDayChallengeWinningStreakRoot.h"
#include "events/wheelv2/screens/WheelTokenPrompt.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/steps/TaskComponent.h"
#include "merge/ui/routes/MergeItemInfoMenu.h"
#include "merge/ui/routes/page/MergeRouteMenu.h"
#include "rewards/RewardManager.h"
#include "ui/GameUIComponent.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"
#include "ui/flights/receivers/FlyReceiver.h"
#include "ui/widgets/items/PropRouteArguments.h"
#include "ui/widgets/prompts/ItemPromptBox.h"

FIELDS_OF(SevenDayChallengeDayToggle, button, selectedRoot, redPointRoot, greenCheckRoot,
          lockSkeleton, dayText, redPointNumText)
FIELDS_OF_AFTER(SevenDayChallengePopUp, Popup, backImg, titleImg, countdownBackImage, titleSkeleton,
                mainPartRoot, contentText, totalProgressBar, tokenReceiver, propParent,
                propTemplate, dayToggles, togglesRoot, togglesRootStartRef, togglesRootEndRef,
                textPromptBox, itemPromptBox, tokenPrompt, starLostRoot, winningStreakRoot)

namespace {
constexpr int PromptMargin = 40;
constexpr float UnlockSeconds = 2;
constexpr float LongestFlight = 2;
constexpr float LowerWithoutStreak = 110;

SevenDayChallengeManager& Manager() {
    return SevenDayChallengeManager::Instance();
}
}  // namespace

// The point and the check appear only on open days. Tasks of a later day may already be finished,
// and a day without tasks counts as all claimed, so either mark could otherwise show beside the
// lock.
void SevenDayChallengeDayToggle::Show(int day, bool isSelected) {
    const bool isUnlocked = day <= Manager().CalculateRecentDay();
    const int toClaim = Manager().GetTargetDayCanClaimTaskNum(day);
    dayText->SetText(std::to_string(day));
    selectedRoot->SetActive(isSelected);
    lockSkeleton->GetObject().SetActive(!isUnlocked);
    redPointRoot->SetActive(isUnlocked && toClaim > 0);
    redPointNumText->SetText(std::to_string(toClaim));
    greenCheckRoot->SetActive(isUnlocked && Manager().GetTargetDayIsAllClaimed(day));
}

// Show hides the lock of an open day, so this has to follow it and bring the lock back before
// PlayUnlockAnim can open it.
void SevenDayChallengeDayToggle::PrepareForUnlockAnim() {
    lockSkeleton->ClearTrack();
    lockSkeleton->GetObject().SetActive(true);
}

void SevenDayChallengeDayToggle::PlayUnlockAnim() {
    lockSkeleton->PlayClip("active");
}

bool SevenDayChallengePopUp::CanOpen() {
    // Comes first because it can open a week that is due, and so that today's visit is in the
    // numbers the window will show.
    Manager().TryUpdateLoginTask();
    // Asks only for a schedule, not for a running week. OnOpen uses that schedule without testing
    // it again.
    return Manager().ScheduleData();
}

void SevenDayChallengePopUp::OnOpen(const Value&) {
    // Read before RecordPopUp, which would turn the answer round. While a lost star is waiting,
    // each opening counts as the first one.
    isFirstOpeningToday = !Manager().TodayHasPopUp();
    if (isFirstOpeningToday) Manager().RecordPopUp();
    Dress(*backImg, "SDC_Back_{0}");
    Dress(*titleImg, "SDC_Title_{0}");
    Dress(*countdownBackImage, "SDC_CountDown{0}");
    Dress(*totalProgressBar->finalRewardImage, "box_dailychallenge_gift_{0}");
    Dress(*winningStreakRoot->closedChest->Find<Image>(), "SDC_Chest{0}");
    Dress(*winningStreakRoot->openedChest->Find<Image>(), "SDC_ChestOpen{0}");
    titleSkeleton->Load(Format("SDC_TitleSkeleton_{0}", Manager().ScheduleData()->skinID));
    titleSkeleton->PlayClip("idle", true);
    // Only a week with lottery rewards can hand out wheel tokens, so the prompt is left unopened
    // in other weeks.
    if (Manager().ScheduleData()->lotteryReward > 0) tokenPrompt->OnOpen(Showing());
    for (const auto& tab : dayToggles) {
        Dress(*tab->button->GetObject().Find<Image>(), "SDC_Tab{0}Normal");
        Dress(*tab->selectedRoot->Find<Image>(), "SDC_Tab{0}Selected");
    }
    CountDownTo(Manager().ScheduleData()->EndMomentTimeStamp());
    // Days count from 1 and toggles from 0. Each callback holds its own copy of the day.
    for (int day = 1; day <= std::ssize(dayToggles); ++day)
        Bind(dayToggles[day - 1]->button, On(Showing(), [this, day] { SelectDay(day); }));
    totalProgressBar->OnInit(*this);
    // The bar moves when flying ribbons land, not at the moment of the claim.
    tokenReceiver->RegisterOnFlyEndCallback(
        On(Showing(), [this] { totalProgressBar->UpdateProgress(); }));
    winningStreakRoot->OnInit(*this);
    // Without a star to win, the main part sits 110 lower.
    mainPartRoot->SetAnchoredPosition({0, Manager().HasStarReward() ? 0 : -LowerWithoutStreak});
    starLostRoot->GetObject().SetActive(false);
    // OnUpdate compares with this day to notice the next one, so it is set before the first
    // update.
    today = Manager().CalculateRecentDay();
    SelectDay(DayToShow(), isFirstOpeningToday);
}

void SevenDayChallengePopUp::Dress(Image& image, const char* picture) {
    // Each picture gets a slot of its own, which stays in the list until OnRelease lets it go.
    pictures.emplace_back().Load(image, SevenDayChallengeBehaviours::SkinPicture(picture),
                                 Loads().Add(), false);
}

// The earliest past day with something to claim, otherwise today: on day 4 with finished tasks on
// days 2 and 3 it gives 2. The first opening of a day skips the search, because it is today's
// tasks that get unlocked.
int SevenDayChallengePopUp::DayToShow() const {
    const int today = Manager().CalculateRecentDay();
    for (int day = 1; day < today && !isFirstOpeningToday; ++day)
        if (Manager().GetTargetDayCanClaimTaskNum(day) > 0) return day;
    return today;
}

void SevenDayChallengePopUp::OnShowInit() {
    Popup::OnShowInit();
    constexpr float Seconds = 0.3f;
    const auto grow = [](Component& part) {
        // The part is shrunk before its motion is made, so that it does not flash at full size
        // while it waits for its turn.
        part.GetTransform().SetScale(0);
        return Motion::Scale(part, 1, Seconds).Ease(Ease::OutBack);
    };
    togglesRoot->SetPosition(togglesRootStartRef->GetPosition());
    contentText->alpha = 0;
    // The last motion starts at 0.35 and takes 0.3 seconds, so everything stands in place after
    // 0.65.
    Showing().Own(
        Sequence(*this)
            .Insert(0.2f, grow(*totalProgressBar))
            .Insert(0.2f, Motion::Move(*togglesRoot, togglesRootEndRef->GetPosition(), Seconds)
                              .Ease(Ease::OutBack))
            .Insert(0.3f, Motion::Fade(*contentText, 1, Seconds))
            .Insert(0.35f, grow(*winningStreakRoot)));
    if (!isFirstOpeningToday) return totalProgressBar->ClaimWhatIsReached();

    // Keeps taps away until AfterUnlock lifts the mask under the same reason. Row i starts i
    // tenths of a second late, the fifth at 0.4, which leaves it 1.6 of the 2 seconds.
    Showing().Mask(GlobalMaskReason::SevenDayWaitingForUnlockAnim);
    for (std::size_t i = 0; i < propList.size(); ++i)
        propList[i]->PlayUnlockAnim(0.1f * static_cast<float>(i));
    GameManager::Task->AddDelayTriggerTask(UnlockSeconds, On(Showing(), [this] { AfterUnlock(); }));
}

void SevenDayChallengePopUp::AfterUnlock() {
    Showing().Unmask(GlobalMaskReason::SevenDayWaitingForUnlockAnim);
    if (!Manager().HasLostStarToShow()) return;
    auto& model = SevenDayChallengeModel::Instance();
    // Cleared and saved before the star breaks, so the loss is shown once. Until this point
    // TodayHasPopUp stays false, and a window closed early shows it again next time.
    model.Data.havelostStarNeedToAnim = false;
    model.SaveToLocal();
    starLostRoot->ShowStarLost(winningStreakRoot->TakeLostStar(), Showing());
}

// With asLocked the rows of an open day are drawn as locked, ready for the unlocking. Without it
// the day alone decides.
void SevenDayChallengePopUp::SelectDay(int day, bool asLocked) {
    selectedDay = day;
    ShowTabs();
    ReleaseRows();
    auto tasks = Manager().TasksOfDay(day);
    // A finished task 1005 keeps the key 1005, an unfinished 1001 gets 101001 and a claimed 1002
    // gets 201002, so they appear in that order. Within each group the lower ID comes first.
    std::ranges::sort(tasks, {}, &SevenDayChallengeTaskProgressData::CalculateSortValue);
    for (const auto& task : tasks) {
        SceneObject& copy = propTemplate->GetObject().Copy(propParent.Get());
        copy.SetActive(true);
        SevenDayChallengeProp& row = *copy.Find<SevenDayChallengeProp>();
        row.ApplyInfo(task.taskID, *this, !asLocked && day <= Manager().CalculateRecentDay());
        // The size is read before the row is added, so the first row enters at once and the third
        // after 0.2 seconds.
        row.PlayEnterAnim(0.1f * static_cast<float>(propList.size()));
        propList.emplace_back(&row);
    }
    propParent->GetTransform().SetAnchoredPosition({0, 0});
}

void SevenDayChallengePopUp::ShowTabs() {
    for (int day = 1; day <= std::ssize(dayToggles); ++day)
        dayToggles[day - 1]->Show(day, day == selectedDay);
}

void SevenDayChallengePopUp::ReleaseRows() {
    // Empties the member first, so the list never holds a row that is being destroyed, and
    // SelectDay counts its delays from 0 again.
    for (const auto& row : std::exchange(propList, {})) {
        row->OnRelease();
        row->GetObject().SetActive(false);
        row->GetObject().Destroy();
    }
}

// The bar claims when the ribbons land; the delay is for a task that pays none.
void SevenDayChallengePopUp::OnPropClaimReward() {
    // Only the tabs are redrawn, for their counts and checks; the list is not sorted again while
    // the player is claiming.
    ShowTabs();
    // No mask goes up when the bar has nothing to give, and the player can claim the next task
    // straight away.
    if (!Manager().CheckHaveProgressRewardToClaim()) return;
    Showing().Mask(GlobalMaskReason::SevenDayWaitingForProgressReward);
    GameManager::Task->AddDelayTriggerTask(
        LongestFlight, On(Showing(), [this] { totalProgressBar->UpdateProgress(); }));
}

// ---- Prompts

void SevenDayChallengePopUp::ShowTextPrompt(Vector2 place, const std::string& term) {
    textPromptBox->SetText(term);
    textPromptBox->ShowPromptBox(PromptBoxShowDirection::Up, place);
    textPromptBox->SetTriangleOffsetToMakeBoxInsideScreen(PromptMargin);
}

void SevenDayChallengePopUp::ShowItemPrompt(Vector2 place, const std::vector<MergeItemData>& items,
                                            PromptBoxShowDirection direction) {
    itemPromptBox->Init(items);
    itemPromptBox->ShowPromptBox(direction, place);
    itemPromptBox->SetTriangleOffsetToMakeBoxInsideScreen(PromptMargin);
}

// The first kind that fits decides, and a reward of none of these kinds opens nothing.
void SevenDayChallengePopUp::ExplainReward(const MergeItemData& reward, Vector2 place) {
    if (reward.IsLotteryWheelV2Token()) return tokenPrompt->ShowAt(place);
    if (reward.IsSevenDayTaskToken()) return ShowTextPrompt(place, "Item.ChoreRibbon.About");
    if (reward.IsMergeProp())
        GameManager::UI->ShowUIFormWithGlobalMask<MergeRouteMenu>(
            {}, {}, PropRouteArguments{reward.itemID, false});
    else if (reward.IsJokerCard() || reward.IsAccelerateItem())
        GameManager::UI->ShowUIFormWithGlobalMask<MergeItemInfoMenu>({}, {}, reward);
}

void SevenDayChallengePopUp::HidePrompts() {
    textPromptBox->HidePromptBox();
    itemPromptBox->HidePromptBox();
}

void SevenDayChallengePopUp::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
    // Checked on every update, so a day that begins while the window is open is noticed. The day
    // is held at 7, so nothing more unlocks when the week runs out.
    if (today != Manager().CalculateRecentDay()) UnlockNextDay();
}

void SevenDayChallengePopUp::UnlockNextDay() {
    // Set first, or the next update would unlock the same day again. The visit is then counted
    // before the rows are rebuilt, and the player stays on the day that was selected.
    today = Manager().CalculateRecentDay();
    Manager().TryUpdateLoginTask();
    SelectDay(selectedDay);  // a visit counts for the tasks of every day
}

// ---- Closing

void SevenDayChallengePopUp::OnCloseClicked() {
    GameManager::Event->Fire(AdditionalPropAddEventArgs{});
    HideThisForm();
}

void SevenDayChallengePopUp::OnRelease() {
    ReleaseRows();
    HidePrompts();
    itemPromptBox->OnRelease();
    totalProgressBar->OnRelease();
    for (ImageSlot& picture : pictures) picture.Release();
    pictures.clear();
    // Flying rewards belong to RewardManager and not to the window, so they are taken down by
    // their tag.
    RewardManager::Instance().HideSimpleFlyRewardWithTag(FlightTag);
    Popup::OnRelease();
}
