// A table of the game with the rows that a test needs; TableOf finds it:
//
//   DTPlayerGroupConfig table;
//   table.playerGroupConfigs = {{1000, 99, 999}};
//   GiveTable(std::move(table));
#pragma once

#include "engine/scene/SceneObject.h"
#include "tables/DataTableComponent.h"

template <class T>
T& GiveTable(T table) {
    if (!GameManager::DataTable)
        SceneObject::Create("DataTable").Add<DataTableComponent>().TakeSlot();
    DataTable<T>* holder = GameManager::DataTable->GetDataTable<T>();
    if (!holder) holder = &GameManager::DataTable->CreateDataTable<T>();
    return holder->SetData(std::move(table));
}
