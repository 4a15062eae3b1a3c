// The main() of every test program. It fails a test that logs an error which it did not announce.
#include <set>

#include "engine/base/EngineLog.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
// Collects what is logged as an error while one test runs, and judges it when that test ends. A
// set keeps equal lines once, so a repeated error is reported once.
class ErrorWatch : public testing::EmptyTestEventListener, public Living {
    void OnTestStart(const testing::TestInfo&) override {
        errors.clear();
        announcedErrors.clear();
        const Action<LogLevel, std::string> hear = On(this, &ErrorWatch::Hear);
        // The same watch serves each test, so it asks first and is not added a second time.
        if (!EngineLog::Heard().Has(hear)) EngineLog::Heard().Add(hear);
    }

    void OnTestEnd(const testing::TestInfo&) override {
        std::set<std::string> unexpected = errors;
        for (const AnnouncedError& announced : announcedErrors) {
            const auto fits = [&](const std::string& error) {
                return error.find(announced.words) != error.npos;
            };
            // Fits are removed from the copy but looked for in the full set, so two announcements
            // may share one error.
            std::erase_if(unexpected, fits);
            if (announced.isRequired && std::none_of(errors.begin(), errors.end(), fits))
                ADD_FAILURE() << "This error was expected but not logged: " << announced.words;
        }
        for (const std::string& error : unexpected) ADD_FAILURE() << "Unexpected error: " << error;
    }

    void Hear(LogLevel level, std::string line) {
        if (level == LogLevel::Error) errors.insert(std::move(line));
    }

    std::set<std::string> errors;
};
}  // namespace

int main(int count, char** arguments) {
    testing::InitGoogleMock(&count, arguments);
    // GoogleTest owns the listener from here and deletes it.
    testing::UnitTest::GetInstance()->listeners().Append(new ErrorWatch);
    return RUN_ALL_TESTS();
}
