#include "tests/lives/EndingRun.h"

#include <cmath>
#include <stdexcept>

#include "account/cloud/CloudDocument.h"
#include "engine/base/Chance.h"
#include "engine/base/Lists.h"
#include "engine/draw/Text.h"
#include "engine/frame/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/services/Preferences.h"
#include "engine/services/Services.h"
#include "engine/services/Stores.h"
#include "events/cooking/CookingManiaMergeTaskRewardRoot.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "player/saves/SaveDataUtil.h"
#include "rewards/CreditEffects.h"
#include "rewards/RewardManager.h"
#include "services/account/PlayerLoginModel.h"
#include "tests/harness/Belongings.h"
#include "tests/harness/Screens.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/items/UISingleItem.h"

namespace {
constexpr double Hour = 3600;
constexpr double Breath = 0.25;  // until a tap has had its effect

GameRun::Settings WithLongFrames() {
    GameRun::Settings with;
    with.frame = 1.0 / 15;
    return with;
}

// "Bread_5(101584)" is worth sixteen of the first: merges change nothing.
std::pair<std::string, double> Worth(const std::string& prop) {
    const std::size_t line = prop.rfind('_'), id = prop.find('(');
    if (line == prop.npos || id == prop.npos || id < line) return {prop, 1};
    return {prop.substr(0, line), std::exp2(std::atoi(prop.c_str() + line + 1) - 1)};
}

// Orders whose cards show more than every order pays: a card pack, the post dog, a chest.
std::vector<int> OrdersShowingMore() {
    std::vector<int> orders;
    if (!Visitor::FindShown("MergeMainBoard")) return orders;
    for (const MergeTaskUnit* card : Scene::Root().FindAllBeneath<MergeTaskUnit>()) {
        const auto* soup = card->GetObject().FindBeneath<CookingManiaMergeTaskRewardRoot>(true);
        if (card->GetObject().IsActive() &&
            (card->packItem->GetObject().IsActive() || card->IsTimeLimitedShown() ||
             (soup && soup->boxRoot->IsActive())))
            orders.push_back(card->GetTaskId());
    }
    return orders;
}

// A joker of the last album wants to be used.
bool UseJoker(Visitor& visitor, const UIForm& form) {
    const std::string name = ShortTypeName(typeid(form));
    if (name == "JokerMenuV2") return visitor.Tap("useJokerCardButton");
    if (name == "JokerSelectionMenuV2")
        return visitor.Tap("selectBox") && visitor.Tap("selectButton");
    return name == "JokerConfirmMenuV2" && visitor.Tap("confirmButton");
}

// By the member's name: what is open because it was bought, not that anything "everBought" was.
bool IsBought(const std::string& record) {
    const auto has = [&record](const char* word) { return record.find(word) != record.npos; };
    return (has("ought") || has("urchase")) && !has("ver");
}

std::map<std::string, long long> ReadAmounts(const std::string& text) {
    std::map<std::string, long long> amounts;
    for (std::size_t at = 0, end = 0; at < text.size(); at = end + 1) {
        const std::size_t tab = text.find('\t', at);
        end = text.find('\n', at);
        amounts[text.substr(at, tab - at)] = std::stoll(text.substr(tab + 1, end - tab));
    }
    return amounts;
}
}  // namespace

struct EndingRun::Ending {
    // The last two are a quick player's, who serves an order before a popup that is due. A rich one
    // shows more than others.
    enum class Kind { Asleep, Closed, RowLost, OtherDevice, WrongDate, RichOrder, PlainOrder };
    // For how long the player is away, or where the wrong date lies.
    enum class Until {
        Now,
        Minutes,
        Hours,
        NextRound,
        NextDay,
        Over,
        InFourDays,
        InTwoMonths,
        InFourMonths
    };

    const char* name;
    Kind kind;
    Until until = Until::Now;
    bool tellsMost = false;

    // Copies are compared when the life is over. But another device has all at once, and a wrong
    // date must have been right again for three days.
    bool IsComparedLater() const { return kind != Kind::OtherDevice && kind != Kind::WrongDate; }
    bool IsComparedMonthsLater() const { return until == Until::InFourMonths; }
    bool IsQuick() const { return kind == Kind::RichOrder || kind == Kind::PlainOrder; }
    // Endings with the same one are compared with one copy.
    std::pair<Kind, bool> ComparedWith() const {
        return {IsComparedLater() && !IsQuick() ? Kind::Asleep : kind, IsComparedMonthsLater()};
    }
    bool operator==(const Ending&) const = default;
};

