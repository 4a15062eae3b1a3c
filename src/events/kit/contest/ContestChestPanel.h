// The chest of a rank: it jumps from where it was earned to the middle of the screen, and opens.
#pragma once

#include "rewards/panels/ChestScreens.h"

class ContestChestPanel : public JumpingChestPanel {
protected:
    ContestChestPanel(float jumpSeconds, float growSeconds);

    // 1 to 6: which of the chests it is.
    virtual int ChestIndex() const = 0;
    virtual Vector2 StartPosition() const;
    void Enter() override;

private:
    const float jumpSeconds, growSeconds;
    ChestScene ownScene{};  // its clips are those of the chest that is shown
};
