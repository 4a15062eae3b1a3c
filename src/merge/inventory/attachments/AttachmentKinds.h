// The kinds of attachments by name: covers (boxes and clouds) hide their prop, webs hold it.
#pragma once

#include <memory>
#include <string_view>

class PropAttachmentLogic;
class PropLogic;

namespace AttachmentKinds {
// The object pool of the effects that breaking covers play; the main board destroys it as it closes.
inline constexpr const char* BoxBreakPool = "BoxBreakPool";
// None when no cover, or no web, has that name.
std::shared_ptr<PropAttachmentLogic> MakeCover(std::string_view name);
std::shared_ptr<PropAttachmentLogic> MakeWeb(std::string_view name);
// The prop's last cover or web is gone, and no merge took it: it counts for the event's collection.
void CountAsFound(const PropLogic& prop);
}  // namespace AttachmentKinds

// While one lives, boxes of an event's stages leave nothing behind when they break: the board moves
// on to its next rows.
class StageBoxesLeaveNothing {
public:
    StageBoxesLeaveNothing() { ++count; }
    ~StageBoxesLeaveNothing() { --count; }
    StageBoxesLeaveNothing(const StageBoxesLeaveNothing&) = delete;
    StageBoxesLeaveNothing& operator=(const StageBoxesLeaveNothing&) = delete;
    static bool IsOn() { return count > 0; }

private:
    static inline int count = 0;
};
