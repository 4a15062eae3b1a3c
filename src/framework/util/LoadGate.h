// Counts the loads that a screen waits for. A load that fails or is given up counts as done, so a
// missing picture never keeps a screen from opening.
//
//   icon.Load(*image, address, gate.Add());
//   bool CheckInitComplete() override { return gate.IsOpen(); }
#pragma once

#include <memory>

#include "engine/base/Action.h"

class LoadGate {
public:
    // One more load. It is done when the action has run, or when its last copy is destroyed.
    Action<> Add();
    bool IsOpen() const { return *pending == 0; }
    // Forgets the loads so far; their late answers change nothing.
    void Reset() { pending = std::make_shared<int>(0); }

private:
    std::shared_ptr<int> pending = std::make_shared<int>(0);
};
