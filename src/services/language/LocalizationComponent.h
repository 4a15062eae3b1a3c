// The game's texts in the player's language.
//
//   GameManager::Localization->GetString("UI.Empty");
//   GameManager::Localization->GetString("UI.{0}Left", {std::to_string(left)});
//
// A text may hold places for arguments, and sections for the numbers that need other words, which
// the first argument chooses: "{0} days left[i2p_One]One day left". content/texts/ holds the texts.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Action.h"
#include "framework/core/GameManager.h"
#include "services/language/Language.h"

class AssetRequest;
class TranslationSource;

// The player reads another language from now on.
struct LanguageChangeEventArgs {
    Language NewLanguage = Language::Unspecified;
};

class LocalizationComponent : public GameFrameworkComponent {
public:
    LocalizationComponent();
    ~LocalizationComponent() override;

    // The device's language, or Unspecified.
    static Language SystemLanguage();
    // The game is offered in eleven languages.
    static bool CheckLanguageSupport(Language language);
    // The language to start in: the saved one, or the device's when none is saved. English when the
    // game is not offered in it.
    static Language ChooseLanguage(const std::string& savedName);

    Language GetLanguage() const { return language; }
    // Open screens follow, hidden ones are built anew.
    void SetLanguage(Language to);
    // Takes the language that the player has saved; one that the game is not offered in becomes
    // English.
    void FollowPlayer();
    // The supported languages that there are texts for.
    std::vector<Language> OfferedLanguages() const;
    // The one of them that the player reads.
    Language GetShownLanguage() const;

    // Reads the texts. Screens wait for it.
    void Init();
    bool CheckInitComplete() const { return isInit; }
    // The texts of a chapter's story, which are loaded when it is first told.
    void LoadChapterStoryTermOnce(int chapterID);

    // Where a translation is missing the English text stands in, and the term itself where there is
    // no text at all.
    std::string GetString(const std::string& term) const;
    std::string GetString(const std::string& term, const std::vector<std::string>& arguments) const;
    // For screens that are no part of the game and come in English: the same text where there is no
    // translation.
    std::string TranslateEnglish(const std::string& text) const;
    // Remembers the answer, for texts that are asked for in every frame.
    const std::string& FastGetString(const std::string& term);

    // What stands behind the numbers of a countdown.
    const std::string& Localized_d() { return FastGetString("game_Time_Day"); }
    const std::string& Localized_h() { return FastGetString("game_Time_Hour"); }
    const std::string& Localized_m() { return FastGetString("game_Time_minute"); }
    const std::string& Localized_s() { return FastGetString("game_Time_Second"); }

    void TakeSlot() override { GameManager::Take(GameManager::Localization, this); }

private:
    void UseLetters() const;
    struct Found {
        const std::string* text = nullptr;
        Language language = Language::Unspecified;  // that it is written in
    };
    Found Find(const std::string& term) const;
    void AddChapter(int chapterID, const AssetRequest& request);

    Language language = Language::Unspecified;
    std::vector<std::unique_ptr<TranslationSource>>
        sources;  // the game's own, then those of chapters
    std::map<std::string, std::string, std::less<>> translationCacheDic;
    std::set<int> chapters;                              // loaded, or on their way
    mutable std::set<std::string, std::less<>> missing;  // told to the log already
    bool isInit = false;
};
