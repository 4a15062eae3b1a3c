// Where an event's props come onto its board: one button drops the top of the queue, one turns an
// item into a prop, and one leads back to the main board when nothing is left to play.
#pragma once

#include <optional>

#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/kit/board/ToMainBoardButton.h"
#include "events/kit/scene/BoardPiece.h"
#include "merge/board/MergeComponent.h"
#include "tables/items/MergeItemData.h"
#include "ui/buttons/DelayButton.h"
#include "ui/flights/receivers/FlyReceiver.h"
#include "ui/widgets/ImageSlot.h"

class Image;
class PropLogic;
class Text;
struct CommonEventArgs;

class NewPropGenerator : public BoardPiece {
public:
    Ref<Image> image;  // of the next drop
    Ref<DelayButton> bubbleButton, gotoBoardButton;
    Ref<Text> restNumText;
    Ref<FlyReceiverWithPunchAndEffect> receiver;
    // Missing in events without items.
    Ref<DelayButton> itemButton;
    Ref<Text> itemNumText;
    HAS_FIELDS

    // When the stock has just run out it offers the pack, unless `doNotPopupPack`.
    void Refresh(bool doNotPopupPack);
    // Props are flying in and are not in the queue yet: counts one, and shows nothing else until
    // EndIncoming.
    void ShowIncomingProp(const MergeItemData& item);
    void EndIncoming();
    // Each does what its button does; false when no prop came of it.
    bool TryGenerateFromBubble();
    bool TryGenerateFromItem();

    void OnInit() override;
    void OnCommonEvent(const CommonEventArgs& event) override;
    void OnRelease() override;

protected:
    virtual bool CanGenerate() const { return !isGenerating; }

private:
    bool HasRoom() const;
    MergeComponent::NewProp Launch(int propID, const DelayButton& from);
    void OnLaunched(const Ref<PropLogic>& prop);
    void ShowQueue(const std::optional<MergeItemData>& next, int count);

    ImageSlot picture;
    std::optional<MergeItemData> shownItem;
    ToMainBoardButton toMainBoard;
    int incoming = 0;
    bool isGenerating = false;  // until the last prop can be seen
};
