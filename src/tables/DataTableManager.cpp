/*
 * Owns the table holders in a map keyed by class and name together. Creating, finding and
 * destroying go by that pair; pointers handed out end with Destroy() or Shutdown().
 */
#include "tables/DataTableManager.h"

#include "engine/base/Format.h"
#include "framework/core/FrameworkError.h"

void DataTableManager::Shutdown() {
    for (auto& [key, table] : tables) table->Shutdown();
    tables.clear();
}

DataTableBase& DataTableManager::CreateDataTable(const TableKind& kind) {
    auto table = kind.create(kind);
    // An existing holder stays as it was, with its record; the one just made is discarded by the
    // throw.
    const auto [place, isNew] = tables.try_emplace(Key(*kind.type, kind.name), std::move(table));
    if (!isNew)
        throw FrameworkError(Format("Already exist data table '{0}'.", place->second->FullName()));
    return *place->second;
}

DataTableBase* DataTableManager::GetDataTable(std::string_view name) const {
    // Goes by the name alone, so it walks the map and takes the first match, whatever its class.
    for (auto& [key, table] : tables)
        if (key.second == name) return table.get();
    return nullptr;
}

DataTableBase* DataTableManager::Find(const std::type_info& type, const std::string& name) const {
    const auto found = tables.find(Key(type, name));
    return found == tables.end() ? nullptr : found->second.get();
}

bool DataTableManager::Destroy(const std::type_info& type, const std::string& name) {
    return tables.erase(Key(type, name)) > 0;
}
