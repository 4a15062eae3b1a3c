/*
 * Flies pictures of one reward into a unit of the bar. Three counters walk the same list of
 * tokens, fetched ahead of started and started ahead of finished or level with it. EachFrame asks
 * the pool for tokens by age and lets them leave strictly in order; one that cannot be shown is
 * skipped, so that those behind it still go. Finish returns a token and destroys the object after
 * the last one, and the destruction is what calls `completed`, for Cancel too.
 */
#include "merge/orders/units/TokenFlights.h"

#include <array>

#include "engine/base/Chance.h"
#include "engine/frame/Clock.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/steps/TaskComponent.h"
#include "merge/orders/units/MergeBarUnit.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "ui/flights/PictureFlyRewards.h"

using namespace MergeTopBarActivityPresentationPolicy;

namespace {
constexpr const char* TokenAsset = "OnlyImageFlyReward";
constexpr float TokenBodyScale = 0.45f;
}  // namespace

Ref<TokenFlights> TokenFlights::Start(MergeBarUnit& unit, const MergeItemData& reward, Vector2 from,
                                      Vector2 to, Action<> completed) {
    SceneObject& layer = unit.GetGameTopBar()->rewardFlyerRoot->GetObject();
    auto& flights = SceneObject::Create("TokenFlights", &layer).Add<TokenFlights>();
    flights.unit = &unit;
    flights.item = {reward.itemType, reward.itemID, 1};
    flights.from = from;
    flights.to = to;
    flights.completed = std::move(completed);
    // The amount sets only the number of pictures, nine at most: a reward of 25 flies as nine
    // tokens of one piece each. The list keeps this size, so the indices held by callbacks stay
    // valid.
    flights.tokens.resize(ResolveProgressTokenFlyCount(reward.itemNum));
    return &flights;
}

void TokenFlights::EachFrame() {
    // Starting a token can finish the last one and destroy this object. The reference lets the
    // loop below notice that before it reads a member again.
    const Ref<TokenFlights> self = this;
    // Fetching catches up after a long frame: at an age of 0.12 s, tokens 0, 1 and 2 are asked for
    // together, their delays being 0, 0.05 and 0.1. Starting does not, because each start moves
    // nextStart beyond the present age, so one token at most leaves in a frame.
    age += static_cast<float>(Clock::Delta());
    while (fetched < std::ssize(tokens) && age >= ResolveTokenStartDelay(fetched)) Fetch(fetched++);
    while (self && started < fetched && age >= nextStart && TryStartNext()) {
    }
}

void TokenFlights::Fetch(int index) {
    GameManager::ObjectPool->Spawn(
        TokenAsset, TokenAsset, from, &GetObject(),
        On(this, [=, this](SceneObject& object) { Prepare(index, object); }),
        On(this, [=, this] { tokens[index].isLost = true; }));
}

void TokenFlights::Prepare(int index, SceneObject& object) {
    Token& token = tokens[index];
    token.icon = object.Find<OnlyImageFlyReward>();
    // The token was given up and counted while its picture was loading, so the picture goes
    // straight back and must not be counted again.
    if (index < started) return GiveBack(token);  // its turn has passed
    object.SetActive(false);
    token.icon->OnInit(item, 1, true, nullptr);
    token.icon->body->SetScale(TokenBodyScale);
    object.GetTransform().SetScale(0);
}

bool TokenFlights::TryStartNext() {
    const Token& token = tokens[started];
    // Giving up goes before being ready: a loaded picture does not fly to a unit that is gone. The
    // wait is counted from the token's own delay, so token 3 is dropped at 0.15 + 2 = 2.15 s.
    const bool isInVain = token.isLost || !unit || !unit->IsActive() ||
                          age >= ResolveTokenStartDelay(started) + TokenImageLoadTimeout;
    const bool isReady = token.icon && token.icon->CheckInitCompleted();
    if (!isReady && !isInVain) return false;
    nextStart = age + TokenFlyInterval;
    if (isInVain) {
        Finish(started++, false);
    } else {
        Fly(started++);
    }
    return true;
}

void TokenFlights::Fly(int index) {
    Transform& icon = tokens[index].icon->GetTransform();
    icon.GetObject().SetFirstSibling();
    icon.GetObject().SetActive(true);
    const Vector2 start = icon.GetLocalPosition(), end = GetTransform().ToLocal(to);
    // At right angles to the way: from (0, 0) to (100, 0) it is (0, 1), and a bend of 40 puts the
    // control point at (50, 40). The bend is positive, so the tokens curve to the same side, each
    // by a different amount.
    const Vector2 aside = Vector2(start.y - end.y, end.x - start.x).Normalized();
    const auto bend =
        static_cast<float>(Chance::Range(TokenCurveOffsetMin, TokenCurveOffsetMax + 1));
    const Vector2 control = (start + end) / 2 + aside * bend;
    const float seconds = ResolveTokenFlightDuration(index);
    // Token 2 flies for 0.1 + 0.25 = 0.35 s. It grows until 0.5, peaks halfway at 0.675 and lands
    // at 0.85, back at scale 1.
    Sequence(icon)
        .Append(Motion::Scale(icon, 1, TokenAppearDuration).Ease(Ease::OutSine))
        .Append(
            Motion::PathLocal(icon, std::array{end, control, control}, seconds).Ease(Ease::InQuad))
        .Join(Motion::Scale(icon, TokenPeakScale, seconds / 2).Ease(Ease::OutSine))
        .Insert(TokenAppearDuration + seconds / 2,
                Motion::Scale(icon, 1, seconds / 2).Ease(Ease::InSine))
        .OnComplete(On(this, [=, this] { Finish(index, true); }));
}

void TokenFlights::Finish(int index, bool hits) {
    GiveBack(tokens[index]);
    // The unit may have gone during the flight. Then the hit is dropped, but the token still
    // counts, or the flights would not end.
    if (hits && unit && unit->IsActive()) unit->OnTopBarActivityRewardHit();
    if (++finished == std::ssize(tokens)) GetObject().Destroy();
}

void TokenFlights::GiveBack(Token& token) {
    // Emptying the token first makes a second call for it harmless, so Cancel can go over all
    // tokens, whether waiting, flying or done. The tween and the scale are undone because the pool
    // will hand the object out again.
    OnlyImageFlyReward* icon = std::exchange(token.icon, nullptr).Get();
    if (!icon) return;
    Motion::Kill(icon->GetObject());
    icon->OnReset();
    icon->GetTransform().SetScale(1);
    GameManager::ObjectPool->Unspawn(TokenAsset, icon->GetObject());
}

void TokenFlights::Cancel() {
    for (Token& token : tokens) GiveBack(token);
    GetObject().Destroy();
}

// The exchange empties the member before the call, so the action cannot be run from here twice.
void TokenFlights::WhenDestroyed() {
    // When the game quits, its services go before the flights, and nobody waits any more.
    if (GameManager::Task) std::exchange(completed, {})();
}
