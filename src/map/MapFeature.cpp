// The map of the village, and its decoration.
#include "map/MapBackgrounds.h"
#include "map/MapDecorationBGPanel.h"
#include "map/MapSettingMenuPanel.h"
#include "map/MapTopPanelManager.h"
#include "map/area/AutoPlaySound.h"
#include "map/area/DecorationArea.h"
#include "map/area/DecorationBGDialogBubble.h"
#include "map/area/DecorationObject.h"
#include "map/decoration/DecorationModel.h"
#include "map/decoration/NewDecorationObjectUnit.h"
#include "map/menus/AreaEndScreens.h"
#include "map/menus/DecorationConfirmMenu.h"
#include "map/menus/EarnMoreStarPanel.h"
#include "map/menus/MergeDecorationNextStepBubble.h"
#include "map/menus/OneClickConfirmMenu.h"
#include "map/top/EntranceColumn.h"
#include "map/top/MapTopPopupBannerManager.h"
#include "map/village/DecorationPanel.h"
#include "map/village/DecorationViewPanel.h"
#include "plugins/Feature.h"

// Registers the parts of the map with the feature, group by group: the panels, the plain
// backgrounds, the decoration tables and their model, then the area's classes and its menus. A new
// form or table of the map needs its entry here to be registered along with these.
void AddMap(Feature& map) {
    map.Classes<MapDecorationBGPanel, MapTopPanelManager, MapSettingMenuPanel, EntranceColumn,
                ExternalMapTopSortPriorityProvider, MapTopPopupBannerManager>();
    map.Classes<DefaultMapBg, GameSplashBG, MapMainBGPanel>();

    map.Table<DTDecorateArea>();
    map.Table<DTDecorateItem>();
    map.Table<DTStarTreasureBoxData>();
    map.Model<DecorationModel>();
    // The model is entered a second time as what stands behind DecorationRecords, so that callers
    // can ask for that and need not know the model.
    map.Implements<DecorationRecords, DecorationModel>();
    // This entry goes by a getter and the name barUnit. The class of the unit itself is entered
    // separately below, so a rename touches both.
    map.Behaviours(Merge::NewDecorationObjectUnit::GetCustomContentBehaviour, "barUnit");
    map.Classes<DecorationArea, DecorationObject, DecorationObjectVariant, AutoPlaySound,
                DecorationBGDialogBubble>();
    map.Classes<MergeDecorationNextStepBubble, DecorationConfirmMenu, DecorationNotEnoughCoinMenu,
                OneClickConfirmMenu, DecorationAreaCompleteMenu, DecorationNewAreaMenu,
                EarnMoreStarPanel, Merge::NewDecorationObjectUnit>();
    map.Classes<DecorationViewPanel, DecorationPanel, DecorationViewFinishedAreaPanel>();
}
