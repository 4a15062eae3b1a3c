// Base of every screen, popup, bar and overlay. A form is made from the asset that is called like
// its class, belongs to the group of its UIType, and is told each step of its life:
//
//   shown     [OnReset, OnResume when it is used again] OnInit, ready: OnShowInit, OnDepthChanged,
//             OnReveal, object switched on, OnShow
//   hidden    OnRelease, OnHide, object switched off, OnCover, OnPause
//   covered   OnCover by a form above it, OnReveal when that one is gone
//
// OnInit runs at every show and OnRelease at every hide, so both must bear repetition. Each
// override calls its base: callers wait for the actions that the base runs. All hooks are passed on
// to the forms nested in this one.
//
//   void PiggyBankPopUp::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
//       buyButton->OnInit(On(this, &PiggyBankPopUp::Buy));
//       PopupMenuForm::OnInit(group, ready, userData);
//   }
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Value.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "ui/forms/FormShowing.h"
#include "ui/forms/ICustomOnEscapeBtnClicked.h"
#include "ui/forms/UIFormType.h"

class UIForm;
class UIGroup;

// Runs once a form is shown, and receives it.
using ShowAction = Action<UIForm&>;

class UIForm : public Component {
public:
    bool IsGuide = false;                      // a tutorial overlay: the back key leaves it alone
    UIFormType UIType = UIFormType::CenterUI;  // the group it belongs to
    std::string UIFormName;                    // the asset that it was made from
    // Run once after the form has hidden; callers append.
    ActionList onHideCompleteAction;
    FIELDS(UIForm, IsGuide, UIType)

    std::int32_t SerialId() const { return serialId; }
    UIGroup* GetUIGroup() const;
    int DepthInUIGroup() const { return depthInUIGroup; }  // 0 at the bottom
    // Shown, and taking input.
    bool IsAvailable() const { return isAvailable; }
    // The owner of all that lasts as long as this showing.
    FormShowing& Showing() { return showing; }
    // Runs once at the begin of the next hide.
    void SetHideAction(Action<> action) { processFinishAction = std::move(action); }

    // A hidden form may be destroyed after a while.
    virtual bool IsAutoRelease() const { return true; }
    virtual bool IsFullScreen() const { return true; }
    // False keeps the form unseen while it waits for what it needs to be shown.
    virtual bool CheckInitComplete() { return true; }

    void WhenCreated() override;
    virtual void Clear();  // before it is destroyed
    virtual void SetGroup(UIGroup* group);
    virtual void OnInit(UIGroup* group, const Action<>& ready, const Value& userData);
    virtual void OnReset();
    virtual void OnShowInit();
    virtual void OnShow(const ShowAction& shown, const Value& userData);
    virtual void OnHide(const Action<>& hidden, const Value& userData);
    virtual void OnPause();
    virtual void OnResume();
    virtual void OnCover();
    virtual void OnReveal();
    virtual void OnClose();  // forms that close themselves on request override it
    virtual void OnUpdate(float elapseSeconds, float realElapseSeconds);
    virtual void OnRelease();
    virtual void OnDepthChanged(int uiGroupDepth, int depthInUIGroup);

    // A hide that still plays its animation ends at once, since the form is needed anew.
    virtual void FinishHiding() {}

    // For the form manager.
    void OnCreate(std::int32_t serial) { serialId = serial; }
    void BeginShowing();
    void EndShowing();
    // How often it was shown: tells whether an action has shown it again.
    int ShowCount() const { return showCount; }
    // Between OnInit and the moment in which it is ready.
    bool IsInitialising() const { return startInitProcess; }

protected:
    bool isAvailable = false;
    std::vector<Ref<UIForm>> childUIForms;

private:
    template <class Call>
    void Forward(Call call);

    std::int32_t serialId = 0;
    int showCount = 0;
    int depthInUIGroup = 0;
    Ref<UIGroup> group;
    Action<> initCompleteAction;
    Action<> processFinishAction;
    bool startInitProcess = false;  // asks each frame whether the form is ready
    FormShowing showing;
};
