/*
 * Turns a hint's facts into a language term with its parameters, and later hands both to a text.
 * PopulateDescription asks Describe, which picks a helper by strategy; the outcome is stored in
 * the hint itself. ApplyDescription reads just those stored fields, so a hint must be populated
 * before it can change a text. Colour names, and the unit names of chains, are looked up while
 * populating and kept as finished strings.
 */
#include "minigame/hints/RazizudiHintLocalization.h"

#include "engine/base/Format.h"
#include "framework/core/GameManager.h"
#include "minigame/rules/RazizudiPuzzleLevel.h"
#include "services/language/LocalizationComponent.h"
#include "services/language/LocalizedText.h"

using Hint = RazizudiHintResult;
using Level = RazizudiPuzzleLevel;
using Strategy = RazizudiHintStrategy;

namespace {
// An empty term means that there is nothing to say. The place of an argument is its number in the
// text: the first fills {0}.
struct Words {
    std::string term;
    std::vector<std::string> arguments{};
};

std::string LineNumber(int index) {
    return std::to_string(index + 1);
}

std::string ColourName(const Level& level, int region) {
    const int colour = level.ResolvePaletteIndex(region);
    return GameManager::Localization->GetString(RazizudiColorLocalization::GetPaletteTerm(colour));
}

Words DescribeR1(const Hint& hint, const Level& level) {
    // Tested before the unit type, because removing a wrong mark is an R1 step too and needs no
    // unit.
    if (hint.WrongMark) return {"UI.MDK.Hint.WrongMark"};
    switch (hint.R1UnitType) {
        case RazizudiHintR1UnitType::Row:
            return {"UI.MDK.Hint.R1_Row", {LineNumber(hint.UnitIndex)}};
        case RazizudiHintR1UnitType::Col:
            return {"UI.MDK.Hint.R1_Col", {LineNumber(hint.UnitIndex)}};
        case RazizudiHintR1UnitType::Region:
            return {"UI.MDK.Hint.R1_Region", {ColourName(level, hint.UnitIndex)}};
        // UnitIndex is a region here as well, hence a colour and no line number.
        case RazizudiHintR1UnitType::FullLine:
            return {"UI.MDK.Hint.R1_FullLine", {ColourName(level, hint.UnitIndex)}};
        default:
            return {"UI.MDK.Hint.R1_Intersection"};
    }
}

Words DescribeR2(const Hint& hint, const Level& level) {
    // Looked up before the mode is known. A Region left at -1 still finds a palette entry, since
    // the index is folded into range.
    const std::string colour = ColourName(level, hint.Region);
    switch (hint.R2Mode) {
        case RazizudiHintR2Mode::RegionAllInRow:
            // The region modes put the colour in {0} and the line in {1}; the two line modes below
            // swap them.
            return {"UI.MDK.Hint.R2A_RegionInRow", {colour, LineNumber(hint.Row)}};
        case RazizudiHintR2Mode::RegionAllInCol:
            return {"UI.MDK.Hint.R2A_RegionInCol", {colour, LineNumber(hint.Col)}};
        case RazizudiHintR2Mode::RowAllSameRegion:
            return {"UI.MDK.Hint.R2B_RowSameRegion", {LineNumber(hint.Row), colour}};
        case RazizudiHintR2Mode::ColAllSameRegion:
            return {"UI.MDK.Hint.R2B_ColSameRegion", {LineNumber(hint.Col), colour}};
        default:
            return {};
    }
}

// One count serves three places, since a lock has as many lines as regions: three regions in three
// rows give "3", "3", "3". SetSearch fills either LockedRows or LockedCols, so an empty LockedRows
// means columns.
Words DescribeSetLock(const Hint& hint, const char* rowTerm, const char* colTerm) {
    const std::string count = std::to_string(hint.Regions.size());
    return {hint.LockedRows.empty() ? colTerm : rowTerm, {count, count, count}};
}

Words DescribeChain(const Hint& hint, const Level& level) {
    // Works in two stages: the unit's own phrase is looked up with its number or colour, and the
    // result becomes {0} of the chain sentence. Row index 4 thus goes in as "5".
    const auto emptying = [](const char* unitTerm, const std::string& unit) -> Words {
        return {"UI.MDK.Hint.Chain_Simplified",
                {GameManager::Localization->GetString(unitTerm, {unit})}};
    };
    switch (hint.ContraType) {
        case RazizudiHintContraType::Row:
            return emptying("UI.MDK.Hint.Unit_Row", LineNumber(hint.ContraIndex));
        case RazizudiHintContraType::Col:
            return emptying("UI.MDK.Hint.Unit_Col", LineNumber(hint.ContraIndex));
        case RazizudiHintContraType::Region:
            return emptying("UI.MDK.Hint.Unit_Region", ColourName(level, hint.ContraIndex));
        // Without a unit that runs out of room, the text depends on the depth alone: 0 forced cats
        // give the direct wording, 2 give the steps wording with "2".
        default:
            if (hint.ChainDepth < 1) return {"UI.MDK.Hint.Chain_Direct"};
            return {"UI.MDK.Hint.Chain_Steps", {std::to_string(hint.ChainDepth)}};
    }
}

Words Describe(const Hint& hint, const Level& level) {
    switch (hint.Strategy) {
        case Strategy::R1Mark:
            return {"UI.MDK.Hint.R1_Mark"};
        case Strategy::R1:
            return DescribeR1(hint, level);
        case Strategy::R2:
            return DescribeR2(hint, level);
        case Strategy::R3:
            return DescribeSetLock(hint, "UI.MDK.Hint.R3_Row", "UI.MDK.Hint.R3_Col");
        case Strategy::R4:
            return DescribeSetLock(hint, "UI.MDK.Hint.R4_Row", "UI.MDK.Hint.R4_Col");
        case Strategy::R4Chain:
        case Strategy::R5Chain:
            return DescribeChain(hint, level);
        default:
            return {};
    }
}
}  // namespace

void RazizudiHintLocalization::PopulateDescription(Hint& hint, const Level& level) {
    const Words words = Describe(hint, level);
    hint.DescriptionTerm = words.term;
    // Cleared first, so that populating a hint again replaces its parameters. The size before each
    // addition then serves as the next number: "{0}", "{1}" and so on.
    hint.DescriptionParams.clear();
    for (const std::string& argument : words.arguments) {
        const std::string name = "{" + std::to_string(hint.DescriptionParams.size()) + "}";
        hint.DescriptionParams.emplace_back(name, argument);
    }
}

void RazizudiHintLocalization::ApplyDescription(LocalizedText& text, const Hint& hint) {
    if (hint.DescriptionTerm.empty()) return;
    // Parameters of an earlier hint must go, as the new term may have fewer. The term is set last,
    // when its own parameters are in place.
    text.ClearParameters();
    for (const auto& [name, value] : hint.DescriptionParams)
        text.SetParameterValue(name, value, false);
    text.SetTerm(hint.DescriptionTerm);
}
