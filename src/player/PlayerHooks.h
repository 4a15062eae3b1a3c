// What other features want to hear of the player. They fill the lists through plugins/Feature.h.
#pragma once

#include "engine/base/DateTime.h"
#include "framework/core/Hooks.h"
#include "player/TaskPassTaskType.h"

const Hooks<>& NewDayHandlers();   // a new game day began
const Hooks<>& AfterSaveLoaded();  // the player's state was replaced

const Hooks<DateTime, DateTime>& LoginHandlers();     // last login, now: once a run and once a day
const Hooks<>& SignInHandlers();                      // the daily sign-in was claimed
const Hooks<int>& EnergySpentHandlers();              // an amount of energy was spent
const Hooks<int>& LevelReachedHandlers();             // the experience gave another level
const Hooks<int, int>& ShownLevelHandlers();          // from, to: the player was shown a new level
const Hooks<TaskPassTaskType, int>& QuestCounters();  // what quests count happened so many times
const Hooks<bool>& VibrationHandlers();               // vibration is muted or not
