// All that the game must know of one feature. Each feature has one file, XFeature.cpp, with one
// function that hands in its entries, and one line in src/game/Features.cpp:
//
//   // The canoe trip: orders and merges move a boat up the river, stage by stage.
//   void AddJungle(Feature& jungle) {
//       jungle.Table<DTJungleActivity>();
//       jungle.Model<JungleActivityModel>();
//       jungle.Classes<JungleActivityMainMenu, JungleActivityFinishMenu>();
//       jungle.Behaviours(JungleActivityBehaviours::GetCustomContentBehaviour);
//       jungle.Credits(IsToken, AddScore);
//   }
//
// Where the sequence of features matters, src/game/GameListsHooks.cpp lists it by name. An entry is
// named after its feature ("Jungle"); a feature with several places in one list adds a `step`
// ("Race.barUnit").
//
// Tests may leave a feature asleep. Its tables, models, classes and credit rows are still known,
// but its behaviours, hooks, fronts and board are not handed in.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/DateTime.h"
#include "engine/base/Geometry.h"
#include "engine/scene/Component.h"
#include "player/TaskPassTaskType.h"
#include "player/saves/SaveDataUtil.h"
#include "rewards/CreditEffects.h"
#include "tables/DataTable.h"

class CustomContentBehaviourCollection;
class PendingWorks;
struct ActivityBoardKind;
struct GameLists;
struct InstallOrigin;

class Feature {
public:
    using Step = std::string_view;

    Feature(std::string name, GameLists& lists, bool isAwake)
        : name(std::move(name)), lists(lists), isAwake(isAwake) {}

    // A table that is read at the start.
    template <class T>
    void Table() {
        Table(TableKind::Of<T>());
    }
    void Table(TableKind kind);
    // A saved model. One that is not handed in is saved all the same, but stays behind when the
    // player goes on with another device.
    template <class T>
    void Model() {
        Model(ModelKind::Of<T>());
    }
    void Model(ModelKind kind);
    // Forms and widgets that layouts may name and that can be opened by name.
    template <class... Components>
    void Classes() {
        (Class(KindOf<Components>()), ...);
    }
    void Class(const ComponentKind& kind);

    // Puts a singleton behind a front: fever.Implements<FeverMode, FeverModeManager>().
    template <class FrontClass, class Implementation>
    void Implements() {
        AddFront([] { FrontClass::template Install<Implementation>(); });
    }
    // Its popups, entrances, order-bar units and other plug-ins.
    void Behaviours(void (*provider)(CustomContentBehaviourCollection&), Step step = {});
    // What an item does when it is credited. A feature may hand in several rows.
    void Credits(decltype(CreditEffect::fits) fits, decltype(CreditEffect::credit) credit);
    // The merge board of an event.
    void Board(const ActivityBoardKind& kind);

    // From the launch to the map.
    void OnGameStart(void (*run)(), Step step = {});  // the game's components exist
    void OnPreloaded(void (*run)(), Step step = {});  // tables and services are there
    void OnInstallOrigin(void (*run)(const InstallOrigin&), Step step = {});
    // Each time before the map is shown; the map waits for works that are begun here.
    void OnMapPreparation(void (*run)(PendingWorks&), Step step = {});
    // Ends a run whose schedule has left its table; part of the map's preparation.
    void OnScheduleRepair(void (*run)(), Step step = {});
    void OnMapStart(void (*run)(), Step step = {});  // once a run, on the map

    // Time and the save.
    void OnTick(void (*run)(float elapseSeconds), Step step = {});  // every frame
    void OnNewDay(void (*run)(), Step step = {});
    // The player's whole state was replaced: drop what was derived from the old one.
    void OnSaveLoaded(void (*run)(), Step step = {});

    // The player.
    void OnLogin(void (*run)(DateTime lastLogin, DateTime now), Step step = {});
    void OnSignIn(void (*run)(), Step step = {});  // the daily sign-in was claimed
    void OnEnergySpent(void (*run)(int amount), Step step = {});
    void OnLevelReached(void (*run)(int level), Step step = {});
    void OnLevelShown(void (*run)(int from, int to), Step step = {});
    void OnQuestProgress(void (*run)(TaskPassTaskType, int count), Step step = {});
    void OnVibrationMuted(void (*run)(bool isMuted), Step step = {});

    // The boards.
    void OnMainBoardMerge(void (*run)(int newPropId), Step step = {});
    void OnPropMade(void (*run)(int propId), Step step = {});  // not by a merge
    void OnBoardEnergy(void (*run)(Vector2 worldPoint, int energy), Step step = {});
    // The main board is uncovered: queue the steps that come with its popups.
    void OnMainBoardSteps(void (*run)(), Step step = {});

    // Orders.
    void OnClaimStarted(void (*run)(int orderId), Step step = {});
    void OnOrderFinished(void (*run)(int orderId), Step step = {});
    void OnWavePaid(void (*run)(int wave), Step step = {});

private:
    void AddFront(void (*install)());
    template <class List, class Run>
    void Add(List& list, Run run, Step step);

    const std::string name;
    GameLists& lists;
    const bool isAwake;
};