EndingRun::EndingRun(const Life& life)
    : life(life),
      // Two days after its end a new album has begun, too.
      over(life.end ? life.end->AddDays(2) : life.begin.AddDays(3.5)),
      run(life, WithLongFrames()) {
    run.game.afterFrame = [this, watch = run.game.afterFrame] {
        watch();
        if (isCopy) Chance::Seed(7);  // so that all copies draw the same prizes
        if (isCopy || !GameRun::IsOnMap()) return;
        ReadScreen();
        if (isAskedEverywhere) AskWhereTheScreenChanges();
    };
}

// ---- The endings

const std::vector<EndingRun::Ending>& EndingRun::Endings() {
    using enum Ending::Kind;
    using enum Ending::Until;
    static const std::vector<Ending> all{
        {"closed until it is over", Closed, Over, true},
        {"asleep until it is over", Asleep, Over},
        {"closed", Closed},
        {"asleep for 20 minutes", Asleep, Minutes, true},
        {"asleep for two hours", Asleep, Hours},
        {"asleep until the next round", Asleep, NextRound},
        {"asleep until the next day", Asleep, NextDay, true},
        {"its row is lost", RowLost, Now, true},
        {"on another device", OtherDevice, Now, true},
        {"an order that shows more, served at once", RichOrder, Now, true},
        {"a plain order, served at once", PlainOrder, Now, true},
        {"a date four days ahead", WrongDate, InFourDays},
        {"a date two months ahead", WrongDate, InTwoMonths},
        {"closed until four months later", Closed, InFourMonths}};
    return all;
}

DateTime EndingRun::ReturnAfter(const Ending& ending) const {
    constexpr double RoundsEnd = 16 * Hour;  // as all events do
    const DateTime now = run.visitor.Now();
    switch (ending.until) {
        case Ending::Until::Minutes:
            return now.AddSeconds(1200);
        case Ending::Until::Hours:
            return now.AddSeconds(2.1 * Hour);
        case Ending::Until::NextRound:
            return now.AddSeconds(-RoundsEnd).Date().AddDays(1).AddSeconds(RoundsEnd + 5);
        case Ending::Until::NextDay:
            return now.Date().AddDays(1).AddSeconds(5);
        case Ending::Until::Over:
            return std::max(now, over);
        case Ending::Until::InFourDays:
            return now.AddDays(4.2);
        case Ending::Until::InTwoMonths:
            return now.AddDays(60);
        case Ending::Until::InFourMonths:
            return over.AddDays(120);
        default:
            return now;
    }
}

void EndingRun::Happen(const Ending& ending) {
    const DateTime now = run.visitor.Now(), back = ReturnAfter(ending);
    const auto secondsAway = static_cast<double>(back.SecondsSince(now));
    switch (ending.kind) {
        case Ending::Kind::Asleep:
            return run.game.Sleep(secondsAway);
        case Ending::Kind::RowLost:
            if (!life.schedule.table.empty()) run.DropScheduleRows();
            return run.game.KillAndRestart();
        case Ending::Kind::Closed:
            run.game.GetClock().Advance(secondsAway);
            return run.game.KillAndRestart();
        case Ending::Kind::WrongDate:
            run.game.GetClock().SetUtc(back);
            run.game.KillAndRestart();
            run.visitor.GoToBoard();
            run.visitor.GoToMap();
            run.game.GetClock().SetUtc(run.visitor.Now().AddSeconds(-secondsAway));
            return run.game.KillAndRestart();
        case Ending::Kind::RichOrder:
        case Ending::Kind::PlainOrder:
            run.visitor.ServeOrderAtOnce(quickOrder);
            return;
        case Ending::Kind::OtherDevice:
            const std::string save = SaveForAnotherDevice();
            Preferences::DeleteAll();
            Preferences::Save();
            run.game.KillAndRestart();
            Require(SaveDataUtil::LoadFromString(save, SaveDataUtil::GameTime::Keep,
                                                 SaveDataUtil::StoreRest::Delete),
                    "the other device cannot read the save");
            return run.game.KillAndRestart();
    }
}

// Who is signed in finds there what the cloud has once the phone was put away.
std::string EndingRun::SaveForAnotherDevice() {
    if (!PlayerLoginModel::Instance().IsBound()) return SaveDataUtil::SaveToString();
    run.game.Sleep(1);
    run.game.Pass(Breath);
    std::string save;
    Services::Get().documents->Read(
        "AllUsers/" + PlayerLoginModel::Instance().GetUserID(),
        On(listener, [&save](const ServiceAnswer&, const std::optional<Json::Object>& document) {
            if (document) save = CloudDocument::ReadSave(*document);
        }));
    run.game.Pass(Breath);
    return save;
}

