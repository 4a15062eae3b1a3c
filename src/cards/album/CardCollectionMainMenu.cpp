/*
 * Runs the album's main screen, from building a tile for each set to paying out an album upgrade.
 * OnInit fills the screen and collects the tiles' loads in a gate that CheckInitComplete waits
 * for; OnShowInit then puts all parts at rest and either leaves them there for a lesson or plays
 * the entrance. Refresh reads progress, claims and red points afresh from the manager and the
 * model, so it can be called after any change once the tiles exist. An upgrade does not reopen the
 * screen but refills it and plays the entrance again.
 */
#include "cards/album/CardCollectionMainMenu.h"

#include "cards/album/AlbumScreens.h"
#include "cards/album/CardCollectionAlbumDetailMenu.h"
#include "cards/exchange/ExchangeScreens.h"
#include "cards/tables/DTCardExchangeConfigV2.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/ScrollView.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "framework/util/Children.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/items/FillSlots.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF(CardCollectionAlbumProp, button, header, canvaseGroup, isNewMark)
FIELDS_OF(CardCollectionMainMenuAnim, topBtnAnimRoot, bottomBtnAnimRoot, bookTitle, infoRoot,
          finalRewardRoot, progressScaleRoot)
FIELDS_OF_AFTER(CardCollectionMainMenu, UIForm, infoButton, closeButton, jokerButton,
                exchangeButton, albumUpgradeBtn, countDownTimer, notCompletedRoot, completedRoot,
                waitForUpgradeRoot, finalRewardItemSlots, totalCardProgress, albumScroll,
                albumPropParent, redPointOnExchangeButton, redPointOnJokerButton, enterAnim)

using enum MergeGuideType;

namespace {
using Once = CardCollectionManager::Once;
// The first sets the row stagger of the entrance, the second how many tiles a lesson may choose
// from.
constexpr int TilesInARow = 3, TilesInSight = 8;
constexpr float RowStagger = 0.15f, TilesAfter = 0.4f, PopSeconds = 0.4f, PopFrom = 0.8f;
constexpr float TileRise = 60, ButtonTravel = 400;
// Shorter than the whole entrance: touches are let through while the later rows are still coming
// in.
constexpr float TouchableAfter = 0.6f;

CardCollectionManager& Album() {
    return CardCollectionManager::Instance();
}

bool CanExchange() {
    const auto* table = TableOf<DTCardExchangeConfigV2>();
    // Without the table nothing can be exchanged, so the red point stays off.
    return table && table->HasOfferFor(Album().GetTotalDuplicateCardStarNum());
}
}  // namespace

// ---- A tile

void CardCollectionAlbumProp::Refresh() {
    header->RefreshProgress();
    const auto isNew = [](const CardInfoData* card) { return Album().GetCardIsNew(card->ID); };
    // The mark is switched by activity here and by scale in the entrance, so a refresh in the
    // middle of the entrance does not disturb its growth. A set without cards shows no mark.
    isNewMark->GetObject().SetActive(
        std::ranges::any_of(Album().GetPools().GetSet(header->GetGroupID()), isNew));
}

// Leaves the tile transparent, lowered and with a shrunken mark. PlayEnterAnim has to follow, as
// it brings all three back.
void CardCollectionAlbumProp::InitForEnterAnimStartState() {
    canvaseGroup->alpha = 0;
    canvaseGroup->GetTransform().SetLocalPosition({0, -TileRise});
    isNewMark->SetScale(0);
}

void CardCollectionAlbumProp::PlayEnterAnim(int index, float delay) {
    // Integer division gives the row: index 7 is in row 2, so with a delay of 0.4 its fade starts
    // at 0.4 + 2 * 0.15 = 0.7 seconds.
    const float rowDelay = delay + static_cast<float>(index / TilesInARow) * RowStagger;
    Motion::Fade(*canvaseGroup, 1, 0.4f).Delay(rowDelay);
    Motion::MoveLocal(*canvaseGroup, {}, 0.2f).Ease(Ease::InOutSine).Delay(rowDelay + 0.1f);
    // Uses the plain delay, not the row's, so the marks of all tiles grow at the same moment, 0.85
    // seconds in for a delay of 0.4.
    Motion::Scale(*isNewMark, 1, 0.4f).Ease(Ease::OutBack).Delay(delay + 0.45f);
}

// ---- The entrance

