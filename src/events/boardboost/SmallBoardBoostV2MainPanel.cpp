/*
 * Shows the boost from the model's saved steps, plays those reached since the last showing and
 * leads a won boost on to its chest. OnOpen first lays out the old position, then the step clips
 * run one after another, each handing over to the next through a callback. A global mask covers
 * the steps and is lifted either when they end or just before the rewards are shown. After a
 * start, closing by the button sends a copy of the target to the host's level bar instead of just
 * hiding the panel.
 */
#include "events/boardboost/SmallBoardBoostV2MainPanel.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "events/boardboost/SmallBoardBoostV2ItemSlot.h"
#include "events/boardboost/SmallBoardBoostV2Model.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/StepLease.h"
#include "rewards/RewardManager.h"
#include "ui/GameUIComponent.h"
#include "ui/bars/HeadPortrait.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/items/RewardPreviewer.h"

FIELDS_OF_AFTER(SmallBoardBoostV2MainPanel, Popup, closeButton2, itemSlots, animSlot, rootCG,
                rewardPreviewer, headPortrait, stepBar, countdownFollowerMinuteText,
                countdownFollowerSecondText, timeLeftRoot)

namespace {
using Panel = SmallBoardBoostV2MainPanel;

constexpr int First = 0, Middle = 1, Last = 2;  // positions of the slots
constexpr auto StepMask = GlobalMaskReason::SmallBoardBoostV2BoostStepAnim;
constexpr ChestScene BoostChest{"open4", nullptr, 0.45f, 0.45f, ChestTitle::BeforeRewards,
                                "idle4", 0.4f};

SmallBoardBoostV2Model& Boost() {
    return SmallBoardBoostV2Model::Instance();
}
}  // namespace

SmallBoardBoostV2RewardPanel::SmallBoardBoostV2RewardPanel() : ClaimChestPanel(BoostChest) {}

void SmallBoardBoostV2RewardPanel::Enter() {
    // The chest starts where the reward was previewed, as long as the main panel is still there;
    // the place is set before the base class enters.
    if (const auto* panel = GameManager::UI->GetUIForm<Panel>())
        chestStartTransRef->SetPosition(panel->rewardPreviewer->GetTransform().GetPosition());
    ClaimChestPanel::Enter();
}

void Panel::Open(Ref<Transform> attachment, Action<> closed) {
    // Without a config there is nothing to show, so `closed` runs at once and the host's flow goes
    // on.
    if (!Boost().GetCurrConfig()) return closed();
    const auto shown = [=](Panel& panel) {
        panel.SetPlayBoostStartAnim(attachment);
        panel.onHideCompleteAction.Append(closed);
    };
    GameManager::UI->ShowUIFormWithGlobalMask<Panel>(Always(shown), closed);
}

bool Panel::CanOpen() {
    return Boost().GetCurrConfig() != nullptr;
}

void Panel::OnOpen(const Value&) {
    // This needs a config; CanOpen answers false when there is none.
    const SmallBoardBoostV2Config& config = *Boost().GetCurrConfig();
    stepCount = config.StepCount();
    Bind(closeButton2, &Panel::OnCloseClicked);
    // The fade before the chest leaves this alpha at 0 and the start flight does the same to
    // `rootCG`, so both are set back for a panel that is shown again.
    GetObject().FindOrAdd<GroupAlpha>().alpha = 1;
    rootCG->alpha = 1;
    LayOutSlots();
    rewardPreviewer->OnInit();
    rewardPreviewer->SetRewards(config.Reward());

    const int shown = Boost().GetLastStepShown();
    stepBar->PlayClip(shown != 0 ? "idle1" : "idle0", true);
    // The last slot stands for the target whatever the step count. Shown step 1 is the last slot
    // in a boost of one step, but the middle one in a boost of two.
    const int position = shown >= stepCount ? Last : shown;
    headPortrait->Refresh();
    headPortrait->GetTransform().SetScale(1);
    headPortrait->GetTransform().SetPosition(itemSlots[position]->portraitRef->GetPosition());

    // Beyond hiding the time, this records whether the panel opened on a running boost; OnTimeOver
    // reads it back.
    timeLeftRoot->SetActive(Boost().IsInBoost());
    CountDownTo(Boost().GetEndTime());
    // Starting at a full second makes the first OnUpdate copy the countdown at once.
    followerTimer = 1;
    PlayBoostStepAnim();
}

