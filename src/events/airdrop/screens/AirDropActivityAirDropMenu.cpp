/*
 * Plays out one batch of rewards and credits it on the way. OnShowInit starts the helicopter and,
 * two seconds later, DeliverBatch, which pairs props with free squares and sends the rest to the
 * waiting props. Each box on its way to a square credits its prop only on landing, while the
 * overflow is credited at once and its flight is mere show. The helicopter and the flights all
 * report to `delivery`, and when that completes FinishBatch removes the batch from the model and
 * closes the form. Until then the batch stays at the front of the model's list.
 */
#include "events/airdrop/screens/AirDropActivityAirDropMenu.h"

#include <algorithm>
#include <vector>

#include "engine/base/Chance.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/airdrop/AirDropActivityModel.h"
#include "events/airdrop/screens/Helicopter.h"
#include "events/kit/draws/TableRows.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/MergeComponentType.h"
#include "merge/board/Square.h"
#include "merge/props/PropMovementState.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/PlayerDataComponent.h"
#include "rewards/CreditEffects.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseExtension.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"
#include "ui/GlobalMaskReason.h"

FIELDS_OF_AFTER(AirDropActivityAirDropMenu, Popup, titleGO, propFlyFromTrans,
                boxTemplate | MayBeMissing, heliSkeleton,
                useNewBouncingInsteadOfStaticAfterAirDropBox, propFlyFromRandomHalfExtent)

namespace {
constexpr const char* RewardSource = "AirDropActivity";
constexpr float HeliAnimationToAirDropDelaySeconds = 2;
constexpr float PropSpawnStaggerSeconds = 0.1f;
constexpr float AirDropBoxFlightDuration = 0.49866667f;
constexpr float AirDropLandingFxWorldRecycleSeconds = 1.3f;

AirDropActivityModel& Model() {
    return AirDropActivityModel::Instance();
}

// Every reward that is a prop passes through here once it is on the board or among the waiting
// props, so the model, the statistics and the listeners hear of it together.
void NoteDelivered(int propID) {
    const MergeItemData prop = MergeItemData::FromSinglePropID(propID);
    Model().NoteDelivered(prop);
    FirebaseExtension::RecordPropGet(RewardSource, prop);
    RewardCredited()(prop, RewardSource);
}

void AddOneMergePropToAdditional(int propID) {
    GameManager::PlayerData->AddAdditionalPropIdFirst(propID);
    GameManager::Event->Fire(AdditionalPropAddEventArgs{});
    NoteDelivered(propID);
}

// Credits what is no prop, and returns the props.
std::vector<int> TakeProps(const std::vector<MergeItemData>& batch) {
    // An id without a row in the prop table is left out and not credited.
    std::vector<int> props;
    for (const MergeItemData& item : batch) {
        if (item.IsMergeProp()) {
            if (TableOrEmpty<DTMergePropData>().GetDataRow(item.itemID))
                props.push_back(item.itemID);
            continue;
        }
        Model().NoteDelivered(item);
        RewardManager::Instance().AddRewardWithoutAnim(item, RewardSource, true);
    }
    return props;
}

Tween JumpTo(Transform& box, Vector2 target) {
    const Vector2 start = box.GetPosition();
    // The arc grows with the distance up to 0.5 and then stays at 0.15: a way of 0.3 gives 0.09. A
    // target below the start doubles it, to 0.18 in that case.
    const float height = 0.15f * std::min(2 * (target - start).Length(), 1.0f);
    return Motion::Jump(box, target, target.y < start.y ? 2 * height : height, 1,
                        AirDropBoxFlightDuration);
}
}  // namespace

MergeMainBoard* AirDropActivityAirDropMenu::Board() {
    // The top bar is required too, since the overflow boxes fly to it.
    const bool isLive = GameManager::Merge->RecentType == MergeComponentType::MainBoard_1;
    return isLive && MergeTopBar::Find() ? GameManager::UI->GetUIForm<MergeMainBoard>() : nullptr;
}

void AirDropActivityAirDropMenu::OnShowInit() {
    Popup::OnShowInit();
    Showing().Mask(GlobalMaskReason::AirDropActivityAirDropMenu);
    titleGO->SetScale(0);
    if (MergeTopBar* bar = MergeTopBar::Find()) bar->ScrollToLeftMost();
    const bool hasCargo = !Model().PeekFirstPendingAirDropRewardBatch().empty();
    heliSkeleton->GetObject().SetActive(hasCargo);
    if (!hasCargo) {
        // Even with nothing to deliver, closing goes through a task, so the form is not hidden
        // from within its own OnShowInit.
        GameManager::Task->AddDelayTriggerTask(0, On(Showing(), [this] { FinishBatch(); }));
        return;
    }

    // The barrier must exist before the clip starts and before DeliverBatch runs, as both add
    // participants to it.
    delivery = std::make_unique<CompletionBarrier>(On(Showing(), [this] { FinishBatch(); }));
    ShowHelicopter(*heliSkeleton, Model().Data.pendingAirDropRewardBatches.front().milestoneTier);
    heliSkeleton->PlayClip("move").OnComplete(delivery->AddParticipant());
    SoundExtension::PlayAudio("SFX_HeliAppear");
    Showing().Own(Motion::Scale(*titleGO, 1, 0.2f).Ease(Ease::OutBack).Delay(1));
    GameManager::Task->AddDelayTriggerTask(HeliAnimationToAirDropDelaySeconds,
                                           On(Showing(), [this] { DeliverBatch(); }));
}

