/*
 * Turns a part of one into a percentage for the language shown: 0.125 without decimals is rounded
 * to "13%", or "13 %" in German.
 */
#include "services/language/PercentText.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Format.h"
#include "framework/core/GameManager.h"
#include "services/language/LocalizationComponent.h"

std::string PercentText(double part, int decimals) {
    const double percent = part * 100;
    std::string number = decimals > 0 ? Format("{0:F" + std::to_string(decimals) + "}", percent)
                                      : std::to_string(std::lround(percent));
    const Ref<LocalizationComponent>& texts = GameManager::Localization;
    // Without a localization component the number keeps its point and gets the sign directly.
    if (!texts || texts->GetShownLanguage() != Language::German) return number + "%";
    std::ranges::replace(number, '.', ',');
    constexpr const char* UnbrokenSpace = "\u00A0";
    return number + UnbrokenSpace + "%";
}
