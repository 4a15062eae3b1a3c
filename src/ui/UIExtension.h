// Weak hints: a short sentence that floats up where the player tapped and blocks nothing. A new
// hint takes the place of the one that is shown.
//
//   UIExtension::ShowWeakHint("Merge.BoardFull", square->GetTransform().GetPosition());
#pragma once

#include <string>
#include <vector>

#include "engine/base/Geometry.h"

struct MergeItemData;

// WeakHintMenu, and forms that look like it.
class IWeakHintForm {
public:
    virtual ~IWeakHintForm() = default;
    // A term, the texts for its "{0}", "{1}" ..., and a place in layout units: x from the left, y
    // from the lower edge.
    virtual void SetHintText(const std::string& content, Vector2 position,
                             const std::vector<std::string>& args) = 0;
    // A picture within the sentence; an empty address takes it out.
    virtual void SetWeakHintSpriteExtra(const std::string& spriteAddress) = 0;
    // Plays the hint from its begin, and hides the form at the end.
    virtual void ShowHint() = 0;
};

namespace UIExtension {
using Texts = std::vector<std::string>;
// In the lower part of the screen.
void ShowWeakHint(const std::string& content, const Texts& args = {});
void ShowWeakHint(const std::string& content, Vector2 worldPosition, const Texts& args = {});
// With a picture in the sentence: a sprite, or what stands for an item.
void ShowWeakHintWithSpriteExtra(const std::string& content, Vector2 worldPosition,
                                 const std::string& spriteAddress, const Texts& args = {});
void ShowWeakHintWithSpriteExtra(const std::string& content, Vector2 worldPosition,
                                 const MergeItemData& item, const Texts& args = {});
// In a form with looks of its own, which keeps its picture.
void ShowCustomWeakHint(const std::string& formName, const std::string& content,
                        Vector2 worldPosition, const Texts& args = {});
}  // namespace UIExtension
