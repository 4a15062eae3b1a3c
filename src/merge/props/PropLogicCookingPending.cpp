// Plain answers, as if no prop did anything.
#include "merge/props/PropLogic.h"

void PropLogic::CalculateAvailableMaterialListAndRecentEffectiveRecipe() {}
bool PropLogic::IsCookingOrCookingFinished() const {
    return false;
}
bool PropLogic::CookingIsFinished() const {
    return false;
}
int PropLogic::GetNeedCookingTime(int goodsID) const {
    return 0;
}
double PropLogic::GetRestCookingTime() const {
    return 0;
}
bool PropLogic::CanStorePropAsFirstMaterial(int materialPropId) const {
    return false;
}
bool PropLogic::CanAcceptTargetProp(const PropLogic& dragged) const {
    return false;
}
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