void Panel::LayOutSlots() {
    animSlot->GetObject().SetActive(false);
    // Only boosts of one or two steps fit the three slots. With one step the middle slot is hidden
    // and the last one gets step 1; with two they get steps 0, 1 and 2. `animSlot` gets the same
    // step as the last slot, as it is the target that flies.
    if (stepCount != 1 && stepCount != 2) return;
    itemSlots[First]->OnInit(0);
    itemSlots[Middle]->GetObject().SetActive(stepCount == 2);
    if (stepCount == 2) itemSlots[Middle]->OnInit(1);
    itemSlots[Last]->OnInit(stepCount);
    animSlot->OnInit(stepCount);
}

// The step counts as shown before it plays, so that it never plays twice.
void Panel::PlayBoostStepAnim() {
    const int reached = Boost().GetCurrStep(), shown = Boost().GetLastStepShown();
    if (shown >= reached) return;
    Boost().SetLastStepShown(reached);
    Showing().Mask(StepMask);

    const Action<> claim = On(Showing(), [this] { TryClaimBoostReward(); });
    const Action<> secondStep =
        On(Showing(), [=, this] { PlayStep("action2", Middle, Last, claim); });
    const Action<> rest = On(Showing(), [this] { Showing().Unmask(StepMask); });
    // One step goes straight from first to last. Of two steps, 0 to 1 plays action1 and lifts the
    // mask, 0 to 2 plays action1, action2 and then the claim, and 1 to 2 plays action2 and the
    // claim. The claim lifts the mask itself, after its fade.
    if (stepCount == 1)
        PlayStep("action3", First, Last, claim);
    else if (shown == 0)
        PlayStep("action1", First, Middle, reached == 1 ? rest : secondStep);
    else
        secondStep();
}

void Panel::PlayStep(const char* clip, int indexFrom, int indexTo, Action<> next) {
    SoundExtension::PlayAudio("SBBV2SE_Light");
    // The slots and the portrait change at the clip's "step" event, in the middle of the movement,
    // while `next` waits for the clip's end.
    stepBar->PlayClip(clip)
        .OnEvent("step", On(Showing(), [=, this] { OnStepBarAnimEvent(indexFrom, indexTo); }))
        .OnComplete(std::move(next));
}

void Panel::OnStepBarAnimEvent(int indexFrom, int indexTo) {
    // Refresh reads the last step shown, which is already the final one. When both steps play in a
    // row, the middle slot therefore turns to finished at once and not to current.
    itemSlots[indexFrom]->Refresh();
    itemSlots[indexTo]->Refresh();
    itemSlots[indexTo]->PlayChangeParticle();
    SoundExtension::PlayAudio(indexTo == Last ? "SBBV2SE_Fin" : "SBBV2SE_Mid");
    MovePortraitToTarget(indexTo);
}

void Panel::MovePortraitToTarget(int position) {
    const auto jump = [=, this] {
        headPortrait->GetTransform().SetPosition(itemSlots[position]->portraitRef->GetPosition());
    };
    // The portrait shrinks to nothing, changes place while it can't be seen, and grows again, 0.2
    // s in all.
    Showing().Own(Sequence(*headPortrait)
                      .Append(Motion::Scale(*headPortrait, 0, 0.1f).Ease(Ease::InBack))
                      .Call(On(Showing(), jump))
                      .Append(Motion::Scale(*headPortrait, 1, 0.1f).Ease(Ease::OutBack)));
}

