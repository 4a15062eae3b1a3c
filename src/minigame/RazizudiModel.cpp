/*
 * Changes the saved progress and tool counts, through Change except in Repair, which edits the
 * data it is given. A used tool moves from a held count to a spent count. EndLevel clears the
 * spent counts, while Repair moves what is left there back to the held ones, so a level that ends
 * without EndLevel gets its tools back.
 */
#include "minigame/RazizudiModel.h"

#include <algorithm>
#include <utility>

namespace {
constexpr int LargestCount = 1'000'000'000;  // leaves room to count on
constexpr int MostSpent = 1000;              // on one level
}  // namespace

void RazizudiModel::Repair(RazizudiModelData& data) const {
    data.currentLevel = std::clamp(data.currentLevel, 1, LargestCount);
    // Both numbers are clamped before they are added, so damaged data cannot overflow the sum.
    // Spent becomes 0, so a second repair adds nothing: held 3 and spent 2 become 5 and 0.
    const auto giveBack = [](int& held, int& spent) {
        held =
            std::clamp(held, 0, LargestCount) + std::clamp(std::exchange(spent, 0), 0, MostSpent);
    };
    giveBack(data.revealCatToolCount, data.revealCatSpentOnLevel);
    giveBack(data.hintToolCount, data.hintSpentOnLevel);
}

bool RazizudiModel::TryRaise(bool& flag) {
    if (flag) return false;
    Change(flag, true);
    return true;
}

bool RazizudiModel::TryMarkCampaignLevelAttempted(int campaignLevel) {
    // With the mark at 5, levels 1 to 5 answer false and level 6 raises it.
    if (campaignLevel < 1 || campaignLevel <= Data.attemptedCampaignLevelHighWaterMark)
        return false;
    Change(Data.attemptedCampaignLevelHighWaterMark, campaignLevel);
    return true;
}

void RazizudiModel::SetCurrentLevel(int campaignLevel) {
    Change(Data.currentLevel, std::max(campaignLevel, 1));
}

void RazizudiModel::OnLevelWon(int campaignLevel) {
    // Winning level 2 again while at 4 gives max(4, 3), so 4 stays; winning 4 gives 5.
    SetCurrentLevel(std::max(Data.currentLevel, campaignLevel + 1));
}

int& RazizudiModel::CountOf(RazizudiTool tool) {
    return tool == RazizudiTool::Hint ? Data.hintToolCount : Data.revealCatToolCount;
}

int& RazizudiModel::SpentOf(RazizudiTool tool) {
    return tool == RazizudiTool::Hint ? Data.hintSpentOnLevel : Data.revealCatSpentOnLevel;
}

int RazizudiModel::GetToolCount(RazizudiTool tool) const {
    return tool == RazizudiTool::Hint ? Data.hintToolCount : Data.revealCatToolCount;
}

bool RazizudiModel::TryConsumeTool(RazizudiTool tool) {
    if (GetToolCount(tool) < 1) return false;
    Change(CountOf(tool), GetToolCount(tool) - 1);
    Change(SpentOf(tool), SpentOf(tool) + 1);
    return true;
}

void RazizudiModel::EndLevel() {
    Change(Data.revealCatSpentOnLevel, 0);
    Change(Data.hintSpentOnLevel, 0);
}

void RazizudiModel::AddTool(RazizudiTool tool, int count) {
    if (count > 0) Change(CountOf(tool), GetToolCount(tool) + count);
}
