// The curtain between the map and the board, and before the game starts anew.
#pragma once

#include <vector>

#include "startup/loading/LoadingCover.h"

class MergeLoadingPanel : public LoadingCover {
public:
    Ref<Transform> clippingRectTrans;  // shows as much of the curtain as it is high
    std::vector<Ref<Transform>> decorGroup1, decorGroup2;  // drift upward
    float checkFinishInterval = 0.2f;
    HAS_FIELDS

    bool IsAutoRelease() const override { return false; }
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;

protected:
    void Close() override;
    void Open() override;

private:
    void Drift(const std::vector<Ref<Transform>>& group);
    float accumulatedTime = 0;
};
