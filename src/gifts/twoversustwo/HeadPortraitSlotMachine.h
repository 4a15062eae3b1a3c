// A reel of portraits that spins, slows down and stops at one participant.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class HeadPortrait;
class Text;

struct MatchedPlayer {
    int portraitID = 0;
    int frameID = 200001;
    std::string name{};
};

class HeadPortraitSlotMachine : public Component {
public:
    static constexpr const char* PlaceholderName = "???";

    Ref<HeadPortrait> displayPortrait;  // while the reel stands
    Ref<Text> nameText;
    Ref<SceneObject> slotReelRoot;
    Ref<Transform> content;  // the strip
    std::vector<Ref<HeadPortrait>> cells;
    float cellHeight = 160;
    float spinDuration = 1, decelerateDuration = 0.8f;
    float spinSpeed = 1800;  // layout units a second
    int decelerateExtraCells = 8;
    float punchScale = 0.12f, punchDuration = 0.2f;
    HAS_FIELDS

    void Play(const MatchedPlayer& result, Action<> stopped);
    bool IsPlaying() const { return playSeq.IsRunning(); }
    void ResetToPlaceholder();
    // Stops where it is, and tells nobody.
    void Kill();

    void WhenDisabled() override { Kill(); }

private:
    void LayOutCells(const MatchedPlayer& result);
    void BuildPools(const MatchedPlayer& result);
    void ApplyPoolItemToCell(HeadPortrait& cell);
    void ApplyScroll(float distance);
    void AimAt(const MatchedPlayer& result);
    void Finish(const MatchedPlayer& result);
    void ShowStanding(const MatchedPlayer& player);
    void SetName(const std::string& name);

    Tween playSeq;
    std::vector<int> poolPortraits, poolFrames;  // what the cells show as they come round
    std::size_t poolIndex = 0;
    float scrolled = 0;
};
