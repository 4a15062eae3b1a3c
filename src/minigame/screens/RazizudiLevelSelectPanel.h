// The list of campaign levels, opened at the one that matters. Only the cards in sight exist. May
// be opened with a RazizudiLevelSelectPanelParams.
#pragma once

#include "minigame/screens/RazizudiLaunchArgs.h"
#include "ui/popups/Popup.h"

class RecyclingList;

class RazizudiLevelSelectPanel : public Popup {
public:
    Ref<RecyclingList> levelList;
    HAS_FIELDS

    void OnShowInit() override;

private:
    void OnOpen(const Value& userData) override;
    void BindCard(SceneObject& card, int index);
    void PlayJustCompletedLevel();
    void OnLevelSelected(int campaignLevel);

    RazizudiLevelSelectPanelParams params;
};
