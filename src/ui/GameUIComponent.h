// Shows, hides and finds the game's forms, and holds the global mask that blocks touches.
//
//   GameManager::UI->ShowUIFormWithGlobalMask<DownloadFailedPopup>();
//   GameManager::UI->ShowUIFormWithGlobalMask<GeneralConfirmPopup>(
//       On(this, [=, this](GeneralConfirmPopup& popup) { popup.SetInfo(title, content, ...); }));
//   GameManager::UI->HideUIForm<DownloadFailedPopup>();
//
// A form of a higher layer is opened by name: ShowUIForm("MergeShopMenu"). UIManager.h describes
// when each callback runs.
#pragma once

#include <string>
#include <vector>

#include "framework/core/GameManager.h"
#include "framework/util/TypeNames.h"
#include "ui/GlobalMaskReason.h"
#include "ui/forms/UIForm.h"
#include "ui/forms/UIManager.h"

// Marks the main board among the screens.
class IMainBoardForm {
public:
    virtual ~IMainBoardForm() = default;
};

class GameUIComponent : public GameFrameworkComponent {
public:
    // Forms by name: the class name, with or without a skin's suffix.
    void ShowUIForm(const std::string& name, ShowAction shown = {}, Action<> failed = {},
                    const Value& userData = {});
    // Touches are blocked until the form is shown or failed to show.
    void ShowUIFormWithGlobalMask(const std::string& name, ShowAction shown = {},
                                  Action<> failed = {}, const Value& userData = {});
    void HideUIForm(UIForm* form, const Action<>& hidden = {}, const Value& userData = {});
    void HideUIForm(const std::string& name, const Action<>& hidden = {},
                    const Value& userData = {});
    // Makes the form without showing it.
    void CreateUIForm(const std::string& name, ShowAction created, Action<> failed = {});
    UIForm* GetUIForm(const std::string& name) const;
    // Whether the form exists and is visible.
    bool IsShown(const std::string& name) const;

    // Forms by class. `shown` receives the form as a T&.
    template <class T>
    void ShowUIForm(Action<T&> shown = {}, Action<> failed = {}, const Value& userData = {}) {
        ShowUIForm(ShortTypeName<T>(), Typed<T>(std::move(shown)), std::move(failed), userData);
    }
    template <class T>
    void ShowUIFormWithGlobalMask(Action<T&> shown = {}, Action<> failed = {},
                                  const Value& userData = {}) {
        ShowUIFormWithGlobalMask(ShortTypeName<T>(), Typed<T>(std::move(shown)), std::move(failed),
                                 userData);
    }
    template <class T>
    void HideUIForm(const Action<>& hidden = {}, const Value& userData = {}) {
        HideUIForm(ShortTypeName<T>(), hidden, userData);
    }
    template <class T>
    void CreateUIForm(Action<T&> created, Action<> failed = {}) {
        CreateUIForm(ShortTypeName<T>(), Typed<T>(std::move(created)), std::move(failed));
    }
    template <class T>
    T* GetUIForm() const {
        return dynamic_cast<T*>(GetUIForm(ShortTypeName<T>()));
    }
    template <class T>
    bool HasUIForm() const {
        return GetUIForm<T>() != nullptr;
    }
    template <class T>
    bool IsShown() const {
        return IsShown(ShortTypeName<T>());
    }

    // All forms at once.
    std::vector<UIForm*> GetAllLoadedUIForms() const { return manager.GetAllLoadedUIForms(); }
    void HideAllUIForm(const std::vector<UIForm*>& keep = {}) { manager.HideAllUIForm(keep); }
    void ReleaseAllUIForm(const std::vector<UIForm*>& keep = {}) { manager.ReleaseAllUIForm(keep); }
    // Called after a skin change, so that pooled forms of the old skin are not reused.
    void ReleaseAllRecycledUIForm() { manager.ReleaseAllRecycledUIForm(); }
    void RefreshUIByFirebaseLogin() { manager.RefreshAllUIByLogin(); }

    // Groups.
    UIGroup* GetUIGroup(UIFormType type) const { return manager.GetUIGroup(type); }
    bool IsHasFormInGroup(const std::string& groupName) const {
        return manager.IsHasFormInGroup(groupName);
    }
    // Whether the main board, or the map, is the current centre form.
    bool IsInMainBoard() const;
    bool IsInMapTopPanel() const;
    UIManager& GetManager() { return manager; }
    // Places an object that is not a form above all forms. The global mask still covers it.
    void AddAboveScreens(SceneObject& object);

    // Touches are blocked while any reason is held. Prefer a MaskToken, which cannot be forgotten.
    void ShowGlobalMaskPanel(GlobalMaskReason reason);
    void HideGlobalMaskPanel(GlobalMaskReason reason);
    bool GlobalMaskPanelIsShown() const;
    std::string PrintGlobalMaskState() const;  // the reasons, for logs

    // Flows that many features share.
    // Handles a lack of energy: shows an offer, the tutorial step, or the popup that sells energy.
    void ShowNoEnergyMenu(bool fromEnergyBarClick, bool recordEvent);
    // Handles a lack of diamonds: opens the full piggy bank, or the shop's diamond tab.
    void JumpToShopIAPTab(ShowAction shown, bool manualGotoDia);
    // Returns true when the next area cannot be opened now: it does not exist, or its download is
    // being offered.
    bool CheckAndDownloadNextDecorationArea();
    // Runs `finished` once all these assets are present, asking the player before a download.
    void PopUpDownloadTargetAssetList(const std::vector<std::string>& assetNames,
                                      Action<> finished);

    // At launch, and again after OnReset once another language is loaded.
    void OnInit();
    void OnReset();

    void TakeSlot() override { GameManager::Take(GameManager::UI, this); }
    void WhenCreated() override;
    void WhenStarted() override;
    void WhenDestroyed() override;

private:
    template <class T>
    static ShowAction Typed(Action<T&> action) {
        if (!action) return {};
        return Always([action = std::move(action)](UIForm& form) {
            if (auto* typed = dynamic_cast<T*>(&form)) action(*typed);
        });
    }

    UIManager manager;
    Ref<SceneObject> globalMask;  // swallows all touches while it is active
    std::vector<GlobalMaskReason> globalMaskReasonList;
    std::weak_ptr<MaskToken> openingMask;  // shared by all masked shows under way
};
