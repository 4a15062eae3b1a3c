// The pass's button, on the map and on its host's board. Its red dot counts the rewards that wait.
#pragma once

#include "plugins/IMapTopSortHelper.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"

class Text;

class SmallBoardPassMapTopEntrance : public GeneralMapTopEntrance, public IMapTopSortHelper {
public:
    Ref<SceneObject> redPointObj;
    Ref<Text> redPointNumText;
    HAS_FIELDS

    int Priority() const override { return 9900; }
    std::string PopupPanelName() const override;
    std::int64_t EndTime() const override;
    void UpdateObj() override;
};
