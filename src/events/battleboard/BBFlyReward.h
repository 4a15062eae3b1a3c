// A hit reward that finds no free square: it scatters away from the enemy and dives into the
// generator. The prop is in the generator's queue already.
#pragma once

#include "ui/flights/PictureFlyRewards.h"

class BBFlyReward : public DefaultFlyReward {
public:
    // `landed` runs in any case, also without a picture.
    static void Launch(const MergeItemData& prop, SceneObject& from, ReceiverRef generator,
                       Action<> landed);

    std::string Name() const override;
    void DoubleRefreshAmountText() override {}

protected:
    Routine Fly(std::shared_ptr<Landing> landing) override;

private:
    void Scatter(ReceiverRef generator, Action<> landed);
};
