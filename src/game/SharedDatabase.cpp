#include "game/SharedDatabase.h"

#include "engine/services/Services.h"
#include "engine/services/postgres/PostgresClients.h"
#include "engine/services/postgres/PostgresConnection.h"
#include "framework/util/Settings.h"

void UseSharedDatabaseIfSet(const std::string& dataFolder) {
    constexpr int SecretLength = 43;  // of 6 bits each
    const std::string address = Settings::Get("database");
    if (address.empty()) return;
    const auto connection = std::make_shared<PostgresConnection>(
        address, Settings::GetSecret("account.secret", SecretLength));
    Services& services = Services::Get();
    services.documents = Postgres::MakeDocuments(connection);
    services.realtime = Postgres::MakeRealtime(connection);
    services.signIn =
        Postgres::MakeSignIn(connection, dataFolder.empty() ? "" : dataFolder + "/account.sqlite");
}
