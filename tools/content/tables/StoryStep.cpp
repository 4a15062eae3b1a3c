/*
 * Compiles each bucket of story sheets into one binary asset. The files are first gathered by
 * bucket, since all sheets of one have to reach CompileTable together to fill the same record.
 */
#include "StoryStep.h"

#include <map>

#include "../Compiler.h"
#include "TableStep.h"
#include "story/StoryDialogueManager.h"
#include "tables/DataTable.h"

namespace content {

void CompileStories(Compiler& compiler) {
    std::map<std::string, std::vector<SheetText>> buckets;
    for (const std::filesystem::path& file : compiler.Files("stories", ".csv")) {
        // The stem is taken twice, so "Core.Jungle.csv" goes into the bucket Core.
        buckets[file.stem().stem().string()].push_back(
            {compiler.NameOf(file), "storyDialogues", ReadWhole(file)});
    }
    std::vector<Job> jobs;
    for (const auto& [bucket, sheets] : buckets) {
        const std::string name = StoryDialogueManager::AssetPrefix + bucket;
        const std::string bytes =
            CompileTable(TableKind::Of<DTStoryDialogue>(), sheets, compiler.Errors());
        jobs.push_back({name, Fingerprint().Add(bytes),
                        [name, bytes](Output& output) { output.Write(name + ".bytes", bytes); }});
    }
    compiler.Run(std::move(jobs));
}

}  // namespace content
