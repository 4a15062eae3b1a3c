// The built-in clients of the outside services.
#pragma once

#include <memory>
#include <string>

#include "engine/services/Services.h"

class LocalDatabase;

namespace Local {
using Database = std::shared_ptr<LocalDatabase>;

std::shared_ptr<BackendClient> MakeBackend();
// Each writes lines to a file; "" writes none.
std::shared_ptr<AnalyticsClient> MakeAnalytics(const std::string& file);
std::shared_ptr<AttributionClient> MakeAttribution(const std::string& file, Database database);
// Also notes the signals that end a program.
std::shared_ptr<CrashReportClient> MakeCrashReports(const std::string& file);

// `file` plays the server: a JSON object of keys and values.
std::shared_ptr<RemoteConfigClient> MakeRemoteConfig(const std::string& file, Database database);
std::shared_ptr<DocumentStore> MakeDocuments(Database database);
// `file` holds the tree that a new database begins with.
std::shared_ptr<RealtimeStore> MakeRealtime(const std::string& file, Database database);

// These ask the player on a small sheet.
std::shared_ptr<SignInClient> MakeSignIn(Database device, Database cloud);
std::shared_ptr<AdClient> MakeAds();
std::shared_ptr<ReviewClient> MakeReviews();

std::shared_ptr<ConsentClient> MakeConsent();
std::shared_ptr<GamesClient> MakeGames(const std::string& catalogue, Database database);
std::shared_ptr<NotificationClient> MakeNotifications();
std::shared_ptr<HapticClient> MakeHaptics();
std::shared_ptr<JavaRuntime> MakeJava();
}  // namespace Local
