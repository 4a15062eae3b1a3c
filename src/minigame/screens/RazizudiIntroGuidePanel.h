// Before the guide level a cat asks for help; a tap anywhere sends it away. Opened with the
// Action<> that runs afterwards.
#pragma once

#include "ui/popups/Popup.h"

class Skeleton;
class Text;

class RazizudiIntroGuidePanel : public Popup {
public:
    Ref<Transform> portraitTransForAnim, textBoxTransForAnim;
    Ref<Skeleton> guideSkeleton;
    Ref<Text> guideTipText;
    Ref<DelayButton> fullScreenInputBreaker;
    HAS_FIELDS

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void FitBoxToTip();

    Action<> onDismiss;
    Tween opening;
    bool isDismissed = false;
};
