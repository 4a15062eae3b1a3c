/*
 * Turns the sheet of orders into a graph of what waits for what and into chunks of order data,
 * both written in binary form. CompileOrders has ReadOrderLine fill graph and chunks in one pass
 * over the rows, after which CheckReach looks for orders that can never come. If this adds an
 * error to the report, no job is queued.
 */
#include "OrderStep.h"

#include <set>

#include "../Compiler.h"
#include "../tables/TableStep.h"
#include "engine/base/Format.h"
#include "engine/data/RecordBinary.h"

namespace fs = std::filesystem;

namespace content {

namespace {

// Repeats rounds until one adds nothing. Only orders of the sheet enter `reached`, so a need that
// is missing there is never met, and two orders that need each other both stay out.
void CheckReach(const DTMergeTaskGraph& graph, const std::string& file, Report& report) {
    std::set<int> reached;
    std::size_t before = 0;
    do {  // in each round those open whose needs are met
        before = reached.size();
        for (const int id : graph.orderedTaskIds)
            if (std::ranges::all_of(graph.GetPreposeIds(id),
                                    [&](int need) { return reached.contains(need); }))
                reached.insert(id);
    } while (reached.size() > before);
    for (const int id : graph.orderedTaskIds)
        if (!reached.contains(id))
            report.Error({file, 0, "after"},
                         "order " + std::to_string(id) + " can never come: see what it waits for");
}

}  // namespace

OrderLine ReadOrderLine(const std::string& file, const std::string& sheet, int ordersPerChunk,
                        Report& report) {
    const std::string bytes =
        CompileTable(TableKind::Of<OrderSheet>(), {{file, "orders", sheet}}, report);
    const auto rows = RecordBinary::Read<OrderSheet>(bytes);
    OrderLine line;
    line.graph.tasksPerChunk = ordersPerChunk;
    line.graph.totalTaskCount = static_cast<int>(rows->orders.size());
    line.graph.storedTaskCount = line.graph.totalTaskCount;
    for (const OrderRow& row : rows->orders) {
        const int place = static_cast<int>(line.graph.orderedTaskIds.size());
        line.graph.orderedTaskIds.push_back(row.ID);
        if (!row.after.empty()) line.graph.explicitPreposes.push_back({row.ID, row.after});
        // With 50 to a chunk, row 0 opens chunk 0 and row 50 opens chunk 1 with first place 50.
        // Row 0 always opens one, so back() below has a chunk to give. `ordersPerChunk` must not
        // be zero.
        if (place % ordersPerChunk == 0)
            line.chunks.push_back({static_cast<int>(line.chunks.size()), place, {}});
        line.chunks.back().mergeTaskData.push_back(row);
    }
    CheckReach(line.graph, file, report);
    return line;
}

void CompileOrders(Compiler& compiler) {
    constexpr int OrdersPerChunk = 50;
    const fs::path file = compiler.Source() / MainLineFile;
    if (!fs::exists(file)) return;
    // The report is shared and may hold errors already, so the count is compared with this one and
    // not with zero.
    const int errors = compiler.Errors().Errors();
    const OrderLine line =
        ReadOrderLine(compiler.NameOf(file), ReadWhole(file), OrdersPerChunk, compiler.Errors());
    if (compiler.Errors().Errors() != errors) return;

    std::vector<Job> jobs;
    const auto add = [&](const std::string& name, const std::string& bytes) {
        // Name and bytes are copied into the job, since the bytes passed in are temporaries that
        // are gone before it runs.
        jobs.push_back({name, Fingerprint().Add(bytes),
                        [name, bytes](Output& output) { output.Write(name + ".bytes", bytes); }});
    };
    add("MergeTaskGraphMP/DTMergeTaskGraph", RecordBinary::Write(line.graph));
    for (const DTMergeTaskDataChunk& chunk : line.chunks)
        add(Format("MergeTaskMP/DTMergeTaskData_Chunk{0:D3}", chunk.chunkIndex),
            RecordBinary::Write(chunk));
    compiler.Run(std::move(jobs));
}

}  // namespace content
