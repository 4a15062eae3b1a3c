/*
 * Connects the reference members of components with nodes of the tree by name. BindNode serves one
 * node that asks for a member above it; Layout::Bind serves one component and looks beneath it for
 * nodes called like its members. Whatever is filled already is left alone, so explicit bindings
 * have to be made first. For required members that find no node, a default widget is made in a
 * hidden storeroom and bound in turn, and the names of those made for the component itself are
 * returned.
 */
#include "engine/assets/Layout.h"
#include "engine/assets/LayoutAttributes.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/LayoutGroups.h"

namespace {
// Defaults are made at depths 0 to 3. At depth 4 nothing counts as required, which ends a class
// that needs another of its own kind.
constexpr int DeepestDefault = 4;  // widgets within widgets that are made without a layout

bool IsReference(const ValueType& type) {
    return type.kind == ValueKind::Reference;
}
bool IsReferenceList(const ValueType& type) {
    return type.kind == ValueKind::List && IsReference(type.element());
}

// The members that can be bound; asked for every component of every screen.
const std::vector<const Field*>& BindableFields(const Component& component) {
    // Keyed by the address of the description and holding pointers to its fields, so descriptions
    // must stay where they are. References into an unordered_map survive later insertions, and
    // Bind relies on that: it walks one list while nested calls add others.
    static std::unordered_map<const RecordType*, std::vector<const Field*>> known;
    static const std::vector<const Field*> none;
    const RecordType* type = FieldsOf(component);
    if (!type) return none;
    const auto [found, isNew] = known.try_emplace(type);
    if (isNew) {
        for (auto& field : type->fields)
            if (IsReference(*field.type) || IsReferenceList(*field.type))
                found->second.push_back(&field);
    }
    return found->second;
}

bool Lists(const Component& component, std::string_view name) {
    const auto& fields = BindableFields(component);
    return std::any_of(fields.begin(), fields.end(),
                       [&](const Field* each) { return each->name == name; });
}

// Whether a component between the two asks for the name itself.
bool BelongsToNearer(const SceneObject& node, const SceneObject& owner, std::string_view name) {
    // Neither the node's own components nor those of the owner count. If a row between them lists
    // "label", a "label" beneath that row is the row's and not the owner's.
    for (const SceneObject* each = node.GetParent(); each && each != &owner;
         each = each->GetParent()) {
        for (auto& component : each->GetComponents())
            if (Lists(*component, name)) return true;
    }
    return false;
}

// A member that takes any Graphic is served by an Image. Null means that there is nothing to add.
const ComponentKind* KindFor(const ValueType& reference) {
    const std::type_info& target = *reference.reference->target;
    if (target == typeid(Graphic)) return &KindOf<Image>();
    return Scene::FindKind(target);
}

// The node's part that fits the reference; a component that it lacks is added.
bool PointAt(const ValueType& type, void* reference, SceneObject& node) {
    const auto& components = node.GetComponents();
    // The other components are tried before the transform and the node, so that a reference of a
    // broad type gets the more telling part. `set` answers false where the type doesn't fit.
    for (std::size_t i = 1; i < components.size(); ++i)  // the first is the transform
        if (type.reference->set(reference, components[i].get())) return true;
    if (type.reference->set(reference, &node.GetTransform()) ||
        type.reference->set(reference, &node))
        return true;
    const ComponentKind* kind = KindFor(type);
    return kind && type.reference->set(reference, &node.Add(*kind));
}

// Walks beneath the owner and hands each node whose name fits to `take`, until that answers true.
template <class Take>
bool VisitNamed(const SceneObject& owner, const SceneObject& from, std::string_view name,
                const Take& take) {
    // Goes depth first and leaves out the owner itself. A `take` that answers false lets the walk
    // go on, also beneath the node just refused, which is how a list collects all its nodes.
    for (std::size_t i = 0; i < from.GetChildren().size(); ++i) {
        SceneObject& child = *from.GetChildren()[i];
        if (child.GetName() == name && !BelongsToNearer(child, owner, name) && take(child))
            return true;
        if (VisitNamed(owner, child, name, take)) return true;
    }
    return false;
}

// Default widgets are out of sight, since nobody has given them a place.
SceneObject& Storeroom(SceneObject& owner) {
    // Each owner has one storeroom, used again for every further default. It must be a direct
    // child, or a "missing" deeper down could be taken for it.
    if (SceneObject* present = owner.FindChild("missing");
        present && present->GetParent() == &owner)
        return *present;
    SceneObject& room = SceneObject::Create("missing", &owner);
    room.GetTransform().FillParent();
    auto& group = room.Add<GroupAlpha>();
    group.alpha = 0;
    group.blocksTouches = false;
    // Without this a layout group on the owner would reserve space for the unseen room.
    room.Add<LayoutElement>().ignored = true;
    return room;
}

// Carries the names of the defaults through the recursion of Bind and Make.
class Binding {
public:
    std::vector<std::string> made;

