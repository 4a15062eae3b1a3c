/*
 * Shows a story character's animated figure and finds the colour that belongs to the character.
 * Load looks up the table row and creates the figure beneath this object; the other methods fetch
 * it through GetFigure and do nothing while there is none. PlayLooped sets an expression going,
 * and ComeToRest lets the current clip end before Freeze holds the figure still.
 */
#include "story/CharacterPortrait.h"

#include <charconv>

#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "services/device/SystemInfoManager.h"
#include "tables/DataTableComponent.h"
#include "tables/story/DTStoryCharacter.h"

const StoryCharacterData* CharacterPortrait::FindCharacter(int characterId) {
    const auto* table = TableOf<DTStoryCharacter>();
    return table ? table->GetStoryCharacterDataByCharacterID(characterId) : nullptr;
}

Colour CharacterPortrait::ColourOf(int characterId) {
    const StoryCharacterData* character = FindCharacter(characterId);
    return ColourOf(character ? character->characterColorInHex : "");
}

Colour CharacterPortrait::ColourOf(const std::string& text) {
    unsigned rgb = 0xffffff;
    // Text without a leading # or with fewer than six characters after it stays white. "#ff8000"
    // gives about 1, 0.5 and 0; characters after the sixth are ignored.
    if (text.size() >= 7 && text[0] == '#') std::from_chars(&text[1], &text[1] + 6, rgb, 16);
    const auto channel = [rgb](int shift) { return static_cast<float>(rgb >> shift & 0xff) / 255; };
    return {channel(16), channel(8), channel(0), 1};
}

void CharacterPortrait::Load(int characterId, Action<> loaded) {
    // The earlier figure goes first, so an unknown character leaves the portrait empty.
    Release();
    const StoryCharacterData* character = FindCharacter(characterId);
    // Here the action runs before Load returns, so a caller must be prepared for that and for
    // having no figure.
    if (!character) return loaded();
    request = Assets::Instantiate(character->skeletonName, &GetObject(),
                                  On(this, [loaded] { loaded(); }));
}

void CharacterPortrait::Release() {
    request.Release();
}

Skeleton* CharacterPortrait::GetFigure() const {
    const SceneObject* object = request.GetObject();
    return object ? object->FindBeneath<Skeleton>(true) : nullptr;
}

void CharacterPortrait::PlayLooped(const std::string& expression) {
    Skeleton* figure = GetFigure();
    if (!figure) return;
    const bool isKnown = figure->HasClip(expression);
    if (!isKnown && !expression.empty())
        Log::Error("animation not found expression = {0}", expression);
    // An unknown expression falls back to "normal"; only one that was actually named is logged.
    figure->PlayClip(isKnown ? expression : "normal", true);
    // Comes after PlayClip, so that a slow machine holds the new expression and not the one
    // before.
    figure->Freeze(SystemInfoManager::IsLowPerformanceMachine());
}

void CharacterPortrait::ComeToRest() {
    if (Skeleton* figure = GetFigure())
        figure->GetCurrent().OnComplete(On(this, &CharacterPortrait::Freeze));
}

void CharacterPortrait::Freeze() {
    // The figure is looked up again, because it may have been released since ComeToRest.
    if (Skeleton* figure = GetFigure()) figure->Freeze(true);
}
