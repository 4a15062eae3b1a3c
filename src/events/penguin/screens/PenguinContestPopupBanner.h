// Slides over the map when the opponent has hit the player. Its data: the player's hit points
// before and after, the opponent's, the round's most, and the opponent's name. After a hit that
// decides the round, the contest opens.
#pragma once

#include "map/top/MapTopPopupBannerManager.h"

class PenguinFighter;
class Transform;

class PenguinContestPopupBanner : public MapTopPopupBanner {
public:
    Ref<PenguinFighter> player, opponent;
    Ref<Transform> hitApple;
    HAS_FIELDS

    void OnInit(const Values& taskData) override;

private:
    void Finish();
};