// ---- Where they are asked

std::vector<EndingRun::Loss> EndingRun::Play(Places places) {
    std::set<std::string> bought;
    const auto buysMore = [&bought] {
        bool isMore = false;
        for (const auto& [name, amount] : Belongings::Now().Owned())
            if (amount > 0 && IsBought(name)) isMore = bought.insert(name).second || isMore;
        return isMore;
    };
    const auto play = [&](const Life::Station& next, auto isAskedOfFew) {
        station = next.name;
        isAskedEverywhere = places == Places::All && &next != &life.stations.front();
        run.Play(next.play);
        isAskedEverywhere = false;
        run.game.Pass(Breath);
        const bool hasBought = buysMore();
        AskAt("after \"" + station + "\"", [&](const Ending& ending) {
            const bool isAboutBuying = ending.kind == Ending::Kind::OtherDevice ||
                                       ending.until == Ending::Until::InFourDays;
            return places == Places::All || isAskedOfFew(ending) || (hasBought && isAboutBuying);
        });
    };
    const std::size_t beforeTheLast = std::max<std::size_t>(life.stations.size(), 2) - 2;
    for (std::size_t i = 0; i < life.stations.size(); ++i)
        play(life.stations[i], [&](const Ending& ending) {
            return i == beforeTheLast && ending == Endings().front();
        });
    for (const Life::Station& next : life.later)
        play(next, [](const Ending& ending) { return ending.tellsMost; });
    return losses;
}

// Also when touches are blocked for another reason, or rewards are on their way.
void EndingRun::AskWhereTheScreenChanges() {
    const UIForm* top = Visitor::TopForm();
    std::string now = top ? ShortTypeName(typeid(*top)) : "nothing";
    if (Screens::IsMasked()) now += ", " + GameManager::UI->PrintGlobalMaskState();
    if (RewardManager::Instance().IsBusy()) now += ", rewards are shown";
    if (now != screen || run.game.IsTouched()) {
        screen = now;
        screenBegan = Clock::UnscaledTime();
    }
    if (Clock::UnscaledTime() - screenBegan < Breath ||
        !screensAsked.insert(station + screen).second)
        return;
    AskAt("at \"" + station + "\" on " + screen, [](const Ending&) { return true; });
}

// At once, since the visitor closes a popup within two frames; and again, since words come later.
void EndingRun::ReadScreen() {
    constexpr int FramesBetween = 4;
    if (formRead == Visitor::TopForm() && ++framesSinceRead < FramesBetween) return;
    formRead = Visitor::TopForm();
    framesSinceRead = 0;
    for (const Text* text : Scene::Root().FindAllBeneath<Text>())
        if (text->IsActive()) seen.insert(text->GetText());
    for (const CountdownTimer* clock : Scene::Root().FindAllBeneath<CountdownTimer>())
        if (clock->IsActive() && clock->IsStart())
            for (const SceneObject* each = &clock->GetObject(); each; each = each->GetParent())
                seen.insert("the clock of " + each->GetName());
}

void EndingRun::AskAt(const std::string& place, const std::function<bool(const Ending&)>& isAsked) {
    orders = GameManager::MergeTask->GetCurrentMergeTaskIds();
    ordersShowingMore = OrdersShowingMore();
    std::map<std::pair<Ending::Kind, bool>, GameCopy::Answer> inTime;
    for (const Ending& ending : Endings()) {
        if (!isAsked(ending)) continue;
        quickOrder = ending.IsQuick() ? FindQuickOrder(ending) : 0;
        if (ending.IsQuick() && quickOrder == 0) continue;
        const auto comparedWith = ending.ComparedWith();
        if (!inTime.contains(comparedWith)) inTime[comparedWith] = AskCopy(ending, true);
        Compare(ending, inTime[comparedWith], AskCopy(ending, false), place);
    }
}

// 0 when no such order can be served at this moment.
int EndingRun::FindQuickOrder(const Ending& ending) const {
    if (!Visitor::IsBoardAtRest()) return 0;
    const auto order = std::ranges::find_if(orders, [&](int each) {
        return Contains(ordersShowingMore, each) == (ending.kind == Ending::Kind::RichOrder);
    });
    return order == orders.end() ? 0 : *order;
}

// ---- Copies

