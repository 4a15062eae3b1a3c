/*
 * Works out the current time from the reply of a time service, or from the device's clock as long
 * as there is no usable reply. ServerClock sends the question, notes when it did so and keeps the
 * server's seconds. The readings add the time elapsed since the question, then the saved offset.
 * They take their moment from ServerClock::Now, so that code which holds a moment gets the same
 * time from several readings in a row.
 */
#include "framework/core/TimeUtil.h"

#include "engine/data/Json.h"
#include "engine/frame/Clock.h"
#include "engine/services/Http.h"
#include "engine/services/Preferences.h"
#include "framework/core/HeldTime.h"
#include "framework/core/Log.h"
#include "framework/core/Singleton.h"
#include "framework/util/Settings.h"

namespace {
constexpr double RequestTimeLimit = 5;
constexpr double LongestHold = 1;
constexpr const char* OffsetPreference = "LocalTimeOffset";

// Both clocks are read when a Moment is made, so elapsed time and date belong to the same instant.
struct Moment {
    double unscaledTime = Clock::UnscaledTime();
    DateTime utc = Clock::UtcNow();
};

class ServerClock : public Singleton<ServerClock> {
public:
    void Ask() {
        const std::string address = Settings::Get("TimeService");
        isAsked = true;
        isAnswered = false;
        isFinished = address.empty();  // an installation need not have a time service
        askedAt = Clock::UnscaledTime();
        if (isFinished) return;
        // A good answer that comes more than 10 seconds after the question, twice the limit, is
        // dropped and the question sent again. The new Ask also resets askedAt, from which the
        // elapsed time is counted.
        Http::Get(address, RequestTimeLimit, On(this, [this, address](const HttpAnswer& answer) {
                      // The device slept, and nobody knows whether before the server was asked.
                      if (answer.Succeeded() && Elapsed() > 2 * RequestTimeLimit) return Ask();
                      if (!answer.Succeeded()) {
                          return Fail(address,
                                      Format("{0} (status {1})", answer.error, answer.status));
                      }
                      try {
                          // Take throws on a reply without a usable time, so that case ends in
                          // Fail just like malformed JSON.
                          Take(Json::Parse(answer.body));
                      } catch (const std::exception& error) {
                          Fail(address, error.what());
                      }
                  }));
    }
    // Seconds since the question, as the device counts them whatever its date says.
    double Elapsed(const Moment& at = {}) const { return at.unscaledTime - askedAt; }

    // Holders share one Moment. Only a weak pointer is kept here, so the hold ends when the last
    // holder lets go.
    std::shared_ptr<const Moment> Hold() {
        std::shared_ptr<const Moment> moment = held.lock();
        if (!moment) held = moment = std::make_shared<const Moment>();
        return moment;
    }
    // A held moment counts for less than one second. Held at 100.0, it is still returned at 100.5,
    // but at 101.0 the present is.
    Moment Now() const {
        const std::shared_ptr<const Moment> moment = held.lock();
        const Moment present;
        return moment && present.unscaledTime - moment->unscaledTime < LongestHold ? *moment
                                                                                   : present;
    }

    // The preference is read once and then kept in memory; SetOffset updates both.
    int GetOffset() {
        if (!offset) offset = Preferences::GetInt(OffsetPreference, 0);
        return *offset;
    }
    void SetOffset(int seconds) {
        Preferences::SetInt(OffsetPreference, seconds);
        offset = seconds;
    }

    bool isAsked = false;
    bool isFinished = false;
    bool isAnswered = false;
    std::int64_t serverTime = 0;  // in seconds, when the question was sent

private:
    void Take(const Json& reply) {
        const Json* time = reply.Find("servertimestamp");
        // A missing field and a value that is not a whole number both become 0, which the next
        // line refuses.
        const std::int64_t milliseconds = time ? time->AsWhole().value_or(0) : 0;
        if (milliseconds <= 0) throw JsonError("no time in the reply");
        serverTime = milliseconds / 1000;
        isFinished = isAnswered = true;
    }
    void Fail(const std::string& address, const std::string& why) {
        isFinished = true;
        Log::Error("Failed to fetch time from {0}: {1}", address, why);
    }

    double askedAt = 0;
    std::weak_ptr<const Moment> held;
    std::optional<int> offset;
};

ServerClock& Server() {
    return ServerClock::Instance();
}
}  // namespace

void TimeUtil::RequestServerTime() {
    Server().Ask();
}

bool TimeUtil::RequestFinished() {
    return Server().isFinished;
}

bool TimeUtil::HasServerTime() {
    return Server().isAnswered;
}

TimeUtil::HeldTime TimeUtil::Hold() {
    return Server().Hold();
}

std::int64_t TimeUtil::GetRecentTimeStampInSeconds() {
    const Moment now = Server().Now();
    // The elapsed seconds are cut to whole ones. With a server time of 1000, 12.5 seconds elapsed
    // and an offset of 60 the result is 1072.
    const std::int64_t time =
        HasServerTime() ? Server().serverTime + static_cast<std::int64_t>(Server().Elapsed(now))
                        : now.utc.UnixSeconds();
    return time + Server().GetOffset();
}

std::int64_t TimeUtil::GetRecentTimeStampInMilliSeconds() {
    return GetRecentTimeStampInSeconds() * 1000 +
           static_cast<std::int64_t>(GetRecentTimeStamp_FractionalPart() * 1000);
}

double TimeUtil::GetRecentTimeStamp_FractionalPart() {
    const Moment now = Server().Now();
    if (!HasServerTime()) {
        return static_cast<double>(now.utc.Ticks() % DateTime::TicksPerSecond) /
               DateTime::TicksPerSecond;
    }
    const double elapsed = Server().Elapsed(now);
    return elapsed - std::floor(elapsed);
}

DateTime TimeUtil::UtcNow() {
    // The early reading is only logged. It still returns a time, which is the device's until the
    // answer arrives.
    if (Server().isAsked && !RequestFinished()) Log::Error("Server Time Not Aquired");
    return DateTime::FromUnixSeconds(GetRecentTimeStampInSeconds());
}

DateTime TimeUtil::Now() {
    return UtcNow().ToLocal();
}

int TimeUtil::LocalTimeOffsetInSenconds() {
    return Server().GetOffset();
}

void TimeUtil::SetLocalTimeOffset(int seconds) {
    Server().SetOffset(seconds);
}
