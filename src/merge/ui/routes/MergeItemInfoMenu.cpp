/*
 * Shows the name, description and picture of the item that the popup was opened with. TermsOf
 * turns the item into text terms or into nothing, and Describe shows or hides the widgets
 * accordingly. For a joker card the info button also opens an explanation, which is created at the
 * first tap and lives until OnRelease. While that explanation is active, the escape button does
 * not close this popup.
 */
#include "merge/ui/routes/MergeItemInfoMenu.h"

#include "engine/base/Format.h"
#include "engine/scene/SceneObject.h"
#include "player/fronts/ItemLooks.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tables/items/DTMergeItem.h"
#include "tables/items/MergeItemData.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(MergeItemInfoMenu, PopupMenuForm, titleLocalize, descriptionLocalize, itemImage,
                closeButton, infoButton)

namespace {
constexpr const char* JokerExplanation = "CardCollectionTutorial";

struct Terms {
    std::string name, description;
};

// The joker test comes first, so a joker card gets its terms whatever its item type is. A card of
// 3 stars is described by UI.Card.JokerRule.3. Other items need the type Item and a row in the
// table, else there are no terms.
std::optional<Terms> TermsOf(const MergeItemData& item) {
    if (item.IsJokerCard())
        return Terms{"UI.Card.JokerCard",
                     Format("UI.Card.JokerRule.{0}", ItemLooks::ResolveJokerCardStar(item.itemID))};
    if (item.itemType != static_cast<int>(MergeItemDataType::Item)) return {};
    const DTMergeItemData* row = TableOf<DTMergeItem>()->GetDataRow(item.itemID);
    return row ? std::optional(Terms{row->name, row->describe}) : std::nullopt;
}
}  // namespace

void MergeItemInfoMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    closeButton->OnInit(On(this, [this] { HideThisForm(); }));
    infoButton->OnInit(On(this, &MergeItemInfoMenu::OnInfoBtnClicked));
    Describe(userData.Or(MergeItemData()));
    PopupMenuForm::OnInit(group, ready, userData);
}

void MergeItemInfoMenu::Describe(const MergeItemData& item) {
    infoButton->GetObject().SetActive(item.IsJokerCard());
    const std::optional<Terms> terms = TermsOf(item);
    // Without terms the title, the description and the picture are all hidden, and no picture is
    // loaded.
    titleLocalize->GetObject().SetActive(terms.has_value());
    descriptionLocalize->GetObject().SetActive(terms.has_value());
    itemImage->GetObject().SetActive(terms.has_value());
    if (!terms) return;
    titleLocalize->SetTerm(terms->name);
    descriptionLocalize->SetTerm(terms->description);
    picture.Load(*itemImage, item, {}, false);
}

void MergeItemInfoMenu::OnInfoBtnClicked() {
    // One instance serves all later taps; it is made as a child of this popup.
    if (!jokerTutorial)
        jokerTutorial = Assets::InstantiateNow(JokerExplanation, &GetObject()).GetObject();
    if (auto* explanation = jokerTutorial->Find<IJokerExplanation>())
        explanation->ShowJokerPageAlone();
}

void MergeItemInfoMenu::OnEscapeBtnClicked() {
    if (!jokerTutorial || !jokerTutorial->IsActive()) HideThisForm();
}

void MergeItemInfoMenu::OnRelease() {
    picture.Release();
    if (jokerTutorial) jokerTutorial->Destroy();
    PopupMenuForm::OnRelease();
}
