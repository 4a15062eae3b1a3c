/*
 * Builds the page of a collectable prop: a title, a level and one slot for each member of its
 * chain. OnInit calls Fill, which a derived page can replace, and ShowProp then looks the prop up
 * and hands its chain to ShowChain. The panel is fitted last, because ShowChain sets the height of
 * the slots' holder. Every way of closing goes through Close, which fires the event before it runs
 * the caller's action.
 */
#include "merge/ui/routes/collectables/ActivityMergeRouteMenu.h"

#include "engine/assets/Assets.h"
#include "framework/core/Log.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "merge/board/MergeComponent.h"
#include "merge/fronts/WheelSkin.h"
#include "merge/inventory/Production.h"
#include "merge/ui/routes/RouteGrid.h"
#include "merge/ui/routes/collectables/ActivityMergeRouteSlot.h"
#include "services/language/LocalizedText.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/PropRouteArguments.h"

FIELDS_OF_AFTER(ActivityMergeRouteMenu, GrowingPopup, titleText, levelText, m_Content,
                m_CloseButton | MayBeMissing, blackButton | MayBeMissing)

namespace {
constexpr const char* SlotAssetName = "ActivityMergeRouteSlot";
constexpr float SlotRowSpacing = 260;
constexpr float SlotFirstRowCenterY = 89;
constexpr float SlotBottomExtent = 150;
constexpr float RouteAreaBottomPadding = 30;

// Ignores the case of the name, but not of the prefix, which must be given in lower case. A name
// shorter than the prefix does not match, since the lengths then differ.
bool BeginsWith(std::string_view name, std::string_view lowerCasePrefix) {
    return std::ranges::equal(name.substr(0, lowerCasePrefix.size()), lowerCasePrefix,
                              [](unsigned char a, char b) { return std::tolower(a) == b; });
}
}  // namespace

// Maps a family of assets to one term by its prefix, so EnergyBottle_1 and energybottle_4 both
// give Energy1. A name that matches no prefix is used as the term itself.
std::string ActivityMergeRouteMenu::TitleTermOf(const std::string& assetName) {
    if (BeginsWith(assetName, "lotterywheelv2token"))
        return WheelSkin::Get().AssetNamePredictor("lotterywheelv2token1");
    if (BeginsWith(assetName, "energybottle")) return "Energy1";
    if (BeginsWith(assetName, "speedup_v2_")) return "item_name_cookingCard";
    if (BeginsWith(assetName, "diamond_v2_")) return "Diamond1";
    return assetName;
}

void ActivityMergeRouteMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // Layouts may lack either button, as the field list allows, so each is tested before use.
    for (auto& button : {m_CloseButton, blackButton})
        if (button) button->OnInit(On(Showing(), [this] { Close(); }));
    Fill(userData);
    FitPanel();
    GrowingPopup::OnInit(group, ready, userData);
}

void ActivityMergeRouteMenu::Fill(const Value& userData) {
    // Without arguments the id is that of default PropRouteArguments, and ShowProp deals with it
    // like any other.
    ShowProp(userData.Or(PropRouteArguments{}).propID);
}

void ActivityMergeRouteMenu::ShowProp(int propId) {
    const MergePropData* prop = Production::FindProp(propId);
    // Done before the early return, so an unknown prop leaves the slots' holder hidden instead of
    // empty.
    m_Content->GetObject().SetActive(prop && prop->ProductionType == 0);
    if (!prop) {
        // The log names the class at run time, so a derived page appears under its own name.
        return Log::Error("{0}.InitMergeRouteArea mergePropData is null, propId={1}",
                          ShortTypeName(typeid(*this)), propId);
    }
    const MergeComponent& board = *GameManager::Merge;
    titleText->SetTerm(TitleTermOf(prop->AssetName));
    // The level is hidden for a chain of a single level, where a rank tells nothing.
    levelText->GetObject().SetActive(!board.PropMergeRouteOnlyHaveOneLevel(propId));
    levelText->SetParameterValue("0", std::to_string(board.GetPropRank(propId)));
    const PropMergeData* route = board.GetMergeRouteData(propId);
    // A prop without a route is shown as a chain of one, itself.
    ShowChain(route ? route->MergeRoute() : std::vector{propId}, propId);
}

void ActivityMergeRouteMenu::ShowChain(const std::vector<int>& chain, int selectedId) {
    const int count = static_cast<int>(chain.size());
    for (int i = 0; i < count; ++i) {
        const AssetRequest request = Assets::InstantiateNow(SlotAssetName, &m_Content->GetObject());
        // The showing owns the instance, so the slots need no release of their own here.
        SceneObject* made = Showing().Own(request).GetObject();
        auto* slot = made ? made->Find<ActivityMergeRouteSlot>() : nullptr;
        // A slot that could not be made leaves a gap; the others keep their places, as these
        // follow from the index.
        if (!slot) continue;
        // Only x comes from RouteGrid, because the lines here are 260 apart and not 191. The fifth
        // slot, index 4, starts the second line at y -349.
        const float y = -SlotFirstRowCenterY - (i / RouteGrid::Columns) * SlotRowSpacing;
        slot->GetTransform().SetAnchoredPosition({RouteGrid::PlaceOf(i, count).x, y});
        slot->OnSpawn(chain[i], RouteGrid::HasArrow(i, count), chain[i] == selectedId);
    }
    // Counts the gaps between lines, not the lines: four slots need 269 and five need 529. An
    // empty chain is treated like one line.
    m_Content->SetHeight(std::max(RouteGrid::Lines(count) - 1, 0) * SlotRowSpacing +
                         SlotFirstRowCenterY + SlotBottomExtent + RouteAreaBottomPadding);
}

void ActivityMergeRouteMenu::Close(Action<> afterwards) {
    HideThisForm(Always([afterwards] {
        GameManager::Event->Fire(CommonEventType::OnPopUpPanelClose);
        afterwards();
    }));
}
