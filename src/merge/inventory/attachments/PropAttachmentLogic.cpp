/*
 * Creates attachments from their table rows, shows their pictures and takes them off their props
 * again. Create picks the kind, Initialize ties the object to a prop and starts loading, and
 * Release undoes both, then hands over to the kind's OnBroken unless the board shuts down. The
 * prop waits for the loads, so each AddWaitingLoad has to be matched by one FinishWaitingLoad,
 * from EndLoad or from Release.
 */
#include "merge/inventory/attachments/PropAttachmentLogic.h"

#include "engine/draw/Image.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "merge/board/ActivityBoards.h"
#include "merge/board/MergeComponent.h"
#include "merge/inventory/attachments/AttachmentKinds.h"
#include "merge/inventory/attachments/PropAttachment.h"
#include "merge/props/PropLogic.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergeAttachmentData.h"

FIELDS_OF(PropAttachment, image)

namespace {
// A missing table is treated and logged like a missing row.
const MergeAttachmentData* RowOf(int attachmentId) {
    const auto* table = TableOf<DTMergeAttachmentData>();
    const MergeAttachmentData* row = table ? table->GetDataRow(attachmentId) : nullptr;
    if (!row) Log::Error("Attachment Id {0} data row is not exist", attachmentId);
    return row;
}

// Some events show their covers in pictures of their own.
std::string PictureOf(const MergeAttachmentData& row, const Square* square) {
    std::string name = row.AssetName;
    const ActivityBoardKind* event = FindLiveActivityBoard();
    if (event && event->coverSkin) name += event->coverSkin(row, square);
    constexpr const char* BoxLooks[] = {"", "-2", "", "-3", "-2", "", "-3"};
    // The look depends only on the square, so a box keeps it when it is loaded again: row 2,
    // column 4 gives (2 * 3 + 4) % 7 = 3, hence "-3". A name that coverSkin has extended no longer
    // matches and gets no look.
    if (name == "attachment_box" && square)
        name += BoxLooks[(square->row * 3 + square->col) % std::size(BoxLooks)];
    return row.GetAtlasName() + "[" + name + "]";
}
}  // namespace

std::shared_ptr<PropAttachmentLogic> PropAttachmentLogic::Create(int attachmentId) {
    const MergeAttachmentData* row = RowOf(attachmentId);
    if (!row) return nullptr;
    std::string_view kind = row->LogicTypeName;
    constexpr std::string_view Space = "Merge.";
    // "Merge.WebLogic" becomes "WebLogic", the form in which the kinds are listed.
    if (kind.starts_with(Space)) kind.remove_prefix(Space.size());
    std::shared_ptr<PropAttachmentLogic> made = AttachmentKinds::MakeCover(kind);
    if (!made) made = AttachmentKinds::MakeWeb(kind);
    if (!made) Log::Error("Attachment {0}: there is no kind {1}", attachmentId, row->LogicTypeName);
    return made;
}

void PropAttachmentLogic::Initialize(int id, PropLogic& covered, SceneObject* layer,
                                     Vector2 position) {
    const MergeAttachmentData* row = RowOf(id);
    if (!row) return;
    attachmentId = id;
    prop = &covered;
    OnInitialize(covered);

    covered.AddWaitingLoad();
    ++waitingLoads;
    const std::string address = PictureOf(*row, covered.GetSquare());
    viewAsset =
        Assets::Instantiate("PropAttachment", layer, On(this, [=, this](const AssetRequest& made) {
                                // If there is no object the picture is left out, but EndLoad still
                                // runs. ShowPicture adds its own wait before EndLoad gives this
                                // one back, so the prop does not count as loaded in between.
                                if ((view = made.GetObject())) {
                                    view->GetTransform().SetPosition(position);
                                    ShowPicture(address);
                                }
                                EndLoad();
                            }));
}

void PropAttachmentLogic::ShowPicture(const std::string& address) {
    const auto* part = view->Find<PropAttachment>();
    if (!part || !part->image) return;
    prop->AddWaitingLoad();
    ++waitingLoads;
    picture.Load(*part->image, address, On(this, &PropAttachmentLogic::EndLoad));
}

void PropAttachmentLogic::EndLoad() {
    --waitingLoads;
    if (prop) prop->FinishWaitingLoad();
}

void PropAttachmentLogic::SetAttachmentId(int id) {
    attachmentId = prop->attachmentId = id;
}

void PropAttachmentLogic::Release(bool isShutdown) {
    // Cleared first, so that a call arriving during the release returns at the next line.
    const int id = std::exchange(attachmentId, 0);
    if (id == 0) return;
    // Without this, ReleaseAttachment could drop the last owner and destroy the object in the
    // middle of the method.
    const auto self = shared_from_this();  // the prop lets go of it now
    const Ref<PropLogic> covered = std::exchange(prop, nullptr);
    if (covered) covered->ReleaseAttachment();
    picture.Release();
    std::exchange(viewAsset, {}).Release();
    if (isShutdown || !covered) return;
    // What it still waited for does not come any more.
    for (; waitingLoads > 0; --waitingLoads) covered->FinishWaitingLoad();
    OnBroken(*covered, id);
}
