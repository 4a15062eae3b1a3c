// Who the player is: a short id of the save's own, and the account that the save is bound to.
#pragma once

#include <cstdint>
#include <string>

#include "player/saves/BaseModel.h"
#include "services/account/LoginType.h"

struct PlayerLoginData : BaseModelData {
    std::string guidShort;  // made once; travels with the save
    std::string UserID;     // empty while no account is bound
    std::string UserName;
    LoginType loginSdkNameType = LoginType::None;
    std::int64_t LastSaveDataTimeStamp = 0;
    bool hasClaimedAccountBindingReward = false;
    FIELDS(PlayerLoginData, guidShort, UserID, UserName,
           loginSdkNameType | Named("LoginSdkNameType"), LastSaveDataTimeStamp,
           hasClaimedAccountBindingReward)
};

class PlayerLoginModel : public BaseModel<PlayerLoginModel, PlayerLoginData> {
public:
    // Names the player in reports and in the cloud: 8 characters.
    const std::string& GetGUIDShort();

    // The account that is signed in on this device, if the save is bound to it; else empty. A save
    // may come from anywhere, so its own word does not count.
    std::string GetUserID() const;
    bool IsBound() const { return !GetUserID().empty(); }
    LoginType GetLoginSdkName() const { return Data.loginSdkNameType; }
    void Bind(const std::string& userID, const std::string& userName, LoginType type);
    void Unbind();

    std::int64_t GetLastSaveDataTime() const { return Data.LastSaveDataTimeStamp; }
    void RecordSaveDataTime(std::int64_t seconds) { Change(Data.LastSaveDataTimeStamp, seconds); }
    bool GetHasClaimedAccountBindingReward() const { return Data.hasClaimedAccountBindingReward; }
    void SetHasClaimedAccountBindingRewardTrue() {
        Change(Data.hasClaimedAccountBindingReward, true);
    }

    // The binding belongs to the device: another save does not bring its own.
    Action<> Import(const WholeSave& save, SaveVersion version) override;
};
