/*
 * Runs an unlock from the delivered prop to the opened squares and keeps the lock's look in step
 * with the event model. Control goes through Unlock, Deliver, FlyToLock, OnArrived and Flush, with
 * the box and the reward panel put in before Flush when boostGift holds something. isUnlocking
 * spans the whole chain and makes the board count as playing. The step advances in Flush, at the
 * end, so a chain broken off earlier leaves the same step to be opened.
 */
#include "events/kit/scene/BoardLock.h"

#include <utility>

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/board/LiveBoard.h"
#include "events/kit/run/BoardEventTraits.h"
#include "events/kit/run/EventTables.h"
#include "events/kit/run/TimedBoost.h"
#include "events/kit/scene/EventMainBoard.h"
#include "events/kit/scene/NewPropGenerator.h"
#include "framework/core/GameManager.h"
#include "framework/events/EventComponent.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "player/items/ItemIcons.h"
#include "rewards/RewardManager.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF(BoardLock, lockTrans, bubbleTrans, targetPropImg, finishedMark, hitSE, clicker,
          lockImgObj, boostModeRootObj, boostCountdownTimer, keySpine, boxGroup)

namespace {
constexpr float BubbleScale = 0.8f;
}

void BoardLock::OnInit() {
    // State of an unlock that an earlier opening broke off. The gift was claimed at the start of
    // that unlock, so clearing it drops just its presentation.
    isUnlocking = false;
    boostGift.clear();
    hitSE->GetObject().SetActive(false);
    clicker->OnInit(On(Showing(), [this] { OnClick(); }));
    RefreshLockPos();
}

void BoardLock::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    boostCountdownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void BoardLock::OnRelease() {
    targetPicture.Release();
    clicker->OnReset();
    boostCountdownTimer->OnReset();
}

// ---- Its look

void BoardLock::RefreshLockPos() {
    const EventUnlockInfo* step = Staged().CurrentUnlockInfo();
    // Null when no step is left to open; the lock is then hidden and keeps its old place and
    // picture.
    lockTrans->GetObject().SetActive(step);
    if (!step) return;
    // The pitch is measured between two neighbouring squares, so the lock follows the board's size
    // on screen. An icon position of (2, 3) with a row offset of 4 puts the lock 1.5 squares right
    // of square (0, 0) and 6.5 above it.
    const Vector2 corner = GameManager::Merge->GetSquare(0, 0)->GetTransform().GetPosition();
    const float pitch =
        (GameManager::Merge->GetSquare(0, 1)->GetTransform().GetPosition() - corner).Length();
    const Vector2 inSquares =
        step->UnlockIconPos() +
        Vector2(-0.5f, static_cast<float>(Staged().RowOffsetOf(*step)) - 0.5f);
    lockTrans->SetPosition(corner + inSquares * pitch);

    // The nudge and the reward scene both leave the bubble at another scale, the latter at 0, and
    // a nudge cut short leaves the prop tilted.
    bubbleTrans->SetScale(BubbleScale);
    targetPropImg->GetTransform().SetRotation(0);
    targetPicture.Load(*targetPropImg, GameUtility::GetPropIcon(step->unlockByProp));
    finishedMark->GetObject().SetActive(false);
    RefreshBoostMode();
}

void BoardLock::RefreshBoostMode() {
    const TimedBoost boost = Staged().Boost();
    // A boost that is available but not yet popped keeps the padlock. Unlock claims it all the
    // same.
    const bool showsBox = boost.ActivityBoostAvailable() && boost.IsPoped();
    lockImgObj->SetActive(!showsBox);
    boostModeRootObj->SetActive(showsBox);
    boostCountdownTimer->OnReset();
    if (!showsBox) return;

    // Undoes what the reward scene hides: it ends with the box at alpha 0 and the timer switched
    // off.
    boxGroup->alpha = 1;
    boostCountdownTimer->GetObject().SetActive(true);
    keySpine->GetObject().SetActive(true);
    keySpine->PlayClip("idle", true);
    // Running out swaps the padlock back in without a further refresh. LeadsToBoost reads the same
    // object, so taps change with it.
    boostCountdownTimer->CountdownOver.Add(On(Showing(), [this] {
        lockImgObj->SetActive(true);
        boostModeRootObj->SetActive(false);
    }));
    boostCountdownTimer->StartCountdown(boost.EndTime());
}

