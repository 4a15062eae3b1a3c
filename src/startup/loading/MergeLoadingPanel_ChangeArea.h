// The way to the next area: a car drives in, waits while the area loads, and drives on.
#pragma once

#include "startup/loading/LoadingCover.h"

class Skeleton;

class MergeLoadingPanel_ChangeArea : public LoadingCover {
public:
    Ref<Transform> clippingRectTrans;
    Ref<Skeleton> carSpine;
    HAS_FIELDS

    void OnRelease() override;

protected:
    void Close() override;
    void Open() override;

private:
    void Idle();
    void Leave();
    int carInSoundID = 0, carOutSoundID = 0, changeAreaBGMID = 0;
};
