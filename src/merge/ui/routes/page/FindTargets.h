// Where the player can get a prop. Generators on the board come first, then a single one that is
// stored or waits in the order bar, then parts of generators on the board.
#pragma once

#include <optional>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

class PropLogic;

struct FindTargetInfo {
    enum class Where { Board, Storage, RewardArea };
    Where where = Where::Board;
    int propId = 0;
    Vector2 worldPos;
    Ref<PropLogic> propLogic;  // on the board
};

// What the search asks about the player's props.
class PropWhereabouts {
public:
    virtual ~PropWhereabouts() = default;
    virtual std::vector<FindTargetInfo> OnBoard(int propId) const = 0;  // those that can be used
    virtual std::optional<FindTargetInfo> PutAway(int propId) const = 0;
};

constexpr int MaxFindTargets = 5;
// `sources` give the prop; the last one is the best.
std::vector<FindTargetInfo> CollectFindTargets(const std::vector<int>& sources,
                                               const PropWhereabouts& props);
