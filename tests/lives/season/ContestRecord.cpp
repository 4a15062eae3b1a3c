/*
 * Turns the analytics events of the contests into wins, losses and places for each feature. Book
 * reads the events in the order they were told, since the place in a stage competition comes from
 * an earlier event than its end. Some contests name their verdict outright, others only give a
 * rank that is measured against a good place, and the places of races are fetched from the race
 * model after the loop. Of puts the totals into words.
 */
#include "tests/lives/season/ContestRecord.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/data/Json.h"
#include "events/race/RaceActivityV2Model.h"

namespace {
// What an event says by its name alone, without a look at its parameters.
struct Verdict {
    const char* feature;
    bool isWin;
};

const std::map<std::string, Verdict> Verdicts = {
    {"MotoChallenge_Succeed", {"Race", true}},  {"MotoChallenge_Failed", {"Race", false}},
    {"SoloCompetition_Win", {"Penguin", true}}, {"SoloCompetition_Failed", {"Penguin", false}},
    {"Hamburger_Success", {"Streak", true}},    {"Hamburger_Failed", {"Streak", false}},
    {"Park_Success", {"Park", true}},           {"Park_Fail", {"Park", false}}};

// Of five hikers and of thirty-one cooks.
constexpr int GoodPlaceOnTheHill = 3, GoodPlaceInTheGuild = 10;

// A missing parameter, or one that is not a whole number, gives 0.
int NumberIn(const Json::Object& parameters, const char* name) {
    const Json facts(parameters);
    const Json* number = facts.Find(name);
    return number ? static_cast<int>(number->AsWhole().value_or(0)) : 0;
}
}  // namespace

void ContestRecord::Book(const std::vector<ScriptedServices::Event>& told) {
    // The good place itself still counts as won: with a limit of 3, rank 3 is a win and rank 4 a
    // loss. Both are added to the list of places.
    const auto place = [this](const char* feature, int rank, int goodPlace) {
        Results& of = results[feature];
        ++(rank <= goodPlace ? of.won : of.lost);
        of.places.push_back(rank);
    };
    // Signed and as wide as std::ssize, so that std::min below can compare the two.
    std::ptrdiff_t racesWon = 0;
    for (const auto& [name, parameters] : told) {
        if (const auto found = Verdicts.find(name); found != Verdicts.end()) {
            Results& of = results[found->second.feature];
            ++(found->second.isWin ? of.won : of.lost);
            if (name == "MotoChallenge_Succeed") ++racesWon;
        } else if (name == "StageComp_StageCompleted") {
            // Each wave overwrites the last, and the rank is kept in the object, so the closing
            // event finds it even when it is booked by a later call.
            placeOnTheHill = NumberIn(parameters, "RankNum");
        } else if (name == "StageComp_AllCompleted") {
            place("StageCompetition", placeOnTheHill, GoodPlaceOnTheHill);
        } else if (name == "StageComp_Fail") {
            // A loss without a place, so the list of places can be shorter than the number of
            // contests.
            ++results["StageCompetition"].lost;
        } else if (name == "MasterRank_Reward") {
            place("MergeMasters", NumberIn(parameters, "PlayerFinalRank"), GoodPlaceInTheGuild);
        }
    }
    // Only its record tells the places of the won rounds.
    const std::vector<int>& ranks = RaceActivityV2Model::Instance().Data.historicRankList;
    // Takes as many ranks from the end of the history as races were won in this batch: with 2 1 3
    // 1 and two wins, 3 and 1 are added. The smaller of the two numbers keeps the start within a
    // history that is shorter.
    std::vector<int>& places = results["Race"].places;
    places.insert(places.end(), ranks.end() - std::min(racesWon, std::ssize(ranks)), ranks.end());
}

std::string ContestRecord::Of(const std::string& feature) const {
    const auto found = results.find(feature);
    // Book creates an entry for "Race" even when no race was told, so having an entry is not
    // enough.
    if (found == results.end() || found->second.won + found->second.lost == 0) return "";
    const Results& of = found->second;
    std::string text = Format("won {0} of {1}", of.won, of.won + of.lost);
    if (!of.places.empty()) text += ", places";
    for (const int place : of.places) text += Format(" {0}", place);
    return text;
}
