// Plain answers: instruments cook what they hold, and no prop does anything.
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "merge/props/PropLogic.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTMergePropData.h"

// Works out from a start time and a recipe whether an instrument is cooking, how long it still
// needs and whether it is done. A stamp above 0 means that cooking has begun, and both values are
// only read here. The remaining calls refuse, return empty text or leave everything as it is.
void PropLogic::CalculateAvailableMaterialListAndRecentEffectiveRecipe() {}
bool PropLogic::IsCookingOrCookingFinished() const {
    return propData && propData->IsCookingInstrument() && startCookingTimeStampInSeconds > 0;
}
bool PropLogic::CookingIsFinished() const {
    // The recipe is tested separately because the rest time is also 0 without one, which would
    // otherwise pass for finished.
    return IsCookingOrCookingFinished() && recentEffectiveRecipe && GetRestCookingTime() <= 0;
}
// A recipe without a time is logged and counts as 60 seconds, so callers get a usable length in
// any case.
int PropLogic::GetNeedCookingTime(int goodsID) const {
    constexpr int Usual = 60;
    if (instrumentRecipeToTimeDic) {
        const auto found = instrumentRecipeToTimeDic->find(goodsID);
        if (found != instrumentRecipeToTimeDic->end()) return found->second;
    }
    Log::Error("Cannot find Recipe {0}", goodsID);
    return Usual;
}
double PropLogic::GetRestCookingTime() const {
    if (!IsCookingOrCookingFinished() || !recentEffectiveRecipe) return 0;
    const std::int64_t passed =
        TimeUtil::GetRecentTimeStampInSeconds() - startCookingTimeStampInSeconds;
    // Started at 1000 with 60 seconds to go, it gives 15 at 1045. At 1070 the difference is -10
    // and is raised to 0.
    return std::max(
        0.0, static_cast<double>(GetNeedCookingTime(recentEffectiveRecipe->goodsID) - passed));
}
bool PropLogic::CanStorePropAsFirstMaterial(int materialPropId) const {
    return false;
}
bool PropLogic::CanAcceptTargetProp(const PropLogic& dragged) const {
    return false;
}
// False lets a drop go on to the next use in its order.
bool PropLogic::TryStorePropAsMaterial(PropLogic& dropped) {
    return false;
}
bool PropLogic::TryStorePropAsMaterial(int materialPropId, const std::string& extraData) {
    return false;
}
std::string PropLogic::GetMyCMLEString() const {
    return {};
}
std::string PropLogic::GetMyBTHString() const {
    return {};
}
void PropLogic::ApplyCMLEString(const std::string& text, PropLogic& prop) {}
void PropLogic::ApplyBTHString(const std::string& text, PropLogic& prop) {}
void PropLogic::AutoPutNeedMaterialIntoInstrument(int materialPropId) {}
void PropLogic::RemoveFromCookingMaterialList(int materialPropId) {}
std::string PropLogic::RemoveFromCookingMaterialListWithoutInstantiateProp(int materialPropId) {
    return {};
}
bool PropLogic::StartCooking(bool ignoreWarning) {
    return false;
}
void PropLogic::StopCooking() {}
void PropLogic::PlayStopCookingEffect() {}
void PropLogic::SpeedUpCooking(int seconds, bool ignoreEffect, float scale) {}
void PropLogic::UpdateCookingState() {}
void PropLogic::RefreshCookingMarkState(bool forceStartCooking) {}
void PropLogic::TakeOutFinishedCookingFood() {}
void PropLogic::ShowPutIntoAnim() {}
