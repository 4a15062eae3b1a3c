// The platform's games service and its own rating sheet.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/services/ServiceAnswer.h"

class GamesClient {
public:
    virtual ~GamesClient() = default;
    virtual void SignIn(Action<ServiceAnswer> answer) = 0;
    // Each achievement and whether it is complete; none when the list cannot be had.
    using Achievements = std::vector<std::pair<std::string, bool>>;
    virtual void ListAchievements(Action<std::optional<Achievements>> answer) = 0;
    virtual void Complete(const std::string& achievement, Action<ServiceAnswer> answer) = 0;
};

class ReviewClient {
public:
    virtual ~ReviewClient() = default;
    // Whether the player may be asked now; must have succeeded before the sheet is shown.
    virtual void Request(Action<ServiceAnswer> answer) = 0;
    // Done when the sheet is closed; nobody learns whether the player rated.
    virtual void Show(Action<ServiceAnswer> answer) = 0;
};
