/*
 * Brings Firebase up in stages, where the callback of one starts the next: prepare the app, set
 * the remote defaults, fetch the remote values. Each stage raises its own flag. Events depend on
 * the first flag and configuration reads on the second, so callers may use both at any time and
 * get a warning or their own default until then. Signing in is a separate chain: choose an
 * account, sign in with its token, bind the result to the player's login.
 */
#include "services/remote/FirebaseComponent.h"

#include "engine/frame/Device.h"
#include "engine/services/Analytics.h"
#include "engine/services/Backend.h"
#include "engine/services/CrashReports.h"
#include "engine/services/RemoteConfig.h"
#include "engine/services/Services.h"
#include "engine/services/SignIn.h"
#include "framework/core/Log.h"
#include "player/PlayerDataComponent.h"
#include "services/account/PlayerLoginModel.h"

namespace {
// What the server is told the game would do without it.
const Json::Object& RemoteDefaults() {
    // Built on the first call and kept until the program ends, so the returned reference stays
    // valid.
    static const Json::Object defaults = {
        {"Show_Banner_Start_Level", 10},
        {"Has_Ads_Boost_Min_Level", 2000},
        {"Has_Ads_Step_Min_Level", 0},
        {"If_Use_AdmobSDK", true},
        {"Popup_AdsForCoin", false},
        {"Ads_Id", ""},
        {"Admob_Interstitial_AdsIds", ""},
        {"Admob_Reward_AdsIds", ""},
        {"Use_Max_Load_Fail_Count", 0},
        {"Round_Delay_Load_Ads_Time", 20},
        {"Is_Force_Open_Rate_URL", true},
        {"Use_Level_Type_Index", 0},
        {"Can_Open_Rate_MaxCount_ByVersion", 3},
        {"If_Low_Device_Load_Banner", false},
        {"Enable_GPRP", false},
        {"If_Show_Ads_Canvas", false},
    };
    return defaults;
}
}  // namespace

// ---- Start

void FirebaseComponent::InitFirebaseApp() {
    // Nothing lowers this flag again, so a failed preparation is not repeated by calling
    // InitFirebaseApp once more.
    if (std::exchange(isPreparing, true)) return;
    Services::Get().backend->Prepare(On(this, &FirebaseComponent::OnPrepared));
}

void FirebaseComponent::OnPrepared(const ServiceAnswer& answer) {
    if (!answer.IsDone())
        return Log::Warning("Could not resolve all Firebase dependencies: {0}", answer.error);
    // Has to come before app_open, which RecordMessageByEvent would otherwise drop with a warning.
    isInitFirebaseApp = true;
    RecordMessageByEvent("app_open");
    InitRemoteConfig();
    const std::string& player = PlayerLoginModel::Instance().GetGUIDShort();
    Services::Get().analytics->SetUserId(player);
    Services::Get().crashReports->SetUserId(player);
}

void FirebaseComponent::InitRemoteConfig() {
    if (isInitRemoteConfig) return Log::Warning("RemoteConfig is already init");
    Services::Get().remoteConfig->SetDefaults(RemoteDefaults(), On(this, [this] {
                                                  // From here on the getters ask the remote
                                                  // configuration, although the fetch only starts now.
                                                  // A value read early can therefore differ from one
                                                  // read after the fetch.
                                                  isInitRemoteConfig = true;
                                                  FetchRemoteConfig();
                                              }));
}

void FirebaseComponent::FetchRemoteConfig() {
    Services::Get().remoteConfig->FetchAndActivate(
        On(this, [this] { isFetchRemoteConfig = true; }));
}

// ---- Analytics

void FirebaseComponent::RecordMessageByEvent(const std::string& event,
                                             const Json::Object& parameters) {
    if (isInitFirebaseApp) return Services::Get().analytics->Log(event, parameters);
    Log::Warning("{0} record failed as Firebase has not been initialized.", event);
}

