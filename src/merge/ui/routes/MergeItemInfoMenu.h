// Names and describes an item that is no prop, or a joker card. It is opened with a MergeItemData.
#pragma once

#include "ui/popups/PopupMenuForm.h"
#include "ui/widgets/ImageSlot.h"

class DelayButton;
class LocalizedText;

// What this popup uses of the album's explanation, CardCollectionTutorial.
class IJokerExplanation {
public:
    virtual ~IJokerExplanation() = default;
    virtual void ShowJokerPageAlone() = 0;
};

class MergeItemInfoMenu : public PopupMenuForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<LocalizedText> titleLocalize, descriptionLocalize;
    Ref<Image> itemImage;
    Ref<DelayButton> closeButton, infoButton;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override;

private:
    void Describe(const MergeItemData& item);
    void OnInfoBtnClicked();

    ImageSlot picture;
    Ref<SceneObject> jokerTutorial;
};
