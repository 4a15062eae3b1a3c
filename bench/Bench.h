// What a row of the bench is made of. The rows are listed in Rows.cpp.
#pragma once

#include <algorithm>
#include <chrono>
#include <ctime>
#include <vector>

struct Goal {
    double bound;
    const char* unit;
    bool atMost;
    bool Met(double value) const { return atMost ? value <= bound : value >= bound; }
};

inline Goal AtMost(double bound, const char* unit) {
    return {bound, unit, true};
}
inline Goal AtLeast(double bound, const char* unit) {
    return {bound, unit, false};
}

struct Row {
    const char* name;
    double (*measure)();
    Goal goal;
};
const std::vector<Row>& Rows();

// Of all threads, so that other programs do not count.
inline double ProcessorSeconds() {
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

// The middle of several runs, in milliseconds, after one run that warms caches up. The work must
// leave a trace outside itself, or the compiler may leave it out.
template <class Work>
double Milliseconds(Work work, int runs = 15) {
    using Clock = std::chrono::steady_clock;
    work();
    std::vector<double> times;
    for (int i = 0; i < runs; ++i) {
        auto start = Clock::now();
        work();
        times.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
    }
    std::sort(times.begin(), times.end());
    return times[times.size() / 2];
}
