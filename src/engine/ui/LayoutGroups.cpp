/*
 * Arranges the enabled layout parts of a scene from the innermost outwards, so that an outer part
 * measures what the inner ones have already resized. A group compares its own size, its children
 * and their sizes with a stored snapshot, and places again only when something differs or its mark
 * is set. A fitter measures anew every time and resizes its own rectangle. Since one part's result
 * can upset another's, ArrangeScene and Rebuild both go round more than once.
 */
#include "engine/ui/LayoutGroups.h"

#include "engine/base/Guard.h"
#include "engine/draw/Graphic.h"
#include "engine/scene/SceneObject.h"

namespace {
// Bare pointers in the order of enabling; WhenDisabled takes a part out again, so this list owns
// nothing.
std::vector<LayoutPart*> activeParts;

int DepthOf(const SceneObject& object) {
    int depth = 0;
    for (const SceneObject* each = object.GetParent(); each; each = each->GetParent()) ++depth;
    return depth;
}

// Inner ones first; on one object the fitter before the group, which then finds its final size.
void SortInnerFirst(std::vector<LayoutPart*>& parts) {
    std::vector<std::pair<int, LayoutPart*>> ranked;
    for (LayoutPart* each : parts) {
        const bool isGroup = dynamic_cast<LayoutGroup*>(each) != nullptr;
        // Depth 3 gives a fitter -6 and a group -5, depth 2 gives -4 and -3, so sorting upwards
        // yields exactly the wanted order.
        ranked.emplace_back(-2 * DepthOf(each->GetObject()) + isGroup, each);
    }
    std::stable_sort(ranked.begin(), ranked.end(),
                     [](auto& a, auto& b) { return a.first < b.first; });
    for (std::size_t i = 0; i < parts.size(); ++i) parts[i] = ranked[i].second;
}

// How far a piece moves within a free space.
float Shift(Align align, float room) {
    return align == Align::Start ? 0 : align == Align::Middle ? room / 2 : room;
}

// `corner` is the upper left one of the place that the child takes with its scale.
void PutAt(Transform& child, Vector2 corner, Vector2 taken) {
    const Vector2 pivot = child.GetPivot();
    // Local y runs upwards, so the pivot lies below the upper corner: corner (10, 50), taken (20,
    // 40) and pivot (0.5, 0.5) give (20, 30).
    child.SetLocalPosition({corner.x + taken.x * pivot.x, corner.y - taken.y * (1 - pivot.y)});
}
}  // namespace

void LayoutPart::WhenEnabled() {
    activeParts.push_back(this);
    // A part that comes back is arranged even if its sizes still match the old snapshot.
    marked = true;
}
void LayoutPart::WhenDisabled() {
    std::erase(activeParts, this);
}

void LayoutPart::ArrangeScene() {
    // A row that grows may resize what was arranged before it; few screens need a second round.
    for (int round = 0; round < 4; ++round) {
        // A copy, because enabling or disabling a part during an Arrange changes activeParts;
        // taking it anew each round lets newly enabled parts join.
        auto parts = activeParts;
        SortInnerFirst(parts);
        bool changed = false;
        for (LayoutPart* each : parts)
            if (each->IsActive()) Safely(each->GetName(), [&] { changed |= each->Arrange(); });
        // A group reports true whenever it places, so a change costs at least one more round that
        // finds nothing to do.
        if (!changed) return;
    }
}

void LayoutPart::Rebuild() {
    auto parts = GetObject().FindAllBeneath<LayoutPart>(true);
    SortInnerFirst(parts);
    // The second round reaches what the outer groups have resized.
    for (int round = 0; round < 2; ++round) {
        for (LayoutPart* each : parts) {
            if (!each->IsEnabled()) continue;
            // The mark forces the first round, which picks up a change of scale alone; in the
            // second a group acts only if sizes really differ.
            if (round == 0) each->marked = true;
            each->Arrange();
        }
    }
}

bool LayoutGroup::Arrange() {
    // Untyped because these pointers are only compared, never followed, so the snapshot may
    // outlive the children.
    std::vector<const void*> children;
    std::vector<Vector2> sizes{GetTransform().GetSize()};
    for (Transform* child : GetPlaced()) {
        children.push_back(child);
        sizes.push_back(child->GetSize());
    }
    // TakeMark stands first so that the mark is cleared on every call. Scale, padding and spacing
    // are not compared; a change in them alone needs a mark.
    if (!TakeMark() && children == placedChildren && sizes == placedSizes) return false;
    Place();
    placedChildren = std::move(children);
    placedSizes = {GetTransform().GetSize()};
    // Read again after Place, which may resize children; the sizes from before would differ in the
    // next round and cause another placing.
    for (Transform* child : GetPlaced()) placedSizes.push_back(child->GetSize());
    return true;
}

std::vector<Transform*> LayoutGroup::GetPlaced() const {
    std::vector<Transform*> placed;
    for (SceneObject* child : GetObject().GetChildren()) {
        if (!child->IsActiveSelf()) continue;
        const auto* element = child->Find<LayoutElement>();
        if (!element || !element->ignored) placed.push_back(&child->GetTransform());
    }
    return placed;
}

// Each axis of `preferred` counts on its own, and a negative one leaves the child's size. With
// size (100, 50), preferred (200, -1) and scale (0.5, 1) the result is (100, 50). A mirrored child
// takes as much room as an unmirrored one.
Vector2 LayoutGroup::SizeOf(const Transform& child) {
    Vector2 size = child.GetSize();
    if (const auto* element = child.GetObject().Find<LayoutElement>()) {
        if (element->preferred.x >= 0) size.x = element->preferred.x;
        if (element->preferred.y >= 0) size.y = element->preferred.y;
    }
    const Vector2 scale = child.GetScale();
    return size * Vector2(std::fabs(scale.x), std::fabs(scale.y));
}

