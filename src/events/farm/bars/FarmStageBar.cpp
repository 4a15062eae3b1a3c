/*
 * Carries a merge's score to the statue and times the celebration of a completed stage. A score
 * signal raises a label over the square, pooled icons leave from it one by one, and each landing
 * is announced through Hit. Celebrate lets those icons leave, gives the statue time for its first
 * animation and then hands on; AfterChest does the same for the second. The bar drives the statue
 * by fired events and waits by the clock, so the times here must match the length of the statue's
 * animations.
 */
#include "events/farm/bars/FarmStageBar.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/farm/FarmActivityMainBoard.h"
#include "events/farm/statues/FarmActivityStatueBase.h"
#include "events/kit/scene/EventMainBoard.h"
#include "events/kit/scene/NewPropGenerator.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/core/GameManager.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "merge/props/PropsManager.h"
#include "tables/items/MergeItemData.h"
#include "tables/items/MergeItemDataType.h"
#include "ui/GlobalMaskReason.h"
#include "ui/effects/UIEasyAnim.h"
#include "ui/flights/FlyReward.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF_AFTER(FarmStageBar, StageBar, itemRoot, hitTrans)

namespace {
constexpr const char* IconAsset = "OnlyImageFlyRewardWithTrail";

MergeItemData ScoreItem(int count) {
    return {MergeItemDataType::Item, MergeItemData::FARM_SCORE, count};
}
}  // namespace

int FarmStageBar::IconCount(int score) {
    // Half the square root keeps big scores from flooding the screen: 100 points give 5 icons and
    // 9 points give 1.5, rounded to 2. One point gives 0.5, which rounds to 0 and is lifted to 1.
    return std::max(ToInt(RoundHalfEven(std::sqrt(static_cast<float>(score)) * 0.5f)), 1);
}

FarmActivityStatueBase& FarmStageBar::Statue() const {
    // The cast is unchecked: the bar must stand on a farm board whose statue is set.
    return *static_cast<FarmActivityMainBoard&>(Board()).statue;
}

void FarmStageBar::OnInit() {
    StageBar::OnInit();
    // The labels move under the board's effect root. OnGetScore takes child 0, so there must be at
    // least one.
    itemRoot->SetParent(&Board().propsManager->effectRoot->GetObject());
    for (SceneObject* label : itemRoot->GetChildren()) label->SetActive(false);
}

void FarmStageBar::OnCommonEvent(const CommonEventArgs& event) {
    StageBar::OnCommonEvent(event);
    if (event.Type != CommonEventType::FarmActivityScoreFlySignal || event.UserDatas.size() < 2)
        return;
    // Without a square the signal is dropped; without a score it counts as 0 and still sends one
    // icon.
    if (const auto square = event.UserDatas[0].Or(Ref<Transform>()))
        OnGetScore(square->GetPosition(), event.UserDatas[1].Or(0));
}

// ---- The score's flight

void FarmStageBar::OnGetScore(Vector2 square, int score) {
    // The first child is taken and moved to the end, so labels are used in rotation and a quick
    // second merge gets another one.
    const Ref<SceneObject> label = &itemRoot->GetChild(0);
    label->SetLastSibling();
    label->SetActive(true);
    label->Find<UISingleItem>()->InitWithNoPlusNorx(ScoreItem(score));
    label->GetTransform().SetPosition(square);
    // Celebrate waits this long; for 100 points it is 5 * 0.2 = 1 s.
    delayTimeForFlyObj = SecondsOfIcons(score);

    Sequence launch = NewSequence();
    launch.Append(RaiseLabel(label->GetTransform()));
    for (int i = 0; i < IconCount(score); ++i) {
        // The position is read when the icon leaves, after the label has risen. If no icon can be
        // made, Hit runs at once so that the landing is still reported.
        launch.Call(On(this, [=, this] {
            SpawnIcon(label->GetTransform().GetPosition(), On(this, &FarmStageBar::FlyIcon),
                      On(Showing(), [this] { Hit(); }));
        }));
        launch.Wait(IconInterval);
    }
    // The label goes only after the last interval, since the icons start from it.
    launch.Call(Always([label] { label->SetActive(false); }));
}

Tween FarmStageBar::RaiseLabel(Transform& label) const {
    return Motion::MoveLocal(label, {0, 50}, 0.5f).Relative();
}

// A skin without an icon of its own gets the plain one.
void FarmStageBar::SpawnIcon(Vector2 at, Action<FlyReward&> ready, Action<> failed) {
    const auto take = [ready](SceneObject& made) {
        FlyReward& icon = *made.Find<FlyReward>();
        made.SetActive(true);
        // A pooled icon keeps the scale of its last flight; a goal shot, for one, leaves it at
        // 0.4.
        made.GetTransform().SetScale(1);
        icon.OnInit(ScoreItem(1), 1, true, nullptr);
        ready(icon);
    };
    const auto giveBack = [](SceneObject& made) {
        GameManager::ObjectPool->Unspawn(IconAsset, made);
    };
    GameManager::ObjectPool->Spawn(IconAsset + Event().CurrentSuffix(), IconAsset, at,
                                   &Board().propsManager->effectRoot->GetObject(),
                                   On(&Showing(), take, giveBack), std::move(failed));
}

void FarmStageBar::GiveBack(FlyReward& icon) {
    // Reset comes first, because the pool may hand the object out again once it has it back.
    icon.OnReset();
    GameManager::ObjectPool->Unspawn(IconAsset, icon.GetObject());
}

void FarmStageBar::FlyIcon(FlyReward& icon) {
    // The two completions have different owners: the hit depends on the bar showing, while the
    // return to the pool depends only on the icon.
    UIEasyAnim::CreateArcMoveTween(icon.GetTransform(), hitTrans->GetPosition(), IconSeconds, 0.1f,
                                   0.9f)
        .Delay(0.1f)
        .OnComplete(On(Showing(), [this] { Hit(); }))
        .OnComplete(On(icon, [&icon] { GiveBack(icon); }));
}

void FarmStageBar::Hit() const {
    PlaySound("FlyObjHit");
    GameManager::Event->Fire(CommonEventType::FarmBoardFlyObjectHit);
}

// ---- A stage is completed

void FarmStageBar::OnClaimed() {
    Statue().BanAutoPopStoredItems = true;
}

void FarmStageBar::Celebrate(Action<> next) {
    // Both timers start now, so the second repeats the first delay. With 5 icons the statue starts
    // at 1 s, and `next` follows after the statue's predicted time plus the pause.
    After(delayTimeForFlyObj,
          [] { GameManager::Event->Fire(CommonEventType::FarmBoardUpgradeAnim1); });
    After(delayTimeForFlyObj + Statue().PredictAutoPopStoredItemsTime() + PauseBeforeChest(),
          std::move(next));
}

void FarmStageBar::AfterChest(Action<> next) {
    GameManager::Event->Fire(CommonEventType::FarmBoardUpgradeAnim2);
    // The board stays masked while the statue moves on to its next building; the skin's closing
    // hook then runs before `next`.
    Board().AfterMasked(GetAnim2Time(), GlobalMaskReason::ExcavationBoardClaimReward,
                        On(this, [=, this] {
                            OnUpgradeFinish();
                            next();
                        }));
}
