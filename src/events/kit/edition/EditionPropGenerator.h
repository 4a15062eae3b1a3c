// The button below an edition's board: it shows the next waiting prop and how many wait, and a tap
// releases one. With none waiting it leads to the main board, where energy earns more.
#pragma once

#include "engine/scene/Component.h"
#include "events/kit/board/ToMainBoardButton.h"
#include "tables/items/MergeItemData.h"
#include "ui/widgets/ImageSlot.h"

class DelayButton;
class EditionBoardScreen;
class Square;
class Text;

class EditionPropGenerator : public Component {
public:
    Ref<Image> image;
    Ref<DelayButton> bubbleButton, gotoBoardButton;
    Ref<Text> restNumText;
    HAS_FIELDS

    void OnInit(EditionBoardScreen& parentPanel);
    void Refresh();
    void OnRelease();
    int RestNumCache() const { return restNumCache; }

protected:
    // From the release of the last prop until the other button appears.
    virtual float SwapSeconds() const { return 0.8f; }
    // Whether the item lands beside its like, and not on the first free square.
    virtual bool SeeksItsChain(const MergeItemData&) const { return true; }
    virtual void OnBubbleButtonClicked();

private:
    Square* ChooseSquare(const MergeItemData& item) const;

    Ref<EditionBoardScreen> parentPanelCache;
    MergeItemData shownItem;
    ImageSlot picture;
    ToMainBoardButton toMainBoard;
    int restNumCache = 0;
};
