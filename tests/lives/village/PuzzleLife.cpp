// The cat puzzle: the first run, then one level from the map. It pays nothing but its progress.
#include "minigame/RazizudiManager.h"
#include "minigame/RazizudiModel.h"
#include "tests/harness/PuzzlePlayer.h"
#include "tests/lives/Life.h"

namespace {
constexpr int LastLevel = 6;

RazizudiModel& Model() {
    return RazizudiModel::Instance();
}

// Plays whatever the puzzle offers, and closes it after the last level.
void WinLevels(Visitor& visitor) {
    visitor.useScreen = [&visitor](UIForm& form) {
        return Model().GetCurrentLevel() <= LastLevel && PuzzlePlayer(visitor).PlayOn(form);
    };
}

// A form that fails puts the first run off until the map is shown again.
void PlayFirstRun(Visitor& visitor) {
    WinLevels(visitor);
    Model().SetFeatureEligibility(RazizudiFeatureEligibility::Enabled);
    for (int visit = 0; visit < 4 && RazizudiManager::Instance().IsTutorialDue(); ++visit) {
        visitor.GoToBoard();
        visitor.GoToMap();
    }
}

void PlayFromTheMap(Visitor& visitor) {
    WinLevels(visitor);
    visitor.GoToMap();
    if (Model().GetCurrentLevel() > LastLevel) return;
    if (visitor.Open("razizudiBtn", "RazizudiLevelSelectPanel")) visitor.Tap("playButton");
    visitor.Settle();
}

const Life::Row puzzle({.feature = "Puzzle",
                        .mustShow = {"RazizudiIntroGuidePanel", "RazizudiMenu", "RazizudiWinMenu",
                                     "RazizudiLevelSelectPanel"},
                        .stations = {{"introduced", PlayFirstRun}, {"played", PlayFromTheMap}},
                        .isOver = [] { return Model().Data.inTutorialDone; },
                        .measure =
                            [](const Life::Amounts&) {
                                return Life::Amounts{{"level", Model().GetCurrentLevel()}};
                            }});
}  // namespace
