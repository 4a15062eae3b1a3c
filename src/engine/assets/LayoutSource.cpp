#include "engine/assets/LayoutSource.h"

#include <fstream>
#include <iterator>

#include "engine/base/EngineLog.h"

LayoutSource::LayoutSource(std::string_view from, std::string name,
                           std::vector<LayoutProblem>& problems)
    : file(std::move(name)), text(from) {
    const auto result = document.load_buffer(text.data(), text.size());
    if (result) return;
    damage = {file, LineAt(result.offset), Format("damaged: {0}", result.description())};
    problems.push_back(*damage);
}

LayoutProblem LayoutSource::Problem(pugi::xml_node at, std::string what) const {
    return {file, LineAt(at.offset_debug()), std::move(what)};
}

int LayoutSource::LineAt(std::ptrdiff_t offset) const {
    const auto end = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text));
    return 1 + static_cast<int>(std::count(text.begin(), end, '\n'));
}

namespace {
// One set of styles at a time; a new one takes the place of the old.
struct Styles {
    explicit Styles(std::string_view text, const std::string& file) : source(text, file, problems) {
        for (pugi::xml_node style : source.GetRoot().children()) {
            if (style.type() != pugi::node_element) continue;
            if (!byName.emplace(style.name(), style).second) {
                problems.push_back(
                    source.Problem(style, Format("there are two styles \"{0}\"", style.name())));
            }
        }
    }
    std::vector<LayoutProblem> problems;
    LayoutSource source;
    std::unordered_map<std::string_view, pugi::xml_node> byName;
    // Read when they are first asked for; null when there is none.
    std::map<std::string, std::unique_ptr<LayoutSource>, std::less<>> layouts;
};

std::string (*readLayout)(const std::string& name) = nullptr;

std::unique_ptr<Styles>& Current() {
    static auto styles = std::make_unique<Styles>("<styles/>", "styles.xml");
    return styles;
}
}  // namespace

LayoutPlace LayoutStyles::Find(std::string_view name) {
    const Styles& styles = *Current();
    const auto found = styles.byName.find(name);
    return found == styles.byName.end() ? LayoutPlace()
                                        : LayoutPlace{&styles.source, found->second};
}

LayoutPlace LayoutStyles::FindLayout(std::string_view name) {
    auto& layouts = Current()->layouts;
    auto found = layouts.find(name);
    if (found == layouts.end()) {
        found = layouts.emplace(name, nullptr).first;
        const std::string text = readLayout ? readLayout(found->first) : "";
        std::vector<LayoutProblem> untold;  // who uses the layout asks for its damage
        if (!text.empty())
            found->second = std::make_unique<LayoutSource>(text, found->first + ".xml", untold);
    }
    return found->second ? LayoutPlace{found->second.get(), found->second->GetRoot()}
                         : LayoutPlace();
}

bool LayoutStyles::AreLoaded() {
    return !Current()->byName.empty();
}

std::vector<LayoutProblem> Layout::SetStyles(std::string_view text, const std::string& file) {
    Current() = std::make_unique<Styles>(text, file);
    return Current()->problems;
}

void Layout::ReadOthersWith(std::string (*read)(const std::string& name)) {
    readLayout = read;
    Current()->layouts.clear();
}

void Layout::ReadStyles(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    const std::string text{std::istreambuf_iterator<char>(file), {}};
    for (auto& each : SetStyles(text.empty() ? "<styles/>" : text, "styles.xml"))
        EngineLog::Error("{0}:{1}: {2}", each.file, each.line, each.text);
}
