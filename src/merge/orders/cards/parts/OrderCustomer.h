// The villager on a card: comes in, waits, starts when the order gets nearer, and is happy once it
// can be served. On a weak device the figure stands still.
#pragma once

#include <string>

#include "engine/assets/Assets.h"
#include "engine/scene/Component.h"

class Skeleton;

class OrderCustomer : public Component {
public:
    // The asset for a character of the stories; empty for one that nobody knows.
    static std::string AssetOf(int characterID);

    // Each of these runs its action, also when there is nothing to load or to play. Only a newer
    // Load, or Release, drops it.
    void Load(const std::string& asset, bool skipAnim, Action<> over = {});
    void PlayOut(Action<> over = {});

    void SetMood(bool isHappy, bool isSurprised);
    void Thank();  // the order is served
    // Ducks behind the card while something stands before the face.
    void DuckUnder(const Transform& cover);
    bool IsLoading() const { return request.IsValid() && !request.IsDone(); }
    Skeleton* GetFigure() const;
    void Release();

private:
    void Enter(bool skipAnim);
    bool CanPlay(const char* clip) const;
    void PlayThenRest(const char* clip);
    void Rest();

    AssetRequest request;
    Ref<Skeleton> figure;
    bool isHappy = false;
    bool hasLeft = false;  // and has to come anew, also when it is the same one
    float ducked = 0;
};
