// Explains a card pack, which is its data as a MergeItemData: its picture, how many cards it holds,
// and a link to the published odds.
#pragma once

#include "ui/popups/Popup.h"
#include "ui/widgets/ImageSlot.h"

class Text;

class PackPossibilityMenu : public Popup {
public:
    Ref<Image> packImage;
    Ref<Text> numText;
    Ref<DelayButton> probabilityDisclosureBtn;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;

private:
    ImageSlot picture;
};
