/*
 * Kills a playing child process at random moments and checks that the store holds a whole frame
 * afterwards. Child and parent share a store file in a temporary folder, and the child reports its
 * coin count through a pipe after each frame. After the kill the parent starts its own engine on
 * that folder and compares the records with the last report. The next child goes on from the same
 * store.
 */
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <random>

#include "player/profile/CommonModel.h"
#include "player/saves/BaseModel.h"
#include "player/saves/SaveDataUtil.h"
#include "tests/player/PlayerTest.h"

namespace {
class KilledRun : public PlayerTest {
protected:
    // The base constructor has already started an engine on the memory store. Stopping it lets the
    // next Start use the folder, and leaves no engine running when the test forks.
    KilledRun() {
        char name[] = "/tmp/kills-XXXXXX";
        folder = mkdtemp(name);
        Stop();
    }
    // Stops the engine before its folder goes, as the base destructor would do so too late.
    ~KilledRun() override {
        Stop();
        std::filesystem::remove_all(folder);
    }

    // Each frame of the session gives a coin, a point of experience and a note of both: in the
    // store the three must always agree.
    [[noreturn]] void Play(int report) {
        Start();
        Player().Init();
        std::mt19937 chance(getpid());
        while (true) {
            const int next = Player().GetCoinNum() + 1;
            Player().AddCoin(1);
            Player().SetExp(next);
            // The length runs from 1 to 5000, so the size of the record changes from frame to
            // frame.
            Player().SetPlayerName(std::string(next % 5000 + 1, 'x'));
            // Saves in mid-frame now and then, at a point where coins, experience and name already
            // agree.
            if (chance() % 8 == 0) CommonModel::Instance().SaveToLocal(true);
            Player().SetMusic(next);
            Frame();
            // Reported after the frame, so a number in the pipe stands for a frame that was
            // completed.
            if (write(report, &next, sizeof next) != sizeof next) _exit(1);
        }
    }
};

TEST_F(KilledRun, LeavesTheLastFinishedFrameWhole) {
    std::mt19937 chance(5);
    int frames = 0;
    for (int kill = 0; kill < 200; ++kill) {
        int pipe[2];
        ASSERT_EQ(::pipe(pipe), 0);
        const pid_t player = fork();
        ASSERT_GE(player, 0);
        if (player == 0) {
            close(pipe[0]);
            Play(pipe[1]);
        }
        // With this end left open in the parent, the read loop below would not see the end of the
        // pipe after the kill.
        close(pipe[1]);
        int finished = 0;
        // Waits for a first finished frame, so the kill hits play and not the start.
        ASSERT_EQ(read(pipe[0], &finished, sizeof finished), sizeof finished);
        usleep(chance() % 4000);
        ::kill(player, SIGKILL);
        while (read(pipe[0], &finished, sizeof finished) == sizeof finished) {
        }
        close(pipe[0]);
        waitpid(player, nullptr, 0);

        Start();
        // A frame may have been saved and not yet reported.
        const int coins = Player().GetCoinNum();
        // If frame 12 was saved but the kill came before its report, finished is 11 and coins is
        // 12.
        ASSERT_GE(coins, finished);
        ASSERT_LE(coins, finished + 1);
        ASSERT_EQ(Player().GetExp(), coins);
        ASSERT_EQ(Player().GetPlayerName().size(), static_cast<std::size_t>(coins % 5000 + 1));
        ASSERT_TRUE(errors.empty()) << errors.front();
        frames = coins;
        Stop();
    }
    EXPECT_GT(frames, 200);
}
}  // namespace
