// Shared screens in the running game, touched as a player does.
#include "engine/draw/Text.h"
#include "engine/frame/Device.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "player/PlayerDataComponent.h"
#include "tests/harness/Screens.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupMenuForm.h"

namespace {
// The names of the button fields are also the names by which the test taps them, so they have to
// stay the same in both places.
struct OrchardPopup : PopupMenuForm {
    Ref<Text> priceText;
    Ref<DelayButton> claimButton, laterButton, closeButton;
    FIELDS_AFTER(OrchardPopup, PopupMenuForm, priceText, claimButton, laterButton, closeButton)
};

TEST(GeneratedScreen, EachOfItsButtonsCanBeTapped) {
    GameRun::Settings with;
    with.assets = Device::AssetFolder();  // its looks come from the styles
    GameRun game(with);
    Scene::Register<OrchardPopup>();
    auto& popup = Screens::Open<OrchardPopup>(game);
    std::string tapped;
    // Each action keeps its own copy of the Ref, because the loop variable refers into a list that
    // is gone when the taps come.
    for (const auto& button : {popup.claimButton, popup.laterButton, popup.closeButton})
        button->OnInit(Always([&tapped, button] { tapped += button->GetName() + " "; }));
    for (const char* name : {"claimButton", "laterButton", "closeButton"}) {
        game.TapOn(name);
        // Lets the action run and the shared lock come free, or the next tap would be dropped.
        game.Pass(0.3);
    }
    EXPECT_EQ(tapped, "claimButton laterButton closeButton ");
}

struct BarnPopup : Popup {
    Ref<DelayButton> claimButton;
    FIELDS_AFTER(BarnPopup, Popup, claimButton)
    int claims = 0;

    // Binds the claim when the popup opens, so the test itself binds nothing.
    void OnOpen(const Value&) override {
        Bind(claimButton, On(this, [this] { ++claims; }));
    }
};

TEST(PopupButton, DoesNotActWhenThePopupBeginsToCloseAfterTheTap) {
    GameRun::Settings with;
    with.assets = Device::AssetFolder();
    GameRun game(with);
    Scene::Register<BarnPopup>();
    auto& popup = Screens::Open<BarnPopup>(game);
    game.TapOn("claimButton");
    game.Pass(0.3);
    // Shows that the button works, so that an unchanged count further down can only mean the tap
    // was dropped.
    ASSERT_EQ(popup.claims, 1);

    game.TapOn("claimButton");
    // The popup begins to close while the click still waits out its delay, and the claim must not
    // be counted.
    popup.HideThisForm();
    game.Pass(0.3);
    EXPECT_EQ(popup.claims, 1);
}

// Whether the game has that offer or not: a tap without energy is always answered.
TEST(LackOfEnergy, BringsUpAPopupAlsoWhenTheOfferIsDue) {
    GameRun game;
    // Five purchases bring about the state in which the offer is due.
    for (int i = 0; i < 5; ++i) GameManager::PlayerData->AddTodayBuyEnergyTimes();
    GameManager::UI->ShowNoEnergyMenu(false, false);
    game.Pass(1);
    EXPECT_TRUE(GameManager::PlayerData->GetTodayHaveTriggerMoreEnergyPack());
    // Asks for some form in the group, not for a certain one, so the test holds whichever popup
    // answers.
    EXPECT_TRUE(GameManager::UI->IsHasFormInGroup("PopupUI"));
    EXPECT_FALSE(Screens::IsMasked());
}
}  // namespace
