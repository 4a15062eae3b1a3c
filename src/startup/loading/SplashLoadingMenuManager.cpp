/*
 * Runs the first screen: it places the logo, shows pictures and texts as they become available,
 * and moves the bar and the tips. OnInit starts the picture loads if nobody has, and
 * CheckInitComplete holds the form back until they are ready or out of time. OnUpdate keeps
 * looking for late pictures and texts, and moves the bar only when the texts are there and a short
 * wait after OnShow is over. The start-up sets a target, which the bar follows frame by frame.
 */
#include "startup/loading/SplashLoadingMenuManager.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Device.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "services/account/PlayerLoginModel.h"
#include "services/account/SupportMail.h"
#include "services/language/LocalizationComponent.h"
#include "services/language/LocalizedText.h"
#include "services/language/NumberText.h"
#include "startup/loading/DTLoadingTipsData.h"
#include "startup/loading/SplashArt.h"
#include "tables/DataTableComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/EvenLines.h"

namespace {
constexpr float LeastStep = 0.005f;  // of the bar, in a frame
constexpr float LeastShown = 0.03f;  // an empty bar would look broken
constexpr int FramesPerTip = 180;
constexpr float TipWidth = 840;
}  // namespace

FIELDS_OF_AFTER(SplashLoadingMenuManager, UIForm, splashImage, Logo_Image, logo, logoTransRef_Low,
                logTransRef_High, loadingCanvas, Content_Objs, slider, percentageText, versionText,
                playerIDText, loadingTipsLocalize, supportBtn)

void SplashLoadingMenuManager::OnInit(UIGroup* group, const Action<>& ready,
                                      const Value& userData) {
    logo->SetPosition(
        Between(logoTransRef_Low->GetPosition(), logTransRef_High->GetPosition(), 0.5f));
    ShowContentTexts();
    supportBtn->GetObject().SetActive(SupportMail::IsOffered());
    supportBtn->OnInit(On(this, [] { SupportMail::Open(); }));
    versionText->SetText("v " + Device::AppVersion());
    playerIDText->SetText(PlayerLoginModel::Instance().GetGUIDShort());
    // The bar starts empty with a target of 0, so the first target has to be above 0.
    ClearProgress();
    SplashArt::EnsureStarted();
    // Pictures that were loaded beforehand appear at once; the place of a missing one is switched
    // off.
    ApplySplashAssets();
    UIForm::OnInit(group, ready, userData);
}

// ---- The pictures

bool SplashLoadingMenuManager::CheckInitComplete() {
    if (!SplashArt::AreReady()) return false;
    // Applied before the answer, so the form is not reported ready with pictures that have arrived
    // but are not yet set.
    ApplySplashAssets();
    return true;
}

// One that comes late is still shown; until then its place is empty.
void SplashLoadingMenuManager::ApplySplashAssets() {
    const auto apply = [](Image& image, const PicturePtr& picture) {
        // This runs every frame, so an image that is already right is left alone. The second test
        // matters when there is no picture: the two are then equal, but an active object must
        // still be hidden.
        if (image.GetPicture() == picture && image.GetObject().IsActiveSelf() == !!picture) return;
        image.SetPicture(picture);
        image.SetNativeSize();
        image.GetObject().SetActive(!!picture);
    };
    apply(*splashImage, SplashArt::GetBackground());
    apply(*Logo_Image, SplashArt::GetLogo());
}

void SplashLoadingMenuManager::ShowContentTexts() {
    // Once the texts are there this stays settled; until then each frame asks again.
    if (isLanguageInit) return;
    isLanguageInit = GameManager::Localization->CheckInitComplete();
    for (auto& content : Content_Objs) content->GetObject().SetActive(isLanguageInit);
}

void SplashLoadingMenuManager::OnShow(const ShowAction& shown, const Value& userData) {
    GetObject().SetActive(true);
    logoStartShowAnim = true;
    // An earlier motion of the logo must end first, or two would set its scale at once.
    Motion::Kill(*logo);
    Sequence(*logo)
        .Append(Motion::Scale(*logo, 1.3f, 0.24f))
        .Append(Motion::Scale(*logo, 0.85f, 0.2f).Ease(Ease::InCubic))
        .Append(Motion::Scale(*logo, 1, 0.15f));
    Motion::Fade(*loadingCanvas, 1, 0.2f);
    UIForm::OnShow(shown, userData);
}

