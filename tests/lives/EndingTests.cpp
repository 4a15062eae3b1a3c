// What is won, bought or shown, but not yet in the player's hands, when something else ends? It is
// asked of every life. Here it is asked after some stations; `tools/soak endings` asks it at every
// screen and in every animation.
#include <gtest/gtest.h>

#include "tests/harness/ExpectedErrors.h"
#include "tests/lives/EndingRun.h"

namespace {
// What the rules give up on purpose.
struct GivenUp {
    std::string life{};
    std::string screen{};   // in front, or what blocks touches
    std::string ending{};   // how its name begins
    std::string thing{};    // how its name begins
    double afterHours = 0;  // the player comes back no sooner
    const char* why = "";
};
const GivenUp Allowed[] = {
    {.life = "BoardBoost", .afterHours = 0.5, .why = "a boost lasts as long as its clock"},
    {.life = "TimedOrder", .afterHours = 0.5, .why = "the dog waits for half an hour"},
    {.life = "MergeMasters", .thing = "prop", .afterHours = 0.5, .why = "the same dog"},
    {.life = "Cooking", .afterHours = 15, .why = "the chests go with the soup"},
    {.life = "DoubleCardPack", .afterHours = 0.5, .why = "packs are doubled for half an hour"},
    {.life = "SevenDay", .afterHours = 15, .why = "a chore is paid on days on which one came"},
    {.life = "MergeMasters", .ending = "a date", .why = "a round that runs may end"},
    {.life = "SpirePack", .ending = "a date", .why = "so may a pack, whose goods are handed over"},
    {.life = "MatrixPack", .ending = "a date", .why = "its goods are handed over, too"},
    {.life = "GuaranteedCards", .ending = "a date two", .why = "it opens in that date's album"},
    {.life = "BoardWaves", .ending = "closed", .thing = "prop", .why = "a film must be seen"},
    {.screen = "MineralPropAnim", .ending = "closed", .why = "the pickaxe has not struck yet"},
    {.life = "Excavation", .thing = "purse speedCards", .why = "a find counts once it was seen"},
    {.life = "GateBoard", .thing = "purse speedCards", .why = "the lesson makes the first find"},
    {.screen = "ExchangeConfirmMenu", .ending = "closed", .why = "its price is not paid either"},
    {.life = "ClimbingPack", .why = "its last chance is shown, and left"},
    {.life = "DressUp", .ending = "closed", .why = "the chest waits in the story"}};

bool IsGivenUp(const std::string& life, const EndingRun::Loss& loss) {
    return std::ranges::any_of(Allowed, [&](const GivenUp& each) {
        return (each.life.empty() || each.life == life) &&
               loss.where.find(each.screen) != std::string::npos &&
               loss.ending.starts_with(each.ending) && loss.what.starts_with(each.thing) &&
               each.afterHours <= loss.hours;
    });
}

struct Endings : testing::TestWithParam<std::string> {};

TEST_P(Endings, TakeNothingFromThePlayer) {
    const auto places = std::getenv("ENDINGS") ? EndingRun::Places::All : EndingRun::Places::Few;
    EndingRun run(*Life::Find(GetParam()));
    for (const EndingRun::Loss& loss : run.Play(places))
        if (!IsGivenUp(GetParam(), loss))
            ADD_FAILURE() << loss.ending << ": " << loss.what << ", " << loss.where;
}

INSTANTIATE_TEST_SUITE_P(Of, Endings, testing::ValuesIn(Life::Names()),
                         [](auto& info) { return info.param; });
}  // namespace
