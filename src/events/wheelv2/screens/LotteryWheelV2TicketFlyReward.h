// Tickets do not fly as one icon: it bursts into a fan of up to seven, which leave in turn.
#pragma once

#include <string>
#include <vector>

#include "engine/motion/Sequence.h"
#include "engine/scene/Routine.h"
#include "ui/flights/FlyReward.h"
#include "ui/flights/Landing.h"
#include "ui/widgets/ImageSlot.h"

class Image;
class Particles;
class RewardArea;
class SceneObject;
class Text;
struct MergeItemData;

// From a point of a screen.
class LotteryWheelV2TicketFlyReward : public FlyReward {
public:
    Ref<Image> rewardImage;
    Ref<Text> numText;
    std::vector<Ref<Image>> tickets;
    HAS_FIELDS

    std::string Name() const override { return "LotteryWheelV2TicketFlyReward"; }
    void OnInit(const MergeItemData& item, int rewardTypeCount, bool autoGetReward,
                RewardArea* rewardArea) override;
    void OnReset() override;
    void RefreshAmountText() override;
    void DoubleRefreshAmountText() override { RefreshAmountText(); }
    void ShowAmountText() override;
    void HideAmountText() override;

protected:
    // When and from where one ticket of the fan leaves.
    struct Departure {
        Vector2 place;  // in the icon's own space
        float time;
    };
    struct Look {
        float startScale, scale;
        float fadeSeconds;  // until it is opaque
    };
    static constexpr float BurstSeconds = 0.35f, Interval = 0.04f, FlightSeconds = 0.4f;

    Routine Fly(std::shared_ptr<Landing> landing) override;
    virtual Departure DepartureOf(int index, int count) const;
    virtual Look LookOfTickets() const { return {1.1f, 0.8f, 0}; }
    // Shows something more while the tickets fly; returns how long the landing waits for it.
    virtual float Accompany(Sequence& /*flight*/, float /*lastArrival*/) { return 0; }

private:
    ImageSlot picture;
};

// Out of a reward panel, while the amount rises.
class LotteryWheelV2TicketPanelFlyReward : public LotteryWheelV2TicketFlyReward {
public:
    Ref<Text> fadeText;
    Ref<SceneObject> rewardBgEffect;
    Ref<Particles> doubleEffect;
    HAS_FIELDS

    std::string Name() const override { return "LotteryWheelV2TicketPanelFlyReward"; }
    void OnShow(const Action<>& shown = {}) override;
    void DoubleRefreshAmountText() override;
    void ShowRewardBgEffect() override;
    void HideRewardBgEffect() override;

protected:
    Departure DepartureOf(int index, int count) const override;
    Look LookOfTickets() const override { return {0.9f, 0.72f, 0.5f}; }
    float Accompany(Sequence& flight, float lastArrival) override;
};
