// Asks before a prop is collected that would bring more if it were merged further, and shows its
// chain to compare. Opened with the prop; it credits nothing itself.
#pragma once

#include "merge/ui/routes/collectables/ActivityMergeRouteMenu.h"
#include "ui/widgets/ImageSlot.h"

class PropLogic;

class ActivityPreCollectConfirmMenu : public ActivityMergeRouteMenu {
public:
    Ref<Image> propIcon;
    Ref<LocalizedText> infoTitleLocalize;  // the amount, with the item's picture in the line
    Ref<DelayButton> confirmCollectButton, cancelButton;
    HAS_FIELDS

    void WhenCreated() override;

private:
    // Buttons that the layout does not name as above are looked up by their path or object name.
    void ResolveButtonRefsIfNeeded();
    void Fill(const Value& userData) override;
    void ApplyInfoTitle(int propId);
    void OnConfirmCollectButtonClick(Ref<PropLogic> prop);

    ImageSlot propIconHandler;
};
