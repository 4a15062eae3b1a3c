#include "debug/cheats/OperationsWindow4.h"

#include "services/device/GooglePlayServiceManager.h"

void OperationsWindow4::OnDrawScrollableWindow(DebugPage& page) {
    page.Button("尝试Authenticate", [] { GooglePlayServiceManager::Instance().Authenticate(); });
}
