#include "engine/data/Fields.h"

RecordType fields::Join(std::string name, const RecordType* base, std::vector<Field> own) {
    RecordType type{std::move(name), base ? base->fields : std::vector<Field>()};
    type.fields.insert(type.fields.end(), own.begin(), own.end());
    return type;
}
