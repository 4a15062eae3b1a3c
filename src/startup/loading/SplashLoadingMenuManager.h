// The first screen: a picture of the valley, the logo, tips, and a bar that the start-up moves.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/Slider.h"
#include "ui/forms/UIForm.h"

class DelayButton;
class GroupAlpha;
class Image;
class LocalizedText;
class Slider;
class Text;

class SplashLoadingMenuManager : public UIForm {
public:
    Ref<Image> splashImage, Logo_Image;
    Ref<Transform> logo;
    Ref<Transform> logoTransRef_Low, logTransRef_High;  // the logo stands between these two points
    Ref<GroupAlpha> loadingCanvas;
    std::vector<Ref<Transform>> Content_Objs;  // seen once there are texts
    Ref<Slider> slider;
    Ref<Text> percentageText, versionText, playerIDText;
    Ref<LocalizedText> loadingTipsLocalize;
    Ref<DelayButton> supportBtn;
    HAS_FIELDS

    SplashLoadingMenuManager() { UIType = UIFormType::GeneralUI; }

    // The bar moves to its target by itself; the target only moves forward.
    void ClearProgress();
    void SetTargetValue(float value);
    float GetTargetValue() const { return targetValue; }
    bool CheckSliderAnimComplete() const;
    // The logo stands, and the player has seen it for a moment.
    bool LogoShowAnimComplete() const { return logoShowAnimComplete; }

    bool CheckInitComplete() override;
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShow(const ShowAction& shown, const Value& userData) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnHide(const Action<>& hidden, const Value& userData) override;
    void OnRelease() override;

private:
    void ApplySplashAssets();
    void ShowContentTexts();
    void MoveBar(float elapseSeconds);
    void ShowBar(float value);
    void ShowTip();

    float targetValue = 0;
    float waitTime = 0.5f;  // until the logo counts as seen
    bool isLanguageInit = false;
    bool logoStartShowAnim = false;
    bool logoShowAnimComplete = false;
    std::int32_t lastLoadingTipsID = -1;
    std::int64_t firstTipFrame = 0;
};
