// The targets that a form passes when it offers a step. The step's row says which it uses.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Action.h"

class PropLogic;
class Transform;

struct GuideTargets {
    Ref<Transform> at;       // what the player shall touch or look at
    Ref<Transform> area;     // a larger rectangle around it
    Ref<Transform> areaEnd;  // with it `area` is only one corner of the rectangle
    Ref<Transform> other;    // a second place: where a drag ends
    Ref<PropLogic> prop;     // its square is used when `at` is null
    // Usually a form's Showing(). When it ends the step is left without being stored.
    Ref<Living> owner;
    std::string term;                  // in place of the row's, for a term with a skin's suffix
    std::optional<float> tipHeight;    // in place of the row's
    std::vector<std::string> sprites;  // addresses of the tip's <sprite=0>, <sprite=1> ...
    // Runs when the step is finished and no further step of its chain follows.
    Action<> onFinished;
};
