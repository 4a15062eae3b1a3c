/*
 * Flies a pooled reward picture in two steps, first a short scatter in a random direction, then a
 * dive into the generator. Launch spawns and dresses the picture, Scatter moves it and starts the
 * reward animation, and Fly supplies the dive. The callback `landed` is handed along the whole
 * way, and the picture goes back to its pool after it.
 */
#include "events/battleboard/BBFlyReward.h"

#include <cmath>
#include <numbers>

#include "engine/base/Chance.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/core/GameManager.h"
#include "ui/flights/IconFlight.h"
#include "ui/flights/Landing.h"

namespace {
constexpr const char* Asset = "BBFlyReward";  // and its pool
constexpr float ScatterSeconds = 0.4f, DiveSeconds = 0.56f;

// A random direction with a distance of 100 to 200, used as an offset.
Vector2 DrawScatter() {
    const float angle = Chance::Range(0.0f, 2 * std::numbers::pi_v<float>);
    return Vector2(std::sin(angle), std::cos(angle)) * Chance::Range(100.0f, 200.0f);
}
}  // namespace

std::string BBFlyReward::Name() const {
    return Asset;
}

void BBFlyReward::Launch(const MergeItemData& prop, SceneObject& from, ReceiverRef generator,
                         Action<> landed) {
    const auto start = [prop, generator, landed](SceneObject& made) {
        auto& icon = *made.Find<BBFlyReward>();
        made.SetActive(true);
        // A pooled picture may come back with the scale and state of its last flight, so these are
        // set anew each time.
        made.GetTransform().SetScale(1);
        icon.OnInit(prop, 1, true, nullptr);
        icon.HideAmountText();
        icon.HideRewardBgEffect();
        icon.Scatter(generator, landed);
    };
    // `landed` is passed twice: inside `start` for a picture that flies, and as the last argument
    // for a spawn that yields none.
    GameManager::ObjectPool->Spawn(Asset, Asset, from.GetTransform().GetPosition(), &from,
                                   Always(start), landed);
}

void BBFlyReward::Scatter(ReceiverRef generator, Action<> landed) {
    const Action<> giveBack = On(use, [this] {
        OnReset();
        GameManager::ObjectPool->Unspawn(Asset, GetObject());
    });
    // `landed` is not tied to this use of the picture, but giving it back is, so a picture that
    // has moved on to another use is not returned by an old flight.
    const Action<> arrived = Always([landed, giveBack] {
        landed();
        giveBack();
    });
    Motion::MoveLocal(*this, DrawScatter(), ScatterSeconds)
        .Relative()
        .Ease(Ease::OutQuart)
        .OnComplete(On(use, [=, this] {
            // Launch hid the background effect for the scatter; it comes back for the dive.
            ShowRewardBgEffect();
            Start(ShowGetRewardAnim(ItemData(), generator, arrived));
        }));
}

Routine BBFlyReward::Fly(std::shared_ptr<Landing> landing) {
    co_await NextFrame();
    // The icon may have gone during the frame that was waited.
    if (!landing->IsIconHere()) co_return;
    landing->Aim();
    const IconFlight dive{.seconds = DiveSeconds, .endScale = 1, .ease = Ease::InCubic};
    // The target is asked for through a callback and not fixed at the start.
    dive.Start(GetTransform(), Always([=](Vector2& to) { to = landing->GetTarget(); }),
               On(use, [=, this] {
                   // The picture is hidden before the landing is marked finished and its arrival
                   // reported.
                   OnHide();
                   landing->MarkFinished();
                   landing->Arrive();
               }));
}
