// From a new player's first board through play, saving and restarts.
#include "engine/base/Chance.h"
#include "framework/core/Log.h"
#include "player/fronts/TutorialFront.h"
#include "player/saves/SaveDataUtil.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/BoardTest.h"

namespace {
struct BoardLife : BoardTest {
    // The text in the player's model, which the next start loads; it can lag behind the squares
    // until a frame has passed.
    std::string Saved() const { return MergeModel::Instance().GetSavedPropDistributedMap(); }
    static MergeLevelInitData Row(const char* a, const char* b, const char* c) {
        MergeLevelInitData row;
        row.Column1 = a, row.Column2 = b, row.Column3 = c;
        return row;
    }
    // Has to run before Open(), which lays out this table when nothing is saved. A cell is a prop
    // with an optional attachment as its third part: "201//7" is prop 201 with attachment 7. The
    // cells "0", "" and "x" leave their squares empty.
    void SetFirstBoard() {
        firstBoard.mergeLevelInitData = {Row("101", "101", "0"), Row("201//7", "0", "102/0/0"),
                                         Row("", "x", "301")};
        GiveTable(firstBoard);
    }
};

TEST_F(BoardLife, APlayerMergesSavesAndFindsTheBoardAgain) {
    ExpectError("Attachment Id");
    ExpectError("MergeLevelInitData");
    SetFirstBoard();
    Open();
    EXPECT_EQ(Text(), "101 at 0,0; 101 at 0,1; 201 at 1,0; 102 at 1,2; 301 at 2,2");
    EXPECT_EQ(PropAt(1, 0)->attachmentId, 7);

    // Two loaves become a better one.
    Board().ReleaseProp(PropAt(0, 0).Get(), true);
    // The merge is played by hand: both 101s go, and a 102 takes the square of the second.
    Board().ReleaseProp(PropAt(0, 1).Get(), true);
    Put(102, 0, 1);
    const std::string played = Text();
    EXPECT_EQ(played, "102 at 0,1; 201 at 1,0; 102 at 1,2; 301 at 2,2");
    Frame();
    const std::string saved = Saved();
    // Entries are divided by $, their fields by #, beginning with row, column, prop and
    // attachment: 1#0#201#7 is prop 201 at 1,0 with attachment 7.
    EXPECT_TRUE(saved.starts_with("0#1#102#0#0#ID|102_BTH|20577$1#0#201#7#0#ID|201")) << saved;

    Restart();
    EXPECT_EQ(Text(), played);
    // Writing the loaded board again must give the same text, or a save would change a little with
    // every restart.
    EXPECT_EQ(Board().SavePropLogicOnTargetSquareToString(Board().GetSquares(), true), saved);
}

TEST_F(BoardLife, AnEmptyBoardIsLaidOutAgainAtTheNextStart) {
    ExpectError("Attachment Id");
    ExpectError("MergeLevelInitData");
    SetFirstBoard();
    Open();
    const std::string first = Text();
    for (auto& prop : Board().GetAllProps()) Board().ReleaseProp(prop.Get(), false);
    Board().SavePropDistributedMap();
    Frame();
    // Unlike an event's board, the main board has no marker for being empty. Its text is the same
    // as a new player's, so the first board is laid out again.
    EXPECT_EQ(Saved(), "");
    Restart();
    EXPECT_EQ(Text(), first);
}

TEST_F(BoardLife, AChangeIsWrittenInItsOwnFrame) {
    Open();
    Put(101, 0, 0);
    // Put() leaves the change pending, and the frame writes it, so several changes in a frame can
    // share one write.
    EXPECT_EQ(Saved(), "");
    Frame();
    EXPECT_EQ(Saved(), "0#0#101#0#0#ID|101_BTH|20577");

    // The device stops the game right after a change: nothing is lost.
    Put(102, 2, 2);
    // No Frame() has run since the Put() above, so the change is still pending when the game is
    // paused.
    App::SetPaused(true);
    Restart();
    EXPECT_EQ(Text(), "101 at 0,0; 102 at 2,2");
    // A board that closes takes its last change along.
    Put(103, 1, 1);
    // Again without a Frame(): 103 has to be written before its square is let go, since Open()
    // afterwards knows just the saved text.
    Board().ReleaseMainBoard();
    EXPECT_TRUE(Board().GetAllProps().empty());
    Open();
    EXPECT_EQ(Text(), "101 at 0,0; 103 at 1,1; 102 at 2,2");
}

TEST_F(BoardLife, ABoardThatIsNotLoadedWritesNothing) {
    Open();
    Put(101, 0, 0);
    Frame();
    Board().ReleaseMainBoard();
    // This bare square did not come from the save. Writing it would replace the player's board
    // with an empty text, so even a direct call to save must leave the text alone.
    Board().SetSquares(SquareGrid(1, 1, {&SceneObject::Create("square").Add<Square>()}));
    Board().SavePropDistributedMap(true);
    EXPECT_NE(Saved(), "");
}

// Boards come from other devices and from files as well.
TEST_F(BoardLife, ADamagedEntryLosesOnlyItself) {
    ExpectError("A board's prop");
    ExpectError("Not Found In DTMergePropData");
    ExpectError("is damaged and is left out");
    // The first prop on a square keeps it, so 102 does not replace 101 at 0,0. 99999999999 does
    // not fit a 32-bit int, and "$$1#1" makes an empty entry and one with too few fields. The data
    // of the last entry is partly unreadable, yet its BTH still gives the birthday 12.
    MergeModel::Instance().SetSavedPropDistributedMap(
        "0#0#101#0#0#ID|101"
        "$9#0#101#0#0#ID|101"  // no such square
        "$-1#0#101#0#0#ID|101"
        "$0#0#102#0#0#ID|102"  // taken
        "$0#1#999#0#0#ID|999"  // no such prop
        "$0#2#10x#0#0#ID|101"  // no number
        "$0#2#99999999999#0#0#ID"
        "$$1#1"
        "$1#1#102#0#0"  // without data of its own
        "$2#2#103#0#0#BTH|12_|_x|#");
    Open();
    EXPECT_EQ(Text(), "101 at 0,0; 102 at 1,1; 103 at 2,2");
    EXPECT_EQ(PropAt(2, 2)->birthday, 12);
}

// Cuts, doubles and swaps pieces of a good text.
TEST_F(BoardLife, NoTextStopsABoard) {
    // Which errors come up depends on the random damage, so they cannot be announced with
    // ExpectError() as elsewhere; the default helper is put back at the end.
    Log::SetLogHelper(nullptr);
    const std::string good = "0#0#101#0#0#ID|101_BTH|5$0#1#102#7#3#ID|102$2#2#301#0#0#ID|301_CMC|4";
    for (int round = 0; round < 2000; ++round) {
        std::string text = good;
        for (int change = 0; change < 4; ++change) {
            const auto at =
                static_cast<std::size_t>(Chance::Range(0, static_cast<int>(text.size())));
            switch (Chance::Range(0, 3)) {
                case 0:
                    text.erase(at, 3);
                    break;
                case 1:
                    text.insert(at, text.substr(at, 9));
                    break;
                default:
                    // Mostly the format's own dividers, which split or join entries, fields and
                    // data; a minus or a 9 can make a number negative or too large.
                    text[at] = "#$|_-9\xff;"[Chance::Range(0, 8)];
            }
        }
        MergeModel::Instance().SetSavedPropDistributedMap(text);
        Open();
        // Whatever was loaded, a square and its prop must point at each other.
        for (const Square* square : Board().GetSquares().All())
            if (const PropLogic* prop = square->GetFilledProp())
                ASSERT_EQ(prop->GetSquare(), square);
        // The squares go first, while the grid still lists them; after ClearCache() it is empty
        // and they could no longer be found.
        for (Square* square : Board().GetSquares().All()) square->GetObject().Destroy();
        Board().ClearCache();
    }
    Log::SetLogHelper(std::make_unique<DefaultLogHelper>());
}

TEST_F(BoardLife, BackInTheForegroundNothingIsUndone) {
    Open();
    const Ref<PropLogic> prop = Put(101, 0, 0);
    Frame();
    prop->birthday = 33;
    Board().SavePropDistributedMap();
    // No Frame() follows the change, so loading the text of the last frame here would bring the
    // old birthday back.
    App::focused(true);
    EXPECT_EQ(prop->birthday, 33);
}

TEST_F(BoardLife, AnImportedSaveBeginsWithoutTheOldBoard) {
    Open();
    const Ref<PropLogic> prop = Put(101, 0, 0);
    // ReleaseMainBoard() writes a pending change, but ClearCache() drops it along with the props.
    // Otherwise the next frame would write the old board over the imported one.
    Board().ClearCache();
    EXPECT_FALSE(prop);
    EXPECT_TRUE(Board().GetSquares().Empty());
    Frame();
    EXPECT_EQ(Saved(), "");
}

TEST_F(BoardLife, WhoWaitsForThePicturesIsToldOnce) {
    EXPECT_FALSE(Board().CheckAllPropLogicIsLoadedFinished());
    Open();
    int told = 0;
    Board().RegisterOnAllPropLoadedFinished(Always([&] { ++told; }));
    const Ref<PropLogic> prop = Put(101, 0, 0);
    // A load that is waiting keeps the whole board unfinished, however many frames pass, until
    // FinishWaitingLoad() is called.
    prop->AddWaitingLoad();
    Frame();
    Frame();
    EXPECT_FALSE(Board().CheckAllPropLogicIsLoadedFinished());
    prop->FinishWaitingLoad();
    EXPECT_TRUE(Board().CheckAllPropLogicIsLoadedFinished());
    // Asking again must not call the listener a second time.
    EXPECT_TRUE(Board().CheckAllPropLogicIsLoadedFinished());
    EXPECT_EQ(told, 1);
}

TEST_F(BoardLife, APropThatFailsInItsFrameHoldsUpNoOther) {
    ExpectError("a prop's frame: on purpose");
    struct FailingGuide : TutorialFront, Singleton<FailingGuide> {
        int failures = 0;
        void Finish(MergeGuideType) override {
            // Counts down with each call: from 2, the first two calls throw and leave 0. A third
            // would leave -1, so the 0 expected below means exactly one call for each of the two
            // boxes.
            if (failures-- > 0) throw std::runtime_error("on purpose");
        }
    };
    auto& locked = generators.mergePropGenerateData.emplace_back();
    // The unlock time is what makes 301 start locked, so the table is given before the boxes are
    // put.
    locked.ID = 301, locked.UnlockTime = 10;
    GiveTable(generators);
    Open();
    const PropList boxes = {Put(301, 0, 0), Put(301, 0, 1)};
    for (int i = 0; i < 3; ++i) Frame();
    // The start lies so far back that the unlock time is over by the next frame, and both boxes
    // open in that same frame.
    for (auto& box : boxes) box->startUnlock = true, box->startUnlockTimeStamp = 1;
    TutorialFront::Install<FailingGuide>();
    FailingGuide::Instance().failures = 2;
    Frame();
    EXPECT_EQ(FailingGuide::Instance().failures, 0);
    // Both are open although Finish() threw for each: the error undoes no unlocking and does not
    // keep the second box from its turn.
    for (auto& box : boxes) EXPECT_FALSE(box->isLocked);
}

// Saves of players hold the members by their place.
TEST(MergeModelData, KeepsItsStoredPlaces) {
    const auto& fields = MergeModelData::Fields().fields;
    // A new member belongs at the end, with this number raised. One put in at place 20 would move
    // SavedEnergyDateTime from 23 to 24, and older saves would be read into the wrong members.
    // ASSERT stops here, because the places below must exist.
    ASSERT_EQ(fields.size(), 70u);
    EXPECT_EQ(fields[12].name, "savedPropDistributedMap");
    EXPECT_EQ(fields[23].name, "SavedEnergyDateTime");
    EXPECT_EQ(fields[54].name, "generatorSequenceDic");
    EXPECT_EQ(fields[69].name, "generatorStorageDataList");
}
}  // namespace
