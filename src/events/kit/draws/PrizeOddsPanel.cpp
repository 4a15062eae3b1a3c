/*
 * Makes one row under contentRoot for each entry of the odds, and each row sets its text, marks
 * and icons from its entry. On release the rows let go of their icons before the popup itself is
 * released.
 */
#include "events/kit/draws/PrizeOddsPanel.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/draws/Odds.h"
#include "events/kit/draws/RockPartyItemSlot.h"
#include "framework/util/Children.h"
#include "ui/popups/Popup.h"

FIELDS_OF(PrizeOddsRow, rewardIcons, probabilityText, alreadyGotMark, critBg)
FIELDS_OF_AFTER(PrizeOddsPanel, Popup, contentRoot)

void PrizeOddsRow::ApplyData(const PrizeOdds& odds) {
    probabilityText->GetObject().SetActive(odds.chance.has_value());
    // A prize already won has no chance, so the 0 only fills a text that is hidden.
    probabilityText->SetText(Odds::Percent(odds.chance.value_or(0)));
    alreadyGotMark->SetActive(!odds.chance);
    critBg->SetActive(odds.isCritical);
    RockPartyItemSlot::ShowPrize(rewardIcons, odds.prize, RockPartyItemSlot::Place::Probability);
}

void PrizeOddsRow::OnRelease() {
    for (auto& icon : rewardIcons) icon->OnRelease();
}

void PrizeOddsPanel::ShowOdds(const std::vector<PrizeOdds>& list) {
    const auto rows = GameUtility::FillWithFirstChild<PrizeOddsRow>(*contentRoot, std::ssize(list));
    // Row i shows entry i, so the caller's order is what the player sees.
    for (std::size_t i = 0; i < rows.size(); ++i) rows[i]->ApplyData(list[i]);
}

void PrizeOddsPanel::OnRelease() {
    for (PrizeOddsRow* row : contentRoot->FindAllBeneath<PrizeOddsRow>(true)) row->OnRelease();
    LingeringPopup::OnRelease();
}
