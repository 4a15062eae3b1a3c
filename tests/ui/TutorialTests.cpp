/*
 * Shows a tutorial whose panels pop in one after another and checks that touches, darkness and its
 * callbacks keep step with them. The fixture loads the tutorial from its layout and gives it
 * exactly three panels. Show raises the global mask, the panels grow in turn, and only when they
 * all stand does the mask fall and a close count.
 */
#include "engine/assets/Assets.h"
#include "engine/draw/Image.h"
#include "engine/draw/Pictures.h"
#include "guide/layer/MergeGuideBg.h"
#include "tests/harness/Darkness.h"
#include "tests/ui/UITest.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"
#include "ui/tutorials/ActivityTutorialBase.h"

namespace {
// Records the two hooks in the order of their calls, so a hook that runs twice or too early shows
// in the text.
class CakeTutorial : public ActivityTutorialBase {
public:
    FIELDS_AFTER(CakeTutorial, ActivityTutorialBase)
    std::string told;

protected:
    void OnShow() override { told += "show "; }
    void OnClose() override { told += "close "; }
};

struct Tutorials : UITest {
    Tutorials() {
        Scene::Register<CakeTutorial>();
        AssetRequest request = Assets::InstantiateNow("CakeTutorial", &Scene::Root());
        tutorial = request.GetObject()->Find<CakeTutorial>();
        // The layout may hold fewer or more panels than three. Filling up and then cutting gives
        // the tests fixed indexes and a fixed length of the entrance.
        while (tutorial->guides.size() < 3)
            tutorial->guides.push_back(
                &SceneObject::Create("guide", &tutorial->GetObject()).GetTransform());
        tutorial->guides.resize(3);
    }
    Ref<CakeTutorial> tutorial;
};
}  // namespace

TEST_F(Tutorials, PanelsPopInOneAfterAnotherAndTouchesWait) {
    // The second round starts from a closed tutorial, so scales or flags left by the first would
    // show.
    for (int showing = 0; showing < 2; ++showing) {
        tutorial->Show();
        EXPECT_FALSE(tutorial->GetObject().IsActive());
        EXPECT_TRUE(UI().GlobalMaskPanelIsShown());
        Pass(0.4 + 0.12 + 0.1);  // the second panel grows
        EXPECT_GT(tutorial->guides[1]->GetScale().x, 0);
        EXPECT_EQ(tutorial->guides[2]->GetScale().x, 0);
        // Comes too early and has to be ignored. It adds no "close" to the record either, which
        // holds one for each round.
        tutorial->Close();
        EXPECT_TRUE(tutorial->GetObject().IsActive()) << "not before all panels stand";
        Pass(0.24 + 0.1);
        EXPECT_TRUE(UI().GlobalMaskPanelIsShown());
        Pass(0.25);
        EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
        for (auto& guide : tutorial->guides) EXPECT_EQ(guide->GetScale().x, 1);
        tutorial->backButton->Press();
        Pass(0.1);
        EXPECT_FALSE(tutorial->GetObject().IsActive());
    }
    EXPECT_EQ(tutorial->told, "show close show close ");
}

TEST_F(Tutorials, TheScreenStaysDarkFromALessonToThePageThatFollows) {
    tutorial->OnRelease();
    tutorial->blurBackImage->GetObject().SetActive(false);
    auto& mask = SceneObject::Create("mask", &Scene::Root()).Add<MergeGuideBg>();
    SceneObject& dim = tutorial->backButton->GetObject();
    // The tutorial's back button serves as its dark backdrop here, so it needs a picture and the
    // size of the whole screen.
    dim.FindOrAdd<Image>().SetPicture(Pictures::Find("GeneralAtlas[dim-deep]"));
    for (SceneObject* each : {&mask.GetObject(), &tutorial->GetObject(), &dim})
        each->GetTransform().FillParent();
    const auto expectDark = [this](double seconds) {
        for (double passed = 0; passed < seconds; passed += 1.0 / 64) {
            Frame();
            EXPECT_NEAR(DarknessOfScreen(), 0.8f, 0.07f) << passed;
        }
    };
    mask.SetAlpha(0.75f);
    Dusk::Hold(0.5f);
    // The mask fades within 0.2 seconds, but the tutorial comes after 0.3. In between the held
    // dusk alone has to keep the screen dark.
    Dusk::Add(mask, Motion::Fade(mask, 0, 0.2f));
    expectDark(0.3);  // the page is being loaded
    tutorial->Show();
    expectDark(0.6);
}

TEST_F(Tutorials, TouchesAreFreeWhenItsScreenGoesInTheMiddle) {
    tutorial->OnRelease();
    tutorial->Show();
    // The mask would fall only after about 1.2 seconds, so half a second is in the middle of the
    // entrance. Release and destruction both have to free the touches there.
    Pass(0.5);
    tutorial->OnRelease();
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
    tutorial->Show();
    Pass(0.5);
    tutorial->GetObject().Destroy();
    Frame();
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
}
