// The procedures lead from the start of the program to the running map: states of one machine, of
// which each does its part and then changes to the next.
#pragma once

#include "framework/core/GameManager.h"
#include "framework/core/states/Fsm.h"

using ProcedureBase = FsmState;

class ProcedureComponent : public GameFrameworkComponent {
public:
    // Makes the procedures, the entrance first. The game names them before its first frame.
    static inline Fsm::States (*MakeProcedures)() = nullptr;

    // Fail before the first frame.
    ProcedureBase* CurrentProcedure() const { return Machine().CurrentState(); }
    float CurrentProcedureTime() const { return Machine().CurrentStateTime(); }
    template <class T>
    T* GetProcedure() const {
        return Machine().GetState<T>();
    }
    template <class T>
    bool HasProcedure() const {
        return Machine().HasState<T>();
    }

    void TakeSlot() override { GameManager::Take(GameManager::Procedure, this); }
    // The entrance procedure is entered at the end of the first frame, when every component
    // started.
    void WhenStarted() override;

private:
    ::Fsm& Machine() const;
    Ref<::Fsm> machine;
};
