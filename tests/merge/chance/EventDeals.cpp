/*
 * Turns what the events changed between two saves into deals that the ledger may use.
 * AddEventDeals compares the marks of both saves, and each mark that moved adds a deal, mostly one
 * that is due. Where the save does not tell which prop was meant, each prop that came or went
 * becomes a candidate, and the ledger's search picks among them. The account Promised ties such
 * candidates to the deal that owes them.
 */
#include "tests/merge/chance/EventDeals.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "events/airdrop/AirDropActivityModel.h"
#include "events/fever/FeverModeManager.h"
#include "events/recycle/jumble/RecycleTaskV2Model.h"
#include "events/recycle/ragcart/RecycleTaskModel.h"
#include "events/timedorder/TimeLimitedMergeTaskModel.h"
#include "merge/board/model/MergeModel.h"
#include "tests/merge/chance/Deals.h"

namespace {
using Deals = std::vector<Deal>;

// Props of the event's choice: so many are promised, and each that comes is taken off.
constexpr Account Promised = -5;
constexpr int PropOfTheCart = 102201;

// Takes off what the player hands over. An id that stands twice in the list is taken off twice.
Worth Without(const std::vector<int>& props, Worth worth) {
    for (const int id : props) Add(worth, WorthOfProp(id), -1);
    return worth;
}

// With five promised and six props come, the search must take five of these deals and explain the
// sixth in another way, or Promised does not return to zero.
void AddChosenProps(const char* kind, const Change& change, Deals& deals) {
    for (const Thing& thing : change.came) {
        Worth worth = WorthOfProp(thing.id);
        worth[Promised] = -1;
        deals.push_back({kind, worth});
    }
}

// The swap owes one thing, a prop or energy, so the search can take just one of the deals that pay
// the promise.
void AddSwap(const std::vector<int>& asked, const Change& change, Deals& deals) {
    std::vector<MergeItemData> items;
    for (const int id : asked) items.push_back(MergeItemData::FromSinglePropID(id));
    deals.push_back({"swap at the stall", Without(asked, {{Promised, 1}}), 1, true});
    AddChosenProps("prop of the stall", change, deals);
    // Half the value of what was handed over, kept within 1 and 200: a value of 90 gives 45, 500
    // gives 200 and 0 gives 1.
    const int half = static_cast<int>(std::ceil(RecycleTaskV2Model::ValueOf(items) / 2));
    deals.push_back({"energy of the stall", {{Promised, -1}, {Energy, std::clamp(half, 1, 200)}}});
}

void AddFrozenProps(const Change& change, Deals& deals) {
    const SavedState &was = change.before.saved, &is = change.after.saved;
    const auto countIce = [](const SavedState& saved) {
        int count = 0;
        for (auto at = saved.board.find("FPBT"); at != std::string::npos;
             at = saved.board.find("FPBT", at + 1))
            ++count;
        return count;
    };
    const bool isNew = is.events.frozenChainPosition > was.events.frozenChainPosition;
    if (isNew)
        for (const Thing& thing : change.came)
            deals.push_back({"frozen prop", WorthOfProp(thing.id)});
    // A new frozen prop raises the count that is expected. With two before and one new there
    // should be three; if there are two, one has melted, and its loss brings one energy.
    if (countIce(was) + isNew > countIce(is))
        for (const Thing& thing : change.gone)
            deals.push_back({"ice melted", Without({thing.id}, {{Energy, 1}})});
}
}  // namespace

void AddEventDeals(const Change& change, Deals& deals) {
    const EventState &was = change.before.saved.events, &is = change.after.saved.events;
    std::vector<int> dropped;
    // Both lists must be sorted for this. Doubles count: an id that was there twice and is there
    // once has dropped once.
    std::ranges::set_difference(was.parcels, is.parcels, std::back_inserter(dropped));
    for (const int id : dropped) deals.push_back({"parcel", WorthOfProp(id), 1, true});

    AddFrozenProps(change, deals);
    AddBoardEventDeals(change, deals);
    if (was.isDogOwing && !is.isDogOwing) {
        deals.push_back({"reward of the post dog", {{Promised, 5}}, 1, true});
        AddChosenProps("prop of the post dog", change, deals);
    }
    if (!was.isStallServed && is.isStallServed) AddSwap(was.stallAsks, change, deals);
    // What the cart asked and paid is read from the earlier save, as the later one may already
    // hold the next load.
    if (is.cartLoads > was.cartLoads) {
        Worth pay = WorthOfProp(PropOfTheCart);
        pay[Energy] = was.cartPays;
        deals.push_back({"load of the rag cart", Without(was.cartAsks, pay), 1, true});
    }
}
