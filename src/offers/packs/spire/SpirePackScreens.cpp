/*
 * Shows the climb and the questions of its last chance, and plays the completion of a step. A tap
 * on the main panel goes to the model first; if the step is taken, its rewards are presented, the
 * bee flies to it, and AfterFlight ends the pack when no step is left. From the presentation until
 * the landing isCompletingStep holds back taps, closing and refreshes by event. The panel
 * remembers the period it was opened for, so it does not act on a later window. The last-chance
 * panels receive that period, the step and the callbacks in a context and report back through it.
 */
#include "offers/packs/spire/SpirePackScreens.h"

#include <algorithm>

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "offers/kit/ItemRow.h"
#include "offers/kit/OfferFlow.h"
#include "offers/packs/spire/SpirePackModel.h"
#include "offers/passes/columns/PassLevelColumn.h"
#include "player/RewardPanelType.h"
#include "player/items/GameExtension.h"
#include "tables/ProductNameType.h"
#include "ui/GameUIComponent.h"
#include "ui/GlobalMaskReason.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/loops/LoopingEffects.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/popups/ReplacePopup.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF(SpirePackStepView, rewardList, unlockButton, costText, pointIcon, claimedObject,
          lockObject, blackMask, breatheEffect)
FIELDS_OF_AFTER(SpirePackPopup, Popup, topSpine)
FIELDS_OF_AFTER(SpirePackMainPanel, SpirePackPopup, pointsText, scrollRect, stepViews, bee, beeRef,
                finalRewardList, finalRewardArrowObj)
FIELDS_OF_AFTER(SpirePackClaimLastChancePanel, SpirePackPopup, exitButton)
FIELDS_OF_AFTER(SpirePackPurchaseLastChancePanel, SpirePackPopup, purchaseButton, priceText, items)

namespace {
constexpr auto FlightMask = GlobalMaskReason::SpirePackBeeFlight;

SpirePackModel& Model() {
    return SpirePackModel::Instance();
}

// The bee's clip toward a step. They lie by turns at the left and the right of the stem.
std::string BeeClip(const std::string& clip, int step) {
    // Even steps use the second clip: "fly" gives "fly2" for step 2 and stays "fly" for step 3.
    return step % 2 == 0 ? clip + "2" : clip;
}

// Without a count where there is only one.
void ShowBare(ItemRow& row, const std::vector<MergeItemData>& items) {
    row.Show(items);
    // Has to follow Show, as the count is read from the items in the slots.
    for (ItemSlot* slot : row.GetObject().FindAllBeneath<ItemSlot>(true))
        SetShown(slot->itemNumText, slot->GetItem().itemNum != 1);
}

SpirePackLastChanceContext ContextOf(const Value& userData) {
    const auto* context = userData.As<SpirePackLastChanceContext>();
    // Without a context in the user data the caller gets a default one, not a null pointer.
    return context ? *context : SpirePackLastChanceContext();
}
}  // namespace

void SpirePackStepView::Show(int index, bool skipAnim) {
    // The panel has a fixed set of views; those beyond the last step of this climb are hidden and
    // not filled.
    GetObject().SetActive(index < Model().StepCount());
    if (index >= Model().StepCount()) return;
    const SpirePackStepData& step = Model().Data.steps[static_cast<std::size_t>(index)];
    const bool isDone = index < Model().Data.nextStep;
    // The next step, if it is an offer, is lit regardless of points; a point step must be covered
    // by them.
    const bool canBeTaken =
        index == Model().Data.nextStep && (step.isPurchase || Model().CanClaimCurrent());
    ShowBare(*rewardList, Model().GetStepRewards(index));
    rewardList->GetObject().FindOrAdd<GroupAlpha>().alpha = isDone ? 0.6f : 1;
    SetShown(unlockButton, !isDone);
    SetShown(claimedObject, isDone);
    SetShown(pointIcon, !step.isPurchase);
    costText->SetText(std::to_string(step.cost));
    // For an offer the cost is a package number, so the text set above is replaced by the price.
    if (step.isPurchase)
        GameExtension::SetPriceFromProduct(*costText, static_cast<ProductNameType>(step.cost));
    ShowButtonLock(*unlockButton, *lockObject, index <= Model().Data.nextStep, skipAnim);
    ShowWhetherItCanBeTaken(canBeTaken, isDone, skipAnim);
}

