/*
 * Lists the saved models and shows the chosen one's record as JSON. OnEnter gathers the names with
 * functions that give the models; ShowModel turns one into text and cuts it into blocks, which
 * each drawing then puts out as labels. Drawing does not read the model again, so the text stays
 * as it was when taken.
 */
#include "debug/watch/ModelWindow.h"

#include "engine/data/Json.h"
#include "engine/data/RecordText.h"
#include "events/battleboard/BattleBoardActivityModel.h"
#include "events/bingo/WC26ActivityModel.h"
#include "gifts/dated/DatedGifts.h"
#include "player/saves/SaveDataUtil.h"

namespace {
constexpr float ListShare = 0.45f;

// Those of a whole save, and those that stay on the device.
std::vector<ModelKind> EveryModel() {
    std::vector<ModelKind> kinds = AllModels();
    kinds.insert(kinds.end(),
                 {ModelKind::Of<BattleBoardActivityModel>(), ModelKind::Of<WC26ActivityModel>(),
                  ModelKind::Of<AnniversarySecondModel>()});
    return kinds;
}

bool ContinuesLetter(char byte) {
    // In UTF-8 the second and later bytes of a letter have the form 10xxxxxx.
    return (byte & 0xC0) == 0x80;
}
}  // namespace

void ModelWindow::OnEnter() {
    // emplace leaves known names alone, so entering the tab again adds nothing twice.
    for (const ModelKind& kind : EveryModel()) modelTypes.emplace(kind.name, kind.instance);
    if (!selectedModel.empty()) ShowModel(selectedModel);
}

void ModelWindow::ShowModel(const std::string& name) {
    selectedModel = name;
    isDataNew = true;
    try {
        // An unknown name makes at() throw, and a model that is no SavedModel makes the cast
        // throw; both end as text in the page.
        auto& model = dynamic_cast<SavedModel&>(modelTypes.at(name)());
        const Json record = RecordText::ToJson(model.RecordFields(), model.Record());
        dataBlocks = CutIntoBlocks(record.Write(true));
    } catch (const std::exception& error) {
        dataBlocks = {std::string("读取失败：") + error.what()};
    }
}

std::vector<std::string> ModelWindow::CutIntoBlocks(std::string_view text) {
    std::vector<std::string> blocks;
    while (!text.empty()) {
        std::size_t length = std::min(text.size(), BlockSize);
        if (length < text.size()) {
            // Looks for the last line break within the block. If it is at 4000, the block takes
            // 4001 bytes, the break included.
            const auto lineEnd = text.rfind('\n', length - 1);
            // Without a line break the cut moves back to the start of a letter: one that fills
            // bytes 4095 to 4097 goes whole into the next block. At least one byte is taken, so
            // the loop ends.
            if (lineEnd != std::string_view::npos) length = lineEnd + 1;
            while (length > 1 && ContinuesLetter(text[length])) --length;
        }
        blocks.emplace_back(text.substr(0, length));
        text.remove_prefix(length);
    }
    return blocks;
}

void ModelWindow::OnDrawScrollableWindow(DebugPage& page) {
    using Jump = DebugPage::Jump;
    // Covers a drawing that comes before the tab was entered.
    if (modelTypes.empty()) OnEnter();
    page.Scroll(ListShare, Jump::None, On(this, [&] { DrawModels(page); }));
    page.Heading(selectedModel.empty() ? "请选择上方的 Model" : selectedModel);
    // exchange clears the mark, so the text jumps to its top once for each snapshot.
    page.Scroll(1, std::exchange(isDataNew, false) ? Jump::ToTop : Jump::None, On(this, [&] {
                    for (const std::string& block : dataBlocks) page.Label(block);
                }));
}

void ModelWindow::DrawModels(DebugPage& page) {
    for (const auto& [name, instance] : modelTypes)
        if (page.Entry(name, name == selectedModel)) ShowModel(name);
}
