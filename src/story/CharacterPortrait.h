// The place of a story character's figure, which is the layout that its row names.
#pragma once

#include "engine/assets/Assets.h"
#include "engine/base/Geometry.h"
#include "engine/scene/Component.h"

class Skeleton;
struct StoryCharacterData;

class CharacterPortrait : public Component {
public:
    static constexpr int Heroine = 1;

    static const StoryCharacterData* FindCharacter(int characterId);  // null without a row
    static Colour ColourOf(int characterId);                          // white without one

    static Colour ColourOf(const std::string& text);  // "#rrggbb"; else white
    // `loaded` also runs when there is no such character or figure.
    void Load(int characterId, Action<> loaded);
    void Release();
    // An expression that the figure lacks is logged, and "normal" plays. Weak devices show it still.
    void PlayLooped(const std::string& expression);
    // Ends the motion with its current cycle, or at once.
    void ComeToRest();
    void Freeze();

private:
    Skeleton* GetFigure() const;

    AssetRequest request;
};
