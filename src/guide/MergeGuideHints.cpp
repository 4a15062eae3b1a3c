// The front's weak hints, which MergeWeakHintManager shows.
#include "guide/MergeGuide.h"
#include "guide/hints/MergeWeakHintManager.h"

using enum WeakHintState;

namespace {
// The one way from here to the hints' state; the methods below keep none of their own and only
// pass calls on.
MergeWeakHintManager& Hints() {
    return MergeWeakHintManager::Instance();
}
}  // namespace

bool MergeGuide::IsWeakHintShown() const {
    // None is the hint state here, through the using enum above, not MergeGuideType::None.
    return Hints().GetState() != None;
}

void MergeGuide::SkipCheck() {
    // An on and off switch: no count is kept here of how often it was asked for.
    Hints().SetSkipCheck(true);
}

void MergeGuide::ResumeCheck() {
    Hints().SetSkipCheck(false);
}

void MergeGuide::TriggerPointAdditionalProp() {
    // The three hints of the order bar share one entry and differ only in the state they pass.
    Hints().TriggerInOrderBar(TWH_PointAdditionalProp);
}

void MergeGuide::TriggerPointNewDecorationBtn() {
    Hints().TriggerInOrderBar(TWH_PointNewDecorateBtn);
}

void MergeGuide::TriggerPointFinishTaskUnit() {
    Hints().TriggerInOrderBar(TWH_PointFinishTaskUnit);
}

void MergeGuide::TriggerPointPlayerLevel() {
    Hints().TriggerPointPlayerLevel();
}

void MergeGuide::TriggerPointGenerator(PropLogic* generator) {
    Hints().TriggerPointGenerator(generator);
}

void MergeGuide::TriggerPointShopButton(Transform& button) {
    Hints().TriggerPointShopButton(button);
}

void MergeGuide::EndPointShopButton() {
    // Names the hint to end, so the state must stay the one that belongs to
    // TriggerPointShopButton.
    Hints().End(TWH_PointShopButton);
}

void MergeGuide::TriggerPointTakeOutFromInstrument(PropLogic* instrument) {
    Hints().TriggerPointTakeOutFromInstrument(instrument);
}

void MergeGuide::EndPointTakeOutFromInstrument() {
    Hints().End(TWH_PointTakeOutFromInstrument);
}

void MergeGuide::ShowWeakHintForStartCooking(Transform& button, float delay) {
    Hints().ShowWeakHintForStartCooking(button, delay);
}

void MergeGuide::ShowWeakHintForAccelerateJuicer(Transform& button) {
    Hints().ShowWeakHintForAccelerateJuicer(button);
}

void MergeGuide::FinishWeakHintForAccelerateJuicer() {
    // Has its own way out, unlike the shop and instrument hints, which go through End.
    Hints().FinishWeakHintForAccelerateJuicer();
}

void MergeGuide::FinishWeakHint_1_1() {
    // The hint called 1_1 by the front is the gift box hint in the manager.
    Hints().FinishGiftBoxHint();
}

void MergeGuide::PointAtInfoButton() {
    Hints().PointAtInfoButton();
}

void MergeGuide::SetGeneratorStorageHint(const Transform* material) {
    Hints().SetGeneratorStorageHint(material);
}