    void Bind(Component& component, int depth) {
        SceneObject& owner = component.GetObject();
        void* record = RecordOf(component);
        for (const Field* field : BindableFields(component)) {
            void* member = field->In(record);
            const bool required = !(field->marks & MayBeMissing) && depth < DeepestDefault;
            if (IsReference(*field->type)) {
                // Set already, by an attribute, by BindNode or in code.
                if (field->type->reference->get(member)) continue;
                const auto take = [&](SceneObject& node) {
                    return PointAt(*field->type, member, node);
                };
                // The search runs for optional members too; being required only decides whether a
                // default is made.
                if (!VisitNamed(owner, owner, field->name, take) && required)
                    Make(owner, *field, *field->type, member, depth);
            } else {
                BindList(owner, *field, member, required, depth);
            }
        }
    }

private:
    // A list that has a length already is filled up to it.
    void BindList(SceneObject& owner, const Field& field, void* list, bool required, int depth) {
        const ListAccess& access = *field.type->list;
        const ValueType& element = field.type->element();
        std::size_t next = 0;
        while (next < access.count(list) && element.reference->get(access.at(list, next))) ++next;
        // A first entry that is filled means that somebody has taken care of the list, so nothing
        // is added to it.
        if (next > 0) return;
        VisitNamed(owner, owner, field.name, [&](SceneObject& node) {
            // Entries present from the start are used first, then the list grows by one. If the
            // node doesn't fit, the same entry is offered to the next one.
            if (next == access.count(list)) access.resize(list, next + 1);
            if (PointAt(element, access.at(list, next), node)) ++next;
            return false;
        });
        // With a length of 3 and one node found, two defaults are made. A list that began empty
        // and found nothing stays empty.
        for (; required && next < access.count(list); ++next)
            Make(owner, field, element, access.at(list, next), depth);
    }

    void Make(SceneObject& owner, const Field& field, const ValueType& type, void* reference,
              int depth) {
        // A reference to a transform or a node needs no component, so a bare node will do. For
        // other targets without a known kind the member stays empty.
        const std::type_info& target = *type.reference->target;
        const bool plain = target == typeid(Transform) || target == typeid(SceneObject);
        const ComponentKind* kind = plain ? nullptr : KindFor(type);
        if (!plain && !kind) return;
        SceneObject& node = SceneObject::Create(std::string(field.name), &Storeroom(owner));
        // The new component gets its own members first, one level deeper.
        if (kind) Bind(node.Add(*kind), depth + 1);
        PointAt(type, reference, node);
        // Deeper defaults only follow from this one and are not reported.
        if (depth == 0) made.emplace_back(field.name);
    }
};
}  // namespace

// The nearest component that lists the member decides, even if the node then doesn't fit; the
// search goes no higher.
bool BindNode(SceneObject& node, std::string_view member) {
    for (SceneObject* each = node.GetParent(); each; each = each->GetParent()) {
        for (auto& component : each->GetComponents()) {
            if (!Lists(*component, member)) continue;
            // Find can't fail here, since Lists has just seen the name among the same fields.
            const Field& field = *FieldsOf(*component)->Find(member);
            void* value = field.In(RecordOf(*component));
            if (IsReference(*field.type)) return PointAt(*field.type, value, node);
            // Each call appends one entry, so nodes that name the same list stand in it in the
            // order of the calls.
            const std::size_t count = field.type->list->count(value);
            field.type->list->resize(value, count + 1);
            return PointAt(field.type->element(), field.type->list->at(value, count), node);
        }
    }
    return false;
}

std::vector<std::string> Layout::Bind(Component& component) {
    Binding binding;
    binding.Bind(component, 0);
    return binding.made;
}
