// A band of light that runs across a button or a card:
//
//   <ShineEffect name="buyShine"/>      in the layout, before the words that it shall not cover
//   buyShine->Play();
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Image;

class ShineEffect : public Component {
public:
    Ref<Image> band;
    HAS_FIELDS

    void Play();    // once
    void PlayOn();  // every few seconds, until Stop; does not disturb a shine that plays
    void Stop();
    void WhenDisabled() override;

private:
    void Run(int times);
};
