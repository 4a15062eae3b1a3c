/*
 * Fills the race's closing screen with one picture per round from the model's list of past ranks,
 * and lets go of the pictures when the screen is released.
 */
#include "events/race/screens/RaceActivityV2EndMenu.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/ui/ScrollView.h"
#include "events/race/RaceActivityV2Model.h"
#include "services/language/LocalizedText.h"

FIELDS_OF(RaceActivityV2HistoricRankRoot, scrollRect | MayBeMissing, rankImages)
FIELDS_OF_AFTER(RaceActivityV2EndMenu, ContestPopup, titleText, historicRankRoot, confirmButton)

void RaceActivityV2HistoricRankRoot::OnInit() {
    constexpr std::size_t medalsInView = 6;
    const std::vector<int>& ranks = RaceActivityV2Model::Instance().Data.historicRankList;
    pictures = std::vector<ImageSlot>(rankImages.size());
    for (std::size_t i = 0; i < rankImages.size(); ++i) {
        // Places beyond the end of the list get picture 0. With the single entry 1, the first
        // place loads UIRaceActivityV2[1] and the others UIRaceActivityV2[0]. The clamp keeps the
        // index within the pictures from 0 to WinningRanks.
        const int rank =
            i < ranks.size() ? std::clamp(ranks[i], 0, RaceActivityV2Model::WinningRanks) : 0;
        pictures[i].Load(*rankImages[i], Format("UIRaceActivityV2[{0}]", rank), {}, false);
    }
    // Six medals leave the list at its start, a seventh moves it to the far end so that the latest
    // one shows.
    if (scrollRect) scrollRect->SetNormalized({ranks.size() > medalsInView ? 1.0f : 0.0f, 0});
}

bool RaceActivityV2HistoricRankRoot::CheckInitComplete() const {
    // Also true for an empty list, so before OnInit and after Release.
    return std::ranges::all_of(pictures, &ImageSlot::IsDone);
}

void RaceActivityV2EndMenu::OnOpen(const Value&) {
    titleText->SetParameterValue("0", "12");
    historicRankRoot->OnInit();
    Bind(confirmButton, &RaceActivityV2EndMenu::OnCloseClicked);
}

void RaceActivityV2EndMenu::OnRelease() {
    historicRankRoot->Release();
    ContestPopup::OnRelease();
}
