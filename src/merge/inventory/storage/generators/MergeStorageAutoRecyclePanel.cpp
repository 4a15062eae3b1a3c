/*
 * Carries out the automatic recycling as the popup opens and shows the result in two parts. OnInit
 * runs the recycling, fills four slot lists and two amounts from what it returns, and picks the
 * part to begin with. A click on part one slides over to part two, and a click on part two hides
 * the form. The flag part2 alone decides what a click does, and ActivatePart keeps it in step with
 * the visible root.
 */
#include "merge/inventory/storage/generators/MergeStorageAutoRecyclePanel.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/LayoutGroups.h"
#include "framework/util/Children.h"
#include "merge/inventory/storage/generators/AutoRecycling.h"
#include "player/fronts/TutorialFront.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF_AFTER(MergeStorageAutoRecyclePanel, PopupMenuForm, fullScreenClicker, container,
                recycleLowLevelGeneratorRoot, recycleLowLevelGeneratorSlotList,
                upgradedMaxLevelGeneratorSlotList, storeMaxLevelGeneratorRoot,
                storeMaxLevelGeneratorSlotList, recyclePropRoot, recyclePropSlotList, energyRoot,
                accelerateCardRoot, energyNumText, accelerateCardNumText)

namespace {
// With as many columns as leave the slots largest.
void ShrinkToFit(GridGroup& grid, int count) {
    // A cell counts with its spacing. For 5 cells of 100 by 100 in a room of 400 by 200, five
    // columns give a scale of 0.8 and four give 1 in two rows, so four are kept. The scale is
    // capped at 1, and on a tie the larger number of columns stays. With no slots the loop is
    // skipped and the scale becomes 0.
    const Vector2 room = grid.GetTransform().GetSize(), cell = grid.cellSize + grid.spacing;
    float best = 0;
    for (int columns = count; columns > 0; --columns) {
        const auto rows = static_cast<float>((count + columns - 1) / columns);
        const float scale = std::min(
            {1.0f, room.x / (cell.x * static_cast<float>(columns)), room.y / (cell.y * rows)});
        if (scale <= best) continue;
        best = scale;
        grid.columns = columns;
    }
    grid.GetTransform().SetScale(best);
    grid.MarkForRebuild();
}

void Fill(SceneObject& list, const std::vector<MergeItemData>& items) {
    const int count = static_cast<int>(items.size());
    auto item = items.begin();
    for (auto* slot : GameUtility::FillWithFirstChild<SimpleItemSlot>(list, count))
        slot->OnInit(*item++);
    ShrinkToFit(*list.Find<GridGroup>(), count);
}

void ShowAmount(SceneObject& root, Text& text, int amount) {
    root.SetActive(amount > 0);
    text.SetText(Format("+{0}", amount));
}
}  // namespace

void MergeStorageAutoRecyclePanel::OnInit(UIGroup* group, const Action<>& ready,
                                          const Value& userData) {
    fullScreenClicker->OnInit(On(this, &MergeStorageAutoRecyclePanel::OnClick));
    const MergeStorageAutoRecycleInfo info = AutoRecycleMergeStorage();
    Fill(*recycleLowLevelGeneratorSlotList, info.recycledLowLevelGenerators);
    Fill(*upgradedMaxLevelGeneratorSlotList, info.upgradedMaxLevelGenerators);
    Fill(*storeMaxLevelGeneratorSlotList, info.allMaxLevelGenerators);
    Fill(*recyclePropSlotList, info.recycledProps);
    recyclePropRoot->SetActive(!info.recycledProps.empty());
    ShowAmount(*energyRoot, *energyNumText, info.energyNum);
    ShowAmount(*accelerateCardRoot, *accelerateCardNumText, info.accelerateCardNum);
    container->SetLocalPosition({});
    // With no low-level generator recycled the popup opens at part two, and its first click closes
    // it.
    ActivatePart(info.recycledLowLevelGenerators.empty());
    PopupMenuForm::OnInit(group, ready, userData);
}

void MergeStorageAutoRecyclePanel::ActivatePart(bool second) {
    part2 = second;
    recycleLowLevelGeneratorRoot->SetActive(!second);
    storeMaxLevelGeneratorRoot->SetActive(second);
}

void MergeStorageAutoRecyclePanel::OnClick() {
    if (part2) return HideThisForm();
    constexpr float Aside = 1200, Seconds = 0.5f;
    // The mask stays until the last call of the sequence, after two moves of half a second. A
    // click that came through during the second move would find part2 already set and hide the
    // form in the middle of the slide.
    Showing().Mask(GlobalMaskReason::OpenUIForm);
    Showing().Own(Sequence(*this)
                      .Append(Motion::MoveLocalX(*container, -Aside, Seconds))
                      .Call(On(this,
                               [this] {
                                   // The container jumps from -1200 to 1200 and changes its part
                                   // there, so part two comes in from the opposite side.
                                   container->SetLocalPosition({Aside, 0});
                                   ActivatePart(true);
                               }))
                      .Append(Motion::MoveLocalX(*container, 0, Seconds))
                      .Call(On(this, [this] { Showing().Unmask(GlobalMaskReason::OpenUIForm); })));
}

void MergeStorageAutoRecyclePanel::OnHide(const Action<>& hidden, const Value& userData) {
    PopupMenuForm::OnHide(hidden, userData);
    TutorialFront::Get().CheckAndShow(MergeGuideType::MergeGuide_52_0);
}

void MergeStorageAutoRecyclePanel::OnRelease() {
    fullScreenClicker->OnReset();
    // One search finds the slots that Fill set up in all the lists.
    for (auto* slot : GetObject().FindAllBeneath<SimpleItemSlot>(true)) slot->OnRelease();
    PopupMenuForm::OnRelease();
}
