/*
 * Shows the cake and plays each change of a run as a chain of short scenes. On opening, the menu
 * introduces the cake the first time; later it covers a claimed layer with a bow, presents its
 * prize, opens the next lock and starts that layer's clock. Closing leads on to the bow's flight,
 * which ends at the marker on the order's card, or to the end menu. The model holds the progress
 * and the scenes report what they have shown, so a step is marked only when it is reached. The
 * marker also ticks and ends the run when time is up.
 */
#include "offers/packs/stacked/StackedPackScreens.h"

#include <utility>

#include "engine/draw/GroupAlpha.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "merge/fronts/StackedPackFront.h"
#include "merge/orders/units/MergeBarUnit.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "merge/ui/orderbar/scrolling/TaskFocusOperation.h"
#include "offers/kit/ItemRow.h"
#include "offers/kit/OfferFlow.h"
#include "offers/packs/stacked/StackedPackModel.h"
#include "offers/passes/columns/PassLevelColumn.h"
#include "player/RewardPanelType.h"
#include "services/language/LocalizedText.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"
#include "ui/popups/ReplacePopup.h"
#include "ui/widgets/PopIn.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF(StackedLayer, reward, finish, bubble, lock)
FIELDS_OF_AFTER(StackedPackMainMenu, Popup, body, startRoot, layers, unlockEffect, bow, startButton,
                infoText, grandPrizeTag, grandPrize)
FIELDS_OF(StackedPackUnit, visualRoot, bowTarget, delayButton, countdownTimer, landEffect)
FIELDS_OF_AFTER(StackedPackSelectedMenu, Popup, blackBg, flyRoot, effect)
FIELDS_OF_AFTER(StackedPackEndMenu, Popup, layers, infoText)

namespace {
constexpr auto AnimMask = GlobalMaskReason::StackedPackAnim;

StackedPackModel& Model() {
    return StackedPackModel::Instance();
}

// Null while the main board is not open, so callers have to check or rely on a CanOpen that did.
MergeTopBar* OrderBar() {
    auto* board = GameManager::UI->GetUIForm<MergeMainBoard>();
    return board ? board->gameTopBar.Get() : nullptr;
}

void FadeIn(SceneObject& part) {
    auto& group = part.FindOrAdd<GroupAlpha>();
    group.alpha = 0;
    Motion::Fade(group, 1, 0.25f);
}

const char* WhatToDo() {
    const StackedPackModelData& run = Model().Data;
    // The cases are tried in this order: the introduction hides everything else, and a finished
    // cake has no order to ask about. Waiting means that no order is ready to be served.
    if (!run.startPopupShown) return "StackedPack.Intro";
    if (run.pendingFinishedLayer == StackedPackModel::MaxLayer) return "StackedPack.Done";
    const bool hasOrder = run.currentTaskID > 0 || Model().CanPlayPendingUnlock();
    return hasOrder ? "StackedPack.Serve" : "StackedPack.Wait";
}
}  // namespace

// With 2 finished and 3 open, layers 1 and 2 carry the finish mark, layer 3 has the bubble and its
// reward, and layer 4 shows its reward behind a lock.
void StackedLayer::Show(int layer, int finishedLayers, int openLayers) {
    reward->Show(layer > finishedLayers ? Model().GetRewards(layer) : std::vector<MergeItemData>());
    SetShown(finish, layer <= finishedLayers);
    SetShown(bubble, layer == openLayers && layer > finishedLayers);
    ShowPassLock(*lock, layer <= openLayers, true);
}

// ---- The cake

bool StackedPackMainMenu::CanOpen() {
    return Model().Data.currentLayer > 0;
}

void StackedPackMainMenu::OnOpen(const Value&) {
    // HideThisForm leaves this set, and a reopened menu would otherwise refuse to close.
    isPlaying = false;
    // The start button shares the close handler, which plays the introduction on the first opening
    // and closes the menu later on.
    Bind(startButton, &StackedPackMainMenu::OnCloseClicked);
    ShowGrandPrize();
    SetShown(bow, false);
    Refresh();
    ShowIntroduction(!Model().Data.startPopupShown);
    // On the first opening nothing is played until the player presses a button.
    if (Model().Data.startPopupShown) PlayNext();
}

