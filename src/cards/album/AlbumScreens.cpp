/*
 * Runs the small popups around the card album and its entrance on the map. A tap on the entrance
 * leads either straight into the album or to the announcement, whose state arrives as user data
 * and decides its words, its button, its countdown and what closing it does. Season, progress and
 * rewards are read from the album's manager, and the popups that use the schedule may open only
 * while there is one. Where a queue step waits for the announcement, the step is taken from it
 * before it hides and passed on to what follows.
 */
#include "cards/album/AlbumScreens.h"

#include "cards/album/CardCollectionMainMenu.h"
#include "cards/tables/CardTables.h"
#include "cards/tables/DTCardExchangeConfigV2.h"
#include "engine/draw/Image.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/Skeleton.h"
#include "framework/core/TimeUtil.h"
#include "framework/steps/HandOver.h"
#include "framework/steps/StepLease.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/items/FillSlots.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF_AFTER(CardCollectionOpenEndMenu, Popup, confirmButton, confirmButton_WaitForLevel_Gray,
                confirmText, messageText, countdownCaption, countDownRoot, endFrontLayer, bookTitle,
                setPictures, endStatisticsLocalize1, endStatisticsLocalize2)
FIELDS_OF_AFTER(CardAlbumUpgradeMenu, Popup, cancelButton, confirmButton, simpleItemSlotList,
                bookSkeleton, spareCardsWarning)
FIELDS_OF_AFTER(CardTutorialBottomRightEntrance, Popup, bottomRightButton)
FIELDS_OF_AFTER(CardCollectionEntrance, GeneralMapTopEntrance, alertObj)

namespace {
using State = CardCollectionOpenEndMenuState;

// Set IDs, not positions: the first picture shows set 5, the second set 9.
constexpr int AnnouncedSets[] = {5, 9};

struct Words {
    const char *message, *button;
};

CardCollectionManager& Album() {
    return CardCollectionManager::Instance();
}

// The stars of the spare cards, when the stall takes so many.
int GetStarsToSwap() {
    const int stars = Album().GetTotalDuplicateCardStarNum();
    const auto* stall = TableOf<DTCardExchangeConfigV2>();
    // Both a missing table and a number of stars without an offer give 0, so callers need to test
    // only for more than 0.
    return stall && stall->HasOfferFor(stars) ? stars : 0;
}

// A complete album alone does not count: a waiting pack or a joker for any card still leaves the
// player something to use before the season closes.
bool IsNothingLeftToCollect() {
    const CardCollectionModel& cards = CardCollectionModel::Instance();
    return Album().IsAllCardsCollected() && cards.Data.waitingCardPackIDList.empty() &&
           cards.GetJokerCardV2Num() == 0;
}

// Two independent questions, whether the album is done and whether stars can be swapped, pick one
// of four texts.
const char* LastNotice() {
    const bool hasStars = GetStarsToSwap() > 0;
    if (IsNothingLeftToCollect())
        return hasStars ? "UI.Card.Season.AboutToEnd.FullWithStars"
                        : "UI.Card.Season.AboutToEnd.Full";
    return hasStars ? "UI.Card.Season.AboutToEnd.WithStars" : "UI.Card.Season.AboutToEnd";
}

// The default serves both open states, so they share one message and differ only in the button
// that is shown. The pointers lead to string literals and stay valid after the return.
Words WordsFor(State state) {
    switch (state) {
        case State::Preview:
            return {"UI.Card.Season.Preview", "UI.Card.Season.Wait"};
        case State::AboutToEnd:
            return {LastNotice(), "UI.Card.Season.Hurry"};
        case State::End:
            return {"UI.Card.Season.End", "UI.Card.Season.Farewell"};
        default:
            return {"UI.Card.Season.Open", "UI.Card.Season.Enter"};
    }
}

// With 12 of 90 cards, {0} becomes 12 and {1} becomes 90. Cards and sets both use this order.
void ShowProgress(LocalizedText& text, CardProgress progress) {
    text.SetParameterValue("{0}", std::to_string(progress.owned));
    text.SetParameterValue("{1}", std::to_string(progress.total));
}
}  // namespace

// ---- The season's announcement

bool CardCollectionOpenEndMenu::CanOpen() {
    // OnOpen dereferences the schedule for its countdown without a test of its own, so it has to
    // exist before the popup opens.
    return Album().GetRecentScheduleInfo() != nullptr;
}

