// Shows parts of a screen one after another, each time it appears. For layouts:
//
//   <SetDelayTime>
//     <Image picture="..." also="DelayObject" delayTime="0.5"/>
//   </SetDelayTime>
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class DelayObject : public Component {
public:
    float delayTime = 0;  // seconds; without any the object stays hidden
    bool isLoop = false;  // the time of all of them begins anew when this one is shown
    FIELDS(DelayObject, delayTime, isLoop)
};

class SetDelayTime : public Component {
public:
    void WhenEnabled() override;
    void EachFrame() override;

private:
    float t = 0;
};
