/*
 * Reads each skeleton, reports its faults and the pictures it lacks, and copies the text unchanged
 * into skeleton/. The checks run at once in the loop, the copying afterwards as jobs.
 */
#include "SkeletonStep.h"

#include "../Compiler.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/SkeletonData.h"

namespace fs = std::filesystem;

namespace content {

namespace {

void Check(const std::string& text, const std::string& file, Report& report) {
    std::vector<SkeletonData::Fault> faults;
    const auto figure = SkeletonData::Read(text, faults);
    for (const SkeletonData::Fault& fault : faults)
        report.Error({file, fault.line, {}}, fault.text);
    for (const std::string& address : figure->pictures) {
        if (Pictures::Has(address)) continue;
        const auto at = text.begin() + static_cast<std::ptrdiff_t>(text.find(address));
        const auto line = std::count(text.begin(), at, '\n') + 1;
        report.Warning({file, static_cast<int>(line), {}}, "there is no picture " + address);
    }
}

}  // namespace

void CompileSkeletons(Compiler& compiler) {
    // Has in Check asks the pictures opened here, so they must stay open until the loop is done.
    Pictures::Open({compiler.Assets().string()});
    std::vector<Job> jobs;
    for (const fs::path& file : compiler.Files("skeletons", ".skeleton")) {
        const std::string text = ReadWhole(file);
        Check(text, compiler.NameOf(file), compiler.Errors());
        const std::string asset = "skeleton/" + file.filename().string();
        jobs.push_back({asset, Fingerprint().Add(text),
                        [asset, text](Output& output) { output.Write(asset, text); }});
    }
    Pictures::Close();
    compiler.Run(std::move(jobs));
}

}  // namespace content
