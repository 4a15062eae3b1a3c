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
// What waits for a network works apart, so that files need not wait for it. Uploads are finished also
// when the game ends.
enum class Lane { Files, Network, Uploads };
void Work(std::function<void()> work, Action<> answer, Lane lane = Lane::Files);
// Long work asks this now and then, and gives up when it is true.
bool IsStopping();

// For the engine. Without workers, work is done on the main thread right before its answer is due,
// so that tests see the same order every time.
enum class Workers { None, Threads };
void Start(Workers workers);
// Runs what is due.
void Deliver();
// Waits for running work to end and drops every answer. Uploads go on.
void Stop();
// Waits for the uploads, but not for longer than a second after Stop.
void FinishUploads();
}  // namespace Answers