GameCopy::Answer EndingRun::AskCopy(const Ending& ending, bool isInTime) {
    return GameCopy::Ask([&] {
        isCopy = true;
        run.visitor.useScreen = [this](const UIForm& form) { return UseJoker(run.visitor, form); };
        // What is only on offer may be gone afterwards.
        for (auto& [form, button] : run.visitor.answers)
            if (button.starts_with("buy")) button = "closeButton";
        RewardCredited().Add(On(listener, [this](const MergeItemData& reward, const std::string&) {
            if (reward.IsEnergy()) energyCredited += reward.itemNum;
        }));

        if (!isInTime)
            Happen(ending);
        else if (ending.IsQuick())
            run.visitor.ServeOrder(quickOrder);  // after all that comes up
        if (ending.IsComparedLater()) {
            TakeAll();
            const DateTime compared = ending.IsComparedMonthsLater() ? ReturnAfter(ending) : over;
            if (run.visitor.Now() < compared) run.visitor.ComeBackAt(compared);
            run.visitor.GoToBoard();
            run.visitor.GoToMap();
        } else if (ending.kind == Ending::Kind::WrongDate) {
            for (int days = 0; days < 3; ++days) {
                run.visitor.ComeBackAt(run.visitor.Now().AddDays(1.01));
                run.visitor.GoToMap();
            }
            run.visitor.GoToBoard();  // what is over by now ends there
            run.visitor.GoToMap();
        } else if (isInTime) {
            run.game.KillAndRestart();
        }
        return WriteOwned(ending);
    });
}

// Answers what is shown, and serves the orders that show more than others. Their packs may have
// moved to another one meanwhile.
void EndingRun::TakeAll() {
    run.visitor.GoToMap();
    if (!ordersShowingMore.empty()) run.visitor.GoToBoard();
    for (const int order : OrdersShowingMore())
        if (Contains(orders, order)) AddOnce(ordersShowingMore, order);
    for (const int order : ordersShowingMore) {
        if (!Contains(GameManager::MergeTask->GetCurrentMergeTaskIds(), order)) continue;
        run.visitor.ServeOrder(order);
        run.visitor.Settle();
    }
    if (life.take) life.take(run.visitor);
    paidAtFirst = run.Paid();
}

// A line for each thing. Energy is counted as it is credited, since it also comes by itself.
std::string EndingRun::WriteOwned(const Ending& ending) const {
    std::map<std::string, double> owned{{"energy", energyCredited}};
    for (const auto& [name, amount] : Belongings::Now().Owned()) {
        const std::string place = name.substr(0, name.find(' '));
        if (place == name) {  // a record: "FarmActivityModelData.score"
            // Events that run may end under a wrong date.
            if (ending.kind == Ending::Kind::OtherDevice ||
                (ending.kind == Ending::Kind::WrongDate && IsBought(name)))
                owned[name] = amount;
        } else if (place == "cards" ||
                   (place == "purse" && name != "purse energy" && !name.ends_with("Pending"))) {
            owned[name] = amount;
        } else if (place == "board" || place == "storage" || place == "instruments" ||
                   place == "waiting") {
            const auto [series, worth] = Worth(name.substr(place.size() + 1));
            owned["prop " + series] += worth * amount;
        }
    }
    // What is paid in another way than by rewards, once the life is over.
    if (life.measure && ending.IsComparedLater())
        for (const Life::Amounts& paid : {paidAtFirst, run.Paid()})
            for (const auto& [item, amount] : paid)
                owned["paid " + item] = std::max(owned["paid " + item], 1.0 * amount);
    std::string text;
    for (const auto& [name, amount] : owned)
        text += name + "\t" + std::to_string(std::llround(amount)) + "\n";
    return text;
}

void EndingRun::Compare(const Ending& ending, const GameCopy::Answer& inTime,
                        const GameCopy::Answer& caught, const std::string& place) {
    const auto add = [&](const std::string& what) {
        const auto away = static_cast<double>(ReturnAfter(ending).SecondsSince(run.visitor.Now()));
        losses.push_back({ending.name, away / Hour, what, place, seen});
    };
    if (!inTime.fault.empty()) add("in time: " + inTime.fault);
    if (!caught.fault.empty()) add(caught.fault);
    // A lost row alone told what its run owed.
    if (ending.kind == Ending::Kind::RowLost || !inTime.fault.empty() || !caught.fault.empty())
        return;
    auto owned = ReadAmounts(caught.text);
    for (const auto& [name, amount] : ReadAmounts(inTime.text))
        if (owned[name] < amount) add(Format("{0} {1} -> {2}", name, amount, owned[name]));
}
