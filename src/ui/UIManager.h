// Makes forms, keeps them in their groups, and runs the steps of their lives in a fixed order. Hidden
// forms wait for the next show; now and then the oldest is destroyed. Screens use GameUIComponent.
//
// A form's key is its asset name. Of a show exactly one action runs: `shown` or `failed`. A show that
// is dropped (the form is loading already, or is hidden before it is ready) runs neither, and lets go
// of whatever masks and queue steps its actions hold.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "framework/core/GameFrameworkEntry.h"
#include "ui/UIForm.h"

class UIManager : public GameFrameworkModule, public Living {
public:
    // Groups.
    bool AddUIGroup(UIGroup& group);  // false when there is one of that name
    UIGroup* GetUIGroup(const std::string& groupName) const;
    UIGroup* GetUIGroup(UIFormType type) const;
    std::vector<UIGroup*> GetAllUIGroups() const;
    int UIGroupCount() const { return static_cast<int>(groups.size()); }
    // Whether the group's top form is on the screen.
    bool IsHasFormInGroup(const std::string& groupName) const;

    // Forms.
    UIForm* GetUIForm(const std::string& uiFormName) const;  // in any group
    std::vector<UIForm*> GetAllLoadedUIForms() const;        // group by group, top first
    bool IsLoadingUIForm(const std::string& uiFormName) const;
    bool IsAsyncLoading() const { return !loading.empty(); }

    // Makes a form, or takes one that waits, and puts it into its group unseen.
    void CreateUIForm(const std::string& uiFormName, ShowAction created, Action<> failed = {});
    void ShowUIForm(const std::string& uiFormName, ShowAction shown, Action<> failed,
                    const Value& userData);
    // `hidden` runs last; not for a form that is hidden already.
    void HideUIForm(UIForm* form, const Action<>& hidden = {}, const Value& userData = {});
    // A show of that form that is still loading is dropped. Without such a form `hidden` runs at once.
    void HideUIForm(const std::string& uiFormName, const Action<>& hidden, const Value& userData = {});
    void HideAllUIForm(const std::vector<UIForm*>& keep = {});
    // Destroys waiting forms too; without forms to keep they all go on waiting.
    void ReleaseAllUIForm(const std::vector<UIForm*>& keep = {});
    // Destroys every form that waits, but those that are never released by themselves.
    void ReleaseAllRecycledUIForm();
    // Hides and shows anew whatever is shown: another player has signed in.
    void RefreshAllUIByLogin();

    // Seconds, at 50 frames each, between two waiting forms that are destroyed.
    float AutoReleaseInterval() const { return autoReleaseInterval; }
    void SetAutoReleaseInterval(float seconds) { autoReleaseInterval = seconds; }

    void OnInit();
    void OnReset();
    void Update(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override;

private:
    struct Creation;
    void Deliver(const std::shared_ptr<Creation>& creation, UIForm* form);
    UIForm* TakeForReuse(const std::string& uiFormName);
    UIGroup* Place(UIForm& form, const std::string& uiFormName);
    void Init(UIForm& form, const ShowAction& shown, const Action<>& failed, const Value& userData);
    void Destroy(UIForm& form);
    void ReleaseOldest();

    std::vector<Ref<UIGroup>> groups;  // in the order of registration
    std::unordered_map<std::string, std::shared_ptr<Creation>> loading;
    std::vector<Ref<UIForm>> recycled;  // oldest first
    std::int32_t lastSerialId = 0;
    float autoReleaseInterval = 1;
    float recycleTimer = 0;
};

// The back key: closes what lies on top, or asks whether to quit.
void HandleBackKey();
