/*
 * Looks at the live board again and again through delayed tasks until its props rest or the
 * retries run out.
 */
#include "merge/board/WhenAtRest.h"

#include "framework/core/Log.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/MergeComponent.h"
#include "ui/MaskToken.h"

namespace {
constexpr float RetrySeconds = 0.2f;

void Try(int retryTimes, int retryLimit, const Action<>& go) {
    if (!go.Alive()) return;
    // With a limit of 2, looks 0 to 2 may wait and look 3 runs `go` regardless, after about 0.6 s.
    if (retryTimes > retryLimit || GameManager::Merge->CheckAllPropStatic()) return go();

    Log::Warning("CheckAllPropStatic failed ShowGlobalMask retryTimes = {0}", retryTimes);
    const auto mask = std::make_shared<MaskToken>(GlobalMaskReason::OpenUIForm);
    GameManager::Task->AddDelayTriggerTask(RetrySeconds, Always([=] {
                                               Log::Warning("Hide ShowGlobalMask");
                                               // Dropped first, because the next look puts up a
                                               // mask of its own if it has to wait.
                                               mask->Drop();
                                               Try(retryTimes + 1, retryLimit, go);
                                           }));
}
}  // namespace

void WhenAtRest(int retryLimit, Action<> go) {
    Try(0, retryLimit, go);
}
