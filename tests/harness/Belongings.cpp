/*
 * Takes a snapshot of what the player has and compares it with an earlier one. Now fills two
 * tables of named amounts: things, with the purse, the cards and the props by their place, and
 * records, with the numbers found in the saved models. A snapshot holds plain values, so it stays
 * as it was while the game goes on. Text and Owned pass the records through a filter by name,
 * whereas HoldsMoreThan and ChangesSince look at all of them.
 */
#include "tests/harness/Belongings.h"

#include <algorithm>
#include <cmath>

#include "cards/CardCollectionModel.h"
#include "engine/base/Format.h"
#include "engine/data/Json.h"
#include "engine/data/RecordText.h"
#include "map/decoration/DecorationModel.h"
#include "merge/board/ActivityBoards.h"
#include "player/PlayerDataComponent.h"
#include "player/saves/LivingModels.h"
#include "player/saves/SaveDataUtil.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tests/harness/EventState.h"
#include "tests/harness/Holdings.h"

namespace {
using Amounts = Belongings::Amounts;

// The number stands beside the name, so a prop without a row in the table can still be told apart,
// as in "unknown(5)".
std::string NameOf(int propId) {
    const MergePropData* row = TableOf<DTMergePropData>()->GetDataRow(propId, true);
    return Format("{0}({1})", row ? row->AssetName : "unknown", propId);
}

// The level is the one shown to the player, so a new level that has not been shown yet is missing
// here. The pending amounts are what is held minus what is shown: 150 coins with 120 on the
// counter give 30.
Amounts Purse() {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    Amounts purse{{"coins", player.GetCoinNum()},
                  {"diamonds", player.GetDiamondNum()},
                  {"energy", player.GetEnergy()},
                  {"storyCoins", player.GetMurmelCoin()},
                  {"speedCards", player.GetAccelerateItem()},
                  {"exp", player.GetExp()},
                  {"level", player.GetAnimLevel()},
                  {"starsInBox", DecorationModel::Instance().GetStarTreasureBoxProgress()}};
    // Credited, while the counters above the screen do not show it yet.
    purse["coinsPending"] = player.GetCoinNum() - player.GetCurCoin();
    purse["diamondsPending"] = player.GetDiamondNum() - player.GetCurDiamond();
    purse["energyPending"] = player.GetEnergy() - player.GetCurEnergy();
    return purse;
}

Amounts Cards() {
    const CardCollectionModel& album = CardCollectionModel::Instance();
    Amounts cards;
    // Counts equal packs together: the same number twice in the list gives 2.
    for (const int pack : album.Data.waitingCardPackIDList) ++cards[Format("Pack{0}", pack)];
    for (const auto& [card, info] : album.Data.cardIDToInfoDictionary)
        cards[Format("Card{0}", card)] = info.x;
    const std::vector<int> jokers = album.GetJokerCardNum();
    // The first entry stands for Joker3, hence the 3 added to the index.
    for (std::size_t i = 0; i < jokers.size(); ++i) cards[Format("Joker{0}", i + 3)] = jokers[i];
    cards["JokerForAny"] = album.GetJokerCardV2Num();
    return cards;
}

// Numbers and flags by their path; of a list without such parts, how many entries are not empty.
void Collect(const std::string& path, const Json& value, Amounts& amounts) {
    // The kinds are tried in turn. A text is left out even if it could be read as a number.
    if (const auto flag = value.AsFlag()) {
        amounts[path] = *flag;
    } else if (const auto number = value.AsNumber(); number && !value.AsText()) {
        constexpr double LeastMoment = 1e9;  // Unix seconds
        // Numbers from a billion on are taken for points in time and left out, as they would
        // differ between any two snapshots. A real amount of that size would be left out too.
        if (std::isfinite(*number) && std::abs(*number) < LeastMoment) amounts[path] = *number;
    } else if (const Json::Object* members = value.AsObject()) {
        // Each level adds its name after a dot, so b within a becomes a.b.
        for (const auto& [name, member] : *members)
            Collect(path.empty() ? name : path + "." + name, member, amounts);
    } else if (const Json::List* list = value.AsList()) {
        for (std::size_t i = 0; i < list->size(); ++i) {
            const Json& entry = (*list)[i];
            // Only objects in a list are entered, under paths such as bag[2].count. Plain values
            // count as entries below, but get no path of their own.
            if (entry.AsObject()) Collect(Format("{0}[{1}]", path, i), entry, amounts);
        }
        // Nulls and empty texts do not count, so a list of "a", "", null and 5 gives 2. The count
        // is kept for lists of objects as well, because Compare needs it to see that a list has
        // changed its size.
        amounts[path] = static_cast<double>(std::ranges::count_if(*list, [](const Json& entry) {
            return !entry.IsNull() && (!entry.AsText() || !entry.AsText()->empty());
        }));
    }
}

// By their names: what counts for the player, and not what a screen showed of it, or what it asks.
bool IsOwned(std::string path) {
    // Works on its own copy of the path. The unsigned char matters, because tolower is undefined
    // for negative values.
    std::ranges::transform(path, path.begin(), [](unsigned char c) { return std::tolower(c); });
    const auto has = [&path](const char* word) { return path.find(word) != std::string::npos; };
    // One of these words anywhere in the path rules it out, whatever else it contains: ticketNum
    // is owned, lastTicketNum is not. The bracket rules out what lies within the entries of a
    // list.
    constexpr const char* Others[] = {"[",    "last", "observed", "animated", "recent",
                                      "show", "pop",  "cost",     "need",     "target"};
    constexpr const char* Words[] = {"token",   "score",   "point",      "ticket", "pickaxe",
                                     "itemnum", "key",     "slot",       "purcha", "bought",
                                     "pending", "waiting", "claimchance"};
    return std::ranges::none_of(Others, has) && std::ranges::any_of(Words, has);
}

// Whole amounts are written without a fraction, so 3.0 becomes 3, while 2.5 goes through Json.
std::string Write(double amount) {
    const auto whole = static_cast<std::int64_t>(amount);
    return static_cast<double>(whole) == amount ? Format("{0}", whole) : Json(amount).Write();
}

// Writes one line for a place, such as "purse: coins 50, energy 100", sorted by name as the map
// is. Zeros are left out, and a place with nothing to show gets no line.
template <class Shown>
void AddLine(const std::string& place, const Amounts& amounts, Shown isShown, std::string& text) {
    std::string line;
    for (const auto& [name, amount] : amounts)
        if (amount != 0 && isShown(name))
            line += (line.empty() ? " " : ", ") + name + " " + Write(amount);
    if (!line.empty()) text += place + ":" + line + "\n";
}

void Compare(const std::map<std::string, Amounts>& before,
             const std::map<std::string, Amounts>& after, std::string& text) {
    // Joins both snapshots by place and name. A pair starts with zeros, so what exists on one side
    // only reads as a change from or to 0.
    std::map<std::string, std::map<std::string, std::pair<double, double>>> places;
    for (const auto& [place, amounts] : before)
        for (const auto& [name, amount] : amounts) places[place][name].first = amount;
    for (const auto& [place, amounts] : after)
        for (const auto& [name, amount] : amounts) places[place][name].second = amount;
    for (const auto& [place, amounts] : places) {
        // The entries of a list tell nothing new when the list has grown or shrunk.
        const auto isOfOtherList = [&amounts = amounts](const std::string& name) {
            // Takes the part before the bracket: bag[0].count looks for bag and is left out if
            // that count went from 2 to 3. A name without a bracket finds itself, which the
            // comparison with the name excludes.
            const auto list = amounts.find(name.substr(0, name.find('[')));
            return list != amounts.end() && list->first != name &&
                   list->second.first != list->second.second;
        };
        std::string line;
        // A changed place reads "purse: coins 10 -> 15, energy 5 -> 4".
        for (const auto& [name, change] : amounts)
            if (change.first != change.second && !isOfOtherList(name))
                line += Format("{0} {1} {2} -> {3}", line.empty() ? "" : ",", name,
                               Write(change.first), Write(change.second));
        if (!line.empty()) text += place + ":" + line + "\n";
    }
}
}  // namespace

