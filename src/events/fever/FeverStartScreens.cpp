/*
 * Plays the scenes that open a fever, open a relay or pass the relay on to its next order. The two
 * start panels announce first, then clear the dark image and send fire over the board; the keep
 * panel begins with the flying at once. Targets come from the manager's present state, so in the
 * relay scenes it matters whether they are looked up before or after OnFinishMainLineTask, which
 * moves that state on. What flies is copied from samples into effectRoot, and delayed tasks tell
 * the other views of the change and hide the scene.
 */
#include "events/fever/FeverStartScreens.h"

#include "engine/base/Guard.h"
#include "engine/draw/Image.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "events/fever/FeverModeManager.h"
#include "framework/core/TimeUtil.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "framework/util/Children.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/Square.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/UIGroup.h"

FIELDS_OF_AFTER(FeverScene, Popup, backBlackImg, infoRoot | MayBeMissing, fireSpine | MayBeMissing,
                effectRoot, fireballEffect, bombEffectTemplate)
FIELDS_OF_AFTER(FeverRelayModeKeepPanel, FeverScene, fireballFocusTransRef)

namespace {
constexpr float ShrinkSeconds = 0.3f, SplitSeconds = 2.0f / 3, HopHeight = 0.2f;

FeverModeManager& Fever() {
    return FeverModeManager::Instance();
}

void TellCards() {
    FeverModeManager::Tell(FeverEventType::FeverModeTaskEffectRefresh);
}

Tween Shrink(const Transform& fireball) {
    return Motion::Scale(fireball, 0, ShrinkSeconds).Ease(Ease::InOutSine);
}
}  // namespace

// ---- What all three do

void FeverScene::OnOpen(const Value&) {
    if (infoRoot) infoRoot->SetActive(true);
    // Without an announcement the image is clear and lets touches through from the start, so
    // OnUpdate may hide such a scene from its first frame on.
    backBlackImg->SetAlpha(infoRoot ? 1 : 0);
    backBlackImg->takesTouches = infoRoot != nullptr;
}

void FeverScene::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
    // The image's touch flag doubles as the mark of the announcement. While it is set, the scene
    // stays even if the board is left; once Announce has cleared it, leaving the board hides the
    // scene. A form shown in CenterAboveUI counts as leaving, too.
    isAvailable = backBlackImg->takesTouches;
    const bool hasLeftTheBoard =
        !GameManager::UI->IsInMainBoard() || UIGroup::ShownForm(UIFormType::CenterAboveUI);
    if (!isAvailable && hasLeftTheBoard) HideThisForm();
}

void FeverScene::OnRelease() {
    GameUtility::DestroyAllChild(*effectRoot);
    Popup::OnRelease();
}

// `played` runs as the fade begins, not when it ends, so the first fire already flies while the
// dark image is still going.
void FeverScene::Announce(const std::string& clip, float fadeSeconds, Action<> played) {
    SoundExtension::PlayAudio("SFX_FeverModeStart");
    const auto clearView = On(Showing(), [=, this] {
        if (infoRoot) infoRoot->SetActive(false);
        backBlackImg->takesTouches = false;
        Showing().Own(Motion::Fade(*backBlackImg, 0, fadeSeconds));
        played();
    });
    // Without the skeleton no clip can end, so the view is cleared right away. `played` must still
    // run, because StartRelay, which begins the relay period, is reached only through it.
    if (!fireSpine) return Action<>(clearView)();
    fireSpine->PlayClip(clip).OnComplete(clearView);
}

// The board is searched anew with each call, and the answer follows the manager's state at that
// moment. Callers that need the old targets must ask before they change it.
FeverScene::Props FeverScene::FindTargets() {
    Props targets;
    for (const auto& prop : GameManager::Merge->GetAllPropOnChessboard(true))
        if (Fever().IsFeverModeTarget(*prop->propData)) targets.emplace_back(prop);
    return targets;
}

// The prop must stand on a square, as this isn't checked here. The place is that of the square,
// not of the prop's view, which may be moving.
Vector2 FeverScene::PlaceOf(const PropLogic& prop) {
    return prop.GetSquare()->GetTransform().GetPosition();
}

// The copy is placed before it is switched on, so it doesn't appear at the sample's position
// first.
Transform& FeverScene::SpawnFireball(Vector2 worldPosition) {
    SceneObject& fireball = fireballEffect->Copy(effectRoot.Get());
    fireball.GetTransform().SetPosition(worldPosition);
    fireball.SetActive(true);
    return fireball.GetTransform();
}

