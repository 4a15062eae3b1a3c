/*
 * Shows the waiting props as a grid of slots and sends a tapped one to the board. OnInit must come
 * first, as it supplies the unit that layout and placing rely on. Show and Hide scale mainRoot;
 * Refresh fills pooled slots in the order kept in shownIds. A tap runs PopProp, whose prop is held
 * in front until this object is disabled.
 */
#include "merge/orders/units/AdditionalPropDetailArea.h"

#include <algorithm>

#include "engine/draw/Text.h"
#include "engine/frame/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/ScrollView.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/orders/units/WaitingProps.h"
#include "merge/props/Prop.h"
#include "merge/props/PropsManager.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/fronts/TutorialFront.h"
#include "player/items/GameExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF(AdditionalPropDetailArea, slotSample, mainRoot, gridLayoutGroup, scrollRect, leftPadding)

namespace {
constexpr float ClosedScale = 0.2f;
constexpr float OpeningSpeed = 5, ClosingSpeed = 7;  // of the scale, a second
constexpr int Columns = 6;
constexpr int RowsWithoutScrolling = 2;
constexpr Vector2 Rim{60, 70};
}  // namespace

void AdditionalPropDetailArea::OnInit(AdditionalPropUnit& unit) {
    additionalPropUnit = &unit;
    activated = interactable = lockOperation = false;
    Motion::Kill(*mainRoot);
    mainRoot->SetScale(ClosedScale);
    GetObject().SetActive(false);
}

void AdditionalPropDetailArea::Show() {
    activated = true;
    interactable = false;
    Motion::Kill(*mainRoot);
    // The time follows the distance left, so reopening during a shrink keeps the speed: from 0.2
    // it takes 0.8 / 5 = 0.16 s, from 0.6 only 0.08 s.
    Motion::Scale(*mainRoot, 1, (1 - mainRoot->GetScale().x) / OpeningSpeed)
        .OnComplete(On(this, [this] { interactable = true; }));
    GetObject().SetActive(true);
    shownIds.clear();
    Refresh();
    TutorialFront::Get().CheckAndShow(MergeGuideType::MergeGuide_46_0,
                                      {.at = &scrollRect->GetTransform()});
}

void AdditionalPropDetailArea::Hide() {
    // Only the first call of a closing acts. `interactable` may still be true during the shrink,
    // but PopProp tests `activated` as well.
    if (!std::exchange(activated, false)) return;
    Motion::Kill(*mainRoot);
    Motion::Scale(*mainRoot, ClosedScale, (mainRoot->GetScale().x - ClosedScale) / ClosingSpeed)
        .OnComplete(On(this, [this] { GetObject().SetActive(false); }));
}

void AdditionalPropDetailArea::Refresh() {
    if (!activated) return;
    auto kinds = WaitingProps::List();
    if (kinds.empty()) return Hide();
    // No slot changes its place under the player's finger.
    std::ranges::stable_sort(
        kinds, {}, [this](auto& kind) { return std::ranges::find(shownIds, kind.propId); });
    // Cleared only now, since the sort needs the old order: with 7, 3, 9 shown and a list of 9, 4,
    // 7 it gives 7, 9, 4, new kinds going last. Below, its size is the index of the next slot.
    shownIds.clear();
    for (const auto [propId, count] : kinds) {
        UISingleItem& slot = GetSlot(shownIds.size());
        const MergeItemData item(MergeItemDataType::MergeProp, propId, count);
        if (slot.GetItem() != item) slot.InitWithxNum(item);
        shownIds.push_back(propId);
    }
    for (std::size_t i = 0; i < slotPool.size(); ++i)
        slotPool[i]->GetObject().SetActive(i < kinds.size());
    RefreshRect(static_cast<int>(kinds.size()));
}

