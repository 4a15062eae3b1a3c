// What a desktop machine offers of a phone's own services.
#include <spawn.h>
#include <sys/wait.h>

#include <algorithm>
#include <fstream>

#include "engine/data/Json.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"
#include "engine/services/Ads.h"
#include "engine/services/Haptics.h"
#include "engine/services/JavaRuntime.h"
#include "engine/services/Notifications.h"
#include "engine/services/Platform.h"
#include "engine/services/local/AskWorker.h"
#include "engine/services/local/Local.h"
#include "engine/services/local/LocalDatabase.h"

// POSIX leaves this declaration to the program; it hands our environment on to notify-send.
extern char** environ;

namespace {
// The built-in ads know nothing of the player, so nobody has to be asked.
class Consent : public ConsentClient {
public:
    // A ServiceAnswer made from {} counts as done. It goes through Answers::Later and is not given
    // inside this call.
    void Update(Action<ServiceAnswer> answer) override {
        Answers::Later(Always([=] { answer({}); }));
    }
    void ShowFormIfRequired(Action<ServiceAnswer> answer) override { Update(answer); }
    bool MayRequestAds() const override { return true; }
    std::string GetPurposeConsents() const override { return ""; }
};

// Keeps one database entry, a JSON object of achievement names and flags. The catalogue only adds
// names to the list when it is read; they are not stored by that.
class Games : public GamesClient {
public:
    Games(std::string catalogue, Local::Database database)
        : catalogue(std::move(catalogue)), database(std::move(database)) {}
    void SignIn(Action<ServiceAnswer> answer) override {
        Answers::Later(Always([=] { answer({}); }));
    }
    void ListAchievements(Action<std::optional<Achievements>> answer) override {
        // The worker gets copies of the file name and the shared pointer and calls static helpers,
        // so it does not touch this object.
        AskWorker<Achievements>(
            [file = catalogue, kept = database] { return WithLocked(Read(kept->Read(Key)), file); },
            Always([=](const ServiceAnswer& result, const Achievements& list) {
                answer(result.IsDone() ? std::optional(list) : std::nullopt);
            }));
    }
    void Complete(const std::string& achievement, Action<ServiceAnswer> answer) override {
        AskWorker(
            [=, kept = database] {
                // Reading and writing are one step, so that two achievements completed at the same
                // time both stay.
                kept->Change(Key, [&](const std::optional<std::string>& text) {
                    Json::Object all;
                    // Leaves out an older entry of the same name, so each completed one stands
                    // there once: {"a": false, "b": true} with "a" completed becomes {"b": true,
                    // "a": true}.
                    for (auto& [name, complete] : Read(text))
                        if (name != achievement) all.emplace_back(name, complete);
                    all.emplace_back(achievement, true);
                    return Json(all).Write();
                });
                return ServiceAnswer();
            },
            answer);
    }

private:
    static constexpr const char* Key = "achievements";
    // An absent or damaged entry gives an empty list, and a value that is no flag counts as not
    // complete.
    static Achievements Read(const std::optional<std::string>& text) {
        Achievements all;
        const Json kept = LocalDatabase::Parse(text).value_or(Json());
        if (auto* members = kept.AsObject())
            for (auto& [name, complete] : *members)
                all.emplace_back(name, complete.AsFlag().value_or(false));
        return all;
    }
    // Adds those of the catalogue that are not complete yet.
    static Achievements WithLocked(Achievements all, const std::string& catalogue) {
        std::ifstream in(catalogue);
        const std::string text(std::istreambuf_iterator<char>(in), {});
        // A missing or empty catalogue gives no names, and the list stays as it was kept. With "a"
        // kept as complete and a catalogue of "a" and "b", the result is "a" complete and "b" not.
        const Json names = text.empty() ? Json() : Json::Parse(text);
        if (!names.AsObject()) return all;
        for (const auto& [name, description] : *names.AsObject()) {
            if (std::ranges::count(all, name, &Achievements::value_type::first) == 0)
                all.emplace_back(name, false);
        }
        return all;
    }

