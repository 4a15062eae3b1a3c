/*
 * Files what a feature announces into lists, one for each kind of thing, and runs none of it.
 * Tables, models, classes and credits are filed in any case; boards, fronts and handlers only
 * while the feature is awake. The handler methods differ just in their list and in the arguments
 * that their function takes, and all go through Add, which names the entry.
 */
#include "plugins/Feature.h"

#include "game/GameLists.h"

void Feature::Table(TableKind kind) {
    lists.tables.push_back(std::move(kind));
}

void Feature::Model(ModelKind kind) {
    lists.models.push_back(std::move(kind));
}

void Feature::Class(const ComponentKind& kind) {
    // Only the address is kept, so the kind must live as long as the list does; a temporary would
    // leave a dangling pointer.
    lists.classes.push_back({&kind, name});
}

void Feature::Credits(decltype(CreditEffect::fits) fits, decltype(CreditEffect::credit) credit) {
    // Filed even for a sleeping feature, so its items can still be matched and credited.
    lists.credits.push_back({name, fits, credit});
}

void Feature::Board(const ActivityBoardKind& kind) {
    // isAwake is read at the moment of the call: a feature that wakes later has to announce its
    // boards again.
    if (isAwake) lists.boards.push_back(kind);
}

void Feature::AddFront(void (*install)()) {
    if (isAwake) lists.frontInstallers.push_back(install);
}

// Appends a handler under the feature's name, or under name and step: "Race" with the step
// "Refresh" becomes "Race.Refresh". Entries keep the order of the calls, and nothing looks for
// duplicates, so announcing the same step twice leaves two entries. The step tells several
// handlers of one feature in the same list apart.
template <class List, class Run>
void Feature::Add(List& list, Run run, Step step) {
    if (isAwake) list.push_back({step.empty() ? name : name + "." + std::string(step), run});
}

void Feature::Behaviours(void (*run)(CustomContentBehaviourCollection&), Step step) {
    Add(lists.providers, run, step);
}

void Feature::OnGameStart(void (*run)(), Step step) {
    // As in the methods below, `run` is a plain function pointer: a lambda fits only if it
    // captures nothing, so a handler has to reach its state through globals or singletons.
    Add(lists.gameStart, run, step);
}

void Feature::OnPreloaded(void (*run)(), Step step) {
    Add(lists.preloaded, run, step);
}

void Feature::OnInstallOrigin(void (*run)(const InstallOrigin&), Step step) {
    Add(lists.installOrigin, run, step);
}

void Feature::OnMapPreparation(void (*run)(PendingWorks&), Step step) {
    Add(lists.mapPreparation, run, step);
}

void Feature::OnScheduleRepair(void (*run)(), Step step) {
    Add(lists.scheduleRepair, run, step);
}

void Feature::OnMapStart(void (*run)(), Step step) {
    Add(lists.mapStart, run, step);
}

void Feature::OnTick(void (*run)(float), Step step) {
    Add(lists.tick, run, step);
}

void Feature::OnNewDay(void (*run)(), Step step) {
    Add(lists.newDay, run, step);
}

void Feature::OnSaveLoaded(void (*run)(), Step step) {
    // The handler is told nothing about the new state and must read it for itself.
    Add(lists.saveLoaded, run, step);
}

void Feature::OnLogin(void (*run)(DateTime, DateTime), Step step) {
    Add(lists.login, run, step);
}

void Feature::OnSignIn(void (*run)(), Step step) {
    Add(lists.signIn, run, step);
}

void Feature::OnEnergySpent(void (*run)(int), Step step) {
    Add(lists.energySpent, run, step);
}

void Feature::OnLevelReached(void (*run)(int), Step step) {
    Add(lists.levelReached, run, step);
}

void Feature::OnLevelShown(void (*run)(int, int), Step step) {
    Add(lists.levelShown, run, step);
}

void Feature::OnQuestProgress(void (*run)(TaskPassTaskType, int), Step step) {
    Add(lists.questProgress, run, step);
}

void Feature::OnVibrationMuted(void (*run)(bool), Step step) {
    Add(lists.vibration, run, step);
}

void Feature::OnMainBoardMerge(void (*run)(int), Step step) {
    Add(lists.mainBoardMerge, run, step);
}

void Feature::OnPropMade(void (*run)(int), Step step) {
    Add(lists.propMade, run, step);
}

void Feature::OnBoardEnergy(void (*run)(Vector2, int), Step step) {
    Add(lists.boardEnergy, run, step);
}

void Feature::OnMainBoardSteps(void (*run)(), Step step) {
    // No argument comes along here, unlike with the other board handlers, which get at least an
    // int.
    Add(lists.mainBoardSteps, run, step);
}

void Feature::OnClaimStarted(void (*run)(int), Step step) {
    Add(lists.claimStarted, run, step);
}

void Feature::OnOrderFinished(void (*run)(int), Step step) {
    Add(lists.orderFinished, run, step);
}

void Feature::OnWavePaid(void (*run)(int), Step step) {
    Add(lists.wavePaid, run, step);
}
