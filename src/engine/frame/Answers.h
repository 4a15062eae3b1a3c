// Answers to whoever asked: always on the main thread, always in a later frame than the question,
// in the order in which they were given.
#pragma once

#include <functional>

#include "engine/base/Action.h"

namespace Answers {
// Runs at the answer step of the next frame.
void Later(Action<> answer);
// Runs `work` on a worker thread and then `answer` on the main thread, whatever became of the work:
// an error that leaves it is logged. The two share what they exchange through a shared_ptr; `work`
// holds no Ref and no Action, since those are not for threads.
void Work(std::function<void()> work, Action<> answer);

// For the engine: how many threads work. With none, work is done on the main thread right before
// its answer is due, so that tests see the same order every time.
void Start(int workers);
// Runs what is due.
void Deliver();
// Lets running work finish, joins the workers and drops every answer.
void Stop();
}  // namespace Answers
