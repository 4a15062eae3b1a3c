// Which advertisement brought the player, and the state that says how many ads there are.
#pragma once

#include <cstdint>
#include <limits>
#include <string>

#include "player/saves/BaseModel.h"

enum class AdsIdentity : int {
    NotAsked = 0,
    Unknown = -1,
    IAP = 1,  // an advertisement meant for players who pay
    Hybrid = 2,
    Organic = 3  // any other, or none
};

struct AdsStateModelData : BaseModelData {
    static constexpr std::int64_t Never = std::numeric_limits<std::int64_t>::max();

    int adsIdentity = 0;  // an AdsIdentity
    int adsState = 0;     // the ID of a row of DTAdsState; 0: none yet
    int getfreeBubbleTimes = 0;
    bool solvedOldVersionData = false;
    int adsStateLimitAdsActivated = 0;  // more than 0: the row's numbers count
    std::int64_t enterRecentStateTimeStamp = 0;
    std::int64_t nextAdsStateCheckTimeStamp = 0;
    float accumulatedChargedMoney = 0;
    int IAPScheme_getfreeBubbleTimes = 99;  // 99: there are none to take
    FIELDS(AdsStateModelData, adsIdentity, adsState, getfreeBubbleTimes, solvedOldVersionData,
           adsStateLimitAdsActivated, enterRecentStateTimeStamp, nextAdsStateCheckTimeStamp,
           accumulatedChargedMoney, IAPScheme_getfreeBubbleTimes | KeepsDefault)
};

class AdsStateModel : public BaseModel<AdsStateModel, AdsStateModelData> {
public:
    static constexpr int OriginalAdsState = -3;  // of every new player
    static constexpr int TerminalLegacyBucketAdsState = 9999;
    // Tiers, which the developer console alone enters; the next start leaves them.
    static constexpr int AdsStateTier2 = 4002, AdsStateTier3 = 4003, AdsStateTier4 = 4004,
                         AdsStateTier5 = 4005;

    // When the map is first entered: gives new players a state, and those of old versions another.
    void Init();
    AdsIdentity GetAdsIdentity() const { return static_cast<AdsIdentity>(Data.adsIdentity); }
    // By the name of the campaign that brought the player.
    AdsIdentity TryToFindAdsIdentity(const std::string& campaign);

    // Any state can be entered.
    void InitNextCheckTimeStamp(int adsState);
    void ApplyOriginalAdsState();
    // A paid offer was taken, which moves the player between the tiers.
    void RecordIAP();

    // A bubble that costs nothing, for some paying players.
    bool CanGetFreeBubble() const;
    void RecordGetFreeBubbleOne();

private:
    void Enter(int adsState, std::int64_t nextCheck);
    static int GetNextCheckDelayDays(int adsState);
};
