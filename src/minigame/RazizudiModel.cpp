#include "minigame/RazizudiModel.h"

#include <algorithm>

namespace {
constexpr int LargestCount = 1'000'000'000;  // leaves room to count on
}

void RazizudiModel::Repair(RazizudiModelData& data) const {
    data.currentLevel = std::clamp(data.currentLevel, 1, LargestCount);
    data.revealCatToolCount = std::clamp(data.revealCatToolCount, 0, LargestCount);
    data.hintToolCount = std::clamp(data.hintToolCount, 0, LargestCount);
}

bool RazizudiModel::TryRaise(bool& flag) {
    if (flag) return false;
    Change(flag, true);
    return true;
}

bool RazizudiModel::TryMarkCampaignLevelAttempted(int campaignLevel) {
    if (campaignLevel < 1 || campaignLevel <= Data.attemptedCampaignLevelHighWaterMark)
        return false;
    Change(Data.attemptedCampaignLevelHighWaterMark, campaignLevel);
    return true;
}

void RazizudiModel::SetCurrentLevel(int campaignLevel) {
    Change(Data.currentLevel, std::max(campaignLevel, 1));
}

void RazizudiModel::OnLevelWon(int campaignLevel) {
    SetCurrentLevel(std::max(Data.currentLevel, campaignLevel + 1));
}

int& RazizudiModel::CountOf(RazizudiTool tool) {
    return tool == RazizudiTool::Hint ? Data.hintToolCount : Data.revealCatToolCount;
}

int RazizudiModel::GetToolCount(RazizudiTool tool) const {
    return tool == RazizudiTool::Hint ? Data.hintToolCount : Data.revealCatToolCount;
}

bool RazizudiModel::TryConsumeTool(RazizudiTool tool) {
    if (GetToolCount(tool) < 1) return false;
    Change(CountOf(tool), GetToolCount(tool) - 1);
    return true;
}

void RazizudiModel::AddTool(RazizudiTool tool, int count) {
    if (count > 0) Change(CountOf(tool), GetToolCount(tool) + count);
}
