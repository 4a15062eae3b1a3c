/*
 * Formats numbers and percentages, with a decimal comma and a blank before the percent sign when
 * German is shown. The language is looked up again on each call, so a text made earlier does not
 * follow a change of language.
 */
#include "services/language/NumberText.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Format.h"
#include "framework/core/GameManager.h"
#include "services/language/LocalizationComponent.h"

namespace {
bool WritesGerman() {
    const Ref<LocalizationComponent>& texts = GameManager::Localization;
    return texts && texts->GetShownLanguage() == Language::German;
}

std::string WithSign(const std::string& number) {
    // The blank does not allow a line break, so number and sign stay together.
    constexpr const char* UnbrokenSpace = "\u00A0";
    return WritesGerman() ? number + UnbrokenSpace + "%" : number + "%";
}
}  // namespace

std::string DecimalText(double number, int decimals) {
    std::string text = Format("{0:F" + std::to_string(decimals) + "}", number);
    if (WritesGerman()) std::ranges::replace(text, '.', ',');
    return text;
}

std::string PercentText(double part, int decimals) {
    const double percent = part * 100;
    // Whole percentages are rounded before formatting, halves away from zero: 0.125 gives 12.5 and
    // then 13.
    return WithSign(DecimalText(decimals > 0 ? percent : std::round(percent), decimals));
}

std::string PercentText(const std::string& written) {
    return written.ends_with('%') ? WithSign(written.substr(0, written.size() - 1)) : written;
}
