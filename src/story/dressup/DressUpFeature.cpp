// The dress-up and its chat stories. It is dormant: only the story coins' unit in the order bar
// leads there, through DressUpScreens::Enter.
#include "plugins/Feature.h"
#include "startup/PendingWorks.h"
#include "story/chat/ChatWidgets.h"
#include "story/chat/MurmelStoryPanel.h"
#include "story/dressup/DressUpPopupScreens.h"
#include "story/dressup/DressUpScreens.h"
#include "story/dressup/MurmelChooseChapterPanel.h"
#include "story/dressup/MurmelDressUpModel.h"
#include "story/dressup/MurmelDressUpPanel.h"
#include "story/dressup/MurmelMainPanel.h"
#include "story/dressup/UIDressUpArea.h"

// Hands the feature its model, a hook for the map's preparation and the classes of its screens,
// grouped by the screen they serve: chat stories, main panel, dressing, popups and choice of
// chapter. The hook looks up the model only when it runs, not while the feature is being put
// together. DressUpPopup is not in the lists, although its OnCloseClicked serves several of the
// popups that are.
void AddDressUp(Feature& dressUp) {
    dressUp.Model<MurmelDressUpModel>();
    dressUp.OnMapPreparation(
        [](PendingWorks&) { MurmelDressUpModel::Instance().InitIsNewPlayerFlag(); });
    dressUp.Classes<MurmelStoryPanel, MurmelStoryTextBox, MurmelStoryPanelBackground,
                    MurmelStoryPanelSkeletonBackground, MurmelStorySimpleSkeleton>();
    dressUp.Classes<MergeLoadingPanel_Murmel, MurmelMainPanel, MurmelMainChattingBubbleManager,
                    MurmelTutorial>();
    dressUp.Classes<MurmelDressUpPanel, UIDressUpArea, UIDressUpStepInfo, UIDressUpStepRectInfo,
                    UIDressUpParticle>();
    dressUp.Classes<MurmelDressUpConfirmMenu, MurmelDressUpNotEnoughCoinMenu,
                    MurmelDressUpActivityIsEndMenu, MurmelDressUpAppealMenu,
                    MurmelDressUpChestRewardPanel, MurmelDressUpCompleteMenu>();
    dressUp.Classes<MurmelChooseChapterPanel, MurmelChooseChapterProp>();
}
