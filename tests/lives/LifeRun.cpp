/*
 * Plays a life's stations in a running game and turns what happens there into named moments. A
 * watcher after every frame reports standing forms and changed records, the visitor reports taps,
 * and both go through Reach, which tells each moment once. A callback may answer with Kill, whose
 * exception unwinds to Play; that restarts the game and plays the same station again. Rewards are
 * summed up on the side for Paid.
 */
#include "tests/lives/LifeRun.h"

#include <filesystem>

#include "engine/assets/Layout.h"
#include "engine/frame/Device.h"
#include "engine/scene/SceneObject.h"
#include "game/Components.h"
#include "game/GameLists.h"
#include "player/saves/LivingModels.h"
#include "tables/DataTableComponent.h"
#include "ui/forms/FormFaults.h"

namespace {
constexpr int FramesUntilAFormStands = 15;

struct Killed {};

// The player is made while the feature sleeps, so that it meets only a player who is ready.
GameRun::Settings BeforeTheLife(const Life& life, GameRun::Settings settings) {
    settings.begin = GameRun::Begin::Map;
    if (settings.assets.empty()) settings.assets = Device::AssetFolder();
    settings.start = life.begin.AddSeconds(-120);
    settings.features = {};
    return settings;
}

void KeepFirstRowOnly(const Life::Sheet& sheet) {
    DataTableBase* table =
        GameManager::DataTable ? GameManager::DataTable->GetDataTable(sheet.table) : nullptr;
    // Called in every frame off the map, so it may come before the table is loaded; a later frame
    // then does the work.
    if (!table || !table->Record()) return;
    const Field* rows = table->Fields().Find(sheet.rows);
    Require(rows && rows->type->list, sheet.table + " has no list " + sheet.rows);
    void* list = rows->In(table->Record());
    if (rows->type->list->count(list) > 1) rows->type->list->resize(list, 1);
}
}  // namespace

LifeRun::LifeRun(const Life& life, GameRun::Settings settings)
    : game(BeforeTheLife(life, std::move(settings))), life(life) {
    // Level, wave and the list of earlier entries come before the feature is woken, so that what
    // it saves itself does not count as saved before.
    visitor.BecomePlayer(life.level, life.wave);
    for (const SavedModel* model : LivingModels())
        if (Preferences::Has(model->MemoryPackPrefName()))
            earlierEntries.insert(model->MemoryPackPrefName());

    std::vector<std::string> awake = life.needs;
    awake.push_back(life.feature);
    game.WakeAtNextStart({.names = awake});
    visitor.answers = life.answers;
    visitor.afterTap = [this](const std::string& what) {
        Reach(what);
        if (atTap) atTap(++taps);
    };
    game.afterFrame = [this] { AfterFrame(); };
    RewardCredited().Add(On(listener, [this](const MergeItemData& reward,
                                             const std::string& source) { Note(reward, source); }));
    // Comes last, when all watchers are in place, so that the feature's first start is already
    // observed.
    visitor.ComeBackAt(life.begin);
}

LifeRun::~LifeRun() {
    FormFaults::FailOnce({});
}

void LifeRun::AfterFrame() {
    if (life.arrange) life.arrange();
    if (!GameRun::IsOnMap()) {
        if (isScheduleGone) KeepFirstRowOnly(life.schedule);
        return;
    }
    if (const std::string saved = RecordsJustSaved(); !saved.empty()) Reach(saved + "saved");
    UIForm* now = Visitor::TopForm();
    // A form counts 0 in its first frame on top and is reported at 15, its sixteenth in a row.
    // Another form in between starts the count anew.
    framesOnTop = top == now ? framesOnTop + 1 : 0;
    top = now;
    if (now && framesOnTop == FramesUntilAFormStands) Reach(ShortTypeName(typeid(*now)));
}

std::string LifeRun::RecordsJustSaved() {
    // The first look only fills `store`; otherwise every record the player already had would count
    // as just saved.
    const bool isFirstLook = store.empty();
    std::set<std::string> changed;
    for (const SavedModel* model : LivingModels()) {
        const std::string name = model->MemoryPackPrefName();
        std::string text = Preferences::GetText(name);
        std::string& before = store[name];
        if (text != before) changed.insert(name);
        // Updated before the caller reports the change, so a kill at that moment does not make the
        // same change come up again.
        before = std::move(text);
    }
    // The set is sorted, so the same records changing together give the same moment in whatever
    // order the models are listed.
    std::string names;
    for (const std::string& name : changed) names += name + " ";
    return isFirstLook ? "" : names;
}

void LifeRun::Reach(const std::string& moment) {
    // The moment is noted before the callback runs. If that kills the game, the replayed station
    // passes the same moment unharmed, and so Play comes to an end.
    if (moments.insert(moment).second && atNewMoment) atNewMoment(moment);
}

void LifeRun::Kill() {
    throw Killed{};
}

void LifeRun::Play(const std::function<void(Visitor&)>& station) {
    for (bool wasKilled = false;; wasKilled = true) {
        try {
            // Inside the try, because frames run during the restart too and may reach a new moment
            // that kills again. Exceptions other than Killed leave the loop and reach the caller.
            if (wasKilled) game.KillAndRestart();
            return station(visitor);
        } catch (const Killed&) {
        }
    }
}

void LifeRun::PlayEnd(const std::vector<int>& secondsLater) {
    const auto visit = [](Visitor& player) {
        player.GoToMap();
        player.GoToBoard();
        player.GoToMap();
    };
    if (!life.end) return Play(visit);
    for (const int seconds : secondsLater) {
        // The return and the visit are played separately: a kill during the visit repeats only the
        // visit, not the jump in time.
        Play([&](Visitor& player) { player.ComeBackAt(life.end->AddSeconds(seconds)); });
        Play(visit);
    }
}

void LifeRun::Note(const MergeItemData& reward, const std::string& source) {
    const auto isOurs = [&](const std::string& begin) { return source.starts_with(begin); };
    // A source counts if it begins with one of the life's words, so "Jungle" also takes in
    // "JungleShop". Amounts of one item add up: 5 and then 3 under the same "type|id" make 8.
    if (std::any_of(life.sources.begin(), life.sources.end(), isOurs))
        paid[Format("{0}|{1}", reward.itemType, reward.itemID)] += reward.itemNum;
}

Life::Amounts LifeRun::Paid() const {
    return life.measure ? life.measure(paid) : paid;
}

std::set<std::string> LifeRun::FormsOf(const std::vector<std::string>& features) {
    RegisterComponents();
    const std::vector<std::string> screens = Layout::Screens();
    std::set<std::string> forms;
    for (const GameLists::Class& each : Features::Lists().classes) {
        if (std::count(features.begin(), features.end(), each.feature) == 0) continue;
        // Every form lists the member that names its layer. One that is only nested in others has no
        // layout of its own, nor a name like that of a screen.
        const std::string name = ShortTypeName(*each.kind->type);
        const bool standsAlone =
            std::count(screens.begin(), screens.end(), name) > 0 ||
            std::filesystem::exists(Device::AssetFolder() + "/layout/" + name + ".xml");
        if (standsAlone && each.kind->fields && each.kind->fields().Find("UIType"))
            forms.insert(name);
    }
    return forms;
}
