// Every figure that the bench prints. Each is measured by the function beside its name, which
// stands in a file of its own.
#include "bench/Bench.h"

// Declared here instead of in headers. Each must keep the form that Row::measure points to, no
// arguments and a double back, and a function without a definition shows up when the bench is
// linked.
double BuildScreen();
double DrawPictures();
double FormatTexts();
double MoveTweens();
double RunBoard();
double RunBoardUnderGuide();
double ReachMap();
double ReadTables();
double SavePreferences();
double WriteBoard();
double StartLateGame();
double RunLateBoard();
double ServeLateOrders();
double FramesPaintedOnTheRestingMap();
double FramesPaintedOnTheRestingBoard();
double TexturesOfTheLateBoard();
double TexturesAfterEveryScreen();

// The list is built at the first call and lives until the program ends, so the reference stays
// valid.
const std::vector<Row>& Rows() {
    // A unit is only printed and converts nothing: the function must return its value in that unit
    // already. Numbers in the names are plain text too, so a changed count in a measurement must
    // be changed here by hand. Names also serve as filters by their beginning: "late game" picks
    // seven rows. A bound itself still meets its goal, so exactly 35 painted frames pass.
    static const std::vector<Row> rows = {
        {"format 1,000 texts", FormatTexts, AtMost(1, "ms")},
        {"500 moving pictures, scene to bare library", DrawPictures, AtMost(1.3, "x")},
        {"1,000 tweens, one frame", MoveTweens, AtMost(0.2, "ms")},
        {"save 79 changed entries", SavePreferences, AtMost(5, "ms")},
        {"63 props on a board, one frame", RunBoard, AtMost(0.1, "ms")},
        {"the same under the tutorial's mask", RunBoardUnderGuide, AtMost(1, "ms")},
        {"63 props into the save", WriteBoard, AtMost(0.2, "ms")},
        {"build a screen of 60 widgets", BuildScreen, AtMost(2, "ms")},
        {"read all tables", ReadTables, AtMost(50, "ms")},
        {"from the start to the map, processor time", ReachMap, AtMost(1, "s")},
        {"late game: start to the map, processor time", StartLateGame, AtMost(1, "s")},
        {"late game: one frame of the board", RunLateBoard, AtMost(0.1, "ms")},
        {"late game: serving, 99th percentile frame", ServeLateOrders, AtMost(2, "ms")},
        {"late game: painted frames, resting map", FramesPaintedOnTheRestingMap, AtMost(35, "/s")},
        {"late game: painted frames, resting board", FramesPaintedOnTheRestingBoard,
         AtMost(35, "/s")},
        {"late game: textures on the board", TexturesOfTheLateBoard, AtMost(128, "MB")},
        {"late game: textures after every popup", TexturesAfterEveryScreen, AtMost(1.2, "x")},
    };
    return rows;
}
