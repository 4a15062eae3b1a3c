// Compiles the main line of orders. content/orders/MainLine.csv is one sheet to its reader; the
// game gets a small graph that it always keeps, and the orders in chunks that it loads as the
// player comes to them.
#pragma once

#include <string>
#include <vector>

#include "merge/orders/DTMergeTaskGraph.h"
#include "merge/orders/MergeTaskData.h"

#include "../Report.h"

namespace content {

// Within the source folder.
inline constexpr const char* MainLineFile = "orders/MainLine.csv";

class Compiler;
void CompileOrders(Compiler& compiler);

// A line of the sheet: an order, and what must be done before it.
struct OrderRow : MergeTaskData {
    std::vector<int> after;
    FIELDS_AFTER(OrderRow, MergeTaskData, after)
};
struct OrderSheet {
    std::vector<OrderRow> orders;
    FIELDS(OrderSheet, orders)
};

struct OrderLine {
    DTMergeTaskGraph graph;
    std::vector<DTMergeTaskDataChunk> chunks;
};
// Reports orders that nobody can reach, because what must be done before them is missing or waits
// for them in turn.
OrderLine ReadOrderLine(const std::string& file, const std::string& sheet, int ordersPerChunk,
                        Report& report);

}  // namespace content
