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

// The record of a table; none before it is loaded, and for tables that the game does not load.
template <class T>
T* TableOf() {
    const DataTableComponent* service = GameManager::DataTable.Get();
    const DataTable<T>* table = service ? service->template GetDataTable<T>() : nullptr;
    return table ? table->Data() : nullptr;
}
