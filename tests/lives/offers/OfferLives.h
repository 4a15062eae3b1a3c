// What the lives of passes and packs share.
#pragma once

#include <string>

#include "engine/base/Value.h"
#include "player/PlayerDataComponent.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"
#include "ui/GameUIComponent.h"

class Visitor;

namespace OfferLives {
inline void ComeToMap(Visitor& visitor) {
    visitor.GoToBoard();
    visitor.GoToMap();
}

// For offers that come back at once, whose own record does not tell.
inline bool HasTakenAnOffer() {
    return GameManager::PlayerData->IsRemoveAds();
}

// Opens a popup from the map and taps one of its buttons.
inline void TapIn(Visitor& visitor, const std::string& entrance, const std::string& form,
                  const std::string& button = "purchaseButton") {
    visitor.GoToMap();
    if (visitor.Open(entrance, form)) visitor.Tap(button);
    visitor.Settle();
}

inline std::function<void(Visitor&)> Opener(std::string entrance, std::string form) {
    return [=](Visitor& visitor) {
        visitor.GoToMap();
        visitor.Open(entrance, form);
    };
}

inline std::function<void(Visitor&)> TakeOnce(std::string entrance, std::string form) {
    return [=](Visitor& visitor) {
        if (!HasTakenAnOffer()) TapIn(visitor, entrance, form);
    };
}

// Without touch, for a form that has no entrance; false when it does not come.
inline bool Show(Visitor& visitor, const std::string& form, const Value& userData = {}) {
    GameManager::UI->ShowUIFormWithGlobalMask(form, {}, {}, userData);
    return visitor.SettleUntil(form);
}
}  // namespace OfferLives
