// Presents for a few days of the calendar, each given once: at Christmas 2026 and for the game's
// second anniversary. The anniversary's popup is not plugged in.
#pragma once

#include "gifts/kit/GiftPopup.h"
#include "player/saves/BaseModel.h"

class CustomContentBehaviourCollection;
class LocalizedText;

// What the save keeps of the Christmas gift. It starts as false, so a save without an entry counts
// as unclaimed.
struct Christmas2026ModelData : BaseModelData {
    bool claimedChristmas2026Reward = false;
    FIELDS(Christmas2026ModelData, claimedChristmas2026Reward)
};

class Christmas2026Model : public BaseModel<Christmas2026Model, Christmas2026ModelData> {
public:
    bool Claimed() const { return Data.claimedChristmas2026Reward; }
    // Goes through Change rather than writing to Data directly, as changes to saved fields do in
    // the other models.
    void SetClaimed(bool claimed) { Change(Data.claimedChristmas2026Reward, claimed); }
};

// Kept apart from the Christmas data, so claiming one gift leaves the other open.
struct AnniversarySecondModelData : BaseModelData {
    bool claimedAnniversary2Reward = false;
    FIELDS(AnniversarySecondModelData, claimedAnniversary2Reward)
};

class AnniversarySecondModel
    : public BaseModel<AnniversarySecondModel, AnniversarySecondModelData> {
public:
    bool Claimed() const { return Data.claimedAnniversary2Reward; }
    void SetClaimed(bool claimed) { Change(Data.claimedAnniversary2Reward, claimed); }
};

// Fills in the three steps that GiftPopup leaves open: Rewards and WriteGreeting run when the
// popup opens, Claim when the player takes the gift.
class Christmas2026PopUp : public GiftPopup {
public:
    // Not part of GiftPopup, which knows nothing of the greeting's text. Each popup declares the
    // field and lists it in the .cpp after the fields of its base.
    Ref<LocalizedText> contentText;
    HAS_FIELDS

private:
    std::vector<MergeItemData> Rewards() const override;
    void WriteGreeting() override;
    void Claim(const std::vector<MergeItemData>& rewards, Action<> presented) override;
};

class AnniversaryPopUp : public GiftPopup {
public:
    Ref<LocalizedText> contentText;
    HAS_FIELDS

private:
    std::vector<MergeItemData> Rewards() const override;
    void WriteGreeting() override;
    // Must see to it that the callback is run in the end, because the popup queue waits for it.
    void Claim(const std::vector<MergeItemData>& rewards, Action<> presented) override;
};

namespace Christmas2026Behaviours {
// Takes no arguments, so that it can serve directly as a filter of the popup row.
bool IsOffered();
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}  // namespace Christmas2026Behaviours

namespace AnniversarySecondBehaviours {
bool IsOffered();
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}  // namespace AnniversarySecondBehaviours
