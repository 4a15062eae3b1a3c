#include "cards/opening/PackPossibilityMenu.h"

#include "cards/CardCollectionManager.h"
#include "cards/tables/CardPackTables.h"
#include "engine/draw/Text.h"
#include "tables/DataTableComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(PackPossibilityMenu, Popup, packImage, numText, probabilityDisclosureBtn)

void PackPossibilityMenu::OnOpen(const Value& userData) {
    const MergeItemData item = userData.Or(MergeItemData::PackItemData(1));
    picture.Load(*packImage, item, Loads().Add(), false);
    const auto* table = TableOf<DTCardPackConfig>();
    const CardPackData* pack = table ? table->GetCardPackData(item.itemID) : nullptr;
    numText->SetText(pack ? Format("x{0}", pack->cardCount) : "");

    const CardCollectionManager& album = CardCollectionManager::Instance();
    probabilityDisclosureBtn->GetObject().SetActive(album.HasDisclosurePage());
    Bind(probabilityDisclosureBtn,
         [] { CardCollectionManager::Instance().OnDisclosureBtnClicked(); });
}