// The first item is explained whatever it is, also energy or a card pack.
void StackedPackMainMenu::ShowGrandPrize() {
    grandPrize->Show(Model().GetRewards(StackedPackModel::GrandPrize));
    auto* first = grandPrize->GetObject().GetChild(0).Find<ClickableItemSlot>();
    if (!first || grandPrize->GetItems().empty()) return;
    SetShown(first->infoButton, true);
    Bind(first->infoButton, On(first, &ClickableItemSlot::OnInfoButtonClicked));
}

void StackedPackMainMenu::ShowIntroduction(bool isFirstOpen) {
    constexpr float ZoomedInScale = 1.06f;
    constexpr Vector2 ZoomedInOffset{0, 150};
    // Each property is set for both cases, so nothing remains from an earlier opening of the same
    // form.
    body->SetScale(isFirstOpen ? ZoomedInScale : 1);
    body->SetLocalPosition(isFirstOpen ? ZoomedInOffset : Vector2());
    SetShown(startRoot, isFirstOpen);
    SetShown(grandPrizeTag, !isFirstOpen);
    // A fade that was cut short may have left these partly transparent.
    for (SceneObject* part : {grandPrizeTag.Get(), &countdownTimer->GetObject()})
        part->FindOrAdd<GroupAlpha>().alpha = 1;
    for (auto& layer : layers)
        layer->GetObject().FindOrAdd<GroupAlpha>().alpha = isFirstOpen ? 0 : 1;
}

// The view moves back, and the layers appear from the top down.
void StackedPackMainMenu::PlayIntroduction() {
    constexpr float ZoomOutSeconds = 0.5f, FadeSeconds = 0.25f, FadeInterval = 0.2f;
    isPlaying = true;
    Showing().Mask(AnimMask);
    Sequence introduction(*this);
    introduction.Append(Motion::Scale(*body, 1, ZoomOutSeconds).Ease(Ease::OutCubic))
        .Join(Motion::MoveLocal(*body, {}, ZoomOutSeconds).Ease(Ease::OutCubic))
        .Call(On(this, [this] { SetShown(startRoot, false); }));
    float begin = ZoomOutSeconds;
    // With five layers the fades begin at 0.5, 0.7, 0.9, 1.1 and 1.3 seconds and overlap by 0.05.
    // The list runs from the bottom up, hence the reverse order.
    for (auto layer = layers.rbegin(); layer != layers.rend(); ++layer, begin += FadeInterval)
        introduction.Insert(
            begin, Motion::Fade((*layer)->GetObject().FindOrAdd<GroupAlpha>(), 1, FadeSeconds));
    introduction.Call(On(this, [this] {
        // Released before PlayNext, which may find nothing to play and would then leave the menu
        // unable to close.
        isPlaying = false;
        Showing().Unmask(AnimMask);
        SetShown(grandPrizeTag, true);
        FadeIn(*grandPrizeTag);
        // Marked only at the end, so an introduction that was broken off is played again at the
        // next opening.
        Model().MarkStartPopupShown();
        PlayNext();
    }));
    Showing().Own(introduction);
}

void StackedPackMainMenu::Refresh() {
    const StackedPackModelData& run = Model().Data;
    // With layer 2 claimed but not yet shown, only layer 1 counts as finished, and IceLayer adds
    // the second before the player's eyes. Once it has been shown, the current layer itself
    // counts.
    const bool isBetweenLayers = run.currentTaskID == 0 && run.pendingFinishedLayer == 0;
    int index = 0;
    for (auto& layer : layers)
        layer->Show(++index, run.currentLayer - (isBetweenLayers ? 0 : 1), run.displayedLayer);
    infoText->SetTerm(WhatToDo());
    SetShown(countdownTimer, Model().IsRunning());
    if (Model().IsRunning()) CountDownTo(Model().LayerEnd());
}

void StackedPackMainMenu::PlayNext() {
    // A claimed layer comes before the next lock; the chain returns here for the lock afterwards.
    if (Model().Data.pendingFinishedLayer > 0)
        return PlayMoment(0.5f, &StackedPackMainMenu::IceLayer);
    if (Model().TryPrepareUnlockPopup()) PlayMoment(0.5f, &StackedPackMainMenu::OpenLock);
}

