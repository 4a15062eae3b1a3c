// How the built-in clients answer: the work is done on a worker thread, an error becomes a failure.
#pragma once

#include <exception>
#include <memory>
#include <utility>

#include "engine/frame/Answers.h"
#include "engine/services/ServiceAnswer.h"

// `work` gives a T for the answer.
template <class T, class Work>
void AskWorker(Work work, Action<ServiceAnswer, T> answer,
               Answers::Lane lane = Answers::Lane::Network) {
    auto result = std::make_shared<std::pair<ServiceAnswer, T>>();
    Answers::Work(
        [=] {
            try {
                result->second = work();
            } catch (const std::exception& error) {
                result->first = ServiceAnswer::Failed(error.what());
            }
        },
        Always([=] { answer(result->first, result->second); }), lane);
}

// `work` gives the answer itself.
template <class Work>
void AskWorker(Work work, Action<ServiceAnswer> answer,
               Answers::Lane lane = Answers::Lane::Network) {
    AskWorker<ServiceAnswer>(work,
                             Action<ServiceAnswer, ServiceAnswer>(Always(
                                 [=](const ServiceAnswer& failure, const ServiceAnswer& result) {
                                     answer(failure.IsDone() ? result : failure);
                                 })),
                             lane);
}
