/*
 * Checks how stories are found, walked and shown, from bare StoryWalk objects up to the running
 * game with its story panel, review list and opening film. The plain tests need no game. Those on
 * StoryTest first set up the run in with, then start it, so assets are taken away before the start
 * and not after. Several tests remove a table, picture or prefab to see that the player still gets
 * through. Words are compared by their term, not by the translated text.
 */
#include "engine/draw/Pictures.h"
#include "engine/frame/Screen.h"
#include "map/decoration/DecorationModel.h"
#include "services/language/LocalizationComponent.h"
#include "services/language/LocalizedText.h"
#include "story/IntroVideoPanel.h"
#include "story/MergeStoryPanel.h"
#include "story/MergeStorySentences.h"
#include "story/StoryDialogueManager.h"
#include "story/StoryReviewPanel.h"
#include "story/StoryWalk.h"
#include "tables/story/DTStoryCharacter.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GiveTable.h"
#include "tests/harness/MissingContent.h"
#include "tests/harness/Screens.h"
#include "tests/harness/ScriptedServices.h"
#include "tests/map/MapTest.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/QuitScreens.h"

namespace {
namespace fs = std::filesystem;

struct StoryTest : MapTest {
    StoryTest() {
        with.cloud = "";
        with.features = {.names = {"Story"}};
    }
    void StartOnTheMap() {
        // Replaces the feature list from the constructor with the default one; a test that calls
        // Start directly keeps the constructor's list.
        with.features = {};
        Start();
    }
    // The game's assets, linked one by one, but for those with these words in their name.
    void LoseAssets(const std::string& words) {
        // Absolute, because a relative link target would be looked up from the link's own folder.
        const fs::path all = fs::absolute(with.assets);
        for (const auto& entry : fs::recursive_directory_iterator(all)) {
            const fs::path link = folder / entry.path().lexically_relative(all);
            // Folders are made anew and files linked singly, since a linked folder would bring the
            // unwanted files along. The walk meets a folder before its contents, so a link's
            // parent is already there.
            if (entry.is_directory()) {
                fs::create_directories(link);
            } else if (entry.path().string().find(words) == std::string::npos) {
                fs::create_symlink(entry.path(), link);
            }
        }
        with.assets = folder;
    }
    // The pause after each tap gives the next sentence time to appear before the next tap or
    // check.
    void TapOnward(int times) {
        for (int i = 0; i < times; ++i) {
            game->Tap({540, 1650});
            game->Pass(0.8);
        }
    }
    // Term of the last speaker entry in the story panel, or empty when there is none. The panel
    // must be shown. A choice is no speaker, so while one is open this is still the sentence
    // before it.
    static std::string LastWords() {
        const auto speakers =
            Shown<MergeStoryPanel>().GetObject().FindAllBeneath<MergeStorySpeaker>();
        return speakers.empty() ? "" : speakers.back()->dialogueText->GetTerm();
    }
};

TEST(StoryBuckets, FollowTheStorysId) {
    // From 1000 on the thousands give the bucket: 2000 / 1000 is Chapter2 and 99,999 / 1000 is
    // Chapter99. The first thousand is Core, as is 100,000, and ids below 1000 have no bucket. The
    // cases sit on both sides of these borders.
    const std::pair<int, std::optional<std::string>> cases[] = {
        {-1, {}},          {999, {}},          {1000, "Core"},       {1999, "Core"},
        {100'000, "Core"}, {2000, "Chapter2"}, {99'999, "Chapter99"}};
    for (const auto& [id, bucket] : cases)
        EXPECT_EQ(StoryDialogueManager::TryGetBucketSuffix(id), bucket) << id;
}

TEST(StoryWalks, EndAtASentenceWithoutAUsableNextId) {
    // An absent id, one that is no number, a negative one and one with no sentence all end the
    // first story alike.
    for (const char* next : {"", "x", "-1", "99"}) {
        AllowErrors("storyID = 7 sentenceID = 1");
        const StoryDialogueData first{.storyID = 7, .sentenceID = 1, .nextIDString = next};
        const StoryDialogueData second{.storyID = 8, .sentenceID = 1, .nextIDString = "99"};
        // The stories are walked in order, each from its sentence 1. The step off the last
        // sentence still returns true and leaves Current null; only a further step returns false.
        StoryWalk walk({{1, &first}}, {{1, &second}});
        EXPECT_TRUE(walk.Advance());
        EXPECT_EQ(walk.Current(), &second) << next;
        EXPECT_TRUE(walk.Advance());
        EXPECT_EQ(walk.Current(), nullptr) << next;
        EXPECT_FALSE(walk.Advance());
    }
}

TEST(StorySentences, GrowFromTheFourthLineOn) {
    using Sizes = MergeStoryNormalSentence::Sizes;
    EXPECT_EQ(MergeStoryNormalSentence::SizesFor(1), (Sizes{305, 370, 35}));
    // Three lines past the third, each adding 70 to the first two sizes and taking 35 from the
    // last: 305 + 210 = 515, 370 + 210 = 580 and 35 - 105 = -70.
    EXPECT_EQ(MergeStoryNormalSentence::SizesFor(6), (Sizes{515, 580, -70}));
}

TEST_F(StoryTest, AChoiceWaitsForItsButtonAndLeadsToItsOwnAnswer) {
    MissingContent missing;
    StartOnTheMap();
    auto& panel = Screens::Open<MergeStoryPanel>(*game, 1001);
    game->Pass(1);
    // Taps on the screen do not get past sentence 3, because the choice after it wants one of its
    // buttons.
    TapOnward(5);
    EXPECT_EQ(LastWords(), "Story.1001.3");

    Tap(panel.GetObject().FindBeneath<MergeStoryChoiceSentence>()->choiceButtons[1]->button);
    EXPECT_EQ(LastWords(), "Story.1001.6");
    // The decided options are still there, and are no obstacle.
    Tap(panel.GetObject().FindBeneath<MergeStoryChoiceSentence>()->choiceButtons[0]->button);
    // The tap on the old option worked as a plain tap onward, from sentence 6 to 7, and did not
    // lead to that option's answer.
    EXPECT_EQ(LastWords(), "Story.1001.7");
    TapOnward(1);
    Tap(panel.continueButton);
    EXPECT_FALSE(IsShown<MergeStoryPanel>());
    EXPECT_EQ(game->GetServices().CountOf("Story_Continue"), 1);
    EXPECT_EQ(missing.Lines(), std::set<std::string>{});
}

TEST_F(StoryTest, ASwipeBackThroughTheStoryDoesNotBringTheNextSentence) {
    StartOnTheMap();
    Screens::Open<MergeStoryPanel>(*game, 1001);
    game->Pass(1);
    TapOnward(1);
    const std::string words = LastWords();
    // A drag ends with a release like a tap does, but must not count as one. The tap after it
    // shows that the story had more to tell and still takes input.
    game->Drag({540, 600}, {540, 1300});
    game->Pass(0.8);
    EXPECT_EQ(LastWords(), words);
    TapOnward(1);
    EXPECT_NE(LastWords(), words);
}

TEST_F(StoryTest, SentencesWithoutWordsArePassedOver) {
    Start();
    const StoryDialogueData wordless{.sentenceID = 1, .nextIDString = "2"};
    const StoryDialogueData spoken{.sentenceID = 2, .dialogue = "Story.Finished"};
    // Two sentences without words that point at each other: skipping must give up with no sentence
    // instead of going round for ever.
    const StoryDialogueData circle{.sentenceID = 2, .nextIDString = "1"};

    StoryWalk story({{1, &wordless}, {2, &spoken}});
    story.SkipWordless();
    EXPECT_EQ(story.Current(), &spoken);

    StoryWalk endless({{1, &wordless}, {2, &circle}});
    endless.SkipWordless();
    EXPECT_EQ(endless.Current(), nullptr);
}

TEST_F(StoryTest, AReplayRunsOnIntoItsSecondStoryAndSkipsAtTheSecondPressUnreported) {
    StartOnTheMap();
    // Two story ids are played as one, so tapping past the end of 2010 arrives at the first
    // sentence of 3010.
    Screens::Open<MergeStoryPanel>(*game, MergeStoryPanelParam(2010, 3010, 2));
    game->Pass(1);
    TapOnward(2);
    EXPECT_EQ(LastWords(), "Story.3010.1");
    // The first press leaves the story open and the second closes it. Being a replay, it sends no
    // Story_Skip.
    Back();
    EXPECT_TRUE(IsShown<MergeStoryPanel>());
    Back();
    EXPECT_FALSE(IsShown<MergeStoryPanel>());
    EXPECT_EQ(game->GetServices().CountOf("Story_Skip"), 0);
}

TEST_F(StoryTest, AStoryMayCutAnotherOneShort) {
    StartOnTheMap();
    std::string told;
    MergeStoryPanel::Tell(1001, Always([&] { told += "first "; }));
    game->Pass(2);
    // Begins while the first story is still on. That story's callback must run at once or at least
    // before the second's, and each just once, as the collected text shows.
    MergeStoryPanel::Tell(2010, Always([&] { told += "second"; }));
    game->Pass(2);
    EXPECT_NE(LastWords(), "");
    Back();
    Back();
    EXPECT_FALSE(IsShown<MergeStoryPanel>());
    EXPECT_EQ(told, "first second");
}

TEST_F(StoryTest, AChapterThatFailsToLoadShowsNothingOfTheStoryBefore) {
    LoseAssets("DTStoryDialogue_Chapter2");
    StartOnTheMap();
    // Another story is opened and skipped first, so that the panel has old sentences it could
    // wrongly show again.
    Screens::Open<MergeStoryPanel>(*game, 1001);
    game->Pass(1);
    Back();
    Back();

    // Story 2010 belongs to the Chapter2 bucket, whose table was left out. Both errors are
    // announced before the panel opens, as opening it sets off the load.
    ExpectError("load failed");
    ExpectError("EnsureStoriesReady failed");
    auto& panel = Screens::Open<MergeStoryPanel>(*game, 2010);
    game->Pass(1);
    EXPECT_EQ(LastWords(), "");
    Tap(panel.continueButton);
    EXPECT_FALSE(IsShown<MergeStoryPanel>());
}

TEST_F(StoryTest, WithoutItsPictureAndItsSpeakersAStoryGoesOn) {
    LoseAssets("BlurBG");
    StartOnTheMap();
    // An empty character table replaces the game's, so no sentence finds its speaker.
    GiveTable(DTStoryCharacter());
    AllowErrors("");
    auto& panel = Screens::Open<MergeStoryPanel>(*game, 2010);
    game->Pass(1);
    EXPECT_EQ(LastWords(), "Story.2010.1");
    TapOnward(6);
    Tap(panel.continueButton);
    EXPECT_FALSE(IsShown<MergeStoryPanel>());
}

TEST_F(StoryTest, EveryStepsStoryHasAllItsWordsAndPictures) {
    StartOnTheMap();
    StoryDialogueManager& stories = StoryDialogueManager::Instance();
    for (int area = 1; area <= DecorationModel::LastArea(); ++area) {
        stories.LoadChapter(area);
        // Gives the chapter time to load before its stories are read.
        game->Pass(0.1);
        for (const DecorateItem* step : DecorationModel::StepsOf(area)) {
            const Story story =
                stories.GetStoryDialogueDataDicByStoryID(step->afterDecorationDialogueID);
            // A story is walked from sentence 1, so one without it could not begin.
            EXPECT_TRUE(story.contains(1)) << step->ID;
            for (const auto& [id, sentence] : story) {
                // A sentence with a picture needs that picture and may lack words. Without a
                // picture or options its dialogue must have a text. Options are checked in either
                // case.
                std::vector<std::string> terms = sentence->ChoiceList();
                if (!sentence->illustration.empty()) {
                    EXPECT_TRUE(Pictures::Has(sentence->illustration)) << sentence->illustration;
                } else if (terms.empty()) {
                    terms = {sentence->dialogue};
                }
                for (const std::string& term : terms)
                    EXPECT_NE(GameManager::Localization->GetString(term), "") << term;
            }
        }
    }
}

TEST_F(StoryTest, TheReviewListsTheOpeningAndWhatWasDecorated) {
    StartOnTheMap();
    // One step is set as decorated, so the list holds the intro and that step and none of the
    // others.
    DecorationModel::Instance().SetDecorationType(1002, DecorationState::Decorated);
    auto& review = Screens::Open<StoryReviewPanel>(*game, 1);
    std::string titles;
    for (const auto* entry : review.GetObject().FindAllBeneath<StoryReviewSingleStoryProp>())
        titles += entry->titlelocalize->GetTerm() + " ";
    EXPECT_EQ(titles, "titleIntro Step.1002 ");
    EXPECT_FALSE(review.synopsisExpandBtn->IsActive());
}

TEST_F(StoryTest, TheFilmPlaysOnceWithSubtitlesAndSkipsAtTheSecondTap) {
    with.begin = GameRun::Begin::Splash;
    Start();
    // Pressed during the start, this opens the quit screen; the film must still come, and the quit
    // screen be gone while it plays.
    game->Back();
    ASSERT_TRUE(game->Until(IsShown<TopSureQuitPanel>));
    ASSERT_TRUE(game->Until(IsShown<IntroVideoPanel>));
    game->Pass(6);
    EXPECT_FALSE(IsShown<TopSureQuitPanel>());
    EXPECT_EQ(Shown<IntroVideoPanel>().danmu->subtitleText->GetTerm(), "Intro.2");
    // Does not count as the first of the two presses: the film goes on after the following tap and
    // ends at the one after that.
    Back();
    Tap("skipButton");
    EXPECT_FALSE(Shown<IntroVideoPanel>().IsOver());
    Tap("skipButton");
    EXPECT_TRUE(game->Until(GameRun::IsOnMap, 5));

    game->Restart();
    // No tap is made this time, so a film played again would keep the map from coming within 8 s.
    EXPECT_TRUE(game->Until(GameRun::IsOnMap, 8));
}

TEST_F(StoryTest, EachSceneOfTheFilmCoversTheDisplayWhateverItsShape) {
    with.begin = GameRun::Begin::Splash;
    Start();
    ASSERT_TRUE(game->Until(IsShown<IntroVideoPanel>));
    const Skeleton& film = *Shown<IntroVideoPanel>().videoPlayer;
    int seen = 0;
    for (int second = 0; second < 19; ++second) {
        // Each second is split into three looks, one per display shape, so the size also changes
        // while the film runs.
        for (const Vector2Int pixels : {Vector2Int{1080, 2640}, {1812, 2176}, {1080, 1920}}) {
            Screen::Resize(pixels);
            game->Pass(1.0 / 3);
            // The film's own size scaled to the width it is shown at; fit turns its units into
            // those of the screen.
            const Vector2 size = film.GetPreferredSize();
            const float fit = film.GetTransform().GetWidth() / size.x;
            for (const char* scene : {"night", "silence", "paper", "cafe"}) {
                const Skeleton::Part& part = *film.FindPart(scene);
                if (part.colour.a <= 0) continue;
                // Takes two opposite corners of the film through the part's place, measured from
                // the centre. They must lie beyond half the screen on every side, give or take
                // 0.1.
                const Vector2 low = part.place * (size * -0.5f) * fit;
                const Vector2 high = part.place * (size * 0.5f) * fit, edge = Screen::Size() / 2;
                const bool covers = low.x < -edge.x + 0.1f && low.y < -edge.y + 0.1f &&
                                    high.x > edge.x - 0.1f && high.y > edge.y - 0.1f;
                EXPECT_TRUE(covers) << scene << " on " << pixels.x << "x" << pixels.y;
                ++seen;
            }
        }
    }
    // There are 19 x 3 = 57 looks. More scenes than looks must have been measured, or too many
    // were skipped as invisible for the test to mean much.
    EXPECT_GT(seen, 57);
}

struct LostAsset : StoryTest, testing::WithParamInterface<const char*> {};

// Runs once for each piece of a path below. The start must end without a mask over the screen and
// with a play button that leads to the board.
TEST_P(LostAsset, MissingAssetKeepsNobodyFromTheBoard) {
    AllowErrors("");
    LoseAssets(GetParam());
    Start();
    EXPECT_FALSE(Screens::IsMasked());
    Tap("playButton");
    EXPECT_TRUE(GameManager::UI->IsInMainBoard());
}

// The closing dot or underscore matters: "DecorationArea_1." does not touch names that go on after
// the 1, while "DecorationArea_1_" takes just those that go on with an underscore.
INSTANTIATE_TEST_SUITE_P(Story, LostAsset,
                         testing::Values("IntroVideo.", "DecorationArea_1.", "DecorationArea_1_",
                                         "Area1Atlas", "DTStoryDialogue_Core"));
}  // namespace