void SpirePackStepView::ShowWhetherItCanBeTaken(bool canBeTaken, bool isDone, bool skipAnim) {
    const float darkness = canBeTaken || isDone ? 0 : 0.4f;
    // A fade still running from an earlier refresh would otherwise work against the new darkness.
    Motion::Kill(*blackMask);
    if (skipAnim)
        blackMask->SetAlpha(darkness);
    else
        Motion::Fade(*blackMask, darkness, 0.25f).Ease(Ease::Linear);
    if (!canBeTaken)
        breatheEffect->EndBreatheImmediate();
    else if (!breatheEffect->AnimActive())
        breatheEffect->StartBreathe();
}

// ---- The blossoms

void SpirePackPopup::OnPopUpAnimCompleted() {
    if (topSpine->GetObject().IsActiveSelf()) return;  // it was only covered
    topSpine->GetObject().SetActive(true);
    PlayThenLoop(*topSpine, "show", "idle");
}

void SpirePackPopup::OnRelease() {
    // Hidden again so that the next opening passes the check in OnPopUpAnimCompleted and plays
    // "show" once more.
    topSpine->GetObject().SetActive(false);
    Popup::OnRelease();
}

// ---- The climb

bool SpirePackMainPanel::CanOpen() {
    // Refreshing here closes an outdated window or opens a due one before OnOpen copies its
    // period. The last chance passes as well, which lets the end popup use this panel.
    return Model().RefreshSchedule();
}

void SpirePackMainPanel::OnOpen(const Value&) {
    period = Model().Data.startTimestamp;
    isCompletingStep = false;
    int index = 0;
    // The capture takes the index by value and counts on, so the buttons get 0, 1, 2 and so forth.
    for (auto& view : stepViews)
        Bind(view->unlockButton, On(this, [this, step = index++] { Unlock(step); }));
    CountDownTo(Model().Data.endTimestamp);
    ShowBare(*finalRewardList, Model().GetStepRewards(Model().StepCount() - 1));
    Refresh(true);
    // The order matters from here: FollowBee scrolls to where the bee stands, and the arrow
    // depends on where the scroll has come to rest.
    bee->GetTransform().SetLocalPosition(BeePlace());
    bee->PlayClip(BeeClip("idle", Model().Data.nextStep), true);
    scrollRect->onScroll.Add(On(Showing(), [this](Vector2) { RefreshFinalRewardArrow(); }));
    FollowBee();
    RefreshFinalRewardArrow();
    Model().RecordPopup();
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(Showing(), [this](const CommonEventArgs& event) {
            // Skipped during a completion, because FlyToCompletedStep does its own refresh once
            // the rewards have been presented.
            if (event.Type == CommonEventType::SpirePackStatusChange && !isCompletingStep)
                Refresh(false);
        }));
    if (Model().Data.tutorialShown) return;
    // Marked in the same task that shows it, so a tutorial that did not get to appear is not
    // recorded as seen.
    GameManager::Task->AddDelayTriggerTask(0, On(Showing(), [this] {
                                               tutorial->Show();
                                               Model().MarkTutorialShown();
                                           }));
}

void SpirePackMainPanel::Refresh(bool skipAnim) {
    // Another start stamp means that a new window has replaced the one shown, whose steps may
    // differ.
    if (period != Model().Data.startTimestamp) return HideThisForm();
    pointsText->SetText(std::to_string(Model().Data.points));
    int index = 0;
    for (auto& view : stepViews) view->Show(index++, skipAnim);
}

