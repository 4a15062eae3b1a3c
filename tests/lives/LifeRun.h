// One playing of a feature's life in the real game, with the real content.
#pragma once

#include <memory>
#include <set>

#include "tests/lives/Life.h"

class LifeRun {
public:
    // A player of the life's level and wave has just reached the map, at its beginning.
    explicit LifeRun(const Life& life, GameRun::Settings settings = {});
    ~LifeRun();

    // Told once for each form that comes to stand ("JungleActivityMainMenu"), for each button that
    // is tapped ("JungleActivityMainMenu.guideBtn") and for each set of records that changes at once
    // in the store ("MP.ItemModelData MP.JungleActivityModelData saved"). It may call Kill.
    std::function<void(const std::string& moment)> atNewMoment;
    // Told after each tap, with its number from 1 on. What it throws breaks the station off for good.
    std::function<void(int tap)> atTap;

    // Plays a station to its end, again and again if it is killed.
    void Play(const std::function<void(Visitor&)>& station);
    // Comes back at each of these times after the end, and visits map and board.
    void PlayEnd(const std::vector<int>& secondsLater = {60, 2 * 86'400});
    // Kills the game and breaks the station off.
    [[noreturn]] void Kill();
    // From the next start on.
    void DropScheduleRows() { isScheduleGone = true; }

    Life::Amounts Paid() const;
    bool HasShown(const std::string& form) const { return moments.contains(form); }
    // Whether the store had this entry before the feature woke.
    bool WasSavedBefore(const std::string& key) const { return earlierEntries.contains(key); }
    // The forms that these features have handed in.
    static std::set<std::string> FormsOf(const std::vector<std::string>& features);

    GameRun game;
    Visitor visitor{game};

private:
    void AfterFrame();
    void Reach(const std::string& moment);
    std::string RecordsJustSaved();
    void Note(const MergeItemData& reward, const std::string& source);

    const Life& life;
    Living listener;  // hears the rewards for as long as this run lasts
    std::set<std::string> moments, earlierEntries;
    std::map<std::string, std::string> store;  // the records as they were saved last
    Life::Amounts paid;
    int taps = 0;
    Ref<UIForm> top;
    int framesOnTop = 0;
    bool isScheduleGone = false;
};
