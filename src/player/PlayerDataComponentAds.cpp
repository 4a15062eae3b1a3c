#include "ads/AdsModel.h"
#include "ads/limits/AdsStateModel.h"
#include "player/PlayerDataComponent.h"

bool PlayerDataComponent::IsRemoveAds() const {
    return AdsModel::Instance().Data.IsRemoveAds;
}
void PlayerDataComponent::SetIsRemoveAds(bool on) {
    AdsModel::Instance().SetRemoveAds(on);
}
bool PlayerDataComponent::IsUseMytarget() const {
    return AdsModel::Instance().Data.IsUseMytarget;
}
void PlayerDataComponent::SetIsUseMytarget(bool on) {
    AdsModel::Instance().SetUseMytarget(on);
}
float PlayerDataComponent::GetIapValue2() const {
    return AdsModel::Instance().Data.iapValue2;
}
void PlayerDataComponent::SetIapValue2(float total) {
    AdsModel::Instance().SetIapValue2(total);
}
void PlayerDataComponent::RecordIAP(std::int64_t time, float price) {
    AdsModel::Instance().RecordIAP(time, price);
    AdsStateModel::Instance().RecordIAP();
}
bool PlayerDataComponent::GetEverRecordFirstCharge() const {
    return AdsModel::Instance().Data.everRecordedFirstCharge;
}
void PlayerDataComponent::SetEverRecordFirstCharge(bool on) {
    AdsModel::Instance().SetEverRecordFirstCharge(on);
}
