/*
 * Picks the bar that fits the number of steps and switches on its first marks: with curr 2 and max
 * 3, two marks of the three-step bar are active.
 */
#include "merge/props/views/marks/MineralPropProgressBar.h"

FIELDS_OF(MineralPropProgressBar, lv3ProgressBar, lv2ProgressBar, lv1ProgressBar)

void MineralPropProgressBar::Init(int curr, int max) {
    const Ref<SceneObject> shown = max == 3   ? lv3ProgressBar
                                   : max == 2 ? lv2ProgressBar
                                              : lv1ProgressBar;
    for (auto& bar : {lv3ProgressBar, lv2ProgressBar, lv1ProgressBar}) bar->SetActive(bar == shown);
    for (int step = 1; step <= std::min(max, shown->ChildCount()); ++step)
        shown->GetChild(step - 1).SetActive(step <= curr);
}
