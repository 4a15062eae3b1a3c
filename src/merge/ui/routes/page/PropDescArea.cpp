/*
 * Explains special props on the route page and hides an area when it has nothing to say about the
 * prop. The tool area looks for the first usage row that fits the prop's type and series, loads
 * its picture, sets its term and then resizes itself around the localized text. The other area
 * merely chooses between three terms.
 */
#include "merge/ui/routes/page/PropDescArea.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "merge/inventory/BubbleManager.h"
#include "services/language/LocalizedText.h"
#include "tables/props/DTMergePropData.h"

FIELDS_OF(PropDescArea, tyepDescriptionLocalize, descImage)
FIELDS_OF(MergeRouteType18Area, itemDescLocalize)

using enum PropType;

namespace {
struct Usage {
    PropType type;
    const char* term;
    const char* picture;
    int series = 0;  // 0: any
};
// The search takes the first fitting row, so a row for any series would hide a narrower row of the
// same type below it. CollectaleProp_9 has no row for any series: outside 1286 and 1183 it gets no
// description.
constexpr Usage Usages[] = {
    {CollectaleProp_9, "use_stick", "MagicWand_DescImage", 1286},
    {CollectaleProp_9, "use_speedup_generator", "Accelerator_DescImage", 1183},
    {AddTimesProp_15, "use_add_times", "Type_15_DescImage"},
    {Scissors_16, "use_split", "Type_16_DescImage"},
    {Duiplicate_23, "use_duplicate", "Type_23_DescImage"},
    {SingleAccelerator_24, "use_speedup_single", "Type_24_DescImage"},
    {WildCard_30, "use_split", "Type_30_DescImage"},
    {RestorationPotion_34, "use_split", "Type_34_DescImage"},
};
}  // namespace

void PropDescArea::ApplyInfo(const MergePropData& prop) {
    const Usage* usage = std::ranges::find_if(Usages, [&](const Usage& each) {
        return each.type == prop.propType && (each.series == 0 || each.series == prop.Series);
    });
    GetObject().SetActive(usage != std::end(Usages));
    if (usage == std::end(Usages)) return;
    picture.Load(*descImage, usage->picture, {}, false);
    tyepDescriptionLocalize->SetTerm(usage->term);
    // ResizeArea counts the lines of the text, so the new term must be localized before it runs.
    tyepDescriptionLocalize->OnLocalize(true);
    ResizeArea();
}

void PropDescArea::ResizeArea() {
    Text& text = tyepDescriptionLocalize->Target();
    // The layout is made for one line, and each further line adds 40. With three lines the text is
    // 140 high, the picture sits at -190 and the area is 230 higher than the picture.
    const float furtherLines = (text.GetLineCount() - 1) * 40.0f;
    text.GetTransform().SetHeight(60 + furtherLines);
    descImage->GetTransform().SetAnchoredPosition({0, -110 - furtherLines});
    GetTransform().SetHeight(descImage->GetTransform().GetHeight() + 150 + furtherLines);
}

void MergeRouteType18Area::ApplyInfo(const MergePropData& prop) {
    const bool isBattery = prop.propType == Battery_25;
    GetObject().SetActive(isBattery || prop.propType == ChooseOnFromThreePack_18);
    // The id changes the wording alone. Whether the area is visible was settled by the type above.
    const bool isAdBox = prop.ID == BubbleManager::ADSBOX_BUBBLE_PROPID;
    itemDescLocalize->SetTerm(isBattery ? "prop_battery_route_menu"
                              : isAdBox ? "UI.RouteMenu.Type18Desc.Five"
                                        : "UI.RouteMenu.Type18Desc");
}
