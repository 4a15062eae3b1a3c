/*
 * Runs the small motion effects on a hand-moved clock and compares positions, scales and callbacks
 * with the values expected at that moment. The scene objects are mostly bare, so only the effect
 * under test moves them. Some tests cut an effect short on purpose, because what it leaves behind
 * matters as much as its course. Where a curve has to be met at an exact point, a single long
 * frame is used instead of many short ones.
 */
#include "engine/draw/DrawOrder.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/frame/Screen.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "tests/ui/widgets/WidgetsTest.h"
#include "ui/effects/UIEasyAnim.h"
#include "ui/effects/entrance/EntranceFlyObject.h"
#include "ui/effects/entrance/StarFlyObject.h"
#include "ui/effects/loops/CounterBloom.h"
#include "ui/effects/loops/LoopingEffects.h"
#include "ui/effects/skeletons/SkeletonEffects.h"
#include "ui/effects/text/TextAdapterBox.h"

namespace {
using EffectTest = WidgetsTest;

TEST_F(EffectTest, ArcsBendAsFarAsTheyAreTold) {
    Transform& icon = SceneObject::Create("icon").GetTransform();
    // Flies the icon from 0 to 1 along x and returns the height furthest from the line, with its
    // sign. The 40 frames last 0.625 seconds, so the flight of 0.5 is over when its end is
    // checked.
    const auto highest = [&](auto arc, float bend) {
        icon.SetPosition({0, 0});
        arc(icon, Vector2(1, 0), 0.5f, bend, bend);
        float top = 0;
        for (int i = 0; i < 40; ++i, Frame()) {
            const float y = icon.GetPosition().y;
            if (std::abs(y) > std::abs(top)) top = y;
        }
        EXPECT_NEAR(icon.GetPosition().x, 1, 0.001f);
        return top;
    };
    // The same bend means different things: 0.5 is a straight line for the plain arc, while 0
    // already gives the other two their curve, one upwards and one downwards.
    EXPECT_NEAR(highest(UIEasyAnim::CreateArcMoveTween, 0.5f), 0, 0.001f);
    EXPECT_NEAR(highest(UIEasyAnim::CreateArcMoveTweenConvex, 0), 0.375f, 0.01f);
    EXPECT_NEAR(highest(UIEasyAnim::CreateArcMoveTweenConcave, 0), -0.375f, 0.01f);
}

TEST_F(EffectTest, AnEntranceOfOffersThatIsCutShortLeavesAllInPlace) {
    Transform& title = SceneObject::Create("title").GetTransform();
    Transform& close = SceneObject::Create("close").GetTransform();
    Transform& offer = SceneObject::Create("offer").GetTransform();
    // At 0 the entrance is cut before its first frame, when elements may still stand in their
    // starting pose. The objects are used again in each round, so a wrong rest would carry over.
    for (const double seconds : {0.0, 0.1, 0.3}) {
        Sequence entrance = UIEasyAnim::InitOffersAppearanceSequence(title, &close, {&offer});
        if (seconds > 0) Pass(seconds);
        // Ends the sequence as completed. A player who leaves early must not find offers that are
        // shifted, small or invisible.
        entrance.Kill(true);
        for (const Transform* each : {&title, &close, &offer}) {
            EXPECT_EQ(each->GetAnchoredPosition(), Vector2()) << seconds;
            EXPECT_EQ(each->GetScale(), Vector2(1, 1)) << seconds;
            EXPECT_TRUE(each->IsActive()) << seconds;
        }
        EXPECT_EQ(offer.GetObject().Find<GroupAlpha>()->alpha, 1) << seconds;
    }
}

TEST_F(EffectTest, AnElementThatFadesInTakesTouchesOnceItCanBeReadOrItsFadeIsCutShort) {
    Image& offer = SceneObject::Create("offer").Add<Image>();
    // Asks for the first graphic at the offer's place, as a touch would, and not for a flag on the
    // offer.
    const auto isTouched = [&] {
        const auto hit = Scene::GraphicsAt(Screen::FromWorld(offer.GetTransform().GetPosition()));
        return !hit.empty() && hit.front() == &offer;
    };
    for (const double cutAfter : {0.0, 0.2, 0.6, 5.0}) {
        // The element takes touches from an alpha of 0.5 on. The loop compares both in every
        // frame, so a touch let through one frame too early fails.
        Tween fade = UIEasyAnim::InitFadeInSequence({&offer.GetTransform()}, 0.5f, 0.4f);
        for (double passed = 0; passed < cutAfter; passed += 1.0 / 64, Frame())
            EXPECT_EQ(isTouched(), offer.GetObject().Find<GroupAlpha>()->alpha >= 0.5f) << passed;
        EXPECT_EQ(isTouched(), cutAfter > 1) << cutAfter;
        // Stops the fade where it is, without completing it. Touches have to be free all the same,
        // or the element would stay dead for good.
        fade.Kill();
        EXPECT_TRUE(isTouched()) << cutAfter;
    }
}

TEST_F(EffectTest, EndedBreathingFinishesItsCycle) {
    auto& breath = SceneObject::Create("breath").Add<UIBreatheEffect>();
    breath.maxSize = 1.2f, breath.minSize = 0.9f, breath.cycleInterval = 0.5f;
    breath.StartBreathe();
    Pass(0.2);
    // Called while the object is still growing. It goes on to its largest size of 1.2, then
    // shrinks to 0.9 and rests there instead of jumping.
    breath.EndBreathe();
    Pass(0.2);
    EXPECT_NEAR(breath.GetTransform().GetScale().x, 1.2f, 0.02f);
    Pass(3);
    EXPECT_FLOAT_EQ(breath.GetTransform().GetScale().x, 0.9f);
    EXPECT_FALSE(Motion::IsTweening(breath.GetObject()));
}

TEST_F(EffectTest, AShakeDiesAwayAndRestsWhereItBegan) {
    auto& shaker = SceneObject::Create("shaker").Add<ObjectShaker>();
    shaker.GetTransform().SetLocalPosition({5, 5});
    shaker.positionShake = {12, 0};
    shaker.cycleTime = 1, shaker.loop = false;
    shaker.OnInit();
    // One frame as long as a quarter of the cycle lands exactly on the peaks and on the middle of
    // the swing.
    const auto after = [&](double seconds) {
        Frame(seconds);
        return shaker.GetTransform().GetLocalPosition().x;
    };
    EXPECT_NEAR(after(0.25), 5 + 12, 0.01f);
    EXPECT_NEAR(after(0.25), 5, 0.01f);
    EXPECT_NEAR(after(0.25), 5 - 12, 0.01f);
    after(0.25);
    // Each of six swings loses a sixth of 12, so the second reaches 10, and x is 15. After the
    // last one the object rests at 5, where it began, and not at 0.
    EXPECT_NEAR(after(0.25), 5 + 10, 0.01f) << "the second of six swings";
    Pass(5);
    EXPECT_FLOAT_EQ(shaker.GetTransform().GetLocalPosition().x, 5);
}

TEST_F(EffectTest, OnlyDigitsThatChangeBloom) {
    auto& counter = Make<CounterBloom>();
    counter.OnInit(99);
    // Counts the digits in bloom right after the change, then waits until they are done, so the
    // next count does not include them.
    const auto blooming = [&](int number) {
        counter.TextNumChange(number);
        int count = 0;
        for (SceneObject* each : counter.GetObject().GetChildren())
            count += each->GetName() == "charText" && each->IsActive();
        Pass(0.5);
        return count;
    };
    // From 99 to 100 all three places differ, the new one included; from 100 to 101 only the last
    // does.
    EXPECT_EQ(blooming(100), 3);
    EXPECT_EQ(counter.outputText->GetText(), "100");
    EXPECT_EQ(blooming(101), 1);
    EXPECT_EQ(blooming(101), 0);
}

TEST_F(EffectTest, ATokenJumpsIntoItsEntranceWhichBounces) {
    auto& token = Make<NormalEntranceFlyObject>();
    Transform& entrance = SceneObject::Create("entrance").GetTransform();
    std::string told;
    token.OnInit("", 1);
    EXPECT_FALSE(token.flyText->GetObject().IsActiveSelf());
    token.OnInit("", 2);
    EXPECT_EQ(token.flyText->GetText(), "+2");
    token.onFlyObjectReach.Add(On(&hearer, [&] { told += "reached "; }));
    token.onAllAnimComplete.Add(On(&hearer, [&] { told += "done "; }));
    // The token jumps first and then flies. On arrival it hides its body and reports "reached";
    // "done" waits until the entrance has finished its bounce and is back at scale 1.
    token.ShowFlyToTargetAnim({-250, -20}, {}, &entrance, 0.2f);
    Pass(0.9);
    EXPECT_GT(token.body->GetLocalPosition().y, 50) << "in its jump";
    EXPECT_EQ(told, "");
    Pass(0.25);
    EXPECT_EQ(told, "reached ");
    EXPECT_FALSE(token.body->GetObject().IsActiveSelf());
    Pass(0.5);
    EXPECT_EQ(told, "reached done ");
    EXPECT_FLOAT_EQ(entrance.GetScale().x, 1);

    // Flies without an entrance to bounce, which has to work too. The record stays as it was
    // because the listeners were good for one flight only.
    token.ShowFlyToTargetAnim({-250, -20}, {}, nullptr, 0);
    Pass(2);
    EXPECT_EQ(told, "reached done ") << "a new flight begins without the old listeners";
}

TEST_F(EffectTest, APropWobblesAroundItsPlace) {
    Transform& prop = SceneObject::Create("prop").GetTransform();
    prop.SetAnchoredPosition({100, 50});
    prop.SetScale(2);
    Sequence wobble = SkeletonDragTween::Create(prop, prop, prop);
    // The first pose is set by Create itself, before a frame runs. The scale multiplies the prop's
    // own 2 and does not replace it.
    EXPECT_FLOAT_EQ(prop.GetAngles().z, -4);
    EXPECT_FLOAT_EQ(prop.GetScale().x, 2 * 1.069f);
    // A frame of almost no length gets the sequence going, so that the next ones measure from its
    // start.
    Frame(0.0001);
    Frame(0.1667 / 2);
    // Half of a step of 0.1667 seconds: (-4 + 7.5) / 2 is 1.75.
    EXPECT_NEAR(prop.GetAngles().z, 1.75f, 0.1f) << "half-way between -4 and 7.5";
    Frame(0.1667 / 2);
    EXPECT_NEAR(prop.GetAngles().z, 7.5f, 0.1f);
    Pass(10);
    // The wobble runs without end, so its moves must not add up and carry the prop away.
    EXPECT_NEAR(prop.GetAnchoredPosition().x, 100, 1);
    EXPECT_TRUE(wobble.IsRunning());
}

TEST_F(EffectTest, ASpeechBoxIsAsLargeAsItsText) {
    auto& bubble = Make<TextAdapterBox>();
    Text& text = *bubble.text;
    text.SetFontSize(40);
    text.SetText("short");
    bubble.Refresh();
    // The least size of the box. A short text keeps its own width within it.
    EXPECT_EQ(bubble.box->GetSize(), Vector2(600, 190));
    EXPECT_EQ(text.GetTransform().GetLocalPosition(), Vector2(0, 0));
    EXPECT_FLOAT_EQ(text.GetTransform().GetWidth(), text.GetPreferredSize().x);

    std::string words;
    for (int i = 0; i < 60; ++i) words += "many words ";
    text.SetText(words);
    bubble.Refresh();
    // A long text is wrapped at 580, which leaves 20 of the box's 600. The box then grows to the
    // text's height plus 100, but not beyond 1000.
    EXPECT_FLOAT_EQ(text.GetTransform().GetWidth(), 580);
    EXPECT_GT(text.GetLineCount(), 5);
    EXPECT_FLOAT_EQ(bubble.box->GetHeight(), std::min(text.GetPreferredHeight(580) + 100, 1000.0f));
}

TEST_F(EffectTest, AControlledFigurePlaysItsStartingClipOnce) {
    // A plain skeleton repeats its clip, three times in 1.05 seconds. With the control it plays
    // once, whichever of the two components the layout names first, since either may be set up
    // before the other.
    const std::pair<const char*, int> cases[] = {
        {"<Skeleton startingClip='idle'/>", 3},
        {"<Skeleton startingClip='idle' also='SkeletonGraphicControl'/>", 1},
        {"<SkeletonGraphicControl startingClip='idle' also='Skeleton'/>", 1}};
    for (const auto& [layout, expected] : cases) {
        SceneObject& figure = *Layout::Build(layout, "test", nullptr);
        int plays = 0;
        figure.Find<Skeleton>()->GetCurrent().OnComplete(On(hearer, [&] { ++plays; }));
        Pass(1.05);
        EXPECT_EQ(plays, expected) << layout;
        figure.Destroy();
    }
}

TEST_F(EffectTest, AStarIsDrawnAboveItsSparksAndTheyAboveItsTrail) {
    auto& star = Make<StarFlyObject>();
    // Both layers are set in turn on the same star. Sparks and trail have to move along with it
    // and keep their steps of one below: 24, 23, 22.
    star.SetMapFlyLayer();
    star.SetDecorationFlyLayer();
    EXPECT_EQ(star.starCanvas->Find<DrawOrder>()->order, 24);
    EXPECT_EQ(star.ps->Find<DrawOrder>()->order, 23);
    EXPECT_EQ(star.tr->Find<DrawOrder>()->order, 22);
}
}  // namespace
