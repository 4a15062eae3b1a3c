/*
 * Runs the egg bonus on order cards and the menu that introduces it. The start stamp and the
 * marked orders in the merge model decide whether a card shows an egg, and the order's score
 * decides its size and energy. A card's part handles spawn, serving and unspawn. The menu plays a
 * chain when it closes: the machine's click, an egg, trails to the cards, then the eggs' own
 * appearance and the hiding of the form.
 */
#include "events/timedorder/ExtraRewardEggScreens.h"

#include "engine/base/Chance.h"
#include "engine/base/Lists.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/frame/Clock.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/LayoutGroups.h"
#include "framework/core/TimeUtil.h"
#include "framework/sound/SoundExtension.h"
#include "merge/board/model/MergeModel.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/units/MergeBarUnitLogic.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "rewards/RewardManager.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF(MergeTaskUnitTLTERRoot, contentOffset, upperRef_forOffset, lowerRef_ForOffset, boxRoot,
          eggSkeleton, appearEffect, TLTER_countdownTimer)
FIELDS_OF_AFTER(TLTERStartMenu, Popup, goButton, machineSkeleton, eggTrans, windowRoot, trailGOList)

namespace {
constexpr float OpenSeconds = 0.7f, TrailSeconds = 0.5f;

// The pointers are plain ones into the bar's current cards, so the list is fetched afresh for each
// use and not kept.
std::vector<MergeTaskUnitTLTERRoot*> EggsOnCards() {
    const MergeTopBar* bar = MergeTopBar::Find();
    if (!bar) return {};
    return bar->content->GetObject().FindAllBeneath<MergeTaskUnitTLTERRoot>();
}
}  // namespace

namespace TLTaskExtraRewardManager {
void SetLastTimeStartTimeStamp(std::int64_t start) {
    MergeModel::Instance().Data.TLTERLastTimeStartTimeStamp = start;
    MergeModel::Instance().SaveToLocal();
}

std::int64_t GetTLEnd() {
    return MergeModel::Instance().Data.TLTERLastTimeStartTimeStamp + DurationSeconds;
}

bool IsInEvent() {
    return TimeUtil::GetRecentTimeStampInSeconds() <= GetTLEnd();
}

bool IsInEvent(int orderID) {
    return IsInEvent() && Contains(MergeModel::Instance().Data.TLTERTaskIDList, orderID);
}

int EggSize(int orderScore) {
    // A score on a limit takes the smaller size: 10 gives 1, 20 gives 2 and 21 gives 3.
    return orderScore > 20 ? 3 : orderScore > 10 ? 2 : 1;
}

int DrawEnergy(int orderScore) {
    // Neighbouring entries bound each size. A score of 15 has size 2 and calls Range(10, 21); a
    // score of 25 has size 3 and calls Range(20, 31).
    constexpr int Bounds[] = {5, 10, 20, 30};
    const int size = EggSize(orderScore);
    return Chance::Range(Bounds[size - 1], Bounds[size] + 1);
}
}  // namespace TLTaskExtraRewardManager

using namespace TLTaskExtraRewardManager;

void MergeTaskUnitTLTERRoot::OnCardSpawn(MergeTaskUnit& card) {
    orderID = card.GetTaskId();
    Show();
}

void MergeTaskUnitTLTERRoot::Show() {
    const bool isShown = IsInEvent(orderID);
    boxRoot->GetObject().SetActive(isShown);
    // Only AnimateShowTLTER_root turns the effect on, so a card that merely spawns shows its egg
    // without it.
    appearEffect->GetObject().SetActive(false);
    TLTER_countdownTimer->OnReset();
    if (!isShown) return;
    const MergeTaskData* order = GameManager::MergeTask->GetRow(orderID);
    // An order whose row can't be found counts as score 0 and gets the smallest egg.
    eggSkeleton->SetSkin(Format("egg{0}", EggSize(order ? order->Score : 0)));
    eggSkeleton->PlayClip("idle", true);
    // Serving an order and the animated appearance both hide the timer, so it is switched on again
    // here.
    TLTER_countdownTimer->GetObject().SetActive(true);
    TLTER_countdownTimer->CountdownOver.Add(
        On(this, [this] { boxRoot->GetObject().SetActive(false); }));
    TLTER_countdownTimer->StartCountdown(GetTLEnd());
}

void MergeTaskUnitTLTERRoot::AnimateShowTLTER_root() {
    Show();
    // Show has already hidden the egg in this case, and there is nothing to animate.
    if (!IsInEvent(orderID)) return;
    // The time stays out of sight while the egg appears and returns when the "active" clip is
    // over.
    TLTER_countdownTimer->GetObject().SetActive(false);
    PlayThenLoop(*eggSkeleton, "active", "idle",
                 On(this, [this] { TLTER_countdownTimer->GetObject().SetActive(true); }));
    appearEffect->GetObject().SetActive(true);
    appearEffect->Play();
}

