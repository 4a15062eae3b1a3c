// The document store, the realtime store and the sign-in on a shared server. They work on the
// network threads; what the server refuses, or does not answer in time, is a failed answer.
#pragma once

#include <memory>
#include <string>

class DocumentStore;
class PostgresConnection;
class RealtimeStore;
class SignInClient;

namespace Postgres {
using Connection = std::shared_ptr<PostgresConnection>;

std::shared_ptr<DocumentStore> MakeDocuments(Connection connection);
// Knows the paths of the team rank only; server/setup.sql says who may change which.
std::shared_ptr<RealtimeStore> MakeRealtime(Connection connection);
// `accountFile` remembers who is signed in, so that a start needs no server; "": in memory.
std::shared_ptr<SignInClient> MakeSignIn(Connection connection, const std::string& accountFile);
}  // namespace Postgres
