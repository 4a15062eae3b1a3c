// What the outside services do in a test. Without a word they answer well in the next frame.
//
//   ServiceScript script;
//   script.Fail("documents.Read");            every call from now on
//   script.Delay("signIn.SignIn", 3);         seconds of game time
//   script.Hold("ads.Load");                  never, until
//   script.Release("ads.Load");               which may come in any order
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/services/ServiceAnswer.h"

class ServiceScript : public Living {
public:
    void Fail(const std::string& call, const std::string& error = "the test wants it");
    void Cancel(const std::string& call);  // as a player who closes a sheet
    void Succeed(const std::string& call);
    void Delay(const std::string& call, double seconds) { plans[call].delay = seconds; }
    void Hold(const std::string& call) { plans[call].held = true; }
    void Release(const std::string& call);
    int CountOf(const std::string& call) const;

    // For the scripted clients: does the call when its time has come, or tells its failure.
    using Work = std::function<void()>;
    using Failure = std::function<void(ServiceAnswer)>;
    void Run(const std::string& call, Work work, Failure failure);

private:
    struct Plan {
        ServiceAnswer answer;
        double delay = 0;
        bool held = false;
        int count = 0;
        std::vector<std::pair<Work, Failure>> waiting;
    };
    void DoAfter(double until, const std::string& call, Work work, Failure failure);
    void Do(const std::string& call, const Work& work, const Failure& failure);
    std::map<std::string, Plan> plans;
};
