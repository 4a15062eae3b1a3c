// GameManager::Merge: all merge boards of the game, the main one and those of the events. One of
// them is live, and all calls here act on that one.
//
// A board's screen builds the squares, makes its board live (RecentType, SetSquares) and has it
// loaded; when the screen is released, so is the board. Whoever changes a board ends with
// SavePropDistributedMap(false): it is written once, at the end of the frame.
//
// Props are pooled. A pointer returned here is valid only for the current call; keep a Ref.
//
// Sources by chapter: MergeComponent.cpp (life), ...Save.cpp (the board's text), ...Squares.cpp,
// ...Props.cpp (creation and release), queries/ (everything that is asked about props).
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/SlotMap.h"
#include "framework/core/GameManager.h"
#include "merge/board/BoardProps.h"
#include "merge/board/MergeComponentType.h"
#include "merge/board/Square.h"
#include "merge/props/PropMovementState.h"

class BubbleIndicators;
class LocalizedText;
class MergeMainBoardMaskRoot;
class Prop;
class PropSavedData;
class SquareBoarderArea;
struct ActivityBoardKind;
struct DTMergeLevelGoodsCookingData;
struct MergeItemData;
struct MergePropData;
struct PropMergeData;

class MergeComponent : public GameFrameworkComponent {
public:
    void TakeSlot() override { GameManager::Take(GameManager::Merge, this); }
    void WhenCreated() override;
    void EachFrame() override;
    void WhenDestroyed() override;

    // ---- The live board

    MergeComponentType RecentType = MergeComponentType::None;
    const SquareGrid& GetSquares() const { return Live().squares; }
    void SetSquares(SquareGrid squares) { Live().squares = std::move(squares); }
    SquareBoarderArea* GetBoarderArea() const { return Live().boarderArea.Get(); }
    void SetBoarderArea(Ref<SquareBoarderArea> area) { Live().boarderArea = area; }
    // The layer above the dark mask.
    MergeMainBoardMaskRoot* GetMaskRoot() const { return Live().maskRoot.Get(); }
    void SetMaskRoot(Ref<MergeMainBoardMaskRoot> root) { Live().maskRoot = root; }
    // In the board's own order; empty before it is loaded.
    PropList GetAllProps() const;
    // The main board's; its screen sets them.
    Ref<BubbleIndicators> bubbleIndicatorManager;

    // ---- Life of a board

    // Loads the main board into the live squares, or lays out a new player's first board.
    void LoadLevel();
    // The same for an event's board; one that belongs to no event is logged.
    void LoadActivityLevel(MergeComponentType type);
    // Write what is pending, release all props and forget the board.
    void ReleaseMainBoard() { ReleaseBoard(MergeComponentType::MainBoard_1); }
    void ReleaseActivityBoard(MergeComponentType type);
    // Forgets every board, since the player's whole save was replaced.
    void ClearCache();

    // Runs the action once, when every prop of the live board has loaded its pictures.
    void RegisterOnAllPropLoadedFinished(Action<> action);
    // Whether all props have loaded; a board's form polls this until it is shown.
    bool CheckAllPropLogicIsLoadedFinished();
    // Logs which prop a board waits for.
    void Debug_CheckAllPropLogicIsLoadedFinished() const;
    // Whether every prop rests on its square, so that the board may be animated.
    bool CheckAllPropStatic() const;

    // Decides, once per run, which main line of orders this player has.
    void InitRemoteConfig();
    int GetRemoteConfigValue_MainlineTask20250625() const;

    // ---- The board's text
    //
    // An entry for each prop, row by row, joined by "$"; its fields are joined by "#": row, column,
    // prop id, attachment id, on the main board the level from which it is usable, and the prop's
    // saved data.

    // Saves the live board: now, or at the end of the frame.
    void SavePropDistributedMap(bool saveNow = false) { Save(RecentType, saveNow); }
    void SaveActivityBoardInfo(MergeComponentType type, bool saveNow = false) {
        Save(type, saveNow);
    }
    static std::string SavePropLogicOnTargetSquareToString(const SquareGrid& squares,
                                                           bool saveLevelStrict);
    // Returns when the last empty generator is full, the last dish is ready and the last box is
    // open, for notifications.
    void CalculateAndSaveThreeNotificationTime() const;
    // Brings the main board's props up to date with their saved state after the game slept.
    void ReloadPropSavedData();
    // Writes what SavePropDistributedMap left for the end of the frame.
    void WritePendingBoards();

    // ---- Squares
    //
    // A square without a prop is empty, also when it is reserved. Neighbours come clockwise, the
    // one above first.

