// A gift box of three choices and one of five: each becomes exactly one prop.
#include <cstdio>
#include <sstream>

#include "merge/board/Square.h"
#include "merge/board/model/MergeModel.h"
#include "merge/props/PropLogic.h"
#include "tests/harness/MainBoard.h"
#include "tests/lives/Life.h"

namespace {
constexpr int BoxOfThree = 100764, BoxOfFive = 100768;
constexpr int Row = 4, ColumnOfThree = 1,
              ColumnOfFive = 2;  // squares that the life test leaves alone

int PropAt(int column) {
    const auto prop = MainBoard::At(Row, column).GetFilledProp();
    return prop ? prop->propId : 0;
}

void LayBoxes(Visitor& visitor) {
    visitor.GoToBoard();
    MainBoard::Clear(visitor.game);
    MainBoard::Put(visitor.game, BoxOfThree, Row, ColumnOfThree);
    MainBoard::Put(visitor.game, BoxOfFive, Row, ColumnOfFive);
    visitor.GoToMap();
}

void Choose(Visitor& visitor, int box, int column, const std::string& menu) {
    visitor.GoToBoard();
    // The first tap may only select it.
    for (int tap = 0; tap < 2 && PropAt(column) == box && !Visitor::FindShown(menu); ++tap) {
        visitor.game.Tap(MainBoard::PointOf(Row, column));
        visitor.game.Pass(1);
    }
    if (Visitor::FindShown(menu) && visitor.Tap("ChooseOneFromThreeSlot"))
        visitor.Tap("confirmButton");
    visitor.Settle();
}

void OpenBoth(Visitor& visitor) {
    Choose(visitor, BoxOfThree, ColumnOfThree, "ChooseOneFromThreePackMenu");
    Choose(visitor, BoxOfFive, ColumnOfFive, "ChooseOneFromFivePackMenu");
}

// The boxes pay by turning into a prop. Read from the save, since the board is closed by then.
Life::Amounts CountChosenProps(const Life::Amounts&) {
    int props = 0;
    std::istringstream squares(MergeModel::Instance().GetSavedPropDistributedMap());
    for (std::string square; std::getline(squares, square, '$');) {
        int prop = 0;
        std::sscanf(square.c_str(), "%*d#%*d#%d", &prop);
        Require(prop != BoxOfThree && prop != BoxOfFive, "a box is still shut");
        props += prop > 0;
    }
    Require(props == 2, "two boxes gave " + std::to_string(props) + " props");
    return {{"chosen props", props}};
}

const Life::Row choiceGifts({.feature = "ChoiceGifts",
                             .mustShow = {"ChooseOneFromThreePackMenu",
                                          "ChooseOneFromFivePackMenu"},
                             .stations = {{"given", LayBoxes}, {"chosen", OpenBoth}},
                             .take = OpenBoth,
                             .measure = CountChosenProps});
}  // namespace
