/*
 * Unpacks a file of translations into one hash map per language block and answers lookups from
 * them. The maps are filled in the constructor alone, so a pointer from Find stays good as long as
 * the source itself.
 */
#include "services/language/TranslationSource.h"

#include "engine/base/Format.h"
#include "engine/data/RecordBinary.h"

std::string LanguageSourceData::ChapterAsset(int chapterID) {
    return Format("Chapter{0}LD", chapterID);
}

TranslationSource::TranslationSource(std::string_view bytes) {
    const auto data = RecordBinary::Read<LanguageSourceData>(bytes);
    // Without readable data the source stays empty: Find gives null and Has gives false.
    if (!data) return;
    for (LanguageTexts& from : data->languages) {
        Texts& into = languages.emplace_back(Texts{from.language, {}});
        into.byTerm.reserve(from.texts.size());
        // When a term is repeated within a block, emplace keeps the first text.
        for (TermText& each : from.texts)
            into.byTerm.emplace(std::move(each.term), std::move(each.text));
    }
}

const std::string* TranslationSource::Find(const std::string& term, Language language) const {
    for (const Texts& texts : languages) {
        if (texts.language != language) continue;
        const auto found = texts.byTerm.find(term);
        // The first block of the language decides; a later one is not searched.
        return found == texts.byTerm.end() ? nullptr : &found->second;
    }
    return nullptr;
}

bool TranslationSource::Has(Language language) const {
    return std::any_of(languages.begin(), languages.end(),
                       [&](const Texts& each) { return each.language == language; });
}
