// How far the player came in each run of each event, as a part of its whole track.
#pragma once

#include <map>
#include <string>

class EventTracks {
public:
    // To be called now and then while the game runs.
    void Look();
    // "67% 100%", a figure a run; empty for what has no track.
    std::string Of(const std::string& feature) const;
    bool HasFinished(const std::string& feature) const;  // in any run
    // Of all runs that have begun, 0 to 1.
    double GetMean() const;

private:
    std::map<std::string, std::map<int, double>> reached;  // by feature and run
};