void SpirePackMainPanel::Unlock(int index) {
    // Steps already done ignore the tap; those further ahead get a hint below. Past both checks
    // the index is the next step, and IsAvailable has made sure that it exists.
    if (isCompletingStep || period != Model().Data.startTimestamp || !Model().IsAvailable() ||
        index < Model().Data.nextStep)
        return;
    const DelayButton& button = *stepViews[static_cast<std::size_t>(index)]->unlockButton;
    if (index > Model().Data.nextStep)
        return OfferFlow::HintAt(button, "WeakHint.ClaimPreviousOfferToUnlock");
    if (Model().CurrentStep()->isPurchase) {
        Model().TryPurchase(period, index, On(this, [this] { ShowStepRewards(true); }));
    } else if (Model().TryClaim(period, index)) {
        ShowStepRewards(false);
    } else {
        // Period, step and kind have been checked above, so a refused claim here means too few
        // points.
        UIExtension::ShowWeakHintWithSpriteExtra("WeakHint.Activity.TokenNotEnough_WithSprite",
                                                 button.GetTransform().GetPosition(),
                                                 SpireTokens(1));
    }
}

void SpirePackMainPanel::ShowStepRewards(bool wasOffer) {
    // Set before the rewards are presented, so that neither a second tap nor closing can come
    // between them and the flight. AfterFlight clears it.
    isCompletingStep = true;
    OfferFlow::Present(
        On(Showing(), [this] { FlyToCompletedStep(); }),
        wasOffer ? RewardPanelType::ShopRewardPanel_IAP : RewardPanelType::DefaultRewardPanel,
        !wasOffer);
}

void SpirePackMainPanel::OnRelease() {
    for (auto& view : stepViews) view->breatheEffect->EndBreatheImmediate();
    SpirePackPopup::OnRelease();
}

// On the stem, level with the last step that is done.
Vector2 SpirePackMainPanel::BeePlace() const {
    // With 3 steps done the bee sits level with stepViews[2]; with none it stays on the ground.
    // The minimum keeps the index within the views.
    const auto done = std::min(static_cast<std::size_t>(Model().Data.nextStep), stepViews.size());
    const Vector2 ground = beeRef->GetLocalPosition();
    return done == 0 ? ground
                     : Vector2{ground.x, stepViews[done - 1]->GetTransform().GetLocalPosition().y};
}

// Gives the scroll value, 0 at the bottom and 1 at the top, that centres a height. For a climb of
// 2000 from y = 0 and a window of 800, height 1000 gives (1000 - 400) / 1200 = 0.5, while 300
// falls below 0 and is clamped. A climb that fits in the window returns early, which also avoids
// dividing by zero.
float SpirePackMainPanel::GetFocusPosition(float height) const {
    const Rect climb = scrollRect->content->GetRect();
    const float window = scrollRect->GetTransform().GetHeight();
    if (climb.height <= window) return 1;
    return std::clamp((height - climb.y - window / 2) / (climb.height - window), 0.f, 1.f);
}

void SpirePackMainPanel::FollowBee() {
    // Movement left over from a swipe would carry the view away from the bee again.
    scrollRect->StopMovement();
    scrollRect->SetNormalized({0, GetFocusPosition(bee->GetTransform().GetLocalPosition().y)});
}

void SpirePackMainPanel::RefreshFinalRewardArrow() {
    const auto steps = std::min(static_cast<std::size_t>(Model().StepCount()), stepViews.size());
    const Rect climb = scrollRect->content->GetRect();
    const float window = scrollRect->GetTransform().GetHeight();
    // The upper edge of the visible part, in the coordinates of the content. For a climb of 2000
    // from y = 0, a window of 800 and a scroll of 0.5 it is 800 + 600 = 1400, so a last step at
    // 1800 is out of sight and the arrow shows.
    const float top = climb.y + window + scrollRect->GetNormalized().y * (climb.height - window);
    SetShown(finalRewardArrowObj,
             steps > 0 && top < stepViews[steps - 1]->GetTransform().GetLocalPosition().y);
}

void SpirePackMainPanel::FlyToCompletedStep() {
    constexpr float FocusDuration = 0.2f;
    // The model has already moved on, so next - 1 is the step just completed. The bee flies and
    // turns with the clip of that step and then idles with the clip of the next. BeePlace reads
    // the same progress, so several steps taken at once make a single flight to the last of them.
    const int next = Model().Data.nextStep;
    Refresh(false);
    Showing().Mask(FlightMask);
    const float focus = GetFocusPosition(bee->GetTransform().GetLocalPosition().y);
    Showing().Own(Sequence(*this)
                      .Append(Motion::Scroll(*scrollRect, {0, focus}, FocusDuration))
                      .Call(On(this, [=, this] { bee->PlayClip(BeeClip("fly", next - 1), true); }))
                      .Append(Motion::MoveLocal(*bee, BeePlace(), 0.6f)
                                  .Ease(Ease::InOutSine)
                                  .OnStep(On(this, &SpirePackMainPanel::FollowBee)))
                      .Call(On(this,
                               [=, this] {
                                   PlayThenLoop(*bee, BeeClip("turn", next - 1),
                                                BeeClip("idle", next));
                               }))
                      .Wait(0.3f)
                      .Call(On(this, &SpirePackMainPanel::AfterFlight)));
}

