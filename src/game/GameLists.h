// What all features have handed in (plugins/Feature.h), list by list.
#pragma once

#include <algorithm>
#include <initializer_list>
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

    // Entries that have no place in their fixed order, or were handed in twice.
    std::vector<std::string> problems;

    // Each sorts its lists into their fixed order.
    void ArrangeTables();  // GameListsTables.cpp
    void ArrangeModels();  // GameListsModels.cpp
    void ArrangeHooks();   // GameListsHooks.cpp

private:
    using Names = std::vector<std::string_view>;
    enum class Repeats { Refused, Allowed };

    // An entry whose name `order` lacks comes last, and is noted as a problem.
    template <class Entry>
    void Arrange(std::vector<Entry>& list, const Names& order, Repeats repeats = Repeats::Refused) {
        const auto place = [&](const Entry& entry) {
            return std::find(order.begin(), order.end(), entry.name);
        };
        std::stable_sort(list.begin(), list.end(),
                         [&](const Entry& a, const Entry& b) { return place(a) < place(b); });
        for (std::size_t i = 0; i < list.size(); ++i) {
            const std::string& name = list[i].name;
            if (place(list[i]) == order.end()) {
                problems.push_back(name + " has no place in the order that begins with " +
                                   std::string(order.front()));
            } else if (repeats == Repeats::Refused && i > 0 && list[i - 1].name == name) {
                problems.push_back(name + " was handed in twice");
            }
        }
    }
};
