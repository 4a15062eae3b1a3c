/*
 * Checks every layout in a windowless run of the engine and queues jobs that write the layouts and
 * one joined style sheet. The order of calls counts: the Rehearsal must stand before anything is
 * checked, the joined styles are set before the layouts are tried, and `texts` holds every layout
 * before the first check, so that one layout can read another that comes later. Faults pass
 * through one Teller, which keeps repeats out of the report.
 */
#include "LayoutStep.h"

#include <cstring>
#include <map>
#include <set>

#include "../Compiler.h"
#include "engine/assets/Layout.h"
#include "engine/base/EngineLog.h"
#include "engine/draw/Pictures.h"
#include "engine/scene/Scene.h"
#include "game/Components.h"

namespace fs = std::filesystem;

namespace content {

namespace {

std::map<std::string, std::string> texts;  // of all layouts, by name

// A scene without a window, in which the layouts are tried out.
class Rehearsal {
public:
    explicit Rehearsal(const fs::path& assets) {
        Layout::ReadOthersWith([](const std::string& name) {
            // A name without a layout gives an empty text; nothing is reported from here.
            const auto found = texts.find(name);
            return found == texts.end() ? std::string() : found->second;
        });
        EngineLog::PrintFrom(LogLevel::Error);
        Pictures::Open({assets.string()});
        Scene::Start();
        RegisterComponents();
    }
    ~Rehearsal() {
        Layout::ReadOthersWith(nullptr);
        Layout::ReadStyles("");
        Scene::Stop();
        Pictures::Close();
        // Printing starts from Warning again, whatever the level was before the constructor raised
        // it to Error.
        EngineLog::PrintFrom(LogLevel::Warning);
    }
};

// A fault in a style shows in every layout that uses it; once is enough.
class Teller {
public:
    explicit Teller(Report& report) : report(report) {}
    void Tell(const std::vector<LayoutProblem>& problems) {
        for (const LayoutProblem& each : problems) {
            // The same file, line and text count as one fault. Whether it is a warning is not part
            // of the key, so the first of two such problems decides how it is told.
            if (!told.emplace(each.file, each.line, each.text).second) continue;
            const Place place{each.file, each.line, {}};
            if (each.isWarning) {
                report.Warning(place, each.text);
            } else {
                report.Error(place, each.text);
            }
        }
    }

private:
    Report& report;
    std::set<std::tuple<std::string, int, std::string>> told;
};

// Joins every styles.xml into the one that the game reads, the general one first, and removes them
// from `files`. Each is checked on its own, so that a fault is told with its own file and line.
std::string TakeStyles(Compiler& compiler, std::vector<fs::path>& files, Teller& teller) {
    const auto isStyles = [](const fs::path& file) { return file.filename() == "styles.xml"; };
    const fs::path general = compiler.Source() / "layouts" / "styles.xml";
    std::string joined;
    if (fs::exists(general)) {
        joined = ReadWhole(general);
        teller.Tell(Layout::SetStyles(joined, compiler.NameOf(general)));
    }
    for (const fs::path& file : files) {
        if (!isStyles(file) || file == general) continue;
        const std::string text = ReadWhole(file);
        const auto problems = Layout::SetStyles(text, compiler.NameOf(file));
        teller.Tell(problems);
        const auto open = text.find("<styles>"), close = text.rfind("</styles>");
        const auto end = joined.rfind("</styles>");
        if (!problems.empty() || open == text.npos || close == text.npos || end == joined.npos)
            continue;
        const auto first = open + std::strlen("<styles>");
        // Only what lies between the tags goes in, before the last closing tag, so the result
        // stays one document: "<styles>A</styles>" and "<styles>B</styles>" give
        // "<styles>AB</styles>".
        joined.insert(end, text, first, close - first);
    }
    // Set last, so that the layouts are checked after the whole joined text was handed over. What
    // was inserted follows the general file's own entries, so their faults keep their lines and
    // the Teller drops them as already told.
    if (!joined.empty()) teller.Tell(Layout::SetStyles(joined, compiler.NameOf(general)));
    // Left in the list, a style file would be taken for a layout called "styles".
    std::erase_if(files, isStyles);
    return joined;
}

// Needs `texts` filled, as a screen counts as generated when its name is not in there.
void ListGenerated(Report& report) {
    std::string names;
    int count = 0;
    for (const std::string& screen : Layout::Screens()) {
        if (texts.contains(screen)) continue;
        names += (names.empty() ? "" : ", ") + screen;
        ++count;
    }
    if (count > 0)
        report.Note(std::to_string(count) + " screens have no layout and are generated: " + names);
}

}  // namespace

void CompileLayouts(Compiler& compiler) {
    auto files = compiler.Files("layouts", ".xml");
    const Rehearsal rehearsal(compiler.Assets());
    Teller teller(compiler.Errors());
    std::vector<Job> jobs;
    if (const std::string styles = TakeStyles(compiler, files, teller); !styles.empty()) {
        // The job holds its own copy of the text, because `styles` ends with this block and the
        // jobs run later.
        jobs.push_back({"layout/styles.xml", Fingerprint().Add(styles),
                        [styles](Output& output) { output.Write("layout/styles.xml", styles); }});
    }

    texts.clear();
    for (const fs::path& file : files) {
        // Folders do not count in the name: a/Shop.xml and b/Shop.xml would both become
        // layout/Shop.xml. The first text is kept and the second file is an error.
        if (texts.emplace(file.stem().string(), ReadWhole(file)).second) continue;
        compiler.Errors().Error({compiler.NameOf(file), 0, {}},
                                "there is another layout of this name");
    }
    for (const fs::path& file : files) {
        const std::string name = file.stem().string(), &text = texts[name];
        teller.Tell(Layout::Check(text, compiler.NameOf(file)));
        const std::string asset = "layout/" + name + ".xml";
        jobs.push_back({asset, Fingerprint().Add(text),
                        [asset, text](Output& output) { output.Write(asset, text); }});
    }
    if (compiler.CheckOnly()) ListGenerated(compiler.Errors());
    compiler.Run(std::move(jobs));
}

}  // namespace content