void SplashLoadingMenuManager::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    UIForm::OnUpdate(elapseSeconds, realElapseSeconds);
    ApplySplashAssets();
    ShowContentTexts();
    if (!isLanguageInit || !logoStartShowAnim) return;
    // The wait begins to count only when the texts are there and the form is shown, and it is not
    // set back for a later showing.
    if (waitTime > 0) waitTime -= elapseSeconds;
    if (waitTime > 0) return;
    logoShowAnimComplete = true;
    MoveBar(elapseSeconds);
    ShowTip();
}

void SplashLoadingMenuManager::OnHide(const Action<>& hidden, const Value& userData) {
    // The bar is left full, whatever target it had reached.
    ShowBar(1);
    GetObject().SetActive(false);
    UIForm::OnHide(hidden, userData);
}

void SplashLoadingMenuManager::OnRelease() {
    // These motions were not given to Showing(), so they have to be stopped here.
    Motion::Kill(*logo);
    Motion::Kill(*loadingCanvas);
    supportBtn->OnReset();
    // The images let go of their pictures before SplashArt releases the loads behind them.
    splashImage->SetPicture(nullptr);
    Logo_Image->SetPicture(nullptr);
    SplashArt::Release();
    UIForm::OnRelease();
}

// ---- The bar

void SplashLoadingMenuManager::ClearProgress() {
    targetValue = 0;
    slider->SetValue(0);
}

void SplashLoadingMenuManager::SetTargetValue(float value) {
    // An equal value is refused too. Since the target is capped at 1, every call after that is
    // refused until ClearProgress.
    if (value <= targetValue) return Log::Error("invalid target value");
    targetValue = std::min(value, 1.0f);
}

bool SplashLoadingMenuManager::CheckSliderAnimComplete() const {
    // The bar may stand above its target, because at least 0.03 is shown: a target of 0.02 is
    // complete at 0.03.
    return slider->GetValue() >= targetValue;
}

void SplashLoadingMenuManager::MoveBar(float elapseSeconds) {
    float value = slider->GetValue();
    if (value < targetValue) {
        // Each frame covers a share of the gap: from 0.5 towards 1, a frame of 0.02 seconds takes
        // a tenth of 0.5 and gives 0.55. A frame of 0.2 seconds or more closes the whole gap.
        const float step = std::min(elapseSeconds * 5, 1.0f) * (targetValue - value);
        // The least step lets the bar arrive instead of creeping ever closer, and the outer limit
        // keeps it from passing the target.
        value = std::min(value + std::max(step, LeastStep), targetValue);
    }
    ShowBar(std::max(value, LeastShown));
}

void SplashLoadingMenuManager::ShowBar(float value) {
    slider->SetValue(value);
    percentageText->SetText(PercentText(value));
}

// Shows a new tip every 180 frames.
void SplashLoadingMenuManager::ShowTip() {
    // While no tip has been shown, the count starts anew each frame, so the next line lets every
    // frame try; this matters while the table is missing. If the first tip comes at frame 1000,
    // the next is due at 1180.
    if (lastLoadingTipsID == -1) firstTipFrame = Clock::FrameNumber();
    if ((Clock::FrameNumber() - firstTipFrame) % FramesPerTip != 0) return;
    const DTLoadingTipsData* tips = TableOf<DTLoadingTipsData>();
    const LoadingTipsData* tip = tips ? tips->GetARandomLine(lastLoadingTipsID) : nullptr;
    // With a single row there is no other tip to change to, and the one on show stays.
    if (!tip) return;
    lastLoadingTipsID = tip->ID;
    loadingTipsLocalize->GetObject().SetActive(true);
    loadingTipsLocalize->SetTerm(tip->TipsTerm);
    // Has to follow SetTerm, since the lines are divided for the new text.
    FillLinesEvenly(loadingTipsLocalize->Target(), TipWidth);
}
