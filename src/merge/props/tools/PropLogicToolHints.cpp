// While a tool is dragged, each prop on which it works shows that, and says so: it is then brought
// before the dark mask.
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/views/marks/GeneratorMark.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTLevelItemEffect.h"
#include "tables/props/DTMergePropData.h"

namespace {
enum TargetLook { CutLook, CopyLook, RestoreLook };

// Shared by the start and the end of a drag, so that the end finds the marks which the start has
// changed.
bool IsOpenGenerator(const PropLogic& prop) {
    return prop.propData->IsGenerator() && !prop.IsLevelRestricted() && !prop.isInBubble &&
           !prop.IsFrozenProp();
}

GeneratorMark* MarkOf(const PropLogic& prop) {
    return prop.GetProp() ? prop.GetProp()->GetGeneratorMark() : nullptr;
}

bool ShowTarget(const PropLogic& prop, bool works, TargetLook look) {
    // Hands the answer back unchanged, also for a prop without a view, so callers can show and
    // return in one step.
    if (works && prop.GetProp()) prop.GetProp()->ShowItemTargetEffect(look);
    return works;
}
}  // namespace

// ---- Add-times card

bool PropLogic::OnAddTimesPropDragStart(int series, int toolPropId) {
    if (propData->propType == PropType::AddTimesProp_15)
        return propId == toolPropId && propData->Level < 3;  // they merge
    if (!IsOpenGenerator(*this)) return false;
    // Series 0 stands for a card that suits every generator.
    const bool fits = series == 0 || series == propData->Series;
    if (GeneratorMark* mark = MarkOf(*this)) {
        if (fits) {
            mark->SetToPlusVersion();
        } else {
            // A generator that does not fit changes its mark too, which is why the end of the drag
            // resumes the marks without asking for the series.
            mark->SetToNoPlusVersion();
        }
    }
    return fits;
}
void PropLogic::OnAddTimesPropDragEnd() {
    GeneratorMark* mark = IsOpenGenerator(*this) ? MarkOf(*this) : nullptr;
    if (mark) mark->ResumePlusVersionChange();
}

// ---- Scissors

bool PropLogic::OnScissorPropDragStart(PropLogic& dragged) {
    // Other scissors answer yes but show no cut effect, since they would be merged and not cut.
    if (propData->propType == PropType::Scissors_16 && &dragged != this) return true;  // they merge
    // A prop at the bottom of its route has no level below, so there is nothing to cut it into.
    const bool works = propData->banSplit == 0 && IsUsable() && GetNeighbourOnRoute(-1) != 0;
    return ShowTarget(*this, works, CutLook);
}
void PropLogic::OnScissorPropDragEnd() {
    if (view) view->RecycleItemTargetEffect();
}

// ---- Wild card

bool PropLogic::OnWildCardPropDragStart(PropLogic&) {
    // IsUsable is not asked, because the card also works through ice. The conditions must stay in
    // step with TryUseWildCard, or the glow would promise what the drop refuses.
    const bool works =
        wildCardTarget && !isInBubble && !isImmovable && !isPetrified && !IsLevelRestricted();
    if (works && view) view->ShowCanUpgradeEffect();
    return works;
}
void PropLogic::OnWildCardPropDragEnd() {
    if (view) view->RecycleCanUpgradeEffect();
}

// ---- Restoration potion

bool PropLogic::OnRestorationPotionPropDragStart(PropLogic&) {
    // The flag comes from InitIsRestoraionPotionTarget, so that the tables are not searched at
    // each drag.
    return ShowTarget(*this, restorationPotionTarget && IsUsable(), RestoreLook);
}
void PropLogic::OnRestorationPotionPropDragEnd() {
    if (view) view->RecycleItemTargetEffect();
}

// ---- Camera

bool PropLogic::OnDuplicateCameraPropDragStart(PropLogic&, int cameraLevel) {
    const auto* effects = TableOf<DTLevelItemEffect>();
    // The level of the camera decides what it can copy. Without the table nothing is a target.
    const bool works = effects && effects->TargetPropCanBeCopy(propId, cameraLevel) && IsUsable();
    return ShowTarget(*this, works, CopyLook);
}
void PropLogic::OnDuplicateCameraPropDragEnd() {
    if (view) view->RecycleItemTargetEffect();
}

// ---- Accelerator

bool PropLogic::OnSingleAcceleratorDragStart() {
    // A generator that can still generate has no wait to shorten.
    return IsOpenGenerator(*this) && !CanGenerate();
}
