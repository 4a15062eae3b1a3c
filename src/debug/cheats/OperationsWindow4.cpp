#include "debug/cheats/OperationsWindow4.h"

#include "events/bingo/WC26FlipBingoDebug.h"
#include "services/device/GooglePlayServiceManager.h"

void OperationsWindow4::OnDrawScrollableWindow(DebugPage& page) {
    page.Button("尝试Authenticate", [] { GooglePlayServiceManager::Instance().Authenticate(); });
    page.Row({{"Bingo: open", [] { WC26FlipBingoDebug::EnsureScheduleAndOpenFlipBingoMenu(); }},
{"Bingo: tokens + 100", [] { WC26FlipBingoDebug::AddDebugTokens(100); }}});
}