// Blocks input for a while and then runs the next step. Flag and mask are released before that
// step, since it may start another moment or close the menu, and closing is refused while the flag
// is set.
void StackedPackMainMenu::PlayMoment(float seconds, void (StackedPackMainMenu::*then)()) {
    isPlaying = true;
    Showing().Mask(AnimMask);
    GameManager::Task->AddDelayTriggerTask(seconds, On(Showing(), [this, then] {
                                               isPlaying = false;
                                               Showing().Unmask(AnimMask);
                                               (this->*then)();
                                           }));
}

void StackedPackMainMenu::IceLayer() {
    const int finished = Model().Data.pendingFinishedLayer;
    // A layer without a view skips the animation only. The payment below follows in either case.
    if (finished >= 1 && finished <= std::ssize(layers)) {
        StackedLayer& layer = *layers[static_cast<std::size_t>(finished - 1)];
        SetShown(layer.bubble, false);
        SetShown(bow, true);
        const Vector2 place = layer.GetTransform().GetLocalPosition();
        bow->GetTransform().SetLocalPosition(place);
        unlockEffect->GetTransform().SetLocalPosition(place);
        bow->PlayClip("animation")
            .OnEvent("land", On(unlockEffect.Get(), &Particles::Play))
            .OnComplete(On(layer, [&layer, finished] {
                // Passing its own number three times makes the layer finished: the reward and
                // bubble go, and the mark appears.
                layer.Show(finished, finished, finished);
                PopIn(layer.finish->GetTransform());
            }));
    }
    PlayMoment(1, &StackedPackMainMenu::PayLayer);
}

void StackedPackMainMenu::PayLayer() {
    // False means that no prize was queued, so there is nothing to present.
    if (!Model().MarkCompletionDisplayed()) return GoOnOrLeave();
    OfferFlow::Present(On(Showing(), [this] { GoOnOrLeave(); }),
                       RewardPanelType::DefaultRewardPanel);
}

void StackedPackMainMenu::GoOnOrLeave() {
    // After the fifth layer the run is over, so nothing can be prepared and closing leads to the
    // end menu.
    if (Model().TryPrepareUnlockPopup()) {
        PlayNext();
    } else {
        OnCloseClicked();
    }
}

// Its time, its bow and the sparks wait until the lock is open.
void StackedPackMainMenu::OpenLock() {
    const int next = Model().Data.displayedLayer;  // counted from 0
    // The number of layers shown is also the index of the next: with 2 shown, index 2 is the third
    // layer.
    if (next < std::ssize(layers))
        ShowPassLock(*layers[static_cast<std::size_t>(next)]->lock, true, false);
    PlayMoment(0.7f, &StackedPackMainMenu::RevealLayer);
}

void StackedPackMainMenu::RevealLayer() {
    // The event may have ended while the lock opened. Without this check a clock would start for a
    // layer that can no longer be played.
    Model().TryExpire();
    if (Model().EndPopupPending()) return OnCloseClicked();
    Model().MarkLayerDisplayed();
    // Has to follow MarkLayerDisplayed, which sets the layer and end time that are drawn here.
    Refresh();
    const int open = Model().Data.displayedLayer;
    if (open < 1 || open > std::ssize(layers)) return;
    StackedLayer& layer = *layers[static_cast<std::size_t>(open - 1)];
    unlockEffect->GetTransform().SetLocalPosition(layer.GetTransform().GetLocalPosition());
    unlockEffect->Play();
    PopIn(layer.bubble->GetTransform());
    FadeIn(countdownTimer->GetObject());
}

// The order's marker may have ended the run a moment before.
void StackedPackMainMenu::OnTimeOver() {
    Model().TryExpire();
    // Checked apart from TryExpire's result, which is false when something else has already ended
    // the run.
    if (!Model().IsRunning()) OnCloseClicked();
}

// The cake shrinks, and then the background fades.
void StackedPackMainMenu::HideThisForm(const Action<>& closed) {
    constexpr float Seconds = 0.2f;
    // The exchange both tests and sets the flag, so a second call during the shrinking is ignored.
    if (std::exchange(isPlaying, true)) return;
    Showing().Mask(AnimMask);
    Motion::Scale(*cachedTransform, 0, Seconds).Ease(Ease::InCubic);
    // The base class hides the form only after the shrinking, and gets the caller's callback then.
    GameManager::Task->AddDelayTriggerTask(
        Seconds, On(Showing(), [=, this] { Popup::HideThisForm(closed); }));
}

