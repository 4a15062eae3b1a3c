// The rank's button on the map. It counts down to the start and then to the end, after which only
// a player with a team keeps it.
#pragma once

#include "plugins/entrances/GeneralMapTopEntrance.h"

class WC26RankMapTopEntrance : public GeneralMapTopEntrance {
public:
    std::string PopupPanelName() const override;
    std::int64_t EndTime() const override;
    void OnCountdownOver() override;
};
