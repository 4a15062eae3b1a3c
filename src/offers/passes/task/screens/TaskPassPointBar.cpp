/*
 * Draws the player's level and the points toward the next one. taskPassLevelCache holds the level
 * last drawn, and AnimateScoreProgress compares the record with it to tell a plain gain of points
 * from a level-up. Both methods stop a running count first, so two tweens never drive the bar
 * together.
 */
#include "offers/passes/task/screens/TaskPassPointBar.h"

#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "offers/passes/task/TaskPassManager.h"
#include "player/behaviour/PlayerTaskPassData.h"
#include "player/behaviour/taskpass/DTTaskPassLevel.h"
#include "ui/widgets/sliders/SimpleSlider.h"

FIELDS_OF(TaskPassPointBar, progressSlider, playerLevelText | MayBeMissing, punchEffect)

namespace {
constexpr float CountSeconds = 0.5f;

float ScoreOfLevel() {
    const TaskPassLevelData* row =
        TaskPassManager::GetLevelData(TaskPassManager::Record().taskPassLevel);
    return row ? static_cast<float>(row->score) : 0;
}

float Points() {
    return static_cast<float>(TaskPassManager::Record().newTaskPassPoint);
}
}  // namespace

void TaskPassPointBar::RefreshScoreProgress() {
    counting.Kill();
    taskPassLevelCache = TaskPassManager::Record().taskPassLevel;
    progressSlider->TotalNum = ScoreOfLevel();
    progressSlider->SetCurrentNum(Points());
    if (playerLevelText) playerLevelText->SetText(std::to_string(taskPassLevelCache + 1));
}

void TaskPassPointBar::AnimateScoreProgress(Action<> done) {
    counting.Kill();
    punchEffect->Play();
    // Say level 2 is drawn and the record says 4: the bar runs to 1, RefreshScoreProgress caches
    // 4, and the nested call lands here to count from 0. Two levels gained thus cost one fill, and
    // done runs once.
    if (TaskPassManager::Record().taskPassLevel <= taskPassLevelCache) {
        counting = progressSlider->DOValue(Points(), ScoreOfLevel(), CountSeconds, done);
        return;
    }
    counting = progressSlider->DOValue(1, CountSeconds, On(this, [=, this] {
                                           RefreshScoreProgress();
                                           progressSlider->SetValue(0);
                                           AnimateScoreProgress(done);
                                       }));
}
