// Services that show the player a screen of their own: sign-in, ads, rating.
#include "engine/base/Chance.h"
#include "engine/base/Guard.h"
#include "engine/services/Ads.h"
#include "engine/services/Platform.h"
#include "engine/services/SignIn.h"
#include "engine/services/local/AskWorker.h"
#include "engine/services/local/Local.h"
#include "engine/services/local/LocalDatabase.h"
#include "engine/services/local/Sheet.h"

namespace {
// A cloud has one account, made at the first sign-in. Each device knows whether it is signed in.
class SignIns : public SignInClient, public Living {
public:
    // The mere presence of the key counts, whatever its text. Finding it leads to OwnAccount,
    // which reads the cloud and may write to it, so both stores are used inside the guard.
    // `current` is set last and stays empty if either of them throws.
    SignIns(Local::Database device, Local::Database cloud)
        : device(std::move(device)), cloud(std::move(cloud)) {
        // While a store cannot be read, the player is signed out, and not kept from playing.
        Safely("signing in", [this] {
            if (this->device->Read(SignedIn)) current = OwnAccount();
        });
    }
    // The answer carries the account's id as the token, which SignIn compares later; choosing
    // alone signs nobody in. If the account cannot be found, the failure is answered and no sheet
    // opens.
    void ChooseAccount(Action<ServiceAnswer, std::string> answer) override {
        // Each outcome, the early failure too, goes through Answers::Later instead of calling
        // `answer` directly.
        const auto tell = [answer](ServiceAnswer result, std::string token) {
            Answers::Later(Always([=] { answer(result, token); }));
        };
        const auto found = FindAccount();
        if (!found.first.IsDone()) return tell(found.first, "");
        const Account account = found.second;
        auto& sheet = Sheet::Open("Sign in", "The account of this computer keeps your game.");
        sheet.AddButton("Continue as " + account.name, Always([=] { tell({}, account.id); }));
        sheet.AddWayOut("Cancel", Always([=] { tell(ServiceAnswer::Cancelled(), ""); }));
    }
    void ForgetChoice() override {}
    // Finds the account anew when its turn comes, instead of relying on what ChooseAccount found.
    // A token that differs from the id changes nothing: whoever was signed in stays so.
    void SignIn(const std::string& token, Action<ServiceAnswer, Account> answer) override {
        Answers::Later(On(this, [=, this] {
            const auto [found, account] = FindAccount();
            if (!found.IsDone()) return answer(found, {});
            if (token != account.id) return answer(ServiceAnswer::Failed("unknown account"), {});
            // Change comes before the answer, so GetCurrent already gives the account and onChange
            // has been told when the caller hears of it.
            Change(account);
            answer({}, account);
        }));
    }
    std::optional<Account> GetCurrent() const override { return current; }
    void SignOut() override { Change(std::nullopt); }

private:
    static constexpr const char* SignedIn = "account/signed in";
    // Gives the stored id, or makes one of 25 characters: "local" and twenty drawn letters. The
    // new id is written before it is returned, so if Write throws, nobody gets an id that the next
    // call would not find again.
    Account OwnAccount() {
        auto id = cloud->Read("account/id");
        if (!id) {
            id = "local";
            for (int i = 0; i < 20; ++i) *id += static_cast<char>('a' + Chance::Range(0, 26));
            cloud->Write("account/id", *id);
        }
        return {*id, "Murmel"};
    }
    // Turns an exception of the stores into a failed answer with an empty Account, so callers must
    // look at the first half before they use the second.
    std::pair<ServiceAnswer, Account> FindAccount() {
        try {
            return {ServiceAnswer(), OwnAccount()};
        } catch (const std::exception& error) {
            return {ServiceAnswer::Failed(error.what()), Account()};
        }
    }
    // Only the device's store is guarded. If it fails, the change still holds in memory for this
    // run, but the next start goes by what the store says.
    void Change(std::optional<Account> to) {
        Safely("remembering the account", [&] {
            if (to) {
                // Just a mark: the id itself stays in the cloud, where the next start reads it
                // through OwnAccount.
                device->Write(SignedIn, "yes");
            } else {
                device->Delete(SignedIn);
            }
        });
        // std::exchange returns the former value, so onChange is told only about a real
        // difference: signing out twice tells it once. `to` is copied, not moved, because it is
        // compared afterwards.
        if (std::exchange(current, to) != to) onChange();
    }
    Local::Database device, cloud;
    std::optional<Account> current;
};

// Shows a test ad of five seconds.
class Ads : public AdClient, public Living {
public:
    // The ids serve the list in ShowMediationDebugger; Load and Show take any unit, whether it is
    // among them or not.
    void Start(std::vector<std::string> ids, Action<ServiceAnswer> answer) override {
        Answers::Later(On(this, [=, this] {
            // Set before the answer, so that the caller already finds IsStarted true.
            started = true;
            units = ids;
            answer({});
        }));
    }
    bool IsStarted() const override { return started; }
    std::string GetCountry() const override { return started ? "US" : ""; }
    void SetMuted(bool) override {}
    void SetConsent(bool) override {}
    void SetDoNotSell(bool) override {}
    void SetExtra(const std::string&, const std::string&) override {}

