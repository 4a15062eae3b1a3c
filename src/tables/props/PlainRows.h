// A prop and a cover as plain records, without their tables. Nothing reads them today.
#pragma once

#include <string>

struct DRProp {
    int Id = 0;
    std::string AssetName;
    int SalePrice = 0;
    std::string PropName, PropDescription;
};

struct DRAttachment {
    int Id = 0;
    std::string AssetName, Description;
};
