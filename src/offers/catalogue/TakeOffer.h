// The one way in which an offer is taken, whatever screen shows it. No money changes hands.
//
//   GameExtension::SetPriceFromProduct(*priceText, product);
//   TakeOffer(product, On(this, [this] {
//       ClimbingPackModel::Instance().SetReadyToDraw(true);
//       HideThisForm();
//       RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::ShopRewardPanel_IAP);
//   }));
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"

// Credits the package's contents and queues them for the next reward panel (source "IAP"), runs
// `ownAction`, and then records the purchase; all before it returns. False, with nothing done, for a
// package that the catalogue lacks, while another one is being taken, and for a finger that taps on.
// Whether the offer still stands is for the caller to know.
bool TakeOffer(ProductNameType product, const Action<>& ownAction = {});
// True within TakeOffer: credit effects can tell a bought key from one that was won.
bool IsTakingOffer();

// What a package holds; empty without a row.
const std::vector<MergeItemData>& PackageContents(ProductNameType product);
// The same without its keys: what a screen shows.
std::vector<MergeItemData> VisibleContents(ProductNameType product);
