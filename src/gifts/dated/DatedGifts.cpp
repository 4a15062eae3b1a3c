/*
 * Offers two dated gifts that work alike, each with its own dates, saved flag and contents.
 * IsOffered lets a popup through while its dates, the player's level and the unclaimed flag allow
 * it. GiftPopup then asks for the rewards and the greeting when it opens, and calls Claim when the
 * button is pressed. Claim sets the flag and hands the rewards to RewardManager.
 */
#include "gifts/dated/DatedGifts.h"

#include "framework/core/FeatureDates.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"

FIELDS_OF_AFTER(Christmas2026PopUp, GiftPopup, contentText)
FIELDS_OF_AFTER(AnniversaryPopUp, GiftPopup, contentText)

namespace {
constexpr int UnlockLevel = 6, PopupPriority = 300;

PlayerDataComponent& Player() {
    return *GameManager::PlayerData;
}

// A player who is just back has a gift of their own, and gets this one at the next visit.
bool IsTimeForGift(std::int64_t start, std::int64_t end) {
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    // Both ends of the period are exclusive, while level 6 itself is enough.
    return start < now && now < end && Player().GetAnimLevel() >= UnlockLevel &&
           !Player().GetReturnPlayerFlag();
}

// The rewards have to be added before they are shown, since the second call is given no list of
// its own. The callback is passed on to the panel, so the popup's caller learns when the
// presentation is over.
void Give(const std::vector<MergeItemData>& gift, const std::string& source, Action<> presented) {
    RewardManager& rewards = RewardManager::Instance();
    rewards.AddNeedGetReward(gift, source);
    rewards.ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, true, std::move(presented));
}
}  // namespace

// ---- Christmas

bool Christmas2026Behaviours::IsOffered() {
    // The saved flag keeps a claimed gift from coming back during the remaining days.
    return IsTimeForGift(Christmas2026StartTimestamp, Christmas2026EndTimestamp) &&
           !Christmas2026Model::Instance().Claimed();
}

void Christmas2026Behaviours::GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<GeneralMapTopPopupBehaviour>(PopupRow{.type = ProcessType::Christmas2026PopUp,
                                                      .priority = PopupPriority,
                                                      .panelName = "Christams2026PopUp",
                                                      .remote = true,
                                                      .filters = {IsOffered}});
}

std::vector<MergeItemData> Christmas2026PopUp::Rewards() const {
    return {MergeItemData::FromSinglePropID(100811)};
}

void Christmas2026PopUp::WriteGreeting() {
    contentText->SetTerm("UI.Christmas2026PopUp.Content");
    // "{0}" is the name of a placeholder in the translated text, not a format for this call.
    contentText->SetParameterValue("{0}", Player().GetPlayerName());
}

void Christmas2026PopUp::Claim(const std::vector<MergeItemData>& rewards, Action<> presented) {
    // The flag is set before the rewards are shown, so IsOffered is already false while they are
    // being presented and the gift can't be given twice.
    Christmas2026Model::Instance().SetClaimed(true);
    Give(rewards, "Christmas2026Gift", std::move(presented));
}

// ---- The anniversary

bool AnniversarySecondBehaviours::IsOffered() {
    return IsTimeForGift(Anniversary2StartTimestamp, Anniversary2EndTimestamp) &&
           !AnniversarySecondModel::Instance().Claimed();
}

void AnniversarySecondBehaviours::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    content.Add<GeneralMapTopPopupBehaviour>(PopupRow{.type = ProcessType::AnniversaryPopUp,
                                                      .priority = PopupPriority,
                                                      .panelName = "AnniversaryPopUp",
                                                      .remote = true,
                                                      .filters = {IsOffered}});
}

std::vector<MergeItemData> AnniversaryPopUp::Rewards() const {
    return {MergeItemData::EnergyItemData(50), MergeItemData::DiamondItemData(10),
            MergeItemData::FromSinglePropID(100766)};
}

void AnniversaryPopUp::WriteGreeting() {
    // Both dates are cut to midnight, so calendar days are counted and not spans of 24 hours: from
    // 23:00 on 1 March to 01:00 on 3 March makes 2.
    const DateTime firstDay = Player().GetFirstDateTime().Date();
    const std::int64_t seconds = TimeUtil::DateTimeToTimeStampInSeconds(TimeUtil::UtcNow().Date()) -
                                 TimeUtil::DateTimeToTimeStampInSeconds(firstDay);
    // The area that the player is in does not count as finished: area 5 gives 4. The lower bound
    // keeps area 0 from giving -1.
    const int finishedAreas = std::max(Player().GetDecorationAreaID() - 1, 0);

    contentText->SetTerm("UI.2stAnniversaryPopUp.Content");
    contentText->SetParameterValue("{0}", Player().GetPlayerName());
    // The outer "{1}" belongs to the translated text, the inner ones to Format. Month and day are
    // padded to two digits, as in 2025/03/07.
    contentText->SetParameterValue(
        "{1}", Format("{0}/{1:D2}/{2:D2}", firstDay.Year(), firstDay.Month(), firstDay.Day()));
    // The difference is in seconds, so it is divided back into days: 172800 seconds give 2.
    contentText->SetParameterValue("{2}", std::to_string(seconds / TimeUtil::SECONDS_PER_DAY));
    contentText->SetParameterValue("{3}", std::to_string(finishedAreas));
}

void AnniversaryPopUp::Claim(const std::vector<MergeItemData>& rewards, Action<> presented) {
    // Set before the rewards are shown, for the same reason as at Christmas.
    AnniversarySecondModel::Instance().SetClaimed(true);
    Give(rewards, "2stAnniversaryGift", std::move(presented));
}
