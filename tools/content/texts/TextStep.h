// Compiles the texts of content/texts/: a folder for each language, named like it, with files of
// lines "TERM = text". Files called Chapter1, Chapter2 ... hold a chapter's story and become assets
// of their own; all others are read at the start of the game.
#pragma once

namespace content {

class Compiler;
// Names terms that a layout asks for and English lacks, and what other languages lack.
void CompileTexts(Compiler& compiler);

}  // namespace content
