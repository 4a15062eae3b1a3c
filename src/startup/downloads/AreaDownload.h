// The download of what the map's areas lack, at the start of the game.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/base/Ref.h"

struct DownloadFailureEventArgs;
struct DownloadSuccessEventArgs;

class AreaDownload : public Living {
public:
    static constexpr float LongestWait = 15;  // seconds; what is under way then goes on

    // What has to be downloaded. Nothing without a network.
    static std::vector<std::string> FindMissing();

    void Start(const std::vector<std::string>& addresses);
    // Each has come or failed.
    bool IsSettled() const { return waiting.empty(); }
    void OnSettled() const;
    // The next run tries the other content network.
    void OnTimeOut() const;

private:
    void Settle(const std::string& address, bool success);
    std::set<std::string> waiting;
};
