/*
 * Duplicates a subtree in two passes. CopyTree first creates the objects and components and notes
 * each original with its twin; then Copy fills in the fields component by component and turns
 * references that point into the sample towards the twins. The passes stay apart because a field
 * may refer to an object that comes later in the tree.
 */
#include "engine/data/RecordTools.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace {
// From each object and component of the sample to its twin in the copy.
struct Twins {
    std::unordered_map<const Living*, Living*> all;
    std::vector<std::pair<const Component*, Component*>> components;  // in hierarchy order
};

// The cast to void gives the start of the whole derived object, which can differ from the address
// of its Component base.
void* Record(const Component& component) {
    return const_cast<void*>(dynamic_cast<const void*>(&component));
}

void Redirect(const ValueType& type, void* value, const Twins& twins);

void Redirect(const RecordType& type, void* record, const Twins& twins) {
    for (auto& field : type.fields) Redirect(*field.type, field.In(record), twins);
}

void Redirect(const ValueType& type, void* value, const Twins& twins) {
    if (type.kind == ValueKind::Reference) {
        // A target outside the sample has no twin, so that reference keeps pointing at the
        // original.
        const auto twin = twins.all.find(type.reference->get(value));
        if (twin != twins.all.end()) type.reference->set(value, twin->second);
    } else if (type.kind == ValueKind::List) {
        for (std::size_t i = 0; i < type.list->count(value); ++i)
            Redirect(type.element(), type.list->at(value, i), twins);
    } else if (type.kind == ValueKind::Record) {
        Redirect(type.record(), value, twins);
    }
}

SceneObject& CopyTree(const SceneObject& sample, SceneObject* parent, Twins& twins) {
    SceneObject& copy = SceneObject::Create(sample.GetName(), parent);
    twins.all[&sample] = &copy;
    copy.SetActive(sample.IsActiveSelf());
    for (auto& from : sample.GetComponents()) {
        const bool isTransform = from.get() == &sample.GetTransform();
        Component& to = isTransform ? copy.GetTransform() : copy.Add(from->GetKind());
        if (isTransform) to.WhenCopied(*from);  // children take their sizes from it
        to.SetEnabled(from->IsEnabled());
        twins.all[from.get()] = &to;
        // The transform is left out because its WhenCopied has already run above.
        if (!isTransform) twins.components.emplace_back(from.get(), &to);
    }
    for (SceneObject* child : sample.GetChildren()) CopyTree(*child, &copy, twins);
    return copy;
}
}  // namespace

SceneObject& SceneObject::Copy(SceneObject* under) const {
    // Hooks wait until every member of the copy is in place.
    Assembly assembly;
    Twins twins;
    // Built inside the sample, the copy would join the children that CopyTree is still walking and
    // be copied in turn. So it is built without the given parent and moved there afterwards.
    const bool intoItself = under && IsAbove(*under);
    SceneObject& copy = CopyTree(*this, intoItself ? nullptr : under, twins);
    if (intoItself) copy.SetParent(under);
    for (auto [from, to] : twins.components) {
        if (from->GetKind().fields) {
            const RecordType& type = from->GetKind().fields();
            RecordTools::Copy(type, Record(*from), Record(*to));
            Redirect(type, Record(*to), twins);
        }
        to->WhenCopied(*from);
    }
    return copy;
}
