/*
 * Shows the album's help pages inside the screen that asks for them, either as a swipe through all
 * three or as the joker page alone. Both ways run through ShowFrom, which readies dots, page and
 * swiping before it calls Show. The page callbacks are added once at creation and keep dots, tip
 * and bubbles in step with the scroller, while the buttons are bound again in OnShow. AlbumHelp
 * creates the pages on demand and hands the back key on when they are not active.
 */
#include "cards/album/CardCollectionTutorial.h"

#include "cards/widgets/AlbumWidgets.h"
#include "engine/ui/ScrollView.h"
#include "framework/util/TypeNames.h"
#include "services/language/LocalizedText.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/lists/PageScroller.h"
#include "ui/widgets/lists/PageSlider.h"

FIELDS_OF_AFTER(CardCollectionTutorial, ActivityTutorialBase, pageScroller, pageView, pageDots,
                packButtonOnPage2, packRatioBubbles, closePackRatioBubbleButton,
                probabilityDisclosureBtn, tip)

namespace {
constexpr int PageCount = 3, JokerPage = 2;
}

void CardCollectionTutorial::WhenCreated() {
    pageScroller->OnPageChangeStarted.Add(On(this, [this](int, int) { ShowBubble(-1); }));
    pageScroller->OnPageChangeEnded.Add(On(this, [this](int from, int to) {
        pageDots->ChangeActiveDot(from, to);
        // With three pages, arriving at page 1 gives 2 < 3 and offers more; arriving at page 2
        // gives 3 < 3, so the closing text appears.
        tip->SetTerm(to + 1 < PageCount ? "UI.Card.How.MorePages" : "OrderWave.TapToContinue");
    }));
}

void CardCollectionTutorial::ShowAllPages() {
    ShowFrom(0, true);
}

void CardCollectionTutorial::ShowJokerPageAlone() {
    ShowFrom(JokerPage, false);
}

void CardCollectionTutorial::ShowFrom(int page, bool canSwipe) {
    pageDots->Clear();
    for (int i = 0; canSwipe && i < PageCount; ++i) pageDots->Add();
    // A joker page shown alone leaves this false, so it is turned on for SetPage and only
    // afterwards set to what this showing allows.
    pageView->horizontal = true;
    pageScroller->SetPage(page);
    pageView->horizontal = canSwipe;
    Show();
}

void CardCollectionTutorial::OnShow() {
    for (int i = 0; i < std::ssize(packButtonOnPage2); ++i)
        packButtonOnPage2[i]->OnInit(On(this, [this, i] { ShowBubble(i); }));
    closePackRatioBubbleButton->OnInit(On(this, [this] { ShowBubble(-1); }));
    ShowBubble(-1);
    probabilityDisclosureBtn->GetObject().SetActive(
        CardCollectionManager::Instance().HasDisclosurePage());
    probabilityDisclosureBtn->OnInit(
        [] { CardCollectionManager::Instance().OnDisclosureBtnClicked(); });
    pageScroller->RegisterOnClick(On(this, [this] { Close(); }));
}

void CardCollectionTutorial::ShowBubble(int index) {
    for (const auto& bubble : packRatioBubbles) bubble->GetObject().SetActive(false);
    closePackRatioBubbleButton->GetObject().SetActive(index >= 0);
    // The upper bound protects the lookup when the layout has fewer bubbles than buttons.
    if (index >= 0 && index < std::ssize(packRatioBubbles))
        AlbumLook::Pop(*packRatioBubbles[index], 0.3f);
}

CardCollectionTutorial& AlbumHelp::Get(UIForm& form) {
    if (!pages) {
        const AssetRequest made = form.Showing().Own(Assets::InstantiateNow(
            GameUtility::GetTypeName("CardCollectionTutorial"), &form.GetObject()));
        pages = made.GetObject()->Find<CardCollectionTutorial>();
    }
    return *pages;
}

bool AlbumHelp::Close() {
    if (!pages || !pages->GetObject().IsActive()) return false;
    pages->Close();
    return true;
}
