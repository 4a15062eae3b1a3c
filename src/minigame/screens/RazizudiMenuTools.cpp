// RazizudiMenu: the two tools, and the ads that refill them.
#include "engine/frame/Clock.h"
#include "framework/events/GameEvents.h"
#include "minigame/RazizudiModel.h"
#include "minigame/board/RazizudiBoardView.h"
#include "minigame/board/RazizudiHintOverlay.h"
#include "minigame/board/RazizudiStatusViews.h"
#include "minigame/hints/RazizudiHintEngine.h"
#include "minigame/hints/RazizudiHintLocalization.h"
#include "minigame/screens/RazizudiMenu.h"
#include "rewards/RewardedAdOffer.h"

using Tool = RazizudiTool;

namespace {
// Each name goes out with the ad offer and is compared with the user data of the reward event.
// That is how OnRewardAdEarned knows which tool to refill, so both uses must keep the same text.
constexpr const char* RewardAdRevealCat = "Razizudi_RevealCat";
constexpr const char* RewardAdHint = "Razizudi_Hint";
constexpr float HintCooldownSeconds = 0.5f;

RazizudiModel& Model() {
    return RazizudiModel::Instance();
}
}  // namespace

// Hands both buttons the present counts and conditions. Code that changes a charge, the overlay or
// the cooldown has to call it again.
void RazizudiMenu::RefreshToolButtons() {
    revealCatTool->Show(Model().GetToolCount(Tool::RevealCat), TakesMoves(), game.CanRevealCat());
    hintTool->Show(Model().GetToolCount(Tool::Hint), TakesMoves(), CanUseHint());
}

bool RazizudiMenu::CanUseHint() const {
    return !game.IsOver() && !isHintCoolingDown;
}

void RazizudiMenu::OnRevealCatClicked() {
    if (!TakesMoves()) return;
    // A double tap uses one charge, and after the last one it opens no ad.
    if (Clock::UnscaledTime() - lastReveal < RazizudiTouchRules::DoubleTapIntervalSeconds) return;
    // Comes before CanRevealCat, so a tool without charges leads to the ad offer whatever the
    // state of the board.
    if (Model().GetToolCount(Tool::RevealCat) < 1) {
        RewardedAdOffer::Begin(RewardAdRevealCat, *revealCatTool);
        return;
    }
    // Keeps a charge from being spent on nothing. The result of TryRevealCat below is also
    // dereferenced on the strength of this test.
    if (!game.CanRevealCat()) return;
    Model().TryConsumeTool(Tool::RevealCat);  // first, since the last cat ends the level
    // Set only when a cat is revealed, so a tap that led to an ad does not hold up the next one.
    // The field starts one interval below zero, so even a tap at time 0 passes.
    lastReveal = Clock::UnscaledTime();
    const int cell = *game.TryRevealCat();
    RazizudiAnalytics::RecordClickHint(game);
    RazizudiHaptics::PlayToolOrFail();
    CelebrateCat(cell);
    RefreshToolButtons();
    touch.Reset();
}

void RazizudiMenu::OnHintClicked() {
    if (!TakesMoves()) return;
    if (Model().GetToolCount(Tool::Hint) < 1) {
        RewardedAdOffer::Begin(RewardAdHint, *hintTool);
        return;
    }
    if (!CanUseHint()) return;
    // Kept in a member because it is applied later, when the overlay calls OnHintApplyRequested.
    activeHint = RazizudiHintEngine::FindBestHint(game.GetLevel(), game.GetCells());
    // A search that finds nothing costs no charge. From here on the charge is spent on showing the
    // hint, not on applying it.
    if (!activeHint.Found()) return;
    Model().TryConsumeTool(Tool::Hint);
    RazizudiAnalytics::RecordFillHint(game);
    RazizudiHaptics::PlayToolOrFail();
    sounds.PlayUseHint();
    // Fills in the text of activeHint, so it must come before the overlay is given the hint.
    RazizudiHintLocalization::PopulateDescription(activeHint, game.GetLevel());
    hintOverlay->Show(activeHint, *board, game, On(this, &RazizudiMenu::OnHintApplyRequested));
    RefreshToolButtons();
    touch.Reset();
}

void RazizudiMenu::OnHintApplyRequested() {
    ApplyActiveHint();
    hintOverlay->Hide();
    // Set before the refresh, so that the hint button is shown as unusable for the half second
    // until the timer clears the flag and refreshes again.
    isHintCoolingDown = true;
    RefreshToolButtons();
    hintCooldown.Start(HintCooldownSeconds, On(this, [this] {
                           isHintCoolingDown = false;
                           RefreshToolButtons();
                       }));
}

void RazizudiMenu::ApplyActiveHint() {
    const int cell = activeHint.CellIndex;
    // A hint does one of three things: it clears a wrong mark, places a cat, or marks a group of
    // cells. The order of the tests decides, so a wrong mark comes before the other two.
    if (activeHint.WrongMark) {
        if (!game.TryClearCellForHint(cell)) return;
        RazizudiHaptics::PlayMarkToggle();
        sounds.PlayUnmarkX();
    } else if (activeHint.PlacesCat()) {
        // Goes straight to the game and not through the menu's TryPlaceCat, so no encouragement is
        // played and the guide is not asked. The state is read afterwards to learn whether the cat
        // stands.
        game.TryPlaceCat(cell);
        if (game.GetCellState(cell) == RazizudiCellState::Cat) CelebrateCat(cell);
    } else {
        // Collected from the cells as they are now, not as they were when the hint was found.
        const std::vector<int> marks =
            RazizudiHintEngine::CollectMarkIndices(game.GetLevel(), game.GetCells(), activeHint);
        game.TryMarkIndices(marks);
        // One sound for each collected index: three marks call PlayMarkX three times in a row.
        for (std::size_t mark = 0; mark < marks.size(); ++mark) sounds.PlayMarkX();
    }
}

// The charge comes however the ad has ended.
void RazizudiMenu::OnRewardAdEarned(const RewardAdEarnedRewardEventArgs& event) {
    // Other ads raise this event too. User data that is no string becomes an empty one, which
    // matches neither name and is ignored.
    const std::string rewardType = event.UserData.Or(std::string());
    if (rewardType != RewardAdRevealCat && rewardType != RewardAdHint) return;
    Model().AddTool(rewardType == RewardAdHint ? Tool::Hint : Tool::RevealCat,
                    GameConfig::RazizudiAdToolGrantCount);
    RefreshToolButtons();
}
