// The event during which the shop's six offers of diamonds are packages with a card pack on top.
#pragma once

#include <array>
#include <cstdint>
#include <optional>

#include "framework/core/Front.h"

class ShopExtraCards : public Front<ShopExtraCards> {
public:
    struct Run {
        std::int64_t endTime = 0;       // Unix seconds
        std::array<int, 6> products{};  // the ProductNameType of each offer, in the shop's order
        bool showsInfoButtons = true;
    };
    // None: the shop sells its own packages.
    virtual std::optional<Run> FindRun() const { return std::nullopt; }
};
