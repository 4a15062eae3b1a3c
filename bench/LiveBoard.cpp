// The real game on a full board in the middle of play: what a frame costs without its drawing, and
// what writing the board into the player's save costs.
#include "bench/Bench.h"
#include "engine/base/EngineLog.h"
#include "engine/frame/Device.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/Square.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "player/fronts/TutorialFront.h"
#include "tables/props/DTMergePropData.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/MainBoard.h"

namespace {
// Two generators, an oven, a chest with its lock, a pile with its crown, and four plain props.
constexpr int Props[] = {101554, 100004, 101654, 100750, 100504, 101580, 101581, 101583, 100022};

GameRun::Settings OnTheMap() {
    GameRun::Settings settings;
    settings.begin = GameRun::Begin::Map;
    settings.assets = Device::AssetFolder();
    return settings;
}

// Every other generator is dry, so that its timer runs.
void FillBoard(GameRun& game) {
    EngineLog::PrintFrom(LogLevel::Error);
    MainBoard::Open(game);
    MainBoard::Clear(game);
    constexpr int Columns = MergeMainBoard::Columns;
    for (int i = 0; i < MergeMainBoard::Rows * Columns; ++i) {
        const auto prop =
            MainBoard::Put(game, Props[i % std::size(Props)], i / Columns, i % Columns);
        if (prop->propData->propType == PropType::Generator_2 && i % 2)
            prop->Debug_SetManualAndAutoCapacity(0);
    }
    game.Pass(3);
    if (GameManager::Merge->GetAllProps().size() != MergeMainBoard::Rows * Columns)
        throw std::runtime_error("the board is not full");
}
}  // namespace

// The hole of each step shrinks in for half a second, so a new step begins that often.
double RunBoardUnderGuide() {
    GameRun::Settings settings = OnTheMap();
    settings.features.names = {"Guide"};
    GameRun game(settings);
    FillBoard(game);
    constexpr MergeGuideType Step = MergeGuideType::MergeGuide_5_8;
    constexpr int Steps = 5, FramesOfAStep = 24;
    TutorialFront& tutorial = TutorialFront::Get();
    tutorial.RestartTargetGuide(static_cast<int>(Step));
    return Milliseconds([&] {
               for (int step = 0; step < Steps; ++step) {
                   if (!tutorial.CheckAndShow(Step,
                                              {.at = &MainBoard::At(step, step).GetTransform()}))
                       throw std::runtime_error("the step does not begin");
                   for (int i = 0; i < FramesOfAStep; ++i) game.Frame();
                   tutorial.Leave(Step);
               }
           }) /
           (Steps * FramesOfAStep);
}

double RunBoard() {
    GameRun game(OnTheMap());
    FillBoard(game);
    constexpr int Frames = 120;
    return Milliseconds([&game] {
               for (int i = 0; i < Frames; ++i) game.Frame();
           }) /
           Frames;
}

double WriteBoard() {
    GameRun game(OnTheMap());
    FillBoard(game);
    return Milliseconds([] { GameManager::Merge->SavePropDistributedMap(true); }, 100);
}
