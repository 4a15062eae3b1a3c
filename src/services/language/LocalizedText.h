// Shows a term in the player's language on the Text of its object, and follows a change of the
// language. In a layout any text with a `term` has one.
//
//   titleText->SetTerm("UI.PiggyBank.Title");
//   daysText->SetParameterValue("days", "3");          the first parameter is {0}
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "services/language/MaterialPresetName.h"

class Text;
struct LanguageChangeEventArgs;

class LocalizedText : public Component {
public:
    bool autoLineFeed = false;  // a text that needs several lines breaks after its commas
    bool replaceBr = false;     // "<br>" becomes a blank
    FIELDS(LocalizedText, term, autoLineFeed, replaceBr)

    const std::string& GetTerm() const { return term; }
    // An empty term refreshes the current one.
    void SetTerm(const std::string& to);
    // Arguments go by the order in which their names were first set.
    void SetParameterValue(const std::string& name, const std::string& value, bool localize = true);
    void ClearParameters() { parameters.clear(); }
    // Removes the term, so that the Text can be set directly.
    void ClearTerm();

    // The game's looks for titles, buttons and plain text; see content/layouts/styles.xml.
    void SetMaterialPreset(MaterialPresetName preset);
    // Makes the letters smaller where the text is wider or higher than its place.
    void FitFontSize(bool width, bool height);

    // Without `force` nothing happens while the object is inactive.
    void OnLocalize(bool force = false);
    Text& Target() const;
    const std::string& MainTranslation() const { return translation; }

    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void WhenCopied(const Component& sample) override;

private:
    struct ParamValue {
        std::string name, value;
    };
    void OnLanguageChange(const LanguageChangeEventArgs&);
    std::string Translate() const;

    std::string term;
    std::vector<ParamValue> parameters;
    std::string translation;
};
