/*
 * Checks that the chain after a decoration step goes on when a screen in it cannot be opened.
 * FinishedArea replaces the decoration records with answers that the test sets, and counts how
 * often the completion show is begun. The player's calls are then followed over several frames,
 * down to the released flag and mask.
 */
#include "engine/scene/SceneObject.h"
#include "player/fronts/DecorationRecords.h"
#include "player/level/PlayerLevelModel.h"
#include "tests/player/PlayerTest.h"
#include "ui/GameUIComponent.h"

namespace {
class FinishedArea : public DecorationRecords {
public:
    static FinishedArea& Instance() {
        static FinishedArea area;
        return area;
    }
    bool CheckTargetAreaIsComplete(int) const override { return isComplete; }
    bool GetInAreaCompleteAnim() const override { return isShowing; }
    void SetInAreaCompleteAnim(bool on) override {
        isShowing = on;
        // Adds 1 for on and 0 for off, so switching the show off leaves the count alone.
        shows += on;
    }
    bool isComplete = false, isShowing = false;
    int shows = 0;
};

// The screens belong to other features: here none of them exists.
TEST_F(PlayerTest, AMissingLevelScreenDoesNotEndWhatFollowsADecorationStep) {
    DecorationRecords::Install<FinishedArea>();
    FinishedArea& area = FinishedArea::Instance();
    area.isComplete = true;
    SceneObject::Create("UI").Add<GameUIComponent>();
    GameManager::Take(GameManager::UI, GameManager::GetGameComponent<GameUIComponent>());
    Frame();

    PlayerLevelModel::Instance().Data.Level = 2;
    Player().CheckAndPopupRoyalPassMainMenu();
    // Nothing is shown within the call itself; the chain moves on in the frames after it.
    EXPECT_EQ(area.shows, 0);
    for (int i = 0; i < 5; ++i) Frame();
    EXPECT_EQ(area.shows, 1);
    EXPECT_FALSE(area.isShowing) << "it can be tried again";
    EXPECT_FALSE(GameManager::UI->GlobalMaskPanelIsShown());

    // With a show already under way, the check must not begin another.
    area.isShowing = true;
    Player().CheckNeedDecorationAreaFinishedAnim();
    EXPECT_EQ(area.shows, 1);
    // The instance is static and outlives the test, so its state is put back.
    area = {};
}
}  // namespace
