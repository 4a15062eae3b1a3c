/*
 * Turns short scripts into touches and compares the board they leave. Finger passes presses,
 * moves, releases and time to the touch rules; these answer through the Moves interface with marks
 * and cats, which Finger carries out on the game, and a change is then reported to the guide. Time
 * stands still except where a script lets it pass, so the limits for holding and for double taps
 * can be tested closely from both sides.
 */
#include <gtest/gtest.h>

#include "minigame/rules/RazizudiGame.h"
#include "minigame/rules/RazizudiTouchRules.h"
#include "minigame/rules/RazizudiTutorialGuide.h"
#include "tests/minigame/Boards.h"

namespace {
// Plays a script of words on the small level, whose cats sit on 2, 4, 11 and 13:
//   v3 finger down on cell 3     >3 it moves onto 3     ^ up     t3 down and up     d3 two taps
//   +350 milliseconds pass       ok the guide's button  next the guide's next step begins
class Finger : RazizudiTouchRules::Moves {
public:
    explicit Finger(bool isGuided) {
        game.LoadTutorialLevel(SmallLevel());
        // Without Begin the guide stays idle and the board is played freely.
        if (isGuided) guide.Begin();
    }

    std::string Play(const std::string& script) {
        std::istringstream words(script);
        // Words without a number, such as ^ or ok, give 0, which they do not use.
        for (std::string word; words >> word;) Do(word, std::atoi(word.c_str() + 1));
        return TextOf(game.GetCells());
    }

    // The guide refers to the game, and the touch rules refer to both, so the members must stay in
    // this order.
    RazizudiGame game;
    RazizudiTutorialGuide guide{game};

private:
    void Do(const std::string& word, int number) {
        if (word == "ok") guide.TryNotifyConfirm();
        if (word == "next") guide.CommitPendingStep();
        // The cell is kept for the release, which names the cell where the finger came down even
        // if it has moved since.
        if (word[0] == 'v') touch.Press(pressed = number, now);
        if (word[0] == '>') touch.Enter(number);
        if (word[0] == '^') touch.Release(pressed, now);
        if (word[0] == 't') Play("v" + word.substr(1) + " ^");
        // No time passes between the two taps, so they count as a double tap.
        if (word[0] == 'd') Play("t" + word.substr(1) + " t" + word.substr(1));
        if (word[0] == '+') {
            // Clock and tick advance by the same amount: +350 adds 0.35 seconds to both.
            now += number / 1000.0;
            touch.Tick(static_cast<float>(number) / 1000);
        }
    }
    void TryMarkCell(int cell) override { Moved(game.TryMark(cell)); }
    // Erasing is not reported to the guide, so it never advances a step.
    void TryUnmarkCell(int cell) override { game.TryUnmark(cell); }
    void TryPlaceCat(int cell) override { Moved(game.TryPlaceCat(cell)); }
    void Moved(bool hasChanged) {
        // A refused move must not advance the guide.
        if (hasChanged) guide.TryAdvance();
    }

    RazizudiTouchRules touch{game, guide, *this};
    double now = 0;
    int pressed = -1;
};

struct Script {
    const char* name;
    std::string words;
    const char* board;
};

// The pairs close in on the limits: a finger held for 340 ms does nothing and one held for 360
// marks; a second tap after 340 seats a cat and one after 360 unmarks. With v2 +300 ^ +300 t2 the
// presses are 600 ms apart but the release only 300, so it is a double tap.
TEST(PuzzleTouches, ScriptsLeaveTheseCells) {
    const Script scripts[] = {
        {"a press alone", "v0 +340", "..../..../..../...."},
        {"a tap marks", "t0", "x.../..../..../...."},
        {"a slow second tap unmarks", "t2 +360 t2", "..../..../..../...."},
        {"a quick one seats a cat, as the finger lands", "t2 +340 v2", "..C./..../..../...."},
        {"the gap counts from the release", "v2 +300 ^ +300 t2", "..C./..../..../...."},
        {"double tap on a mark", "t2 +999 d2", "..C./..../..../...."},
        {"double tap beside the solution", "d0", "!.../..../..../...."},
        {"a third tap changes nothing", "d0 t0 d2 t2", "!.C./..../..../...."},
        {"quick taps on two cells", "t2 t3 t2", "...x/..../..../...."},
        {"a resting finger marks", "v0 +200 +160", "x.../..../..../...."},
        {"and its release keeps the mark", "v0 +400 ^", "x.../..../..../...."},
        {"a tap soon after a hold is no double tap", "v2 +400 ^ t2", "..../..../..../...."},
        {"a stroke marks all that it crosses", "t1 v0 >1 >2 >1 >0 ^", "xxx./..../..../...."},
        {"a stroke from a mark erases", "t0 t2 v0 >1 >2 +400 ^", "..../..../..../...."},
        {"a stroke from a cat marks", "d2 v2 >3 >7 ^", "..Cx/...x/..../...."},
        {"a stroke spares cats and wrong marks", "d2 d1 v0 >1 >2 >3 ^", "x!Cx/..../..../...."},
        {"a finger that is up marks nothing", "t0 >1 +400", "x.../..../..../...."},
        {"after three hearts nothing moves", "d0 d1 d3 d2 t5", "!!.!/..../..../...."}};
    // A new Finger for each script starts with a fresh board, clock and hearts.
    for (const Script& script : scripts)
        EXPECT_EQ(Finger(false).Play(script.words), script.board) << script.name;
}

TEST(PuzzleTouches, GuideAllowsOnlyWhatItsStepAsksFor) {
    const std::string toMarks = "d2 next ok next ";
    // Each text extends the last up to a later step. With a cat on 2, the cells asked for are the
    // rest of its row, 0, 1 and 3, and of its column, 6, 10 and 14. The step ends only with the
    // sixth mark, and the next one then asks for the cat on 13.
    const std::string toSwipe = toMarks + "t0 t1 t3 t6 t10 t14 next d13 next ";
    // The stroke covers cells that the cat on 13 rules out: 12 in its row, 9 in its column and 8
    // at its corner.
    const std::string toLastCat = toSwipe + "v12 >8 >9 ^ next d4 next ";
    const Script scripts[] = {
        {"other cells at the first cat", "d4 t0 v1 +400 >5 ^ t2", "..../..../..../...."},
        {"between steps and at the button", "d2 t0 next t0 d4", "..C./..../..../...."},
        {"marks stay, and go only where asked", toMarks + "t0 +999 t0 t5 d1",
         "xxC./..../..../...."},
        {"five of six keep the step", toMarks + "t0 t1 t3 t6 t10 next d13", "xxCx/..x./..x./...."},
        {"the stroke ends with its step", toSwipe + "v12 >8 >9 >5 ^", "xxCx/..x./xxx./xCx."},
        {"also one that began on a mark", toSwipe + "t12 +999 v12 >8 >9 >10 ^",
         "xxCx/..x./xxx./xCx."},
        {"free play takes marks but one cat", toLastCat + "t5 t0 +999 d15", ".xCx/Cxx./xxx./xCx."},
        {"the last cat", toLastCat + "d11", "xxCx/C.x./xxxC/xCx."}};
    for (const Script& script : scripts)
        EXPECT_EQ(Finger(true).Play(script.words), script.board) << script.name;

    Finger finger(true);
    // The button is pressed before the closing step has begun, so the guide ignores it and stays
    // active.
    finger.Play(toLastCat + "d11 ok");
    EXPECT_TRUE(finger.guide.IsActive());
    finger.Play("next ok");
    EXPECT_FALSE(finger.guide.IsActive());
}
}  // namespace
