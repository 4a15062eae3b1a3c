// What all features have handed in (plugins/Feature.h), list by list.
#pragma once

#include <algorithm>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "framework/core/Hooks.h"
#include "merge/board/ActivityBoards.h"
#include "plugins/Feature.h"

struct GameLists {
    struct Class {
        const ComponentKind* kind;
        std::string feature;
    };
    std::vector<TableKind> tables;
    std::vector<ModelKind> models;
    std::vector<Class> classes;
    std::vector<CreditEffect> credits;
    std::vector<ActivityBoardKind> boards;
    std::vector<void (*)()> frontInstallers;

    Hooks<CustomContentBehaviourCollection&> providers;
    Hooks<> gameStart;
    Hooks<> preloaded;
    Hooks<const InstallOrigin&> installOrigin;
    Hooks<PendingWorks&> mapPreparation;
    Hooks<> scheduleRepair;
    Hooks<> mapStart;
    Hooks<float> tick;
    Hooks<> newDay;
    Hooks<> saveLoaded;
    Hooks<DateTime, DateTime> login;
    Hooks<> signIn;
    Hooks<int> energySpent;
    Hooks<int> levelReached;
    Hooks<int, int> levelShown;
    Hooks<TaskPassTaskType, int> questProgress;
    Hooks<bool> vibration;
    Hooks<int> mainBoardMerge;
    Hooks<int> propMade;
    Hooks<Vector2, int> boardEnergy;
    Hooks<> mainBoardSteps;
    Hooks<int> claimStarted;
    Hooks<int> orderFinished;
    Hooks<int> wavePaid;

    // Every feature is awake, so that each name of an order must be met.
    bool isWhole = false;
    // Entries that were handed in twice, and names of an order that no entry bears.
    std::vector<std::string> problems;

    // Each sorts its lists into their fixed order.
    void ArrangeTables();  // GameListsTables.cpp
    void ArrangeModels();  // GameListsModels.cpp
    void ArrangeHooks();   // GameListsHooks.cpp

private:
    using Names = std::vector<std::string_view>;

    // Entries that `order` does not name follow the others, in the order of Features.cpp.
    template <class Entry>
    void Arrange(std::vector<Entry>& list, const Names& order) {
        const auto place = [&](const Entry& entry) {
            return std::find(order.begin(), order.end(), entry.name);
        };
        std::stable_sort(list.begin(), list.end(),
                         [&](const Entry& a, const Entry& b) { return place(a) < place(b); });
        std::set<std::string_view> names;
        for (const Entry& entry : list) {
            if (!names.insert(entry.name).second)
                problems.push_back(entry.name +
                                   " was handed in twice: a feature with several "
                                   "entries in one list names a step for each");
        }
        for (const std::string_view name : order) {
            if (isWhole && !names.contains(name))
                problems.push_back(std::string(name) +
                                   " has a place in src/game/GameLists*.cpp, but no feature hands "
                                   "it in: give the place its new name, or delete it");
        }
    }
};
