/*
 * Takes the place of the game's online and device services, so that a test decides how calls end
 * and reads afterwards what was sent. Most calls with an answer go to the ServiceScript as a name,
 * the work and a callback for failure; the work makes up an answer or passes the call to the
 * built-in client. Made-up answers go through Answers::Later, not straight back within the call.
 * The constructor of ScriptedServices installs the clients and shares its records with them; the
 * script has to outlive them, as they keep a reference to it.
 */
#include "tests/harness/ScriptedServices.h"

#include "engine/frame/Answers.h"
#include "engine/services/Analytics.h"
#include "engine/services/Attribution.h"
#include "engine/services/Backend.h"
#include "engine/services/CrashReports.h"
#include "engine/services/Http.h"
#include "engine/services/Platform.h"
#include "engine/services/RemoteConfig.h"
#include "engine/services/Services.h"
#include "engine/services/SignIn.h"
#include "engine/services/Stores.h"
#include "engine/services/local/Local.h"
#include "engine/services/local/LocalDatabase.h"

namespace {
void SayDone(const Action<ServiceAnswer>& answer) {
    Answers::Later(Always([=] { answer({}); }));
}

class Backend : public BackendClient {
public:
    explicit Backend(ServiceScript& script) : script(script) {}
    void Prepare(Action<ServiceAnswer> answer) override {
        script.Run(
            "backend.Prepare", [=] { SayDone(answer); }, answer);
    }

private:
    ServiceScript& script;
};

// Writes into the list that ScriptedServices reads, so events appear there in the order logged.
// User id and consent are dropped.
class Analytics : public AnalyticsClient {
public:
    explicit Analytics(std::shared_ptr<std::vector<ScriptedServices::Event>> events)
        : events(std::move(events)) {}
    void Log(const std::string& event, const Json::Object& parameters) override {
        events->push_back({event, parameters});
    }
    void SetUserId(const std::string&) override {}
    void SetConsent(ConsentKind, bool) override {}

private:
    std::shared_ptr<std::vector<ScriptedServices::Event>> events;
};

class CrashReports : public CrashReportClient {
public:
    explicit CrashReports(std::shared_ptr<std::vector<std::string>> reports)
        : reports(std::move(reports)) {}
    void SetKey(const std::string&, const std::string&) override {}
    void Log(const std::string&) override {}
    void SetUserId(const std::string&) override {}
    void Report(const std::string& error) override { reports->push_back(error); }

private:
    std::shared_ptr<std::vector<std::string>> reports;
};

// The built-in clients do the work of these; the script says when, and whether.
class RemoteConfig : public RemoteConfigClient {
public:
    RemoteConfig(ServiceScript& script, std::shared_ptr<RemoteConfigClient> real)
        : script(script), real(std::move(real)) {}
    void SetDefaults(Json::Object defaults, Action<ServiceAnswer> answer) override {
        // Copies of the arguments and of the shared pointer go into the work, so it can run after
        // this call has returned.
        script.Run(
            "remoteConfig.SetDefaults", [=, to = real] { to->SetDefaults(defaults, answer); },
            answer);
    }
    void FetchAndActivate(Action<ServiceAnswer> answer) override {
        script.Run(
            "remoteConfig.Fetch", [=, to = real] { to->FetchAndActivate(answer); }, answer);
    }
    // Reads skip the script and see what the built-in client holds at that moment, even while a
    // fetch is still held back.
    bool GetBool(const std::string& key) const override { return real->GetBool(key); }
    std::int64_t GetWhole(const std::string& key) const override { return real->GetWhole(key); }
    double GetNumber(const std::string& key) const override { return real->GetNumber(key); }
    std::string GetText(const std::string& key) const override { return real->GetText(key); }

private:
    ServiceScript& script;
    std::shared_ptr<RemoteConfigClient> real;
};

// Holds the one account in memory. The work of SignIn uses this object, so the client has to live
// until the answer has been given.
class SignIns : public SignInClient {
public:
    explicit SignIns(ServiceScript& script) : script(script) {}
    // Choosing hands out a token but signs nobody in; SignIn then ignores which token it gets.
    void ChooseAccount(Action<ServiceAnswer, std::string> answer) override {
        script.Run(
            "signIn.ChooseAccount", [=] { Answers::Later(Always([=] { answer({}, "token"); })); },
            [=](const ServiceAnswer& failure) { answer(failure, ""); });
    }
    void ForgetChoice() override {}
    void SignIn(const std::string&, Action<ServiceAnswer, Account> answer) override {
        script.Run(
            "signIn.SignIn",
            [=, this] {
                Answers::Later(Always([=, this] {
                    // The account is set first, so that whoever listens to onChange, and the
                    // answer after it, both find GetCurrent filled.
                    current = Account{"player", "Murmel"};
                    onChange();
                    answer({}, *current);
                }));
            },
            [=](const ServiceAnswer& failure) { answer(failure, {}); });
    }
    std::optional<Account> GetCurrent() const override { return current; }
    void SignOut() override {
        // Takes effect at once without the script, and tells of a change even if nobody was signed
        // in.
        current.reset();
        onChange();
    }

private:
    ServiceScript& script;
    std::optional<Account> current;
};

// Puts the script in front of the built-in store. The using line keeps other Write overloads of
// the base callable, which the override would hide by name.
class Documents : public DocumentStore {
public:
    Documents(ServiceScript& script, std::shared_ptr<DocumentStore> real)
        : script(script), real(std::move(real)) {}
    using DocumentStore::Write;
    void Write(const std::string& path, Json::Object fields, Action<ServiceAnswer> answer,
               const std::optional<Condition>& condition) override {
        script.Run(
            "documents.Write", [=, to = real] { to->Write(path, fields, answer, condition); },
            answer);
    }
    void Delete(const std::string& path, Action<ServiceAnswer> answer) override {
        script.Run(
            "documents.Delete", [=, to = real] { to->Delete(path, answer); }, answer);
    }
    void Read(const std::string& path,
              Action<ServiceAnswer, std::optional<Json::Object>> answer) override {
        script.Run(
            "documents.Read", [=, to = real] { to->Read(path, answer); },
            [=](const ServiceAnswer& failure) { answer(failure, std::nullopt); });
    }

private:
    ServiceScript& script;
    std::shared_ptr<DocumentStore> real;
};

class Realtime : public RealtimeStore {
public:
    Realtime(ServiceScript& script, std::shared_ptr<RealtimeStore> real)
        : script(script), real(std::move(real)) {}
    void Read(const std::string& path, Action<ServiceAnswer, Json> answer) override {
        script.Run(
            "realtime.Read", [=, to = real] { to->Read(path, answer); },
            [=](const ServiceAnswer& failure) { answer(failure, {}); });
    }
    void Write(const std::string& path, Json value, Action<ServiceAnswer> answer) override {
        script.Run(
            "realtime.Write", [=, to = real] { to->Write(path, value, answer); }, answer);
    }
    // As a client does that knows no value yet: the function runs with nothing, then in earnest.
    void Transact(const std::string& path, Change change, Action<ServiceAnswer> answer) override {
        // The first result is thrown away, so a change must bear an empty value and leave no trace
        // outside its result: one that adds 1 to a captured counter adds 2 each time this runs.
        const auto twice = [=](const Json& current) {
            change({});
            return change(current);
        };
        script.Run(
            "realtime.Transact", [=, to = real] { to->Transact(path, twice, answer); }, answer);
    }

private:
    ServiceScript& script;
    std::shared_ptr<RealtimeStore> real;
};

class Consent : public ConsentClient {
public:
    explicit Consent(ServiceScript& script) : script(script) {}
    void Update(Action<ServiceAnswer> answer) override {
        script.Run(
            "consent.Update", [=] { SayDone(answer); }, answer);
    }
    void ShowFormIfRequired(Action<ServiceAnswer> answer) override {
        script.Run(
            "consent.ShowForm", [=] { SayDone(answer); }, answer);
    }
    // Does not depend on Update or the form: the answer is yes even after the script failed both.
    bool MayRequestAds() const override { return true; }
    std::string GetPurposeConsents() const override { return "1"; }

private:
    ServiceScript& script;
};

class Games : public GamesClient {
public:
    Games(ServiceScript& script, std::shared_ptr<GamesClient> real)
        : script(script), real(std::move(real)) {}
    void SignIn(Action<ServiceAnswer> answer) override {
        script.Run(
            "games.SignIn", [=, to = real] { to->SignIn(answer); }, answer);
    }
    // This answer has no room for an error, so a scripted failure becomes an empty optional and
    // its text is lost.
    void ListAchievements(Action<std::optional<Achievements>> answer) override {
        script.Run(
            "games.ListAchievements", [=, to = real] { to->ListAchievements(answer); },
            [=](const ServiceAnswer&) { answer(std::nullopt); });
    }
    void Complete(const std::string& achievement, Action<ServiceAnswer> answer) override {
        script.Run(
            "games.Complete", [=, to = real] { to->Complete(achievement, answer); }, answer);
    }

private:
    ServiceScript& script;
    std::shared_ptr<GamesClient> real;
};

class Reviews : public ReviewClient {
public:
    explicit Reviews(ServiceScript& script) : script(script) {}
    void Request(Action<ServiceAnswer> answer) override {
        script.Run(
            "reviews.Request", [=] { SayDone(answer); }, answer);
    }
    void Show(Action<ServiceAnswer> answer) override {
        script.Run(
            "reviews.Show", [=] { SayDone(answer); }, answer);
    }

private:
    ServiceScript& script;
};

class Web : public HttpClient {
public:
    Web(ServiceScript& script, std::shared_ptr<std::map<std::string, std::string>> pages)
        : script(script), pages(std::move(pages)) {}
    void Get(const std::string& url, double, Action<HttpAnswer> answer) override {
        // Looked up at the call, not when the script lets it through: a page added in between does
        // not count.
        const auto page = pages->find(url);
        // An unknown address is an answer with status 0, not a failure of the script; both reach
        // the caller in the same form.
        const HttpAnswer result = page == pages->end() ? HttpAnswer{0, "", "tests have no network"}
                                                       : HttpAnswer{200, page->second, ""};
        script.Run(
            "web.Get", [=] { Answers::Later(Always([=] { answer(result); })); },
            [=](const ServiceAnswer& failure) {
                answer({0, "", failure.error});
            });
    }

private:
    ServiceScript& script;
    std::shared_ptr<std::map<std::string, std::string>> pages;
};
}  // namespace

