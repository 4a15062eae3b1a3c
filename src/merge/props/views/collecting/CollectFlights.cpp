/*
 * Lets icons of collected items fly from the board to the counters that show them. The public
 * functions choose the icon and split the amount, then fill in a Flight, which takes the icon from
 * a pool, follows the counter and returns the icon on landing; FlyClaimed leaves rewards that are
 * no currency to RewardManager. What an arrival sets off is in the Flight's `hit`, so it happens
 * with or without a picture. Icons of one collection start one after another through StartLater.
 */
#include "merge/props/views/collecting/CollectFlights.h"

#include "engine/base/Chance.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropsManager.h"
#include "player/items/PendingItemPool.h"
#include "rewards/RewardManager.h"
#include "tables/props/DTMergePropMergeData.h"
#include "ui/flights/FlyReward.h"

namespace {
ReceiverRef ReceiverOf(ReceiverType type) {
    return RewardManager::Instance().GetLastItemReceiverByType(type);
}

// Takes an icon from its pool, lets it fly, and gives it back. `hit` runs once, also when there is
// no icon to be had.
struct Flight {
    std::string asset, pool;
    ReceiverRef receiver;
    MergeItemData item;
    Action<SceneObject&> prepare;
    IconFlight way;
    Action<> hit;
    Ref<SceneObject> layer{};  // none: that of the board's effects

