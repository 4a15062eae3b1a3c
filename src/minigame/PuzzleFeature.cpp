/*
 * Registers the cat puzzle with the program: its table, model, screens and board views, and the
 * manager that stands for it on the map. Two callbacks then drive that manager. The install origin
 * hands it the ad set from which eligibility is decided, and the map preparation settles old
 * players and loads the level bank for those who have the puzzle.
 */
#include "minigame/RazizudiManager.h"
#include "minigame/RazizudiModel.h"
#include "minigame/banks/DTRazizudiLevel.h"
#include "minigame/board/RazizudiBoardView.h"
#include "minigame/board/RazizudiCatSkeletonPlayer.h"
#include "minigame/board/RazizudiCellCopies.h"
#include "minigame/board/RazizudiCellView.h"
#include "minigame/board/RazizudiEncouragementPlayer.h"
#include "minigame/board/RazizudiHintOverlay.h"
#include "minigame/board/RazizudiMarkView.h"
#include "minigame/board/RazizudiStatusViews.h"
#include "minigame/board/RazizudiTutorialView.h"
#include "minigame/screens/RazizudiIntroGuidePanel.h"
#include "minigame/screens/RazizudiLevelSelectCellView.h"
#include "minigame/screens/RazizudiLevelSelectPanel.h"
#include "minigame/screens/RazizudiMenu.h"
#include "minigame/screens/RazizudiResultScreens.h"
#include "plugins/Feature.h"
#include "services/remote/AppsFlyerComponent.h"
#include "startup/PendingWorks.h"

// The cat puzzle: one cat in each row, column and colour. Only for installs from ads that show it.
void AddPuzzle(Feature& puzzle) {
    puzzle.Table<DTRazizudiLevel>();
    puzzle.Model<RazizudiModel>();
    puzzle.Classes<RazizudiMenu, RazizudiLevelSelectPanel, RazizudiLevelSelectCellView,
                   RazizudiWinMenu, RazizudiFailMenu, RazizudiIntroGuidePanel>();
    puzzle.Classes<RazizudiBoardView, RazizudiCellView, RazizudiMarkView, RazizudiCatSkeletonPlayer,
                   RazizudiCellCopies, RazizudiHintOverlay, RazizudiEncouragementPlayer,
                   RazizudiHeartsView, RazizudiRuleBarView, RazizudiToolButtonView,
                   RazizudiTutorialView, RazizudiTutorialMessageBox, RazizudiTutorialFingerGuide>();
    puzzle.Implements<PuzzleOnMap, RazizudiManager>();
    // This may come before or after the map preparation. The manager takes an answer only while
    // eligibility is pending, and loads the bank itself when the answer enables the puzzle.
    puzzle.OnInstallOrigin([](const InstallOrigin& origin) {
        RazizudiManager::Instance().OnAttributionCampaignReceived(origin.adSet);
    });
    puzzle.OnMapPreparation([](PendingWorks& works) {
        RazizudiManager& manager = RazizudiManager::Instance();
        manager.InitEligibility();
        // Begin is called while the action is being built, so the work is registered before
        // loading starts. The action ends the work without looking at the result, so a failed load
        // does not hold the map back.
        if (manager.IsFeatureEnabled())
            manager.PreloadCampaignBank(Always([done = works.Begin("puzzle bank")] { done(); }));
    });
}
