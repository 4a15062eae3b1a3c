// A board whose hints are noted, and which a finger can touch.
#pragma once

#include "engine/draw/Graphic.h"
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "guide/hints/WeakHintMenu.h"
#include "merge/board/ChessBoard.h"
#include "merge/props/Prop.h"
#include "merge/props/PropsManager.h"
#include "services/language/LocalizedText.h"
#include "tests/merge/BoardTest.h"
#include "ui/UIExtension.h"

// Notes the term of each hint, and takes the hint away.
struct HintReader : Component {
    static inline std::string shown;
    void LateInFrame() override {
        auto* hint = GameManager::UI->GetUIForm<WeakHintMenu>();
        if (!hint || !hint->IsAvailable()) return;
        shown += hint->weakHintText->GetTerm();
        GameManager::UI->HideUIForm(hint);
    }
};

struct PropTest : BoardTest {
    static constexpr float SquareSize = 144;  // layout units

    PropTest() { Begin(); }
    // Anew, with what was saved and with the tables as they are now.
    void Begin() {
        engine = nullptr;
        Start();
        auto& input = SceneObject::Create("board input").Add<PropsManager>();
        input.isMainBoardPropsManager = true;
        input.mergeType = MergeComponentType::MainBoard_1;
        Open();
        SceneObject::Create("hints").Add<HintReader>();
        HintReader::shown.clear();
        for (Square* square : Board().GetSquares().All()) {
            Transform& place = square->GetTransform();
            place.SetSize({SquareSize, SquareSize});
            place.SetLocalPosition(
                Vector2(static_cast<float>(square->col), -static_cast<float>(square->row)) *
                SquareSize);
            square->TheBoxCollider2D();
        }
        input.OnInit();
        Frame();
        Frame();
    }
    static PropsManager& Touches() { return *PropsManager::Instance; }
    // The same squares, as those of an event's board.
    static void GoTo(MergeComponentType board) {
        Touches().isMainBoardPropsManager = false;
        Touches().mergeType = board;
        const SquareGrid squares = Board().GetSquares();
        Board().RecentType = board;
        Board().SetSquares(squares);
    }
    // Its view was asked for and has answered.
    Ref<PropLogic> PutReady(int propId, int row, int column) {
        const Ref<PropLogic> prop = Put(propId, row, column);
        Frame();
        Frame();
        return prop;
    }
    // Flights land and merges end.
    void Settle() {
        for (int i = 0; i < 90; ++i) Frame();
    }
    std::string TakeHint() {
        Frame();
        Frame();
        return std::exchange(HintReader::shown, "");
    }

    // The middle of a square, and a point so many squares beside it, in pixels.
    static Vector2 PointOf(int row, int column, Vector2 aside = {}) {
        const Vector2 local = aside * SquareSize;
        return Screen::FromWorld(At(row, column).GetTransform().ToWorld(local));
    }
    void Press(Vector2 point) {
        Input::FeedPress(0, point);
        Frame();
    }
    void Move(Vector2 point) {
        Input::FeedMove(0, point);
        Frame();
    }
    void LetGo(Vector2 point) {
        Input::FeedRelease(0, point);
        Frame();
    }
    void Drag(Vector2 from, Vector2 to) {
        Press(from);
        Move((from + to) * 0.5f);
        Move(to);
        LetGo(to);
        Settle();
    }
    void Tap(Vector2 point) {
        // As in the layouts of their views, which tests do without.
        for (auto& prop : Board().GetAllProps())
            if (const auto* view = prop->GetProp())
                for (Graphic* part : view->GetObject().FindAllBeneath<Graphic>(true))
                    part->takesTouches = false;
        Press(point);
        LetGo(point);
    }
};
