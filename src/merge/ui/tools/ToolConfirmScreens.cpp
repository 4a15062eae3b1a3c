/*
 * Runs the confirmation popups for scissors, wild card and restoration potion. The base menu wires
 * the buttons, owns the pictures and keeps the action given to Ask; a yes hands that action to
 * HideThisForm, while the other buttons close without it. The derived menus unpack their user data
 * and supply the ToolUse call and the result pictures. Scissors need a second step: OnInit stores
 * just the target, and SetScissorPropLogic has to follow with the tool and the result.
 */
#include "merge/ui/tools/ToolConfirmScreens.h"

#include "engine/scene/SceneObject.h"
#include "merge/props/PropLogic.h"
#include "merge/props/tools/ToolUse.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(ToolConfirmMenu, PopupMenuForm, closeButton, confirmButton, cancelButton,
                toolPropImage, targetPropImage)
FIELDS_OF_AFTER(ScissorsConfirmMenu, ToolConfirmMenu, resultPropImage1, resultPropImage2)
FIELDS_OF_AFTER(WildCardConfirmMenu, ToolConfirmMenu, resultPropImage)
FIELDS_OF_AFTER(RestorationPotionConfirmMenu, ToolConfirmMenu, resultSlots, resultPropImages)

void ToolConfirmMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    for (const auto& no : {closeButton, cancelButton})
        no->OnInit(On(this, &ToolConfirmMenu::OnEscapeBtnClicked));
    // The action is read at the click and not here, so Ask may come before this line, as for the
    // wild card and the potion, or after it, as for scissors.
    confirmButton->OnInit(On(this, [this] { HideThisForm(use); }));
    PopupMenuForm::OnInit(group, ready, userData);
}

void ToolConfirmMenu::OnRelease() {
    // Dropping the action also lets go of the tool and target that it captured. The pictures are
    // released before their slots are destroyed, and the next showing starts with none.
    use = nullptr;
    for (ImageSlot& picture : pictures) picture.Release();
    pictures.clear();
    PopupMenuForm::OnRelease();
}

void ToolConfirmMenu::Ask(const Ref<PropLogic>& tool, const Ref<PropLogic>& target, Action<> to) {
    // With either prop missing, no action is stored, so a yes then only closes the popup.
    if (!tool || !target) return;
    ShowProp(*toolPropImage, tool->propId);
    ShowProp(*targetPropImage, target->propId);
    use = std::move(to);
}

void ToolConfirmMenu::ShowProp(Image& image, int propId) {
    // Each picture gets a slot of its own. A deque leaves existing slots in place when it grows at
    // the end, whereas a vector could move slots whose pictures are already loaded or loading.
    pictures.emplace_back().Load(image, MergeItemData::FromSinglePropID(propId), {}, false);
}

// ---- Scissors

void ScissorsConfirmMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    const auto* given = userData.As<Ref<PropLogic>>();
    // Assigned on each opening, so a target from an earlier showing cannot remain when the user
    // data holds none.
    target = given ? *given : nullptr;
    ToolConfirmMenu::OnInit(group, ready, userData);
}

void ScissorsConfirmMenu::SetScissorPropLogic(PropLogic& scissors, int newPropId) {
    // Local references are captured by value. The action therefore keeps both props itself and
    // does not depend on the menu's target when it runs.
    const Ref<PropLogic> tool = &scissors, cut = target;
    Ask(tool, cut, Always([=] { ToolUse::Cut(tool, cut, newPropId); }));
    ShowProp(*resultPropImage1, newPropId);
    ShowProp(*resultPropImage2, newPropId);
}

// ---- Wild card

void WildCardConfirmMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    if (const auto* given = userData.As<WildCardConfirmMenuParam>()) {
        const Ref<PropLogic> tool = given->wildCardPropLogicCache;
        const Ref<PropLogic> target = given->targetPropLogicCache;
        const int newPropId = given->newPropIDCache;
        Ask(tool, target, Always([=] { ToolUse::Lift(tool, target, newPropId); }));
        ShowProp(*resultPropImage, newPropId);
    }
    ToolConfirmMenu::OnInit(group, ready, userData);
}

// ---- Restoration potion

void RestorationPotionConfirmMenu::OnInit(UIGroup* group, const Action<>& ready,
                                          const Value& userData) {
    if (const auto* given = userData.As<RestorationPotionConfirmMenuParam>()) {
        const Ref<PropLogic> tool = given->restorationPotionPropLogicCache;
        const Ref<PropLogic> target = given->targetPropLogicCache;
        Ask(tool, target, Always([=] { ToolUse::Restore(tool, target); }));
        // Ask turns a missing target away by itself, but reading the target's data here needs its
        // own check.
        if (target) ShowResults(ToolUse::PartsOf(*target->propData));
    }
    ToolConfirmMenu::OnInit(group, ready, userData);
}

void RestorationPotionConfirmMenu::ShowResults(const std::vector<int>& propIds) {
    constexpr std::size_t Row = 3;
    constexpr float WithOneRow = 830, WithTwoRows = 1050;
    // Slots without a result are switched off, which also clears what an earlier showing left.
    // Four results in six slots light the first four and, being more than a row, choose the height
    // of 1050; the width stays.
    for (std::size_t i = 0; i < std::min(resultSlots.size(), resultPropImages.size()); ++i) {
        resultSlots[i]->SetActive(i < propIds.size());
        if (i < propIds.size()) ShowProp(*resultPropImages[i], propIds[i]);
    }
    cachedTransform->SetSize(
        {cachedTransform->GetSize().x, propIds.size() > Row ? WithTwoRows : WithOneRow});
}
