// Keeps one holder for each table class. Every table of AllTables() is made and read at the start
// of the game, which goes on only when all have their record.
#pragma once

#include <map>
#include <memory>
#include <typeindex>
#include <vector>

#include "framework/core/GameFrameworkEntry.h"
#include "tables/DataTable.h"

// The tables of the game in the order in which they are read (src/game/GameListsTables.cpp).
const std::vector<TableKind>& AllTables();

class DataTableManager : public GameFrameworkModule {
public:
    void Update(float, float) override {}
    void Shutdown() override;

    int Count() const { return static_cast<int>(tables.size()); }
    // Fails when there is one already.
    DataTableBase& CreateDataTable(const TableKind& kind);
    // None when that table was never made.
    DataTableBase* GetDataTable(const TableKind& kind) const { return Find(*kind.type, kind.name); }
    DataTableBase* GetDataTable(std::string_view name) const;

    template <class T>
    DataTable<T>& CreateDataTable() {
        return static_cast<DataTable<T>&>(CreateDataTable(TableKind::Of<T>()));
    }
    template <class T>
    DataTable<T>* GetDataTable() const {
        return static_cast<DataTable<T>*>(Find(typeid(T), ShortTypeName<T>()));
    }
    template <class T>
    bool HasDataTable() const {
        return GetDataTable<T>() != nullptr;
    }
    // False when there was none.
    template <class T>
    bool DestroyDataTable() {
        return Destroy(typeid(T), ShortTypeName<T>());
    }

private:
    using Key = std::pair<std::type_index, std::string>;
    DataTableBase* Find(const std::type_info& type, const std::string& name) const;
    bool Destroy(const std::type_info& type, const std::string& name);

    std::map<Key, std::unique_ptr<DataTableBase>> tables;
};
