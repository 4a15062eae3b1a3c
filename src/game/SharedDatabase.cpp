/*
 * Moves the documents, the realtime data and the sign-in to one shared Postgres connection when
 * the settings name a `database`. With no address it returns before anything is touched, so the
 * services stay as they were. The password and AES steps come before the services are replaced.
 */
#include "game/SharedDatabase.h"

#include "engine/services/Services.h"
#include "engine/services/postgres/PostgresClients.h"
#include "engine/services/postgres/PostgresConnection.h"
#include "framework/util/AES.h"
#include "framework/util/Settings.h"
#include "tables/GameConfig.h"

void UseSharedDatabaseIfSet(const std::string& dataFolder) {
    // 43 characters of 6 bits make 258 bits; 42 would give only 252.
    constexpr int SecretLength = 43;  // of 6 bits each
    const std::string address = Settings::Get("database");
    if (address.empty()) return;
    const auto connection = std::make_shared<PostgresConnection>(
        address, Settings::GetSecret("account.secret", SecretLength));
    // Whoever copies the settings to another device gets all that opens the saves there.
    GameConfig::EncryptPW();
    AES::DrawOwnValues();
    Services& services = Services::Get();
    services.documents = Postgres::MakeDocuments(connection);
    services.realtime = Postgres::MakeRealtime(connection);
    services.signIn =
        Postgres::MakeSignIn(connection, dataFolder.empty() ? "" : dataFolder + "/account.sqlite");
}
