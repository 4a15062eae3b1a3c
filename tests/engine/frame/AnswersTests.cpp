/*
 * Checks that answers to questions and to finished work come on the main thread, in order and not
 * before a later frame, and what stopping does to work under way. The AnswersTest cases run twice,
 * with worker threads and without, and must not be able to tell the difference. Time passes only
 * through Frame, which begins a clock frame and then delivers. The two tests on leaving the
 * program start the threads themselves.
 */
#include "engine/frame/Answers.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "engine/base/EngineLog.h"
#include "engine/frame/Clock.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
struct AnswersTest : testing::TestWithParam<Answers::Workers> {
    AnswersTest() { Answers::Start(GetParam()); }
    // Some tests have stopped the answers already, so stopping twice must do no harm.
    ~AnswersTest() override { Answers::Stop(); }
    static void Frame() {
        // Has to come first: an answer waits for a later frame than the one it was asked in, and a
        // delivery without a new frame brings nothing.
        Clock::BeginFrame();
        Answers::Deliver();
    }
    template <class Done>
    static void FramesUntil(Done done) {
        // Gives up after 5000 rounds so that a lost answer fails the test instead of hanging it.
        // The caller has to check the condition again.
        for (int i = 0; i < 5000 && !done(); ++i) {
            Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
};

TEST_P(AnswersTest, ComeInALaterFrameInTheirOrderThoughOneFails) {
    AllowErrors("answer: expected by the test");
    std::string heard;
    Living asker;
    Answers::Later(On(&asker, [&] { heard += "a"; }));
    Answers::Later(On(&asker, [&] {
        heard += "b";
        // Asked during a delivery, so it belongs to the next frame and not to the one being handed
        // out. The exception after it must neither undo this question nor keep "c" from coming.
        Answers::Later(On(&asker, [&] { heard += "d"; }));
        throw std::runtime_error("expected by the test");
    }));
    Answers::Later(On(&asker, [&] { heard += "c"; }));
    Answers::Deliver();
    EXPECT_EQ(heard, "");  // still the frame of the question
    Frame();
    EXPECT_EQ(heard, "abc");
    Frame();
    EXPECT_EQ(heard, "abcd");
}

TEST_P(AnswersTest, WorkIsAnsweredOnTheMainThreadAlsoWhenItFails) {
    AllowErrors("work: expected by the test");
    Living asker;
    int answers = 0;
    // Shared, because work and answer run at different times and perhaps on different threads.
    auto result = std::make_shared<int>(0);
    const auto thread = std::this_thread::get_id();
    Answers::Work([result] { *result = 42; }, On(&asker, [&, result] {
                      EXPECT_EQ(*result, 42);
                      EXPECT_EQ(thread, std::this_thread::get_id());
                      ++answers;
                  }));
    Answers::Work([] { throw std::runtime_error("expected by the test"); },
                  On(&asker, [&] { ++answers; }));
    // Holds without threads too: the answer never comes from within the call that asks for the
    // work.
    EXPECT_EQ(answers, 0);
    std::string logged;
    EngineLog::Heard().Add(On(&asker, [&](LogLevel, const std::string& line) {
        EXPECT_EQ(thread, std::this_thread::get_id());
        logged = line;
    }));
    FramesUntil([&] { return answers == 2; });
    EXPECT_EQ(logged, "work: expected by the test");
    EXPECT_EQ(answers, 2);
}

TEST_P(AnswersTest, StoppingDropsWhatIsUnderWay) {
    Living asker;
    bool heard = false;
    for (int i = 0; i < 20; ++i) Answers::Work([] {}, On(&asker, [&] { heard = true; }));
    Answers::Stop();
    Frame();
    EXPECT_FALSE(heard);
}

TEST_P(AnswersTest, UploadsArriveThoughTheGameEnds) {
    auto arrived = std::make_shared<std::atomic<int>>(0);
    for (int i = 0; i < 3; ++i)
        Answers::Work([arrived] { ++*arrived; }, {}, Answers::Lane::Uploads);
    Answers::Stop();
    Answers::FinishUploads();
    EXPECT_EQ(*arrived, 3);
}

TEST(AnswersAtExit, AnUploadThatHangsIsGivenUpAfterASecond) {
    using Time = std::chrono::steady_clock;
    Answers::Start(Answers::Workers::Threads);
    std::atomic<bool> hangs = true;
    // Ends only once the program says it is stopping, so nothing but giving up can end the wait
    // for it.
    const auto hang = [&hangs] {
        while (!Answers::IsStopping()) std::this_thread::sleep_for(std::chrono::milliseconds(5));
        hangs = false;
    };
    Answers::Work(hang, {}, Answers::Lane::Uploads);
    const auto end = Time::now();
    Answers::Stop();
    // Stop alone must not wait for uploads or tell them to end. That is left to FinishUploads.
    EXPECT_TRUE(hangs) << "the window is still there";
    Answers::FinishUploads();
    EXPECT_LT(Time::now() - end, std::chrono::seconds(3));
}

TEST(AnswersAtExit, WorkersDoNotKeepTheProgramAlive) {
    auto leave = [] {
        // If leaving hangs, the signal ends the child process and the exit code is wrong, so the
        // test fails instead of waiting forever.
        alarm(10);
        Answers::Start(Answers::Workers::Threads);
        std::this_thread::sleep_for(std::chrono::milliseconds(20));  // until they wait for work
        std::exit(3);
    };
    EXPECT_EXIT(leave(), testing::ExitedWithCode(3), "");
}

INSTANTIATE_TEST_SUITE_P(Workers, AnswersTest,
                         testing::Values(Answers::Workers::None, Answers::Workers::Threads));
}  // namespace
