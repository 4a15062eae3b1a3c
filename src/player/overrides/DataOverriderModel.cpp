/*
 * Fetches a list of table changes from the remote configuration, keeps it in the saved record and
 * writes its values into the loaded tables. TryOverrideData asks Receive for the list of the
 * running version, then applies the kept one if it belongs to that version. AnalyzeAndOperate cuts
 * the list into changes, ReadChange cuts each into its parts, and Apply finds the row and sets the
 * member. Only the list is saved, not the changed tables, so it has to be applied again in each
 * run.
 */
#include "player/overrides/DataOverriderModel.h"

#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/base/Guard.h"
#include "engine/data/RecordTools.h"
#include "engine/frame/Device.h"
#include "player/Version3.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"

namespace {
// Unlike Split, for separators of several bytes.
std::vector<std::string> SplitAt(const std::string& text, std::string_view separator) {
    // There is always at least one part: a text without the separator comes back whole, and one
    // that ends with it yields an empty last part.
    std::vector<std::string> parts;
    std::size_t from = 0;
    for (std::size_t to; (to = text.find(separator, from)) != std::string::npos;
         from = to + separator.size())
        parts.push_back(text.substr(from, to - from));
    parts.push_back(text.substr(from));
    return parts;
}

[[noreturn]] void Refuse(const std::string& what) {
    throw std::invalid_argument(what);
}

struct TableChange {
    std::string table, list, row, key, keyValue, member, value, kind;
};
TableChange ReadChange(const std::string& text) {
    const auto parts = SplitAt(text, "δ");
    // The parts are taken by index below, so a shorter list must not get past this. Parts after
    // the eighth are ignored.
    if (parts.size() < 8) Refuse(Format("{0} parts instead of 8", parts.size()));
    return {parts[0], parts[1], parts[2], parts[3], parts[4], parts[5], parts[6], parts[7]};
}

const Field& MemberOf(const RecordType& record, const std::string& name) {
    const Field* field = record.Find(name);
    if (!field) Refuse(record.name + " has no " + name);
    return *field;
}

// Only numbers and texts can be changed, each by its like.
bool Accepts(const ValueType& type, bool isNumber) {
    if (isNumber) return type.kind == ValueKind::Int32 || type.kind == ValueKind::Int64;
    return type.kind == ValueKind::Text;
}

// Resolves every name and checks the types before it touches a row, because the rows are then
// reached through untyped pointers that nothing else guards.
void Apply(const TableChange& change) {
    const DataTableBase* table = GameManager::DataTable->GetDataTable(change.table);
    if (!table || !table->Record()) Refuse("there is no table " + change.table);
    const Field& list = MemberOf(table->Fields(), change.list);
    if (list.type->kind != ValueKind::List || list.type->element().kind != ValueKind::Record)
        Refuse(change.list + " is no list of rows");
    const RecordType& row = list.type->element().record();
    if (row.name != change.row) Refuse(change.list + " holds no " + change.row);
    const Field& key = MemberOf(row, change.key);
    const Field& member = MemberOf(row, change.member);
    if (!Accepts(*member.type, change.kind == "0"))
        Refuse(Format("{0}.{1} takes no such value", row.name, change.member));

    void* rows = list.In(table->Record());
    for (std::size_t i = 0; i < list.type->list->count(rows); ++i) {
        void* each = list.type->list->at(rows, i);
        // Keys are compared as text, so a numeric key 3 matches "3". Only the first matching row
        // is changed; when none matches, the table stays as it was.
        if (RecordTools::ValueText(*key.type, key.In(each)) != change.keyValue) continue;
        if (!RecordTools::ParseValue(*member.type, member.In(each), change.value))
            Refuse("\"" + change.value + "\" is no number");
        return;
    }
}
}  // namespace

bool DataOverriderModel::Receive(const std::string& remoteKey) {
    if (!GameManager::Firebase) return false;
    const int version = Version3(Device::AppVersion());
    const std::string changes = GameManager::Firebase->GetString(remoteKey, "0");
    // "0" is also the fallback handed to GetString, so a key without a value leaves the kept list
    // alone.
    if (changes.empty() || changes == "0") return false;
    Change(Data.operationString, changes);
    // The version is stored along with the list, since TryOverrideData compares it to decide
    // whether the list still counts.
    Change(Data.overriderVersion, version);
    return true;
}

void DataOverriderModel::TryOverrideData() {
    const int version = Version3(Device::AppVersion());
    Receive("DataOverrider" + std::to_string(version));
    // Compared even when nothing new came: a list kept for version 7 works offline in 7, but is
    // passed over in 8.
    if (version == Data.overriderVersion) AnalyzeAndOperate();
}

void DataOverriderModel::AnalyzeAndOperate() {
    // The guard is around each single change, so a refusal ends that change and the loop goes on.
    for (const std::string& change : SplitAt(Data.operationString, "Δ"))
        Safely("a remote change of tables", [&] { Apply(ReadChange(change)); });
}
