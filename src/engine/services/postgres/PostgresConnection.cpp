/*
 * Sends one named operation at a time to the server and returns its result, or throws with a
 * reason. Call checks the address, adds the secret, waits for its turn and then takes the answer
 * apart. When the server does not answer, the moment is noted, and questions asked before it fail
 * without being sent.
 */
#include "engine/services/postgres/PostgresConnection.h"

#include <stdexcept>

#include "engine/frame/Answers.h"

namespace {
// The secret goes over the line, so it must be enciphered; on this machine nobody listens.
bool IsSafe(const std::string& address) {
    for (const char* start : {"https://", "http://localhost:", "http://127.0.0.1:"})
        if (address.starts_with(start)) return true;
    return false;
}

[[noreturn]] void Fail(const std::string& why) {
    throw std::runtime_error("database: " + why);
}

// Gives null if any step is missing, or if the list is empty; of several errors the first one
// speaks for all.
const std::string* FirstError(const Json& answer) {
    const Json* errors = answer.Find("errors");
    const Json::List* list = errors ? errors->AsList() : nullptr;
    const Json* message = list && !list->empty() ? list->front().Find("message") : nullptr;
    return message ? message->AsText() : nullptr;
}
}  // namespace

PostgresConnection::PostgresConnection(std::string address, std::string secret,
                                       int timeLimitSeconds)
    : address(std::move(address)), secret(std::move(secret)), timeLimitSeconds(timeLimitSeconds) {}

Json PostgresConnection::Call(const char* operation, Json::Object arguments,
                              Clock::time_point asked) {
    // It is not quoted: it may be one of the old kind, with a password in it.
    if (!IsSafe(address)) Fail("the setting \"database\" is no https address");
    // Added after the address was checked, so a refused address never gets a question with the
    // secret in it.
    arguments.emplace_back("secret", secret);
    const Json question =
        Json::Object{{"documentId", operation}, {"variables", std::move(arguments)}};

    // Guards both the session and `gaveUp`. Held during the whole request, it makes the others
    // wait here.
    const std::lock_guard hold(lock);
    // Checked after the wait: if five questions wait and the first runs out of time, the other
    // four fail at once instead of each waiting out the limit. One asked later tries the server
    // again.
    if (asked < gaveUp) Fail("the server does not answer");
    if (Answers::IsStopping()) Fail("the game is ending");
    const HttpAnswer answer = session.Post(address, question.Write(), timeLimitSeconds);
    if (answer.status == 0) GiveUp("the server does not answer: " + answer.error);
    // Its reverse proxy answers for a gateway that does not.
    if (answer.status >= 502 && answer.status <= 504) GiveUp("the server does not answer");

    Json result;
    try {
        result = Json::Parse(answer.body);
    } catch (const JsonError&) {
        // The status is named only when the body is no JSON; otherwise the body's own error says
        // more.
        Fail("the server answers with status " + std::to_string(answer.status));
    }
    // Errors come before data, so an answer with both counts as failed.
    if (const std::string* error = FirstError(result)) Fail(*error);
    const Json* data = result.Find("data");
    const Json* call = data ? data->Find("call") : nullptr;
    if (!call) Fail("this is no answer of the gateway");
    const Json* value = call->Find("result");
    // An operation without a result gives null, which the callers read as "nothing there".
    return value ? *value : Json();
}

// Called with the lock held. The time is noted before Fail throws, or the waiting questions would
// not learn of it.
void PostgresConnection::GiveUp(const std::string& why) {
    gaveUp = Clock::now();
    Fail(why);
}
