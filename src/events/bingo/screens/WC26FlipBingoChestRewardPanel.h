// The chest of a cleared card. It jumps out of the place where the menu showed it.
#pragma once

#include <optional>
#include <utility>

#include "engine/scene/Transform.h"
#include "rewards/panels/ChestScreens.h"

class WC26FlipBingoChestRewardPanel : public ClaimChestPanel {
public:
    // World units; holds for the next show only.
    static inline std::optional<Vector2> externalChestStartPos;

    WC26FlipBingoChestRewardPanel() : ClaimChestPanel(Opening) {}

private:
    static constexpr ChestScene Opening{.open = "open",
                                        .rest = "idle2",
                                        .rewards = 0.36f,
                                        .effect = -1,
                                        .title = ChestTitle::AfterRewards,
                                        .arrival = "idle",
                                        .grow = 0.8f,
                                        .shut = "idle_close"};

    void Enter() override {
        const Vector2 usual = chestStartTransRef->GetPosition();
        chestStartTransRef->SetPosition(std::exchange(externalChestStartPos, {}).value_or(usual));
        ClaimChestPanel::Enter();
        chestStartTransRef->SetPosition(usual);
    }
};
