/*
 * Counts taps and then compares the player's name, whatever its case, with one setting after the
 * other; the first match decides.
 */
#include "debug/frame/DebuggerTrigger.h"

#include <cctype>

#include "debug/frame/DebuggerComponent.h"
#include "debug/tools/TestSaves.h"
#include "framework/core/GameManager.h"
#include "framework/util/Settings.h"
#include "player/PlayerDataComponent.h"

namespace {
constexpr int TapsToAct = 10;

// A release build discards the body of TriggerClick and leaves this without a caller, hence the
// attribute. The cast is needed because std::tolower does not accept negative values.
[[maybe_unused]] std::string Lower(std::string text) {
    for (char& letter : text) letter = std::tolower(static_cast<unsigned char>(letter));
    return text;
}

[[maybe_unused]] bool PlayerHasNameOf(std::string_view setting) {
    const std::string name = Settings::Get(setting);
    return !name.empty() && Lower(name) == Lower(GameManager::PlayerData->GetPlayerName());
}
}  // namespace

void DebuggerTrigger::TriggerClick() {
    if constexpr (IsDeveloperBuild) {
        auto* console = GameManager::GetGameComponent<DebuggerComponent>();
        // Taps without a console are not counted. The count is not set back, so the eleventh tap
        // acts just like the tenth.
        if (!console || ++debugClickTime < TapsToAct) return;
        if (PlayerHasNameOf("console.developerName")) {
            GameManager::PlayerData->SetHasOpenDebug(true);
            console->SetActiveWindow(true);
        } else if (PlayerHasNameOf("console.preparedSaveName")) {
            TestSaves::LoadAndQuit("lv15_1_fake", SaveDataUtil::GameTime::AsSaved);
        } else {
            console->SetActiveWindow(false);
        }
    }
}
