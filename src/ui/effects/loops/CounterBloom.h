// A number whose changed digits come up large and settle.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"

class Text;

class CounterBloom : public Component {
public:
    Ref<Text> outputText;
    Ref<Text> markText;  // out of sight; tells where each digit stands
    Ref<Text> charText;  // the sample of a digit
    Vector2 maxSize{1.8f, 1.8f};
    float punchTime = 0.2f;
    Ease scaleEase = Ease::OutQuad;
    HAS_FIELDS

    void OnInit(int startNum);
    void TextNumChange(int targetNum);

private:
    void Bloom(const std::string& digit, float x);
    int nowNum = 0;
    std::vector<Ref<Text>> idle;  // copies of the sample
};
