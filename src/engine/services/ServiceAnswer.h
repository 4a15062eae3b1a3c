// How a request to an outside service ended. All answers come on the main thread, in a later frame.
#pragma once

#include <string>

enum class Outcome { Done, Failed, Cancelled };

struct ServiceAnswer {
    Outcome outcome = Outcome::Done;
    std::string error;
    bool IsDone() const { return outcome == Outcome::Done; }
    static ServiceAnswer Failed(std::string why) { return {Outcome::Failed, std::move(why)}; }
    static ServiceAnswer Cancelled(std::string why = "cancelled") {
        return {Outcome::Cancelled, std::move(why)};
    }
};
