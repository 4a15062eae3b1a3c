// A part of the framework that works every frame.
#pragma once

class GameFrameworkModule {
public:
    virtual ~GameFrameworkModule() = default;
    // Larger ones go first: assets 10, object pools 6, state machines 1, all others 0.
    virtual int Priority() const { return 0; }
    // Once a frame, with its scaled and its unscaled seconds.
    virtual void Update(float elapseSeconds, float realElapseSeconds) = 0;
    virtual void Shutdown() {}
};
