/*
 * Sends the puzzle's events to Firebase. Level events share one set of parameters, gathered from
 * the game, the model and the player data. RecordStart also finds out what kind of attempt this is
 * and returns it; the caller hands it back with the win or the failure, since asking again at the
 * end could give other answers.
 */
#include "minigame/RazizudiAnalytics.h"

#include <optional>

#include "minigame/RazizudiManager.h"
#include "minigame/RazizudiModel.h"
#include "minigame/rules/RazizudiGame.h"
#include "player/PlayerDataComponent.h"
#include "services/remote/FirebaseComponent.h"

using RazizudiAnalytics::Attempt;

namespace {
void Record(const std::string& event, const Json::Object& parameters = {}) {
    GameManager::Firebase->RecordMessageByEvent(event, parameters);
}

Json::Object PlayerParameters() {
    return {{"Singlewave", GameManager::PlayerData->GetOrderSingleWaveRewardIndex()},
            {"PlayerLevel", GameManager::PlayerData->GetAnimLevel()}};
}

// Without an attempt the two flags are left out altogether and not sent as 0. The hint events are
// sent this way.
Json::Object LevelParameters(const RazizudiGame& game, std::optional<Attempt> attempt = {}) {
    const RazizudiModel& model = RazizudiModel::Instance();
    Json::Object parameters = PlayerParameters();
    parameters.push_back({"LevelNum", game.GetCampaignLevel()});
    if (attempt) {
        parameters.push_back({"IsFirstOpen", attempt->isFirstOpen ? 1 : 0});
        parameters.push_back({"IsAfterSuccess", attempt->isAfterSuccess ? 1 : 0});
    }
    // Cats still to be placed: 8 in total with 5 placed gives 3.
    parameters.push_back({"TargetRemain", game.TotalCatCount() - game.PlacedCatCount()});
    parameters.push_back({"HpRemain", game.GetHearts()});
    // The event names and tool names cross over here: ClickHintRemain is the stock of RevealCat,
    // and FillHintRemain that of Hint.
    parameters.push_back({"ClickHintRemain", model.GetToolCount(RazizudiTool::RevealCat)});
    parameters.push_back({"FillHintRemain", model.GetToolCount(RazizudiTool::Hint)});
    return parameters;
}
}  // namespace

void RazizudiAnalytics::RecordOpen() {
    Record("Meow_Open", PlayerParameters());
}

void RazizudiAnalytics::RecordFeatureEnabled(const std::string& campaign) {
    Record("Meow_FeatureEnabled", {{"Campaign", campaign}});
}

Attempt RazizudiAnalytics::RecordStart(const RazizudiGame& game) {
    const int level = game.GetCampaignLevel();
    // This question also marks the level as attempted, so it belongs to the start of a level and
    // must not be repeated for its end.
    const Attempt attempt{RazizudiModel::Instance().TryMarkCampaignLevelAttempted(level),
                          RazizudiManager::Instance().IsLevelCompleted(level)};
    Record("Meow_Start", LevelParameters(game, attempt));
    return attempt;
}

void RazizudiAnalytics::RecordLevelCompleted(const RazizudiGame& game, Attempt attempt) {
    const int level = game.GetCampaignLevel();
    Record("Meow_LevelCompleted", LevelParameters(game, attempt));
    // While the win is not yet stored, IsLevelCompleted still tells a first win from a replay, so
    // a replay sends no milestone. A first win of level 7 adds Meow_7LevelCompleted, with the same
    // parameters.
    if (level <= MilestoneMaxLevel && !RazizudiManager::Instance().IsLevelCompleted(level))
        Record(Format("Meow_{0}LevelCompleted", level), LevelParameters(game, attempt));
}

void RazizudiAnalytics::RecordLevelFailed(const RazizudiGame& game, Attempt attempt) {
    Record("Meow_LevelFailed", LevelParameters(game, attempt));
}

void RazizudiAnalytics::RecordClickHint(const RazizudiGame& game) {
    Record("Meow_ClickHint", LevelParameters(game));
}

void RazizudiAnalytics::RecordFillHint(const RazizudiGame& game) {
    Record("Meow_FillHint", LevelParameters(game));
}

void RazizudiAnalytics::TryRecordTutorialStart() {
    // The mark in the model is taken first, and the event goes out only if it was still free.
    if (RazizudiModel::Instance().TryMarkTutorialStartAnalyticsSent()) Record("Meow_TutorialStart");
}

// Nothing here stops a repeat; RazizudiManager calls this only after it has newly marked the
// tutorial as done.
void RazizudiAnalytics::RecordTutorialEnd() {
    Record("Meow_TutorialEnd");
}

void RazizudiAnalytics::RecordTutorialCampaignEnd() {
    Record("Meow_TutorialCampaignEnd");
}
