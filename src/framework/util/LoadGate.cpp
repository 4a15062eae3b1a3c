/*
 * Add ties each load to a PendingLoad shared by the copies of its action. That holds the count it
 * raised, so after Reset it lowers the old one.
 */
#include "framework/util/LoadGate.h"

namespace {
class PendingLoad {
public:
    explicit PendingLoad(std::shared_ptr<int> count) : count(std::move(count)) { ++*this->count; }
    PendingLoad(const PendingLoad&) = delete;
    ~PendingLoad() { Finish(); }

    void Finish() {
        // Emptying the pointer lets the destructor follow an explicit Finish without counting
        // twice.
        if (count) --*std::exchange(count, nullptr);
    }

private:
    std::shared_ptr<int> count;
};
}  // namespace

Action<> LoadGate::Add() {
    return Always([load = std::make_shared<PendingLoad>(pending)] { load->Finish(); });
}