// Touches the alpha alone, so RefreshBoostMode must have switched the box on before.
void BoardLock::PlayBoxAppearAnim() {
    boxGroup->alpha = 0;
    Showing().Own(Motion::Fade(*boxGroup, 1, 0.25f));
}

Vector2 BoardLock::BoostTargetPosition() const {
    return boostModeRootObj->GetTransform().GetPosition();
}

// Asks the scene and not the model, so that a tap does what the player sees.
bool BoardLock::LeadsToBoost() const {
    return boostModeRootObj->IsActiveSelf();
}

void BoardLock::OnClick() {
    if (LeadsToBoost())
        return GameManager::UI->ShowUIFormWithGlobalMask(Event().AssetName("BoostPanel"));
    UIExtension::ShowWeakHint("UI." + Event().Traits().Named(".UnlockItem"),
                              lockTrans->GetPosition() - Vector2(0, 0.3f));
    // The hint comes with each tap on the padlock, but a running nudge is not started over. It
    // lasts one second: the prop swings to 30, -30, 30 and back to 0 at a steady 300 degrees a
    // second while the bubble is enlarged.
    if (nudge.IsRunning()) return;
    const auto turn = [this](float degrees, float seconds) {
        return Motion::Rotate(*targetPropImg, degrees, seconds).Ease(Ease::Linear);
    };
    nudge = NewSequence()
                .Append(Motion::Scale(*bubbleTrans, 1.2f, 0.15f))
                .Append(turn(30, 0.1f))
                .Append(turn(-30, 0.2f))
                .Append(turn(30, 0.2f))
                .Append(turn(0, 0.1f))
                .Wait(0.1f)
                .Append(Motion::Scale(*bubbleTrans, BubbleScale, 0.15f));
}

// ---- Unlocking

void BoardLock::SetUnlocking(bool on) {
    // Flag and mask change together here; ShowBoostRewardPanel alone lifts the mask while the flag
    // stays set.
    isUnlocking = on;
    if (on) {
        Showing().Mask(UnlockMask());
    } else {
        Showing().Unmask(UnlockMask());
    }
}

bool BoardLock::Unlock(PropLogic& prop) {
    // Refuses a second prop while one is under way, and any prop once the steps are used up.
    // CancelUnlock keeps boostGift, so an empty claim in a later try must not overwrite a gift
    // that is still to be shown.
    if (isUnlocking || !Staged().CurrentUnlockInfo()) return false;
    SetUnlocking(true);
    // Before the flight, which a stage's chest can put off until the boost is over.
    if (auto paid = Staged().Boost().Claim(); !paid.empty()) boostGift = std::move(paid);
    Deliver(prop);
    return true;
}

void BoardLock::CancelUnlock() {
    // Before the board is told to go on, since it begins nothing while a piece plays. The step is
    // not advanced.
    SetUnlocking(false);
    Board().ProceedWhenAtRest();
}

void BoardLock::FlyToLock(int propID, Vector2 from, const CopyFlight& flight) {
    flight.Start(MergeItemData::FromSinglePropID(propID), from, lockTrans,
                 On(Showing(), [this] { OnArrived(); }));
}

void BoardLock::OnArrived() {
    Play(*hitSE);
    PlaySound("Unlock");
    finishedMark->GetObject().SetActive(true);
    finishedMark->SetScale(0.2f);
    // The rest of the chain hangs on the end of this pop of the mark, from 0.2 to 1.5 in half a
    // second.
    NewSequence()
        .Append(Motion::Scale(*finishedMark, 1.5f, 0.5f).Ease(Ease::OutBack))
        .Call(On(this, [this] {
            hitSE->GetObject().SetActive(false);
            if (boostGift.empty()) {
                Flush();
            } else {
                PresentBoostReward();
            }
        }));
}

