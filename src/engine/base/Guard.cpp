/*
 * Turns caught exceptions into error lines of the engine log, adding the call lines when the
 * exception is also a CallTrace.
 */
#include "engine/base/Guard.h"

#include "engine/base/CallTrace.h"
#include "engine/base/EngineLog.h"

void ReportError(std::string_view where, const std::exception& error) {
    const auto* calls = dynamic_cast<const CallTrace*>(&error);
    EngineLog::Error("{0}: {1}{2}", where, error.what(), calls ? calls->GetLines() : "");
}

void ReportUnknownError(std::string_view where) {
    EngineLog::Error("{0}: unknown error", where);
}
