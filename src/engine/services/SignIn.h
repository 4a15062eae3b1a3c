// Accounts: the player chooses one of the platform, whose token then signs in to the backend.
#pragma once

#include <optional>
#include <string>

#include "engine/base/Action.h"
#include "engine/base/Listeners.h"
#include "engine/services/ServiceAnswer.h"

struct Account {
    std::string id;
    std::string name;
    bool operator==(const Account&) const = default;
};

class SignInClient {
public:
    virtual ~SignInClient() = default;
    // Lets the player choose; the text is the account's token.
    virtual void ChooseAccount(Action<ServiceAnswer, std::string> answer) = 0;
    // Forgets the last choice, so that the player is asked again.
    virtual void ForgetChoice() = 0;

    virtual void SignIn(const std::string& token, Action<ServiceAnswer, Account> answer) = 0;
    virtual std::optional<Account> GetCurrent() const = 0;
    virtual void SignOut() = 0;
    Listeners<> onChange;
};
