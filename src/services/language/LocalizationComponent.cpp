/*
 * Chooses the player's language and looks up texts in a list of sources, the game's own file first
 * and chapter files as they arrive. A language set before Init is merely stored; Init then reads
 * the texts, sets the typeface and fires the change event, and later changes do the last two at
 * once. Lookups try the player's language in all sources, then English, and end with the term
 * itself.
 */
#include "services/language/LocalizationComponent.h"

#include <charconv>

#include "engine/assets/Assets.h"
#include "engine/base/EngineLog.h"
#include "engine/draw/text/Fonts.h"
#include "engine/frame/Device.h"
#include "engine/services/local/Sheet.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "player/PlayerDataComponent.h"
#include "services/language/Phrasing.h"
#include "services/language/TranslationSource.h"

namespace {
constexpr Language fallback = Language::English;

// The languages that the game is offered in, as devices and typefaces call them.
struct Supported {
    Language language;
    const char* code;
};
// This order is also the one in which OfferedLanguages lists them. The codes serve twice, to
// recognise the device's language and to choose the typeface.
constexpr Supported supported[] = {
    {Language::English, "en"},
    {Language::German, "de"},
    {Language::French, "fr"},
    {Language::Spanish, "es"},
    {Language::Italian, "it"},
    {Language::PortuguesePortugal, "pt"},
    {Language::Russian, "ru"},
    {Language::Japanese, "ja"},
    {Language::Korean, "ko"},
    {Language::ChineseSimplified, "zh-Hans"},
    {Language::ChineseTraditional, "zh-Hant"},
};

// Further languages that a device may have; reports name them.
constexpr Supported others[] = {
    {Language::Afrikaans, "af"},     {Language::Arabic, "ar"},
    {Language::Basque, "eu"},        {Language::Belarusian, "be"},
    {Language::Bulgarian, "bg"},     {Language::Catalan, "ca"},
    {Language::Czech, "cs"},         {Language::Danish, "da"},
    {Language::Dutch, "nl"},         {Language::Estonian, "et"},
    {Language::Faroese, "fo"},       {Language::Finnish, "fi"},
    {Language::Greek, "el"},         {Language::Hebrew, "he"},
    {Language::Hungarian, "hu"},     {Language::Icelandic, "is"},
    {Language::Indonesian, "id"},    {Language::Latvian, "lv"},
    {Language::Lithuanian, "lt"},    {Language::Norwegian, "nb"},
    {Language::Norwegian, "nn"},     {Language::Norwegian, "no"},
    {Language::Polish, "pl"},        {Language::Romanian, "ro"},
    {Language::SerboCroatian, "sh"}, {Language::SerboCroatian, "hr"},
    {Language::SerboCroatian, "sr"}, {Language::Slovak, "sk"},
    {Language::Slovenian, "sl"},     {Language::Swedish, "sv"},
    {Language::Thai, "th"},          {Language::Turkish, "tr"},
    {Language::Ukrainian, "uk"},     {Language::Vietnamese, "vi"},
};

// The whole text has to be a number: "12" and "-3" are read, while "12h", an empty text and a
// number too large for 32 bits give nothing.
std::optional<std::int32_t> WholeNumber(const std::string& text) {
    std::int32_t number = 0;
    const char* const end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, number);
    return read.ec == std::errc() && read.ptr == end ? std::optional(number) : std::nullopt;
}

// Gives null when the asset has no bytes, so callers test the result. Releasing the request stays
// with them.
std::unique_ptr<TranslationSource> Read(const AssetRequest& request) {
    std::unique_ptr<TranslationSource> source;
    const auto bytes = request.GetBytes();
    if (!bytes) {
        EngineLog::Warning("texts {0}: {1}", request.GetAddress(), request.GetError());
    } else {
        Safely(request.GetAddress(), [&] { source = std::make_unique<TranslationSource>(*bytes); });
    }
    return source;
}
}  // namespace

LocalizationComponent::LocalizationComponent() = default;
LocalizationComponent::~LocalizationComponent() = default;

// Codes must match exactly, so a code with a region added to it, such as "pt-BR", is not found and
// gives Unspecified.
Language LocalizationComponent::SystemLanguage() {
    const std::string code = Device::SystemLanguage();
    using List = std::span<const Supported>;
    for (const List list : {List(supported), List(others)})
        for (const Supported& each : list)
            if (code == each.code) return each.language;
    return Language::Unspecified;
}

bool LocalizationComponent::CheckLanguageSupport(Language language) {
    return std::any_of(std::begin(supported), std::end(supported),
                       [&](const Supported& each) { return each.language == language; });
}

Language LocalizationComponent::ChooseLanguage(const std::string& savedName) {
    const auto saved = EnumValue(LanguageEntries, savedName);
    const Language wanted =
        savedName.empty() ? SystemLanguage() : static_cast<Language>(saved.value_or(0));
    return CheckLanguageSupport(wanted) ? wanted : fallback;
}

