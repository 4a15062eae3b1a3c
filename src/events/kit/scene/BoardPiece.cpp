/*
 * Gives the pieces of a board screen their way to the event, the showing, sounds and timed calls.
 * Nearly all of it goes through the board set by Attach, which must therefore come first.
 */
#include "events/kit/scene/BoardPiece.h"

#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/run/BoardEventModel.h"
#include "events/kit/scene/EventMainBoard.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/sound/SoundExtension.h"
#include "ui/forms/FormShowing.h"

void BoardPiece::Attach(EventMainBoard& to) {
    board = &to;
}

EventMainBoard& BoardPiece::Board() const {
    return *board;
}

BoardEventModel& BoardPiece::Event() const {
    return board->Event();
}

StagedEventModel& BoardPiece::Staged() const {
    // Throws std::bad_cast when the event has no stages.
    return dynamic_cast<StagedEventModel&>(Event());
}

FormShowing& BoardPiece::Showing() const {
    return board->Showing();
}

void BoardPiece::After(float seconds, Action<> action) const {
    board->After(seconds, std::move(action));
}

Sequence BoardPiece::NewSequence() const {
    Sequence sequence(*this);
    // Owned before it has any steps; callers append theirs to the returned sequence.
    Showing().Own(sequence);
    return sequence;
}

int BoardPiece::PlaySound(const std::string& what) const {
    return SoundExtension::PlayAudio(Event().Traits().soundPrefix + what + Event().CurrentSuffix());
}

void BoardPiece::Play(Particles& effect) {
    // Effects may be switched off between uses, as the lock's is.
    effect.GetObject().SetActive(true);
    effect.Play();
}
