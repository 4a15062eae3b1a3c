// The chapters of the dress-up as cards, the newest on top. After a chapter's end its card is
// stamped and the next one unlocks, once.
#pragma once

#include <vector>

#include "engine/motion/Sequence.h"
#include "ui/popups/Popup.h"

class LocalizedText;
class RectMaskSlider;
class Skeleton;
class Text;

class MurmelChooseChapterProp : public Component {
public:
    int chapter = 0;
    Ref<LocalizedText> titleText;
    Ref<Image> backgroundImage, backgroundImageOldVersionMask;  // a grey copy that is wiped away
    Ref<Transform> unlockEffect;                                // the light that wipes it
    Ref<RectMaskSlider> progressSlider;
    Ref<Text> progressText;
    Ref<Skeleton> lock;
    Ref<SceneObject> lockedInfoForOnlyNextArea;
    Ref<GroupAlpha> finishedRoot;
    Ref<Image> greenCheckOnFinishedRoot;
    Ref<DelayButton> startButton, viewButton;
    HAS_FIELDS

    // While an unlock is still to be played, it looks as it did before.
    void Refresh();
    void AppendFinishStamp(Sequence& sequence);
    void PlayUnlock();
    // Tells its stories again.
    void OnViewButtonClick() const;
};

class MurmelChooseChapterPanel : public Popup {
public:
    Ref<ScrollView> scrollArea;
    std::vector<Ref<MurmelChooseChapterProp>> cards;
    HAS_FIELDS

    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void StartUnlockNewAreaAnim();
    void SetInAnim(bool on);
    void OnStartButtonClick(int chapter);
    MurmelChooseChapterProp* FindCard(int chapter) const;
    Vector2 PlaceOf(int chapter) const;

    bool inAnim = false;
    int framesSinceStart = -1;  // while the chapter's view is loaded beneath
};
