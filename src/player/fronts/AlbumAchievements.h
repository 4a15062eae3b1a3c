// The achievements count finished card albums. Without the feature nobody does.
#pragma once

#include "framework/core/Front.h"

class AlbumAchievements : public Front<AlbumAchievements> {
public:
    virtual void OnCardCollectionFinished() {}
};
