/*
 * Flies reward icons over the screen, purely as a picture, since nothing here credits anything.
 * Each flight asks SpawnFlyReward for a pooled object, and its callback sets the icon up with
 * OnInit, enters it in allFlyRewardInfoList and starts its motion. Most icons end at a receiver
 * found through the receiver lookup, but the fading ones just vanish. UpdateFlyRewards counts down
 * the entries and gives expired icons back to the pool, so an icon that is not entered in the list
 * would not be returned by it.
 */
#include "engine/base/Chance.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/steps/TaskComponent.h"
#include "player/items/PendingItemPool.h"
#include "rewards/RewardManager.h"
#include "ui/flights/PictureFlyRewards.h"

namespace {
// An icon's life starts when it arrives from the pool and covers its whole stay, waiting included.
// The pending tasks are given the same length, but from the moment of the request.
constexpr float FlightLife = 5;

float IconScale(const MergeItemData& reward) {
    return reward.IsEnergy() || reward.IsDiamond() ? 0.5f : 0.4f;
}

const char* IconName(const MergeItemData& reward) {
    if (reward.IsEnergy()) return "EnergyFlyReward";
    if (reward.IsLotteryWheelV2Ticket()) return "LotteryWheelV2TicketFlyReward";
    if (reward.IsDiamond()) return "DiamondFlyReward";
    if (reward.IsCoin()) return "CoinFlyReward";
    if (reward.isExp()) return "ExpFlyReward";
    return "DefaultFlyReward";
}

// Normalizing drops the length of the drawn vector, so only the second draw decides how far the
// hop goes.
Vector2 AnyHop(float shortest, float longest) {
    const Vector2 way{Chance::Range(-1.0f, 1.0f), Chance::Range(-1.0f, 1.0f)};
    return way.Normalized() * Chance::Range(shortest, longest);
}

// Aside, and then to the counter of its kind, which leaves it out until it lands.
void HopHome(FlyReward& icon, const MergeItemData& reward, int pending, Vector2 hop,
             float seconds) {
    icon.HideRewardBgEffect();
    // Looked up before the hop, because the lookup may bring the resource bar on screen, which
    // then has the time of the hop to appear.
    const ReceiverRef receiver = RewardManager::Instance().GetReceiverByItemType(reward);
    Motion::MoveLocal(icon.GetTransform(), hop, seconds)
        .Relative()
        .Ease(Ease::OutQuart)
        .OnComplete(On(&icon, [=, &icon] {
            RewardManager::Instance().Start(icon.ShowGetRewardAnim(reward, receiver, {}, pending));
        }));
}
}  // namespace

void RewardManager::SpawnFlyReward(const std::string& name, Vector2 start,
                                   Action<FlyReward&> ready) {
    const auto arrived = [=](SceneObject& object) {
        auto* icon = object.Find<FlyReward>();
        // Both a missing FlyReward component and a failure while setting up count as not ready,
        // and the object goes straight back to its pool instead of staying on screen.
        const bool isReady = icon && Safely(name, [&] {
                                 object.SetActive(true);
                                 ready(*icon);
                             });
        if (!isReady) GameManager::ObjectPool->Unspawn(name, object);
    };
    GameManager::ObjectPool->Spawn(name, name, start, &GetObject(), On(this, arrived));
}

void RewardManager::SimpleFlyMergePropToAdditionalPropUnit(int propID, Vector2 start,
                                                           const std::string& tag, int flyAnimType,
                                                           const std::string& assetName) {
    const MergeItemData prop = MergeItemData::FromSinglePropID(propID);
    SpawnFlyReward(assetName, start, On(this, [=, this](FlyReward& icon) {
                       icon.OnInit(prop, 1, true, nullptr);
                       // Only this kind of icon has a flyAnimType; with other assets the argument
                       // has no effect.
                       if (auto* picture = dynamic_cast<OnlyImageFlyReward*>(&icon))
                           picture->flyAnimType = flyAnimType;
                       AddFlyRewardInfo(icon, FlightLife, tag);
                       Start(icon.ShowGetRewardAnim(prop, GetReceiverByItemType(prop)));
                   }));
}

void RewardManager::FlyPropToGeneratorStorage(int propID, Vector2 start, float delay) {
    const ReceiverRef storage = GetLastItemReceiverByType(ReceiverType::GeneratorStorageItem);
    // The lookup can fall back to a receiver of another type, such as the common one. The second
    // test refuses it, so without a real storage in sight nothing flies.
    if (!storage || storage->ReceiverType() != ReceiverType::GeneratorStorageItem) return;
    const MergeItemData prop = MergeItemData::FromSinglePropID(propID);
    SpawnFlyReward("DefaultFlyReward", start, On(this, [=, this](FlyReward& icon) {
                       icon.OnInit(prop, 1, true, nullptr);
                       icon.HideAmountText();
                       icon.HideRewardBgEffect();
                       // With the amount hidden, the picture moves to the middle of the icon.
                       if (auto* picture = dynamic_cast<DefaultFlyReward*>(&icon))
                           picture->rewardImage->GetTransform().SetLocalPosition({});
                       icon.GetTransform().SetScale(0.4f);
                       AddFlyRewardInfo(icon, FlightLife,
                                        EnumName(ReceiverType::GeneratorStorageItem));
                       // The icon waits at its start while its life already runs: a delay of 2
                       // leaves 3 of the 5 for the flight. The delay has to stay well below
                       // FlightLife, or the icon is returned to the pool before it sets off.
                       GameManager::Task->AddDelayTriggerTask(
                           delay, On(&icon, [=, this, icon = &icon] {
                               Start(icon->ShowGetRewardAnim(prop, storage));
                           }));
                   }));
}

