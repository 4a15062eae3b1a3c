#include "player/items/GameExtension.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "player/fronts/PackageRecords.h"
#include "services/language/LocalizedText.h"
#include "tables/items/MergeItemData.h"

void GameExtension::SetItemText(Text& text, const MergeItemData& item, bool tight) {
    text.SetText(Format(tight ? "x{0}" : "x {0}", item.itemNum));
}

void GameExtension::SetItemAddText(Text& text, const MergeItemData& item, bool tight) {
    text.SetText(Format(tight ? "+{0}" : "+ {0}", item.itemNum));
}

void GameExtension::SetRedNumSignText(Text& text, int number) {
    text.SetFontSize(number < 10 ? 54 : 44);
    text.SetText(std::to_string(number));
}

void GameExtension::SetPriceFromProduct(Text& text, ProductNameType product) {
    const std::string price = PackageRecords::Get().GetPriceText(product);
    if (price.empty()) return;
    if (auto* localized = text.GetObject().Find<LocalizedText>()) localized->ClearTerm();
    text.SetText(price);
}
