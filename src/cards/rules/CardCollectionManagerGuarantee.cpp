// The pack that is offered when a set lacks one or two cards: its window, and its six cards.
#include <algorithm>
#include <limits>

#include "cards/CardCollectionManager.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/GameConfig.h"
#include "tables/schedules/DTGuaranteeCardPackSchedule.h"

namespace {
// Counts for both the trigger condition and the choice of the first card, so a raised threshold
// widens the two together.
constexpr int GuaranteeCardPackMissingCardThreshold = 2;
// A window of 12 hours and a rest of 84 make 96, so two windows start at least four days apart.
constexpr std::int64_t GuaranteeCardPackWindowDurationSeconds = 12 * TimeUtil::SECONDS_PER_HOUR;
constexpr std::int64_t GuaranteeCardPackCooldownSeconds = 84 * TimeUtil::SECONDS_PER_HOUR;
constexpr int RandomCards = 4;
constexpr int FirstFallbackStar = 4, SecondFallbackStar = 3;

const GuaranteeCardScheduleData* GetGuaranteeCardPackOpenPackTemplate() {
    const auto* table = TableOf<DTGuaranteeCardPackSchedule>();
    return table ? table->GetOpenPackTemplate() : nullptr;
}
}  // namespace

// The ids come from the table's row for the album's infoID, and every set of the pools stands in
// when the table gives none. Ids without cards in the pools are dropped only afterwards. If the
// table names nothing but such ids, the list stays empty and the trigger condition is false.
std::vector<int> CardCollectionManager::GetTriggerGroupIDs() const {
    const auto* table = TableOf<DTCardCollectionGroupConfig>();
    std::vector<int> groupIDs;
    if (table && season) groupIDs = table->GetGuaranteeCardPackTriggerGroupIDs(Album().infoID);
    if (groupIDs.empty())
        for (const auto& [groupID, cards] : pools.GetSets()) groupIDs.push_back(groupID);
    std::erase_if(groupIDs, [this](int groupID) { return pools.GetSet(groupID).empty(); });
    return groupIDs;
}

bool CardCollectionManager::GuaranteeCardPackTriggerConditionMet() const {
    return std::ranges::any_of(GetTriggerGroupIDs(), [this](int groupID) {
        return GetGroupProgress(groupID).Missing() <= GuaranteeCardPackMissingCardThreshold;
    });
}

// Returns the moment at which the running offer ends, or nothing when there is none. It is more
// than a query: when no window runs, the rest is over and the trigger condition holds, it opens a
// new window and saves it.
std::optional<std::int64_t> CardCollectionManager::GuaranteeCardPackScheduleInfo() {
    if (GameManager::PlayerData->GetAnimLevel() < GameConfig::UnlockCardCollectionActivityLevel)
        return std::nullopt;
    PrepareRecentActivityInfo();
    // CanOpenPacks implies a started season, which is why season can be used below without a null
    // check.
    if (!CanOpenPacks() || IsAllCardsCollected() || !GetGuaranteeCardPackOpenPackTemplate())
        return std::nullopt;

    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    // A reference into the album, so each assignment to start changes the saved state itself.
    std::int64_t& start = Album().lastGuaranteeCardPackWindowStartTime;
    start = std::min(start, now);  // the clock may have been ahead when the window opened
    if (start > 0) {
        // With a start at hour 0, the pack is offered before hour 12, nothing is returned from
        // hour 12 until just before hour 96, and from then on the trigger is checked again. A
        // start of 0 skips all this.
        const std::int64_t end = start + GuaranteeCardPackWindowDurationSeconds;
        if (now < end) return std::min(end, season->EndMomentTimeStamp());
        if (now < end + GuaranteeCardPackCooldownSeconds) return std::nullopt;
    }
    if (!GuaranteeCardPackTriggerConditionMet()) return std::nullopt;
    // The window has to be set before the loop below, which moves a later purchase or popup to
    // start - 1. One second earlier is enough, since the offer asks for a purchase strictly before
    // the start.
    start = now;
    // Noted by a clock that was ahead, they would count for this window, too.
    for (std::int64_t* earlier :
         {&Album().lastBuyGuaranteeCardPack, &Album().lastPopGuaranteeCardPack})
        *earlier = std::min(*earlier, start - 1);
    Save();
    return std::min(now + GuaranteeCardPackWindowDurationSeconds, season->EndMomentTimeStamp());
}

// The order of the two operands matters: the first may open a new window and correct the time of
// the last purchase, and the second then compares these fresh values. A purchase at or after the
// window's start ends the offer until the next window.
bool CardCollectionManager::IsGuaranteeCardPackOnOffer() {
    return GuaranteeCardPackScheduleInfo() &&
           Album().lastBuyGuaranteeCardPack < Album().lastGuaranteeCardPackWindowStartTime;
}

