// Answers the lists that lower layers declare, from what the features have handed in.
#include "game/Features.h"
#include "game/GameLists.h"
#include "merge/board/BoardHooks.h"
#include "merge/orders/OrderHooks.h"
#include "player/PlayerHooks.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "services/remote/AppsFlyerComponent.h"
#include "startup/StartUpHooks.h"
#include "tables/DataTableManager.h"
#include "tables/schedules/ActivityScheduleUnifiedTableFix.h"

using Features::Lists;

// clang-format off
const std::vector<TableKind>& AllTables() { return Lists().tables; }
// Like its neighbours, this returns a reference into the one GameLists object. Wake assigns to
// that object in place, so the list can be asked for again at any time, but no pointer to an entry
// may be kept across a Wake.
const std::vector<ModelKind>& AllModels() { return Lists().models; }
// The order of the rows counts: those of OnePlusTwoPack stand last, as they would also take keys
// that belong to other rows.
const std::vector<CreditEffect>& CreditEffects() { return Lists().credits; }
const std::vector<ActivityBoardKind>& AllActivityBoards() { return Lists().boards; }

const Hooks<CustomContentBehaviourCollection&>& ContentProviders() { return Lists().providers; }
const Hooks<>& PreloadedHandlers() { return Lists().preloaded; }
const Hooks<const InstallOrigin&>& InstallOriginHandlers() { return Lists().installOrigin; }
const Hooks<PendingWorks&>& MapPreparations() { return Lists().mapPreparation; }
const Hooks<>& ScheduleRepairs() { return Lists().scheduleRepair; }
const Hooks<>& MapStarts() { return Lists().mapStart; }
// The tick list has no function here, because Game::Start copies it into
// ActivityComponent::Tickers.
const Hooks<>& NewDayHandlers() { return Lists().newDay; }
const Hooks<>& AfterSaveLoaded() { return Lists().saveLoaded; }
const Hooks<DateTime, DateTime>& LoginHandlers() { return Lists().login; }
// ArrangeHooks does not sort this list, so its handlers keep the order of the lines in
// Features.cpp.
const Hooks<>& SignInHandlers() { return Lists().signIn; }
const Hooks<int>& EnergySpentHandlers() { return Lists().energySpent; }
const Hooks<int>& LevelReachedHandlers() { return Lists().levelReached; }
const Hooks<int, int>& ShownLevelHandlers() { return Lists().levelShown; }
const Hooks<TaskPassTaskType, int>& QuestCounters() { return Lists().questProgress; }
const Hooks<bool>& VibrationHandlers() { return Lists().vibration; }
const Hooks<int>& MainBoardMergeHandlers() { return Lists().mainBoardMerge; }
const Hooks<int>& PropMadeHandlers() { return Lists().propMade; }
const Hooks<Vector2, int>& BoardEnergyHandlers() { return Lists().boardEnergy; }
const Hooks<>& MainBoardEventSteps() { return Lists().mainBoardSteps; }
const Hooks<int>& ClaimStartedHandlers() { return Lists().claimStarted; }
const Hooks<int>& OrderFinishedHandlers() { return Lists().orderFinished; }
// Sorted by ArrangeHooks: Fever comes before SingleWavePack and StageCompetition, though its line
// in Features.cpp stands below both.
const Hooks<int>& WavePaidHandlers() { return Lists().wavePaid; }
// clang-format on
