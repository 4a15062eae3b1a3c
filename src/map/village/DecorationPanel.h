// The card of one area in the list of all: locked, in progress with its chest, or finished.
#pragma once

#include <vector>

#include "engine/assets/Assets.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "ui/widgets/ImageSlot.h"

class DelayButton;
class ItemPromptBox;
class LocalizedText;
class RectMaskSlider;
class Text;

class DecorationPanel : public Component {
public:
    Ref<LocalizedText> titleText;
    Ref<Image> backgroundImage;
    Ref<SceneObject> placeRoot;  // in front of the background: the buildings that stand so far
    std::vector<Ref<SceneObject>> gosForLocked;
    Ref<SceneObject> lockedInfoForOnlyNextArea;
    Ref<SceneObject> progressRoot;
    Ref<RectMaskSlider> progressSlider;
    Ref<Text> progressText;
    Ref<DelayButton> areaChestButton, reviewButton, viewButton;
    Ref<DelayButton> helpButton;  // makes it the area to work on; optional, and always hidden
    Ref<ItemPromptBox> itemPromptBox;
    HAS_FIELDS

    // `pictureShown` also runs when the picture fails.
    void InitializePanel(int areaId, Action<> pictureShown, Action<> onView, Action<> onHelp);
    int CurrentAreaId() const { return currentAreaId; }
    void WhenDestroyed() override;

private:
    void ShowProgress();
    void ShowPlaceAsItStands(Action<> shown);
    void OnAreaChestButtonClicked();
    void OnReviewBtnClicked();

    int currentAreaId = 0;
    ImageSlot picture;
    AssetRequest place;
};
