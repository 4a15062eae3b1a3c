/*
 * Turns the record of experiment arms into Base64 text and back; save versions other than Binary
 * are left to the base class. Both directions walk the same field list in order, so a value
 * belongs to a member by position alone. Text that cannot be decoded or ends too early raises a
 * RecordError.
 */
#include "services/experiments/ABTestModel.h"

#include <cstring>

#include "engine/data/Base64.h"
#include "engine/data/RecordTools.h"

// How many members, a byte for the length of each, then their values.
std::string ABTestModel::Serialize(SaveVersion version) const {
    if (version != SaveVersion::Binary) return SavedModel::Serialize(version);
    const auto& fields = RecordFields().fields;
    std::string bytes(1, static_cast<char>(fields.size()));
    // With a four-byte int, three members take 1 + 3 + 12 = 16 bytes before Base64.
    bytes.append(fields.size(), char{sizeof(int)});
    for (const Field& field : fields)
        bytes.append(static_cast<const char*>(field.In(&Data)), sizeof(int));
    return Base64::Write(bytes);
}

void ABTestModel::Deserialize(void* record, const std::string& value, SaveVersion version) const {
    if (version != SaveVersion::Binary) return SavedModel::Deserialize(record, value, version);
    const auto bytes = Base64::Read(value);
    if (!bytes || bytes->empty()) throw RecordError(TypeName() + ": no Base64 text");
    const std::size_t count = static_cast<std::uint8_t>((*bytes)[0]);
    std::size_t at = 1 + count;
    const auto& fields = RecordFields().fields;
    // Stored values beyond the known fields are ignored, and fields beyond the stored count keep
    // what the record already holds.
    for (std::size_t i = 0; i < std::min(count, fields.size()); ++i) {
        // Passing this also proves that the length byte read next exists, as it lies before the
        // values, and that the subtraction below it cannot wrap.
        if (at > bytes->size()) throw RecordError(TypeName() + ": cut off");
        const std::size_t length = static_cast<std::uint8_t>((*bytes)[1 + i]);
        if (length > bytes->size() - at) throw RecordError(TypeName() + ": cut off");
        // A value of another length is stepped over, which leaves its member unchanged.
        if (length == sizeof(int)) std::memcpy(fields[i].In(record), bytes->data() + at, length);
        at += length;
    }
}
