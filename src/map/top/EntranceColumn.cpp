/*
 * Sorts the entrances and decides from their measured height whether the column scrolls. Apply
 * does the measuring and must run again when the entrances or the column change, since only scroll
 * events are listened to here. Each scroll event then refreshes the arrows from the current place.
 */
#include "map/top/EntranceColumn.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/ScrollView.h"
#include "plugins/IMapTopSortHelper.h"

FIELDS_OF(EntranceColumn, scrollRect, backing, topArrow, bottomArrow)
FIELDS_OF(ExternalMapTopSortPriorityProvider, priority)

namespace {
constexpr int UsualPriority = 1000;

int PriorityOf(const SceneObject& entrance) {
    const auto* helper = entrance.Find<IMapTopSortHelper>();
    return helper ? helper->Priority() : UsualPriority;
}
}  // namespace

void EntranceColumn::WhenCreated() {
    scrollRect->onScroll.Add(On(this, &EntranceColumn::UpdateEntranceArrows));
}

// Sorts upwards, then moves each entrance to the front in turn, so the last one moved, with the
// highest priority, ends up first. Priorities 5, 1000 and 1200 end as 1200, 1000, 5.
void EntranceColumn::SortEntrances(SceneObject& parent) {
    std::vector<SceneObject*> entrances = parent.GetChildren();
    std::ranges::stable_sort(entrances, {}, [](const SceneObject* entrance) {
        return std::pair(PriorityOf(*entrance), entrance->GetName());
    });
    for (SceneObject* entrance : entrances) entrance->SetFirstSibling();
}

void EntranceColumn::Apply(bool mayScroll) {
    if (!scrollRect->content || scrollRect->GetTransform().GetHeight() <= 0) return;
    // The layout must be current before GetOverflow reads the content's height.
    if (auto* group = scrollRect->content->GetObject().Find<LayoutGroup>()) group->Rebuild();

    const bool scrolls = mayScroll && GetOverflow() > EntranceScrollOverflowSlop;
    if (!scrolls) {
        scrollRect->LetGo();
        // Must come before vertical is switched off, or the list would stay where it was scrolled
        // to.
        scrollRect->SetNormalized({0, 1});  // moves only what may scroll
    }
    scrollRect->vertical = scrolls;
    backing->SetActive(scrolls);
    UpdateEntranceArrows();
}

// By how much the entrances are taller than the column.
float EntranceColumn::GetOverflow() const {
    const Transform& content = *scrollRect->content;
    return content.GetHeight() * content.GetScale().y - scrollRect->GetTransform().GetHeight();
}

void EntranceColumn::UpdateEntranceArrows() {
    const bool overflows = scrollRect->content && GetOverflow() > EntranceScrollOverflowSlop;
    const float place = scrollRect->GetNormalized().y;
    topArrow->SetActive(overflows && place < 0.99f);
    bottomArrow->SetActive(overflows && place > 0.01f);
}
