// The screen of the main board, where rewards have to do with it. Without one: as it is elsewhere.
#pragma once

#include <optional>

#include "engine/scene/Transform.h"
#include "framework/core/Front.h"

class BoardScreen : public Front<BoardScreen> {
public:
    struct Dish {
        Vector2 place;        // in the world
        Ref<Transform> view;  // what can be seen of the order bar
    };
    // Where the dish stands that the order wave fills, while the board is open.
    virtual std::optional<Dish> GetSilverDish() const { return std::nullopt; }
    // How large the counters at the top are, on a screen of this size.
    virtual float GetTopScale(Vector2 /*viewport*/) const { return 1; }
};
