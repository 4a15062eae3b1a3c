#include "map/MapTopPanelManager.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "player/PlayerDataComponent.h"
#include "ui/GameUIComponent.h"

FIELDS_OF_AFTER(MapTopPanelManager, UIForm, levelText, energyText, coinText, diamondText)

void MapTopPanelManager::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    CenterForm::OnUpdate(elapseSeconds, realElapseSeconds);
    const PlayerDataComponent& player = *GameManager::PlayerData;
    levelText->SetText(Format("{0}", player.GetAnimLevel()));
    energyText->SetText(Format("{0}", player.GetCurEnergy()));
    coinText->SetText(Format("{0}", player.GetCurCoin()));
    diamondText->SetText(Format("{0}", player.GetCurDiamond()));
}

void MapTopPanelManager::OnEscapeBtnClicked() {
    GameManager::UI->ShowUIFormWithGlobalMask("TopSureQuitPanel");
}
