/*
 * Shows the sale's state and plays its rewards; the rules stay in the model. The main panel
 * redraws on each state event while Part 1 runs and closes when it ends, flying into the entrance
 * button if it was not opened by a tap. The reward panel takes its data in OnInit, and OnShowInit
 * then plays one timed sequence that opens the chest, releases the reward and hides the form.
 */
#include "events/recycle/jumble/RecycleTaskV2Screens.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/recycle/jumble/RecycleTaskV2Entrance.h"
#include "events/recycle/jumble/RecycleTaskV2Model.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "merge/props/views/collecting/CollectFlights.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/UIGroup.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/sliders/EasyProgressBar.h"

FIELDS_OF_AFTER(RecycleTaskV2MainPanel, Popup, progressBar, progressText, okButton,
                rewardPart2TimeTimer, descLocalize)
FIELDS_OF_AFTER(RecycleTaskV2NotEndPanel, Popup, okButton)
FIELDS_OF_AFTER(RecycleTaskV2RewardPanel, UIForm, giftSkeleton, giftTargetPos,
                rewardFlyerDisplayPos, flyer, giftBoomEffect)

namespace {
RecycleTaskV2Model& Model() {
    return RecycleTaskV2Model::Instance();
}
}  // namespace

// Without data the panel counts as an announcement. isClosing is set back here, or a panel shown
// again would refuse to close.
void RecycleTaskV2MainPanel::OnOpen(const Value& userData) {
    openByClick = userData.Or(false);
    isClosing = false;
    Bind(okButton, &RecycleTaskV2MainPanel::OnCloseClicked);
    CountDownTo(Model().Data.part1EndTimestamp);
    GameManager::Event->Subscribe<RecycleTaskV2StateChangedEventArgs>(On(Showing(), [this] {
        // When Part 1 ends the score is reset, so a redraw would show an empty bar; the panel
        // closes instead.
        if (Model().Part1Active()) {
            Refresh();
        } else {
            OnCloseClicked();
        }
    }));
    Refresh();
}

void RecycleTaskV2MainPanel::Refresh() {
    const int required = Model().Stage1ScoreThreshold();
    descLocalize->SetParameterValue("0", std::to_string(required));
    progressText->SetText(Format("{0}/{1}", Model().Data.stage1Score, required));
    progressBar->SetValue(Model().RoundShare());
    // It is never updated, and so shows a length of time.
    rewardPart2TimeTimer->StartCountdown(TimeUtil::GetRecentTimeStampInSeconds() +
                                         Model().GetRewardPart2Time());
}

// Ending Part 1 raises an event whose handler may already close the panel; the second call is then
// stopped by isClosing.
void RecycleTaskV2MainPanel::OnTimeOver() {
    Model().TryEndPart1IfNeeded();
    OnCloseClicked();
}

void RecycleTaskV2MainPanel::OnCloseClicked() {
    // The button, the state event and the countdown can all lead here, and only the first may
    // start the flight.
    if (std::exchange(isClosing, true)) return;
    const Ref<RecycleTaskV2Entrance> entrance = RecycleTaskV2Entrance::Find();
    if (openByClick || !entrance) return HideThisForm();
    Showing().Mask(GlobalMaskReason::PackAnim);
    // The flight leaves the panel at scale 0 on top of the button. Its place is noted before the
    // move begins and put back when the showing ends.
    Showing().AtEnd(On(this, [this, home = cachedTransform->GetLocalPosition()] {
        cachedTransform->SetLocalPosition(home);
        cachedTransform->SetScale(1);
    }));
    // The dip takes 1/6 second and the flight 8/15, together 0.7, so the background fade that
    // starts at 0 finishes with them.
    Showing().Own(
        Sequence(*this)
            .Append(Motion::Scale(*cachedTransform, 0.88f, 1 / 6.0f).Ease(Ease::InOutSine))
            .Append(Motion::Move(*cachedTransform, entrance->button->GetTransform().GetPosition(),
                                 8 / 15.0f)
                        .Ease(Ease::InExpo))
            .Join(Motion::Scale(*cachedTransform, 0, 8 / 15.0f).Ease(Ease::InExpo))
            .Insert(0, Motion::Fade(*bgImage, 0, 0.7f).Ease(Ease::InQuad))
            .OnComplete(On(this, [this, entrance] {
                GameManager::UI->HideUIForm(this);
                // The entrance is tested again because it may have gone during the flight.
                if (entrance) entrance->PlayAbsorbFeedback();
            })));
}

