// How far the player has come in the chain of orders. Without orders: nowhere yet.
#pragma once

#include <optional>

#include "framework/core/Front.h"

class OrderProgress : public Front<OrderProgress> {
public:
    virtual std::optional<int> SmallestCurrentOrderID() const { return std::nullopt; }
    virtual std::optional<int> LargestFinishedOrderID() const { return std::nullopt; }
};