    Square* GetSquare(int row, int col) const { return GetSquares().At(row, col); }
    // Not a random one: the first empty one, row by row.
    Square* GetRandomEmptySquare(bool removeReserved = true) const;
    int GetEmptySquareNum() const;
    // The up to eight neighbours, filled ones too.
    std::vector<Square*> GetSquaresWithinRadius(const Square& center, bool removeReserved) const;
    Square* GetSurroundingEmptySquare(const Square* start, bool removeReserved = true) const;
    // Above, right, below, left.
    std::vector<Square*> GetSquaresWithinCross(const Square& center) const;
    // Searches outward over filled squares for an empty one; never returns the start.
    Square* GetNearestEmptySquare(Square* start, bool skipReserved = true) const;
    // Chooses the square for a new prop: near equal props, else near its chain, else near its
    // source.
    Square* FindABetterPropGenerateSquare(Square* start, int propId) const;
    // The free square that is nearest to all of them.
    Square* FindNearestToAllSamePropID(const PropList& props) const;
    Square* FindNearestSquareContainingSamePropID(const Square* start, int propId) const;
    // The nearest prop that can be moved, other than the start's own.
    PropLogic* GetNearestProp(Square* start) const;
    static float DistanceBetweenTwoSquare(const Square* a, const Square* b);

    // Whether the squares take touches; off while the board is animated or covered.
    void EnableSquareColliders() { SwitchSquareColliders(true); }
    void DisableSquareColliders() { SwitchSquareColliders(false); }
    void RefreshAllSquareState();

    // ---- Creation and release of props

    struct NewProp {
        int propId = 0;
        Square* square = nullptr;
        Vector2 position;  // where its view comes from, in world units
        PropMovementState movementState = PropMovementState::Static;
        int attachmentId = 0;
        int levelRestrict = 0;                     // the player's level from which it is usable
        const PropSavedData* savedData = nullptr;  // the saved state to restore
        bool saveData = true;                      // fires the change event and saves the board
        Action<Prop&> onSpawnPropComplete;         // once it can be seen
    };
    // Creates a prop on a free square of the live board. The first of its kind also triggers the
    // new-generator popup, a tutorial step or a hint. Returns null for an unknown prop id.
    Ref<PropLogic> GenerateProp(const NewProp& from);
    // In a bubble that lasts a minute. A price above 0 is a discount.
    Ref<PropLogic> GenerateBubbleProp(const NewProp& from, bool isGuideBubble, int isCheaperBubble);
    // In a bubble of an event board, which holds a reward.
    Ref<PropLogic> GenerateSmallBoardBubbleProp(const NewProp& from, const MergeItemData& content);
    // In a block of ice that melts by and by.
    Ref<PropLogic> GenerateFrozenProp(const NewProp& from);
    // The caller saves the board afterwards.
    void ReleaseProp(PropLogic* prop, bool sendPropEvent);

    // ---- Props on the board, in storage and in instruments
    //
    // "Available" props can be used at once: not webbed, boxed, in a bubble or frozen.

    static bool CountsAsAvailableBoardProp(const PropLogic* prop);
    static bool CanSubmitPropForMergeTask(const PropLogic* prop);
    bool CanSubmitStoragePropForMergeTask(int propId, int storageIndex) const;
    // How many of each prop the player has. Materials in instruments count, those of one that cooks
    // only when they are not ignored.
    void GetAllPropNumOnChessboardAndStorageAndInstrumentMaterial(
        SlotMap<int, int>& resultDic, bool ignoreInstrumentIfCooking) const;
    // The same, read from the saved text, for when the board's form is closed.
    void ExternalGetAllPropNumOnChessboardAndStorageAndInstrumentMaterial(
        SlotMap<int, int>& resultDic) const;
    // How many can be handed in for an order.
    void GetAllPropNumForMergeTask(SlotMap<int, int>& resultDic) const;
    int GetPropNumForMergeTask(int propId) const;
    bool CanSubmitMergeTaskTargets(const std::vector<MergeItemData>& targets) const;
    int GetPropNumOnChessboardAndStorage(int propId, bool isAvailable) const;
    int GetPropNumOnChessboardAndStorageOrInInstrument(int propId, int& notInStorageNum) const;