void SpirePackMainPanel::AfterFlight() {
    // The mask and the flag are released before the early return, or a climb with steps left would
    // stay blocked.
    Showing().Unmask(FlightMask);
    isCompletingStep = false;
    if (period != Model().Data.startTimestamp || Model().CurrentStep()) return;
    Model().Finish(true);
    ReplacePopup(*this, "SpirePackEndPanel");
}

void SpirePackMainPanel::OnCloseClicked() {
    if (isCompletingStep) return;
    // Ends a window that is over, but opens no new one under a panel that still shows the old.
    Model().RefreshSchedule(false);
    if (!Model().IsLastChance()) {
        // RefreshSchedule finishes without an event, so others are told here that the pack is no
        // longer active.
        if (!Model().IsActive()) Model().NotifyStatusChanged();
        return HideThisForm();
    }
    const Action<> exit = On(Showing(), [this] {
        Model().Finish(true);
        HideThisForm();
    });
    const SpirePackLastChanceContext context{
        period, Model().Data.nextStep, On(Showing(), [this] { ShowStepRewards(true); }), exit};
    // A question that cannot be shown must not hold the player here.
    const Action<> leave = On(Showing(), [this] {
        Model().MarkLastChanceLeft();
        HideThisForm();
    });
    // The refresh above keeps a last chance only if the current step can be claimed or its offer
    // would unlock more, so the other branch can count on an offer.
    if (Model().CanClaimCurrent()) {
        GameManager::UI->ShowUIFormWithGlobalMask<SpirePackClaimLastChancePanel>({}, leave,
                                                                                 context);
    } else {
        GameManager::UI->ShowUIFormWithGlobalMask<SpirePackPurchaseLastChancePanel>({}, leave,
                                                                                    context);
    }
}

// ---- The last chance

void SpirePackClaimLastChancePanel::OnOpen(const Value& userData) {
    Bind(exitButton, On(Showing(), [this, context = ContextOf(userData)] {
             HideThisForm();
             // A question left over from an earlier window must not finish the one that has
             // replaced it.
             if (context.period == Model().Data.startTimestamp) context.onExit();
         }));
}

bool SpirePackPurchaseLastChancePanel::CanOpen() {
    // Also protects OnOpen, which reads the current step without a null check.
    return Model().HasPurchaseLastChance();
}

void SpirePackPurchaseLastChancePanel::OnOpen(const Value& userData) {
    context = ContextOf(userData);
    items->Show(Model().GetPurchaseLastChanceRewards());
    GameExtension::SetPriceFromProduct(*priceText,
                                       static_cast<ProductNameType>(Model().CurrentStep()->cost));
    Bind(purchaseButton, &SpirePackPurchaseLastChancePanel::Take);
}

void SpirePackPurchaseLastChancePanel::Take() {
    // Each claim moves nextStep on, so the loop ends at the next offer, at a cost that the points
    // no longer cover, or at the end of the climb. With the offer at step 2, 10 points and costs
    // of 3, 4 and 5 after it, steps 3 and 4 are claimed. The callback then runs once for all of
    // them.
    const auto taken = [this] {
        // The steps that the blossoms reach after it were promised, too.
        while (Model().TryClaim(context.period, Model().Data.nextStep)) {
        }
        HideThisForm(context.onPurchased);
    };
    Model().TryPurchase(context.period, context.step, On(this, taken));
}

void SpirePackPurchaseLastChancePanel::OnCloseClicked() {
    // Closing counts as declining: the main panel's exit callback finishes the window, and the
    // remaining points are lost.
    HideThisForm(context.onExit);
}
