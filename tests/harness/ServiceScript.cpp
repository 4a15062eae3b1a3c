/*
 * Keeps one plan per call name, made on first use, and passes the scripted clients' calls through
 * it in Run: counted first, then held back, delayed or carried out. The answer is read only when a
 * call is finally done, so Fail, Cancel or Succeed also decides about calls that are still
 * waiting.
 */
#include "tests/harness/ServiceScript.h"

#include "engine/frame/Answers.h"
#include "engine/frame/Clock.h"

void ServiceScript::Fail(const std::string& call, const std::string& error) {
    plans[call].answer = ServiceAnswer::Failed(error);
}
void ServiceScript::Cancel(const std::string& call) {
    plans[call].answer = ServiceAnswer::Cancelled();
}
void ServiceScript::Succeed(const std::string& call) {
    plans[call].answer = {};
}

void ServiceScript::Release(const std::string& call) {
    Plan& plan = plans[call];
    plan.held = false;
    // The list is emptied before the loop, so work that holds and runs the same call again adds to
    // a fresh list. Released calls skip the delay.
    for (auto& [work, failure] : std::exchange(plan.waiting, {})) Do(call, work, failure);
}

int ServiceScript::CountOf(const std::string& call) const {
    const auto found = plans.find(call);
    return found == plans.end() ? 0 : found->second.count;
}

void ServiceScript::Run(const std::string& call, Work work, Failure failure) {
    Plan& plan = plans[call];
    ++plan.count;
    if (plan.held) {
        plan.waiting.emplace_back(std::move(work), std::move(failure));
    } else {
        DoAfter(Clock::UnscaledTime() + plan.delay, call, std::move(work), std::move(failure));
    }
}

void ServiceScript::DoAfter(double until, const std::string& call, Work work, Failure failure) {
    if (Clock::UnscaledTime() >= until) return Do(call, work, failure);
    Answers::Later(On(this, [=, this] { DoAfter(until, call, work, failure); }));
}

void ServiceScript::Do(const std::string& call, const Work& work, const Failure& failure) {
    const ServiceAnswer answer = plans[call].answer;
    if (answer.IsDone()) {
        work();
    } else {
        Answers::Later(Always([=] { failure(answer); }));
    }
}