    std::string catalogue;
    Local::Database database;
};

// Shows reminders through the desktop while the game runs in the background; a desktop keeps none
// for programs that have ended.
class Notifications : public NotificationClient, public Living {
public:
    // The only place from which reminders get shown; Schedule just notes them.
    Notifications() { App::inBackground.Add(On(this, &Notifications::ShowWhatIsDue)); }
    void Start(std::vector<std::string>) override { CancelAll(); }
    Permission GetPermission() const override { return Permission::Allowed; }
    void AskPermission(Action<> answer) override { Answers::Later(std::move(answer)); }
    void OpenSettings() override {}
    // Turns a date of the game's clock into a moment of real time: due in 10 seconds, at real time
    // 500, gives 510. A date already past gives an earlier moment, so it is shown at the next
    // check. Ids begin at 1 and are not used again after Cancel.
    int Schedule(const Notification& notification) override {
        const auto wait = notification.due.Ticks() - Clock::LocalNow().Ticks();
        // Cast before dividing, or parts of a second would be lost.
        const double seconds = static_cast<double>(wait) / DateTime::TicksPerSecond;
        scheduled[++lastId] = {notification, Clock::RealTime() + seconds};
        return lastId;
    }
    void Cancel(int id) override { scheduled.erase(id); }
    void CancelAll() override { scheduled.clear(); }

private:
    void ShowWhatIsDue() {
        // With WNOHANG, waitpid gives 0 while the program still runs. Asking also clears away
        // ended ones, which would otherwise stay in the process table.
        std::erase_if(showing, [](pid_t each) { return waitpid(each, nullptr, WNOHANG) != 0; });
        // Shows and removes in one pass, so that no reminder appears twice.
        std::erase_if(scheduled, [this](auto& each) {
            const bool due = each.second.due <= Clock::RealTime();
            if (due) ShowOnDesktop(each.second.what);
            return due;
        });
    }
    // Does not wait for the program to end, which would freeze the game on a slow desktop.
    void ShowOnDesktop(const Notification& notification) {
        // After "--" nothing is read as an option, even a title that begins with "-".
        std::string words[] = {"notify-send", "--app-name=Murmelvale", "--", notification.title,
                               notification.text};
        // Pointers into `words`, which therefore must live until the call below; the list has to
        // end with a null pointer.
        std::vector<char*> arguments;
        for (auto& word : words) arguments.push_back(word.data());
        arguments.push_back(nullptr);
        pid_t process = 0;
        // Gives 0 on success. Otherwise there is no process to wait for, and none is noted.
        if (posix_spawnp(&process, words[0].c_str(), nullptr, nullptr, arguments.data(), environ) ==
            0)
            showing.push_back(process);
    }
    struct Scheduled {
        Notification what;
        double due;  // the game's date stands still in the background, real time does not
    };
    // By id, as Schedule gave it.
    std::map<int, Scheduled> scheduled;
    // Started programs whose end has not been collected yet.
    std::vector<pid_t> showing;
    int lastId = 0;
};

// A desktop machine does not move.
class Haptics : public HapticClient {
public:
    bool IsSupported() const override { return false; }
    void SetEnabled(bool) override {}
    void Play(HapticPreset) override {}
    void PlayConstant(float, float, float) override {}
};

class NoJava : public JavaRuntime {
public:
    Object Create(const std::string&, const Values&) override { Refuse(); }
    Value Call(const Object&, const std::string&, const Values&) override { Refuse(); }
    Value CallStatic(const std::string&, const std::string&, const Values&) override { Refuse(); }

private:
    // Never returns, which lets the methods above do without a value of their own.
    [[noreturn]] static void Refuse() {
        throw JavaError("NoRuntime", "this machine is no Android phone");
    }
};
}  // namespace

std::shared_ptr<ConsentClient> Local::MakeConsent() {
    return std::make_shared<Consent>();
}
std::shared_ptr<GamesClient> Local::MakeGames(const std::string& catalogue, Database database) {
    return std::make_shared<Games>(catalogue, std::move(database));
}
std::shared_ptr<NotificationClient> Local::MakeNotifications() {
    return std::make_shared<Notifications>();
}
std::shared_ptr<HapticClient> Local::MakeHaptics() {
    return std::make_shared<Haptics>();
}
std::shared_ptr<JavaRuntime> Local::MakeJava() {
    return std::make_shared<NoJava>();
}
