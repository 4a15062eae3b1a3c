// The compact form of records: how saves and table assets are stored. Members follow each other in
// the order of their list, little-endian, without names: a record of an older build with fewer
// members can be read, one of a newer build with more only as far as its members are known.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/data/RecordTools.h"

namespace RecordBinary {
// A record of none (null) is a single byte.
std::string Write(const RecordType& type, const void* record);
// Members that only a newer build knows. They are the last ones, and can be left out where nothing
// follows: at the end of the outermost record.
enum class NewerMembers { Refuse, LeaveOut };
// Fills a record that was just made; false when the bytes hold none. Members that an older build
// did not write become 0 or empty, unless they keep their default. Fails with RecordError on
// damage, and the record is then of no use.
bool Read(const RecordType& type, void* record, std::string_view bytes,
          NewerMembers newer = NewerMembers::Refuse);
// Fills a record that was just made with the members that come before the damage.
void Salvage(const RecordType& type, void* record, std::string_view bytes);

template <class T>
std::string Write(const T& record) {
    return Write(T::Fields(), &record);
}
// None when the bytes hold none.
template <class T>
std::unique_ptr<T> Read(std::string_view bytes) {
    auto record = std::make_unique<T>();
    if (!Read(T::Fields(), record.get(), bytes)) record.reset();
    return record;
}
}  // namespace RecordBinary
