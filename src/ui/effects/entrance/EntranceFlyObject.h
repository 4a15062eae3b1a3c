// A token that jumps into a feature's entrance, which then bounces. Its layout lies within that of
// the entrance; places are local ones.
//
//   flyObject->ShowGain(5, *scaleBody, On(this, [this] { punchParticle->Play(); }));
#pragma once

#include <string>

#include "engine/base/Action.h"
#include "engine/base/Listeners.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Image;
class Text;
class Transform;

// Describes one flight into an entrance.
struct EntranceFlyObjectEvent {
    std::string SpriteKey;
    int ObjectNum = 0;
    int Priority = 0;
    Vector2 StartPos, EndPos;
    Ref<SceneObject> TargetEntance;
    Action<> StartAction, EndAction;
    bool IsDouble = false;
};

class EntranceFlyObject : public Component {
public:
    Ref<Transform> body;
    HAS_FIELDS

    Listeners<> onFlyObjectReach;
    Listeners<> onAllAnimComplete;  // the entrance has bounced

    virtual void OnInit(const std::string& /*assetName*/, int /*num*/) {}
    virtual void OnReset();
    virtual void OnRelease() { OnReset(); }

    // Without a target nothing bounces.
    virtual void ShowFlyToTargetAnim(Vector2 startPos, Vector2 targetPos, Transform* target,
                                     float delayTime) {
        Fly(startPos, targetPos, target, delayTime, false);
    }
    // The same; it shrinks on its way.
    virtual void ShowFlyToTargetAnimAndNarrow(Vector2 startPos, Vector2 targetPos,
                                              Transform* target, float delayTime) {
        Fly(startPos, targetPos, target, delayTime, true);
    }
    virtual void ShowFlyObjectReachAnim(Transform* target);

protected:
    virtual void FadeFlyObject(float /*alpha*/, float /*seconds*/) {}

private:
    void Fly(Vector2 startPos, Vector2 targetPos, Transform* target, float delayTime, bool narrows);
};

// A picture with its count.
class NormalEntranceFlyObject : public EntranceFlyObject {
public:
    Ref<Image> flyImg;
    Ref<Text> flyText;
    HAS_FIELDS
    void OnInit(const std::string& assetName, int num) override;
    // What was gained since the last visit comes from beside the entrance that it lies in.
    void ShowGain(int num, Transform& entrance, Action<> reached);

protected:
    void FadeFlyObject(float alpha, float seconds) override;
};
