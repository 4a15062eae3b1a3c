// A stage in the list of the cat rescue, which is ticked off when it is passed.
#pragma once

#include "events/kit/panels/EXCVStyleStageRewardRow.h"

class Image;
class Skeleton;

class CatRescueEXCVStyleStageRewardRow : public EXCVStyleStageRewardRow {
public:
    Ref<Image> whiteForeground, completedMark;
    Ref<Skeleton> passEffect;
    HAS_FIELDS

    void SetWhiteForeground(bool isPassed, bool animate);
};
