/*
 * Chooses the splash's background by date and its logo by language, and loads both into a shared
 * holder that does not depend on the screen. EnsureStarted begins the loads, AreReady tells when
 * waiting should end, and the getters hand out what has arrived. A picture that cannot be had is
 * replaced by a default one. Release empties the holder, after which EnsureStarted may begin
 * again.
 */
#include "startup/loading/SplashArt.h"

#include "engine/assets/Assets.h"
#include "engine/frame/Clock.h"
#include "framework/core/Log.h"
#include "framework/core/Singleton.h"
#include "services/language/LocalizationComponent.h"

namespace {
constexpr const char* DefaultBackground = "Murmel-vale";
constexpr const char* DefaultLogo = "Normal_Logo";
constexpr double LoadTimeoutSeconds = 10;

// By local date; the last day is not included.
struct Period {
    DateTime start, endExclusive;
    const char* address;
};
// The end of one period is the start of the next, so no day falls between them: 10 December 2026
// still has the first picture, 11 December the second, and 1 January 2027 the default.
const Period periods[] = {
    {DateTime::Of(2026, 11, 26), DateTime::Of(2026, 12, 11), "Murmel-vale_Thanksgiving2026"},
    {DateTime::Of(2026, 12, 11), DateTime::Of(2027, 1, 1), "Murmel-vale_Christmas2026"},
};

// One picture with its fallback. It goes from not started to started to finished, and finished may
// also mean that there is no picture.
class SplashPicture : public Living {
public:
    explicit SplashPicture(std::string otherwise) : otherwise(std::move(otherwise)) {}

    void EnsureStarted(const std::string& address) {
        // Later calls change nothing until Release, even if they bring another address.
        if (std::exchange(isStarted, true)) return;
        startTime = Clock::Time();
        Load(address);
    }
    bool IsReady() const {
        // Time running out ends only the waiting, not the load, so Get may still be null here and
        // give a picture later. The fallback gets no new 10 seconds, since startTime is set once
        // for both loads.
        return isFinished || (isStarted && Clock::Time() - startTime >= LoadTimeoutSeconds);
    }
    const PicturePtr& Get() const { return picture; }
    void Release() {
        request.Release();
        picture = nullptr;
        isStarted = isFinished = false;
    }

private:
    void Load(const std::string& address) {
        request.Release();
        request = Assets::Load(AssetKind::Picture, address, On(this, &SplashPicture::Take));
    }
    // A drawn stand-in would be no sight for a whole screen.
    void Take(AssetRequest answer) {
        const std::string address = answer.GetAddress();
        if (answer.Succeeded() && Assets::Exists(address)) {
            picture = answer.GetPicture();
        } else {
            Log::Error("the splash lacks {0}", address);
            // The fallback is tried once. If it fails as well, the addresses are equal and the
            // load finishes without a picture instead of going round for ever.
            if (address != otherwise) return Load(otherwise);
        }
        isFinished = true;
    }

    const std::string otherwise;
    AssetRequest request;
    PicturePtr picture;
    double startTime = 0;
    bool isStarted = false, isFinished = false;
};

struct SplashPictures : Singleton<SplashPictures> {
    SplashPicture background{DefaultBackground};
    SplashPicture logo{DefaultLogo};
};
SplashPictures& Pictures() {
    return SplashPictures::Instance();
}
}  // namespace

std::string SplashArt::BackgroundAddress(DateTime localDate) {
    // The time of day is dropped, so the whole of a period's last day still counts.
    const std::int64_t day = localDate.Date().Ticks();
    for (const Period& period : periods)
        if (period.start.Ticks() <= day && day < period.endExclusive.Ticks()) return period.address;
    return DefaultBackground;
}

std::string SplashArt::LogoAddress(Language language) {
    switch (language) {
        case Language::ChineseSimplified:
            return "logo_sc";
        case Language::ChineseTraditional:
            return "logo_tc";
        case Language::French:
            return "logo_fr";
        case Language::Italian:
            return "logo_it";
        case Language::Japanese:
            return "logo_jp";
        case Language::Korean:
            return "logo_kr";
        case Language::PortuguesePortugal:
            return "logo_pt";
        case Language::Russian:
            return "logo_ru";
        case Language::Spanish:
            return "logo_es";
        default:
            // Languages without a logo of their own share the default one.
            return DefaultLogo;
    }
}

void SplashArt::EnsureStarted() {
    // The language is read for the first start only; a change after that does not swap the logo
    // before Release.
    const Language language = GameManager::Localization->GetShownLanguage();
    Pictures().background.EnsureStarted(BackgroundAddress(Clock::LocalNow()));
    Pictures().logo.EnsureStarted(LogoAddress(language));
}

bool SplashArt::AreReady() {
    return Pictures().background.IsReady() && Pictures().logo.IsReady();
}
PicturePtr SplashArt::GetBackground() {
    return Pictures().background.Get();
}
PicturePtr SplashArt::GetLogo() {
    return Pictures().logo.Get();
}

void SplashArt::Release() {
    Pictures().background.Release();
    Pictures().logo.Release();
}
