// An empty main board, with a player who watches the bar under it.
#pragma once

#include "ads/AdsComponent.h"
#include "engine/draw/Text.h"
#include "framework/core/Singleton.h"
#include "guide/hints/WeakHintMenu.h"
#include "merge/ui/bottombar/MergeBottomBar.h"
#include "player/MergeGuideType.h"
#include "player/fronts/TutorialFront.h"
#include "services/language/LocalizedText.h"
#include "tests/harness/ScriptedServices.h"
#include "tests/merge/PlayTest.h"
#include "ui/buttons/DelayButton.h"

// Has been through the whole tutorial, but for the steps that a test restarts.
struct SeasonedPlayer : TutorialFront, Singleton<SeasonedPlayer> {
    std::set<int> open;
    bool GetTargetGuideIsFinished(int step) const override { return !open.contains(step); }
    void SetTargetGuideFinished(int step) override { open.erase(step); }
    void RestartTargetGuide(int step) override { open.insert(step); }
};

struct BarTest : PlayTest {
    static constexpr int Wheat = 101580, Flatbread = 101581, Pretzel = 101583, BreadBasket = 101554,
                         Chest = 100750, Oven = 101654, Herbs = 100061, Stopwatch = 102255;
    static constexpr int SlowGenerator = 100009;  // refills in 1500 s, of which an ad skips 900

    explicit BarTest(GameRun::Settings settings = OnTheMap()) : PlayTest(std::move(settings)) {
        TutorialFront::Install<SeasonedPlayer>();
        ClearBoard();
    }

    static MergeBottomBar& Bar() { return *Form().gameBottomBar; }
    template <class Popup>
    static Popup& Shown() {
        if (!GameManager::UI->IsShown<Popup>()) throw std::runtime_error("the popup is not shown");
        return *GameManager::UI->GetUIForm<Popup>();
    }
    static bool Sees(const Ref<DelayButton>& button) { return button->GetObject().IsActive(); }

    Ref<PropLogic> Select(int propId, int row = 4, int column = 3) {
        const Ref<PropLogic> prop = Put(propId, row, column);
        TapSquare(row, column);
        return prop;
    }
    Ref<PropLogic> SelectEmptyGenerator(int propId = BreadBasket) {
        Player().SetPropHasGenerated(propId);
        const Ref<PropLogic> generator = Put(propId, 4, 3);
        generator->Debug_SetManualAndAutoCapacity(0);
        TapSquare(4, 3);
        return generator;
    }
    // Returns the term of the hint that comes of it, if any.
    std::string Press(const Ref<DelayButton>& button) {
        if (!Sees(button)) throw std::runtime_error(button->GetName() + " cannot be seen");
        game.TapOn(button->GetObject());
        game.Pass(0.3);
        const auto* menu = GameManager::UI->GetUIForm<WeakHintMenu>();
        const std::string hint = menu ? menu->weakHintText->GetTerm() : "";
        game.Pass(1.2);
        return hint;
    }
    // The finger comes down again in the same place, whatever stands there by then.
    void DoubleTap(const Ref<DelayButton>& button) {
        const Vector2 place = GameRun::PointOf(button->GetObject());
        game.Tap(place);
        game.Pass(0.15);
        game.Tap(place);
        game.Pass(1.2);
    }
    static void SetDiamonds(int count) {
        Player().UseDiamond(Player().GetDiamondNum());
        Player().AddDiamond(count);
    }
    void WaitForAnAd() {
        ASSERT_TRUE(game.Until([] { return GameManager::Ads->CheckRewardedAdIsLoaded(); }, 60));
    }
    void FinishAd() {
        ASSERT_TRUE(game.GetServices().ads->IsShowing());
        game.GetServices().ads->Finish();
        Settle();
    }
};
