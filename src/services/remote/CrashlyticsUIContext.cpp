/*
 * Keeps the names of the open screens and gives them to crash reports as one key, while each
 * opening and hiding also leaves a log line. The key is rewritten only when its text changes.
 */
#include "services/remote/CrashlyticsUIContext.h"

#include <set>

#include "engine/services/CrashReports.h"
#include "engine/services/Services.h"
#include "framework/core/Singleton.h"
#include "services/device/SystemInfoManager.h"

namespace {
constexpr std::size_t MaxVisibleUILength = 900;

struct VisibleScreens : Singleton<VisibleScreens> {
    std::set<std::string> names;
    std::string told = "None";
};

// Compares the text after it was cut, so a change beyond the first 900 characters is not sent
// again.
void Tell(const std::string& text) {
    std::string& told = VisibleScreens::Instance().told;
    if (text == told) return;
    told = text;
    Services::Get().crashReports->SetKey("VisibleUI", text);
}

// The set keeps names sorted, so the text does not show the order of opening: Shop and then Map
// gives "Map|Shop".
void TellNames() {
    std::string text;
    for (const std::string& name : VisibleScreens::Instance().names)
        text += (text.empty() ? "" : "|") + name;
    Tell(text.empty() ? "None" : text.substr(0, MaxVisibleUILength));
}

bool IsTold(const std::string& name) {
    return !name.empty() && !SystemInfoManager::IsNeedLessAnalyticsDevice();
}
}  // namespace

void CrashlyticsUIContext::OnUIFormShown(const std::string& name) {
    if (!IsTold(name)) return;
    Services::Get().crashReports->Log("OpenUIForm " + name);
    if (VisibleScreens::Instance().names.insert(name).second) TellNames();
}

void CrashlyticsUIContext::OnUIFormHidden(const std::string& name) {
    if (!IsTold(name)) return;
    Services::Get().crashReports->Log("HideUIForm " + name);
    if (VisibleScreens::Instance().names.erase(name) > 0) TellNames();
}

void CrashlyticsUIContext::Reset() {
    VisibleScreens::Instance().names.clear();
    Tell("None");
}
