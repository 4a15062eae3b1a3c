// Screens and widgets from readable layout files:
//
//   <PiggyBankPopUp size="900 1180" style="panel" title="UI.PiggyBank.Title">
//     <Text name="diamondNumText" style="count" y="-60"/>
//     <DelayButton name="buyButton" style="claim" y="-440"><Text name="priceText"/></DelayButton>
//   </PiggyBankPopUp>
//
// An element's name is a registered component class, or Node for a plain object.
//
//   name     the member that it is bound to; `binds` names further ones
//   size x y anchor pivot margin scale rotation active       its place; anchors are words:
//            top, bottom, left, right, wide, tall, full
//   picture colour font touch grey fill                      pictures and texts
//   text term title    words as they stand; a term of the language tables; the same for the node
//   "title" style    a named set of attributes and children from styles.xml; one that is called
//   like the class
//            holds for all elements of it, `texts` is the style of the texts within
//   also     further components: also="SizeFitter GroupAlpha"
//
// A widget class with a layout of its own brings it along wherever it stands in another one.
//
// Every other attribute is a member of the components' FIELDS; "SizeFitter.width" says whose.
//
// Each component of the tree binds the references in its FIELDS to nodes of those names beneath it
// (the nearest component that lists a name gets it; a list takes all nodes of its name). What the
// layout lacks is made with a plain default, out of sight, unless it is marked MayBeMissing. A
// class without a layout gets a generated one.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class Component;
class SceneObject;
class Text;
struct ComponentKind;

struct LayoutProblem {
    std::string file;
    int line = 0;
    std::string text;
    bool isWarning = false;  // the screen works all the same
};

namespace Layout {
// Builds the tree of a layout text. Damage is logged with file and line; what is sound is built.
SceneObject* Build(std::string_view text, const std::string& file, SceneObject* parent);
// A tidy screen from the class's member list: title, pictures and texts, buttons at the foot.
SceneObject* Generate(const ComponentKind& kind, SceneObject* parent);
// The text of that screen: a designer's first draft.
std::string Draft(const ComponentKind& kind);
// Gives a node the attributes of a style, as if its layout had named it; not the style's children.
void Dress(SceneObject& node, std::string_view style);
// The registered classes that stand on a panel of their own, by the names that such classes have.
std::vector<std::string> Screens();
// Points the component's references at nodes of those names beneath it, and makes missing ones.
// Returns the names of those it made.
std::vector<std::string> Bind(Component& component);

// What is wrong with a layout, without building it for good: no hook of a component runs.
std::vector<LayoutProblem> Check(std::string_view text, const std::string& file);

// Replaces the styles by those of a text; answers what is wrong with it.
std::vector<LayoutProblem> SetStyles(std::string_view text, const std::string& file);
// The same from a file; without one there are no styles.
void ReadStyles(const std::string& path);
// How the layout of a widget within a layout is found; an empty text: there is none.
void ReadOthersWith(std::string (*read)(const std::string& name));
// How a text shows a term of the language tables. Without it the term itself is shown.
void ShowTermsWith(void (*show)(Text& text, const std::string& term));
}  // namespace Layout