void RewardManager::SimpleFlyDefaultReward(const std::vector<MergeItemData>& rewards,
                                           const std::vector<Vector2>& starts,
                                           const std::string& tag, float scaleRatio) {
    // Rewards and starts are paired by index and the surplus of the longer list is ignored: 3
    // rewards with 2 starts give 2 icons.
    for (std::size_t i = 0; i < std::min(rewards.size(), starts.size()); ++i) {
        // Made before the spawn, whose callback may come later, so that the amount is held back
        // from the request on.
        const int pending = PendingItemPool::Instance().AddTask(rewards[i], FlightLife);
        // The callback keeps its own copy of the reward, as the caller's vector may be gone by the
        // time the object arrives.
        SpawnFlyReward(IconName(rewards[i]), starts[i],
                       On(this, [=, this, reward = rewards[i]](FlyReward& icon) {
                           icon.OnInit(reward, 1, true, nullptr);
                           // With a ratio of 1.5, coins come out at 0.4 * 1.5 = 0.6 and energy at
                           // 0.5 * 1.5 = 0.75.
                           icon.GetTransform().SetScale(IconScale(reward) * scaleRatio);
                           AddFlyRewardInfo(icon, FlightLife, tag);
                           HopHome(icon, reward, pending, AnyHop(0, 50), 0.1f);
                       }));
    }
}

// The position is read at once, so the transform need not outlive the call.
void RewardManager::FlyIcon(const MergeItemData& reward, Transform& from) {
    const int pending = PendingItemPool::Instance().AddTask(reward, FlightLife);
    SpawnFlyReward(IconName(reward), from.GetPosition(), On(this, [=, this](FlyReward& icon) {
                       icon.OnInit(reward, 1, true, nullptr);
                       if (reward.itemNum == 1) icon.HideAmountText();
                       icon.GetTransform().SetScale(IconScale(reward));
                       AddFlyRewardInfo(icon, FlightLife, "");
                       // A longer and slower hop than in SimpleFlyDefaultReward, at least 100
                       // away, so the icon clearly leaves its source before heading for the
                       // counter.
                       HopHome(icon, reward, pending, AnyHop(100, 200), 0.4f);
                   }));
}

// These icons have no receiver and no pending task: they rise by 100 and fade where they are.
void RewardManager::SimpleFlyDefaultReward_UpAndFadeOut(const std::vector<MergeItemData>& rewards,
                                                        const std::vector<Vector2>& starts,
                                                        const std::string& tag) {
    for (std::size_t i = 0; i < std::min(rewards.size(), starts.size()); ++i) {
        SpawnFlyReward("DefaultFlyReward", starts[i],
                       On(this, [=, this, reward = rewards[i]](FlyReward& icon) {
                           icon.OnInit(reward, 1, true, nullptr);
                           icon.GetTransform().SetScale(IconScale(reward));
                           icon.HideRewardBgEffect();
                           AddFlyRewardInfo(icon, FlightLife, tag);
                           Motion::MoveLocal(
                               icon.GetTransform(),
                               icon.GetTransform().GetLocalPosition() + Vector2(0, 100), 0.6f)
                               .Ease(Ease::OutQuart);
                           if (auto* shown = dynamic_cast<DefaultFlyReward*>(&icon)) {
                               // The fade runs from 0.35 to 0.55, so the icon is invisible just
                               // before its rise ends at 0.6. It still keeps its pooled object
                               // until FlightLife is over.
                               Motion::Fade(*shown->rewardImage, 0, 0.2f).Delay(0.35f);
                               Motion::Fade(*shown->numText, 0, 0.2f).Delay(0.35f);
                           }
                       }));
    }
}

// Only hides the icons. Their entries stay in the list, and UpdateFlyRewards returns the objects
// to the pool when their time is up.
void RewardManager::HideSimpleFlyRewardWithTag(const std::string& tag) {
    for (auto& info : allFlyRewardInfoList)
        if (info.tag == tag && info.flyReward) info.flyReward->GetObject().SetActive(false);
}

void RewardManager::AddFlyRewardInfo(FlyReward& flyReward, float lifeTime, const std::string& tag) {
    allFlyRewardInfoList.push_back({&flyReward, lifeTime, tag});
}

void RewardManager::UpdateFlyRewards(float elapsed) {
    std::erase_if(allFlyRewardInfoList, [=](FlyRewardInfo& info) {
        info.restLifeTime -= elapsed;
        // The icon was destroyed elsewhere, so there is nothing to return and only the entry goes.
        if (!info.flyReward) return true;
        if (info.restLifeTime > 0) return false;
        Safely("flying reward", [&] {
            // The object's name doubles as the name of its pool. It is copied before OnReset, so
            // the return does not depend on what the reset does to the object.
            const std::string pool = info.flyReward->Name();
            info.flyReward->OnReset();
            GameManager::ObjectPool->Unspawn(pool, info.flyReward->GetObject());
        });
        // The entry goes even if the reset or the return failed; otherwise the same failure would
        // come back every frame.
        return true;
    });
}