    // A unit holds one ad at most: loading it twice before a Show tells Loaded twice, but leaves a
    // single ad.
    void Load(const std::string& unit) override {
        Answers::Later(On(this, [=, this] {
            loaded.insert(unit);
            Tell(AdEvent::Kind::Loaded, unit);
        }));
    }
    bool IsReady(const std::string& unit) const override { return loaded.count(unit) != 0; }
    // An ad that is shown ends with Hidden or DisplayFailed. Rewarded comes before Hidden only if
    // the countdown ran out first.
    void Show(const std::string& unit) override {
        // Tests and uses up the ad in one step, since erase returns 0 for a unit that is not
        // loaded. However the showing ends, the unit needs another Load before the next Show.
        if (loaded.erase(unit) == 0) return TellLater(AdEvent::Kind::DisplayFailed, unit);
        Tell(AdEvent::Kind::Opened, unit);
        auto& sheet = Sheet::Open("Test ad", "A short film would play here.");
        sheet.AddWayOut("Close early",
                        On(this, [=, this] { TellLater(AdEvent::Kind::Hidden, unit); }));
        sheet.AddButton("Let it fail",
                        On(this, [=, this] { TellLater(AdEvent::Kind::DisplayFailed, unit); }));
        // `shown` is looked up when the five seconds are over, not now. It is set on the next
        // line, and EachFrame runs the action in a later frame.
        sheet.CountDown(5, On(this, [=, this] { Finish(*shown, unit); }));
        shown = &sheet;
    }
    // No method here clears `shown`; it is the Ref that tells whether the sheet is still there.
    bool IsDrawnByGame() const override { return static_cast<bool>(shown); }
    // Before Start there are no units, so the text is just "not started"; afterwards it has a line
    // such as "banner: no ad yet" for each id.
    void ShowMediationDebugger() override {
        std::string state = started ? "" : "not started";
        for (const std::string& unit : units)
            state += Format("{0}: {1}\n", unit, IsReady(unit) ? "an ad is ready" : "no ad yet");
        Sheet::Open("Ad networks", state).AddWayOut("Close", {});
    }

private:
    // Money and reward are told while the sheet still stands; Hidden follows when the player
    // closes it.
    void Finish(Sheet& sheet, const std::string& unit) {
        TellLater(AdEvent::Kind::Paid, unit);
        TellLater(AdEvent::Kind::Rewarded, unit);
        sheet.SetText("Thank you! Close this to get your reward.");
        // The old buttons go first: with them "Let it fail" could still follow a reward, and
        // RemoveButtons would take the new way out as well.
        sheet.RemoveButtons();
        sheet.AddWayOut("Close", On(this, [=, this] { TellLater(AdEvent::Kind::Hidden, unit); }));
    }
    void TellLater(AdEvent::Kind kind, const std::string& unit) {
        Answers::Later(On(this, [=, this] { Tell(kind, unit); }));
    }
    // Fills in only what belongs to the kind: a revenue of 0.01 for Loaded and Paid, a reward of 1
    // for Rewarded, an error for DisplayFailed.
    void Tell(AdEvent::Kind kind, const std::string& unit) {
        AdEvent event;
        event.kind = kind;
        event.unit = unit;
        event.network = event.creative = "test";
        event.precision = "exact";
        if (kind == AdEvent::Kind::Loaded || kind == AdEvent::Kind::Paid) event.revenue = 0.01;
        if (kind == AdEvent::Kind::Rewarded) event.reward = 1;
        if (kind == AdEvent::Kind::DisplayFailed) event.error = "the test ad failed";
        onEvent(event);
    }
    bool started = false;
    std::vector<std::string> units;
    std::set<std::string> loaded;
    Ref<Sheet> shown;
};

// Both requests end well here. Show gives its answer only once the sheet has been closed, by its
// button or by the back key.
class Reviews : public ReviewClient {
public:
    void Request(Action<ServiceAnswer> answer) override {
        Answers::Later(Always([=] { answer({}); }));
    }
    void Show(Action<ServiceAnswer> answer) override {
        auto& sheet = Sheet::Open("Rate Murmelvale", "Here the store's own rating sheet opens.");
        sheet.AddWayOut("Close", Always([=] { Answers::Later(Always([=] { answer({}); })); }));
    }
};
}  // namespace

std::shared_ptr<SignInClient> Local::MakeSignIn(Database device, Database cloud) {
    return std::make_shared<SignIns>(std::move(device), std::move(cloud));
}
std::shared_ptr<AdClient> Local::MakeAds() {
    return std::make_shared<Ads>();
}
std::shared_ptr<ReviewClient> Local::MakeReviews() {
    return std::make_shared<Reviews>();
}
