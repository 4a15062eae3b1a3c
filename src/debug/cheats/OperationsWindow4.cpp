/*
 * Offers one-press calls to the sign-in service, the team ranking and the bingo. The page keeps no
 * state of its own: captions and actions ask the singletons afresh, and what the LoadingCount and
 * reset buttons find goes to the log.
 */
#include "debug/cheats/OperationsWindow4.h"

#include "engine/base/EngineLog.h"
#include "events/bingo/WC26FlipBingoDebug.h"
#include "events/teamrank/WC26RankModel.h"
#include "services/device/GooglePlayServiceManager.h"

namespace {
constexpr int DebugModes = 10;

WC26RankModel& Rank() {
    return WC26RankModel::Instance();
}

// The address is read after the reset, so the log shows the one now in force.
void ResetAccount() {
    Rank().DebugResetMyDataAddr();
    EngineLog::Info("重置线上账号，当前地址={0}", Rank().MyDataAddr());
}
}  // namespace

void OperationsWindow4::OnDrawScrollableWindow(DebugPage& page) {
    page.Button("尝试Authenticate", [] { GooglePlayServiceManager::Instance().Authenticate(); });
    // Steps through 0 to 9: 3 gives 4, and 9 gives 0. The inner remainder comes before the + 1, so
    // even the largest int cannot overflow.
    page.Button(Format("Debug模式={0}", Rank().DebugModel()),
                [] { Rank().SetDebugModel((Rank().DebugModel() % DebugModes + 1) % DebugModes); });
    page.Button("手动Sync", [] { Rank().ForceSyncData(); });
    page.Button("得分 + 100", [] { Rank().AddScore(100); });
    page.Button("查看LoadingCount",
                [] { EngineLog::Info("LoadingCount = {0}", Rank().LoadingCount()); });
    page.Button("清空LoadingCount", [] { Rank().ResetLoadingCount(); });
    page.Button("重置线上账号", [] { ResetAccount(); });
    page.Button("Install a made-up final result", [] { Rank().DebugInstallFinalResult(); });
    page.Row({{"Bingo: open", [] { WC26FlipBingoDebug::EnsureScheduleAndOpenFlipBingoMenu(); }},
              {"Bingo: tokens + 100", [] { WC26FlipBingoDebug::AddDebugTokens(100); }}});
}
