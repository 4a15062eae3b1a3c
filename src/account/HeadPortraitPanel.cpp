/*
 * Fills two grids with portraits and frames from a table and lets the player wear one of each. The
 * items keep no choice of their own: a click writes to the player's data, then the panel has its
 * items read that data again. Red dots live in the player's data too, and go for one page when the
 * player leaves it by a tab or by closing the panel. A change event redraws the large portrait, so
 * the subscription made in OnInit has to end in OnRelease.
 */
#include "account/HeadPortraitPanel.h"

#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/draw/Image.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "framework/util/Children.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/DecorationRecords.h"
#include "player/profile/DTUserPortrait.h"
#include "services/language/LocalizationComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/items/MergeItemData.h"
#include "ui/bars/HeadPortrait.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/prompts/PromptBox.h"

FIELDS_OF(HeadPortraitItem, headPortraitImage, button, checkGO, lockGO, redPointGO)
FIELDS_OF_AFTER(HeadPortraitPanel, PopupMenuForm, headPortrait, closeButton, AllToggles,
                redPoint_headPortrait, redPoint_frame, headPortraitRoot, headPortraitFrameRoot,
                headPortraitItemParent, headPortraitFrameItemParent, textPromptBox,
                textPropmptBoxLeftRef, textPropmptBoxRightRef)

namespace {
// Indexed by tab, in the order of AllToggles: 0 is the portrait page, 1 the frame page.
constexpr int TypeOfTab[] = {UserPortraitData::Portrait, UserPortraitData::Frame};
constexpr float PromptTipOffset = 85;

PlayerDataComponent& Player() {
    return *GameManager::PlayerData;
}

// Looks for a row of this type whose id is among the player's red points; without the table there
// is no dot.
bool HasRedPoint(int type) {
    const auto* table = TableOf<DTUserPortrait>();
    return table && std::ranges::any_of(table->userPortraitData, [=](const UserPortraitData& row) {
               return row.Type == type && Player().PortraitRedPointIDContains(row.id);
           });
}
}  // namespace

// ---- One of them

void HeadPortraitItem::SetInfo(const UserPortraitData& row, HeadPortraitPanel& owner) {
    // Keeps a pointer, not a copy. It must be set before OnRefresh, which reads the row through
    // it.
    data = &row;
    panel = &owner;
    // The lock is set here only and not in OnRefresh, so an unlock while the panel is open shows
    // after the next SetInfo.
    lockGO->SetActive(!DTUserPortrait::IsUnlocked(row));
    picture.Load(*headPortraitImage,
                 MergeItemData(MergeItemDataType::HeadPortraitOrFrame, row.id, 1));
    button->OnInit(On(this, &HeadPortraitItem::OnButtonClicked));
    OnRefresh();
}

void HeadPortraitItem::OnRefresh() {
    const bool isPortrait = data->Type == UserPortraitData::Portrait;
    const int worn = isPortrait ? Player().GetHeadPortrait() : Player().GetHeadPortraitFrame();
    checkGO->SetActive(worn == data->id);
    redPointGO->SetActive(Player().PortraitRedPointIDContains(data->id));
}

void HeadPortraitItem::OnButtonClicked() {
    // A locked item explains itself and returns, so its id never reaches the player's data from
    // here.
    if (!DTUserPortrait::IsUnlocked(*data)) return panel->ShowPromptBox(GetTransform(), *data);
    if (data->Type == UserPortraitData::Portrait) {
        Player().SetHeadPortrait(data->id);
    } else {
        Player().SetHeadPortraitFrame(data->id);
    }
    // All items are refreshed, because the one worn until now has to lose its check mark as well.
    panel->RefreshItems();
}

// ---- The panel

void HeadPortraitPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    GameManager::Event->Subscribe<CommonEventArgs>(On(this, &HeadPortraitPanel::OnCommonEvent));
    closeButton->OnInit(On(this, [this] { HideThisForm(); }));
    FillGrid(*headPortraitItemParent, UserPortraitData::Portrait);
    FillGrid(*headPortraitFrameItemParent, UserPortraitData::Frame);
    headPortrait->Initialize();
    PopupMenuForm::OnInit(group, ready, userData);
}

void HeadPortraitPanel::FillGrid(SceneObject& grid, int type) {
    const auto* table = TableOf<DTUserPortrait>();
    if (!table) return;
    const auto rows = table->GetAllDataOfType(type);
    const int count = static_cast<int>(rows.size());
    // Items and rows are walked side by side: the first item gets rows[0], the next rows[1]. There
    // must not be more items than rows.
    for (int i = 0; auto* item : GameUtility::FillWithFirstChild<HeadPortraitItem>(grid, count))
        item->SetInfo(*rows[i++], *this);
}

