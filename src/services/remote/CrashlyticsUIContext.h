// Tells crash reports which screens were open.
#pragma once

#include <string>

namespace CrashlyticsUIContext {
void OnUIFormShown(const std::string& name);
void OnUIFormHidden(const std::string& name);
void Reset();
}  // namespace CrashlyticsUIContext
