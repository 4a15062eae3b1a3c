// Small movements of the device that go with touches. Errors are ordinary ones.
#pragma once

enum class HapticPreset {
    None,
    Selection,
    LightImpact,
    MediumImpact,
    HeavyImpact,
    RigidImpact,
    SoftImpact,
    Success,
    Warning,
    Failure
};

class HapticClient {
public:
    virtual ~HapticClient() = default;
    virtual bool IsSupported() const = 0;
    virtual void SetEnabled(bool on) = 0;
    virtual void Play(HapticPreset preset) = 0;
    // Both from 0 to 1.
    virtual void PlayConstant(float strength, float frequency, float seconds) = 0;
};
