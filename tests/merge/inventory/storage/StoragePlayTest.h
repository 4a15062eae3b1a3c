// The storage of the real game, played with a finger. The board begins empty.
#pragma once

#include "engine/draw/Text.h"
#include "framework/events/EventComponent.h"
#include "guide/hints/WeakHintMenu.h"
#include "merge/board/model/MergeModel.h"
#include "merge/inventory/storage/MergeStorageBottomBar.h"
#include "merge/inventory/storage/MergeStorageMenu.h"
#include "merge/inventory/storage/board/MergeStorageChessBoard.h"
#include "merge/inventory/storage/board/MergeStoragePropsManager.h"
#include "services/language/LocalizedText.h"
#include "tests/harness/Screens.h"
#include "tests/merge/PlayTest.h"
#include "ui/buttons/DelayButton.h"

struct StoragePlayTest : PlayTest {
    static constexpr int Bread = 101583, Flower = 100062, Cake = 101635, Oven = 101654;
    // Coins paid for one Bread.
    static constexpr int BreadPrice = 4;
    using Ids = std::vector<int>;

    explicit StoragePlayTest(GameRun::Settings settings = OnTheMap())
        : PlayTest(std::move(settings)) {
        // The level stands before anything is put on the board. Tests that need features of a
        // higher level raise it themselves.
        SetLevel(2);
        Put(Bread, 0, 0);  // who never had a prop is given the first board again
        ClearBoard();
    }

    static MergeModel& Model() { return MergeModel::Instance(); }
    static MergeStorageMenu& Menu() { return *GameManager::UI->GetUIForm<MergeStorageMenu>(); }
    static MergeStorageBottomBar& Bar() { return *Menu().bottomBar; }
    static MergeStorageSquare& Slot(std::size_t square) {
        return *Menu().chessBoard->GetSquares().at(square);
    }

    // ---- The stage

    static void Store(const Ids& ids) {
        for (const int id : ids) Player().AddPropToStorage(PropSavedData(Format("ID|{0}", id)));
    }
    // Adds slots one by one until the capacity is reached. Marking them as already shown keeps the
    // next visit from starting with slots that have yet to break open.
    static void SetCapacity(int capacity) {
        while (Model().GetStorageCapacity() < capacity) Player().ExpandStorageCapacityByItem();
        Model().MarkLevelAndItemUnlockSlotAnimated();
    }
    static void SetWave(int wave) { Model().SetOrderSingleWaveRewardIndexAndProgress(wave, 0); }

    // ---- The finger

    void Tap(const Component& widget) {
        // A failed assertion leaves only this helper, and the test goes on with the failure noted.
        ASSERT_TRUE(widget.IsActive()) << widget.GetName();
        game.TapOn(widget.GetObject());
        game.Pass(0.8);
    }
    void Drag(const Component& from, const Component& to) {
        game.Drag(from.GetObject(), to.GetObject());
        game.Pass(0.8);
    }
    void OpenStorage() { Tap(*Form().storageButton); }
    // Leaves by the board button and waits until things are at rest, so popups held back by the
    // storage have had time to come.
    void CloseStorage() {
        Tap(*Menu().mainBoardButton);
        Settle();
    }
    void TurnTo(int page) {
        // If no tab leads to the page, nothing is tapped and the page stays as it is.
        for (auto& tab : Menu().indexButtonList)
            if (tab->targetIndex == page) Tap(*tab);
    }

    // ---- What is to be seen

    // Both without the empty slots at the end.
    static Ids Trimmed(Ids ids) {
        while (!ids.empty() && ids.back() == 0) ids.pop_back();
        // Only zeros at the end go; a gap between props stays as 0, so positions can be compared.
        return ids;
    }
    static Ids Stored() { return Trimmed(Model().GetStorageIDList()); }
    // Reads the squares of the open page, whereas Stored() reads the model over the whole storage.
    static Ids Shown() {
        Ids ids;
        for (auto& square : Menu().chessBoard->GetSquares())
            ids.push_back(square->FilledProp ? square->FilledProp->GetPropId() : 0);
        return Trimmed(ids);
    }
    static std::string Hint() {
        const auto* hint = GameManager::UI->GetUIForm<WeakHintMenu>();
        // An empty text means that no hint form exists.
        return hint ? hint->weakHintText->GetTerm() : "";
    }
};