    void Start(Vector2 from) const {
        // The callbacks hold a copy of the whole Flight, as they run long after the caller's own
        // one is gone.
        const auto land = [flight = *this](const Ref<SceneObject>& icon) {
            // Empty when the pool could not supply an icon. Then there is nothing to give back,
            // but `hit` still runs.
            if (icon) {
                // The icon will be used again, so it is reset before it returns to the pool.
                if (auto* reward = icon->Find<FlyReward>()) reward->OnReset();
                GameManager::ObjectPool->Unspawn(flight.pool, *icon);
            }
            flight.hit();
            // With no item: what counts was told by `hit`.
            if (flight.receiver) flight.receiver->OnFlyHit({});
        };
        const auto fly = [flight = *this, land](SceneObject& made) {
            const Ref<SceneObject> icon = &made;
            // The counter may have gone while the icon was being loaded. The icon then lands at
            // once, unseen, and `hit` is not lost.
            if (!flight.receiver) return land(icon);
            made.SetActive(true);
            flight.prepare(made);
            const auto aim = [flight](Vector2& target) {
                // Asked anew during the flight, because the counter can move. If it disappears,
                // the last target stays.
                if (flight.receiver) target = flight.receiver->GetItemTargetPos(flight.item);
            };
            IconFlight way = flight.way;
            way.follows = true;  // the counter may still slide in
            way.Start(made.GetTransform(), Always(aim), Always([=] { land(icon); }));
        };
        GameManager::ObjectPool->Spawn(asset, pool, from,
                                       layer ? layer.Get() : PropsManager::EffectLayer(),
                                       Always(fly), Always([land] { land({}); }));
    }
};

// The icon grows out of the prop.
void PopOut(SceneObject& icon) {
    Transform& place = icon.GetTransform();
    // Starts small and slightly flat, swells to 1.1 and settles at 1, within 0.3 seconds.
    place.SetScale({0.7f, 0.6f});
    Sequence(place)
        .Append(Motion::Scale(place, 1.1f, 0.15f))
        .Append(Motion::Scale(place, 1, 0.15f));
}

struct Currency {
    bool (MergeItemData::*fits)() const;
    const char* asset;
    ReceiverType receiver;
    float rest, arc;
};
// CurrencyOf takes the first row whose `fits` accepts the item, so the order would matter if two
// rows fitted the same item.
constexpr Currency Currencies[] = {
    {&MergeItemData::IsCoin, "FlyCoin", ReceiverType::Coin, 0.15f, -0.5f},
    {&MergeItemData::IsEnergy, "FlyEnergy", ReceiverType::Energy, 0.2f, -0.5f},
    {&MergeItemData::IsDiamond, "FlyDiamond", ReceiverType::Diamond, 0.2f, -0.5f},
    {&MergeItemData::IsAccelerateItem, "FlyAccelerateCard", ReceiverType::AccelerateItem, 0.2f,
     0.5f}};

// None when the item is no currency.
const Currency* CurrencyOf(const MergeItemData& item) {
    const auto kind =
        std::ranges::find_if(Currencies, [&](const Currency& each) { return (item.*each.fits)(); });
    return kind == std::end(Currencies) ? nullptr : kind;
}

Flight CurrencyFlight(const Currency& kind, const MergeItemData& share) {
    // The pool is named after the asset: FlyCoin icons live in FlyCoinPool.
    Flight flight{.asset = kind.asset,
                  .pool = std::string(kind.asset) + "Pool",
                  .receiver = ReceiverOf(kind.receiver),
                  .item = share,
                  .prepare = Always(PopOut)};
    flight.way = {.rest = kind.rest, .seconds = 0.4f, .arc = kind.arc, .ease = Ease::Linear};
    // For accelerate cards the landing only announces the number; it adds none.
    if (share.IsAccelerateItem()) {
        flight.hit = Always([count = share.itemNum] {
            GameManager::Event->Fire(AccelerateCardNumChangedEventArgs{count});
        });
    } else {
        constexpr float TimeOut = 5;
        // Entered as soon as the flight is made, even if it starts later. The landing carries out
        // the task by the number kept here.
        const int pending = PendingItemPool::Instance().AddTask(share, TimeOut);
        flight.hit = Always([pending] { PendingItemPool::Instance().ExecuteTask(pending); });
    }
    return flight;
}

// The picture of an item, which hops aside first.
Flight ItemFlight(const MergeItemData& item, ReceiverRef receiver, Action<> hit) {
    constexpr const char* Icon = "DefaultFlyReward";
    const auto prepare = [item](SceneObject& made) {
        if (auto* picture = made.Find<FlyReward>()) {
            picture->OnInit(item, 1, true, nullptr);
            picture->HideAmountText();
            picture->HideRewardBgEffect();
        }
        made.GetTransform().SetScale(0.4f);
    };
    Flight flight{.asset = Icon,
                  .pool = Icon,
                  .receiver = receiver,
                  .item = item,
                  .prepare = Always(prepare),
                  .hit = std::move(hit)};
    // The hop is drawn anew for each icon, so that several icons of one item don't cover each
    // other.
    flight.way = {.hop = Chance::Range(50.0f, 100.0f),
                  .hopSeconds = 0.2f,
                  .rest = 0.1f,
                  .seconds = 0.3f,
                  .ease = Ease::InSine};
    return flight;
}

void StartLater(Flight flight, float delay, Vector2 from) {
    const auto start = [=] { flight.Start(from); };
    // Without a delay the flight starts within this call and no task is made.
    if (delay > 0) {
        GameManager::Task->AddDelayTriggerTask(delay, Always(start));
    } else {
        start();
    }
}

void LandScore(const ActivityBoardKind::Score& kind, const MergeItemData& score,
               const ReceiverRef& receiver) {
    // Two kinds of counter: one is hit by icons and gets OnFlyHit, the other gets the sound here
    // and OnFlyEnd. The event is fired for both, even when there is no receiver.
    if (!kind.isHitByIcons) SoundExtension::PlayAudio("SFX_DIAMOND_Hit");
    GameManager::Event->Fire(kind.landed);
    if (!receiver) return;
    // Reports an amount of 1, whatever the score was.
    const MergeItemData one(score.itemType, score.itemID, 1);
    if (kind.isHitByIcons) {
        receiver->OnFlyHit(one);
    } else {
        receiver->OnFlyEnd(one);
    }
}
}  // namespace

std::vector<int> CollectFlights::Shares(int amount) {
    constexpr int Most = 8;
    // No amount gives no shares, and so no icons; it also keeps the count from being 0 in the
    // division below.
    if (amount < 1) return {};
    const int count = std::min(amount, Most);
    std::vector<int> shares(static_cast<std::size_t>(count), amount / count);
    // The last share takes the remainder, so the sum is exact: 20 becomes seven shares of 2 and
    // one of 6, while 3 becomes three shares of 1.
    shares.back() += amount % count;
    return shares;
}

