// Analytics and attribution as lines of a file.
#include "engine/base/EngineLog.h"
#include "engine/services/Analytics.h"
#include "engine/services/Attribution.h"
#include "engine/services/Backend.h"
#include "engine/services/local/AskWorker.h"
#include "engine/services/local/LineFile.h"
#include "engine/services/local/Local.h"
#include "engine/services/local/LocalDatabase.h"

namespace {
// There is nothing to prepare here, so the answer is a plain success.
class Backend : public BackendClient {
public:
    void Prepare(Action<ServiceAnswer> answer) override {
        Answers::Later(Always([=] { answer(ServiceAnswer()); }));
    }
};

class Analytics : public AnalyticsClient {
public:
    explicit Analytics(const std::string& file) : lines(file) {}
    // An event without parameters is written as its bare name, with no empty object behind it.
    void Log(const std::string& event, const Json::Object& parameters) override {
        lines.Write(event + (parameters.empty() ? "" : " " + Json(parameters).Write()));
    }
    void SetUserId(const std::string& id) override { lines.Write("user " + id); }
    void SetConsent(ConsentKind kind, bool granted) override {
        // The number of the kind is the index, so the order must be that of ConsentKind, and a new
        // kind needs its name here.
        static const char* const names[] = {"analytics storage", "ad storage", "ad user data",
                                            "ad personalization"};
        lines.Write(std::string(granted ? "granted " : "denied ") + names[static_cast<int>(kind)]);
    }

private:
    LineFile lines;
};

class Attribution : public AttributionClient {
public:
    Attribution(const std::string& file, Local::Database database)
        : lines(file), database(std::move(database)) {}

    // Takes effect at the next Start; "" stands for an install that no ad brought.
    void PretendAdSet(const std::string& name) override { adSet = name; }
    void SetDebugMode(bool on) override {
        isDebugging = on;
        EngineLog::Info("attribution: debug mode {0}", on ? "on" : "off");
    }
    void Start(const std::string&, const std::string& appId,
               Action<std::string> conversionData) override {
        Write("attribution starts for " + appId);
        // Has to be read before the next line writes it, or no start would count as the first.
        // Only the presence of the entry matters, not its text.
        const bool first = !database->Read("attribution/installed");
        database->Write("attribution/installed", "yes");
        // Without an ad set this says "Organic" and has no "af_adset"; with the ad set "x" it says
        // "Non-organic" and names "x".
        Json::Object origin{{"af_status", adSet.empty() ? "Organic" : "Non-organic"},
                            {"is_first_launch", first}};
        if (!adSet.empty()) origin.push_back({"af_adset", adSet});
        // Handed over as JSON text, the form that Parse below takes apart again.
        const std::string data = Json(origin).Write();
        Answers::Later(Always([=] { conversionData(data); }));
    }
    void Log(const std::string& event, const Values& values) override {
        Write("attribution " + event + " " + Text(values));
    }
    void LogAdRevenue(const std::string& network, int mediation, const std::string& currency,
                      double revenue, const Values& values) override {
        Write("ad revenue " + Json(revenue).Write() + " " + currency + " " + network + " " +
              std::to_string(mediation) + " " + Text(values));
    }
    // Flattens the members to texts: a text stays without quotes, while other values are written
    // as JSON, so a flag true becomes "true". Data that is JSON but no object gives an empty
    // result.
    Values Parse(const std::string& conversionData) const override {
        Values values;
        try {
            const Json data = Json::Parse(conversionData);
            if (auto* members = data.AsObject())
                for (auto& [name, value] : *members)
                    values[name] = value.AsText() ? *value.AsText() : value.Write();
        } catch (const JsonError&) {
            // Unreadable data is as good as none.
        }
        return values;
    }

private:
    // Lines of attribution and ad revenue pass through here, so that debug mode shows them in the
    // engine's log as well as in the file.
    void Write(const std::string& line) {
        lines.Write(line);
        // The line goes in as an argument and not as the pattern, since the JSON in it has braces
        // of its own.
        if (isDebugging) EngineLog::Info("{0}", line);
    }
    // Puts the values into one JSON object, which keeps the entry on a single line; without values
    // it is an empty object.
    static std::string Text(const Values& values) {
        Json::Object members;
        for (auto& [name, value] : values) members.emplace_back(name, value);
        return Json(members).Write();
    }
    LineFile lines;
    // Remembers across runs that the game has been started before.
    Local::Database database;
    std::string adSet;
    bool isDebugging = false;
};
}  // namespace

std::shared_ptr<BackendClient> Local::MakeBackend() {
    return std::make_shared<Backend>();
}
std::shared_ptr<AnalyticsClient> Local::MakeAnalytics(const std::string& file) {
    return std::make_shared<Analytics>(file);
}
std::shared_ptr<AttributionClient> Local::MakeAttribution(const std::string& file,
                                                          Database database) {
    return std::make_shared<Attribution>(file, std::move(database));
}
