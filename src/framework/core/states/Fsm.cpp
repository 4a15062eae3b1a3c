/*
 * Runs state machines and keeps the list of them. A machine finds its states by class, has at most
 * one current, and calls their hooks as it is made, started, changed, updated and shut down. The
 * manager refuses a second machine with the same owner class and name, passes each frame on to its
 * machines, and takes a machine off the list before ending it. Start must come before ChangeState,
 * and until then updates do nothing.
 */
#include "framework/core/states/Fsm.h"

#include "engine/base/Format.h"
#include "engine/base/Guard.h"
#include "engine/base/Names.h"
#include "framework/core/FrameworkError.h"

namespace {
void RequireDataName(const std::string& name) {
    if (name.empty()) throw FrameworkError("Data name is invalid.");
}
}  // namespace

std::string TypeNamePair::ToString() const {
    return name.empty() ? FullTypeName(type) : Format("{0}.{1}", FullTypeName(type), name);
}

// Each state gets OnInit as soon as it is added, so it can find itself and the states before it,
// but not those after it. Two states of one class are refused because the class is the key for
// finding them.
Fsm::Fsm(TypeNamePair key, Value from, States given) : key(std::move(key)), owner(std::move(from)) {
    if (owner.Empty()) throw FrameworkError("FSM owner is invalid.");
    if (given.empty()) throw FrameworkError("FSM states is invalid.");
    for (auto& state : given) {
        if (!state) throw FrameworkError("FSM states is invalid.");
        const std::type_info& type = state->Type();
        if (GetState(type)) {
            throw FrameworkError(
                Format("FSM '{0}' state '{1}' is already exist.", FullName(), FullTypeName(type)));
        }
        states.push_back(std::move(state));
        states.back()->OnInit(*this);
    }
}

void Fsm::Start(const std::type_info& type) {
    if (IsRunning()) throw FrameworkError("FSM is running, can not start again.");
    FsmState* state = GetState(type);
    if (!state) {
        throw FrameworkError(Format("FSM '{0}' can not start state '{1}' which is not exist.",
                                    FullName(), FullTypeName(type)));
    }
    Enter(*state);
}

void Fsm::ChangeState(const std::type_info& type) {
    if (!IsRunning()) throw FrameworkError("Current state is invalid.");
    // The target is looked up before the current state is left, so an unknown class throws and
    // changes nothing.
    FsmState* state = GetState(type);
    if (!state) {
        throw FrameworkError(Format("FSM '{0}' can not change state to '{1}' which is not exist.",
                                    FullName(), FullTypeName(type)));
    }
    // The old state is still the current one during OnLeave. Changing to the same state also
    // leaves and enters it, and its time starts again at 0.
    current->OnLeave(*this, false);
    Enter(*state);
}

// The time and the current state are set before OnEnter, so that the hook sees its own state as
// current and may itself change to another.
void Fsm::Enter(FsmState& state) {
    currentStateTime = 0;
    current = &state;
    state.OnEnter(*this);
}

// Compares exact classes: asking for a base class of a state does not find it.
FsmState* Fsm::GetState(const std::type_info& type) const {
    for (auto& state : states)
        if (state->Type() == type) return state.get();
    return nullptr;
}

std::vector<FsmState*> Fsm::GetAllStates() const {
    std::vector<FsmState*> all;
    for (auto& state : states) all.push_back(state.get());
    return all;
}

std::string Fsm::CurrentStateName() const {
    return current ? FullTypeName(current->Type()) : "";
}

bool Fsm::HasData(const std::string& dataName) const {
    RequireDataName(dataName);
    return datas.contains(dataName);
}

// A name without data gives an empty Value; an empty name throws in HasData.
Value Fsm::GetData(const std::string& dataName) const {
    return HasData(dataName) ? datas.at(dataName) : Value();
}

void Fsm::SetData(const std::string& dataName, Value value) {
    RequireDataName(dataName);
    datas[dataName] = std::move(value);
}

bool Fsm::RemoveData(const std::string& dataName) {
    RequireDataName(dataName);
    return datas.erase(dataName) > 0;
}

void Fsm::Update(float elapseSeconds, float realElapseSeconds) {
    if (!current) return;
    // The time is added before the call, so the first update after entry already sees the length
    // of its frame, not 0.
    currentStateTime += elapseSeconds;
    current->OnUpate(*this, elapseSeconds, realElapseSeconds);
}

void Fsm::Shutdown() {
    // The current state is cleared first, so a ChangeState called from this last OnLeave throws
    // instead of entering another state.
    if (FsmState* last = std::exchange(current, nullptr)) {
        Safely("leave of the last state", [&] { last->OnLeave(*this, true); });
    }
    for (auto& state : states) Safely("end of a state", [&] { state->OnDestroy(*this); });
    Retire();
}

Fsm& FsmManager::Create(TypeNamePair key, Value owner, Fsm::States states) {
    if (GetFsm(key.type, key.name))
        throw FrameworkError(Format("Already exist FSM '{0}'.", key.ToString()));
    // The constructor may throw, on an empty owner or bad states. The machine is built before it
    // joins the list, so a failure leaves the list as it was.
    return *machines.emplace_back(
        std::make_shared<Fsm>(std::move(key), std::move(owner), std::move(states)));
}

Fsm* FsmManager::GetFsm(const std::type_info& ownerType, const std::string& name) const {
    for (auto& machine : machines)
        if (machine->key == TypeNamePair{ownerType, name}) return machine.get();
    return nullptr;
}

std::vector<Fsm*> FsmManager::GetAllFsms() const {
    std::vector<Fsm*> all;
    for (auto& machine : machines) all.push_back(machine.get());
    return all;
}

// Only addresses are compared, so a pointer to a machine that has already ended gives false; null
// throws.
bool FsmManager::DestroyFsm(const Fsm* machine) {
    if (!machine) throw FrameworkError("FSM is invalid.");
    for (auto each = machines.begin(); each != machines.end(); ++each) {
        if (each->get() != machine) continue;
        // This copy keeps the machine alive after the erase. As it is off the list before
        // Shutdown, the hooks of its states no longer find it by name.
        const auto ending = *each;
        machines.erase(each);
        ending->Shutdown();
        return true;
    }
    return false;
}

bool FsmManager::DestroyFsm(const std::type_info& ownerType, const std::string& name) {
    const Fsm* machine = GetFsm(ownerType, name);
    return machine && DestroyFsm(machine);
}

void FsmManager::Update(float elapseSeconds, float realElapseSeconds) {
    // Goes through a copy, since states may create or destroy machines during their update. A
    // machine destroyed meanwhile stays alive in the copy, but has no current state and so does
    // nothing.
    for (auto& machine : std::vector(machines)) {
        Safely(machine->FullName(), [&] { machine->Update(elapseSeconds, realElapseSeconds); });
    }
}

void FsmManager::Shutdown() {
    while (!machines.empty()) DestroyFsm(machines.back().get());
}