void CardCollectionMainMenuAnim::ShowAtRest() {
    // Sets the end state of everything that EnterAnim moves, hides or scales, so the screen is
    // also complete when no entrance is played.
    topBtnAnimRoot->SetLocalPosition({});
    bottomBtnAnimRoot->SetLocalPosition({});
    for (const auto& part : {infoRoot, finalRewardRoot, progressScaleRoot}) {
        part->GetObject().SetActive(true);
        part->SetScale(1);
    }
    bookTitle->PlayCover();
}

// The top buttons take 0.5 seconds, then the info and the final reward pop up, and the progress
// follows 0.1 seconds later. The bottom buttons are inserted at 0 and so move alongside. The last
// wait makes the sequence cover the final pop.
Sequence CardCollectionMainMenuAnim::EnterAnim() {
    topBtnAnimRoot->SetLocalPosition({0, ButtonTravel});
    bottomBtnAnimRoot->SetLocalPosition({0, -ButtonTravel});
    const auto pop = [this](const Ref<Transform>& part) -> Action<> {
        // Runs while the sequence is being built, so all three parts are hidden from the start;
        // only the returned action waits for its turn.
        part->GetObject().SetActive(false);
        return On(this, [part] { AlbumLook::Pop(*part, PopSeconds, PopFrom); });
    };
    return Sequence(*this)
        .Append(Motion::MoveLocal(*topBtnAnimRoot, {}, 0.5f).Ease(Ease::OutBack))
        .Call(pop(infoRoot))
        .Call(pop(finalRewardRoot))
        .Wait(0.1f)
        .Call(pop(progressScaleRoot))
        .Wait(PopSeconds)
        .Insert(0, Motion::JumpLocal(*bottomBtnAnimRoot, {}, 48, 1, 0.6f).Ease(Ease::InOutSine));
}

// ---- The screen

void CardCollectionMainMenu::RefreshIfOpen() {
    if (auto* menu = GameManager::UI->GetUIForm<CardCollectionMainMenu>()) menu->Refresh();
}

// The gate is reset before the tiles add their loads to it, and the tiles are made before Refresh
// goes through them. The base gets `ready` last, when the content is in place.
void CardCollectionMainMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    loads.Reset();
    BindButtons();
    GameManager::Event->Subscribe<CardNumChangeEventArgs>(On(Showing(), [this] { Refresh(); }));
    if (const CardCollectionScheduleData* season = Album().GetRecentScheduleInfo()) {
        // The screen closes by itself when the season's time runs out while it is open.
        countDownTimer->CountdownOver.Add(On(this, &CardCollectionMainMenu::Close));
        countDownTimer->StartCountdown(season->EndMomentTimeStamp());
    } else {
        // The screen still opens, but without a countdown and with its reward slots unfilled.
        Log::Error("Enter Card Main With RecentScheduleInfo == null");
    }
    ShowFinalReward();
    CreateAllAlbumProp();
    Refresh();
    CenterForm::OnInit(group, ready, userData);
}

void CardCollectionMainMenu::ShowFinalReward() {
    // The reward depends on the upgrade level, which is why ShowUpgraded calls this again.
    if (const CardCollectionScheduleData* season = Album().GetRecentScheduleInfo())
        FillSlots(finalRewardItemSlots, season->GetFinalReward(Album().AlbumUpgradeLevel()));
}

void CardCollectionMainMenu::BindButtons() {
    using Menu = CardCollectionMainMenu;
    infoButton->OnInit(On(this, &Menu::OnInfoButtonClicked));
    closeButton->OnInit(On(this, &Menu::Close));
    jokerButton->OnInit(On(this, &Menu::OnJokerButtonClicked));
    albumUpgradeBtn->OnInit(On(this, &Menu::OnAlbumUpgradeBtnClicked));
    exchangeButton->OnInit(
        [] { GameManager::UI->ShowUIFormWithGlobalMask<CardCollectionExchangeMenuV2>(); });
}

void CardCollectionMainMenu::CreateAllAlbumProp() {
    const auto& sets = Album().GetPools().GetSets();
    // One tile for each set, so the two can be walked in step below. Each header adds its own load
    // to the gate, and each button keeps a copy of its set's ID.
    const auto tiles = GameUtility::FillWithFirstChild<CardCollectionAlbumProp>(
        albumPropParent->GetObject(), static_cast<int>(sets.size()));
    albumPropList.assign(tiles.begin(), tiles.end());
    auto tile = tiles.begin();
    for (const auto& set : sets) {
        (*tile)->header->Show(set.first, loads.Add());
        (*tile++)->button->OnInit(On(this, [this, groupID = set.first] { OnSetClicked(groupID); }));
    }
    // Back to the top of the list.
    albumScroll->SetNormalized({0, 1});
}

