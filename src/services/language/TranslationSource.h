// One file of translated texts, as the content compiler writes it from content/texts/.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/data/Fields.h"
#include "services/language/Language.h"

struct TermText {
    std::string term, text;
    FIELDS(TermText, term, text)
};
struct LanguageTexts {
    Language language = Language::Unspecified;
    std::vector<TermText> texts;
    FIELDS(LanguageTexts, language, texts)
};
struct LanguageSourceData {
    // The assets: the texts of all screens, and those of one chapter's story.
    static constexpr const char* DefaultAsset = "DefaultLanguageData";
    static std::string ChapterAsset(int chapterID);

    std::vector<LanguageTexts> languages;
    FIELDS(LanguageSourceData, languages)
};

class TranslationSource {
public:
    // Fails with an ordinary error when the bytes are damaged.
    explicit TranslationSource(std::string_view bytes);
    // None when there is no translation. It may be empty on purpose.
    const std::string* Find(const std::string& term, Language language) const;
    bool Has(Language language) const;

private:
    struct Texts {
        Language language;
        std::unordered_map<std::string, std::string> byTerm;
    };
    std::vector<Texts> languages;
};
