/*
 * FollowActive compares what `active` should be with what it is, and only on a change joins or
 * leaves the scene's books and calls the hook. SetEnabled and Remove both go through it, so Remove
 * brings WhenDisabled before the WhenDestroyed that End calls. Hooks run through Call, which
 * reports their exceptions instead of passing them on.
 */
#include "engine/scene/Component.h"

#include "engine/base/Format.h"
#include "engine/base/Guard.h"
#include "engine/base/Names.h"
#include "engine/scene/RoutineRunner.h"
#include "engine/scene/SceneBooks.h"
#include "engine/scene/SceneObject.h"

Component::~Component() = default;

Transform& Component::GetTransform() const {
    return object->GetTransform();
}
const std::string& Component::GetName() const {
    return object->GetName();
}

void Component::SetEnabled(bool on) {
    if (enabled == on) return;
    enabled = on;
    FollowActive();
}

bool Component::IsActive() const {
    return enabled && !ended && object && object->IsActive();
}

void Component::Start(Routine routine) {
    if (!IsActive()) {
        throw std::logic_error(Format("{0} on {1} is not active and cannot start a routine",
                                      ShortTypeName(typeid(*this)),
                                      object ? GetName() : "nothing"));
    }
    RoutineRunner::Start(*this, std::move(routine));
}

void Component::StopRoutines() {
    RoutineRunner::StopAllOf(*this);
}

void Component::Remove() {
    if (ended) return;
    if (this == object->transform)
        throw std::logic_error("an object cannot be without its transform");
    SceneObject& holder = *object;
    enabled = false;
    FollowActive();
    End();
    auto& all = holder.components;
    // Looked up only now, because the hooks above may have changed the list; a WhenDisabled that
    // calls Remove itself has already taken this component out.
    const auto self =
        std::find_if(all.begin(), all.end(), [&](auto& each) { return each.get() == this; });
    if (self == all.end()) return;
    // Handing over the ownership keeps `this` alive while its own method still runs.
    SceneBooks::Get().endedComponents.push_back(std::move(*self));
    all.erase(self);
}

void Component::Call(void (Component::*hook)(), const char* name) {
    // A lambda, so that the text is put together only after an error.
    const auto where = [&] {
        return Format("{0} \"{1}\", {2}", ShortTypeName(typeid(*this)), GetName(), name);
    };
    try {
        (this->*hook)();
    } catch (const std::exception& error) {
        ReportError(where(), error);
    } catch (...) {
        ReportUnknownError(where());
    }
}

void Component::RunCreated() {
    if (created || ended) return;
    created = true;
    Call(&Component::WhenCreated, "WhenCreated");
}

void Component::FollowActive() {
    const bool now = created && IsActive();
    if (now == active) return;
    // Set before the hook, so that a WhenEnabled that disables its component gets its WhenDisabled
    // from the nested call.
    active = now;
    if (now) {
        SceneBooks::Get().Join(*this);
        Call(&Component::WhenEnabled, "WhenEnabled");
    } else {
        SceneBooks::Get().Leave(*this);
        Call(&Component::WhenDisabled, "WhenDisabled");
    }
}

void Component::End() {
    if (ended) return;
    ended = true;
    // No WhenDisabled comes from here.
    if (active) SceneBooks::Get().Leave(*this);
    active = false;
    Retire();
    if (created) Call(&Component::WhenDestroyed, "WhenDestroyed");
    Retire();  // actions that the hook bound to this component
    RoutineRunner::StopAllOf(*this);
}