int CollectFlights::ScoreIconCount(int points) {
    // Grows slowly with the points: 10 gives 3 icons and 100 gives 10. One point still gives an
    // icon; zero or fewer gives none.
    return static_cast<int>(std::lround(std::sqrt(std::max(points, 0))));
}

void CollectFlights::FlyShares(const MergeItemData& item, Vector2 from, SceneObject* layer) {
    constexpr float Spread = 0.08f, Interval = 0.07f;
    const Currency* kind = CurrencyOf(item);
    const ReceiverRef common = kind ? ReceiverRef() : ReceiverOf(ReceiverType::Common);
    // Currencies bring their own receiver. Other items need the common one, and without it nothing
    // flies and no sound is played.
    if (!kind && !common) return;
    float delay = 0;
    for (const int count : Shares(item.itemNum)) {
        const MergeItemData share(item.itemType, item.itemID, count);
        const Vector2 start = from + Chance::InCircle() * Spread;
        Flight flight = kind ? CurrencyFlight(*kind, share)
                             : ItemFlight(share, common, Always([=] {
                                              // Each icon plays its own sound and reports its own
                                              // share, not the whole amount.
                                              SoundExtension::PlayAudio("SFX_DIAMOND_Hit");
                                              if (common) common->OnFlyEnd(share);
                                          }));
        flight.layer = layer;
        StartLater(flight, delay, start);
        // Eight shares start between 0 and 0.49 seconds.
        delay += Interval;
    }
}

void CollectFlights::FlyClaimed(const MergeItemData& reward, Vector2 from) {
    RewardManager& rewards = RewardManager::Instance();
    // Currencies go on below and fly on the RewardManager's own object instead of the board's
    // effect layer.
    if (!CurrencyOf(reward)) return rewards.SimpleFlyDefaultReward({reward}, {from}, "");
    FlyShares(reward, from, &rewards.GetObject());
}

void CollectFlights::FlyOne(const MergeItemData& share, Vector2 from, const IconFlight& way,
                            float delay) {
    const Currency* kind = CurrencyOf(share);
    // An item that is no currency has no icon here, and the call does nothing.
    if (!kind) return;
    Flight flight = CurrencyFlight(*kind, share);
    // Replaces only the path and its timing; receiver, icon and `hit` stay those of the currency.
    flight.way = way;
    StartLater(flight, delay, from);
}

void CollectFlights::FlyScore(const MergeItemData& score, int propId,
                              const ActivityBoardKind::Score& kind, Vector2 from) {
    const PropMergeData* route = GameManager::Merge->GetMergeRouteData(propId);
    // The icon shows the first prop of the merge route, whichever level was collected. Without a
    // route it shows the prop itself.
    const int shown = route && !route->MergeRoute().empty() ? route->MergeRoute().front() : propId;
    const ReceiverRef receiver = ReceiverOf(kind.receiver);
    for (int i = 0; i < ScoreIconCount(score.itemNum); ++i) {
        Action<> hit;
        // Only the first icon carries the landing, so 9 points fly as 3 icons but are announced
        // once.
        if (i == 0) hit = Always([=] { LandScore(kind, score, receiver); });
        ItemFlight(MergeItemData::FromSinglePropID(shown), receiver, hit).Start(from);
    }
}

void CollectFlights::FlyGift(const MergeItemData& gift, Vector2 from) {
    const Currency* kind = CurrencyOf(gift);
    if (!kind) return Log::Warning("Unexpected {0}", gift.ToString());
    constexpr float Spread = 0.08f;
    // The root spreads the starting places evenly over the disc; without it they would crowd at
    // the centre. A draw of 0.25 gives half the radius, 0.04.
    const float angle = Chance::Range(0.0f, 6.2832f),
                distance = Spread * std::sqrt(Chance::Range(0.0f, 1.0f));
    Flight flight = CurrencyFlight(*kind, gift);
    flight.layer = &RewardManager::Instance().GetObject();
    flight.Start(from + Vector2(std::cos(angle), std::sin(angle)) * distance);
}