void CardCollectionMainMenu::Refresh() {
    // Exactly one of the three roots is active: not completed while the final reward is unclaimed,
    // then waiting for the upgrade if there is a next one, else completed.
    const bool isPaid = Album().GetFinalRewardIsClaimed();
    const bool awaitsUpgrade = isPaid && Album().HasNextAlbumUpgrade();
    notCompletedRoot->SetActive(!isPaid);
    completedRoot->SetActive(isPaid && !awaitsUpgrade);
    waitForUpgradeRoot->SetActive(awaitsUpgrade);
    totalCardProgress->Show(Album().GetTotalCardCollectProgress());
    redPointOnExchangeButton->SetActive(CanExchange());
    redPointOnJokerButton->SetActive(CardCollectionModel::Instance().CanExchangeNewCardV2());
    for (const auto& tile : albumPropList) tile->Refresh();
}

// The parts are first put at rest, and PlayEntrance moves them to their starting places only if no
// tutorial step is up. A lesson thus points at something that stands still.
void CardCollectionMainMenu::OnShowInit() {
    CenterForm::OnShowInit();
    enterAnim->ShowAtRest();
    // OfferLessons falls back on the first tile, so it must not run without any. The opening also
    // stays unmarked then.
    if (albumPropList.empty()) return;
    // Ends the opening popup, which NewsOfOpenSeason repeats until this mark is set.
    Album().SetEverPop(Once::Open);
    OfferLessons();
    if (!TutorialFront::Get().HasCurrentStep()) PlayEntrance();
}

void CardCollectionMainMenu::OfferLessons() {
    TutorialFront& tutorial = TutorialFront::Get();
    // Limited by the number of tiles: with five sets the search ends after the fifth, with twelve
    // after the eighth.
    const auto inSight = albumPropList.begin() + std::min<int>(albumPropList.size(), TilesInSight);
    const auto begun = std::find_if(albumPropList.begin(), inSight, [](const auto& tile) {
        return Album().GetGroupProgress(tile->header->GetGroupID()).owned > 0;
    });
    // The lesson points at the first tile in sight with an owned card. If only the third set has
    // one, it is the third tile; if only the tenth has, the first tile is taken.
    const auto& tile = begun != inSight ? *begun : albumPropList.front();
    tutorial.CheckAndShow(CardCollection_G3_S1, {.at = &tile->GetTransform(), .owner = &Showing()});

    // The second lesson gives way to a running step and keeps its turn for a later show, because
    // its mark is set only past this line.
    if (tutorial.HasCurrentStep() || Album().EverPop(Once::Tutorial)) return;
    Album().SetEverPop(Once::Tutorial);
    tutorial.CheckAndShow(CardCollection_tutorial_2,
                          {.at = &infoButton->GetTransform(), .owner = &Showing()});
    GameManager::Firebase->RecordMessageByEvent(
        "CardCollection_Guide", {{"ScheduleID", Album().GetRecentScheduleInfo()->scheduleID}});
}

// Touches are masked before the animation starts and freed by a call inside its sequence. The
// tiles run beside that sequence on their own delays, so their start state is set in the same
// pass.
void CardCollectionMainMenu::PlayEntrance() {
    Showing().Mask(GlobalMaskReason::CardEnterAnim);
    const auto giveFree = [this] { Showing().Unmask(GlobalMaskReason::CardEnterAnim); };
    Showing().Own(enterAnim->EnterAnim().InsertCall(TouchableAfter, On(Showing(), giveFree)));
    for (int i = 0; i < std::ssize(albumPropList); ++i) {
        albumPropList[i]->InitForEnterAnimStartState();
        albumPropList[i]->PlayEnterAnim(i, TilesAfter);
    }
}

// A set's pages have closed, and its cards are no longer new.
void CardCollectionMainMenu::OnReveal() {
    CenterForm::OnReveal();
    Refresh();
}

