// What is won, bought or shown, but not yet in the player's hands, when something else ends? It is
// asked of every life. Here it is asked after some stations; `tools/soak endings` asks it at every
// screen and in every animation.
#include <gtest/gtest.h>

#include "tests/harness/ExpectedErrors.h"
#include "tests/lives/EndingRun.h"

namespace {
// What the rules give up on purpose. Where a player would feel cheated otherwise, a screen must
// have told him before: by its words, or by a clock.
struct GivenUp {
    std::string life{};
    std::string screen{};   // in front, or what blocks touches
    std::string ending{};   // part of its name
    std::string thing{};    // how its name begins
    double afterHours = 0;  // the player comes back no sooner
    const char* why = "";
    std::string told{};  // a text, or "the clock of " the object that shows it
};
const GivenUp Allowed[] = {
    {.life = "BoardBoost",
     .afterHours = 0.5,
     .why = "a boost lasts for half an hour",
     .told = "the clock of boostAttachment"},
    {.life = "TimedOrder",
     .afterHours = 0.5,
     .why = "the dog waits for half an hour",
     .told = "30 minutes"},
    {.life = "MergeMasters",
     .thing = "prop",
     .afterHours = 0.5,
     .why = "the same dog",
     .told = "30 minutes"},
    {.life = "DoubleCardPack",
     .afterHours = 0.5,
     .why = "packs are doubled for half an hour",
     .told = "the clock of DoubleCardPackActivityMainBoardRightEntrance"},
    {.life = "Cooking",
     .thing = "prop",
     .afterHours = 14,
     .why = "the chests go with the soup",
     .told = "the clock of CookingManiaEntrance"},
    {.life = "WeeklyPass",
     .ending = "until",
     .afterHours = 24,
     .why = "the milk round comes only when the player does",
     .told = "a delivery on each day that you come"},
    {.life = "Cards",
     .ending = "until",
     .thing = "energy",
     .why = "spare cards go with their album",
     .told = "stars of your spare cards"},
    {.life = "Cooking",
     .ending = "a plain order",
     .thing = "prop",
     .why = "chests come with a popup"},
    {.life = "MergeMasters",
     .ending = "a date",
     .thing = "purse",
     .why = "a round that runs may end"},
    {.life = "MergeMasters", .ending = "four months", .why = "who is away serves no orders"},
    {.life = "SpirePack",
     .ending = "a date",
     .thing = "SpirePackModelData.purchased",
     .why = "so may a pack, whose goods are handed over"},
    {.life = "MatrixPack",
     .ending = "a date",
     .thing = "MatrixPackModelData.purchased",
     .why = "its goods are handed over, too"},
    {.life = "BoardWaves", .ending = "closed", .thing = "prop", .why = "a film must be seen"},
    {.screen = "TimeLimitedMergeTaskStartAnim", .thing = "prop", .why = "the dog is still coming"},
    {.life = "Excavation",
     .ending = "closed",
     .thing = "purse speedCards",
     .why = "a find counts once it was seen"},
    {.life = "BoardPass",
     .screen = "MineralPropAnim",
     .ending = "closed",
     .thing = "purse coins",
     .why = "so in the pass's cellar: the swing has used no pickaxe yet"},
    {.life = "GateBoard", .thing = "purse speedCards", .why = "the lesson makes the first find"},
    {.screen = "ExchangeConfirmMenu", .ending = "closed", .why = "its price is not paid either"},
    {.screen = "DecorationConfirmMenu", .ending = "closed", .why = "nor is that of a village step"},
    {.life = "GuaranteedCards", .ending = "four months", .why = "the next album begins empty"},
    {.life = "CardsFull", .ending = "four months", .why = "and only today's is begun anew"},
    {.life = "Cards",
     .screen = "Joker",
     .ending = "four months",
     .why = "a joker outlives its season by a week"},
    {.life = "Wheel", .ending = "four months", .why = "its last go is offered for some days"},
    {.life = "DressUp",
     .ending = "closed",
     .thing = "purse diamonds",
     .why = "the chest waits in the story"}};

bool IsAbout(const GivenUp& rule, const std::string& life, const EndingRun::Loss& loss) {
    return (rule.life.empty() || rule.life == life) &&
           loss.where.find(rule.screen) != std::string::npos &&
           loss.ending.find(rule.ending) != std::string::npos &&
           loss.what.starts_with(rule.thing) && rule.afterHours <= loss.hours;
}

bool WasShown(const std::string& words, const EndingRun::Loss& loss) {
    return words.empty() || std::ranges::any_of(loss.seen, [&](const std::string& text) {
               return text.find(words) != std::string::npos;
           });
}

struct Endings : testing::TestWithParam<std::string> {};

TEST_P(Endings, TakeNothingFromThePlayer) {
    const auto places = std::getenv("ENDINGS") ? EndingRun::Places::All : EndingRun::Places::Few;
    EndingRun run(*Life::Find(GetParam()));
    for (const EndingRun::Loss& loss : run.Play(places)) {
        bool isGivenUp = false;
        std::string untold;
        for (const GivenUp& rule : Allowed) {
            if (!IsAbout(rule, GetParam(), loss)) continue;
            if (WasShown(rule.told, loss))
                isGivenUp = true;
            else
                untold = "; no screen had shown before: " + rule.told;
        }
        if (!isGivenUp)
            ADD_FAILURE() << loss.ending << ": " << loss.what << ", " << loss.where << untold;
    }
}

INSTANTIATE_TEST_SUITE_P(Of, Endings, testing::ValuesIn(Life::Names()),
                         [](auto& info) { return info.param; });
}  // namespace
