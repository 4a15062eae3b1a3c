// A part of the framework that works every frame.
#pragma once

class GameFrameworkModule {
public:
    virtual ~GameFrameworkModule() = default;
    // Larger ones go first: assets 10, object pools 6, state machines 1, events, tasks, steps and
    // screens 0, procedures -2, and last the ads, so that a frame slept during one counts as
    // paused.
    virtual int Priority() const { return 0; }
    // Once a frame, with its scaled and its unscaled seconds.
    virtual void Update(float elapseSeconds, float realElapseSeconds) = 0;
    virtual void Shutdown() {}
};
