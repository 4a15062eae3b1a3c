// The one object of an entrance: loaded when it is first shown, then hidden and shown again, and
// loaded anew when it wears another skin.
#pragma once

#include <string>

#include "engine/assets/Assets.h"
#include "plugins/entrances/GeneralBehaviourControl.h"

class EntranceSlot : public Living {
public:
    // Told with true when a load begins, and with false when it has ended in whatever way.
    Action<bool> whenLoading;
    // The entrance has come into its column for the first time.
    Action<> whenLoaded;

    // Under `column`. While that name loads, or is shown already, nothing new is loaded.
    void Show(const std::string& assetName, SceneObject& column);
    // It stays for the next time. False when there was nothing to hide.
    bool Hide();
    void Release();

    // None until it is loaded.
    GeneralBehaviourControl* GetControl() const { return control.Get(); }
    bool IsShown() const;
    void OnUpdate(float elapseSeconds, float realElapseSeconds);

private:
    void Arrive(const AssetRequest& answer);
    void SetLoading(bool on);

    std::string name;
    AssetRequest request;
    Ref<GeneralBehaviourControl> control;
    bool isLoading = false;
};
