#include "engine/base/Guard.h"

#include "engine/base/EngineLog.h"

void ReportError(std::string_view where, const std::exception& error) {
    EngineLog::Error("{0}: {1}", where, error.what());
}

void ReportUnknownError(std::string_view where) {
    EngineLog::Error("{0}: unknown error", where);
}
