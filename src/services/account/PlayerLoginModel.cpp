/*
 * Keeps the save's short id and the account it is bound to. Bind and Unbind store the binding, and
 * GetUserID believes it only while the same account is signed in.
 */
#include "services/account/PlayerLoginModel.h"

#include <cstdio>

#include "engine/base/Chance.h"
#include "engine/services/Services.h"
#include "engine/services/SignIn.h"

const std::string& PlayerLoginModel::GetGUIDShort() {
    if (Data.guidShort.empty()) {
        // Two halves of four hex digits and the closing zero fill the nine bytes: 0x1a and 0xbeef
        // give "001abeef".
        char text[9];
        std::snprintf(text, sizeof text, "%04x%04x", Chance::Range(0, 0x10000),
                      Chance::Range(0, 0x10000));
        Change(Data.guidShort, text);
    }
    return Data.guidShort;
}

std::string PlayerLoginModel::GetUserID() const {
    const auto& client = Services::Get().signIn;
    const auto account = client ? client->GetCurrent() : std::nullopt;
    return account && account->id == Data.UserID ? Data.UserID : "";
}

void PlayerLoginModel::Bind(const std::string& userID, const std::string& userName,
                            LoginType type) {
    Data.UserID = userID;
    Data.loginSdkNameType = type;
    // The first name stays: neither binding another account nor Unbind replaces it.
    if (Data.UserName.empty()) Data.UserName = userName;
    SaveToLocal();
}

void PlayerLoginModel::Unbind() {
    Data.UserID.clear();
    Data.loginSdkNameType = LoginType::None;
    SaveToLocal();
}

Action<> PlayerLoginModel::Import(const WholeSave& save, SaveVersion version) {
    // The copy is taken while Import runs, before replace() overwrites Data. The action then puts
    // the account fields back and saves.
    return On(this, [this, own = Data, replace = BaseModel::Import(save, version)] {
        replace();
        Data.UserID = own.UserID;
        Data.UserName = own.UserName;
        Data.loginSdkNameType = own.loginSdkNameType;
        SaveToLocal();
    });
}
