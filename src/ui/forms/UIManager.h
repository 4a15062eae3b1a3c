// Makes forms, keeps them in their groups, and runs the steps of their lives in a fixed order.
// Hidden forms wait for the next show; now and then the oldest is destroyed. Screens use
// GameUIComponent.
//
// A form's key is its asset name. Of a show exactly one action runs: `shown` or `failed`. A show
// that is dropped (the form is loading already, or is hidden before it is ready) runs neither, and
// lets go of whatever masks and queue steps its actions hold. An error in a hook of the show, and a
// form that does not get ready, count as failed.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "framework/core/GameFrameworkEntry.h"
#include "ui/forms/UIForm.h"

class UIManager : public GameFrameworkModule, public Living {
public:
    UIManager();
    ~UIManager() override;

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
    // A show of that form that is still loading is dropped. Without such a form `hidden` runs at
    // once.
    void HideUIForm(const std::string& uiFormName, const Action<>& hidden,
                    const Value& userData = {});
    // By class, for a form that ought to be there: without it `hidden` does not run, and an error
    // names the asset.
    template <class T>
    void HideUIForm(const std::string& assetName, const Action<>& hidden,
                    const Value& userData = {}) {
        HideUIForm(Require(ShortTypeName<T>(), assetName), hidden, userData);
    }
    // Whether that group holds a form of the class.
    template <class T>
    bool HasUIForm(const std::string& groupName) const {
        return HasUIForm(groupName, ShortTypeName<T>());
    }
    bool HasUIForm(const std::string& groupName, const std::string& uiFormName) const;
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

    // Resets every form of every group.
    void Reset();
    void Update(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override;

private:
    struct Actions;   // of one show
    struct Creation;  // of a form whose asset is loading
    void Load(const std::string& uiFormName, ShowAction created, Action<> failed);
    void Deliver(const std::string& uiFormName, UIForm* form, const std::string& error);
    UIForm* TakeForReuse(const std::string& uiFormName);
    bool Place(UIForm& form, const std::string& uiFormName);
    // The two halves of a show: until the form is ready, and from then on.
    void Begin(UIForm& form, const std::shared_ptr<Actions>& actions, const Value& userData);
    void Reveal(UIForm& form, const std::shared_ptr<Actions>& actions, const Value& userData);
    void GiveUp(UIForm& form, const std::shared_ptr<Actions>& actions);
    bool IsRecycled(const UIForm& form) const;
    UIForm* Require(const std::string& uiFormName, const std::string& assetName) const;
    void Destroy(UIForm& form);
    void ReleaseOldest();

    std::vector<Ref<UIGroup>> groups;  // in the order of registration
    std::unordered_map<std::string, Creation> loading;
    std::vector<Ref<UIForm>> recycled;  // oldest first
    std::int32_t lastSerialId = 0;
    float autoReleaseInterval = 1;
    float recycleTimer = 0;
};

// The back key: closes what lies on top, or asks whether to quit.
void HandleBackKey();
