// The map's own screen: what the player owns, above the valley.
#pragma once

#include "plugins/IMapTopPanel.h"
#include "ui/CenterForm.h"

class DelayButton;

class MapTopPanelManager : public CenterForm,
                           public ICustomOnEscapeBtnClicked,
                           public IMapTopPanel {
public:
    Ref<DelayButton> playButton;  // to the board
    Ref<DelayButton> Setting_Btn;
    Ref<SceneObject> SettingRedPoint_Obj;
    Ref<DelayButton> illustrationBtn;  // to the prop book
    Ref<SceneObject> illustrationRedPoint;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShow(const ShowAction& shown, const Value& userData) override;
    // There is nothing behind the map: asks whether to quit.
    void OnEscapeBtnClicked() override;

private:
    void OpenSettings();
    void RefreshSettingRedPoint();
    void UpdateIllustrationBtnRedpointState();
};