void StackedPackMainMenu::OnCloseClicked() {
    if (isPlaying) return;
    // If the run has just expired, TryExpire returns true and the end menu below takes over from
    // the introduction.
    if (!Model().Data.startPopupShown && Model().CanPlayFirstUnlock() && !Model().TryExpire())
        return PlayIntroduction();
    if (Model().EndPopupPending()) return ReplacePopup(*this, "StackedPackEndMenu");
    // A revealed layer leaves a fly target, so the way out goes through the bow's flight once.
    if (Model().Data.flyTargetTaskID > 0) return ReplacePopup(*this, "StackedPackSelectedMenu");
    HideThisForm();
}

// ---- The marker on an order's card

void StackedPackUnit::OnCardSpawn(MergeTaskUnit& spawned) {
    card = &spawned;
    // Cards are spawned again and again with the same marker; the subscription and the button are
    // set up only the first time.
    if (!std::exchange(isListening, true)) {
        GameManager::Event->Subscribe<StackedPackChangeEventArgs>(
            On(this, [this](const StackedPackChangeEventArgs&) { Refresh(); }));
        delayButton->OnInit(
            [] { GameManager::UI->ShowUIFormWithGlobalMask<StackedPackMainMenu>(); });
    }
    // An earlier flight may have hidden the bow.
    SetShown(bowTarget, true);
    Refresh();
}

void StackedPackUnit::OnCardUnspawn() {
    // Without a card, Refresh returns at once and the next Tick ends its chain.
    card = nullptr;
    StopPunch();
    SetShown(visualRoot, false);
}

void StackedPackUnit::Refresh() {
    if (!card) return;
    const bool isSelected = StackedPackFront::Get().IsStackedPackOrder(card->GetTaskId());
    // A claim clears the model's current order at once, so a marker already on show stays until
    // the card's claim presentation is over.
    const bool isShown =
        isSelected || (card->isStackedPackStateShown && card->IsClaimPresentationActive());
    SetShown(visualRoot, isShown);
    // The exchange stores the new state and gives back the old one, so the bar is laid out again
    // only when the marker appears or goes.
    if (std::exchange(card->isStackedPackStateShown, isShown) != isShown && OrderBar())
        OrderBar()->DeferRefreshLayout();
    if (!isSelected) return;
    countdownTimer->StartCountdown(Model().LayerEnd());
    // Refresh runs on each change of the model; this keeps a second chain of ticks from starting
    // beside the first.
    if (!isTicking) Tick();
}

void StackedPackUnit::Tick() {
    constexpr float Seconds = 0.25f;
    // The order of the tests matters: only the card of the current order goes on to check, and
    // perhaps end, the run.
    isTicking = card && card->GetTaskId() == Model().Data.currentTaskID && !Model().TryExpire();
    if (!isTicking) return;
    countdownTimer->OnUpdate(Seconds, Seconds);
    GameManager::Task->AddDelayTriggerTask(Seconds, On(this, &StackedPackUnit::Tick));
}

void StackedPackUnit::PlayLandEffect() {
    landEffect->Play();
    // A punch still under way is reset to scale 1, so that the new one does not start from a
    // distorted size.
    StopPunch();
    Motion::PunchScale(visualRoot->GetTransform(), {0.4f, 0.4f}, 0.4f, 6);
}

void StackedPackUnit::StopPunch() {
    Transform& marker = visualRoot->GetTransform();
    Motion::Kill(marker);
    marker.SetScale(1);
}

// ---- The bow's flight

bool StackedPackSelectedMenu::CanOpen() {
    // OnOpen uses the order bar without a check and depends on this one.
    return Model().Data.flyTargetTaskID > 0 && OrderBar();
}

