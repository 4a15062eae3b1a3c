/*
 * Reads the texts of each language, compares them with English and with the layouts, and packs
 * them into assets. ReadLanguages gathers one map of terms for each language from all its files,
 * so a term can be given only once in a language, whichever file holds it. CompileTexts then
 * passes the English terms and the wordings of all languages on through Offers, and spreads the
 * texts over assets, where one asset may hold parts of several languages.
 */
#include "TextStep.h"

#include <map>
#include <set>

#include "../Compiler.h"
#include "../Phrase.h"
#include "engine/data/RecordBinary.h"
#include "services/language/TranslationSource.h"

namespace fs = std::filesystem;

namespace content {

namespace {

struct Line {
    std::string text;
    Place place;
    // Kept with each text, since the map of a language mixes the terms of all its files and
    // CompileTexts has to part them again.
    std::string asset;
};
using Texts = std::map<std::string, Line>;  // by term
using Languages = std::map<Language, Texts>;

std::string AssetOf(const fs::path& file) {
    const std::string name = file.stem().string();
    // "Chapter2.txt" gives the asset of chapter 2; a name without a number after "Chapter" goes
    // into the default asset like any other file.
    const auto chapter = name.starts_with("Chapter") ? ParseNumber(name.substr(7)) : std::nullopt;
    return chapter ? LanguageSourceData::ChapterAsset(static_cast<int>(*chapter))
                   : LanguageSourceData::DefaultAsset;
}

std::string WithLineBreaks(std::string text) {
    for (auto at = text.find("\\n"); at != std::string::npos; at = text.find("\\n", at + 1))
        text.replace(at, 2, "\n");
    return text;
}

void ReadTexts(Compiler& compiler, const fs::path& file, Texts& texts) {
    for (const SourceLine& line : ReadRecipeLines(compiler.NameOf(file), ReadWhole(file))) {
        // The first " =" parts term and text, so "A.B = x = y" gives the text "x = y", while
        // "A.B=x" is refused.
        const auto equals = line.text.find(" =");
        if (equals == std::string::npos) {
            compiler.Errors().Error(line.place, "a text is written as TERM = text");
            continue;
        }
        const std::string term(Trim(std::string_view(line.text).substr(0, equals)));
        const std::string text(Trim(std::string_view(line.text).substr(equals + 2)));
        // An earlier text stays when the term comes again, and the message names the place of that
        // one.
        const auto [known, isNew] =
            texts.try_emplace(term, Line{WithLineBreaks(text), line.place, AssetOf(file)});
        if (!isNew)
            compiler.Errors().Error(line.place, term + " has a text already, in " +
                                                    known->second.place.file + ":" +
                                                    std::to_string(known->second.place.line));
    }
}

Languages ReadLanguages(Compiler& compiler) {
    Languages languages;
    const fs::path folder = compiler.Source() / "texts";
    if (!fs::is_directory(folder)) return languages;
    for (auto& entry : fs::directory_iterator(folder)) {
        const std::string name = entry.path().filename().string();
        const auto language = EnumValue(LanguageEntries, name);
        if (!language) {
            compiler.Errors().Error({compiler.NameOf(entry.path()), 0, {}},
                                    "there is no language of this name");
            continue;
        }
        // The entry is made inside the loop, so a folder without text files adds no language.
        for (const fs::path& file : compiler.Files("texts/" + name, ".txt"))
            ReadTexts(compiler, file, languages[static_cast<Language>(*language)]);
    }
    return languages;
}

// The places for arguments: "{0}", "{[NAME]}".
std::set<std::string> PlacesIn(const std::string& text) {
    // A set, so a translation may change the order of the places or use one twice: "{1}: {0}" fits
    // "{0} ({1})".
    std::set<std::string> places;
    for (auto begin = text.find('{'); begin != std::string::npos; begin = text.find('{', begin + 1))
        places.insert(text.substr(begin, text.find('}', begin) - begin + 1));
    return places;
}

void CompareWithEnglish(Language language, const Texts& texts, const Texts& english,
                        Report& report) {
    for (auto& [term, line] : texts) {
        const auto original = english.find(term);
        if (original == english.end()) {
            report.Warning(line.place, "English has no " + term);
        } else if (PlacesIn(line.text) != PlacesIn(original->second.text)) {
            report.Error(line.place, term + " has other places for arguments than in English");
        }
    }
    std::string missing;
    int count = 0;
    // The count rises only for missing terms, and past the fifth they are counted but not named:
    // seven missing ones give five names and " ...".
    for (auto& [term, line] : english)
        if (!texts.contains(term) && ++count <= 5) missing += (count > 1 ? ", " : "") + term;
    if (count > 0)
        report.Note(EnumName(language) + " lacks " + std::to_string(count) + " texts: " + missing +
                    (count > 5 ? " ..." : ""));
}

void CheckLayouts(Compiler& compiler, const Texts& english) {
    for (const fs::path& file : compiler.Files("layouts", ".xml")) {
        int number = 0;
        const std::string layout = ReadWhole(file);
        for (std::string_view line : Split(layout, '\n')) {
            ++number;
            for (std::string_view attribute : {" term=\"", " title=\""}) {
                const auto at = line.find(attribute);
                if (at == std::string_view::npos) continue;
                // For term="Shop.Title" the rest begins behind the opening quote, and the term
                // ends before the next one.
                const std::string_view rest = line.substr(at + attribute.size());
                const std::string term(rest.substr(0, rest.find('"')));
                // Words without a dot are samples, not terms.
                if (term.find('.') != std::string::npos && !english.contains(term))
                    compiler.Errors().Warning({compiler.NameOf(file), number, {}},
                                              "there is no text for " + term);
            }
        }
    }
}

}  // namespace

void CompileTexts(Compiler& compiler) {
    const Languages languages = ReadLanguages(compiler);
    if (languages.empty()) return;
    const auto found = languages.find(Language::English);
    // Without English texts each term of the other languages gets a warning below.
    const Texts english = found == languages.end() ? Texts() : found->second;
    CheckLayouts(compiler, english);
    for (auto& [term, line] : english) compiler.Offers().terms.insert(term);

    std::map<std::string, LanguageSourceData> assets;
    for (auto& [language, texts] : languages) {
        for (auto& [term, line] : texts)
            compiler.Offers().wordings[term].push_back({line.text, line.place});
        if (language != Language::English)
            CompareWithEnglish(language, texts, english, compiler.Errors());
        for (auto& [term, line] : texts) {
            auto& parts = assets[line.asset].languages;
            // Languages come one after the other, so the part for this one, if there is one, is
            // the last; looking at the back is enough.
            if (parts.empty() || parts.back().language != language) parts.push_back({language, {}});
            parts.back().texts.push_back({term, line.text});
        }
    }
    std::vector<Job> jobs;
    for (auto& [name, data] : assets) {
        std::string bytes = RecordBinary::Write(data);
        jobs.push_back({name, Fingerprint().Add(bytes), [name = name, bytes](Output& output) {
                            output.Write(name + ".bytes", bytes);
                        }});
    }
    compiler.Run(std::move(jobs));
}

}  // namespace content
