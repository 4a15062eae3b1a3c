// Configuration tables. A table class lists its rows, and the content compiler writes its asset
// from sheets by the same member list:
//
//   struct DTMail {
//       std::vector<MailData> mailData;
//       const MailData* GetSingleMail(int id) const;
//       FIELDS(DTMail, mailData)
//   };
//
// A DataTable holds the one record of such a class and reads it from its asset.
#pragma once

#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/assets/Assets.h"
#include "engine/base/Action.h"
#include "engine/base/Names.h"
#include "engine/data/Fields.h"

class DataTableBase;

// What the list of all tables knows of one table class.
struct TableKind {
    const std::type_info* type;
    std::string name;  // "DTMail": the class's name, and its asset's
    const RecordType& (*fields)();
    std::unique_ptr<DataTableBase> (*create)(const TableKind& kind);
    std::shared_ptr<void> (*newRecord)();

    template <class T>
    static TableKind Of(std::string name = ShortTypeName<T>());
};

// How one read ended.
struct TableRead {
    std::string assetName;
    const void* record = nullptr;  // none after a failure
};

class DataTableBase : public Living {
public:
    explicit DataTableBase(TableKind kind) : kind(std::move(kind)) {}

    const std::string& Name() const { return kind.name; }
    // "DTMail.DTMail": the class and the table's name, as messages say it.
    std::string FullName() const { return FullTypeName(*kind.type) + "." + kind.name; }
    const std::type_info& Type() const { return *kind.type; }
    bool IsLoading() const { return isLoading; }
    // The record and its member list, for what reaches rows by name. None until a read has
    // succeeded.
    void* Record() const { return records.empty() ? nullptr : records.back().get(); }
    const RecordType& Fields() const { return kind.fields(); }

    // Reads "MemoryPack/NAME"; when that is missing or damaged, the JSON text at NAME. Exactly one
    // of the two is told, in a later frame.
    void ReadData(const std::string& assetName, Action<TableRead> success,
                  Action<TableRead> failure);
    // Takes a record without rows.
    void StartEmpty() { records.push_back(kind.newRecord()); }
    // Drops the record.
    void Shutdown() { records.clear(); }

protected:
    // The last one counts. Rows of one that was read again may still be in someone's hands.
    std::vector<std::shared_ptr<void>> records;

private:
    struct Reading;
    void FromBinary(const AssetRequest& request, const Reading& reading);
    void FromJson(const AssetRequest& request, const Reading& reading);
    void Keep(std::shared_ptr<void> record, const Reading& reading);

    TableKind kind;
    bool isLoading = false;
};

template <class T>
class DataTable : public DataTableBase {
public:
    using DataTableBase::DataTableBase;
    // None until a read has succeeded.
    T* Data() const { return static_cast<T*>(Record()); }
    // Takes a record that was made and not read.
    T& SetData(T record) {
        records.push_back(std::make_shared<T>(std::move(record)));
        return *Data();
    }
};

template <class T>
TableKind TableKind::Of(std::string name) {
    return {&typeid(T), std::move(name), &T::Fields,
            [](const TableKind& kind) -> std::unique_ptr<DataTableBase> {
                return std::make_unique<DataTable<T>>(kind);
            },
            []() -> std::shared_ptr<void> { return std::make_shared<T>(); }};
}
