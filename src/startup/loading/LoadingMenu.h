// A turning sign while an outside service thinks. Its user data is the longest wait in seconds, a
// float; then it goes by itself.
#pragma once

#include "ui/forms/UIForm.h"

class Button;

class LoadingMenu : public UIForm {
public:
    Ref<Transform> loadingTip;
    Ref<Button> blackBG;
    HAS_FIELDS

    LoadingMenu() { UIType = UIFormType::PopupUI; }
    void SetTimeOutAction(Action<> action) { timeOutAction = std::move(action); }

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShow(const ShowAction& shown, const Value& userData) override;
    void OnHide(const Action<>& hidden, const Value& userData) override;
    void OnClose() override;

private:
    void OnTimeOut();
    float delayTime = 3;
    Action<> timeOutAction;
};
