/*
 * Hooks the album into the map and the tutorial: an entrance, season popups, joker reminders, the
 * joker receiver and the lesson steps. When a season popup's step begins, it asks a news function
 * for the menu state to show; the joker reminders are held back by filters on the time left. Marks
 * of what has been shown live in CardCollectionManager and CardCollectionModel, and nothing is
 * remembered here between steps. The news functions set such marks while they choose, so a second
 * call can give a different answer.
 */
#include "cards/album/CardCollectionBehaviours.h"

#include "cards/album/AlbumScreens.h"
#include "cards/jokers/JokerMenuV2.h"
#include "framework/core/TimeUtil.h"
#include "framework/util/TypeNames.h"
#include "guide/GuideStep.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/RewardBehaviours.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/GameConfig.h"

namespace {
using Entrance = CardCollectionManager::Entrance;
using Once = CardCollectionManager::Once;
using State = CardCollectionOpenEndMenuState;
using TimeUtil::SECONDS_PER_DAY;

CardCollectionManager& Album() {
    return CardCollectionManager::Instance();
}

int Level() {
    return GameManager::PlayerData->GetAnimLevel();
}

// Negative once the season is over; none without one.
std::optional<std::int64_t> SecondsLeft() {
    const CardCollectionScheduleData* season = Album().GetRecentScheduleInfo();
    if (!season) return std::nullopt;
    // A season that ends at 10000 gives 600 when the clock stands at 9400, and -50 at 10050. A
    // value also tells the caller that a season exists.
    return season->EndMomentTimeStamp() - TimeUtil::GetRecentTimeStampInSeconds();
}

// True the first time in a season, which is reported.
bool Announce(Once popup, const char* event) {
    if (Album().EverPop(popup)) return false;
    // The mark is set before anything is shown, so a caller that gets true has used up the
    // announcement and must show it. A season has to exist, because its ID goes into the report.
    Album().SetEverPop(popup);
    GameManager::Firebase->RecordMessageByEvent(
        event, {{"ScheduleID", Album().GetRecentScheduleInfo()->scheduleID}});
    return true;
}

// Call it only while the entrance is open, since the time left is read without asking whether
// there is a season.
State NewsOfOpenSeason() {
    // This mark is set by CardCollectionMainMenu::OnShowInit, not here. The opening is therefore
    // announced again until the player has entered the album, and the warnings of the end wait
    // behind it.
    if (!Album().EverPop(Once::Open)) return State::Open_LevelEnough;
    const std::int64_t left = *SecondsLeft();
    if (left < SECONDS_PER_DAY && Announce(Once::AboutToEnd24, "CardCollection_End_Preview_24")) {
        // With 20 hours left and neither warning given, both tests would pass one after the other;
        // marking the 48-hour one too prevents a second popup. A player who comes at 30 hours gets
        // that warning first and this one later.
        Album().SetEverPop(Once::AboutToEnd48);
        return State::AboutToEnd;
    }
    if (left < 2 * SECONDS_PER_DAY && Announce(Once::AboutToEnd48, "CardCollection_End_Preview_48"))
        return State::AboutToEnd;
    return State::None;
}

bool IsSkinReady() {
    return IsReadyOrOnItsWay(GameUtility::GetTypeName("CardCollectionMainMenu"), true);
}

State NewsOfSeason() {
    if (Level() < GameConfig::UnlockCardCollectionActivityPreviewLevel) return State::None;
    const Entrance entrance = Album().ShowEntrance();
    // Checked before any mark is set, so an announcement is not used up while the menu cannot be
    // shown.
    if (entrance == Entrance::None || !IsSkinReady()) return State::None;
    if (entrance == Entrance::Open) return NewsOfOpenSeason();
    if (entrance == Entrance::SeasonPreview)
        return Announce(Once::Preview, "CardCollection_Launch_Preview") ? State::Preview
                                                                        : State::None;
    // The other entrances have returned above, so what remains is an album that the player's level
    // does not open yet. That is told once a day.
    if (Album().GetTodayEverPopLevelPreview()) return State::None;
    Album().SetTodayEverPopLevelPreview(true);
    return State::Open_LevelNotEnough;
}

// An ended season is either announced or closed here, without a popup. If its menu is merely not
// ready, neither happens, and the next call tries again.
State NewsOfEnd() {
    if (!Album().CheckActivityEnd()) return State::None;
    const CardCollectionScheduleData* season = Album().GetRecentScheduleInfo();
    const bool hasPlayed = Level() >= GameConfig::UnlockCardCollectionActivityLevel;
    if (season && season->outOfBuild < 1 && hasPlayed)
        return IsSkinReady() ? State::End : State::None;
    // Reached without a season, with one whose outOfBuild is 1 or more, or by a player below the
    // unlocking level.
    Album().EndActivity();
    return State::None;
}

// Shows the season's announcement in the state that `news` chooses, if any.
class SeasonPopupBehaviour : public MapTopPopupBehaviour {
public:
    SeasonPopupBehaviour(ProcessType type, int priority, State (*news)())
        : type(type), priority(priority), news(news) {}
    bool Active() const override { return true; }
    int Priority() const override { return priority; }
    ProcessType Type() const override { return type; }
    // The step begins before the news is asked. With no news the lease ends with this scope;
    // otherwise it moves on to the popup. Only a popup that is shown counts in processPopUpTimes.
    void MapTopPopup(IMapTopPanel& panel) override {
        StepLease step = PopupStep::Begin(type);
        const State state = news();
        if (state == State::None) return;
        PopupStep::Show(std::move(step), "CardCollectionOpenEndMenu", {}, {}, state);
        ++panel.processPopUpTimes;
    }

private:
    const ProcessType type;
    const int priority;
    State (*const news)();
};

// The panel's name is resolved when the row is built, whereas isDue is handed over to be asked
// later.
PopupRow JokerReminder(ProcessType type, int priority, Filter isDue, Action<> onReady = {}) {
    return {.type = type,
            .priority = priority,
            .panelName = CardCollectionManager::ResolveStarShopAssetName("CardCollectionJokerMenu"),
            .remote = true,
            .onPopupReady = std::move(onReady),
            .onPopupShown =
                [](UIForm& form) {
                    // The cast gives null for a form of another type, which is then left as it is.
                    if (auto* menu = dynamic_cast<JokerMenuV2*>(&form)) menu->SetOpenedByProcess();
                },
            .filters = {std::move(isDue)}};
}

// Due with 1800 seconds left, but not at 3600 or at 0. The mark that keeps it from coming again is
// set by the onReady action given at registration.
bool IsLastHour() {
    const auto left = SecondsLeft();
    return left && *left > 0 && *left < TimeUtil::SECONDS_PER_HOUR && Album().IsAvailable() &&
           !CardCollectionModel::Instance().JokerCardEverPoped() &&
           !GameManager::PlayerData->GetReturnPlayerFlag();
}

// Due for less than seven days after the end: at -86400 it is, at -604800 no longer. The season
// can be used unchecked because `left` is tested first and has a value only with a season.
bool IsLastCall() {
    const auto left = SecondsLeft();
    return left && *left < 0 && -*left < 7 * SECONDS_PER_DAY &&
           Album().GetRecentScheduleInfo()->outOfBuild < 1 && Album().IsAvailable() &&
           CardCollectionModel::Instance().CanExchangeNewCardV2();
}

// The album slides in to catch jokers that were won.
class GlobalCardReceiver : public CustomBottomRightReceiverBehaviour {
public:
    bool Active() const override { return true; }
    ::ReceiverType ReceiverType() const override { return ::ReceiverType::CardCollection; }
    std::string AddressableAddress() const override { return "CardReceiver" + Album().GetSuffix(); }
    bool UseFlyEndAsFlyHit() const override { return true; }
    // It leaves when it has pulsed at the last joker.
    ReceiverSlide Slide() const override { return {0.75f, 0.75f, Ease::OutQuart, 0.5f}; }
};

using namespace Guide;
using enum MergeGuideType;

// The second and third steps each need the one before to be finished, so they cannot come out of
// order. CardCollectionMainMenu::OfferLessons offers CardCollection_G3_S1 and
// CardCollection_tutorial_2, and supplies the target that At stands for.
const GuideStep Lessons[] = {
    {.id = CardCollection_G2_S1,
     .focus = Around(At, 180, 180),
     .input = Around(At, 180, 180),
     .finger = Finger::Tap,
     .shade = Shade::Clear,
     .alsoStores = {CardCollection_G1_S1}},
    {.id = CardCollection_G3_S1,
     .needs = [](GuideTargets&) { return TutorialFront::Get().IsFinished(CardCollection_G2_S1); },
     .focus = Over(At),
     .input = Over(At),
     .finger = Finger::Tap,
     .shade = Shade::Focused},
    {.id = CardCollection_G3_S2,
     .needs = [](GuideTargets&) { return TutorialFront::Get().IsFinished(CardCollection_G3_S1); },
     .tip = TapToContinue("Guide.Card.G3_S2", -160),
     .ends = Ends::OnTapAnywhere},
    // Once a season, by the album's own flag.
    {.id = CardCollection_tutorial_2,
     .needs = [](GuideTargets&) { return !Album().HasFinishedEnoughSchedule(); },
     .focus = Around(At, 80, 80),
     .input = Around(At, 80, 80),
     .finger = Finger::Tap,
     .stored = Stored::Never},
};
}  // namespace

