// What covers a prop until it breaks: a box that hides it, a web that holds it, a cloud. A prop has
// one at most; the row of its id in DTMergeAttachmentData names the kind.
#pragma once

#include <memory>
#include <string>

#include "engine/assets/Assets.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "ui/widgets/ImageSlot.h"

class PropLogic;
class SceneObject;

class PropAttachmentLogic : public Living,
                            public std::enable_shared_from_this<PropAttachmentLogic> {
public:
    // One of Covers.cpp or Webs.cpp. None, with a line in the log, for an id that the table lacks.
    static std::shared_ptr<PropAttachmentLogic> Create(int attachmentId);

    // Covers the prop and loads what can be seen, which the prop waits for: each load is counted
    // with AddWaitingLoad, and given back in any case. Until then it lies on `layer`, the prop's own:
    // the board is scaled to the screen, and the cover has to be as large as its square.
    void Initialize(int attachmentId, PropLogic& prop, SceneObject* layer, Vector2 position);
    // It broke, or (`isShutdown`) the prop is released with it. A second call does nothing.
    void Release(bool isShutdown);
    // Asked before it breaks: the next one looks just like it, and it has become that one.
    virtual bool BecomesNext() { return false; }
    int GetAttachmentId() const { return attachmentId; }
    // As the table names it, without "Merge.".
    virtual const char* GetKind() const = 0;
    // What can be seen of it, once that is loaded.
    SceneObject* GetView() const { return view.Get(); }

    // Props merged on a square beside it.
    virtual void OnMergeOccurAround() {}
    virtual bool IsAboveProp() const { return true; }  // drawn over the prop
    // False: the prop does not bounce when it is selected.
    virtual bool OnSelected() { return true; }

protected:
    PropLogic* GetProp() const { return prop.Get(); }
    void SetAttachmentId(int id);  // also the prop's
    virtual void OnInitialize(PropLogic&) {}
    // It broke. The prop is free of it by now, and may get the next one, which `brokenId` tells.
    virtual void OnBroken(PropLogic&, int /*brokenId*/) {}

private:
    void ShowPicture(const std::string& address);
    void EndLoad();

    int attachmentId = 0;  // 0 once released
    Ref<PropLogic> prop;
    Ref<SceneObject> view;
    AssetRequest viewAsset;
    ImageSlot picture;
    int waitingLoads = 0;  // loads for which the prop, too, waits
};
