// The tab "Model": every saved model by name, and the chosen one's record as JSON. The text is a
// snapshot, taken again when the model is pressed or the tab is entered.
#pragma once

#include <map>
#include <string_view>

#include "debug/frame/ScrollableDebuggerWindowBase.h"

class ILocalDebounceSave;

class ModelWindow : public ScrollableDebuggerWindowBase {
public:
    static constexpr std::size_t BlockSize = 4096;  // bytes

    void OnEnter() override;
    void ShowModel(const std::string& name);
    // Blocks end after a line break where they hold one, and never inside a letter.
    static std::vector<std::string> CutIntoBlocks(std::string_view text);

private:
    bool UseOuterScrollView() const override { return false; }
    void OnDrawScrollableWindow(DebugPage& page) override;
    void DrawModels(DebugPage& page);

    std::map<std::string, ILocalDebounceSave& (*)()> modelTypes;
    std::string selectedModel;
    std::vector<std::string> dataBlocks;
    bool isDataNew = false;
};
