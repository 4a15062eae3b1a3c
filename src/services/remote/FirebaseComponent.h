// GameManager::Firebase: analytics events, values that can be changed from afar, and accounts.
//
//   GameManager::Firebase->RecordMessageByEvent("Level_Up", {{"LevelNum", level}});
//   GameManager::Firebase->GetString("MergeTask_20261019", "0");
//
// The start of the game waits for these services a moment, never longer: until they are ready
// events are dropped and values are the caller's.
#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Action.h"
#include "engine/data/Json.h"
#include "framework/core/GameManager.h"
#include "services/account/LoginType.h"

struct Account;
struct ServiceAnswer;

class FirebaseComponent : public GameFrameworkComponent {
public:
    void InitFirebaseApp();
    // Each follows the one before it. What fails stays off for the run, except that a failed fetch
    // leaves the values of an earlier run.
    bool IsInitFirebaseApp() const { return isInitFirebaseApp; }
    bool IsInitRemoteConfig() const { return isInitRemoteConfig; }
    bool IsFetchRemoteConfig() const { return isFetchRemoteConfig; }

    // Analytics. Parameters are texts and numbers, in their order.
    void RecordMessageByEvent(const std::string& event, const Json::Object& parameters = {});
    // An ad was shown and paid for: tells attribution, the player's counters and analytics.
    struct PaidAd {
        std::string source;  // "RewardedAd"
        double value = 0;
        std::string currency, precision, unit, network;
    };
    void RecordOnPaidEvent(const PaidAd& ad);

    // Values from afar. A key that nobody has set gives false, 0 or "".
    bool GetBool(const std::string& key, bool otherwise) const;
    std::int64_t GetLong(const std::string& key, std::int64_t otherwise) const;
    double GetDouble(const std::string& key, double otherwise) const;
    std::string GetString(const std::string& key, const std::string& otherwise) const;

    // Accounts. The answer, whether it worked, always comes; without a network at once.
    bool IsCurrentPlatformSupported(LoginType type) const { return type == LoginType::Google; }
    void Signin(LoginType type, Action<bool> answer);
    void SignOut();

    void TakeSlot() override { GameManager::Take(GameManager::Firebase, this); }

private:
    void OnPrepared(const ServiceAnswer& answer);
    void InitRemoteConfig();
    void FetchRemoteConfig();
    void OnSignedIn(LoginType type, const Account& account);
    template <class T, class Read>
    T ReadConfig(const char* getter, const std::string& key, T otherwise, Read read) const;

    bool isPreparing = false;
    bool isInitFirebaseApp = false;
    bool isInitRemoteConfig = false;
    bool isFetchRemoteConfig = false;
};
