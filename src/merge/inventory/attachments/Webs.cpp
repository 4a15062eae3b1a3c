// Webs hold a prop where it is; it can still be merged onto, and the web goes with it.
#include "merge/board/ActivityBoards.h"
#include "merge/board/MergeComponent.h"
#include "merge/inventory/attachments/AttachmentKinds.h"
#include "merge/inventory/attachments/PropAttachmentLogic.h"
#include "merge/props/PropLogic.h"

namespace {
// With asEventSays the live event decides whether the web is drawn above the prop and whether the
// prop keeps its colours; isAboveProp is then not read.
struct WebKind {
    const char* name;
    float grey = 0;           // how grey the prop is beneath it; 0: it keeps its colours
    bool isAboveProp = true;  // drawn over it
    bool asEventSays = false;
};
constexpr WebKind Kinds[] = {
    {.name = "WebLogic"},
    {.name = "ActivityWebLogic", .grey = 0.7f, .isAboveProp = false, .asEventSays = true},
    {.name = "BattleBoardActivityWebLogic"},
    {.name = "GateboardWebLogic", .grey = 0.5f, .isAboveProp = false},
    {.name = "GateboardJungleWebLogic", .grey = 0.5f},
    {.name = "GateboardDogWebLogic", .grey = 0.5f},
    {.name = "GateboardCatWebLogic", .grey = 0.5f}};

class Web : public PropAttachmentLogic {
public:
    explicit Web(const WebKind& kind) : kind(kind) {}
    const char* GetKind() const override { return kind.name; }

    bool IsAboveProp() const override {
        if (!kind.asEventSays) return kind.isAboveProp;
        const ActivityBoardKind* event = FindLiveActivityBoard();
        // Without a live event, or one that has an opinion, the web lies beneath the prop.
        return event && event->websAreAboveProps && event->websAreAboveProps();
    }

private:
    // The prop stays immovable until OnBroken. A web with grey 0 leaves its colours alone, both
    // here and there.
    void OnInitialize(PropLogic& prop) override {
        prop.SetImmovable(true);
        if (kind.grey <= 0) return;
        const ActivityBoardKind* event = FindLiveActivityBoard();
        const bool keepsColours =
            kind.asEventSays && event && event->websLeaveColours && event->websLeaveColours();
        if (keepsColours) {
            prop.SetNormal();
        } else {
            prop.SetGray(kind.grey);
        }
    }
    // Takes back what OnInitialize set. A web leaves no other attachment behind, so the prop can
    // be counted at once, without the test that Cover::Uncover makes.
    void OnBroken(PropLogic& prop, int) override {
        prop.SetImmovable(false);
        if (kind.grey > 0) prop.SetNormal();
        AttachmentKinds::CountAsFound(prop);
    }

    // Points into the constant table Kinds, so it stays valid for the web's whole life.
    const WebKind& kind;
};
}  // namespace

// Asked after MakeCover; none from here makes Create log the unknown kind.
std::shared_ptr<PropAttachmentLogic> AttachmentKinds::MakeWeb(std::string_view name) {
    for (const WebKind& kind : Kinds)
        if (name == kind.name) return std::make_shared<Web>(kind);
    return nullptr;
}
