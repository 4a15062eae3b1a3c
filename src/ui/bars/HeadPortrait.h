// A player's portrait in its frame.
//
//   portrait->Initialize();                                 the player's own; rewards land on it
//   portrait->Refresh(rival.portraitID, rival.frameID);
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "ui/flights/IItemFlyReceiver.h"
#include "ui/widgets/ImageSlot.h"

class Particles;

class HeadPortrait : public Component, public IItemFlyReceiver {
public:
    Ref<Image> m_PortraitImage, frameImage;
    Ref<Particles> m_PunchEffect;
    HAS_FIELDS

    void Initialize();
    void Refresh();
    // An id without a row in the table shows the first portrait, or no frame.
    void Refresh(int portraitID, int portraitFrameID);
    void Release();
    bool CheckInitCompleted() const { return portrait.IsDone() && frame.IsDone(); }

    ::ReceiverType ReceiverType() const override { return ::ReceiverType::Common; }
    SceneObject& GetReceiverObject() override { return GetObject(); }
    Vector2 GetItemTargetPos(const MergeItemData& item) override;
    void OnFlyHit(const MergeItemData& item) override;
    void OnFlyEnd(const MergeItemData& item) override { OnFlyHit(item); }

private:
    ImageSlot portrait, frame;
};
