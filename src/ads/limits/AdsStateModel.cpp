/*
 * Keeps the player's ad identity and ad state in the save. Each change of adsState here goes
 * through Enter, which stamps the time, sets the next check and saves. Init moves saved states
 * that no longer apply, while RecordIAP moves a player between tiers by the payment group code
 * that AdsModel gives at that moment.
 */
#include "ads/limits/AdsStateModel.h"

#include "ads/AdsModel.h"
#include "engine/base/Format.h"
#include "framework/core/TimeUtil.h"
#include "services/experiments/ABTestManager.h"
#include "services/remote/FirebaseComponent.h"

namespace {
constexpr int FreeBubbles = 6;
constexpr int NoCheck = -1;

bool IsIn(int number, int from, int to) {
    return number >= from && number <= to;
}
bool IsTier(int adsState) {
    return IsIn(adsState, AdsStateModel::AdsStateTier2, AdsStateModel::AdsStateTier5);
}
// Groups of players who paid much.
bool PaysMuch(int code) {
    return IsIn(code, 2111, 2116) || IsIn(code, 3111, 3226);
}
bool PaysLittle(int code) {
    return IsIn(code, 1111, 1226) || IsIn(code, 2211, 2226);
}
}  // namespace

void AdsStateModel::Init() {
    if (GetAdsIdentity() == AdsIdentity::NotAsked)
        Change(Data.adsIdentity, static_cast<int>(AdsIdentity::Unknown));
    // Unknown is -1, and its event spells the sign out as a word instead of formatting it into the
    // name.
    GameManager::Firebase->RecordMessageByEvent(Data.adsIdentity < 0
                                                    ? "AdsIdentity_Negative1"
                                                    : Format("AdsIdentity{0}", Data.adsIdentity));
    // States 0 and 4002 to 4005 become -3. That lies outside 2100 to 2999, so at most one of the
    // two moves happens in a start.
    if (Data.adsState == 0 || IsTier(Data.adsState)) ApplyOriginalAdsState();
    if (IsIn(Data.adsState, 2100, 2999))
        Enter(TerminalLegacyBucketAdsState, AdsStateModelData::Never);
}

AdsIdentity AdsStateModel::TryToFindAdsIdentity(const std::string& campaign) {
    std::string name = campaign;
    for (char& letter : name)
        if (letter >= 'A' && letter <= 'Z') letter = static_cast<char>(letter - 'A' + 'a');
    const auto has = [&](const char* word) { return name.find(word) != std::string::npos; };
    // The order decides for names with several words: "Hybrid_IAP" is lowered to "hybrid_iap" and
    // counts as IAP. An empty name falls through to Organic.
    const AdsIdentity identity = has("iap")                    ? AdsIdentity::IAP
                                 : has("hybrid") || has("bld") ? AdsIdentity::Hybrid
                                                               : AdsIdentity::Organic;
    Change(Data.adsIdentity, static_cast<int>(identity));
    return identity;
}

void AdsStateModel::Enter(int adsState, std::int64_t nextCheck) {
    Data.adsState = adsState;
    Data.enterRecentStateTimeStamp = TimeUtil::GetRecentTimeStampInSeconds();
    Data.nextAdsStateCheckTimeStamp = nextCheck;
    // Money is counted per state, so entering one, even the same one again, starts the sum anew.
    Data.accumulatedChargedMoney = 0;
    SaveToLocal();
}

void AdsStateModel::ApplyOriginalAdsState() {
    // Set before Enter, because Enter does the saving.
    Data.adsStateLimitAdsActivated = -1;
    Enter(OriginalAdsState, AdsStateModelData::Never);
}

void AdsStateModel::InitNextCheckTimeStamp(int adsState) {
    const int days = GetNextCheckDelayDays(adsState);
    Enter(adsState, days == NoCheck ? AdsStateModelData::Never
                                    : TimeUtil::GetRecentTimeStampInSeconds() +
                                          days * TimeUtil::SECONDS_PER_DAY);
}

// Tier 2 is tested before the payment group, so those who pay much still get 5 days there, but no
// check in other states. In tier 3 a player who paid nothing gets 3 days, others 5.
int AdsStateModel::GetNextCheckDelayDays(int adsState) {
    const int code = AdsModel::Instance().PlayerIAPGroupCode();
    if (adsState == AdsStateTier2) return 5;
    if (PaysMuch(code)) return NoCheck;
    if (adsState == AdsStateTier3) return code == AdsModel::PaidNothing ? 3 : 5;
    if (adsState == AdsStateTier4) return code == AdsModel::PaidNothing ? 4 : 7;
    return NoCheck;
}

void AdsStateModel::RecordIAP() {
    if (!IsTier(Data.adsState)) return;
    const int code = AdsModel::Instance().PlayerIAPGroupCode();
    // The code ranges of the two groups do not overlap, so at most one of these runs. A code in
    // neither leaves the state and its check time alone.
    if (PaysMuch(code)) InitNextCheckTimeStamp(AdsStateTier2);
    if (PaysLittle(code)) InitNextCheckTimeStamp(AdsStateTier3);
}

bool AdsStateModel::CanGetFreeBubble() const {
    // The default of 99 is not below 6, so nothing is free until the saved count has been set
    // lower.
    return ABTestManager::PlayerIsIAPScheme() && Data.IAPScheme_getfreeBubbleTimes < FreeBubbles;
}
void AdsStateModel::RecordGetFreeBubbleOne() {
    ++Data.IAPScheme_getfreeBubbleTimes;
    SaveToLocal();
}