// The card that brings the last of the trigger sets with the fewest gaps nearer to its end.
int CardCollectionManager::GetGuaranteeFirstCardByMissingPriority() const {
    // Descending ids decide between sets with equally many gaps. If set 7 lacks two cards and sets
    // 5 and 3 lack one each, set 5 is taken.
    std::vector<int> groupIDs = GetTriggerGroupIDs();
    std::ranges::sort(groupIDs, std::greater());
    // Starts at 1, so full sets are passed over, and sets with one gap are tried before any with
    // two.
    for (int missing = 1; missing <= GuaranteeCardPackMissingCardThreshold; ++missing) {
        for (const int groupID : groupIDs) {
            if (GetGroupProgress(groupID).Missing() != missing) continue;
            // Within the chosen set, the lacking card with the highest id wins.
            int highest = -1;
            for (const CardInfoData* card : pools.GetSet(groupID))
                if (GetCardNum(card->ID) < 1) highest = std::max(highest, card->ID);
            return highest;
        }
    }
    return -1;
}

// Of the lacking cards of these stars, the one whose set has the fewest gaps. Among equals the star
// named later wins, then the card that stands later in the table.
int CardCollectionManager::GetNeediestCard(std::initializer_list<int> stars, int leftOutID) const {
    // The largest int lets the first lacking card in, whatever its set still needs. When no card
    // qualifies, -1 is returned.
    int neediest = -1, fewest = std::numeric_limits<int>::max();
    for (const int star : stars) {
        for (const CardInfoData* card : pools.GetCards()) {
            if (card->cardType != star || card->ID == leftOutID || GetCardNum(card->ID) > 0)
                continue;
            const int missing = GetGroupProgress(card->cardGroup).Missing();
            // Only a strictly greater number is refused, so an equal one replaces the earlier
            // choice. Gaps of 2, 1 and 1 lead to the third card.
            if (missing > fewest) continue;
            neediest = card->ID;
            fewest = missing;
        }
    }
    return neediest;
}

// Changes nothing in the album, so a preview and a later opening agree as long as the collection
// and the trigger sets stay the same. Either id is -1 when no lacking card was found for it.
std::pair<int, int> CardCollectionManager::GetGuaranteeCardPackPreviewFirstAndSecondCard() const {
    if (!IsAvailable()) return {-1, -1};
    int first = GetGuaranteeFirstCardByMissingPriority();
    if (first < 1) first = GetNeediestCard({1, 2, 3}, -1);
    int second = GetNeediestCard({3}, -1);
    // The second card should have three stars, but it must differ from the first. If both searches
    // give card 40, the second is sought again among one to three stars with 40 left out.
    if (second < 1 || second == first) second = GetNeediestCard({1, 2, 3}, first);
    return {first, second};
}

CardList CardCollectionManager::OpenGuaranteeCardPack() const {
    if (!IsAvailable()) return {};
    // Turns a promised id into its card. An id below 1 means that nothing was left to promise, and
    // a random card of the fallback star takes its place.
    const auto promisedOr = [this](int cardID, int fallbackStar, const char* notice) {
        if (cardID >= 1) return TableOf<DTCardConfig>()->GetCardInfoData(cardID);
        Log::Warning("{0}", notice);
        return pools.DrawCardOfThisCardType(fallbackStar, Album());
    };
    const auto [first, second] = GetGuaranteeCardPackPreviewFirstAndSecondCard();
    CardList cards = {
        promisedOr(first, FirstFallbackStar, "OpenGuaranteeCardPack Not AnyGuaranteeFirstCard"),
        promisedOr(second, SecondFallbackStar, "OpenGuaranteeCardPack Not AnyGuaraneeeStar3")};
    // Also after the window has ended: a pack that was paid for has six cards.
    if (const GuaranteeCardScheduleData* row = GetGuaranteeCardPackOpenPackTemplate())
        for (const int star : row->OpenPack(RandomCards))
            cards.push_back(pools.DrawCardOfThisCardType(star, Album()));
    // A lookup or draw without a result leaves a null, which must not reach the collection. The
    // pack is then smaller than six.
    std::erase(cards, nullptr);
    return cards;
}

// Opens one pack per call. The token is taken only when at least one card came out, so a pack
// without cards can be tried again later.
ReceivedCards CardCollectionManager::SpendGuaranteeCardPackToken() {
    if (Album().pendingGuaranteeCardPackToken < 1) return {};
    const CardList cards = OpenGuaranteeCardPack();
    if (!cards.empty()) --Album().pendingGuaranteeCardPackToken;
    ReceivedCards received = AddCardsToCollection(cards);
    CountSetsAfterPack(received);
    return received;
}
