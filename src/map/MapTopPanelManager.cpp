#include "map/MapTopPanelManager.h"

#include "ui/GameUIComponent.h"

void MapTopPanelManager::OnEscapeBtnClicked() {
    GameManager::UI->ShowUIFormWithGlobalMask("TopSureQuitPanel");
}