void MergeTaskUnitTLTERRoot::UpdateOffset(bool toUpperVersion) {
    // Only the offset node moves, so scaling or hiding boxRoot isn't affected by the card's
    // layout.
    const Transform& place = toUpperVersion ? *upperRef_forOffset : *lowerRef_ForOffset;
    contentOffset->SetLocalPosition(place.GetLocalPosition());
}

void MergeTaskUnitTLTERRoot::EachFrame() {
    if (TLTER_countdownTimer->IsStart())
        TLTER_countdownTimer->OnUpdate(Clock::Delta(), Clock::Delta());
}

// The energy is the player's with the order, whatever becomes of its flight.
void MergeTaskUnitTLTERRoot::OnOrderServed() {
    const MergeTaskData* order = GameManager::MergeTask->GetRow(orderID);
    if (!order || !IsInEvent(orderID)) return;
    const MergeItemData energy = MergeItemData::EnergyItemData(DrawEnergy(order->Score));
    // Paid before the egg opens. What follows is for show and may be cut off by OnCardUnspawn
    // without loss to the player.
    RewardManager::Instance().AddRewardWithoutAnim(energy, "TLTER");
    TLTER_countdownTimer->GetObject().SetActive(false);
    eggSkeleton->PlayClip("open");
    // The sequence hangs on boxRoot, which is what OnCardUnspawn kills. The icon starts from the
    // box, so it is sent off before the box is hidden.
    Sequence(*boxRoot).Wait(OpenSeconds).Call(On(this, [this, energy] {
        RewardManager::Instance().FlyIcon(energy, *boxRoot);
        boxRoot->GetObject().SetActive(false);
    }));
}

void MergeTaskUnitTLTERRoot::OnCardUnspawn() {
    Motion::Kill(*boxRoot);
    TLTER_countdownTimer->OnReset();
}

void TLTERStartMenu::OnOpen(const Value&) {
    Bind(goButton, &TLTERStartMenu::OnCloseClicked);
    CountDownTo(GetTLEnd());
    // From here on, everything the closing animation changes is put back: the flag, the window's
    // alpha, the button, the egg's scale and the trails.
    isHatching = false;
    windowRoot->alpha = 1;
    goButton->GetObject().SetActive(true);
    eggTrans->SetScale(0);
    machineSkeleton->PlayClip("idle", true);
    for (const auto& trail : trailGOList) trail->GetObject().SetActive(false);
    if (MergeTopBar* bar = MergeTopBar::Find()) bar->ScrollToFirstTaskUnitWhere();
}

void TLTERStartMenu::OnTimeOver() {
    // Once hatching has begun, the chain closes the form by itself, and hiding it here would cut
    // the animation short.
    if (!isHatching) HideThisForm();
}

void TLTERStartMenu::OnCloseClicked() {
    // A second click finds the flag set and returns, so the chain starts only once per opening.
    if (std::exchange(isHatching, true)) return;
    Showing().Mask(GlobalMaskReason::PopUpHideAnim);
    goButton->GetObject().SetActive(false);
    // The egg grows from second 1 to 1.2, together with its sound, and the window's fade is
    // inserted at second 2. The trails don't wait for this sequence but for the end of the "click"
    // clip below.
    Showing().Own(Sequence(*this)
                      .Wait(1)
                      .Call([] { SoundExtension::PlayAudio("SFX_magic_pop_open_02"); })
                      .Append(Motion::Scale(*eggTrans, 1.1f, 0.2f))
                      .Insert(2, Motion::Fade(*windowRoot, 0, 0.2f)));
    machineSkeleton->PlayClip("click").OnComplete(On(Showing(), [this] { SendTrails(); }));
}

void TLTERStartMenu::SendTrails() {
    Sequence flight(*this);
    flight.Append(Motion::Fade(*bgImage, 0, TrailSeconds))
        .Join(Motion::Scale(*eggTrans, 0, TrailSeconds));
    const auto eggs = EggsOnCards();
    // Each trail is paired with one egg until either runs out: with 5 eggs and 3 trails, three
    // trails fly, yet all 5 eggs appear on landing. With no eggs the fade still runs and the form
    // still closes.
    for (std::size_t i = 0; i < std::min(eggs.size(), trailGOList.size()); ++i) {
        Transform& trail = *trailGOList[i];
        // The last flight left the trail at a card, so it goes back to its parent's origin first.
        trail.SetLocalPosition({});
        trail.GetObject().SetActive(true);
        flight.Join(Motion::Move(trail, eggs[i]->GetTransform().GetPosition(), TrailSeconds));
    }
    const auto land = [this] {
        for (const auto& trail : trailGOList) trail->GetObject().SetActive(false);
        // Fetched again, since the cards may have changed while the trails flew.
        for (MergeTaskUnitTLTERRoot* egg : EggsOnCards()) egg->AnimateShowTLTER_root();
    };
    flight.Wait(0.1f).Call(On(this, land)).Wait(0.3f);
    Showing().Own(flight.OnComplete(On(this, [this] { GameManager::UI->HideUIForm(this); })));
}
