#include "engine/base/Ref.h"

#include "engine/base/Names.h"

void ThrowMissing(const std::type_info& type) {
    throw MissingObject("missing " + FullTypeName(type));
}
