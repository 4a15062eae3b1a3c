/*
 * Shows a number and lets each digit that differs grow in over its place. The hidden markText gets
 * the new number first, because its character boxes say where the letters go, while outputText
 * changes only shortly before the letters have settled. Finished letters wait in `idle` for the
 * next change.
 */
#include "ui/effects/loops/CounterBloom.h"

#include "engine/draw/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/steps/TaskComponent.h"

FIELDS_OF(CounterBloom, outputText, markText, charText, maxSize, punchTime, scaleEase)

void CounterBloom::OnInit(int startNum) {
    nowNum = startNum;
    outputText->SetText(std::to_string(startNum));
    markText->SetText(std::to_string(startNum));
}

// Digits are compared from the left: 129 to 130 blooms the 3 and the 0, but 99 to 100 blooms all
// three.
void CounterBloom::TextNumChange(int targetNum) {
    if (targetNum == nowNum) return;
    const std::string before = std::to_string(nowNum), after = std::to_string(targetNum);
    markText->SetText(after);
    const auto boxes = markText->GetCharacterBoxes();
    for (std::size_t i = 0; i < after.size(); ++i)
        if (i >= before.size() || before[i] != after[i])
            Bloom(after.substr(i, 1), boxes[i].Center().x);
    nowNum = targetNum;
    // Reads nowNum when it runs, so after several quick changes even an earlier task shows the
    // latest number.
    const auto show = [this] { outputText->SetText(std::to_string(nowNum)); };
    GameManager::Task->AddDelayTriggerTask(std::max(punchTime - 0.1f, 0.0f), On(this, show));
}

void CounterBloom::Bloom(const std::string& digit, float x) {
    Ref<Text> letter;
    if (idle.empty()) {
        letter = charText->GetObject().Copy(&GetObject()).Find<Text>();
    } else {
        letter = idle.back();
        idle.pop_back();
    }
    letter->SetText(digit);
    letter->SetColour({1, 1, 1, 0});
    Transform& place = letter->GetTransform();
    place.SetLocalPosition({x, 0});
    place.SetScale(maxSize);
    letter->GetObject().SetActive(true);
    Motion::Fade(*letter, 1, std::max(punchTime - 0.05f, 0.0f));
    // A letter returns to `idle` only when it has settled, so overlapping changes never share one.
    Motion::Scale(place, 1, punchTime).Ease(scaleEase).OnComplete(On(this, [=, this] {
        letter->GetObject().SetActive(false);
        idle.push_back(letter);
    }));
}
