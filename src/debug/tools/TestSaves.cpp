/*
 * Moves whole saves between the game and enciphered files, mails one in clear, or wipes
 * everything. Export and LoadAndQuit share the folder, the naming rule and the password, so what
 * one writes the other can read. Loading and wiping both end in App::Quit, but loading quits only
 * after the save was taken over.
 */
#include "debug/tools/TestSaves.h"

#include <filesystem>
#include <fstream>

#include "engine/base/EngineLog.h"
#include "engine/frame/Device.h"
#include "engine/frame/Engine.h"
#include "engine/services/Preferences.h"
#include "framework/steps/TaskComponent.h"
#include "framework/util/AES.h"
#include "framework/util/Settings.h"
#include "services/account/SupportMail.h"
#include "tables/GameConfig.h"

namespace {
std::filesystem::path Folder() {
    const std::string folder = Settings::Get("console.saves");
    return folder.empty() ? Device::DataFolder() + "/saves" : folder;
}

// Empty, and so not to be opened, for a name that could lead out of the folder.
std::string FileOf(const std::string& name) {
    // Takes unsigned char because std::isalnum is undefined for negative values. "run_2" passes;
    // "../run" fails at its first dot.
    const auto isPlain = [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-'; };
    if (name.empty() || !std::all_of(name.begin(), name.end(), isPlain)) return "";
    return Folder() / (name + ".save");
}
}  // namespace

bool TestSaves::Export(const std::string& name) {
    std::error_code ignored;  // opening the file fails, and tells
    std::filesystem::create_directories(Folder(), ignored);
    const std::string text = AES::Encrypt(SaveDataUtil::SaveToString(), GameConfig::EncryptPW());
    // A refused name gives an empty path, so the stream fails to open and the error branch below
    // reports it.
    std::ofstream file(FileOf(name));
    // The flush brings a write error, such as a full disk, to light before the stream is tested.
    file << text << std::flush;
    if (file)
        EngineLog::Info("The save was written to {0}", FileOf(name));
    else
        EngineLog::Error("The save {0} cannot be written into {1}", name, Folder().string());
    return file.good();
}

bool TestSaves::LoadAndQuit(const std::string& name, SaveDataUtil::GameTime time) {
    std::ifstream file(FileOf(name));
    if (!file) {
        EngineLog::Warning("There is no save {0} in {1}", name, Folder().string());
        return false;
    }
    std::string text;
    // Reads up to the first white space, so a line break at the end of the file does no harm.
    file >> text;
    try {
        text = AES::Decrypt(text, GameConfig::EncryptPW());
    } catch (const CipherError& error) {
        EngineLog::Error("This save cannot be read, nothing was changed: {0}", error.what());
        return false;
    }
    // Reached only with deciphered text; a CipherError has returned before the player's data is
    // touched.
    if (!SaveDataUtil::LoadFromString(text, time, SaveDataUtil::StoreRest::Delete)) return false;
    App::Quit();
    return true;
}

void TestSaves::Mail() {
    const std::string mailbox = Settings::Get("console.mailbox");
    if (mailbox.empty()) return;
    constexpr const char* Subject =
        "Murmelvale 报错啦 <请输入问题标签并把这个标签名告知程序以做区分>";
    SupportMail::Write(mailbox, Subject, SaveDataUtil::SaveToString());
}

void TestSaves::ClearAllAndQuit() {
    GameManager::Task->OnReset();
    // In place of saving, so that nothing is written after it.
    App::SetLastWork([] {
        Preferences::DeleteAll();
        Preferences::Save();
    });
    // Comes last, since the wiping has to be registered before the game begins to quit.
    App::Quit();
}