void FirebaseComponent::RecordMessageByEventSelectContent(const std::string& contentType,
                                                          const std::string& itemIds) {
    Json::Object parameters{{"content_type", contentType}};
    // Without item ids the parameter is left out altogether, not sent as an empty text.
    if (!itemIds.empty()) parameters.push_back({"item_id", itemIds});
    RecordMessageByEvent("select_content", parameters);
}

// ---- Values from afar

template <class T, class Read>
T FirebaseComponent::ReadConfig(const char* getter, const std::string& key, T otherwise,
                                Read read) const {
    // The caller's default serves two cases only: the defaults are not set yet, or the read
    // throws. Before that stage GetLong(key, 5) gives 5; afterwards it gives whatever the
    // configuration answers, also for a key that nobody set.
    if (!isInitRemoteConfig) return otherwise;
    try {
        return read(*Services::Get().remoteConfig);
    } catch (const std::exception& error) {
        Log::Warning("Firebase RemoteConfig {0} {1} fail.Exception:{2}", getter, key, error.what());
        return otherwise;
    }
}

bool FirebaseComponent::GetBool(const std::string& key, bool otherwise) const {
    return ReadConfig("GetBool", key, otherwise, [&](auto& config) { return config.GetBool(key); });
}
std::int64_t FirebaseComponent::GetLong(const std::string& key, std::int64_t otherwise) const {
    return ReadConfig("GetLong", key, otherwise,
                      [&](auto& config) { return config.GetWhole(key); });
}
double FirebaseComponent::GetDouble(const std::string& key, double otherwise) const {
    return ReadConfig("GetDouble", key, otherwise,
                      [&](auto& config) { return config.GetNumber(key); });
}
std::string FirebaseComponent::GetString(const std::string& key,
                                         const std::string& otherwise) const {
    return ReadConfig("GetString", key, otherwise,
                      [&](auto& config) { return config.GetText(key); });
}

// ---- Accounts

void FirebaseComponent::Signin(LoginType type, Action<bool> answer) {
    // Here the answer runs before Signin returns, so a caller must have its own state ready before
    // the call.
    if (!Device::NetworkReachable() || !IsCurrentPlatformSupported(type)) return answer(false);
    // Until the player is back from the account sheet, the game counts as still in use.
    GameManager::CurState = "SigninWithGoogle";
    const auto& client = Services::Get().signIn;
    client->ForgetChoice();
    client->ChooseAccount(
        On(this, [=, this](const ServiceAnswer& chosen, const std::string& token) {
            // Cleared before the outcome is looked at, so that a failed or abandoned choice does
            // not leave the state behind.
            GameManager::CurState.clear();
            if (!chosen.IsDone()) {
                // An outcome that is neither done nor Failed gives the caller false as well, but
                // is not logged as an error.
                if (chosen.outcome == Outcome::Failed) {
                    for (const char* part : {"ERROR", "Message", "GetBaseException Message"})
                        Log::Error("GoogleSignIn {0} {1}", part, chosen.error);
                }
                return answer(false);
            }
            Services::Get().signIn->SignIn(
                token, On(this, [=, this](const ServiceAnswer& signedIn, const Account& account) {
                    // Runs before the answer, so the caller's callback already finds the account
                    // bound and the name taken over.
                    if (signedIn.IsDone()) OnSignedIn(type, account);
                    if (signedIn.outcome == Outcome::Failed)
                        Log::Error("Firebase Auth Task Error {0}", signedIn.error);
                    answer(signedIn.IsDone());
                }));
        }));
}

void FirebaseComponent::OnSignedIn(LoginType type, const Account& account) {
    // An account without a name leaves the player's present name as it is; the binding below is
    // made all the same.
    if (!account.name.empty()) GameManager::PlayerData->SetPlayerNameByLogin(account.name);
    PlayerLoginModel::Instance().Bind(account.id, account.name, type);
}

void FirebaseComponent::SignOut() {
    PlayerLoginModel::Instance().Unbind();
    Services::Get().signIn->SignOut();
}
