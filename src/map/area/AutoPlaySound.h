// A sound that a thing on the map makes again and again. It is silent until it is resumed.
#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class AutoPlaySound : public Component {
public:
    std::string soundName;
    float playSoundInterval = 1;  // seconds
    float volumn = 1;
    HAS_FIELDS

    void EachFrame() override;
    void WhenDestroyed() override { MuteSound(); }
    void MuteSound();
    void ResumeSound();

private:
    void PlaySound();
    void StopSound();

    float accumulatedTime = 0;
    int audioIDCache = 0;
    bool isMute = true;
};