void CardCollectionOpenEndMenu::OnOpen(const Value& userData) {
    // Opened without data, the popup announces a preview.
    state = userData.Or(State::Preview);
    const bool isOver = state == State::End, isTooEarly = state == State::Open_LevelNotEnough;
    messageText->SetTerm(WordsFor(state).message);
    messageText->SetParameterValue("{0}", std::to_string(GetStarsToSwap()));
    confirmText->SetTerm(WordsFor(state).button);
    // Exactly one of the two buttons is visible. The gray one does not close the popup; it shows a
    // hint at its own position.
    confirmButton->GetObject().SetActive(!isTooEarly);
    confirmButton_WaitForLevel_Gray->GetObject().SetActive(isTooEarly);
    Bind(confirmButton, &CardCollectionOpenEndMenu::OnCloseClicked);
    Bind(confirmButton_WaitForLevel_Gray, On(this, [this] {
             UIExtension::ShowWeakHint(
                 "WeakHint.ActivityWillOpenWhenReachLevel8",
                 confirmButton_WaitForLevel_Gray->GetTransform().GetPosition());
         }));
    if (isOver) {
        bookTitle->PlayCover();
    } else {
        bookTitle->Play();
    }
    // Stops at the shorter of the two lists. A set that the manager does not know leaves its
    // picture untouched.
    for (std::size_t i = 0; i < std::min(setPictures.size(), std::size(AnnouncedSets)); ++i)
        if (const auto* set = Album().GetGroupData(AnnouncedSets[i]))
            setPictures[i]->SetPicture(Pictures::Find(set->groupImg));

    endFrontLayer->SetActive(isOver);
    countDownRoot->SetActive(!isOver);
    // An ended season has nothing to count down to, so it shows the final numbers of cards and
    // sets and returns before the countdown is set up.
    if (isOver) {
        ShowProgress(*endStatisticsLocalize1, Album().GetTotalCardCollectProgress());
        return ShowProgress(*endStatisticsLocalize2, Album().GetTotalCardSetProgress());
    }
    const CardCollectionScheduleData& season = *Album().GetRecentScheduleInfo();
    const bool isPreview = state == State::Preview;
    countdownCaption->SetTerm(isPreview ? "UI.Card.Season.StartsIn" : "UI.Card.Season.EndsIn");
    // A preview counts to the start, the other states that get here to the end.
    CountDownTo(isPreview ? season.StartMomentTimeStamp() : season.EndMomentTimeStamp());
}

// Only two states do more than hide. The end state also asks whether the last moment has really
// passed, so a popup shown in that state ahead of time closes without ending the season.
void CardCollectionOpenEndMenu::OnCloseClicked() {
    if (state == State::Open_LevelEnough) return OpenAlbum();
    if (state == State::End && Album().CheckActivityEnd()) return EndSeason();
    HideThisForm();
}

// The next season is announced once the last rewards of this one were seen.
void CardCollectionOpenEndMenu::EndSeason() {
    Album().EndActivity();
    // Taken before hiding; left on the popup, the step would run as soon as the popup is gone,
    // ahead of the reward panel.
    const HandOver step(onHideCompleteAction.Take());
    HideThisForm(Always([step] {
        RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel,
                                                     Always([step] { step.Run(); }));
    }));
}

// A queue step that waits for this popup waits for the album instead. A set's pages cover the album
// and hide it for a while, so the step hangs on its showing.
void CardCollectionOpenEndMenu::OpenAlbum() {
    const HandOver step(onHideCompleteAction.Take());
    // Wrapped in an Action because two callbacks below receive it; the first ties it to the end of
    // the album's showing.
    const Action<> endStep = Always([step] { step.Run(); });
    HideThisForm(Always([endStep] {
        GameManager::UI->ShowUIFormWithGlobalMask<CardCollectionMainMenu>(
            Always([endStep](UIForm& album) { album.Showing().AtEnd(endStep); }), endStep);
    }));
}

// ---- The upgrade

bool CardAlbumUpgradeMenu::CanOpen() {
    // OnOpen reads the final reward from this schedule without a null test.
    return Album().GetRecentScheduleInfo() != nullptr;
}