void CardCollectionMainMenu::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    CenterForm::OnUpdate(elapseSeconds, realElapseSeconds);
    // The countdown is not advanced until the screen has finished initialising.
    if (!IsInitialising()) countDownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void CardCollectionMainMenu::OnRelease() {
    countDownTimer->OnReset();
    albumPropList.clear();
    CenterForm::OnRelease();
}

// ---- Buttons

void CardCollectionMainMenu::OnEscapeBtnClicked() {
    // Escape closes the rules first if they are open, and the album only when there was nothing to
    // close.
    if (!help.Close()) Close();
}

void CardCollectionMainMenu::Close() {
    // Sets that were completed during a tutorial step are paid now.
    GameManager::UI->HideUIForm(this, [] {
        // Runs as the callback of hiding and captures nothing, so it does not depend on this
        // screen. The rewards are checked only while the album is still available.
        GameManager::Event->Fire(CommonEventType::CardCollectionNewStateChange);
        if (Album().IsAvailable()) Album().CheckFinishRewards();
    });
}

void CardCollectionMainMenu::OnSetClicked(int groupID) {
    // Finished before the set's pages open, because CardCollection_G3_S2 in the lessons needs this
    // step to be done.
    TutorialFront::Get().Finish(CardCollection_G3_S1);
    GameManager::UI->ShowUIFormWithGlobalMask<CardCollectionAlbumDetailMenu>({}, {}, groupID);
}

void CardCollectionMainMenu::OnInfoButtonClicked() {
    TutorialFront::Get().Finish(CardCollection_tutorial_2);
    help.Show(*this);
}

void CardCollectionMainMenu::OnJokerButtonClicked() {
    GameManager::UI->ShowUIFormWithGlobalMask("CardCollectionJokerMenuV2");
    // Has to hold at least three counts, for the jokers of levels 3, 4 and 5 in that order: {2, 0,
    // 1} reports two of level 3 and one of level 5.
    const std::vector<int> held = CardCollectionModel::Instance().GetJokerCardNum();
    GameManager::Firebase->RecordMessageByEvent("JokerCard_Store",
                                                {{"JokerCard_3Level_Remain", held[0]},
                                                 {"JokerCard_4Level_Remain", held[1]},
                                                 {"JokerCard_5Level_Remain", held[2]}});
}

void CardCollectionMainMenu::OnAlbumUpgradeBtnClicked() {
    GameManager::UI->ShowUIFormWithGlobalMask<CardAlbumUpgradeMenu>(
        On(Showing(), [this](CardAlbumUpgradeMenu& question) {
            // The question only asks; the upgrade itself happens in OnAlbumUpgradeMenuConfirm once
            // the player agrees.
            question.RegisterConfirmAction(On(Showing(), [this] { OnAlbumUpgradeMenuConfirm(); }));
        }));
}

void CardCollectionMainMenu::OnAlbumUpgradeMenuConfirm() {
    // A refused upgrade ends here, with no reward and no report.
    if (!Album().AlbumUpgrade()) return;
    RewardManager& rewards = RewardManager::Instance();
    // The level is read after the upgrade, so the reward is looked up for the level that now
    // holds.
    rewards.AddNeedGetReward(
        Album().GetRecentScheduleInfo()->GetUpgradeReward(Album().AlbumUpgradeLevel()),
        "AlbumUpgrade");
    GameManager::Firebase->RecordMessageByEvent(
        "CardCollect_AlbumUpgrade", {{"TierID", CardCollectionManager::TierID()},
                                     {"PlayerLevel", GameManager::PlayerData->GetAnimLevel()}});
    // The screen is renewed through the callback of the reward panel, not at once.
    rewards.ShowNeedGetRewards(RewardPanelType::CardAlbumUpgradeRewardPanel, false,
                               On(Showing(), [this] { ShowUpgraded(); }));
}

// In place: closing the screen for it would let the village flash up.
void CardCollectionMainMenu::ShowUpgraded() {
    // The frames stay enabled throughout, so their update on enabling is called by hand for the
    // new level.
    for (auto* frame : GetObject().FindAllBeneath<AlbumLevelFrame>()) frame->WhenEnabled();
    ShowFinalReward();
    Refresh();
    albumScroll->SetNormalized({0, 1});
    // Sets everything at rest first, in case an earlier entrance left parts on their way, and then
    // starts afresh. Lessons are not offered again here.
    enterAnim->ShowAtRest();
    PlayEntrance();
    UIExtension::ShowWeakHint("UI.Card.PA.AlbumUpgraded.Title", Vector2());
}