void FeverScene::SpawnBombHitEffectAt(Vector2 worldPosition) {
    SceneObject& burst = bombEffectTemplate->Copy(effectRoot.Get());
    burst.GetTransform().SetPosition(worldPosition);
    burst.SetActive(true);
}

// Unlike HideAfter this isn't bound to the showing, so the other views hear of the change even if
// the player has left the board and the scene is gone.
void FeverScene::TellAfter(float seconds) {
    GameManager::Task->AddDelayTriggerTask(
        seconds, [] { FeverModeManager::Tell(FeverEventType::FeverModeChange); });
}

void FeverScene::HideAfter(float seconds) {
    GameManager::Task->AddDelayTriggerTask(seconds, On(Showing(), [this] { HideThisForm(); }));
}

// ---- The fever

void FeverModeStartPanel::OnShowInit() {
    FeverScene::OnShowInit();
    CountDownTo(Fever().GetFeverModeEndTimeStamp());
    Announce("blue", 0.3f, On(this, &FeverModeStartPanel::SendTrails));
}

void FeverModeStartPanel::SendTrails() {
    constexpr float FlightSeconds = 0.3f;
    // The change is told just as the trails land. They then shrink until 0.3 + 0.3 = 0.6 seconds,
    // which leaves 0.4 before the scene hides.
    TellAfter(FlightSeconds);
    HideAfter(1);
    for (const auto& target : FindTargets()) {
        const Vector2 place = PlaceOf(*target);
        const Ref<Transform> trail = &SpawnFireball(effectRoot->GetTransform().GetPosition());
        Motion::Move(*trail, place, FlightSeconds).OnComplete(On(Showing(), [=, this] {
            SpawnBombHitEffectAt(place);
            Shrink(*trail);
        }));
    }
}

// ---- The relay

void FeverRelayScene::FindFirstCard() {
    // Without a bar firstCard is null, and the scenes leave out the jump to the card.
    MergeTopBar* bar = MergeTopBar::Find();
    firstCard = bar ? bar->ScrollToFirstTaskUnitWhere() : nullptr;
}

float FeverRelayScene::AppendSplit(Sequence& flight, Transform& fireball) {
    // The targets are looked up while the flight is being put together, after the relay has moved
    // on, so they are those of the new order.
    const Props targets = FindTargets();
    if (targets.empty()) {
        flight.Append(Shrink(fireball));
        return ShrinkSeconds;
    }
    flight.Call(On(Showing(), [this, targets, whole = Ref<Transform>(&fireball)] {
        // The starting point has to be read before the next line destroys the fireball, since
        // without a card it is the fireball's own position.
        const Vector2 from = (firstCard ? firstCard : whole)->GetPosition();
        whole->GetObject().Destroy();
        // The flight to the card takes time, and a target may be gone or off its square by now, so
        // each one is tested again.
        for (const auto& target : targets)
            if (target && target->GetSquare()) FlyTo(target, from);
        OnSplit();
    }));
    // The small fireballs fly beside the sequence, not within it. Their time, 2/3 + 0.3, or about
    // 0.97 seconds, is therefore returned for the caller to add to its wait.
    return SplitSeconds + ShrinkSeconds;
}

void FeverRelayScene::FlyTo(const Ref<PropLogic>& target, Vector2 from) {
    const Vector2 place = PlaceOf(*target);
    const Ref<Transform> fireball = &SpawnFireball(from);
    // The prop's mark and effect change only as the fire lands, not when the relay's state does.
    // The burst follows a prop that has moved meanwhile; if its view is gone, it shows at the old
    // square and nothing else is touched.
    const auto hit = [=, this] {
        Prop* view = target ? target->GetProp() : nullptr;
        SpawnBombHitEffectAt(view ? view->GetTransform().GetPosition() : place);
        Shrink(*fireball);
        if (!view) return;
        target->isFeverModeTarget = true;
        target->RefreshGeneratorMark();
        target->RefreshFeverModeEffect();
        view->ShowScaleUpAnimForFeverRelayModeHit();
    };
    Motion::Jump(*fireball, place, 0.35f, 1, SplitSeconds)
        .Ease(Ease::InQuad)
        .OnComplete(On(Showing(), hit));
}

void FeverRelayScene::FinishAfter(float seconds) {
    TellAfter(seconds);
    HideAfter(seconds);
}