void ScriptedAds::Start(std::vector<std::string>, Action<ServiceAnswer> answer) {
    script.Run(
        name + ".Start",
        [=, this] {
            // Set before the answer goes out, so IsStarted and GetCountry already agree with it. A
            // scripted failure leaves both as they were.
            started = true;
            SayDone(answer);
        },
        answer);
}

void ScriptedAds::Load(const std::string& unit) {
    script.Run(
        name + ".Load",
        [=, this] {
            Answers::Later(On(this, [=, this] {
                // Entered before the event, so a listener that asks IsReady gets true.
                loaded.insert(unit);
                Tell(AdEvent::Kind::Loaded, unit);
            }));
        },
        [=, this](const ServiceAnswer& failure) {
            Tell(AdEvent::Kind::LoadFailed, unit, failure.error);
        });
}

void ScriptedAds::Show(const std::string& unit) {
    // Showing uses the ad up, so the unit needs another Load to be ready again. IsShowing then
    // holds until one of the three endings below clears the unit.
    loaded.erase(unit);
    shown = unit;
    Tell(AdEvent::Kind::Opened, unit);
}

void ScriptedAds::Finish() {
    // The unit stays in place for both events and is cleared by CloseEarly, so the game hears
    // paid, rewarded, hidden, in this order.
    Tell(AdEvent::Kind::Paid, shown);
    Tell(AdEvent::Kind::Rewarded, shown);
    CloseEarly();
}
void ScriptedAds::CloseEarly() {
    // The unit is taken out before the event is told. If it were cleared afterwards, a listener
    // that shows the next ad at once would have it wiped.
    Tell(AdEvent::Kind::Hidden, std::exchange(shown, ""));
}
void ScriptedAds::FailToShow() {
    Tell(AdEvent::Kind::DisplayFailed, std::exchange(shown, ""), "the test wants it");
}

