// What is seen when a stone is struck; a skin's layout chooses one of the two. The lists are pools
// whose inactive entries are free, and what finds no free entry is left out.
#pragma once

#include <vector>

#include "engine/scene/Component.h"

class Particles;
class Skeleton;

class ExcavationActivityDigEffect : public Component {
public:
    virtual void OnInit() = 0;
    virtual void PlayDigAnim(Vector2 worldPosition) = 0;
};

// A pickaxe strikes, and then debris bursts.
class BasicDigEffect : public ExcavationActivityDigEffect {
public:
    Ref<Skeleton> pickaxeSkeleton;
    std::vector<Ref<Skeleton>> rockEffectSkeletons;
    HAS_FIELDS

    void OnInit() override;
    void PlayDigAnim(Vector2 worldPosition) override;

private:
    void Burst(Vector2 worldPosition);
};

// A shovel digs, and sand flies whenever its clip says "effect".
class BeachDigEffect : public ExcavationActivityDigEffect {
public:
    std::vector<Ref<Skeleton>> shovelSkeletons;
    std::vector<Ref<Particles>> sandEffects;
    HAS_FIELDS

    void OnInit() override;
    void PlayDigAnim(Vector2 worldPosition) override;

private:
    void PlaySandEffect(Vector2 worldPosition);
};