void BoardLock::PresentBoostReward() {
    // A boost that was never announced still wears the padlock.
    lockImgObj->SetActive(false);
    boostModeRootObj->SetActive(true);
    // The end of the countdown would put the padlock back in the middle of the scene.
    boostCountdownTimer->OnReset();
    NewSequence()
        .Append(Motion::Scale(*bubbleTrans, 0.25f, 0.3f).Ease(Ease::InBack))
        .Call(On(this, [this] { bubbleTrans->SetScale(0); }));
    keySpine->GetObject().SetActive(true);
    // The panel waits for the end of this clip, not for the bubble's shrinking, which runs beside
    // it.
    keySpine->PlayClip("active").OnComplete(On(Showing(), [this] {
        boostCountdownTimer->GetObject().SetActive(false);
        ShowBoostRewardPanel();
    }));
}

void BoardLock::ShowBoostRewardPanel() {
    // Lets the player use the panel. isUnlocking stays true, so the board still begins nothing new
    // behind it.
    Showing().Unmask(UnlockMask());
    const BoardEventTraits& traits = Event().Traits();
    RewardManager& rewards = RewardManager::Instance();
    // The exchange empties the gift while it is handed over, so that the next unlock does not show
    // it again. The rewards are queued for show, as they are already paid.
    for (const MergeItemData& reward : std::exchange(boostGift, {}))
        rewards.AddAlreadyGrantedRewardPresentation(reward);
    rewards.ShowNeedGetRewards(
        traits.boostPanel, false, On(Showing(), [this] { Flush(); }),
        On(Showing(), [this] { Showing().Mask(UnlockMask()); }), On(Showing(), [this] {
            GameManager::Event->FireNow(Event().Traits().events.boostBoxPlaced,
                                        {BoostTargetPosition()});
            // The panel's chest has taken the box's place.
            After(0.03f, On(this, [this] { boxGroup->alpha = 0; }));
        }));
}

// The order matters. The squares are opened for the old step, then the step advances, and the lock
// is placed for the new one. Playing ends before OnStepOpened and TryProceed, or the board would
// still find this piece busy.
void BoardLock::Flush() {
    const EventUnlockInfo* step = Staged().CurrentUnlockInfo();
    if (!step) return CancelUnlock();
    OpenSquares(*step);
    Staged().AdvanceUnlockStep();
    LiveBoard::Changed();
    RefreshLockPos();
    SetUnlocking(false);
    OnStepOpened(step->step);
    Board().TryProceed();
}

void BoardLock::OpenSquares(const EventUnlockInfo& step) {
    ReleaseClouds(step);
    // Opening step 3 also clears step 4's area, so the next goal's surroundings are already free.
    // After the last step there is no next one.
    if (const EventUnlockInfo* next = Staged().GetUnlockInfo(step.step + 1)) ReleaseClouds(*next);
}

void BoardLock::ReleaseClouds(const EventUnlockInfo& step, bool plainOnly) const {
    const BoardEventTraits& traits = Event().Traits();
    for (const Vector2Int cell :
         step.Area(Staged().RowOffsetOf(step), traits.rows, traits.columns)) {
        // Area cells hold the column in x and the row in y, while GetSquare takes the row first.
        PropLogic* prop = GameManager::Merge->GetSquare(cell.y, cell.x)->GetFilledProp();
        if (!prop) continue;
        // The kinds are told apart by attachment names that start with the event's name. With
        // plainOnly an empty cloud stays.
        const bool isEmptyCloud = prop->HaveAttachmentOfType(traits.name + "BoardEmptyCloud");
        if (prop->HaveAttachmentOfType(traits.name + "BoardCloud") || (isEmptyCloud && !plainOnly))
            prop->ReleaseAttachment();
    }
}