// The bow glows while the order row scrolls, and leaves when both are done.
void StackedPackSelectedMenu::OnOpen(const Value&) {
    constexpr float GlowSeconds = 1.5f;
    flyRoot->SetLocalPosition({0, 0});
    flyRoot->SetScale(1);
    SetShown(blackBg, true);
    Showing().Mask(AnimMask);
    // Both flags must be cleared before the glow and the scroll begin, because either callback may
    // be the one that sets off the flight.
    hasScrolled = hasGlowed = false;
    effect->SetScale(0.2f);
    Showing().Own(
        Motion::Scale(*effect, 1, GlowSeconds).Ease(Ease::OutCubic).OnComplete(On(this, [this] {
            hasGlowed = true;
            TryFly();
        })));
    // Consuming the target clears it in the model, so closing the cake menu later does not bring
    // the same flight again.
    focusOperation = OrderBar()->FocusStackedPackTask(
        Model().ConsumeFlyTarget(), *flyRoot,
        On(Showing(), [this](MergeBarUnit* unit, bool wasInterrupted) {
            // An interrupted scroll gives no target, and the popup then finishes without a flight.
            if (unit && !wasInterrupted)
                for (auto* marker : unit->GetObject().FindAllBeneath<StackedPackUnit>(true))
                    targetUnit = marker;
            // The marker's own bow is hidden while the flying one is on its way, or two would be
            // seen.
            if (targetUnit) SetShown(targetUnit->bowTarget, false);
            hasScrolled = true;
            TryFly();
        }));
    if (!focusOperation) Finish();
}

void StackedPackSelectedMenu::TryFly() {
    constexpr float Seconds = 0.8f, Growing = 0.7f * Seconds;
    // Both the glow and the scroll call this; the one that ends last gets through.
    if (!hasScrolled || !hasGlowed) return;
    if (!targetUnit) return Finish();
    SetShown(blackBg, false);
    Dusk::LeaveOf(*this);
    const Transform& place = targetUnit->bowTarget->GetTransform();
    // Measures the target's width in the flying root's space; subtracting the converted origin
    // removes the position. If it spans 60 there and the root is 200 wide, the final scale is 0.3.
    // It is taken before the tweens below change the root's scale.
    const float endScale =
        place.ToSpaceOf(*flyRoot, {place.GetWidth(), 0}).x - place.ToSpaceOf(*flyRoot, {}).x;
    // The bow grows to 1.2 during the first 0.56 seconds and shrinks to the target's size in the
    // remaining 0.24, moving all the while.
    Showing().Own(
        Sequence(*this)
            .Append(Motion::Move(*flyRoot, place.GetPosition(), Seconds).Ease(Ease::OutCubic))
            .Join(Motion::Scale(*flyRoot, 1.2f, Growing).Ease(Ease::OutCubic))
            .Insert(Growing,
                    Motion::Scale(*flyRoot, endScale / flyRoot->GetWidth(), Seconds - Growing)
                        .Ease(Ease::OutCubic))
            .OnComplete(On(this, &StackedPackSelectedMenu::Finish)));
}

void StackedPackSelectedMenu::Finish() {
    if (targetUnit) {
        // The marker's bow returns just before the flying one is scaled to nothing, so the one
        // takes the other's place.
        SetShown(targetUnit->bowTarget, true);
        targetUnit->PlayLandEffect();
    }
    flyRoot->SetScale(0);
    Showing().Unmask(AnimMask);
    HideThisForm();
}

void StackedPackSelectedMenu::OnRelease() {
    if (focusOperation) focusOperation->Dispose();
    // If the popup is released in mid-flight, Finish has not run and the marker would stay without
    // its bow.
    if (targetUnit) SetShown(targetUnit->bowTarget, true);
    focusOperation = nullptr;
    // OnOpen does not reset this, so a leftover would send the next bow to an old card.
    targetUnit = nullptr;
    Popup::OnRelease();
}

// ---- The end

void StackedPackEndMenu::OnOpen(const Value&) {
    int index = 0;
    for (auto& layer : layers) {
        // The same number for finished and open means that no layer gets the bubble, and those
        // beyond it stay locked.
        layer->Show(++index, Model().Data.lastFinishedLayer, Model().Data.lastFinishedLayer);
        // Show has just filled in the rewards of the unfinished layers, which can no longer be
        // won.
        layer->reward->Show({});
    }
    infoText->SetTerm(Model().Data.lastFinished ? "StackedPack.Done" : "StackedPack.TimeUp");
    // Marked on opening, so the end is shown once even if the popup is not closed in the usual
    // way.
    Model().MarkEndPopupShown();
}
