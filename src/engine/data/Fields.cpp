/*
 * Builds a record's field list from a copy of the base's fields, if there is a base, followed by
 * its own.
 */
#include "engine/data/Fields.h"

#include "engine/base/Lists.h"

RecordType fields::Join(const char* name, const RecordType* base,
                        std::initializer_list<Field> own) {
    RecordType type{name, base ? base->fields : std::vector<Field>()};
    AddAll(type.fields, own);
    return type;
}
