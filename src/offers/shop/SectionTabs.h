// A row of tabs over one long scroll. A tapped tab brings its section to the top, and scrolling by
// hand moves the highlight along. A section that is switched off has no tab.
#pragma once

#include <optional>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Toggle.h"

class ScrollView;
class Toggle;
class Transform;

class SectionTabs : public Component {
public:
    std::vector<Ref<Toggle>> AllToggles;
    std::vector<Ref<Transform>> sectionAnchors;  // one for each tab, from top to bottom
    Ref<ScrollView> shopScrollRect;
    float scrollToSectionDuration = 0.35f;
    // A section is the current one once its top is this far above the window's lower edge.
    float switchOffset = 0;
    HAS_FIELDS

    // Begins at the first section, and works for as long as `owner` lives.
    void OnInit(const Living& owner);
    void JumpTo(int section);  // at once; one that is not there is ignored
    int CurrentSection() const { return curBtnIndex; }

private:
    bool Has(int section) const;
    void Highlight(int section);
    void GlideTo(int section);
    float PositionOf(int section);
    void Place(float position);
    void OnScrolled();

    int curBtnIndex = 0;
    std::optional<float> placed;  // where the tabs themselves have put the scroll
    Living glide;
};