    PropLogic* GetPropOnChessboard(int propId, bool isAvailable) const;
    PropList GetPropListOnChessboard(int propId, bool isAvailable) const;
    PropList GetPropListOnChessboardForMergeTask(int propId) const;
    PropList GetAllPropOnChessboard(bool isAvailable) const;
    PropLogic* FindFirstPropByPropID(int propId) const;
    // An instrument whose dish is ready.
    PropLogic* FindFirstPropByPropID_CookFinished(int propId) const;
    // Iterates until `onMatch` returns false.
    template <class OnMatch>
    void ForEachPropByPropIDOnBoard(MergeComponentType type, int propId, OnMatch onMatch) const {
        for (auto& prop : GetPropsOfBoard(type, propId))
            if (prop && !onMatch(*prop)) return;
    }
    PropList GetPropsOfBoard(MergeComponentType type, int propId) const;

    struct PropGroups {
        SlotMap<int, PropList> byPropId;
        int maxSamePropCount = 0;  // of the largest group
    };
    // The props that lie free on the board, by their id.
    PropGroups GetPropDicOnChessboard(bool ignoreOccupiedMaker, bool igonreNotFullBox,
                                      bool excludeGeneratorStorageMaterials) const;
    // Returns two props near the start that can merge; empty when there are none.
    PropList GetCanMergePropsOnChessboard(const Square* startSquare) const;

    // ---- Merge routes and generators

    const PropMergeData* GetMergeRouteData(int propId) const;
    int GetMergeRouteId(int propId) const;                 // 0 without one
    std::vector<int> GetMergeRouteList(int propId) const;  // empty without one
    int GetPropRank(int propId) const;                     // from 1 on; 1 without a route
    bool PropMergeRouteOnlyHaveOneLevel(int propId) const;
    int GetNextRankPropID(int propId) const;  // -2 for the last, -1 without a route
    // A prop's name with its level.
    void SetPropNameToTextLocalize(LocalizedText& text, const MergePropData& propData) const;
    // The lowest generators that give the first prop of this one's route.
    std::vector<int> GetLowestPropGenerator(int propId) const;
    PropLogic* GetHighestCanGenerateTargetSeriesGenerator(int series,
                                                          bool evenAcceptNoCapacityGenerator) const;
    PropLogic* GetHighestCanGenerateTargetSeries_ConversionProp(int series) const;
    PropLogic* GetHighestLevelGenerator() const;
    int GetConversionPropIDFromSeries(int series) const;  // -1 without one
    void RecordHighestGeneratorLevel() const;

    // ---- Tools that are dragged or act on the whole board

    // Light up and bring forward the props on which the dragged tool works.
    void OnAddTimesPropDragStart(PropLogic& dragged);
    void OnAddTimesPropDragEnd();
    void OnScissorsPropDragStart(PropLogic& dragged);
    void OnScissorsPropDragEnd();
    void OnWildCardPropDragStart(PropLogic& dragged);
    void OnWildCardPropDragEnd();
    void OnRestorationPotionPropDragStart(PropLogic& dragged);
    void OnRestorationPotionPropDragEnd();
    void OnDuplicateCameraPropDragStart(PropLogic& dragged);
    void OnDuplicateCameraPropDragEnd();
    void OnSingleAcceleratorDragStart(PropLogic& dragged);
    void OnSingleAcceleratorDragEnd();

    // The hourglass: a wave that speeds up generators, from a square outward.
    void FullBoardAccelerate(const Square& orientSquare, int increaseNum);
    // When the wave reaches a prop that is so many squares away.
    static float CalculateFullAccelerateDelayTime(float distance) { return distance / 10 * 1.158f; }
    // The magic wand: whether it finds a generator, and its gift of extra uses.
    bool MagicWandPreCheck() const;
    void MagicWandAddTimes(int randomTimes);
    // Draws all props into one point and hands them back at another.
    void VortexAllProps(Transform& target, Transform& former, Action<> callback);
    // Breaks the boxes that wait for this level.
    void AnimateAllBoxBrokenEffect(int level);
    // Hides the marks of all generators, for screenshots. Each comes back when its generator changes.
    void DebugDestroyAllGeneratorMark();
    void FreezeAllBubbleCountDown();
    void ResumeAllBubbleCountDown();
    bool IfCanGenerateANewBubbleOf(int propID, int maxBubbleCount, int adsBoxPropID) const;
    // True when the generator pack is offered now.
    bool CheckIfNeedToTriggerTurboPack(const PropLogic& clicked);

    // ---- The shop of the day: prop ids, 0 for an empty place

    std::array<int, 5> GetRandomDailyPropArea1IDs() const;
    std::array<int, 6> GetRandomDailyPropArea2IDs() const;
    std::array<int, 6> GetRandomDailyPropArea2IDsByMergeTask() const;

    // ---- Sorting, and what event boards ask

