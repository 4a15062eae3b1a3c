// Works that the start waits for, side by side. One ends when its action runs, when nobody holds
// that action any longer, or when it takes too long: nothing waits for ever.
//
//   const Action<> done = works.Begin("cloud save");
//   cloud.Fetch(done);
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Action.h"

class PendingWorks {
public:
    static constexpr double LongestWork = 15;  // seconds

    // Returns the action that ends the work; only its first call counts.
    Action<> Begin(std::string name);
    // Ends those that take too long.
    void Update(double seconds);
    void Clear() { works.clear(); }

    int PendingCount() const;
    int TotalCount() const { return static_cast<int>(works.size()); }
    float DonePart() const;  // 1 when nothing pends

private:
    struct Work {
        std::string name;
        double waited = 0;
        bool isDone = false;
    };
    std::vector<std::shared_ptr<Work>> works;
};
