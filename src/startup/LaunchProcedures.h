// The first two procedures: the device and the player's settings, then the splash.
#pragma once

#include "framework/core/states/ProcedureComponent.h"

class ProcedureLaunch : public ProcedureBase {
public:
    void OnEnter(Fsm& machine) override;
    void OnUpate(Fsm& machine, float elapseSeconds, float realElapseSeconds) override;
};

// Shows the splash, and goes on when its logo stands and the time service has answered or failed.
class ProcedureMenu : public ProcedureBase {
public:
    void OnEnter(Fsm& machine) override;
    void OnUpate(Fsm& machine, float elapseSeconds, float realElapseSeconds) override;

private:
    bool splashAnswered = false;  // it is shown, or cannot be
};