    void SortProp(bool useTypeSeriesLevel);
    // True when the storage was sorted.
    bool SortStorageProp();
    // Chooses what to move to the storage when the board is full.
    PropLogic* GetWeakHintPutIntoStoragePropLogicIfFull(
        const SlotMap<int, int>& taskNeededSeriesIDToHighestLevelDic) const;
    PropLogic* GetFirstNotYetGetRewardMaxLevelProp(bool ignoreAttachment) const;
    PropLogic* GetFirstActivityBoardBubble(bool ignoreAttachment) const;
    PropLogic* GetFirstLevelMaxCollectableProp(bool ignoreAttachment) const;
    PropLogic* GetFirstOpenedChestOrType121(bool ignoreAttachment) const;
    PropLogic* GetFirstCloverProp(bool ignoreAttachment) const;
    PropLogic* FindGatePropOnBoard() const;

    // ---- Cooking instruments

    PropLogic* GetPropLogicAlreadyCookingTarget(int propId) const;
    PropLogic* GetPropLogicAlreadyCookedTarget(int propId) const;
    PropLogic* GetPropLogicReadyToCookTarget(int propId) const;
    PropLogic* GetFirstPropLogicInSeriesIDContainingTargetProp(int instrumentSeries,
                                                               int propID) const;
    bool StorageAlreadyCookedOrCookingTarget(const DTMergeLevelGoodsCookingData& recipe,
                                             bool toFindCookedTarget) const;
    // How many instruments cook this or have done so; the finished ones are appended.
    int GetCookingOrCookingFinishedPropOnChessboard(int propId, PropList& finished) const;
    int GetCookingOrCookingFinishedTargetPropNum(int propId) const;

    struct InstrumentCounts {
        SlotMap<int, int> cookingOrFinished, readyToCook, finishedOnly;  // by dish
        std::vector<std::pair<int, int>> materials;  // series of an idle instrument, prop id
    };
    InstrumentCounts GetAllCookingOrCookingFinishedPropNumAndReadyToCookPropNumOnChessboard() const;
    PropLogic* GetHighestCanUseToCookTargetReceipeInstrument(int materialID, int instrumentSeries,
                                                             int receipeID) const;
    struct InstrumentChoice {
        int inStorageHighestLevel = 0;
        PropList available;
        Ref<PropLogic> notAvailableHighestLevel;
    };
    InstrumentChoice GetCookingInstrumentsOfTargetType(const DTMergeLevelGoodsCookingData& recipe,
                                                       int materialPropID) const;
    // Keeps what was cooked faster in the fever when the fever ends.
    void ManipulateStartCookingTime_WhenExitFeverMode(std::int64_t feverStart,
                                                      std::int64_t feverEnd,
                                                      const std::vector<int>& instrumentIDs);

private:
    struct Board {
        SquareGrid squares;
        Ref<SquareBoarderArea> boarderArea;
        Ref<MergeMainBoardMaskRoot> maskRoot;
        std::optional<BoardProps> props;  // empty until the board is loaded
        bool needsSaving = false;
    };
    Board& Of(MergeComponentType type) { return boards.at(static_cast<std::size_t>(type)); }
    const Board& Of(MergeComponentType type) const {
        return boards.at(static_cast<std::size_t>(type));
    }
    Board& Live() { return Of(RecentType); }
    const Board& Live() const { return Of(RecentType); }

    void Save(MergeComponentType type, bool saveNow);
    void WriteBoard(MergeComponentType type);
    void LoadMainBoard();
    void SeedMainBoard();
    void SeedActivityBoard(const ActivityBoardKind& kind);
    void LoadProps(const std::string& saved);
    void ReleaseBoard(MergeComponentType type);
    void ReleaseProps(Board& board);
    void ApplyCachedFever();
    void OnFocus(bool hasFocus);

    void SwitchSquareColliders(bool on);
    // Darkens the board around a dragged tool and its targets, and ends that.
    void LightUp(PropList targets, PropLogic& dragged);
    void LowerTargets(void (PropLogic::*forget)());

    PropLogic* Create(const NewProp& from) const;
    void Place(PropLogic& prop, const NewProp& from);
    void Announce(PropLogic& prop);
    void CheckFirstAppearance(PropLogic& prop, const NewProp& from);
    void PresentNewProp(PropLogic& prop, const NewProp& from);

    // One for each type; that of the type None stands for no board.
    std::array<Board, static_cast<std::size_t>(MergeComponentType::BoardTypeUpperBound)> boards;
    struct GeneratorIndex;
    mutable std::shared_ptr<const GeneratorIndex> generatorIndex;
    ActionList onAllPropLoadedFinished;
    bool hasInitRemoteConfig = false;
};
