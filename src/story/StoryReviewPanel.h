// The stories of one chapter that the player has come to, each to be read again, and once the
// chapter is complete its synopsis. Opened with the area's id.
#pragma once

#include "ui/forms/CenterForm.h"
#include "ui/widgets/ImageSlot.h"

class DelayButton;
class GroupAlpha;
class LocalizedText;
class ScrollView;
struct DecorateItem;

class StoryReviewSingleStoryProp : public Component {
public:
    Ref<LocalizedText> titlelocalize;
    Ref<DelayButton> reviewBtn;
    HAS_FIELDS

    void SetInfo(const DecorateItem& step);
};

class StoryReviewPanel : public CenterForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<DelayButton> closeBtn;
    Ref<LocalizedText> chapterTitleText;
    Ref<Image> chapterReviewImg;
    Ref<ScrollView> scrollRect;
    Ref<SceneObject> storyPropRoot;  // its first child is the entry that all are copied from
    Ref<Transform> synopsisAreaRect;
    Ref<GroupAlpha> synopsisContentCanvasGroup;
    Ref<LocalizedText> chapterSynopsisText;
    Ref<DelayButton> synopsisExpandBtn;
    Ref<SceneObject> synopsisExpandImg, synopsisCollapseImg;
    HAS_FIELDS

    // The decorated steps that have a story; the first chapter begins with the opening one.
    static std::vector<DecorateItem> StoriesOf(int areaId);

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    bool CheckInitComplete() override { return picture.IsDone(); }
    void OnShowInit() override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override;

private:
    void InitChapterSynopsis(int areaId);
    void ToggleSynopsis();
    void SetSynopsisExpanded(bool on);

    ImageSlot picture;
    bool isSynopsisExpanded = false;
};
