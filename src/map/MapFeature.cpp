// The map of the village.
#include "map/MapDecorationBGPanel.h"
#include "map/MapSettingMenuPanel.h"
#include "map/MapTopPanelManager.h"
#include "map/top/EntranceColumn.h"
#include "map/top/MapTopPopupBannerManager.h"
#include "plugins/Feature.h"

void AddMap(Feature& map) {
    map.Classes<MapDecorationBGPanel, MapTopPanelManager, MapSettingMenuPanel, EntranceColumn,
                ExternalMapTopSortPriorityProvider, MapTopPopupBannerManager>();
}
