// How far the player is with what an order asks for, and where that puts its card in the bar.
#pragma once

#include <vector>

struct MergeItemData;

enum class CookingState { None, Cooking, Cooked };

struct OrderTarget {
    int propId = 0;
    int need = 0;
    int have = 0;  // what could be handed in now, from wherever it is
    CookingState cooking = CookingState::None;

    bool IsMet() const { return have >= need; }
    // It is met, or will be by what the instruments are making.
    bool IsEnough() const;
};

struct OrderTargets {
    std::vector<OrderTarget> all;

    // On the live board, in the storage and in instruments.
    static OrderTargets Count(const std::vector<MergeItemData>& recipe);

    bool AreMet() const;
    float FinishProgress() const;  // 0 to 1; each prop counts
    float SortProgress() const;    // 0 to 1; only what is whole or in an instrument counts
    // The highest stands first: the order that is nearest to being served, among equals the older.
    float SortValue(int orderId) const;
};
