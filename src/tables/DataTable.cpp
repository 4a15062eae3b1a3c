/*
 * Reads a table's record in up to two attempts, first the binary asset and then the JSON text.
 * ReadData() packs the name and both callbacks into a Reading, which is passed along by value
 * until Keep() reports success or FromJson() reports failure. A record joins the list only once it
 * has been read completely, so a failed read leaves the earlier one in force.
 */
#include "tables/DataTable.h"

#include "engine/data/RecordBinary.h"
#include "engine/data/RecordText.h"
#include "framework/core/Log.h"

namespace {
// Lets go of an asset whose table is gone.
constexpr auto Drop = [](AssetRequest request) { request.Release(); };
}  // namespace

struct DataTableBase::Reading {
    std::string assetName;
    Action<TableRead> success, failure;
};

void DataTableBase::ReadData(const std::string& assetName, Action<TableRead> success,
                             Action<TableRead> failure) {
    isLoading = true;
    const Reading reading{assetName, std::move(success), std::move(failure)};
    Assets::Load(
        AssetKind::Bytes, "MemoryPack/" + assetName,
        On(
            this, [this, reading](AssetRequest request) { FromBinary(request, reading); }, Drop));
}

void DataTableBase::FromBinary(const AssetRequest& answer, const Reading& reading) {
    AssetRequest request = answer;
    if (request.Succeeded()) {
        isLoading = false;
        std::shared_ptr<void> record = kind.newRecord();
        std::string error;
        try {
            // A false result and an exception both end up in error, and the half-filled record is
            // dropped with this scope.
            if (!RecordBinary::Read(kind.fields(), record.get(), *request.GetBytes()))
                error = "no record";
        } catch (const std::exception& damage) {
            error = damage.what();
        }
        request.Release();
        if (error.empty()) return Keep(std::move(record), reading);
        Log::Error("Deserialize MemoryPack {0} failed: {1}", reading.assetName, error);
    }
    // Reached by a missing binary without a message, and by a damaged one after the log entry
    // above. The caller hears of neither, as the text may still succeed.
    request.Release();
    Assets::Load(
        AssetKind::Bytes, reading.assetName,
        On(
            this, [this, reading](AssetRequest request) { FromJson(request, reading); }, Drop));
}

void DataTableBase::FromJson(const AssetRequest& answer, const Reading& reading) {
    AssetRequest request = answer;
    isLoading = false;
    std::shared_ptr<void> record;
    if (request.Succeeded()) {
        try {
            record = kind.newRecord();
            RecordText::FromJson(kind.fields(), record.get(), Json::Parse(*request.GetBytes()));
        } catch (const std::exception& damage) {
            // Parsing may have filled some rows already; without the reset they would be kept as a
            // good record.
            record.reset();
            Log::Error("Deserialize {0} failed: {1}", reading.assetName, damage.what());
        }
    }
    request.Release();
    if (record) return Keep(std::move(record), reading);
    Log::Error("load {0} dataTable fail", reading.assetName);
    reading.failure({reading.assetName, nullptr});
}

void DataTableBase::Keep(std::shared_ptr<void> record, const Reading& reading) {
    // Added before success is told, so that the callback already finds the new record through
    // Record().
    records.push_back(std::move(record));
    reading.success({reading.assetName, Record()});
}