void CardAlbumUpgradeMenu::OnOpen(const Value&) {
    const int level = Album().AlbumUpgradeLevel();
    // Drops an action left from an earlier showing. RegisterConfirmAction must therefore be called
    // after the popup has opened, or its action is lost here.
    confirmBtnCallback = nullptr;
    Bind(cancelButton, &CardAlbumUpgradeMenu::OnCloseClicked);
    // The menu does not upgrade anything itself: confirming hides it with the registered action,
    // while cancelling hides it without.
    Bind(confirmButton, On(this, [this] {
             Dusk::AwaitAfter(*this);
             HideThisForm(confirmBtnCallback);
         }));
    // Shows what the next round pays: at level 0 the reward of level 1, at level 1 that of level
    // 2.
    FillSlots(simpleItemSlotList, Album().GetRecentScheduleInfo()->GetFinalReward(level + 1));
    // The third book needs both the support for a third layer and a level of at least 1; level 0
    // shows book1 either way.
    bookSkeleton->SetSkin(Album().SupportThirdAlbumLayer() && level >= 1 ? "book3" : "book1");
    const int stars = GetStarsToSwap();
    // The warning appears only for stars that the stall would take; spare cards too few for an
    // offer bring no warning.
    spareCardsWarning->GetObject().SetActive(stars > 0);
    spareCardsWarning->SetParameterValue("{0}", std::to_string(stars));
}

// ---- The way in after the first pack

void CardTutorialBottomRightEntrance::OnOpen(const Value&) {
    Bind(bottomRightButton, &CardTutorialBottomRightEntrance::OnCloseClicked);
}

// The guide starts here and not in OnOpen, as it points at the button's place on the screen. The
// showing owns it.
void CardTutorialBottomRightEntrance::OnShowInit() {
    Popup::OnShowInit();
    TutorialFront::Get().CheckAndShow(
        MergeGuideType::CardCollection_G2_S1,
        {.at = &bottomRightButton->GetTransform(), .owner = &Showing()});
}

void CardTutorialBottomRightEntrance::OnCloseClicked() {
    // Finished before the album is asked for, so the guide step counts as done even if the album
    // cannot open.
    TutorialFront::Get().Finish(MergeGuideType::CardCollection_G2_S1);
    HideThisForm([] {
        // Asked when the popup has gone, as the season may have ended while it was open. The
        // lambda captures nothing, so it does not depend on the popup.
        if (Album().IsAvailable())
            GameManager::UI->ShowUIFormWithGlobalMask<CardCollectionMainMenu>();
    });
}

// ---- The entrance

std::int64_t CardCollectionEntrance::EndTime() const {
    // The next moment at which the entrance changes, or 0 without a running or coming season. With
    // a start at 1000 and an end at 5000, the time 400 gives 1000, 1000 gives 5000, and 5000 gives
    // 0.
    const CardCollectionScheduleData* season = Album().GetRecentScheduleInfo();
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    if (!season || now >= season->EndMomentTimeStamp()) return 0;
    return now < season->StartMomentTimeStamp() ? season->StartMomentTimeStamp()
                                                : season->EndMomentTimeStamp();
}

void CardCollectionEntrance::OnCountdownOver() {
    // The countdown runs out twice in a season. After the preview EndTime already gives the
    // season's end and the timer starts again; only 0 leaves the rest to the base class.
    if (EndTime() == 0) return GeneralMapTopEntrance::OnCountdownOver();
    countDownTimer->StartCountdown(EndTime());  // the preview is over
}

void CardCollectionEntrance::UpdateObj() {
    alertObj->SetActive(Album().AnyCardIsNew());
}

void CardCollectionEntrance::OnButtonClicked() {
    using Entrance = CardCollectionManager::Entrance;
    // None makes the tap do nothing and Open skips the announcement. Any value other than
    // SeasonPreview that remains is announced as a level too low, so a new Entrance value needs
    // its own branch here.
    const Entrance entrance = Album().ShowEntrance();
    if (entrance == Entrance::None) return;
    if (entrance == Entrance::Open)
        return GameManager::UI->ShowUIFormWithGlobalMask<CardCollectionMainMenu>();
    GameManager::UI->ShowUIFormWithGlobalMask<CardCollectionOpenEndMenu>(
        {}, {}, entrance == Entrance::SeasonPreview ? State::Preview : State::Open_LevelNotEnough);
}
