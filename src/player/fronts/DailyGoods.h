// What the board's shop has to sell, drawn anew at each call. Without a board: nothing.
#pragma once

#include <vector>

#include "framework/core/Front.h"

class DailyGoods : public Front<DailyGoods> {
public:
    virtual std::vector<int> DrawArea1() const { return std::vector<int>(6); }
    // By what the orders need; 0 for a place that nothing fits.
    virtual std::vector<int> DrawArea2() const { return std::vector<int>(6); }
};
