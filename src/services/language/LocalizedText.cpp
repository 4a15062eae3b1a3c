/*
 * Turns a term and its parameters into text and puts it on the Text of the same object. SetTerm, a
 * language change and, unless told otherwise, SetParameterValue lead to OnLocalize, which
 * translates, adjusts the result and keeps it in `translation`. Being enabled subscribes to
 * language changes and refreshes at once, so an object that missed a change while disabled catches
 * up then.
 */
#include "services/language/LocalizedText.h"

#include "engine/assets/Layout.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "services/language/LocalizationComponent.h"
#include "services/language/Phrasing.h"

namespace {
void BreakAfterCommas(std::string& text) {
    const auto* texts = GameManager::Localization.Get();
    const Language language = texts ? texts->GetLanguage() : Language::English;
    if (language == Language::Arabic) return;
    const bool isChinese =
        language == Language::ChineseSimplified || language == Language::ChineseTraditional;
    if (isChinese) return Phrasing::ReplaceAll(text, "，", "，\n");
    // Both spellings become a bare comma first, so that no new line starts with a blank: "a, b"
    // and "a,b" both end as "a,", a break and "b".
    Phrasing::ReplaceAll(text, ", ", ",");
    Phrasing::ReplaceAll(text, ",", ",\n");
}
}  // namespace

void LocalizedText::WhenCreated() {
    GetObject().FindOrAdd<Text>();
}

void LocalizedText::WhenEnabled() {
    if (GameManager::Event)
        GameManager::Event->Subscribe<LanguageChangeEventArgs>(
            On(this, &LocalizedText::OnLanguageChange));
    OnLocalize();
}

void LocalizedText::WhenDisabled() {
    if (GameManager::Event)
        GameManager::Event->Unsubscribe<LanguageChangeEventArgs>(
            On(this, &LocalizedText::OnLanguageChange));
}

void LocalizedText::WhenCopied(const Component& sample) {
    // The parameters are not among the FIELDS, so a copy gets them here.
    parameters = static_cast<const LocalizedText&>(sample).parameters;
}

void LocalizedText::OnLanguageChange(const LanguageChangeEventArgs&) {
    OnLocalize();
}

Text& LocalizedText::Target() const {
    return GetObject().FindOrAdd<Text>();
}

void LocalizedText::SetTerm(const std::string& to) {
    if (!to.empty()) term = to;
    // Forced, so that an inactive object has its text ready as well.
    OnLocalize(true);
}

void LocalizedText::SetParameterValue(const std::string& name, const std::string& value,
                                      bool localize) {
    const auto known = std::find_if(parameters.begin(), parameters.end(),
                                    [&](const ParamValue& each) { return each.name == name; });
    if (known == parameters.end()) {
        // A new name goes to the end and a known one keeps its place, because Translate passes the
        // values by position: after days, name and days again, days is still {0}.
        parameters.push_back({name, value});
    } else {
        known->value = value;
    }
    if (localize) OnLocalize(true);
}

void LocalizedText::ClearTerm() {
    // Without a term OnLocalize returns at once, so a text set directly afterwards survives a
    // change of language. The parameters stay for the next term.
    term.clear();
    Target().SetText("");
}

std::string LocalizedText::Translate() const {
    const auto* texts = GameManager::Localization.Get();
    // Without a localization component the term itself is the text.
    if (!texts) return term;
    if (parameters.empty()) return texts->GetString(term);
    std::vector<std::string> arguments;
    for (const ParamValue& each : parameters) arguments.push_back(each.value);
    return texts->GetString(term, arguments);
}

void LocalizedText::OnLocalize(bool force) {
    if (term.empty() || (!force && !IsActive())) return;
    translation = Translate();
    Text& target = Target();
    if (replaceBr) Phrasing::ReplaceAll(translation, "<br>", " ");
    target.SetText(translation);
    // The lines can be counted only when the Text holds the translation, hence the SetText before
    // this. A text that fits on one line keeps its commas unbroken.
    if (autoLineFeed && target.GetLineCount() > 1) {
        BreakAfterCommas(translation);
        target.SetText(translation);
    }
}

void LocalizedText::SetMaterialPreset(MaterialPresetName preset) {
    if (preset != MaterialPresetName::None) Layout::Dress(GetObject(), EnumName(preset));
}

void LocalizedText::FitFontSize(bool width, bool height) {
    Text& target = Target();
    if (target.GetText().empty()) return;
    const Vector2 place = target.GetTransform().GetSize();
    const Vector2 wanted = target.GetPreferredSize();
    float size = target.GetFontSize();
    // A place 200 wide for a text that wants 250 turns size 40 into 32. Nothing here enlarges the
    // letters, and a call starts from the present size, so an earlier reduction remains.
    if (width && place.x < wanted.x) size *= place.x / wanted.x;
    if (height && place.y < wanted.y) size *= place.y / wanted.y;
    target.SetFontSize(size);
}
