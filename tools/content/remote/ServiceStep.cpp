/*
 * Checks that each service file parses as a JSON object and copies its text unchanged into
 * service/ under the same file name. A file that fails gets an error and no job, while the others
 * go on.
 */
#include "ServiceStep.h"

#include "engine/data/Json.h"

namespace fs = std::filesystem;

namespace content {

void CompileServices(Compiler& compiler) {
    std::vector<Job> jobs;
    for (const fs::path& file : compiler.Files("service", ".json")) {
        const std::string text = ReadWhole(file);
        try {
            // The parsed value is not kept. Throwing here lets a wrong kind of value take the same
            // path as a syntax error.
            if (!Json::Parse(text).AsObject()) throw JsonError("this is no object {...}");
        } catch (const JsonError& error) {
            compiler.Errors().Error({compiler.NameOf(file), 0, {}}, error.what());
            continue;
        }
        const std::string asset = "service/" + file.filename().string();
        jobs.push_back({asset, Fingerprint().Add(text),
                        [asset, text](Output& output) { output.Write(asset, text); }});
    }
    compiler.Run(std::move(jobs));
}

}  // namespace content
