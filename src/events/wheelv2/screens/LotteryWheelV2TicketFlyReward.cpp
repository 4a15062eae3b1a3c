/*
 * Plays the flight of a ticket reward: the icon swells and vanishes, a fan of small tickets
 * appears in its place, and these leave one after another for the target. Fly builds the whole
 * timeline in one sequence and asks virtual methods for places, times and looks, so the panel
 * variant changes the fan without a second Fly. Each ticket reports its own hit to the shared
 * landing, and the landing is finished only after the last one and any extra wait.
 */
#include "events/wheelv2/screens/LotteryWheelV2TicketFlyReward.h"

#include <algorithm>

#include "engine/base/Chance.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "framework/sound/SoundExtension.h"
#include "player/items/GameExtension.h"
#include "rewards/RewardArea.h"
#include "tables/items/MergeItemData.h"
#include "ui/flights/receivers/PunchGate.h"

FIELDS_OF_AFTER(LotteryWheelV2TicketFlyReward, FlyReward, rewardImage, numText, tickets)
FIELDS_OF_AFTER(LotteryWheelV2TicketPanelFlyReward, LotteryWheelV2TicketFlyReward, fadeText,
                rewardBgEffect, doubleEffect)

namespace {
constexpr int MostTickets = 7;
}  // namespace

void LotteryWheelV2TicketFlyReward::OnInit(const MergeItemData& item, int rewardTypeCount,
                                           bool automatic, RewardArea* rewardArea) {
    FlyReward::OnInit(item, rewardTypeCount, automatic, rewardArea);
    body->GetObject().SetActive(true);
    // The tickets stay hidden until Fly switches them on at the burst.
    for (auto& ticket : tickets) ticket->GetObject().SetActive(false);
    // Only the main icon loads a picture; once it is there, the callback copies it to every
    // ticket.
    const auto share = [this] {
        for (auto& ticket : tickets) ticket->SetPicture(rewardImage->GetPicture());
    };
    picture.Load(*rewardImage, item, On(use, share), false);
}

void LotteryWheelV2TicketFlyReward::OnReset() {
    picture.Release();
    FlyReward::OnReset();
}

void LotteryWheelV2TicketFlyReward::RefreshAmountText() {
    GameExtension::SetItemText(*numText, mergeItemData);
    ShowAmountText();
}

void LotteryWheelV2TicketFlyReward::ShowAmountText() {
    numText->GetObject().SetActive(true);
}

void LotteryWheelV2TicketFlyReward::HideAmountText() {
    numText->GetObject().SetActive(false);
}

LotteryWheelV2TicketFlyReward::Departure LotteryWheelV2TicketFlyReward::DepartureOf(
    int index, int count) const {
    // Places are spread evenly around the middle. With 7 tickets, index 0 sits at -240 and index 6
    // at 240, each shifted by up to 15; they leave at 0.55 and 0.79 seconds.
    const float fromMiddle = static_cast<float>(index) - static_cast<float>(count - 1) / 2;
    return {{fromMiddle * 80 + Chance::Range(-15.0f, 15.0f), Chance::Range(-45.0f, 45.0f)},
            BurstSeconds + 0.2f + static_cast<float>(index) * Interval};
}

