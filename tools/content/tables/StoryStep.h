// Writes the buckets of stories: content/stories/Chapter2.csv holds the sentences of that chapter,
// and Core.csv with every Core.FEATURE.csv those of the first chapter and of the events.
#pragma once

namespace content {
class Compiler;

void CompileStories(Compiler& compiler);
}  // namespace content