void FeverRelayModeStartPanel::OnShowInit() {
    FeverRelayScene::OnShowInit();
    // The relay period begins only in StartRelay, after the announcement, so its end can't be
    // asked for yet. Opened at 1000, the panel counts down to 1000 + 7200 = 8200.
    CountDownTo(TimeUtil::GetRecentTimeStampInSeconds() +
                FeverModeManager::FEVER_RELAY_MODE_DURATION_IN_SECONDS);
    FindFirstCard();
    Announce("yellow", 0.6f, On(this, &FeverRelayModeStartPanel::StartRelay));
}

void FeverRelayModeStartPanel::StartRelay() {
    constexpr float JumpSeconds = 1.0f / 3;
    // Kept outside the guarded part, so that FinishAfter still tells of the change and hides the
    // scene if the flight can't be built.
    float wait = 0;
    Safely("the relay's start", [&] {
        // Must come before AppendSplit, which looks for the targets of the period that this
        // starts.
        Fever().OnFinishMainLineTask();
        Transform& fireball = SpawnFireball(effectRoot->GetTransform().GetPosition());
        Sequence flight(*this);
        Showing().Own(flight);
        if (firstCard) {
            // The pulse lasts 5/60 + 8/60 + 13/60 = 26/60 seconds and runs beside the flight,
            // which waits only 10/60. The fireball therefore splits while the card is still
            // swinging.
            const auto pulse = [card = firstCard] {
                Sequence(*card)
                    .Append(Motion::Scale(*card, 0.85f, 1.0f / 12).Ease(Ease::InOutSine))
                    .Append(Motion::Scale(*card, 1.15f, 2.0f / 15).Ease(Ease::InOutSine))
                    .Append(Motion::Scale(*card, 1, 13.0f / 60).Ease(Ease::InOutSine));
            };
            flight
                .Append(Motion::Jump(fireball, firstCard->GetPosition(), HopHeight, 1, JumpSeconds)
                            .Ease(Ease::InOutSine))
                .Call(On(firstCard.Get(), pulse))
                .Wait(1.0f / 6)
                .Call([] { TellCards(); });
            wait = JumpSeconds;
        }
        // The extra second also covers the pause of 1/6 that isn't counted above. With a card and
        // targets the wait is 1/3 + 0.97 + 1, about 2.3 seconds, and the flight ends after about
        // 1.47.
        wait += AppendSplit(flight, fireball) + 1;
    });
    FinishAfter(wait);
}

void FeverRelayModeKeepPanel::OnShowInit() {
    FeverRelayScene::OnShowInit();
    // Taken before the relay moves on, as the manager then aims at the next order and the props
    // whose flames should gather could no longer be found.
    const Props oldTargets = FindTargets();
    Fever().OnFinishMainLineTask();
    FindFirstCard();
    Vector2 focus = fireballFocusTransRef->GetPosition();
    if (firstCard) focus.y = firstCard->GetPosition().y;
    // The flames arrive after 0.5 seconds and hang there for 0.3 before PassOn replaces them with
    // a single fireball.
    GameManager::Task->AddDelayTriggerTask(0.8f, On(Showing(), [this, focus] { PassOn(focus); }));
    for (const auto& target : oldTargets)
        Motion::Jump(SpawnFireball(PlaceOf(*target)), focus, HopHeight, 1, 0.5f);
}

void FeverRelayModeKeepPanel::PassOn(Vector2 from) {
    constexpr float JumpSeconds = 0.4f, Pause = 0.2f;
    float wait = 0;
    Safely("the relay's next order", [&] {
        GameUtility::DestroyAllChild(*effectRoot);
        Transform& fireball = SpawnFireball(from);
        Sequence flight(*this);
        Showing().Own(flight);
        if (firstCard) {
            flight
                .Append(Motion::Jump(fireball, firstCard->GetPosition(), HopHeight, 1, JumpSeconds)
                            .Ease(Ease::InOutSine))
                .Call([] { TellCards(); })
                .Wait(Pause);
            wait = JumpSeconds + Pause;
        }
        // With a card and targets this comes to 0.4 + 0.2 + 0.97 + 0.3, about 1.87 seconds, so the
        // scene hides 0.3 after the last fireball has shrunk.
        wait += AppendSplit(flight, fireball) + ShrinkSeconds;
    });
    FinishAfter(wait);
}

// AppendSplit calls this only when there are targets, so the card swells just when it throws out
// fire.
void FeverRelayModeKeepPanel::OnSplit() {
    if (!firstCard) return;
    Sequence(*firstCard)
        .Append(Motion::Scale(*firstCard, 1.3f, 0.1f).Ease(Ease::InOutBack))
        .Append(Motion::Scale(*firstCard, 1, 0.2f).Ease(Ease::InOutSine));
}
