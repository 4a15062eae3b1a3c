// Shows, hides and finds every screen of the game, and blocks touches while something must not be
// disturbed.
//
//   GameManager::UI->ShowUIFormWithGlobalMask<MailMenu>();
//   GameManager::UI->ShowUIFormWithGlobalMask<GeneralConfirmPopup>(
//       On(this, [=, this](GeneralConfirmPopup& popup) { popup.SetInfo(title, content, ...); }));
//   GameManager::UI->HideUIForm<MailMenu>();
//
// A class that a file must not include can be named instead: ShowUIForm("MergeShopMenu").
// UIManager.h tells when which action runs.
#pragma once

#include <string>
#include <vector>

#include "framework/core/GameManager.h"
#include "framework/util/TypeNames.h"
#include "ui/GlobalMaskReason.h"
#include "ui/UIForm.h"
#include "ui/UIManager.h"

// Marks the main board among the screens.
class IMainBoardForm {
public:
    virtual ~IMainBoardForm() = default;
};

class GameUIComponent : public GameFrameworkComponent {
public:
    // Screens by name: that of the class, with or without a skin's suffix.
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
    // Whether it is there and on the screen.
    bool IsShown(const std::string& name) const;

    // Screens by class. `shown` may take the form as a T&.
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

    // All at once.
    std::vector<UIForm*> GetAllLoadedUIForms() const { return manager.GetAllLoadedUIForms(); }
    void HideAllUIForm(const std::vector<UIForm*>& keep = {}) { manager.HideAllUIForm(keep); }
    void ReleaseAllUIForm(const std::vector<UIForm*>& keep = {}) { manager.ReleaseAllUIForm(keep); }
    // After a change of skins, so that forms of the old one are not used again.
    void ReleaseAllRecycledUIForm() { manager.ReleaseAllRecycledUIForm(); }
    void RefreshUIByFirebaseLogin() { manager.RefreshAllUIByLogin(); }

    // Groups.
    UIGroup* GetUIGroup(UIFormType type) const { return manager.GetUIGroup(type); }
    bool IsHasFormInGroup(const std::string& groupName) const {
        return manager.IsHasFormInGroup(groupName);
    }
    // The board, or the map itself, is the screen in the middle.
    bool IsInMainBoard() const;
    bool IsInMapTopPanel() const;
    UIManager& GetManager() { return manager; }
    // Puts something over all screens that is none itself; the mask still covers it.
    void AddAboveScreens(SceneObject& object);

    // The player's touches are blocked while any reason is held. Better hold a MaskToken.
    void ShowGlobalMaskPanel(GlobalMaskReason reason);
    void HideGlobalMaskPanel(GlobalMaskReason reason);
    bool GlobalMaskPanelIsShown() const;
    std::string PrintGlobalMaskState() const;  // the reasons, for logs

    // Flows that many features share.
    // Energy is missing: an offer, the tutorial's step or the popup that sells some.
    void ShowNoEnergyMenu(bool fromEnergyBarClick, bool recordEvent);
    // Diamonds are missing: the full piggy bank, or the shop where it sells them.
    void JumpToShopIAPTab(ShowAction shown, bool manualGotoDia);
    // True when the next area cannot be opened now: there is none, or its download is offered.
    bool CheckAndDownloadNextDecorationArea();
    // Runs `finished` once all of these can be shown, after asking the player for a download.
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