void CardCollectionBehaviours::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    // The filter and the name modifier are functions, so entrance state and suffix are read when
    // they are called, not at registration.
    content.Add<GeneralMapTopEntranceBehaviour>(
        MapEntranceRow{.position = CustomContentMapTopEntrancePosition::Bottom,
                       .assetName = "CardCollectionEntrance",
                       .remote = true,
                       .filters = {[] { return Album().ShowEntrance() != Entrance::None; }},
                       .assetNameModifiers = {
                           [](const std::string& name) { return name + Album().GetSuffix(); }}});
    content.Add<SeasonPopupBehaviour>(ProcessType::CheckCardCollectStartPop, 1802, NewsOfSeason);
    content.Add<SeasonPopupBehaviour>(ProcessType::CheckCardCollectEndPop, 1803, NewsOfEnd);
    content.Add<GeneralMapTopPopupBehaviour>(JokerReminder(
        ProcessType::JokerCardReminder, 1801, [] { return IsLastHour(); },
        [] { CardCollectionModel::Instance().RecordJokerCardEverPoped(); }));
    // Unlike the reminder above it sets no mark, so it can return as long as IsLastCall holds.
    content.Add<GeneralMapTopPopupBehaviour>(
        JokerReminder(ProcessType::JokerCardFinalReminder, 1804, [] { return IsLastCall(); }));
    content.Add<GlobalCardReceiver>();
}

void CardCollectionBehaviours::AddLessons() {
    GuideSteps::Add(Lessons);
}
