/*
 * Gives each currency its BurstKind: the names of its pooled objects, the number and size of its
 * small icons, and the event that reports a landed share. The constructors hand BurstFlight a
 * reference to one of these constants, which it keeps, so a kind must outlive its icons. Only
 * bought diamonds bring a burst of their own.
 */
#include "ui/flights/CurrencyFlyRewards.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "ui/flights/BurstFlight.h"
#include "ui/flights/receivers/PunchGate.h"

FIELDS_OF_AFTER(DiamondFlyReward_ForIAPDiamond, DiamondFlyReward,
                diamondChangeParticle | MayBeMissing)

namespace {
// Each event type makes a plain function of its own, which fits the pointer BurstKind::landed.
template <class Args>
void Tell(int share) {
    GameManager::Event->Fire(Args{share});
}
// This event is given no amount, so the share is dropped.
void TellExp(int) {
    GameManager::Event->Fire(ExpNumRefreshEventArgs{});
}

constexpr BurstKind Coins{.name = "CoinFlyReward",
                          .smallIcon = "RotateCoin",
                          .landed = &Tell<CoinNumChangeEventArgs>,
                          .onlyBigInPanels = true,
                          .looseDouble = true};
constexpr BurstKind Diamonds{.name = "DiamondFlyReward",
                             .smallIcon = "RotateDiamond",
                             .landed = &Tell<DiamondNumChangedEventArgs>};
// Ten icons fly for any amount: with 3 diamonds the first nine carry 0 and the tenth carries 3.
constexpr BurstKind BoughtDiamonds{.name = "DiamondFlyReward_ForIAPDiamond",
                                   .smallIcon = "RotateDiamond",
                                   .most = 10,
                                   .always = true,
                                   .landed = &Tell<DiamondNumChangedEventArgs>,
                                   .smallScale = 0.4f};
constexpr BurstKind Energy{.name = "EnergyFlyReward",
                           .smallIcon = "RotateEnergy",
                           .landed = &Tell<EnergyNumChangeEventArgs>,
                           .tellsCaller = false};
constexpr BurstKind Experience{
    .name = "ExpFlyReward", .smallIcon = "RotateExp", .landed = &TellExp, .tellsCaller = false};
}  // namespace

CoinFlyReward::CoinFlyReward() : BurstFlight(Coins) {}
DiamondFlyReward::DiamondFlyReward() : BurstFlight(Diamonds) {}
DiamondFlyReward_ForIAPDiamond::DiamondFlyReward_ForIAPDiamond()
    : DiamondFlyReward(BoughtDiamonds) {}
EnergyFlyReward::EnergyFlyReward() : BurstFlight(Energy) {}
ExpFlyReward::ExpFlyReward() : BurstFlight(Experience) {}

// The pile shrinks, then scatters in a cloud of sparks, out of which the small ones fly.
float DiamondFlyReward_ForIAPDiamond::Burst() {
    Transform& pile = rewardImage->GetTransform();
    const Vector2 scale = resourceBody->GetScale();
    numText->SetText("");
    const auto sparkle = [this] { PlayEffect(diamondChangeParticle.Get()); };
    const auto clear = [this] {
        // Hidden first, so that the picture does not show while it gets back its colour and size.
        resourceBody->GetObject().SetActive(false);
        rewardImage->SetColour({});
        rewardImage->GetTransform().SetScale(1);
    };
    // The pile shrinks until 0.15 s, then sparkles, grows and fades until 0.35 s; the tidying
    // comes at 0.7 s.
    Sequence(pile)
        .Append(Motion::Scale(pile, scale * 0.8f, 0.15f))
        .Call(On(use, sparkle))
        .Append(Motion::Scale(pile, scale * 2, 0.2f))
        .Join(Motion::Fade(*rewardImage, 0, 0.2f))
        .InsertCall(0.7f, On(use, clear));
    // Less than the 0.35 s above, so the small icons can leave while the pile is still fading.
    return 0.2f;
}
