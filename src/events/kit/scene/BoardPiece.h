// A part of an event's board screen: generator, lock, statue, stage bar. The screen finds all pieces
// of its layout and tells them what happens, in the layout's order.
#pragma once

#include <string>

#include "engine/base/Action.h"
#include "engine/base/Ref.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "events/kit/run/StagedEventModel.h"

class BoardEventModel;
class EventMainBoard;
class FormShowing;
class Particles;
struct CommonEventArgs;

class BoardPiece : public Component {
public:
    void Attach(EventMainBoard& to);

    // At each opening. Whatever an earlier opening left half moved is put back here.
    virtual void OnInit() {}
    virtual void OnUpdate(float /*elapseSeconds*/, float /*realElapseSeconds*/) {}
    virtual void OnCommonEvent(const CommonEventArgs&) {}
    virtual void OnChessboardLayoutChange() {}
    virtual void OnRelease() {}
    // While any piece plays, the screen begins nothing new.
    virtual bool IsPlaying() const { return false; }

protected:
    EventMainBoard& Board() const;
    BoardEventModel& Event() const;
    StagedEventModel& Staged() const;  // for pieces of a staged event
    FormShowing& Showing() const;
    void After(float seconds, Action<> action) const;
    // A sequence that is killed when the board closes.
    Sequence NewSequence() const;
    // "SFX_FB_" + what + the skin's suffix.
    int PlaySound(const std::string& what) const;
    // Shows the effect and plays it from its start.
    static void Play(Particles& effect);

private:
    Ref<EventMainBoard> board;
};
