// GameManager::Firebase: analytics events, remote configuration and accounts.
//
//   GameManager::Firebase->RecordMessageByEvent("Level_Up", {{"LevelNum", level}});
//   GameManager::Firebase->GetString("MergeTask_20261019", "0");
//
// Start-up waits only briefly for these services. Until they are ready, events are dropped and the
// getters return the caller's default.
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
    // The stages of initialisation, in order. A stage that fails stays off for the run, except that
    // a failed fetch keeps the values of an earlier run.
    bool IsInitFirebaseApp() const { return isInitFirebaseApp; }
    bool IsInitRemoteConfig() const { return isInitRemoteConfig; }
    bool IsFetchRemoteConfig() const { return isFetchRemoteConfig; }

    // Analytics. Parameters are texts and numbers, in their order.
    void RecordMessageByEvent(const std::string& event, const Json::Object& parameters = {});
    // The standard event for a choice. Item ids may be empty.
    void RecordMessageByEventSelectContent(const std::string& contentType,
                                           const std::string& itemIds);
    // An ad was shown and paid for: tells attribution, the player's counters and analytics.
    struct PaidAd {
        std::string source;  // "RewardedAd"
        double value = 0;
        std::string currency, precision, unit, network;
    };
    void RecordOnPaidEvent(const PaidAd& ad);

    // Remote configuration. A key that is not set gives false, 0 or "".
    bool GetBool(const std::string& key, bool otherwise) const;
    std::int64_t GetLong(const std::string& key, std::int64_t otherwise) const;
    double GetDouble(const std::string& key, double otherwise) const;
    std::string GetString(const std::string& key, const std::string& otherwise) const;

    // Accounts. The callback always runs, with whether it worked; at once when offline.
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
