/*
 * Gets the rating sheet ready with RequestReview and shows it with LaunchReview, which depends on
 * the answer kept from the first step.
 */
#include "services/device/GoogleViewMananger.h"

#include "engine/services/Platform.h"
#include "engine/services/Services.h"
#include "framework/core/Log.h"

void GoogleViewMananger::RequestReview(Action<bool> answer) {
    // A failed answer is kept too, so a later call gets false without a new request.
    if (request) return answer(request->IsDone());
    Services::Get().reviews->Request(On(this, [=, this](const ServiceAnswer& from) {
        request = from;
        if (!from.IsDone()) Log::Warning("RequestFlowOperation Fail.Reason:{0}", from.error);
        answer(from.IsDone());
    }));
}

void GoogleViewMananger::LaunchReview(Action<bool> answer) {
    if (!IsCanLaunch()) return;
    Services::Get().reviews->Show(
        On(this, [=](const ServiceAnswer& shown) { answer(shown.IsDone()); }));
}
