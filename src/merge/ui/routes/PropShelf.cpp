/*
 * Fills a shelf with one slot for each prop id and sizes the shelf, its window and the slots' root
 * by RouteGrid. An empty list hides the shelf. The slots are returned in the order of the ids, so
 * a caller can adjust them after their OnSpawn.
 */
#include "merge/ui/routes/PropShelf.h"

#include "engine/ui/LayoutGroups.h"
#include "engine/ui/ScrollView.h"
#include "framework/util/Children.h"
#include "merge/ui/routes/MergeRouteSlot.h"
#include "merge/ui/routes/RouteGrid.h"

FIELDS_OF(PropShelf, window, slotRoot, slotTemplate)

std::vector<MergeRouteSlot*> PropShelf::Show(const std::vector<int>& propIds) {
    const int count = static_cast<int>(propIds.size());
    GetObject().SetActive(count > 0);
    const auto slots = GameUtility::AddChild(slotRoot->GetObject(), *slotTemplate, count);
    for (int i = 0; i < count; ++i) slots[i]->OnSpawn(propIds[i], {.showInfoImage = true});
    // Two props make two columns and six make four. The lower bound keeps the grid at one column
    // for an empty list.
    slotRoot->columns = std::clamp(count, 1, RouteGrid::Columns);  // a few stand in the middle
    slotRoot->MarkForRebuild();

    const RouteGrid::ShelfSize size = RouteGrid::ShelfFor(count);
    GetTransform().SetHeight(size.whole);
    window->GetTransform().SetHeight(size.window);
    slotRoot->GetTransform().SetHeight(size.slots);
    // Back to the top, and without leftover momentum, in case the shelf was scrolled when it last
    // showed something.
    slotRoot->GetTransform().SetAnchoredPosition({0, 0});
    window->StopMovement();
    window->SetEnabled(size.scrolls);
    return slots;
}