void AirDropActivityAirDropMenu::DeliverBatch() {
    // Without the board or the box template the list of squares stays empty, so every prop goes
    // straight to the waiting props and no box flies.
    const bool canFly = Board() && boxTemplate;
    std::vector<Square*> squares =
        canFly ? GameManager::Merge->GetSquares().All() : std::vector<Square*>{};
    std::erase_if(squares, [](const Square* square) { return !square || !square->IsFree(); });

    const std::vector<int> props = TakeProps(Model().PeekFirstPendingAirDropRewardBatch());
    for (std::size_t i = 0; i < props.size(); ++i) {
        // With five props and three free squares, boxes start after 0, 0.1 and 0.2 seconds, and
        // the last two props are credited right here.
        if (i < squares.size())
            DropOn(*squares[i], props[i], static_cast<float>(i) * PropSpawnStaggerSeconds);
        else
            AddOneMergePropToAdditional(props[i]);
    }
    // A true canFly means that Board found a top bar, which the unchecked Find below relies on.
    // The whole overflow counts as one participant, added now and not when the scrolling ends.
    if (const int overflow = static_cast<int>(std::ssize(props) - std::ssize(squares));
        canFly && overflow > 0) {
        MergeTopBar::Find()->ScrollToLeftMost(On(
            Showing(),
            [=, this, done = delivery->AddParticipant()] { FlyToWaitingProps(overflow, done); }));
    }
    // Sealing comes last, once the helicopter, each box for a square and the overflow are all
    // registered.
    delivery->Seal();
}

void AirDropActivityAirDropMenu::DropOn(Square& square, int propID, float delay) {
    const Ref<Square> target(&square);
    // Holds the square while the box is in the air, so that nothing else is put there.
    square.SetReserved(true);
    // Covers a box that has not landed when the showing ends; otherwise the square would stay
    // reserved.
    Showing().AtEnd(On(square, [target] { target->SetReserved(false); }));
    FlyBox(square.GetTransform().GetPosition(), true, delay,
           On(this, [=, this, done = delivery->AddParticipant()] {
               LandProp(target, propID);
               done();
           }));
}

void AirDropActivityAirDropMenu::LandProp(const Ref<Square>& square, int propID) {
    // The box's own reservation goes first, so that it cannot count against the square in the
    // check below.
    if (square) square->SetReserved(false);
    // The board may have closed or the square filled up during the flight; the prop then joins the
    // waiting ones instead of being lost.
    if (!Board() || !square || !square->IsFree()) return AddOneMergePropToAdditional(propID);
    GameManager::Merge->GenerateProp({.propId = propID,
                                      .square = square.Get(),
                                      .position = square->GetTransform().GetPosition(),
                                      .movementState = useNewBouncingInsteadOfStaticAfterAirDropBox
                                                           ? PropMovementState::NewBouncing
                                                           : PropMovementState::Static});
    NoteDelivered(propID);
}

void AirDropActivityAirDropMenu::FlyToWaitingProps(int count, const Action<>& done) {
    const MergeTopBar* bar = MergeTopBar::Find();
    const Transform* target = bar ? bar->GetAdditionalPropUnitOffsetTrans() : nullptr;
    // Without a target there is nothing to fly to, but `done` must still run or the barrier would
    // never complete.
    if (!target) return done();
    for (int i = 0; i < count; ++i) {
        const float delay = static_cast<float>(i) * PropSpawnStaggerSeconds;
        // Only the last box reports, as it starts last and all flights take equally long. The
        // count must be at least 1, or `done` would not run at all.
        FlyBox(target->GetPosition(), false, delay, i + 1 == count ? done : Action<>());
    }
}

void AirDropActivityAirDropMenu::FlyBox(Vector2 target, bool jumps, float delay, Action<> landed) {
    SceneObject& box = boxTemplate->Copy(boxTemplate->GetParent());
    Transform& place = box.GetTransform();
    const float spread = propFlyFromRandomHalfExtent;
    place.SetPosition(propFlyFromTrans->GetPosition() +
                      Vector2(Chance::Range(-spread, spread), Chance::Range(-spread, spread)));
    // Landing only hides the copy; it is destroyed when the showing ends.
    Showing().AtEnd(On(box, [&box] { box.Destroy(); }));

    const auto burst = [&box, target] {
        box.SetActive(false);
        if (MergeMainBoard* board = Board()) {
            GameManager::ObjectPool->SpawnWithRecycle(
                "FX_AirDropLanding", "PropEffectPool", AirDropLandingFxWorldRecycleSeconds, target,
                &board->effectRootWithSimpleUISorting->GetObject());
        }
    };
    Tween flight =
        jumps ? JumpTo(place, target) : Motion::Move(place, target, AirDropBoxFlightDuration);
    // The box is hidden before `landed` runs, so the prop does not appear underneath it. A box
    // with a delay of 0.2 reports after about 0.9 seconds: 0.2 of waiting, 0.5 of flight and 0.2
    // for the two scalings.
    Showing().Own(Sequence(*this)
                      .Wait(delay)
                      .Call(On(box, [&box] { box.SetActive(true); }))
                      .Append(flight.Ease(Ease::Linear))
                      .Call([] { SoundExtension::PlayAudio("SFX_AirDropLanding"); })
                      .Append(Motion::Scale(place, 1.1f, 0.1f))
                      .Append(Motion::Scale(place, 1, 0.1f))
                      .Call(On(box, burst))
                      .Call(std::move(landed)));
}

void AirDropActivityAirDropMenu::FinishBatch() {
    // The model lets go of the batch only now, after DeliverBatch has read it from the front of
    // the list.
    Model().RemoveFirstPendingAirDropRewardBatch();
    if (MergeTopBar* bar = MergeTopBar::Find()) bar->BringOrdersIntoSight();
    HideThisForm();
}
