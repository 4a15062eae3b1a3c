/*
 * Explains each change of the save by deals, or throws. Book compares the save with the one it
 * kept, collects the deals that the change allows, and adds those that only the screen can
 * justify. Search then looks for a choice of them that leaves nothing over; its deals are tallied,
 * and the new save becomes the old one. Book has to hear of each frame, even one that changes
 * nothing, because offers and ads are followed from call to call.
 */
#include "tests/merge/chance/Ledger.h"

#include "engine/base/Format.h"
#include "tests/merge/chance/Deals.h"

namespace {
using enum Thing::Place;

constexpr int EnergyOfAnAd = 25;
// In frames. The game hears that an ad has ended, and then takes in one thing a frame: what it was
// worth, that it was watched, and that it is gone.
constexpr int LongestPayOfAnAd = 4;

// Finds how often each deal took place, such that they leave nothing unexplained.
class Search {
public:
    // Keeps its own copy of the deals, since made points into it. The pointers last as long as the
    // search.
    Search(const Change& change, std::vector<Deal> deals)
        : deals(std::move(deals)), rest(change.worth), leeway(change.leeway) {}

    bool Run() { return Try(0, 0); }
    std::vector<const Deal*> made;

private:
    // Goes through the deals in order and tries each with as few uses as possible first. Here
    // times says how often the deal at index is already taken. On failure, rest and made are as
    // they were; on success, made keeps one pointer for each use.
    bool Try(std::size_t index, int times) {
        // An account without a leeway gets an empty one here, so its rest must be exactly zero.
        if (index == deals.size())
            return std::ranges::all_of(
                rest, [this](auto& entry) { return leeway[entry.first].Allows(entry.second); });
        const Deal& deal = deals[index];
        // A deal that is due cannot be passed over before it has been taken once.
        if ((times > 0 || !deal.isDue) && Try(index + 1, 0)) return true;
        if (times == deal.most) return false;
        Add(rest, deal.worth, -1);
        made.push_back(&deal);
        if (Try(index, times + 1)) return true;
        made.pop_back();
        Add(rest, deal.worth, 1);
        return false;
    }

    std::vector<Deal> deals;
    Worth rest;
    std::map<Account, Leeway> leeway;
};

std::string Describe(const Change& change, const std::vector<Deal>& deals) {
    std::string text = "The books do not balance:" + Text(change.worth);
    for (const Thing& thing : change.gone) text += "\n  gone: " + thing.Text();
    for (const Thing& thing : change.came) text += "\n  came: " + thing.Text();
    for (const Deal& deal : deals)
        text += Format("\n  {0}: {1},{2}", deal.isDue ? "due" : "possible", deal.kind,
                       Text(deal.worth));
    return text;
}

// What needs no deal, as its worth stays.
void CountMoves(const Change& change, Tally& tally) {
    // Works on pairs of gone and come, since a prop that moved stands in both lists. It only
    // counts; the balance has been settled before.
    constexpr std::tuple<Thing::Place, Thing::Place, const char*> Ways[] = {
        {Board, Storage, "stored"},
        {Storage, Board, "taken from the storage"},
        {Waiting, Board, "taken from the reward area"},
        {Board, Waiting, "put back to the reward area"},
        {Board, Instrument, "material put in"},
        {Instrument, Board, "material taken out"},
        {Instrument, Cooking, "material cooked"},
        {Cooking, Instrument, "cooking stopped"}};
    for (const Thing& came : change.came) {
        int halves = 0;
        // A merge shows as two halves gone from the place where the whole came.
        for (const Thing& gone : change.gone)
            halves += gone.place == came.place && IsHalfOf(gone, came);
        if (halves == 2 && came.place == Board) ++tally["merge"];
        if (halves == 2 && came.place == Event) ++tally["merge on the event's board"];
        for (auto& [from, to, kind] : Ways) {
            const auto isSource = [&, from = from](const Thing& gone) {
                return gone.id == came.id && gone.place == from;
            };
            if (came.place == to && std::ranges::any_of(change.gone, isSource)) ++tally[kind];
        }
    }
}
}  // namespace

void Ledger::Book(Offers now) {
    // The earlier offers are kept because a press can close an offer in the very frame in which it
    // pays.
    const Offers earlier = std::exchange(offered, now);
    framesUntilAdHasPaid = now.ad ? LongestPayOfAnAd : std::max(framesUntilAdHasPaid - 1, 0);
    // The sold prop is remembered while the undo is offered. The first frame without the offer
    // takes it out, so an undone sale can be explained in that frame and in no later one.
    const std::optional<Thing> undoable = now.undo ? std::nullopt : std::exchange(sold, {});
    if (now.ad && now.energy) isAdEnergyOwed = true;
    SavedState saved = SavedState::Now();
    if (saved == before.saved) return;

    Holdings after(std::move(saved));
    Change change(before, after);
    // The amount bought is not known here, so any gain of energy passes while it is offered and
    // one frame longer.
    if (now.energy || earlier.energy) change.leeway[Energy].most = Leeway::Any;
    std::vector<Deal> deals = PossibleDeals(change);
    if (now.undo && !earlier.undo)
        for (const Thing& thing : change.gone) deals.push_back(Sale(thing));
    // The order of these conditions matters: the claim is used up only when the ad is over and
    // enough energy came. A gain of 3 leaves it standing for a later frame.
    if (!now.ad && change.worth[Energy] >= EnergyOfAnAd && std::exchange(isAdEnergyOwed, false))
        deals.push_back({"energy of an ad", {{Energy, EnergyOfAnAd}}});
    if (undoable) deals.push_back(UndoneSale(*undoable));

    Search search(change, deals);
    if (!search.Run()) throw std::runtime_error(Describe(change, deals));
    for (const Deal* deal : search.made) {
        ++tally[deal->kind];
        if (deal->sold) sold = deal->sold;
    }
    CountMoves(change, tally);
    // When the day ends during an ad, it still brings what the shop showed before it.
    if (framesUntilAdHasPaid > 0) after.saved.dailyGoods = before.saved.dailyGoods;
    // Must come last, as the change refers to both holdings and not to copies.
    before = std::move(after);
}
