#include "engine/data/Fields.h"

RecordType fields::Join(const char* name, const RecordType* base,
                        std::initializer_list<Field> own) {
    RecordType type{name, base ? base->fields : std::vector<Field>()};
    type.fields.insert(type.fields.end(), own.begin(), own.end());
    return type;
}
