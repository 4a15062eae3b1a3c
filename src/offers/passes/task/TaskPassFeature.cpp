// The task pass: daily quests pay points, points raise its level, and each level has two rewards.
#include "framework/startup/PendingWorks.h"
#include "offers/passes/task/FirstVersionQuests.h"
#include "offers/passes/task/TaskPassManager.h"
#include "player/TaskPassTaskType.h"
#include "player/fronts/TaskPassFront.h"
#include "plugins/Feature.h"

void AddTaskPass(Feature& pass) {
    pass.Table<DTTaskPassQuestsPool>();
    pass.Table<DTTaskPassMergeQuest>();
    pass.Implements<TaskPassFront, TaskPassManager>();
    pass.OnMapPreparation([](PendingWorks&) { TaskPassManager::Instance().Init(); });
    pass.OnSaveLoaded([] { TaskPassManager::Instance().OnReset(); });
    pass.OnQuestProgress([](TaskPassTaskType type, int count) {
        TaskPassManager::Instance().UpdateTask(type, count);
    });
    pass.OnMainBoardMerge([](int propID) { TaskPassManager::Instance().UpdateTask101(propID); });
    pass.OnPropMade([](int propID) { TaskPassManager::Instance().UpdateTask101(propID); });
}
