// A layer of the screen: the forms of one UIFormType as a stack, the latest on top. In a static
// group all forms are seen together; in a dynamic one only the top form is, and the others are
// covered.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "ui/forms/UIFormType.h"

class UIForm;

enum class UIGroupType { Static, Dynamic };

class UIGroup : public Component {
public:
    virtual UIFormType Layer() const = 0;
    virtual UIGroupType GroupType() const = 0;
    // The group's own entrance and exit.
    virtual void OnShow() {}
    virtual void OnHide(bool skipAnim) {}
    // After each refresh of a static group.
    virtual void RefreshLayout() {}

    // The top form of a layer; none when there is none, or no such group.
    static UIForm* TopForm(UIFormType layer);
    // The same, unless it is switched off.
    static UIForm* ShownForm(UIFormType layer);

    const std::string& GroupName() const;
    int UIFormCount() const { return static_cast<int>(infos.size()); }
    UIForm* CurrentUIForm() const;  // the top one, or none
    UIForm* GetUIForm(const std::string& uiFormName) const;
    bool HasUIForm(const std::string& uiFormName) const { return GetUIForm(uiFormName); }
    std::vector<UIForm*> GetAllUIForms() const;  // top first

    // A new form goes on top, covered until the next refresh; one that is there keeps its place.
    void AddUIForm(UIForm& form);
    // False when it is not in the group.
    bool RemoveUIForm(UIForm& form);
    // Gives each form its depth, and tells those whose state changed.
    void Refresh();

    // Covers, or pauses, the whole group.
    bool IsCover() const { return isCover; }
    void SetCover(bool on);
    bool IsPause() const { return isPause; }
    void SetPause(bool on);

    void ShowAllLoadedUIForms();
    void RemoveAllCoveredUIForms();

    void OnInit();
    bool IsInit() const { return isInit; }
    void OnReset();
    void OnRelease();
    // Updates the forms from the top down to the first that is paused.
    void OnUpdate(float elapseSeconds, float realElapseSeconds);

private:
    struct Info {
        Ref<UIForm> form;
        bool paused = false;
        bool covered = true;
        bool removed = false;
    };
    using InfoRef = std::shared_ptr<Info>;
    Info* Find(const UIForm& form) const;
    // Tell the form when this changes something.
    static void Cover(Info& info, bool on);
    static void Pause(Info& info, bool on);

    std::vector<InfoRef> infos;  // top first; shared, since hooks change the stack they are told by
    mutable std::string groupName;
    int refreshes = 0;
    bool isInit = false;
    bool isPause = false;
    bool isCover = false;
};

// The game's groups. A type that stands for one layer of the screen in the scene's list.
template <UIFormType layer, UIGroupType type>
class LayerGroup : public UIGroup {
public:
    UIFormType Layer() const override { return layer; }
    UIGroupType GroupType() const override { return type; }
};
class MapBgUIManager : public LayerGroup<UIFormType::BgUI, UIGroupType::Static> {
public:
    void OnShow() override;
};
class GeneralUIManager : public LayerGroup<UIFormType::GeneralUI, UIGroupType::Static> {};
class TopUIManager : public LayerGroup<UIFormType::TopUI, UIGroupType::Static> {};
class MapCenterUIManager : public LayerGroup<UIFormType::CenterUI, UIGroupType::Dynamic> {};
class MapCenterUIAboveManager : public LayerGroup<UIFormType::CenterAboveUI, UIGroupType::Dynamic> {
};
class PopupUIManager : public LayerGroup<UIFormType::PopupUI, UIGroupType::Dynamic> {};

// The map's upper edge, which slides away above the screen and back.
class MapTopUIManager : public TopUIManager {
public:
    void OnShow() override;
    void OnHide(bool skipAnim) override;
};
