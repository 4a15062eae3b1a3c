// GameManager::DataTable: see DataTableManager.
//
//   if (const DTMail* mails = TableOf<DTMail>()) mails->GetSingleMail(id);
#pragma once

#include "framework/core/GameManager.h"
#include "tables/DataTableManager.h"

class DataTableComponent : public ModuleComponent<DataTableManager> {
public:
    void TakeSlot() override { GameManager::Take(GameManager::DataTable, this); }
};

// Returns the table's record; null before it is loaded, and for tables that the game does not load.
template <class T>
T* TableOf() {
    const DataTableComponent* service = GameManager::DataTable.Get();
    const DataTable<T>* table = service ? service->template GetDataTable<T>() : nullptr;
    return table ? table->Data() : nullptr;
}

// Returns the table's record, or one without rows while it is not loaded.
template <class T>
const T& TableOrEmpty() {
    static const T empty;
    const T* loaded = TableOf<T>();
    return loaded ? *loaded : empty;
}
