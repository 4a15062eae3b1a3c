// The order bar of the real game, with more cards than the screen has room for.
#pragma once

#include "engine/ui/LayoutGroups.h"
#include "tests/merge/orders/OrderPlayTest.h"

struct OrderBarTest : OrderPlayTest, Living {
    using OrderPlayTest::OrderPlayTest;

    void FillBar() {
        ComeTo(10901);
        ASSERT_GE(Cards().size(), 4u);
    }
    // 0 at the left end, less further on.
    static float RowX() { return Bar().content->GetTransform().GetAnchoredPosition().x; }
    static bool IsInSight(const Component& unit) {
        const Transform& place = unit.GetTransform();
        const Rect own = place.GetRect(), bar = Bar().GetTransform().GetRect();
        return place.ToSpaceOf(Bar().GetTransform(), {own.x, 0}).x >= bar.x - 1 &&
               place.ToSpaceOf(Bar().GetTransform(), {own.Right(), 0}).x <= bar.Right() + 1;
    }
    // To the left by so many units, slowly enough not to glide on.
    void DragRow(float by) {
        const Vector2 from = GameRun::PointOf(Bar().GetObject()) + Vector2(by / 2, 80);
        game.Press(from);
        for (int step = 1; step <= 10; ++step)
            game.Move(from - Vector2(by * static_cast<float>(step) / 10, 0));
        game.Pass(1);
        game.Release();
        game.Pass(0.5);
    }
    void DragToTheEnd() {
        for (int i = 0; i < 5; ++i) DragRow(800);
    }
    void LeaveBoard() {
        GameManager::UI->HideUIForm(&Form());
        Settle();
    }

    // Notes how a scroll has ended.
    std::string answers;
    Action<bool> Note(const std::string& name) {
        return On(this, [=, this](bool interrupted) {
            answers += name + (interrupted ? " stopped; " : " arrived; ");
        });
    }
};
