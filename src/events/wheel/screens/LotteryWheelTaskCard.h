// A task of the tombola: its icon, sentence and bar. The main screen and the map's banner both show
// one.
#pragma once

#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "map/top/MapTopPopupBannerManager.h"
#include "ui/widgets/ImageSlot.h"

class EasyProgressBar;
class Image;
class LocalizedText;
class SceneObject;
class Text;

class LotteryWheelTaskCard : public Component {
public:
    Ref<EasyProgressBar> progressBar;
    Ref<LocalizedText> taskTextLocale;
    Ref<Text> progressText;
    Ref<Image> taskPassTaskTypeImage;
    Ref<SceneObject> bg_HighLevel, completedProgressBarBg;
    Ref<Image> greenBg, greenBg_HighLevel;  // for the first wheel, and for the others
    Ref<Image> additiveImg;
    Colour taskTextSimpleColor, taskTextFinishedColor;
    HAS_FIELDS

    void Show(int taskType, int progress, int requirement);
    // Counts the bar and its text up.
    Tween Fill(int from, int to);
    // Turns green with a flash.
    Sequence Complete(float riseSeconds, float fadeSeconds);
    void OnRelease() { icon.Release(); }

private:
    void ShowProgress(float progress);

    ImageSlot icon;
    int target = 1;
};

// Slides in over the map when a task has earned a token. Its data: task type, progress before,
// requirement.
class LotteryWheelMapTopPopupBanner : public MapTopPopupBanner {
public:
    Ref<LotteryWheelTaskCard> card;
    HAS_FIELDS

    void OnInit(const Values& taskData) override;
};
