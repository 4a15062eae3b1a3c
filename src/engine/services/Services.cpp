/*
 * Fills one program-wide set of service clients with the local implementations. Open makes two
 * databases, one for the game's data and one for the cloud, and hands them to the clients that
 * keep something, along with log files in the data folder and descriptions from the asset folder.
 * Close takes it all back.
 */
#include "engine/services/Services.h"

#include <filesystem>

#include "engine/services/Http.h"
#include "engine/services/local/Local.h"
#include "engine/services/local/LocalDatabase.h"

Services& Services::Get() {
    static Services services;
    return services;
}

void Services::Open(const std::string& dataFolder, const std::string& cloudFolder,
                    const std::string& assetFolder) {
    const auto inData = [&](const char* name) {
        // With no data folder the path stays empty; otherwise "/name" would point to the root of
        // the disk.
        return dataFolder.empty() ? "" : dataFolder + "/" + name;
    };
    const auto onServer = [&](const char* name) { return assetFolder + "/service/" + name; };
    const auto database = std::make_shared<LocalDatabase>(inData("services.sqlite"));
    std::error_code ignored;  // the database says what it cannot do
    if (!cloudFolder.empty()) std::filesystem::create_directories(cloudFolder, ignored);
    // Without a cloud folder the cloud's file lies in the data folder, still apart from the other
    // database.
    const auto cloud = std::make_shared<LocalDatabase>(
        cloudFolder.empty() ? inData("cloud.sqlite") : cloudFolder + "/cloud.sqlite",
        LocalDatabase::WithoutFile::FailEveryCall);
    Services& all = Get();
    all.backend = Local::MakeBackend();
    all.analytics = Local::MakeAnalytics(inData("analytics.log"));
    all.attribution = Local::MakeAttribution(inData("analytics.log"), database);
    all.crashReports = Local::MakeCrashReports(inData("crashes.log"));
    all.remoteConfig = Local::MakeRemoteConfig(onServer("remote-config.json"), database);
    all.documents = Local::MakeDocuments(cloud);
    all.realtime = Local::MakeRealtime(onServer("realtime.json"), database);
    all.signIn = Local::MakeSignIn(database, cloud);
    all.ads = Local::MakeAds();
    all.nativeAds = Local::MakeAds();
    all.consent = Local::MakeConsent();
    all.notifications = Local::MakeNotifications();
    all.haptics = Local::MakeHaptics();
    all.games = Local::MakeGames(onServer("achievements.json"), database);
    all.reviews = Local::MakeReviews();
    all.java = Local::MakeJava();
}

void Services::Close() {
    // The next request makes the built-in client again.
    Http::SetClient(nullptr);
    // Assigning a fresh set drops whatever Open put there.
    Get() = {};
}