Rect LayoutGroup::GetInside() const {
    const Rect own = GetTransform().GetRect();
    return {own.x + paddingLeft, own.y + paddingBottom, own.width - paddingLeft - paddingRight,
            own.height - paddingTop - paddingBottom};
}

Vector2 LayoutGroup::Padded(Vector2 inside) const {
    return inside + Vector2(paddingLeft + paddingRight, paddingTop + paddingBottom);
}

Vector2 RowGroup::GetPreferredSize() const {
    float along = 0, across = 0;
    const auto placed = GetPlaced();
    for (Transform* child : placed) {
        const Vector2 size = SizeOf(*child);
        along += vertical ? size.y : size.x;
        across = std::max(across, vertical ? size.x : size.y);
    }
    // Gaps stand only between children: widths 100 and 50 with spacing 10 make 160. The check
    // keeps an empty row from subtracting one gap.
    if (!placed.empty()) along += spacing * static_cast<float>(placed.size() - 1);
    return Padded(vertical ? Vector2(across, along) : Vector2(along, across));
}

void RowGroup::Place() {
    const Rect inside = GetInside();
    // The preferred size contains the padding, which is taken off again here. Inside 300 with
    // children of 160 leaves 140, so Middle starts 70 in; a negative rest makes Middle spill over
    // both ends alike.
    const Vector2 free = inside.Size() - (GetPreferredSize() - Padded({}));
    Vector2 corner{inside.x + (vertical ? 0 : Shift(alignX, free.x)),
                   inside.Top() - (vertical ? Shift(alignY, free.y) : 0)};
    auto placed = GetPlaced();
    if (reversed) std::reverse(placed.begin(), placed.end());
    for (Transform* child : placed) {
        Vector2 taken = SizeOf(*child);
        if (fillsAcross) (vertical ? taken.x : taken.y) = vertical ? inside.width : inside.height;
        const Vector2 scale = child->GetScale();
        // SetSize wants the size before scaling, so 300 to fill at scale 0.5 becomes 600. A child
        // with scale 0 keeps its size, as there is nothing to divide by.
        const Vector2 size{scale.x == 0 ? child->GetWidth() : taken.x / std::fabs(scale.x),
                           scale.y == 0 ? child->GetHeight() : taken.y / std::fabs(scale.y)};
        if (size != child->GetSize()) child->SetSize(size);
        // Across the row each child is aligned by itself, not with the block as a whole.
        const Vector2 across{vertical ? Shift(alignX, inside.width - taken.x) : 0,
                             vertical ? 0 : Shift(alignY, inside.height - taken.y)};
        PutAt(*child, {corner.x + across.x, corner.y - across.y}, taken);
        if (vertical) {
            corner.y -= taken.y + spacing;
        } else {
            corner.x += taken.x + spacing;
        }
    }
}

int GridGroup::CountColumns() const {
    if (columns > 0) return columns;
    // Three cells have only two gaps, so one spacing is added to the width: 320 with cells of 100
    // and spacing 10 gives 330.01 / 110, thus 3. The 0.01 keeps rounding errors from losing a
    // column.
    const float fit =
        (GetInside().width + spacing.x + 0.01f) / std::max(cellSize.x + spacing.x, 1.0f);
    return std::max(1, static_cast<int>(fit));
}

Vector2 GridGroup::GetPreferredSize() const {
    const int count = static_cast<int>(GetPlaced().size());
    if (count == 0) return Padded({});
    // A grid with fewer children than columns is only as wide as its children, so alignment moves
    // the cells that exist.
    const int across = std::min(count, CountColumns());
    // Rounds up: 7 children in 3 columns need 3 rows.
    const int rows = (count + across - 1) / across;
    const Vector2 cells(static_cast<float>(across), static_cast<float>(rows));
    return Padded(cells * (cellSize + spacing) - spacing);
}

void GridGroup::Place() {
    const Rect inside = GetInside();
    const Vector2 free = inside.Size() - (GetPreferredSize() - Padded({}));
    const Vector2 corner{inside.x + Shift(alignX, free.x), inside.Top() - Shift(alignY, free.y)};
    const int across = CountColumns();
    int index = 0;
    for (Transform* child : GetPlaced()) {
        // With 3 columns, index 5 lands in column 2 of row 1, both counted from 0.
        const Vector2 cell(static_cast<float>(index % across), static_cast<float>(index / across));
        const Vector2 away = cell * (cellSize + spacing);
        if (child->GetSize() != cellSize) child->SetSize(cellSize);
        PutAt(*child, {corner.x + away.x, corner.y - away.y}, cellSize);
        ++index;
    }
}

bool SizeFitter::Arrange() {
    // The mark is only cleared; the size is measured whether it was set or not.
    TakeMark();
    Vector2 wish;
    Transform& place = GetTransform();
    // A group on the same object takes precedence over a graphic.
    if (auto* group = GetObject().Find<LayoutGroup>()) {
        wish = group->GetPreferredSize();
    } else if (auto* graphic = GetObject().Find<Graphic>()) {
        wish = graphic->GetPreferredSize();
        // With the width left alone, the height must suit that width and not the one the graphic
        // would prefer.
        if (!width) wish.y = graphic->GetPreferredHeight(place.GetWidth());
    } else {
        return false;
    }
    const Vector2 size{width ? wish.x : place.GetWidth(), height ? wish.y : place.GetHeight()};
    // SetSize rounds, so that an exact comparison might find a change in every frame.
    if ((size - place.GetSize()).Length() < 0.01f) return false;
    place.SetSize(size);
    return true;
}
