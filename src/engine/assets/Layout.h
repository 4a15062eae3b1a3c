// Screens and widgets from readable layout files:
//
//   <PiggyBankPopUp size="900 1180" style="panel" title="UI.PiggyBank.Title">
//     <Text name="diamondNumText" style="count" y="-60"/>
//     <DelayButton name="buyButton" style="claim" y="-440"><Text name="priceText"/></DelayButton>
//   </PiggyBankPopUp>
//
// An element's name is a registered component class; `name` is the member that it is bound to. Each
// component of the tree binds the references in its member list to nodes of those names beneath it;
// what the layout lacks is made with a plain default. A class without a layout gets a generated one.
#pragma once

#include <string>
#include <string_view>

class Component;
class SceneObject;
struct ComponentKind;

namespace Layout {
// Builds the tree of a layout text. Damage is logged with file and line; what is sound is built.
SceneObject* Build(std::string_view text, const std::string& file, SceneObject* parent);
// A tidy screen from the class's member list: title, pictures and texts, buttons at the foot.
SceneObject* Generate(const ComponentKind& kind, SceneObject* parent);
// Points the component's references at nodes of those names beneath it, and makes missing ones.
void Bind(Component& component);
}  // namespace Layout