// The reward was credited at the success and only waits to be shown.
void Panel::TryClaimBoostReward() {
    const auto showChest = [this] {
        Showing().Unmask(StepMask);
        RewardManager::Instance().ShowNeedGetRewards(
            RewardPanelType::SmallBoardBoostV2RewardPanel, false,
            On(Showing(), [this] { GameManager::UI->HideUIForm(this); }));
    };
    constexpr float Pause = 0.5f, Fade = 0.2f;
    Dusk::LeaveOf(*this, Pause + Fade);  // the chest stands in the dark, too
    // The panel stays as it is for 0.5 s and fades for 0.2 s, so the chest is asked for after 0.7
    // s. The mask must last until then, or the player could close the panel in between.
    Showing().Own(Motion::Fade(*GetObject().Find<GroupAlpha>(), 0, Fade)
                      .Delay(Pause)
                      .OnComplete(On(Showing(), showChest)));
}

void Panel::OnCloseClicked() {
    // The target is set when Open has shown the panel, so a panel opened by a tap on the level bar
    // simply hides.
    if (boostStartAnimTarget)
        PlayBoostStartAnim();
    else
        HideThisForm();
}

// A boost that is won has no time left either, but its chest is still to come.
void Panel::OnTimeOver() {
    if (timeLeftRoot->IsActiveSelf()) HideThisForm();
}

void Panel::PlayBoostStartAnim() {
    Showing().Mask(GlobalMaskReason::SmallBoardBoostV2BoostStartAnim);
    Transform& slot = animSlot->GetTransform();
    // The copy takes the place and angle of the last slot before it is switched on, so that it
    // seems to be that slot which lifts off.
    slot.SetPosition(itemSlots[Last]->GetTransform().GetPosition());
    slot.SetAngles(itemSlots[Last]->GetTransform().GetAngles());
    slot.SetScale(1);
    animSlot->GetObject().SetActive(true);
    animSlot->Refresh();

    // The event goes out once the panel is told to hide; the widget in the level bar answers it
    // with its particles.
    const auto arrive = [this] {
        GameManager::UI->HideUIForm(this);
        GameManager::Event->Fire(CommonEventType::SmallBoardBoostV2ProgressBarShown);
    };
    // The place is read once, so the level bar has to stay where it is during the flight.
    const Vector2 target = boostStartAnimTarget->GetPosition();
    // The rest fades in the first 0.2 s. The slot then grows until 0.5 s and shrinks until 0.9 s,
    // while it moves from 0.2 s and turns upright from 0.3 s, both also ending at 0.9 s. The panel
    // hides 0.25 s after that.
    Showing().Own(Sequence(*this)
                      .Insert(0, Motion::Fade(*rootCG, 0, 0.2f))
                      .Insert(0.2f, Motion::Scale(slot, 1.75f, 0.3f))
                      .Insert(0.5f, Motion::Scale(slot, 0.45f, 0.4f).Ease(Ease::InCubic))
                      .Insert(0.2f, Motion::Move(slot, target, 0.7f).Ease(Ease::InBack))
                      .Insert(0.3f, Motion::Rotate(slot, 0, 0.6f).Ease(Ease::InOutBack))
                      .InsertCall(0.9f, [] { SoundExtension::PlayAudio("SBBV2SE_Start"); })
                      .InsertCall(1.15f, On(Showing(), arrive)));
}

void Panel::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
    followerTimer += realElapseSeconds;
    if (followerTimer < 1) return;
    // Keeping the remainder holds the rhythm of one second. After a long frame, 3.4 becomes 0.4
    // and the text is copied once, not three times.
    followerTimer = std::fmod(followerTimer, 1.f);
    CopyCountdown();
}

void Panel::CopyCountdown() {
    const std::string& time = countdownTimer->timeText->GetText();
    // "12:34" gives "12" and "34". A text without a colon leaves both fields as they were.
    const std::size_t colon = time.find(':');
    if (colon == std::string::npos) return;
    countdownFollowerMinuteText->SetText(time.substr(0, colon));
    countdownFollowerSecondText->SetText(time.substr(colon + 1, 2));
}

void Panel::OnRelease() {
    for (auto& slot : itemSlots) slot->OnRelease();
    animSlot->OnRelease();
    // A target left here would make a later showing close with a flight that nobody asked for.
    boostStartAnimTarget = nullptr;
    headPortrait->Release();
    rewardPreviewer->OnRelease();
    Popup::OnRelease();
}
