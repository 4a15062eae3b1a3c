// Plain answers, as if nothing covered a prop.
#include "engine/scene/SceneObject.h"
#include "merge/inventory/attachments/PropAttachmentLogic.h"
#include "merge/props/PropLogic.h"

std::shared_ptr<PropAttachmentLogic> PropAttachmentLogic::Create(int) {
    return nullptr;
}
// Starts no load and adds no wait, so the prop has nothing to wait for and GetView stays null.
void PropAttachmentLogic::Initialize(int id, PropLogic& covered, Vector2) {
    attachmentId = id;
    prop = &covered;
}
void PropAttachmentLogic::Release(bool) {
    attachmentId = 0;
}