void HeadPortraitPanel::OnShowInit() {
    PopupMenuForm::OnShowInit();
    for (int i = 0; auto& toggle : AllToggles) {
        // Listeners go before SetOn, so that setting the toggles cannot run OnTab, with its click
        // sound and its removal of red points. It also keeps a repeated showing from adding a
        // second listener.
        toggle->onChange.Clear();
        toggle->SetOn(i == curBtnIndex);
        toggle->onChange.Add(On(this, [this, i](bool isOn) {
            if (isOn) OnTab(i);
        }));
        ++i;
    }
    ShowPage();
}

void HeadPortraitPanel::ShowPage() {
    headPortraitRoot->SetActive(curBtnIndex == 0);
    headPortraitFrameRoot->SetActive(curBtnIndex == 1);
    redPoint_headPortrait->SetActive(HasRedPoint(UserPortraitData::Portrait));
    redPoint_frame->SetActive(HasRedPoint(UserPortraitData::Frame));
}

// What was on the other page has been looked at.
void HeadPortraitPanel::OnTab(int index) {
    SoundExtension::PlayAudio(EnumName(SoundType::SFX_Click));
    curBtnIndex = index;
    // With two tabs, 1 - index is the other one: opening the frames (1) clears the portraits' dots
    // (0). This comes before ShowPage and RefreshItems, which draw the dots from what is left.
    Player().RemoveAllPortraitRedPointIDOfType(TypeOfTab[1 - index]);
    ShowPage();
    RefreshItems();
}

std::vector<HeadPortraitItem*> HeadPortraitPanel::Items() const {
    auto items = headPortraitItemParent->FindAllBeneath<HeadPortraitItem>(true);
    const auto frames = headPortraitFrameItemParent->FindAllBeneath<HeadPortraitItem>(true);
    AddAll(items, frames);
    // Drops items that are switched off themselves; one that never got a row would have a null
    // data for OnRefresh to read. Items on the hidden page stay in, since only their own flag is
    // asked, not their parents'.
    std::erase_if(items, [](const auto* item) { return !item->GetObject().IsActiveSelf(); });
    return items;
}

void HeadPortraitPanel::RefreshItems() {
    for (HeadPortraitItem* item : Items()) item->OnRefresh();
}

void HeadPortraitPanel::OnCommonEvent(const CommonEventArgs& args) {
    if (args.Type == CommonEventType::ChangeHeadPortrait) headPortrait->Refresh();
}

void HeadPortraitPanel::ShowPromptBox(const Transform& node, const UserPortraitData& row) {
    const Vector2 place = node.GetPosition();
    // Moves the tip when the item is near an edge. With the marks at x = -2 and 2, an item at -3
    // gives 85, one at 3 gives -85, and one at 0 leaves the tip in the middle.
    textPromptBox->triangelOffset =
        place.x < textPropmptBoxLeftRef->GetPosition().x    ? PromptTipOffset
        : place.x > textPropmptBoxRightRef->GetPosition().x ? -PromptTipOffset
                                                            : 0;
    textPromptBox->SetText(row.UnlockDescription);
    // Only rows unlocked by decorating have a step above 0 and need a value in their text. A step
    // without a title, say 7, shows as UNKNOWN_STORY_7.
    if (const int step = row.UnlockByDecorateItem; step > 0) {
        const std::string title = DecorationRecords::Get().GetStoryTitleTerm(step);
        textPromptBox->SetParamValue(title.empty() ? Format("UNKNOWN_STORY_{0}", step)
                                                   : GameManager::Localization->GetString(title));
    }
    textPromptBox->ShowPromptBox(PromptBoxShowDirection::Up, place);
}

void HeadPortraitPanel::OnRelease() {
    // The page open at the end counts as looked at. A page that was never opened keeps its dots
    // for the next time.
    Player().RemoveAllPortraitRedPointIDOfType(TypeOfTab[curBtnIndex]);
    GameManager::Event->Unsubscribe<CommonEventArgs>(On(this, &HeadPortraitPanel::OnCommonEvent));
    // The pictures loaded in SetInfo are given back before the base class releases the form.
    for (HeadPortraitItem* item : Items()) item->OnRelease();
    headPortrait->Release();
    PopupMenuForm::OnRelease();
}
