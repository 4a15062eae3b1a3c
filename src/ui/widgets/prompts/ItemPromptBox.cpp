/*
 * Loads item slots one after another, fills them with the wanted items and lays them out as a
 * centred grid on the bubble's panel. Init sets the items and starts the loading; ShowPromptBox
 * places the box unseen and leaves a routine waiting until the slots in use are ready, then sizes
 * the panel and pops it in. The slots are reused by later Init calls, and OnRelease gives them
 * back.
 */
#include "ui/widgets/prompts/ItemPromptBox.h"

#include "engine/base/Numbers.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "ui/widgets/PopIn.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF_AFTER(ItemPromptBox, PromptBox, itemSlotAddressableName, spaceX, spaceY, itemOffsetX,
                itemOffsetY, balancedArrange)

ItemGrid ItemGrid::Of(int count, float cellWidth, float maxWidth, bool balanced) {
    ItemGrid grid;
    if (count < 1) return grid;
    const auto lines = [count](int length) { return (count + length - 1) / length; };
    // The lower bound of 1 keeps a cell wider than maxWidth from giving no columns. A clamp needs
    // a count of at least 1, hence the early return.
    grid.columns = std::clamp(cellWidth > 0 ? ToInt(maxWidth / cellWidth) : count, 1, count);
    grid.rows = lines(grid.columns);
    if (balanced && grid.rows >= 2) {
        // Seven cells of 120 in a width of 600 give 5 columns and 2 rows; the even spread then
        // takes 7 / 2 rounded up, 4 columns, which again need 2 rows.
        grid.columns = lines(grid.rows);
        grid.rows = lines(grid.columns);
    }
    return grid;
}

void ItemPromptBox::Init(const std::vector<MergeItemData>& wanted, bool magicOptimizeImageScale) {
    items = wanted;
    magicScale = magicOptimizeImageScale;
    // With a load under way no second one is started: AddSlot goes on from it and compares with
    // the new items.
    if (!loading.IsValid()) LoadMissingSlot();
}

// Slots come one after another.
void ItemPromptBox::LoadMissingSlot() {
    if (itemSlots.size() >= items.size()) return Fill();
    loading = Assets::Instantiate(itemSlotAddressableName, &box->GetObject(),
                                  On(this, &ItemPromptBox::AddSlot));
}

void ItemPromptBox::AddSlot(const AssetRequest& made) {
    loading = {};
    SceneObject* object = made.GetObject();
    if (auto* slot = object ? object->Find<ItemSlot>() : nullptr) {
        itemSlots.push_back(slot);
    } else {
        // The list is cut to the slots at hand, so LoadMissingSlot goes on to Fill and does not
        // try again. If the fourth of five fails, three are shown.
        items.resize(std::min(items.size(), itemSlots.size()));  // what can be shown is shown
    }
    LoadMissingSlot();
}

void ItemPromptBox::Fill() {
    for (std::size_t i = 0; i < itemSlots.size(); ++i) {
        ItemSlot& slot = *itemSlots[i];
        // Slots left from a longer list are hidden but kept.
        if (i >= items.size()) {
            slot.OnHide();
            continue;
        }
        slot.OnInit(items[i]);
        slot.OnShow();
        slot.MagicOptimizeImageScaleAccordingToShowingMID(magicScale);
    }
}

bool ItemPromptBox::CheckInitAllComplete() const {
    // The size check also keeps the range below within itemSlots. Hidden spare slots are not
    // asked, and an empty list counts as complete.
    if (loading.IsValid() || itemSlots.size() < items.size()) return false;
    return std::all_of(itemSlots.begin(), itemSlots.begin() + std::ssize(items),
                       [](auto& slot) { return slot->CheckInitComplete(); });
}

void ItemPromptBox::ShowPromptBox(PromptBoxShowDirection direction, Vector2 target) {
    if (!BeginShow(direction, target)) return;
    // A hint that comes after a delay may find its form closed.
    if (!GetObject().IsActive()) return HidePromptBox();
    Start(ShowWhenComplete());
}

Routine ItemPromptBox::ShowWhenComplete() {
    co_await Until([this] { return CheckInitAllComplete(); });
    // Laid out while the scale is still 0, so the grid is in place when the box starts to grow.
    Refresh();
    PopIn(GetTransform());
}

void ItemPromptBox::HidePromptBox() {
    // Without this a routine still waiting for pictures would pop in a box that was hidden.
    // BeginShow hides first, so a new show drops the old wait too.
    StopRoutines();
    PromptBox::HidePromptBox();
}

void ItemPromptBox::Refresh() {
    const int count = static_cast<int>(items.size());
    // Without a slot for each item there is no grid to lay out, so the box is just placed.
    if (count == 0 || itemSlots.size() < items.size()) return PromptBox::Refresh();
    const Vector2 cell = itemSlots[0]->GetTransform().GetSize();
    const Vector2 step = cell + Vector2(spaceX, spaceY);
    const ItemGrid grid = ItemGrid::Of(count, cell.x, boxMaxWidth, balancedArrange);
    // There is no gap after the last column: 4 cells of 100 with spaceX 10 make 110 * 4 - 10 =
    // 430. The first centre is then at 50 - 215 = -165 and the last at 165.
    const float width = step.x * static_cast<float>(grid.columns) - spaceX;
    box->SetSize({boxHorizontalPadding + width,
                  boxVerticalPadding + step.y * static_cast<float>(grid.rows)});

    const float top = cell.y * static_cast<float>(grid.rows - 1) / 2;
    for (int i = 0; i < count; ++i) {
        const auto column = static_cast<float>(i % grid.columns);
        const auto row = static_cast<float>(i / grid.columns);
        itemSlots[static_cast<std::size_t>(i)]->GetTransform().SetAnchoredPosition(
            {itemOffsetX + cell.x / 2 + step.x * column - width / 2,
             itemOffsetY + top - step.y * row});
    }
    PromptBox::Refresh();
}

void ItemPromptBox::OnRelease() {
    std::exchange(loading, {}).Release();
    items.clear();
    // The list is emptied before its slots are released, so a second call finds nothing to
    // release.
    for (auto& slot : std::exchange(itemSlots, {})) {
        if (!slot) continue;
        slot->OnRelease();
        Assets::ReleaseInstance(slot->GetObject());
    }
}
