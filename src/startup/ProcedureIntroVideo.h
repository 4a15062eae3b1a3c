// A new player's first minute: the intro film stands in for the splash, once.
#pragma once

#include "framework/core/Front.h"
#include "framework/core/states/ProcedureComponent.h"

class UIForm;

// Implemented by the story. A game need not have a film.
class IntroFilm : public Front<IntroFilm> {
public:
    virtual bool IsOn() const { return false; }
};

// What these procedures ask of IntroVideoPanel.
class IIntroVideoForm {
public:
    virtual ~IIntroVideoForm() = default;
    // It has come to its end, cannot be played, or was skipped.
    virtual bool IsOver() const = 0;
};

// Makes the film's form ready.
class ProcedureIntroVideoPreload : public ProcedureBase {
public:
    void OnEnter(Fsm& machine) override;
    void OnUpate(Fsm& machine, float elapseSeconds, float realElapseSeconds) override;

private:
    bool filmAnswered = false;
};

// Waits for the end of the film. Without one it goes on at once.
class ProcedureIntroVideo : public ProcedureBase {
public:
    void OnEnter(Fsm& machine) override;
    void OnUpate(Fsm& machine, float elapseSeconds, float realElapseSeconds) override;
    void OnLeave(Fsm& machine, bool isShutdown) override;
};
