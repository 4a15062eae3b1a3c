#include "framework/core/states/Fsm.h"

#include "engine/base/Format.h"
#include "engine/base/Guard.h"
#include "engine/base/Names.h"
#include "framework/core/FrameworkError.h"

Fsm::Fsm(std::string name, States given) : name(std::move(name)) {
    if (given.empty()) throw FrameworkError("FSM states is invalid.");
    for (auto& state : given) {
        if (!state) throw FrameworkError("FSM states is invalid.");
        const std::type_info& type = state->Type();
        if (Find(type)) {
            throw FrameworkError(
                Format("FSM '{0}' state '{1}' is already exist.", this->name, FullTypeName(type)));
        }
        states.push_back(std::move(state));
        states.back()->OnInit(*this);
    }
}

void Fsm::Start(const std::type_info& type) {
    if (IsRunning()) throw FrameworkError("FSM is running, can not start again.");
    FsmState* state = Find(type);
    if (!state) {
        throw FrameworkError(Format("FSM '{0}' can not start state '{1}' which is not exist.", name,
                                    FullTypeName(type)));
    }
    Enter(*state);
}

void Fsm::ChangeState(const std::type_info& type) {
    if (!IsRunning()) throw FrameworkError("Current state is invalid.");
    FsmState* state = Find(type);
    if (!state) {
        throw FrameworkError(Format("FSM '{0}' can not change state to '{1}' which is not exist.",
                                    name, FullTypeName(type)));
    }
    current->OnLeave(*this, false);
    Enter(*state);
}

void Fsm::Enter(FsmState& state) {
    currentStateTime = 0;
    current = &state;
    state.OnEnter(*this);
}

FsmState* Fsm::Find(const std::type_info& type) const {
    for (auto& state : states)
        if (state->Type() == type) return state.get();
    return nullptr;
}

Value Fsm::GetData(const std::string& key) const {
    auto found = datas.find(key);
    return found == datas.end() ? Value() : found->second;
}

void Fsm::Update(float elapseSeconds, float realElapseSeconds) {
    if (!current) return;
    currentStateTime += elapseSeconds;
    current->OnUpate(*this, elapseSeconds, realElapseSeconds);
}

void Fsm::Shutdown() {
    if (FsmState* last = std::exchange(current, nullptr)) {
        Safely("leave of the last state", [&] { last->OnLeave(*this, true); });
    }
    for (auto& state : states) Safely("end of a state", [&] { state->OnDestroy(*this); });
    Retire();
}

Fsm& FsmManager::CreateFsm(const std::string& name, Fsm::States states) {
    if (GetFsm(name)) throw FrameworkError(Format("Already exist FSM '{0}'.", name));
    return *machines.emplace_back(std::make_shared<Fsm>(name, std::move(states)));
}

Fsm* FsmManager::GetFsm(const std::string& name) const {
    for (auto& machine : machines)
        if (machine->Name() == name) return machine.get();
    return nullptr;
}

bool FsmManager::DestroyFsm(const std::string& name) {
    for (auto each = machines.begin(); each != machines.end(); ++each) {
        if ((*each)->Name() != name) continue;
        const auto machine = *each;
        machines.erase(each);
        machine->Shutdown();
        return true;
    }
    return false;
}

void FsmManager::Update(float elapseSeconds, float realElapseSeconds) {
    for (auto& machine : std::vector(machines)) {
        Safely(machine->Name(), [&] { machine->Update(elapseSeconds, realElapseSeconds); });
    }
}

void FsmManager::Shutdown() {
    while (!machines.empty()) DestroyFsm(std::string(machines.back()->Name()));
}
