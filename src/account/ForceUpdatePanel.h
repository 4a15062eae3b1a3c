// A newer version of the game is out: the player should update it, or has to.
#pragma once

#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class LocalizedText;
class Text;

class ForceUpdatePanel : public PopupMenuForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<DelayButton> closeButton, updateButton;
    Ref<Text> versionString;
    Ref<LocalizedText> messageLocale;
    HAS_FIELDS

    void ShowCloseButton();  // a suggestion
    void HideCloseButton();  // without the update the game cannot go on
    void OnEscapeBtnClicked() override;
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;

private:
    bool IsForced() const;
    void SetForced(bool on);
};
