// Answers to whoever asked: always on the main thread, always in a later frame than the question,
// in the order in which they were given.
#pragma once

#include <functional>

#include "engine/base/Action.h"

namespace Answers {
// Runs at the answer step of the next frame.
void Later(Action<> answer);
// Runs `work` on a worker thread and then `answer` on the main thread. The two share what they
// exchange through a shared_ptr; `work` holds no Ref and no Action, since those are not for threads.
void Work(std::function<void()> work, Action<> answer);

// For the engine: runs what is due; drops everything and joins the workers.
void Deliver();
void Stop();
}  // namespace Answers
