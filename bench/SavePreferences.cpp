// One frame's save of all 79 models, each an entry of some hundred bytes, into the store on disk.
#include <unistd.h>

#include <filesystem>

#include "bench/Bench.h"
#include "engine/services/Preferences.h"

double SavePreferences() {
    const auto folder =
        std::filesystem::temp_directory_path() / ("bench-" + std::to_string(getpid()));
    double time = 0;
    {
        PreferenceStore store((folder / "player.db").string());
        int round = 0;
        time = Milliseconds(
            [&] {
                ++round;
                for (int i = 0; i < 79; ++i) {
                    const char sign = static_cast<char>('a' + round % 26);
                    store.SetText("MP.Model" + std::to_string(i), std::string(300 + i * 5, sign));
                }
                if (!store.Save()) throw std::runtime_error("the store cannot be written");
            },
            200, RealSeconds);
    }
    std::filesystem::remove_all(folder);
    return time;
}
