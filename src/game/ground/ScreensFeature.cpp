// The screens and widgets of the lower layers: splash, downloads, masks, buttons, general popups.
#include "events/kit/StatueFocusHelper.h"
#include "events/kit/collection/CollectionAreaBase.h"
#include "events/kit/collection/CollectionSlotBase.h"
#include "framework/sound/MusicPlace.h"
#include "framework/sound/SoundExtension.h"
#include "framework/util/screen/SetDelayTime.h"
#include "player/fronts/DecorationRecords.h"
#include "plugins/DynamicAtlasManager.h"
#include "plugins/Feature.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"
#include "services/language/LocalizedText.h"
#include "startup/downloads/DownloadConfirmCancelPopup.h"
#include "startup/downloads/DownloadFailedPopup.h"
#include "startup/downloads/DownloadProgressMenu.h"
#include "startup/loading/DTLoadingTipsData.h"
#include "startup/loading/LoadingMenu.h"
#include "startup/loading/MergeLoadingPanel.h"
#include "startup/loading/MergeLoadingPanel_ChangeArea.h"
#include "startup/loading/SplashLoadingMenuManager.h"
#include "tables/story/DTStoryCharacter.h"
#include "ui/BlackBgManager.h"
#include "ui/buttons/MultiTintDelayButton.h"
#include "ui/buttons/SwitchButton.h"
#include "ui/buttons/TileDelayButton.h"
#include "ui/buttons/TweenToggle.h"
#include "ui/effects/loops/ShakeController.h"
#include "ui/forms/SystemScreens.h"
#include "ui/popups/GeneralConfirmPopup.h"
#include "ui/popups/QuitScreens.h"
#include "ui/widgets/small/UICommonController.h"

namespace {
// Tells the sound code which area's music belongs to the map, so that the framework needs to know
// only MusicPlace and nothing of decoration.
struct MapMusic : MusicPlace, Singleton<MapMusic> {
    // Asked anew at each call, so a change of the operating area is followed without any notice to
    // this class.
    int Area() const override { return DecorationRecords::Get().GetDecorationOperatingAreaID(); }
};
}  // namespace

// Registers the general screens by group, with the fronts they stand behind and two steps for the
// map. Some classes have no header of their own name above, such as DelayButton or FuzzyBoundary;
// they come in with the other headers, so an include that looks unneeded may still be required.
void AddScreens(Feature& screens) {
    // Users of DynamicAtlases get the same manager whose dictionary is prepared further down.
    screens.Implements<DynamicAtlases, DynamicAtlasManager>();
    screens.Implements<MusicPlace, MapMusic>();
    screens.Table<DTLoadingTipsData>();
    screens.Table<DTStoryCharacter>();
    screens.Classes<BlackBgManager, LocalizedText, SetDelayTime, DelayObject>();
    screens
        .Classes<DelayButton, MultiTintDelayButton, TileDelayButton, TweenToggle, SwitchButton>();
    screens.Classes<SplashLoadingMenuManager, LoadingMenu, MergeLoadingPanel,
                    MergeLoadingPanel_ChangeArea>();
    screens.Classes<DownloadConfirmCancelPopup, DownloadProgressMenu,
                    CriticalResourceDownloadProgressMenu, DownloadFailedPopup>();
    screens
        .Classes<GlobalMaskPanel, FuzzyBoundary, GeneralConfirmPopup, GeneralConfirmCancelPopup>();
    screens.Classes<TopSureQuitPanel, SureQuitPanel, QuitGameManager, NetworkLostPanel>();
    // The two collection bases are registered themselves, not only classes made from them.
    screens.Classes<GeneralMapTopEntrance, StatueFocusHelper, CollectionAreaBase,
                    CollectionSlotBase>();
    screens.Classes<ShakeController, UICommonController>();
    // Done among the preparations, so that the dictionary is ready before the map is shown. The
    // instance is looked up when the hook runs, not while features are being added.
    screens.OnMapPreparation(
        [](PendingWorks&) { DynamicAtlasManager::Instance().PrepareDynamicAtlasDictionary(); },
        "atlases");
    // Waits for the map's beginning rather than its preparation, so the area's music does not
    // start while the map is still being made ready.
    screens.OnMapStart([] { SoundExtension::PlayAreaMusic(); }, "music");
}
