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

class Compiler;
void CompileOrders(Compiler& compiler);

struct OrderLine {
    DTMergeTaskGraph graph;
    std::vector<DTMergeTaskDataChunk> chunks;
};
// Reports orders that nobody can reach, because what must be done before them is missing or waits
// for them in turn.
OrderLine ReadOrderLine(const std::string& file, const std::string& sheet, int ordersPerChunk,
                        Report& report);

}  // namespace content
