// What the screens offer that the UI service's shared flows open (GameUIComponent:
// ShowNoEnergyMenu, JumpToShopIAPTab, PopUpDownloadTargetAssetList). Each derives from its own.
#pragma once

#include <string>
#include <vector>

#include "ui/forms/UIForm.h"

// MergeShopMenu.
class IShopForm {
public:
    virtual ~IShopForm() = default;
    virtual void ExternalChangeToIAPTab() = 0;  // scrolls to what is sold for money
    virtual void ExternalFocusOnFreeReward() {}
    virtual void SetBackToMergeNoEnergyMenu() {}  // opens that menu again when it closes
};

// Offers that come up by themselves now and then, such as EnergyEmptyPackPopupMenu.
class IPassivePopup {
public:
    virtual ~IPassivePopup() = default;
    virtual void SetPassivePopup() = 0;  // the player did not ask for it
};

// PiggyBankPopUp.
class IPiggyBankForm {
public:
    virtual ~IPiggyBankForm() = default;
    // Diamonds were missing: `shopShown` is for the shop that it leads back to.
    virtual void SetFromDiaNotEnough(ShowAction shopShown) = 0;
};

// DownloadConfirmCancelPopup; its user data is the size in bytes, an std::int64_t.
class IDownloadForm {
public:
    virtual ~IDownloadForm() = default;
    virtual void SetDownload(std::vector<std::string> assetNames, Action<> onDownloadSuccess) = 0;
};
