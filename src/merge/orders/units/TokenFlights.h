// The tokens of one reward on their way into a unit of the order bar. They grow where the reward
// was, and leave one after the other along a curve; each that lands hits the unit.
#pragma once

#include <algorithm>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/scene/Component.h"
#include "tables/items/MergeItemData.h"

class MergeBarUnit;
class OnlyImageFlyReward;

namespace MergeTopBarActivityPresentationPolicy {
inline constexpr float TokenFlyInterval = 0.05f;
inline constexpr float TokenImageLoadTimeout = 2;
inline constexpr float TokenAppearDuration = 0.5f;
inline constexpr float TokenBaseFlightDuration = 0.25f;
inline constexpr float TokenPeakScale = 1.3f;
inline constexpr int TokenCurveOffsetMin = 1, TokenCurveOffsetMax = 70;
inline constexpr float RewardHitScale = 1.25f;
inline constexpr float RewardHitScaleDuration = 0.1f;

constexpr int ResolveProgressTokenFlyCount(int rewardCount) {
    return std::clamp(rewardCount, 0, 9);
}
constexpr float ResolveTokenStartDelay(int index) {
    return static_cast<float>(index) * TokenFlyInterval;
}
constexpr float ResolveTokenFlightDuration(int index) {
    return ResolveTokenStartDelay(index) + TokenBaseFlightDuration;
}
// Shorter when an earlier hit has already scaled the target up.
constexpr float ResolveHitScaleUpDuration(float currentScaleFactor) {
    const float left = (RewardHitScale - currentScaleFactor) / (RewardHitScale - 1);
    return std::clamp(left, 0.0f, 1.0f) * RewardHitScaleDuration;
}
}  // namespace MergeTopBarActivityPresentationPolicy

// Stands on an object of its own, which is destroyed when the last token is done.
class TokenFlights final : public Component {
public:
    // Places are points of the world. `completed` runs once, on every way out.
    static Ref<TokenFlights> Start(MergeBarUnit& unit, const MergeItemData& reward, Vector2 from,
                                   Vector2 to, Action<> completed);
    void Cancel();  // takes all tokens back, now

    void EachFrame() override;
    void WhenDestroyed() override;

private:
    struct Token {
        Ref<OnlyImageFlyReward> icon;
        bool isLost = false;  // it could not be made
    };
    void Fetch(int index);
    void Prepare(int index, SceneObject& object);
    bool TryStartNext();
    void Fly(int index);
    void Finish(int index, bool hits);
    static void GiveBack(Token& token);

    Ref<MergeBarUnit> unit;
    MergeItemData item;
    Vector2 from, to;
    Action<> completed;
    std::vector<Token> tokens;
    int fetched = 0, started = 0, finished = 0;
    float age = 0, nextStart = 0;
};
