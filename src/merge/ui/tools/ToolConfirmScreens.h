// The popups that ask before a tool changes a prop: they show the tool, its target and what will
// come of it. Nothing is touched until the popup has closed with a yes; ToolUse.h has the rules.
#pragma once

#include <deque>
#include <vector>

#include "merge/props/tools/ToolMenus.h"
#include "ui/popups/PopupMenuForm.h"
#include "ui/widgets/ImageSlot.h"

class DelayButton;

class ToolConfirmMenu : public PopupMenuForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<DelayButton> closeButton, confirmButton, cancelButton;
    Ref<Image> toolPropImage, targetPropImage;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override { HideThisForm(); }

protected:
    // `use` runs after a yes.
    void Ask(const Ref<PropLogic>& tool, const Ref<PropLogic>& target, Action<> use);
    void ShowProp(Image& image, int propId);

private:
    Action<> use;
    std::deque<ImageSlot> pictures;
};

class ScissorsConfirmMenu : public ToolConfirmMenu {
public:
    Ref<Image> resultPropImage1, resultPropImage2;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void SetScissorPropLogic(PropLogic& scissors, int newPropId);

private:
    Ref<PropLogic> target;
};

class WildCardConfirmMenu : public ToolConfirmMenu {
public:
    Ref<Image> resultPropImage;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
};

class RestorationPotionConfirmMenu : public ToolConfirmMenu {
public:
    std::vector<Ref<SceneObject>> resultSlots;  // in rows of three
    std::vector<Ref<Image>> resultPropImages;   // one in each
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;

private:
    void ShowResults(const std::vector<int>& propIds);
};
