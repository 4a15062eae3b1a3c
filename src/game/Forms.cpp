/*
 * Makes screen classes known to Scene, one template call for each. RegisterForms asks for no
 * condition and looks at no Features::Choice, so the same set is registered whichever features are
 * awake. The class itself is the template argument, so a new screen needs its header among the
 * includes as well as its line in the function. Forms.h tells what hangs on that: a name whose
 * class is not registered shows nothing.
 */
#include "game/Forms.h"

#include "engine/scene/Scene.h"
#include "framework/screens/DownloadConfirmCancelPopup.h"
#include "framework/screens/DownloadFailedPopup.h"
#include "framework/screens/DownloadProgressMenus.h"
#include "framework/screens/LoadingMenu.h"
#include "framework/screens/MergeLoadingPanel.h"
#include "framework/screens/MergeLoadingPanel_ChangeArea.h"
#include "framework/screens/SplashLoadingMenuManager.h"
#include "guide/WeakHintMenu.h"
#include "map/MapDecorationBGPanel.h"
#include "map/MapSettingMenuPanel.h"
#include "map/MapTopPanelManager.h"
#include "merge/ui/tools/BatteryActivatePanel.h"
#include "merge/ui/tools/ToolConfirmMenus.h"
#include "offers/passes/royal/RoyalPassMainMenu.h"
#include "player/rewards/RewardMenu.h"
#include "player/rewards/popups/HeadPortraitPanel.h"
#include "player/rewards/popups/MergeNoEnergyMenu.h"
#include "player/rewards/popups/UnclaimedRewardPanel.h"
#include "services/screens/AccountPanels.h"
#include "services/screens/DeleteAccountPanels.h"
#include "services/screens/EvaluationMenus.h"
#include "services/screens/ForceUpdatePanel.h"
#include "services/screens/LanguageMenu.h"
#include "services/screens/NotificationMenus.h"
#include "services/screens/SyncAccountPanels.h"
#include "ui/SystemForms.h"
#include "ui/popups/GeneralConfirmPopup.h"
#include "ui/popups/QuitPopups.h"

// One line a form.
void RegisterForms() {
    Scene::Register<SplashLoadingMenuManager>();
    Scene::Register<LoadingMenu>();
    Scene::Register<MergeLoadingPanel>();
    Scene::Register<MergeLoadingPanel_ChangeArea>();
    Scene::Register<DownloadConfirmCancelPopup>();
    Scene::Register<DownloadProgressMenu>();
    // A line names one class alone. DownloadProgressMenu above does not bring this one in, however
    // alike the two are, and a table could not show it without its own line.
    Scene::Register<CriticalResourceDownloadProgressMenu>();
    Scene::Register<DownloadFailedPopup>();
    Scene::Register<MapDecorationBGPanel>();
    Scene::Register<MapTopPanelManager>();
    Scene::Register<MapSettingMenuPanel>();
    // Guide is a FEATURE line, so a test can leave it asleep. This menu from the guide folder is
    // registered even then.
    Scene::Register<WeakHintMenu>();
    Scene::Register<GlobalMaskPanel>();
    Scene::Register<FuzzyBoundary>();
    Scene::Register<GeneralConfirmPopup>();
    Scene::Register<GeneralConfirmCancelPopup>();
    Scene::Register<ScissorsConfirmMenu>();
    Scene::Register<WildCardConfirmMenu>();
    Scene::Register<RestorationPotionConfirmMenu>();
    Scene::Register<BatteryActivatePanel>();
    Scene::Register<TopSureQuitPanel>();
    Scene::Register<SureQuitPanel>();
    Scene::Register<QuitGameManager>();
    Scene::Register<NetworkLostPanel>();
    Scene::Register<LanguageMenu>();
    Scene::Register<SignInPanel>();
    Scene::Register<SuccessSaveDataPanel>();
    Scene::Register<FailSaveDataPanel>();
    Scene::Register<ConnectAccountPanel>();
    Scene::Register<SaveYourDataPanel>();
    Scene::Register<DeleteAccountPanel>();
    Scene::Register<SureDeleteAccountPanel>();
    Scene::Register<DeleteAccountContinuePanel>();
    Scene::Register<SyncAccountDataPanel>();
    Scene::Register<SyncAccountConfirmPanel>();
    Scene::Register<PleaseEnableNotificationMenu>();
    Scene::Register<JumpToAndroidSettingMenu>();
    Scene::Register<EvaluationMenu>();
    Scene::Register<EvaluationContactUsMenu>();
    Scene::Register<ForceUpdatePanel>();
    Scene::Register<MergeNoEnergyMenu>();
    Scene::Register<RewardMenu>();
    Scene::Register<UnclaimedRewardPanel>();
    Scene::Register<HeadPortraitPanel>();
    // RoyalPass is a GROUND line and so awake under every choice, which is why its menu needs no
    // condition here.
    Scene::Register<RoyalPassMainMenu>();
}
