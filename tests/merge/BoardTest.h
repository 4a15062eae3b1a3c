// A merge board without a screen: squares to put props on, a few props that merge, and a player
// whose save outlives a restart.
//
//   Put(101, 0, 0);
//   EXPECT_EQ(Text(), "101 at 0,0");
#pragma once

#include <gtest/gtest.h>

#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/services/Preferences.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessComponent.h"
#include "framework/steps/TaskComponent.h"
#include "game/Components.h"
#include "game/Fronts.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/MergeModel.h"
#include "merge/props/PropLogic.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergeLevelInit.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"
#include "ui/GameUIComponent.h"

struct BoardTest : testing::Test {
    // Clock and store are held outside the engine, so the time and the save carry over when the
    // engine is replaced. Time stands still until something advances it, as Frame does.
    std::shared_ptr<HandClock> clock = std::make_shared<HandClock>(DateTime::Of(2026, 5, 4, 12));
    std::shared_ptr<PreferenceStore> store = std::make_shared<PreferenceStore>();
    std::unique_ptr<Engine> engine;
    int rows = 3, columns = 3;

    // Bread 101 to 105, flour 201 and 202, a generator of flour 301.
    DTMergePropData props;
    // Empty unless a test fills it. Both tables are copied into the engine by Start, so a later
    // change to these members takes effect at the next Restart, or at once through SetTable.
    DTMergeLevelInit firstBoard;

    BoardTest() {
        props.mergePropData = {Prop(101, 1, 1), Prop(102, 1, 2),
                               Prop(103, 1, 3), Prop(104, 1, 4),
                               Prop(105, 1, 5), Prop(201, 2, 1),
                               Prop(202, 2, 2), Prop(301, 3, 1, PropType::Generator_2)};
        Start();
    }
    // Ends the engine while all members of the fixture still exist.
    ~BoardTest() override { engine = nullptr; }

    static MergePropData Prop(int id, int series, int level,
                              PropType type = PropType::DefaultProp_1) {
        MergePropData row;
        row.ID = id;
        row.Series = series;
        row.Level = level;
        row.propType = type;
        return row;
    }
    template <class T>
    static void SetTable(T table) {
        // A table that is already there gets new contents, otherwise it is created first. A test
        // can therefore call this before or after the game has read its tables.
        auto* held = GameManager::DataTable->GetDataTable<T>();
        (held ? *held : GameManager::DataTable->CreateDataTable<T>()).SetData(std::move(table));
    }

    // Begins the game without opening a board.
    void Start() {
        EngineSettings settings;
        // Without a display and without threads the work happens inside Frame, in the same order
        // at each run.
        settings.display = Display::None;
        settings.store = store;
        settings.time = clock;
        settings.threads = false;
        engine = std::make_unique<Engine>(settings);
        InstallFronts();
        // The component kinds have to be registered before Build can make them. The list holds
        // just what a board needs, so a test that touches another component has to add it here.
        RegisterComponents();
        GameManager::Build({&KindOf<EventComponent>(), &KindOf<TaskComponent>(),
                            &KindOf<ProcessComponent>(), &KindOf<ObjectPoolComponent>(),
                            &KindOf<DataTableComponent>(),
                            &KindOf<GameUIComponent>(), &KindOf<PlayerDataComponent>(),
                            &KindOf<MergeComponent>()});
        // The tables are filled before the first frame and before the player's data are set up, so
        // neither meets a missing table.
        SetTable(props);
        SetTable(DTMergePropMergeData());
        SetTable(firstBoard);
        Frame();
        GameManager::PlayerData->Init();
    }
    // What a board's screen does when it opens.
    void Open(MergeComponentType type = MergeComponentType::MainBoard_1) {
        std::vector<Ref<Square>> squares;
        for (int i = 0; i < rows * columns; ++i)
            squares.push_back(&SceneObject::Create("square").Add<Square>());
        Board().RecentType = type;
        // The grid takes rows times columns squares, 9 with the default size. To get another size,
        // change both numbers before Open.
        Board().SetSquares(SquareGrid(rows, columns, std::move(squares)));
        // Comes last, since the saved props need squares to lie on. Other board types start with
        // bare squares here.
        if (type == MergeComponentType::MainBoard_1) Board().LoadLevel();
    }
    // The process ends as the device ends it: without a word.
    void Restart() {
        // Ends the old engine first. Start alone would build the new one while the old one still
        // lives, because the assignment destroys the old one last.
        engine = nullptr;
        Start();
        Open();
    }
    void Frame(double seconds = 1.0 / 60) {
        // The clock moves before the frame runs, so the frame already sees the new time.
        clock->Advance(seconds);
        engine->Frame(Engine::Drawing::Off);
    }

    static MergeComponent& Board() { return *GameManager::Merge; }
    // The square is not checked, so row and column must lie within the grid.
    static Square& At(int row, int column) { return *Board().GetSquare(row, column); }
    // Null when the square is empty.
    static Ref<PropLogic> PropAt(int row, int column) { return At(row, column).GetFilledProp(); }
    static Ref<PropLogic> Put(int propId, int row, int column) {
        MergeComponent::NewProp prop;
        prop.propId = propId;
        prop.square = &At(row, column);
        return Board().GenerateProp(prop);
    }
    // "101 at 0,0; 102 at 2,1"
    static std::string Text() {
        std::string text;
        for (const Square* square : Board().GetSquares().All()) {
            if (!square->GetFilledProp()) continue;
            text += Format(text.empty() ? "{0} at {1},{2}" : "; {0} at {1},{2}",
                           square->GetFilledProp()->propId, square->row, square->col);
        }
        return text;
    }
};
