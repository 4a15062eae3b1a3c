/*
 * Looks settings up in two sets of values: the active ones first, then the defaults. The active
 * set begins with what an earlier run kept in the database, if anything. FetchAndActivate reads
 * the file on a worker, which stores the values, and the answer then puts them in place of the
 * active set. The getters share Find and differ in which kinds of value they accept.
 */
#include <fstream>
#include <sstream>

#include "engine/base/Guard.h"
#include "engine/services/RemoteConfig.h"
#include "engine/services/local/AskWorker.h"
#include "engine/services/local/Local.h"
#include "engine/services/local/LocalDatabase.h"

namespace {
constexpr const char* Key = "remote configuration";

class RemoteConfig : public RemoteConfigClient {
public:
    RemoteConfig(std::string file, Local::Database database)
        : file(std::move(file)), database(std::move(database)) {
        Safely("remote configuration of an earlier run", [this] {
            // `this->` because the parameter of the same name has been moved from.
            if (const auto text = this->database->Read(Key)) active = Json::Parse(*text);
        });
    }
    void SetDefaults(Json::Object values, Action<ServiceAnswer> answer) override {
        defaults = std::move(values);
        Answers::Later(Always([=] { answer(ServiceAnswer()); }));
    }
    void FetchAndActivate(Action<ServiceAnswer> answer) override {
        // Uses this object and so is bound to `life`; the worker itself gets only copies. After a
        // failure the active values stay.
        const auto fetched = On(&life, [=, this](const ServiceAnswer& result, const Json& values) {
            if (result.IsDone()) active = values;
            answer(result);
        });
        AskWorker<Json>([server = file, kept = database] { return Fetch(server, *kept); }, fetched);
    }

    // Accepts whole numbers too: 0 is false, others are true. A key in neither set gives false.
    bool GetBool(const std::string& key) const override {
        const Json* value = Find(key);
        if (!value) return false;
        if (value->AsFlag()) return *value->AsFlag();
        if (value->AsWhole()) return *value->AsWhole() != 0;
        Wrong(key);
    }
    std::int64_t GetWhole(const std::string& key) const override {
        const Json* value = Find(key);
        if (!value) return 0;
        if (value->AsWhole()) return *value->AsWhole();
        Wrong(key);
    }
    double GetNumber(const std::string& key) const override {
        const Json* value = Find(key);
        if (!value) return 0;
        if (value->AsNumber()) return *value->AsNumber();
        Wrong(key);
    }
    // Accepts each kind: what is no text comes back as JSON, the number 5 as "5".
    std::string GetText(const std::string& key) const override {
        const Json* value = Find(key);
        if (!value) return "";
        return value->AsText() ? *value->AsText() : value->Write();
    }

private:
    static Json Fetch(const std::string& server, LocalDatabase& kept) {
        std::ifstream in(server);
        std::ostringstream text;
        if (in) text << in.rdbuf();
        // A missing or empty file counts as a configuration without values, so the defaults apply.
        const Json values = text.str().empty() ? Json(Json::Object()) : Json::Parse(text.str());
        // Checked before the write, so that a wrong file leaves the kept values alone.
        if (!values.AsObject()) throw std::runtime_error("no configuration in " + server);
        kept.Write(Key, values.Write());
        return values;
    }
    // With {"a": 1} active and {"a": 0, "b": 2} as defaults, "a" gives 1 and "b" gives 2. The
    // pointer leads into these sets and holds only until they change.
    const Json* Find(const std::string& key) const {
        const Json* value = active.Find(key);
        return value ? value : defaults.Find(key);
    }
    [[noreturn]] static void Wrong(const std::string& key) {
        throw std::runtime_error("the remote configuration has another kind of value for " + key);
    }

    std::string file;
    Local::Database database;
    Json active, defaults;
    Living life;
};
}  // namespace

std::shared_ptr<RemoteConfigClient> Local::MakeRemoteConfig(const std::string& file,
                                                            Database database) {
    return std::make_shared<RemoteConfig>(file, std::move(database));
}