void RecycleTaskV2NotEndPanel::OnOpen(const Value&) {
    Bind(okButton, &RecycleTaskV2NotEndPanel::OnCloseClicked);
    // The end is read once. With Part 1 over no round can complete, so stage 2 is not extended any
    // more.
    CountDownTo(Model().Data.stage2EndTimestamp);
}

// ---- The reward panel

void RecycleTaskV2RewardPanel::OnInit(UIGroup* group, const Action<>& ready,
                                      const Value& userData) {
    reward = userData.Or(RecycleTaskV2Reward());
    // What both errors name is this `reward`.
    if (!userData.As<RecycleTaskV2Reward>()) {
        Log::Error("userDatas is null or userDatas.Length != 3");
    } else if (reward.item.itemNum < 1) {
        Log::Error("rewardItemDataCache is null and propLogicCache is null");
    }
    giftSkeleton->SetSkin(reward.chestSkin);
    giftSkeleton->PlayClip("idle", true);
    // Keeps the chest out of sight until OnShowInit has put it at its starting place.
    giftSkeleton->GetTransform().SetScale(0);
    flyer->GetObject().SetActive(false);
    giftBoomEffect->SetActive(false);
    UIForm::OnInit(group, ready, userData);
}

void RecycleTaskV2RewardPanel::OnShowInit() {
    UIForm::OnShowInit();
    giftSkeleton->GetTransform().SetPosition(reward.chestPosition);
    giftSkeleton->GetTransform().SetScale(0.25f);
    // The chest lands at 0.65 seconds, opens at 0.783 and lets the reward out at 1.15. The reward
    // leaves its display place at 1.7, so a longer flight in ReleaseReward also needs a later
    // shrink at 2.33, after which the form hides.
    Showing().Own(Sequence(*this)
                      .Insert(0.05f, Motion::Move(*giftSkeleton, giftTargetPos->GetPosition(), 0.6f)
                                         .Ease(Ease::InBack))
                      .Insert(0.05f, Motion::Scale(*giftSkeleton, 1, 0.6f).Ease(Ease::InBack))
                      .InsertCall(0.783f, On(this, [this] { giftSkeleton->PlayClip("open"); }))
                      .InsertCall(1.15f, On(this, [this] { ReleaseReward(); }))
                      .Insert(2.33f, Motion::Scale(*giftSkeleton, 0, 0.2f))
                      .OnComplete(On(this, [this] { GameManager::UI->HideUIForm(this); })));
}

void RecycleTaskV2RewardPanel::ReleaseReward() {
    // Without an item the chest still opens and the form still closes, but nothing flies out.
    if (reward.item.itemNum < 1) return;
    SoundExtension::PlayAudio("Veli_SE");
    giftBoomEffect->SetActive(true);
    flyer->InitWithNoPlusNorx(reward.item);
    // The amount is shown for energy only; a prop appears as a bare icon.
    flyer->itemNumText->GetObject().SetActive(reward.item.IsEnergy());
    Showing().AtEnd(On(flyer.Get(), &UISingleItem::OnRelease));
    Transform& icon = flyer->GetTransform();
    icon.GetObject().SetActive(true);
    icon.SetPosition(giftTargetPos->GetPosition());
    icon.SetScale(0.2f);
    Sequence flight(*this);
    flight.Append(Motion::Scale(icon, 1.4f, 0.25f))
        .Join(Motion::Move(icon, rewardFlyerDisplayPos->GetPosition(), 0.25f))
        .Wait(0.3f);
    // Energy shrinks away and goes on as a collecting flight from the same spot, while a prop's
    // icon itself is flown home by its gift. The callback may keep the reference to icon, since it
    // names the flyer's own transform and not a local copy.
    if (reward.item.IsEnergy()) {
        flight.Append(Motion::Scale(icon, 0, 0.15f)).Call(On(this, [this, &icon] {
            CollectFlights::FlyClaimed(reward.item, icon.GetPosition());
        }));
    } else {
        flight.Append(reward.gift.FlyHome(icon, 0.3f, "Effect_RiderTavi_DropLight")).Call([] {
            SoundExtension::PlayAudio("Veli_SE");
        });
    }
    Showing().Own(flight);
}
