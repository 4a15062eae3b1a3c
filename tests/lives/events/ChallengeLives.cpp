// The two challenges: some milestones are reached, the offer is taken, one reward is claimed on the
// way and the others at the end.
#include "events/challenges/EnergyChallengeManager.h"
#include "events/challenges/PackChallengeManager.h"
#include "player/PlayerDataComponent.h"
#include "tests/lives/Life.h"

namespace {
// The challenges wait for the day's second look at the map.
void ComeBackToTheMap(Visitor& visitor) {
    // Going to the board first makes each step to the map a real arrival, even for a visitor who
    // was already there.
    for (int i = 0; i < 2; ++i) {
        visitor.GoToBoard();
        visitor.GoToMap();
    }
}

bool OpenMenu(Visitor& visitor, const Challenge& challenge) {
    visitor.GoToMap();
    // Screen names are put together from the challenge's own name, so PackChallenge gives
    // PackChallengeEntrance and PackChallengePopUpMenu. The name passed to LifeOf has to match it,
    // since the list of expected screens is built from that one.
    return visitor.Open(challenge.traits.name + "Entrance", challenge.traits.name + "PopUpMenu");
}

void UnlockAndClaimOne(Visitor& visitor, const Challenge& challenge) {
    ComeBackToTheMap(visitor);
    // Any claim flag set means this station has done its work. The flags are tested first, so the
    // menu is not opened for nothing.
    if (challenge.Record().claimFlags != 0 || !OpenMenu(visitor, challenge)) return;
    visitor.game.Pass(3);
    // Before the purchase the claim button leads to the buy menu; afterwards the same button
    // claims, which is why it is pressed a second time below.
    if (!challenge.Record().isBought) {
        visitor.Open("claimButton", challenge.traits.name + "BuyMenu");
        visitor.Tap("buyButton");
        visitor.game.Pass(1);
    }
    visitor.Tap("claimButton");
    visitor.Settle();
}

// Manager must offer a static Instance() that can be passed as a Challenge. It is called only
// inside the lambdas, so building a Life does not create the manager.
template <class Manager>
Life LifeOf(const std::string& name, DateTime end, void (*earn)(Visitor&)) {
    // The end is captured by value, because the lambda runs long after LifeOf has returned and a
    // reference would dangle.
    const auto collect = [end](Visitor& visitor) {
        // The visitor returns at the end itself, so the rewards left over are met after the
        // challenge has closed.
        if (visitor.Now() < end) visitor.ComeBackAt(end);
        ComeBackToTheMap(visitor);
    };
    return {
        .feature = name,
        .needs = {"Cards"},
        .begin = DateTime::Of(2026, 5, 21, 12),
        .end = end,
        .level = 9,
        .answers = {{name + "LastChanceMenu", "giveUpButton"}},
        .mustShow = {name + "PopUpMenu", name + "BuyMenu", name + "RewardUnclaimedMenu"},
        .stations = {{"announced", ComeBackToTheMap},
                     {"earned", earn},
                     {"unlocked",
                      [](Visitor& visitor) { UnlockAndClaimOne(visitor, Manager::Instance()); }},
                     {"claimed", collect}},
        .openScreen = [](Visitor& visitor) { OpenMenu(visitor, Manager::Instance()); },
        .isOver = [] { return Manager::Instance().Record().scheduleID < 1; },
        .sources = {name}};
}

void EarnCoins(Visitor& visitor) {
    visitor.GoToBoard();
    // Only the gap is credited: with 400 coins counted, 1200 more are paid. The order served
    // afterwards comes on top.
    const int missing = 1600 - EnergyChallengeManager::Instance().Record().coinProgress;
    if (missing > 0) visitor.Credit(MergeItemData::CointItemData(missing));
    visitor.ServeOrder();
    visitor.Settle();
}

// The cards of real packs count too, but by chance; the rest is topped up far beyond them.
void FindCards(Visitor& visitor) {
    PackChallengeManager& challenge = PackChallengeManager::Instance();
    visitor.GoToBoard();
    // Stars count from one and the array from zero, hence the minus one. The inner loop ends
    // because each CountCard raises that star's number until it stands at 30.
    for (int star = 1; star <= PackChallengeModelData::Stars; ++star)
        while (challenge.Record().cardNumProgress[star - 1] < 30) challenge.CountCard(star);
    visitor.game.Frame();
}

Life PackLife() {
    Life life =
        LifeOf<PackChallengeManager>("PackChallenge", DateTime::Of(2026, 5, 26, 16), FindCards);
    // The atlases and the schedule differ between the challenges, so they are filled in after the
    // shared part is built.
    life.atlases = {"StampClubAtlas"};
    life.schedule = {"DTPackChallenge", "ccScheduleData"};
    return life;
}

Life EnergyLife() {
    // The end is one second past four, and the collecting station comes back at exactly that
    // second.
    Life life = LifeOf<EnergyChallengeManager>("EnergyChallenge",
                                               DateTime::Of(2026, 5, 24, 16, 0, 1), EarnCoins);
    life.atlases = {"WindmillAtlas"};
    return life;
}

// Objects in one file are built from top to bottom, so the energy challenge comes before the
// packs.
const Life::Row energy(EnergyLife());
const Life::Row packs(PackLife());
}  // namespace
