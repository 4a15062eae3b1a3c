/*
 * Throws an error that handlers of MissingObject catch and that carries a CallTrace as well.
 */
#include "engine/base/Ref.h"

#include "engine/base/CallTrace.h"
#include "engine/base/Names.h"

namespace {
struct MissingHere : MissingObject, CallTrace {
    using MissingObject::MissingObject;
};
}  // namespace

void ThrowMissing(const std::type_info& type) {
    throw MissingHere("missing " + FullTypeName(type));
}
