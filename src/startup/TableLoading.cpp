/*
 * Requests the tables and judges by their records whether they have come. Start can be called
 * repeatedly, since it skips tables that are loaded or on their way.
 */
#include "startup/TableLoading.h"

#include "framework/core/Log.h"
#include "startup/downloads/DownloadFailedPopup.h"
#include "tables/DataTableComponent.h"

void TableLoading::Start() {
    ++attempts;
    for (const TableKind& kind : AllTables()) {
        DataTableBase* table = GameManager::DataTable->GetDataTable(kind);
        if (!table) table = &GameManager::DataTable->CreateDataTable(kind);
        if (table->Record() || table->IsLoading()) continue;
        table->ReadData(kind.name, {}, On(this, [this, name = kind.name] { OnFailure(name); }));
    }
}

std::string TableLoading::FirstMissing() {
    for (const TableKind& kind : AllTables()) {
        const DataTableBase* table = GameManager::DataTable->GetDataTable(kind);
        if (!table || !table->Record()) return kind.name;
    }
    return {};
}

void TableLoading::OnFailure(const std::string& table) {
    Log::Error("Load DataTable {0} fail", table);
    // A failure during the first attempt is only logged. Later, isAsking keeps several failing
    // tables from opening a popup each.
    if (attempts > 1 && !isAsking) AskPlayer(table);
}

void TableLoading::AskPlayer(const std::string& table) {
    isAsking = true;
    // Given as the closing action, so a new attempt begins however the popup ends.
    DownloadFailedPopup::AskToTryAgain(table, On(this, [this] {
                                           isAsking = false;
                                           Start();
                                       }));
}