void ScriptedAds::Tell(AdEvent::Kind kind, const std::string& unit, const std::string& error) {
    // The same made-up values go with events of every kind. Revenue is read here, so a test can
    // change it up to this point.
    AdEvent event;
    event.kind = kind;
    event.unit = unit;
    event.revenue = revenue;
    event.reward = 1;
    event.network = event.creative = "test";
    event.precision = "exact";
    event.error = error;
    onEvent(event);
}

void ScriptedNotifications::AskPermission(Action<> answer) {
    // Granted at the call, before the answer comes, whatever the test had set.
    permission = Permission::Allowed;
    Answers::Later(std::move(answer));
}

int ScriptedNotifications::Schedule(const Notification& notification) {
    // Ids start at 1 and are not used again after a cancel, so an old id cannot hit a newer
    // notification.
    scheduled[++lastId] = notification;
    return lastId;
}

void ScriptedHaptics::Play(HapticPreset preset) {
    // Thrown before the preset is noted, so a broken call leaves no entry in played. PlayConstant
    // comes through here too, as None.
    if (broken) throw std::runtime_error("the test wants broken haptics");
    played.push_back(preset);
}

// The lists made here are shared with the clients, so those can still write to them after this
// object is gone.
ScriptedServices::ScriptedServices(ServiceScript& script)
    : ads(std::make_shared<ScriptedAds>(script, "ads")),
      nativeAds(std::make_shared<ScriptedAds>(script, "nativeAds")),
      notifications(std::make_shared<ScriptedNotifications>()),
      haptics(std::make_shared<ScriptedHaptics>()),
      events(std::make_shared<std::vector<Event>>()),
      reports(std::make_shared<std::vector<std::string>>()),
      web(std::make_shared<std::map<std::string, std::string>>()) {
    Services& all = Services::Get();
    all.backend = std::make_shared<Backend>(script);
    all.analytics = std::make_shared<Analytics>(events);
    all.crashReports = std::make_shared<CrashReports>(reports);
    // The right side is evaluated first, so the wrapper holds the client that it replaces. A
    // second ScriptedServices on the same Services would therefore wrap the first one's wrappers.
    all.remoteConfig = std::make_shared<RemoteConfig>(script, all.remoteConfig);
    all.signIn = std::make_shared<SignIns>(script);
    all.documents = std::make_shared<Documents>(script, all.documents);
    all.realtime = std::make_shared<Realtime>(script, all.realtime);
    all.ads = ads;
    all.nativeAds = nativeAds;
    all.consent = std::make_shared<Consent>(script);
    all.notifications = notifications;
    all.haptics = haptics;
    all.games = std::make_shared<Games>(script, all.games);
    all.reviews = std::make_shared<Reviews>(script);
    Http::SetClient(std::make_shared<Web>(script, web));
}

// Compares whole names; an event that was not logged counts 0.
int ScriptedServices::CountOf(const std::string& event) const {
    return static_cast<int>(std::count_if(events->begin(), events->end(),
                                          [&](const Event& each) { return each.name == event; }));
}