UISingleItem& AdditionalPropDetailArea::GetSlot(std::size_t index) {
    if (index < slotPool.size()) return *slotPool[index];
    SceneObject& object = slotSample->GetObject().Copy(&gridLayoutGroup->GetObject());
    UISingleItem& slot = *object.Find<UISingleItem>();
    // The item is read at the tap, since a reused slot may show another kind by then.
    object.FindBeneath<DelayButton>(true)->OnInit(On(this, [this, &slot] {
        PopProp(slot.GetItem().itemID, slot.GetTransform().GetPosition());
    }));
    slotPool.push_back(&slot);
    return slot;
}

void AdditionalPropDetailArea::RefreshRect(int kinds) {
    const GridGroup& grid = *gridLayoutGroup;
    const auto sizeOf = [&](float columns, float rows) {
        return Vector2(columns, rows) * (grid.cellSize + grid.spacing) - grid.spacing + Rim;
    };
    const auto columns = static_cast<float>(std::min(kinds, Columns));
    // Rounds up: 6 kinds make 1 row, 7 make 2, 13 make 3.
    const auto rows = static_cast<float>((kinds - 1) / Columns + 1);
    // Half a row more shows that the list goes on.
    scrollRect->vertical = rows > RowsWithoutScrolling;
    const Vector2 size = sizeOf(columns, scrollRect->vertical ? RowsWithoutScrolling + 0.5f : rows);
    Transform& panel = scrollRect->GetTransform();
    panel.SetSize(size);
    grid.GetTransform().SetSize(sizeOf(columns, rows));
    // A list scrolled earlier could otherwise stay shifted with no way to scroll it back.
    if (!scrollRect->vertical) grid.GetTransform().SetAnchoredPosition({});

    // Shifts the panel only as far as the padding needs: with a width of 600, padding 20 and the
    // unit at 100 it is 300 + 20 - 100 = 220; with the unit at 400 the sum is negative and the
    // shift 0.
    const float unitX = additionalPropUnit->GetContainer()->GetLocalPosition().x;
    panel.SetAnchoredPosition(
        {std::max(0.0f, size.x / 2 + leftPadding - unitX), panel.GetAnchoredPosition().y});
}

void AdditionalPropDetailArea::PopProp(int propID, Vector2 from) {
    if (!activated || !interactable) return;
    WaitingProps::ClearSelection();
    if (std::ranges::count(WaitingProps::List(), propID, &WaitingProps::Kind::propId) == 0)
        return Refresh();
    Square* square = WaitingProps::FindSquare(propID, from, &scrollRect->GetTransform());
    if (!square) return;
    // Blocks further taps until Place reports back. It is set before the call, so that an
    // immediate callback is not overwritten.
    interactable = false;
    // The prop may arrive after the list was disabled; it is not recorded then, because
    // WhenDisabled has already emptied propsInFront.
    WaitingProps::Place(propID, *square, from, On(this, [this](Prop* view) {
                            interactable = true;
                            if (view && IsActive()) propsInFront.push_back(view);
                        }));
    additionalPropUnit->Refresh();
}

// The list hangs down over the board, and would hide what comes out of it.
void AdditionalPropDetailArea::LateInFrame() {
    Transform& front = *additionalPropUnit->GetGameTopBar()->topUIRoot;
    for (const auto& prop : propsInFront)
        if (prop && prop->GetMovementState() != PropMovementState::Draging &&
            prop->GetObject().GetParent() != &front.GetObject())
            prop->GetObject().SetParent(&front.GetObject(), Keep::WorldPlace);
}

// The exchange empties the list first, so each prop is handed back once and the next opening
// starts with none.
void AdditionalPropDetailArea::WhenDisabled() {
    for (const auto& prop : std::exchange(propsInFront, {}))
        if (prop && prop->GetMovementState() != PropMovementState::Draging)
            PropsManager::Instance->SetPropToNormalLayer(*prop);
}

void AdditionalPropDetailArea::EachFrame() {
    if (lockOperation || !Input::PressBegan()) return;
    const Vector2 press = Input::PointerPosition();
    // A press on the unit is left to its button: closing here would make the tap open the list
    // again.
    if (!scrollRect->GetTransform().ContainsScreenPoint(press) &&
        !additionalPropUnit->GetTransform().ContainsScreenPoint(press))
        Hide();
}
