// The switch that lets small props merge by themselves in the storage.
#pragma once

#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class GroupAlpha;
class LocalizedText;

class AutoMergeMenu : public PopupMenuForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<DelayButton> closeButton, toggleButton;
    // One of the two shows, depending on whether generators can be stored.
    Ref<SceneObject> descriptionImage, generatorStorageDescriptionImage;
    Ref<LocalizedText> descriptionLocale;
    // ShowSwitch makes one opaque and the other invisible.
    Ref<GroupAlpha> offRootCanvasGroup, onRootCanvasGroup;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShowInit() override;
    void OnClose() override { HideThisForm(); }
    void OnEscapeBtnClicked() override { OnClose(); }

private:
    // Has to be called after each change of the setting, as nothing else redraws the switch.
    void ShowSwitch();
};
