// A tool of the player's that gets an empty generator going again, and where it lies.
#pragma once

#include <optional>

#include "engine/base/Ref.h"

class PropLogic;

struct HelperProp {
    // Both in the order of preference.
    enum class Kind { AddTimes = 1, SingleAccelerator, Hourglass };
    enum class Source { Board = 1, Additional, Storage };

    Kind kind{};
    Source source{};
    int propId = 0;
    Ref<PropLogic> onBoard;
    int storageIndex = -1;
    bool operator==(const HelperProp&) const = default;

    // Of the best kind that the player has, from the nearest place, the weakest one.
    static std::optional<HelperProp> FindPreferred();
    // Uses it up. False when it is no longer where it was, or the generator refuses it.
    bool UseOn(PropLogic& generator) const;
};
