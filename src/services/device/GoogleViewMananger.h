// The platform's own rating sheet, for those who ask for it in two steps:
//
//   reviews.RequestReview(On(this, [this] {
//       if (GoogleViewMananger::Instance().IsCanLaunch()) ...LaunchReview(...)
//   }));
#pragma once

#include <optional>

#include "engine/base/Action.h"
#include "engine/services/ServiceAnswer.h"
#include "framework/core/Singleton.h"

class GoogleViewMananger : public Singleton<GoogleViewMananger> {
public:
    // The platform is asked once a run; later callers get the same answer.
    void RequestReview(Action<bool> answer);
    bool IsCanLaunch() const { return request && request->IsDone(); }
    // Told when the sheet is closed. Without a successful request nothing happens, and nobody is
    // told.
    void LaunchReview(Action<bool> answer);

private:
    std::optional<ServiceAnswer> request;
};
