/*
 * Keeps the tutorial's rows by id and offers helpers for writing them. Features hand rows in
 * through Add, and the guide looks them up with Find or All; both return pointers to the very rows
 * that were added.
 */
#include "guide/GuideStep.h"

#include <algorithm>
#include <map>

#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"

namespace {
// Made on first use, so that rows can be added whatever the order in which statics are set up.
std::map<MergeGuideType, const GuideStep*>& Rows() {
    static std::map<MergeGuideType, const GuideStep*> rows;
    return rows;
}
}  // namespace

void GuideSteps::Add(std::span<const GuideStep> rows) {
    // Stores the address, not a copy; a different row with the same id replaces the earlier one.
    for (const GuideStep& row : rows) Rows()[row.id] = &row;
}

const GuideStep* GuideSteps::Find(MergeGuideType id) {
    const auto found = Rows().find(id);
    return found == Rows().end() ? nullptr : found->second;
}

std::vector<const GuideStep*> GuideSteps::All() {
    std::vector<const GuideStep*> all;
    for (const auto& [id, row] : Rows()) all.push_back(row);
    return all;
}

void Guide::SelectProp(MergeGuide&, GuideTargets& targets) {
    PropsManager::Instance->SetSelectedProp(targets.prop.Get());
    targets.prop->OnSelected();
}

bool Guide::IsDraggedFirst(const PropLogic& first, const PropLogic& second) {
    // Tested first, so with two immovable props the answer is still true.
    if (second.IsImmovable()) return true;
    if (first.IsImmovable()) return false;
    const Square *one = first.GetSquare(), *other = second.GetSquare();
    // Column decides before row: (2, 5) is dragged before (3, 1).
    return one && other && std::pair(one->col, one->row) < std::pair(other->col, other->row);
}

bool Guide::FindPair(GuideTargets& targets, int propId) {
    const auto groups = GameManager::Merge->GetPropDicOnChessboard(true, true, true);
    PropList props;
    for (const auto& [id, group] : groups.byPropId)
        if (id == propId) props = group;
    const auto movable =
        std::ranges::find_if(props, [](auto& prop) { return !prop->IsImmovable(); });
    if (props.size() < 2 || movable == props.end()) return false;
    // Brings a movable prop to the front, so that the pair has at least one: of immovable A,
    // immovable B and movable C, the pair becomes C and B.
    std::iter_swap(props.begin(), movable);
    if (!IsDraggedFirst(*props[0], *props[1])) std::swap(props[0], props[1]);
    targets.at = &props[0]->GetSquare()->GetTransform();
    targets.other = &props[1]->GetSquare()->GetTransform();
    return true;
}

GuideStep Guide::MergeStep(MergeGuideType id, const char* term, bool (*needs)(GuideTargets&),
                           MergeGuideType next, Shade shade) {
    return {.id = id,
            .needs = needs,
            .tip = {term},
            .focus = Around(At, 70, 70).And(Other),
            .input = SquareInput(At),
            .secondInput = SquareInput(Other),
            .finger = Finger::Drag,
            .shade = shade,
            .waits = Waits::Everything,
            .next = next};
}
