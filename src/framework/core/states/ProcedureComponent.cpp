/*
 * Builds the machine of procedures at start and enters the first one at the end of the frame.
 */
#include "framework/core/states/ProcedureComponent.h"

#include "engine/scene/Scene.h"
#include "framework/core/FrameworkError.h"
#include "framework/core/states/FsmComponent.h"

void ProcedureComponent::WhenStarted() {
    if (!MakeProcedures) return;
    Fsm::States procedures = MakeProcedures();
    // Taken before the states are moved away. A type_info lives as long as the program, so the
    // later call may refer to it.
    const std::type_info& entrance = procedures.at(0)->Type();
    machine = &GameManager::Fsm->CreateFsm(this, std::move(procedures));
    Scene::AtEndOfFrame(On(this, [this, &entrance] { machine->Start(entrance); }));
}

Fsm& ProcedureComponent::Machine() const {
    if (!machine) throw FrameworkError("You must initialize procedure first.");
    return *machine;
}
