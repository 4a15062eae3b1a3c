// Reads the tables of the game. One that does not come is asked for again; when that is in vain
// too, the player is told and can try again.
#pragma once

#include <string>

#include "engine/base/Action.h"

class TableLoading : public Living {
public:
    static constexpr float SecondsBetweenAttempts = 20;

    // Reads all that have no record yet.
    void Start();
    // The name of the first table without a record; empty when all are there.
    static std::string FirstMissing();

private:
    void OnFailure(const std::string& table);
    void AskPlayer(const std::string& table);

    int attempts = 0;
    bool isAsking = false;
};