Belongings Belongings::Now() {
    Belongings now;
    now.things["purse"] = Purse();
    now.things["cards"] = Cards();
    // Looked up by the number of the enum value, so the names must keep the order of Thing::Place.
    // Two places share the name "instruments", and their props are counted together.
    constexpr const char* Places[] = {"board",       "on offer", "bought bubbles", "instruments",
                                      "instruments", "storage",  "waiting"};
    for (const Thing& thing : Holdings(SavedState::Now()).things)
        if (thing.place != Thing::Place::Event)
            ++now.things[Places[static_cast<int>(thing.place)]][NameOf(thing.id)];
    for (const ActivityBoardKind& board : AllActivityBoards())
        for (const int id : PropsOfEventBoard(board.read()))
            ++now.things[std::string(EnumName(board.type))][NameOf(id)];

    // Calls each model into being first, so that LivingModels includes it. Otherwise a model first
    // used between two snapshots would appear in the later one alone, and all its amounts would
    // look new.
    for (const ModelKind& kind : AllModels()) kind.instance();
    // The size of the literal includes its closing zero, so this is 3, the length of the prefix
    // cut off below.
    constexpr std::size_t Prefix = sizeof "MP." - 1;
    for (SavedModel* model : LivingModels())
        Collect("", RecordText::ToJson(model->RecordFields(), model->Record()),
                now.records[model->MemoryPackPrefName().substr(Prefix)]);
    return now;
}

// Things are written in full, records only where their name speaks of something owned.
std::string Belongings::Text() const {
    std::string text;
    for (const auto& [place, amounts] : things)
        AddLine(
            place, amounts, [](const std::string&) { return true; }, text);
    for (const auto& [model, amounts] : records) AddLine(model, amounts, IsOwned, text);
    return text;
}

// Flattens both tables into one. Things are joined with a space, as in "purse coins", and records
// with a dot. Unlike in Text, zeros are kept.
Amounts Belongings::Owned() const {
    Amounts owned;
    for (const auto& [place, amounts] : things)
        for (const auto& [name, amount] : amounts) owned[place + " " + name] = amount;
    for (const auto& [model, amounts] : records)
        for (const auto& [name, amount] : amounts)
            if (IsOwned(name)) owned[model + "." + name] = amount;
    return owned;
}

// True as soon as one number in the records is higher than before. What was not there counts as 0,
// so a new amount of 0 is no gain. Losses are passed over, and things are not looked at.
bool Belongings::HoldsMoreThan(const Belongings& before) const {
    for (const auto& [model, amounts] : records) {
        const auto known = before.records.find(model);
        for (const auto& [name, amount] : amounts) {
            const bool isKnown = known != before.records.end() && known->second.contains(name);
            if (amount > (isKnown ? known->second.at(name) : 0)) return true;
        }
    }
    return false;
}

// Things come first, then records; the text is empty when nothing has changed.
std::string Belongings::ChangesSince(const Belongings& before) const {
    std::string text;
    Compare(before.things, things, text);
    Compare(before.records, records, text);
    return text;
}
