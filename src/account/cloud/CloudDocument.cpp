/*
 * Builds the cloud document from the player's present state and reads one back, as a short
 * summary, as a stamp or as the whole save. Make and SummaryOfThisDevice share the same figures,
 * so a document's summary can be compared field by field with the device's. The readers take any
 * field as missing, null, a number or a text, and only ReadSave throws when its field is of no
 * use.
 */
#include "account/cloud/CloudDocument.h"

#include <charconv>

#include "engine/base/Numbers.h"
#include "engine/frame/Device.h"
#include "framework/util/AES.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/DecorationRecords.h"
#include "player/saves/SaveDataUtil.h"
#include "services/account/PlayerLoginModel.h"
#include "tables/GameConfig.h"

namespace {
constexpr const char* StampName = "TimeStamp";

const Json* Find(const Json::Object& document, std::string_view name) {
    for (auto& [field, value] : document)
        if (field == name) return &value;
    return nullptr;
}

// Stores give numbers back as such or as texts.
std::int64_t ReadNumber(const Json::Object& document, std::string_view name,
                        std::int64_t damaged = 0) {
    // A missing or null field is 0 even where the caller names another value for damage: nothing
    // was written there, so nothing is damaged.
    const Json* value = Find(document, name);
    if (!value || value->IsNull()) return 0;
    if (const auto number = value->AsWhole()) return *number;
    const std::string* text = value->AsText();
    if (!text) return damaged;
    std::int64_t number = 0;
    const char* end = text->data() + text->size();
    const auto read = std::from_chars(text->data(), end, number);
    // The whole text must be a number that fits: "12a" stops before the end, and an empty or too
    // large one sets an error, so all three give `damaged`.
    return read.ec == std::errc() && read.ptr == end ? number : damaged;
}

std::string ReadText(const Json::Object& document, std::string_view name) {
    const Json* value = Find(document, name);
    return value && value->AsText() ? *value->AsText() : "";
}
}  // namespace

SyncAccountDataBriefData CloudDocument::SummaryOfThisDevice() {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    const DecorationRecords& map = DecorationRecords::Get();
    // Filled by position, so the order must be that of the struct's fields. The time is that of
    // the last recorded upload, not the present one.
    return {player.GetExp(),        PlayerLoginModel::Instance().GetLastSaveDataTime(),
            player.GetCoinNum(),    player.GetDiamondNum(),
            map.DecorationAreaID(), map.GetHighestDecoratedDecorateItemID(),
            Device::AppVersion()};
}

Json::Object CloudDocument::Make(std::int64_t timeStamp) {
    const SyncAccountDataBriefData own = SummaryOfThisDevice();
    return {{"SaveFile", AES::Encrypt(SaveDataUtil::SaveToString(), GameConfig::EncryptPW())},
            {StampName, timeStamp},
            {"PlayerName", GameManager::PlayerData->GetPlayerName()},
            {"PlayerExp", own.playerExp},
            {"GUID_Short", PlayerLoginModel::Instance().GetGUIDShort()},
            {"CoinNum", own.coinNum},
            {"DiamondNum", own.diamondNum},
            {"DecorationAreaID", own.DecorationAreaID},
            {"DecorateItemID", own.DecorateItemID},
            {"Version", own.version}};
}

SyncAccountDataBriefData CloudDocument::ReadSummary(const Json::Object& document) {
    const auto number = [&](const char* name) { return Saturated(ReadNumber(document, name)); };
    return {
        number("PlayerExp"),          ReadNumber(document, StampName, -1), number("CoinNum"),
        number("DiamondNum"),         number("DecorationAreaID"),          number("DecorateItemID"),
        ReadText(document, "Version")};
}

DocumentStore::Condition CloudDocument::Stamp(const Json::Object& document) {
    const Json* stamp = Find(document, StampName);
    if (!stamp || stamp->IsNull()) return {StampName, ""};
    // Takes the value as it is stored, not as ReadNumber understands it, so that even a copy with
    // a damaged stamp can be named as the one to replace.
    return {StampName, stamp->AsText() ? *stamp->AsText() : stamp->Write()};
}

std::string CloudDocument::ReadSave(const Json::Object& document) {
    const std::string save = ReadText(document, "SaveFile");
    // ReadText gives "" for a field that is missing or no text, so those end here too, before
    // anything is deciphered.
    if (save.empty()) throw JsonError("the document holds no save");
    return AES::Decrypt(save, GameConfig::EncryptPW());
}
