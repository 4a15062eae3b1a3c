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

// With what the work waits for: the disk, the graphics card.
inline double RealSeconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch())
        .count();
}

// The middle of several runs, in milliseconds, after one run that warms caches up. The work must
// leave a trace outside itself, or the compiler may leave it out.
template <class Work>
double Milliseconds(Work work, int runs = 15, double (*seconds)() = ProcessorSeconds) {
    work();
    std::vector<double> times;
    for (int i = 0; i < runs; ++i) {
        const double start = seconds();
        work();
        times.push_back((seconds() - start) * 1000);
    }
    std::sort(times.begin(), times.end());
    return times[times.size() / 2];
}
