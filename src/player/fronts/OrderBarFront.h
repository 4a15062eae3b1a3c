// The order bar of the board, where rewards come out of it. Without one: from nowhere.
#pragma once

#include <optional>

#include "engine/scene/Transform.h"
#include "framework/core/Front.h"

class OrderBarFront : public Front<OrderBarFront> {
public:
    struct Dish {
        Vector2 place;        // in the world
        Ref<Transform> view;  // what can be seen of the bar
    };
    // Where the dish stands that the order wave fills, while the board is open.
    virtual std::optional<Dish> GetSilverDish() const { return std::nullopt; }
};
