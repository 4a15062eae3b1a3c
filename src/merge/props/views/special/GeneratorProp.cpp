/*
 * Shows a cooking instrument as a skeleton whose skin fits its level, with the plain picture as
 * fallback, and passes its cooking state on to the clip, an extra effect and the cooking mark.
 * Initialize starts one or two loads and reports each to the logic as waiting; each answer reports
 * it finished. The SetTo methods run Show first and then change the mark, if there is one.
 */
#include "merge/props/views/special/GeneratorProp.h"

#include "engine/draw/Image.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/SkeletonData.h"
#include "engine/scene/SceneObject.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/views/marks/MergeCookingMark.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "tables/GameConfig.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTMergePropData.h"

FIELDS_OF_AFTER(GeneratorProp, DefaultProp, skeletonAnim)

std::string GeneratorProp::FigureAddress(const MergePropData& row) {
    // The cut is at the last underscore, so Big_Oven_4 gives instrument-Big_Oven; a name without
    // one stays whole.
    return "instrument-" + row.AssetName.substr(0, row.AssetName.rfind('_'));
}

void GeneratorProp::ShowFigure(const AssetRequest& figure, const MergePropData& row,
                               Skeleton& skeleton, Image& picture) {
    // On a failed load or a missing skin nothing is touched, so the picture stays.
    if (!figure.Succeeded() || !figure.GetSkeleton()->FindSkin(row.AssetName)) return;
    skeleton.SetSkin(row.AssetName);
    skeleton.SetData(figure.GetSkeleton());
    skeleton.GetObject().SetActive(true);
    picture.GetObject().SetActive(false);
}

void GeneratorProp::Initialize(PropLogic& logic) {
    DefaultProp::Initialize(logic);
    const MergePropData& row = *logic.propData;
    skeletonAnim->GetObject().SetActive(false);
    // Counted before the request, so that the answer cannot finish a wait that has not begun.
    logic.AddWaitingLoad();
    skeletonDataHandle =
        Assets::Load(AssetKind::Skeleton, FigureAddress(row), On(this, &GeneratorProp::TakeFigure));
    if (row.CustomString().empty()) return;
    logic.AddWaitingLoad();
    extraCookingEffectHandle = Assets::Instantiate(row.CustomString(), &GetObject(),
                                                   On(this, &GeneratorProp::TakeExtraEffect));
}

void GeneratorProp::TakeFigure(const AssetRequest& answer) {
    ShowFigure(answer, *propLogic->propData, *skeletonAnim, *image);
    propLogic->RefreshCookingMarkState(true);
    // Reached after a failed load too, or the logic would keep a wait that nothing ends.
    propLogic->FinishWaitingLoad();
}

void GeneratorProp::TakeExtraEffect(const AssetRequest& answer) {
    // The effect can arrive in the middle of cooking, so its visibility is read from the logic
    // instead of from the last Show.
    if ((extraCookingEffect = answer.GetObject()))
        extraCookingEffect->SetActive(propLogic->IsCookingOrCookingFinished() &&
                                      !propLogic->CookingIsFinished());
    propLogic->FinishWaitingLoad();
}

void GeneratorProp::OnRelease() {
    extraCookingEffectHandle.Release();
    skeletonDataHandle.Release();
    DefaultProp::OnRelease();
}

// ---- What it does

// Being told the same again does not begin the clip anew.
void GeneratorProp::Show(const std::string& clip) {
    // Finished plays once; the other clips loop.
    if (std::exchange(shownClip, clip) != clip) skeletonAnim->PlayClip(clip, clip != "Finished");
    if (extraCookingEffect) extraCookingEffect->SetActive(clip == "Cooking");
}

void GeneratorProp::SetToEmpty() {
    Show("Empty");
    if (MergeCookingMark* mark = GetCookingMark()) mark->SetToEmpty();
}

void GeneratorProp::SetToOccupied(bool onlyUpdateUselessMark) {
    // Held materials have no clip of their own; only the mark tells them from an empty instrument.
    Show("Empty");
    MergeCookingMark* mark = GetCookingMark();
    if (!mark) return;
    const bool useless = HoldsUselessMaterials();
    if (onlyUpdateUselessMark) {
        mark->UpdateUselessMark(useless);
    } else {
        mark->SetToOccupied(useless);
    }
}

void GeneratorProp::SetToCooking(float progress, bool) {
    Show("Cooking");
    if (MergeCookingMark* mark = GetCookingMark()) mark->SetToCooking(progress);
}

void GeneratorProp::SetToFinished() {
    Show("Finished");
    if (MergeCookingMark* mark = GetCookingMark()) mark->SetToFinished();
    if (GameManager::PlayerData->GetAnimLevel() < GameConfig::WeakHintLevelCap)
        TutorialFront::Get().TriggerPointTakeOutFromInstrument(propLogic.Get());
}

// No order needs a dish that this instrument could make of them.
bool GeneratorProp::HoldsUselessMaterials() const {
    PropsManager* input = PropsManager::Instance.Get();
    // Without a manager the materials do not count as useless.
    if (!input) return false;
    input->PreparePropIDMatchingState();
    // none_of holds for an empty list, so materials with no related recipe count as useless; one
    // recipe whose instrumentType equals this prop's Series is enough for false.
    return std::ranges::none_of(
        input->GetAllRelatedCookingDataList_WithInputPropList(propLogic->containingMaterialList),
        [&](const auto* recipe) { return recipe->instrumentType == propLogic->propData->Series; });
}