Routine LotteryWheelV2TicketFlyReward::Fly(std::shared_ptr<Landing> landing) {
    HideRewardBgEffect();
    const Vector2 target = landing->Aim();
    // An amount of 3 sends 3 tickets and 500 sends 7, or fewer if the prefab holds fewer images.
    // Zero or less sends none, and only the icon shrinks away.
    const int count =
        std::clamp(mergeItemData.itemNum, 0, std::min<int>(MostTickets, std::ssize(tickets)));
    const Look look = LookOfTickets();
    // The two steps on the icon last 0.15 and 0.2 seconds, which together make BurstSeconds;
    // change one and the fan no longer starts as the icon vanishes.
    Sequence flight(*this);
    flight.Append(Motion::Scale(*body, body->GetScale() * 1.1f, 0.15f))
        .Append(Motion::Scale(*body, 0, 0.2f));
    for (int i = 0; i < count; ++i) {
        Transform& ticket = tickets[i]->GetTransform();
        const Departure departure = DepartureOf(i, count);
        // The spreading must end before the ticket leaves, or two motions would move it at once.
        // The panel's first ticket leaves at 0.39, so it spreads for just 0.04 seconds.
        const float spread = std::min(0.2f, departure.time - BurstSeconds);
        ticket.SetLocalPosition({});
        ticket.SetScale(look.startScale);
        tickets[i]->SetAlpha(look.fadeSeconds > 0 ? 0 : 1);
        flight.Insert(BurstSeconds, Motion::Fade(*tickets[i], 1, look.fadeSeconds))
            .InsertCall(BurstSeconds, On(ticket, [&ticket] { ticket.GetObject().SetActive(true); }))
            .Insert(BurstSeconds, Motion::MoveLocal(ticket, departure.place, spread))
            .Insert(BurstSeconds, Motion::Scale(ticket, look.scale, 0.2f))
            .Insert(departure.time, Motion::Move(ticket, target, FlightSeconds).Ease(Ease::InCubic))
            .InsertCall(departure.time + FlightSeconds, On(ticket, [&ticket, landing] {
                            ticket.GetObject().SetActive(false);
                            landing->Hit();
                        }));
    }
    // Read before Accompany adds its own motions, which would lengthen the sequence. It is the end
    // of all that was inserted: for one ticket from the panel that is the fade's end at 0.85, not
    // the arrival at 0.79.
    const float lastArrival = flight.Duration();
    co_await Seconds(lastArrival + Accompany(flight, lastArrival));
    // Without the icon the routine stops here, with no sound and without marking the landing as
    // finished.
    if (!landing->IsIconHere()) co_return;
    SoundExtension::PlayAudio("SFX_itemget");
    landing->Arrive();
    landing->MarkFinished();
}

void LotteryWheelV2TicketPanelFlyReward::OnShow(const Action<>& shown) {
    fadeText->SetAlpha(0);
    HideEffect(doubleEffect.Get());
    ShowRewardBgEffect();
    Pop(0.16f, 0.2f, 0.2f, shown);
}

void LotteryWheelV2TicketPanelFlyReward::DoubleRefreshAmountText() {
    PlayEffect(doubleEffect.Get());
    RefreshAmountText();
}

void LotteryWheelV2TicketPanelFlyReward::ShowRewardBgEffect() {
    rewardBgEffect->SetActive(true);
}

void LotteryWheelV2TicketPanelFlyReward::HideRewardBgEffect() {
    rewardBgEffect->SetActive(false);
}

LotteryWheelV2TicketFlyReward::Departure LotteryWheelV2TicketPanelFlyReward::DepartureOf(
    int index, int) const {
    // Four columns at -0.06, -0.02, 0.02 and 0.06 from the icon; index 4 begins again at the
    // first. The offset is added in world space and then converted, because a Departure is given
    // in the icon's space.
    const Vector2 scatter{static_cast<float>(index % 4) * 0.04f - 0.06f,
                          Chance::Range(0.0f, 0.08f)};
    return {GetTransform().ToLocal(GetTransform().GetPosition() + scatter),
            BurstSeconds + static_cast<float>(index + 1) * Interval};
}

float LotteryWheelV2TicketPanelFlyReward::Accompany(Sequence& flight, float lastArrival) {
    constexpr float growSeconds = 0.34f, fadeSeconds = 0.5f, riseSpeed = 100;
    const float riseTime = BurstSeconds + growSeconds;
    // The text rises from the end of its growth until it has faded out. With seven tickets the
    // last arrives at 1.03, so it rises for 0.84 seconds and 84 units. The time stays positive
    // even without tickets, as lastArrival is at least 0.35.
    const float riseSeconds = lastArrival + fadeSeconds - riseTime;
    GameExtension::SetItemAddText(*fadeText, mergeItemData);
    fadeText->GetTransform().SetLocalPosition({});
    fadeText->GetTransform().SetScale(0);
    flight.Insert(BurstSeconds, Motion::Fade(*fadeText, 1, lastArrival - BurstSeconds))
        .Insert(BurstSeconds, Motion::Scale(*fadeText, 1, growSeconds))
        .Insert(
            riseTime,
            Motion::MoveLocalY(*fadeText, riseSpeed * riseSeconds, riseSeconds).Ease(Ease::Linear))
        .Insert(lastArrival, Motion::Fade(*fadeText, 0, fadeSeconds));
    // Shorter than the fade of 0.5 seconds, so the landing completes while the text is still
    // fading.
    return 0.3f;
}
