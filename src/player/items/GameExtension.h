// Small helpers of screens: how counts are written beside pictures, and where objects are.
#pragma once

#include <cstdint>

class SceneObject;
class Text;
struct MergeItemData;
enum class ProductNameType : std::int32_t;

namespace GameExtension {
void SetItemText(Text& text, const MergeItemData& item, bool tight = true);     // "x3" or "x 3"
void SetItemAddText(Text& text, const MergeItemData& item, bool tight = true);  // "+3" or "+ 3"
void SetRedNumSignText(Text& text, int number);  // in a red dot: smaller from 10 on
// Writes the price of a package in place of the label's term; without a price the label stays.
void SetPriceFromProduct(Text& text, ProductNameType product);

// One coordinate of an object's place. Positions are in world units, local ones in layout units.
void SetPositionX(SceneObject& object, float to);
void SetPositionY(SceneObject& object, float to);
void AddPositionX(SceneObject& object, float by);
void AddPositionY(SceneObject& object, float by);
void SetLocalPositionX(SceneObject& object, float to);
void SetLocalPositionY(SceneObject& object, float to);
void AddLocalPositionX(SceneObject& object, float by);
void AddLocalPositionY(SceneObject& object, float by);
void SetLocalScaleX(SceneObject& object, float to);
void SetLocalScaleY(SceneObject& object, float to);
void AddLocalScaleX(SceneObject& object, float by);
void AddLocalScaleY(SceneObject& object, float by);
}  // namespace GameExtension
