// The text form of records: a JSON object with a member for each of theirs, by name. Unlike the
// binary form, a member that the text lacks keeps what the constructor gave it.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/data/Json.h"
#include "engine/data/RecordTools.h"

namespace RecordText {
Json ToJson(const RecordType& type, const void* record);
// Unknown names are passed over; a list replaces what the constructor put in. Fails with
// RecordError on a value that does not fit its member.
void FromJson(const RecordType& type, void* record, const Json& json);

template <class T>
std::string Write(const T& record, bool indented = false) {
    return ToJson(T::Fields(), &record).Write(indented);
}
// None for an empty text and for null. Fails with JsonError or RecordError.
template <class T>
std::unique_ptr<T> Read(std::string_view text) {
    if (text.empty()) return nullptr;
    const Json json = Json::Parse(text);
    if (json.IsNull()) return nullptr;
    auto record = std::make_unique<T>();
    FromJson(T::Fields(), record.get(), json);
    return record;
}
}  // namespace RecordText