void LocalizationComponent::SetLanguage(Language to) {
    if (to == Language::Unspecified) return Log::Error("Language is invalid.");
    if (to == language) return;
    // The first language is set without letters or event, since Init sees to both once the texts
    // are there.
    const bool isRunning = language != Language::Unspecified;
    language = to;
    // The remembered texts are in the old language and have to go before the event, whose
    // listeners may ask for new ones. References handed out by FastGetString end here.
    translationCacheDic.clear();
    if (!isRunning) return;
    UseLetters();
    GameManager::Event->Fire(LanguageChangeEventArgs{language});
}

void LocalizationComponent::FollowPlayer() {
    PlayerDataComponent& player = *GameManager::PlayerData;
    const Language chosen = ChooseLanguage(player.GetLanguage());
    SetLanguage(chosen);
    // Saving the result settles it: a player who started with the device's language keeps it even
    // if the device changes later.
    player.SetLanguage(EnumName(chosen));
}

std::vector<Language> LocalizationComponent::OfferedLanguages() const {
    std::vector<Language> offered;
    for (const Supported& each : supported) {
        const bool hasTexts = !sources.empty() && sources.front()->Has(each.language);
        // English is offered even when its texts could not be read, so the list is never empty.
        if (hasTexts || each.language == fallback) offered.push_back(each.language);
    }
    return offered;
}

Language LocalizationComponent::GetShownLanguage() const {
    return !sources.empty() && sources.front()->Has(language) ? language : fallback;
}

// A language outside the supported table leaves the typeface as it was.
void LocalizationComponent::UseLetters() const {
    for (const Supported& each : supported)
        if (each.language == language) Fonts::SetLanguage(each.code);
}

void LocalizationComponent::Init() {
    // A repeated call does not read the texts again, but it still fires the event.
    if (sources.empty()) {
        AssetRequest request = Assets::LoadNow(AssetKind::Bytes, LanguageSourceData::DefaultAsset);
        if (auto source = Read(request)) sources.push_back(std::move(source));
        request.Release();
    }
    UseLetters();
    // The component is looked up at each call instead of being captured, so the English text comes
    // back unchanged when there is none.
    Sheet::translate = [](const std::string& english) {
        return GameManager::Localization ? GameManager::Localization->TranslateEnglish(english)
                                         : english;
    };
    // Set even when reading failed, so that waiting screens go on, and before the event, so that
    // its listeners find the component ready.
    isInit = true;
    GameManager::Event->Fire(LanguageChangeEventArgs{language});
}

void LocalizationComponent::LoadChapterStoryTermOnce(int chapterID) {
    // The chapter is marked before loading starts, so a second call made meanwhile does not load
    // it twice.
    if (!chapters.insert(chapterID).second) return;
    Assets::Load(AssetKind::Bytes, LanguageSourceData::ChapterAsset(chapterID),
                 On(this, [=, this](AssetRequest request) {
                     AddChapter(chapterID, request);
                     request.Release();
                 }));
}

void LocalizationComponent::AddChapter(int chapterID, const AssetRequest& request) {
    if (auto source = Read(request)) {
        sources.push_back(std::move(source));
    } else {
        chapters.erase(chapterID);  // the next one who needs it tries again
    }
}

// The pointer leads into a source, which stays in place when the list grows because the list holds
// only pointers to sources.
LocalizationComponent::Found LocalizationComponent::Find(const std::string& term) const {
    if (term.empty()) {
        Log::Error("Key is invalid.");
        return {};
    }
    // Language is the outer loop, so a translation in a chapter's file wins over English in the
    // game's own.
    for (Language each : {language, fallback})
        for (auto& source : sources)
            if (const std::string* found = source->Find(term, each)) return {found, each};
    // Each missing term is logged once, however often a screen asks for it.
    if (missing.insert(term).second) EngineLog::Warning("there is no text for \"{0}\"", term);
    return {};
}

std::string LocalizationComponent::GetString(const std::string& term) const {
    const std::string* found = Find(term).text;
    return found ? *found : term;
}

std::string LocalizationComponent::GetString(const std::string& term,
                                             const std::vector<std::string>& arguments) const {
    // The plural rule must fit the language of the text that was found: when English stands in for
    // a missing Russian text, the English forms apply.
    const auto [found, writtenIn] = Find(term);
    if (!found) return term;
    std::string text = *found;
    // Sections are chosen only when the first argument is a whole number, and before the arguments
    // are filled in.
    if (const auto number = arguments.empty() ? std::nullopt : WholeNumber(arguments[0]))
        text = Phrasing::PluralSection(text, Phrasing::PluralForm(writtenIn, *number));
    text = Phrasing::NumberPlaces(std::move(text));
    if (auto filled = Phrasing::Fill(text, arguments)) return *filled;
    return Format("<Error>{0},{1},{2}", term, text, "a place has no argument");
}

// The English text itself serves as the term. There is no second search in English, since the
// given text already is the answer in that case.
std::string LocalizationComponent::TranslateEnglish(const std::string& text) const {
    const std::string* found = sources.empty() ? nullptr : sources.front()->Find(text, language);
    return found ? *found : text;
}

// Entries of a map do not move when others are added, so the reference holds until SetLanguage
// empties the map. A term without a text is remembered too, as itself.
const std::string& LocalizationComponent::FastGetString(const std::string& term) {
    const auto known = translationCacheDic.find(term);
    if (known != translationCacheDic.end()) return known->second;
    return translationCacheDic.emplace(term, GetString(term)).first->second;
}
