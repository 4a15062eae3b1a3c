#include "map/MapTopPanelManager.h"

#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(MapTopPanelManager, UIForm, playButton)

void MapTopPanelManager::OnShow(const ShowAction& shown, const Value& userData) {
    playButton->OnInit([] { GameManager::UI->ShowUIFormWithGlobalMask("MergeMainBoard"); });
    CenterForm::OnShow(shown, userData);
}

void MapTopPanelManager::OnEscapeBtnClicked() {
    GameManager::UI->ShowUIFormWithGlobalMask("TopSureQuitPanel");
}
