// A screen of 60 widgets from its layout text to a bound, laid out tree, in the game's own styles.
#include "bench/Bench.h"
#include "engine/assets/Elements.h"
#include "engine/assets/Layout.h"
#include "engine/base/EngineLog.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace {
// 20 rows of a picture, a text and a button, on a panel.
std::string SixtyWidgets() {
    std::string text = "<Node style=\"panel\" title=\"Rewards\" also=\"VerticalGroup\">\n";
    for (int i = 0; i < 20; ++i) {
        text +=
            "  <Node also=\"HorizontalGroup\" size=\"800 60\">\n"
            "    <Image name=\"icon\" picture=\"GeneralAtlas[coin]\" size=\"60\"/>\n"
            "    <Text name=\"countText\" style=\"count\" text=\"x250\"/>\n"
            "    <Button name=\"claimButton\" style=\"claim\" size=\"200 60\" text=\"Collect\"/>\n"
            "  </Node>\n";
    }
    return text + "</Node>\n";
}
}  // namespace

double BuildScreen() {
    EngineLog::PrintFrom(LogLevel::Error);
    Scene::Start();
    RegisterEngineElements();
    Layout::ReadStyles("content/layouts/styles.xml");
    const std::string text = SixtyWidgets();
    const double time = Milliseconds([&] { Layout::Build(text, "bench.xml", nullptr); }, 50);
    Scene::Stop();
    return time;
}
