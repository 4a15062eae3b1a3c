// The outside services of a run. Each is one small interface with a built-in client that works on
// this machine; a phone build brings others, and tests put scripted ones in their place:
//
//   Services::Get().analytics->Log("Coin_Get", {{"Source", "Guide"}, {"Num", 50}});
#pragma once

#include <memory>
#include <string>

class AdClient;
class AnalyticsClient;
class AttributionClient;
class BackendClient;
class ConsentClient;
class CrashReportClient;
class DocumentStore;
class GamesClient;
class HapticClient;
class JavaRuntime;
class NotificationClient;
class RealtimeStore;
class RemoteConfigClient;
class ReviewClient;
class SignInClient;

struct Services {
    std::shared_ptr<BackendClient> backend;
    std::shared_ptr<AnalyticsClient> analytics;
    std::shared_ptr<RemoteConfigClient> remoteConfig;
    std::shared_ptr<CrashReportClient> crashReports;
    std::shared_ptr<SignInClient> signIn;
    std::shared_ptr<DocumentStore> documents;
    std::shared_ptr<RealtimeStore> realtime;
    std::shared_ptr<AttributionClient> attribution;
    std::shared_ptr<AdClient> ads;        // rewarded ads of the mediation service
    std::shared_ptr<AdClient> nativeAds;  // the app's own kind, for devices with little memory
    std::shared_ptr<ConsentClient> consent;
    std::shared_ptr<NotificationClient> notifications;
    std::shared_ptr<HapticClient> haptics;
    std::shared_ptr<GamesClient> games;
    std::shared_ptr<ReviewClient> reviews;
    std::shared_ptr<JavaRuntime> java;

    static Services& Get();
    // For the engine: the built-in clients. They keep what they are given in the data folder ("":
    // in memory) and find in ASSETS/service/ what a server would hold. The account and its
    // documents lie in the cloud folder, where the games of several data folders meet ("": in the
    // data folder).
    static void Open(const std::string& dataFolder, const std::string& cloudFolder,
                     const std::string& assetFolder);
    static void Close();
};
