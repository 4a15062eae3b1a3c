// The player chooses a portrait and a frame around it. Locked ones say how to get them; new ones
// have a red dot until they were looked at.
#pragma once

#include "engine/ui/Toggle.h"
#include "ui/popups/PopupMenuForm.h"
#include "ui/widgets/ImageSlot.h"

class DelayButton;
class HeadPortrait;
class HeadPortraitPanel;
class TextPromptBox;
class Toggle;
struct CommonEventArgs;
struct UserPortraitData;

// One portrait or frame in the grid.
class HeadPortraitItem : public Component {
public:
    Ref<Image> headPortraitImage;
    Ref<DelayButton> button;
    Ref<SceneObject> checkGO, lockGO, redPointGO;  // it is worn; it is locked; it is new
    HAS_FIELDS

    void SetInfo(const UserPortraitData& row, HeadPortraitPanel& panel);
    void OnRefresh();
    void OnRelease() { picture.Release(); }

private:
    void OnButtonClicked();
    const UserPortraitData* data = nullptr;  // a row of the table, which stays for the run
    Ref<HeadPortraitPanel> panel;
    ImageSlot picture;
};

class HeadPortraitPanel : public PopupMenuForm {
public:
    Ref<HeadPortrait> headPortrait;
    Ref<DelayButton> closeButton;
    std::vector<Ref<Toggle>> AllToggles;  // portraits, frames
    Ref<SceneObject> redPoint_headPortrait, redPoint_frame;
    Ref<SceneObject> headPortraitRoot, headPortraitFrameRoot;              // the two pages
    Ref<SceneObject> headPortraitItemParent, headPortraitFrameItemParent;  // and their grids
    Ref<TextPromptBox> textPromptBox;
    Ref<Transform> textPropmptBoxLeftRef,
        textPropmptBoxRightRef;  // the box's tip is in its middle between these two
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShowInit() override;
    void OnRelease() override;

    // Tells, beside a locked portrait, how the player gets it.
    void ShowPromptBox(const Transform& node, const UserPortraitData& row);
    void RefreshItems();

private:
    void FillGrid(SceneObject& grid, int type);
    void ShowPage();
    void OnTab(int index);
    void OnCommonEvent(const CommonEventArgs& args);
    std::vector<HeadPortraitItem*> Items() const;
    int curBtnIndex = 0;  // kept while the panel is away
};
