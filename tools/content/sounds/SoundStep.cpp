/*
 * Gathers the effects and the music into one list of sounds and turns that into jobs for the
 * compiler. Reading renders nothing: each entry carries a function that does it later, next to a
 * fingerprint of its source. CompileSounds first registers the names, then either renders
 * everything just to find errors, or hands over one job a sound and one more for the list of
 * effects.
 */
#include "SoundStep.h"

#include <map>

#include "../Compiler.h"
#include "Music.h"
#include "SoundCode.h"
#include "SoundRecipe.h"
#include "engine/data/Json.h"

namespace content {

namespace {

struct Sound {
    std::vector<std::string> names;
    Fingerprint from;
    // Refers to the compiler's report, so it must not be called after the compiler is gone.
    std::function<Track()> render;
    bool isEffect = false;
};

std::vector<Sound> ReadAll(Compiler& compiler) {
    std::vector<Sound> sounds;
    Report& report = compiler.Errors();
    for (const auto& file : compiler.Files("sound", ".sound")) {
        for (SoundRecipe& recipe : ReadSounds(compiler.NameOf(file), ReadWhole(file), report)) {
            Fingerprint from;
            // The sounds of a series share head and text and differ in raise and name. The place
            // is left out: moving a line does not change its fingerprint.
            from.Add(recipe.head).Add(recipe.text).Add(std::to_string(recipe.raise));
            for (const std::string& name : recipe.names) from.Add(name);
            // Copied beforehand, because the capture below moves the recipe away.
            auto names = recipe.names;
            sounds.push_back(
                {std::move(names), from,
                 [recipe = std::move(recipe), &report] { return RenderSound(recipe, report); },
                 true});
        }
    }
    for (const auto& file : compiler.Files("sound", ".music")) {
        const std::string text = ReadWhole(file), name = compiler.NameOf(file);
        sounds.push_back({{file.stem().string()}, Fingerprint().Add(text), [=, &report] {
                              return RenderMusic(name, text, report);
                          }});
    }
    return sounds;
}

void WriteSound(const Sound& sound, Output& output) {
    // Rendered once, however many names it is written under.
    const Track track = sound.render();
    for (const std::string& name : sound.names) {
        output.WriteFile("sound/" + name + ".ogg",
                         [&](const std::filesystem::path& file) { track.WriteOgg(file); });
    }
}

// Effects are short and heard all the time: the game keeps them in memory. Music is let go of.
Job ListEffects(const std::vector<Sound>& sounds) {
    Json::List names;
    for (const Sound& sound : sounds)
        if (sound.isEffect) names.insert(names.end(), sound.names.begin(), sound.names.end());
    const std::string text = Json(std::move(names)).Write();
    return {"NoUnloadSounds", Fingerprint().Add(text),
            [text](Output& output) { output.Write("NoUnloadSounds.json", text); }};
}

}  // namespace

void CompileSounds(Compiler& compiler) {
    // The jobs hold references to these elements, so the list must stay as it is while they run.
    const std::vector<Sound> sounds = ReadAll(compiler);
    std::map<std::string, int> seen;
    for (const Sound& sound : sounds) {
        for (const std::string& name : sound.names) {
            compiler.Offers().sounds.insert(name);
            // Equal to 2, not above 1: a name used three times is reported once.
            if (++seen[name] == 2)
                compiler.Errors().Error({name, 0, {}}, "two sounds have this name");
        }
    }
    if (compiler.CheckOnly()) {
        // The tracks are thrown away; what counts is the errors found on the way.
        InParallel(sounds.size(), [&](std::size_t i) { sounds[i].render(); });
        return;
    }
    std::vector<Job> jobs;
    for (const Sound& sound : sounds) {
        Job job{"sound/" + sound.names.front(), sound.from,
                [&sound](Output& output) { WriteSound(sound, output); }};
        // A new SOUND_CODE changes the fingerprint of every rendered sound. The list of effects
        // goes without, as it depends on its text alone.
        job.from.Add(SOUND_CODE);
        jobs.push_back(std::move(job));
    }
    jobs.push_back(ListEffects(sounds));
    compiler.Run(std::move(jobs));
}

}  // namespace content
