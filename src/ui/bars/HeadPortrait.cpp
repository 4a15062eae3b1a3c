/*
 * Loads a portrait and an optional frame into two images by their table ids, and lets flying
 * rewards land on them. Initialize registers with RewardFront and shows the player's own ids; the
 * Refresh that takes ids works without that, so it can show someone else. Release undoes both and
 * hides the object until a Refresh shows it again.
 */
#include "ui/bars/HeadPortrait.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/motion/Particles.h"
#include "engine/scene/SceneObject.h"
#include "player/PlayerDataComponent.h"
#include "player/profile/DTUserPortrait.h"
#include "tables/DataTableComponent.h"
#include "ui/flights/receivers/PunchGate.h"
#include "ui/fronts/RewardFront.h"

FIELDS_OF(HeadPortrait, m_PortraitImage, frameImage, m_PunchEffect | MayBeMissing)

namespace {
// An id of 0 or less, a missing table and a missing row all end without a picture name; the caller
// picks the fallback.
std::string PictureOf(int id) {
    const auto* table = TableOf<DTUserPortrait>();
    const UserPortraitData* row = table && id > 0 ? table->GetDataRow(id) : nullptr;
    return row ? row->PicName : "";
}

std::string AddressOf(const std::string& picture) {
    return Format("Portrait_{0}[{0}]", picture);
}
}  // namespace

void HeadPortrait::Initialize() {
    RewardFront::Get().RegisterItemFlyReceiver(*this);
    Refresh();
}

void HeadPortrait::Refresh() {
    Refresh(GameManager::PlayerData->GetHeadPortrait(),
            GameManager::PlayerData->GetHeadPortraitFrame());
}

void HeadPortrait::Refresh(int portraitID, int portraitFrameID) {
    GetObject().SetActive(true);
    const std::string face = PictureOf(portraitID), around = PictureOf(portraitFrameID);
    // Without a picture name it loads "Portrait_0[0]".
    portrait.Load(*m_PortraitImage, AddressOf(face.empty() ? "0" : face));
    if (!around.empty()) return frame.Load(*frameImage, AddressOf(around));
    // The slot may still hold the frame of an earlier Refresh, which must not stay around the new
    // face.
    frame.Release();
    frameImage->SetEnabled(false);
}

void HeadPortrait::Release() {
    RewardFront::Get().UnregisterItemFlyReceiver(*this);
    portrait.Release();
    frame.Release();
    m_PortraitImage->SetEnabled(false);
    frameImage->SetEnabled(false);
    GetObject().SetActive(false);
}

Vector2 HeadPortrait::GetItemTargetPos(const MergeItemData&) {
    return GetTransform().GetPosition();
}

void HeadPortrait::OnFlyHit(const MergeItemData&) {
    SwingIcon(GetTransform(), 0.1f);
    PlayEffect(m_PunchEffect.Get());
}
