// What only some players get: amends for changes to the main line, and personal letters.
#include <sstream>

#include "engine/base/Lists.h"
#include "framework/util/Settings.h"
#include "gifts/mail/MailManager.h"
#include "gifts/mail/MailModel.h"
#include "merge/board/MergeComponent.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "services/account/PlayerLoginModel.h"

namespace {
PlayerDataComponent& Player() {
    return *GameManager::PlayerData;
}

void Grant(int propID, int count) {
    for (int i = 0; i < count; ++i) Player().AddAdditionalPropIdFirst(propID);
}

// Decided at the first start that looks: who is not concerned then never will be.
void GrantOnce(int mailID, bool isConcerned, int propID, int count = 1) {
    if (MailModel::Instance().WasDelivered(mailID)) return;
    // Recorded before the grant, so that a later start finds the letter finished and does not
    // grant again.
    MailManager::Instance().MoveMailIDToFinished(mailID);
    if (isConcerned) Grant(propID, count);
}

enum class Via { Letter, WaitingProps };

// Gives what the player lacks for the last prop of a chain; nothing where these numbers belong to
// another chain, which ends before.
void CompleteChain(int mailID, int firstPropID, int lastPropID, Via via) {
    const std::vector<int> chain = GameManager::Merge->GetMergeRouteList(firstPropID);
    // An empty chain does not count as another one, so the amends go on in that case.
    const bool isAnother = !chain.empty() && !Contains(chain, lastPropID);
    if (MailModel::Instance().WasDelivered(mailID) || isAnother) return;
    MailManager& post = MailManager::Instance();
    const std::string lacking =
        MailManager::GetDeltaRewardStringForSpecificSeries(firstPropID, lastPropID);
    // When nothing is lacking the matter is closed for good, and props used up later are not
    // replaced.
    if (lacking.empty()) return post.MoveMailIDToFinished(mailID);
    // If the letter is not due yet, TrySendManualMail records nothing, and a later start reckons
    // again.
    if (via == Via::Letter) return post.TrySendManualMail(mailID, lacking);
    post.MoveMailIDToFinished(mailID);  // who uses the props up is not paid again
    // The text is read back for its count: if 3 are lacking, the chain's first prop is added three
    // times.
    Grant(firstPropID, MergeItemData(lacking).itemNum);
}

void MakeAmends() {
    const int wave = Player().GetOrderSingleWaveRewardIndex();
    const auto& finishedOrders = GameManager::MergeTask->GetFinishedMergeTaskIds();
    // At wave 254 the player gets two props, at wave 253 none, and the decision is final either
    // way.
    GrantOnce(400005, wave > 253, 200464, 2);
    GrantOnce(400006, wave > 303, 200573);
    GrantOnce(400008, wave >= 180 && !finishedOrders.contains(28601), 200328);
    // Here the wave test stands outside the call: a player at wave 130 is not recorded and is
    // looked at again at a later start.
    if (wave > 130) CompleteChain(400001, 100180, 100189, Via::Letter);
    if (wave > 89) CompleteChain(400002, 200132, 200138, Via::Letter);
    GrantOnce(400009, wave > 549, 201033);
    GrantOnce(400010, wave >= 279 && !Player().CheckPropHasGenerated(200535), 200535);
    if (wave > 527) CompleteChain(400011, 200839, 200844, Via::WaitingProps);
    if (wave > 527) CompleteChain(400012, 200855, 200862, Via::WaitingProps);
    GrantOnce(400014, wave > 775, 201579);
}

std::vector<MailManager::MailCheckStruct> ReadPersonalMails() {
    std::vector<MailManager::MailCheckStruct> list;
    std::istringstream entries(Settings::Get("mail.personal"));
    MailManager::MailCheckStruct entry;
    char colon = 0;
    // The text "100900:A1B2C3;" gives the id 100900 and the player A1B2C3. The last entry needs no
    // semicolon; reading stops at the first entry that does not begin with a number.
    while (entries >> entry.mailID >> colon && std::getline(entries, entry.playerGUIDShort, ';'))
        list.push_back(entry);
    return list;
}
}  // namespace

void MailManager::CheckManualSendMail() {
    MakeAmends();
    SendPersonalMails(ReadPersonalMails(), Settings::Get("mail.everyMail"));
}

void MailManager::SendPersonalMails(const std::vector<MailCheckStruct>& list,
                                    const std::string& everyMailID) {
    if (list.empty()) return;
    const std::string player = PlayerLoginModel::Instance().GetGUIDShort();
    // One letter may be addressed to several players.
    const auto isForPlayer = [&](int mailID) {
        // The whole list is searched: if a letter is meant for players A and B, the entry for B
        // must not finish it for A.
        return player == everyMailID || std::ranges::any_of(list, [&](const MailCheckStruct& each) {
                   return each.mailID == mailID && each.playerGUIDShort == player;
               });
    };
    for (const MailCheckStruct& entry : list) {
        if (isForPlayer(entry.mailID))
            TrySendManualMail(entry.mailID);
        else
            MoveMailIDToFinished(entry.mailID);
    }
}

int MailManager::CalculateMergeValue(int propID, int firstPropID, int lastPropID) {
    // Each level is worth two of the one before, and ids must follow one another without gaps:
    // from 200132 to 200138 the first counts 1 and the last 1 << 6 = 64.
    return propID < firstPropID || propID > lastPropID ? 0 : 1 << (propID - firstPropID);
}

std::string MailManager::GetDeltaRewardStringForSpecificSeries(int firstPropID, int lastPropID) {
    SlotMap<int, int> owned;
    GameManager::Merge->ExternalGetAllPropNumOnChessboardAndStorageAndInstrumentMaterial(owned);
    // Each occurrence in this list counts as one more prop owned.
    for (const int propID : Player().GetAllAdditionalPropIds()) ++owned[propID];

    int lacking = CalculateMergeValue(lastPropID, firstPropID, lastPropID);
    // For 100180 to 100189 the goal is 512. One 100188 (256) and three 100180 leave 512 - 256 - 3
    // = 253 props of the first level to give.
    for (const auto& [propID, count] : owned)
        lacking -= count * CalculateMergeValue(propID, firstPropID, lastPropID);
    if (lacking <= 0) return "";
    return MergeItemData(MergeItemDataType::MergeProp, firstPropID, lacking).ToString();
}
