/*
 * Builds a tree of nodes from layout elements. For each element the styles, the widget's own
 * layout and the element itself are merged into a Recipe, from which Builder::Make creates the
 * node, sets its attributes and members and goes on to the children. References by name and
 * "binds" wait until the whole tree stands; after them Layout::Bind fills what is still empty.
 * Problems are collected with their place instead of ending the build, and the functions of Layout
 * decide whether they are logged or returned.
 */
#include <set>

#include "engine/assets/LayoutAttributes.h"
#include "engine/assets/LayoutSource.h"
#include "engine/base/EngineLog.h"
#include "engine/draw/Text.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Toggle.h"

namespace {
// While this is null, terms are shown as they are written.
void (*showTerm)(Text& text, const std::string& term) = nullptr;

using Element = LayoutPlace;

// An element with all that its styles add. Later settings replace earlier ones.
class Recipe {
public:
    // The views point into the parsed documents, so settings must not outlive the source they come
    // from. `from` remembers the element that wrote the setting, which may be a style, and
    // problems are reported there.
    struct Setting {
        std::string_view name, value;
        Element from;
    };
    std::vector<Setting> settings;
    std::vector<Element> children;

    void Set(Setting setting) {
        // The origin is replaced along with the value, while the setting keeps its position in the
        // list.
        for (Setting& each : settings)
            if (each.name == setting.name) return void(each = setting);
        settings.push_back(setting);
    }
    // Each setting is taken once; what is left in the end is unknown.
    std::optional<Setting> Take(std::string_view name) {
        for (auto each = settings.begin(); each != settings.end(); ++each) {
            if (each->name != name) continue;
            // Copied first, since erasing destroys the element.
            const Setting taken = *each;
            settings.erase(each);
            return taken;
        }
        return std::nullopt;
    }
};

// Holds the state of one build: the references and "binds" that wait, the damaged widgets met, and
// how deep widgets are nested.
class Builder {
public:
    explicit Builder(std::vector<LayoutProblem>& problems) : problems(problems) {}

    SceneObject& Build(const LayoutSource& source, SceneObject* parent) {
        // The root gets no usual text style, since no element above it could have named one.
        SceneObject& root = Make({&source, source.GetRoot()}, parent, {});
        // By now every node exists, so a reference may name an element that comes later in the
        // text.
        for (const Pending& each : references) Resolve(each, root);
        // binds="icon title" binds the node to two members, each by itself. A failing one reports
        // the whole setting.
        for (auto& [node, setting] : further) {
            for (std::string_view member : Words(setting.value))
                if (!BindNode(*node, member)) ReportValue(setting);
        }
        // Comes after both loops above, because it makes defaults for required members that are
        // still empty.
        for (auto* component : root.FindAllBeneath<Component>(true)) {
            const auto made = Layout::Bind(*component);
            // What stood behind a damaged place is missing, which is no further news.
            if (made.empty() || source.GetDamage() || !damagedWidgets.empty()) continue;
            std::string names;
            // Two names give "title, icon": the comma goes before each name but the first.
            for (auto& name : made) names += (names.empty() ? "" : ", ") + name;
            auto lack = source.Problem(source.GetRoot(),
                                       Format("{0} lacks {1}", component->GetName(), names));
            // As a warning it is passed over by Log, but returned by Layout::Check.
            lack.isWarning = true;
            problems.push_back(std::move(lack));
        }
        for (auto* toggle : root.FindAllBeneath<Toggle>(true))
            if (!toggle->group && toggle->GetObject().FindAbove<ToggleGroup>())
                problems.push_back(source.Problem(
                    source.GetRoot(),
                    Format("the toggle {0} stands in a group, but names none", toggle->GetName())));
        return root;
    }

    const std::set<const LayoutSource*>& GetDamagedWidgets() const { return damagedWidgets; }

    // Only the settings of the style reach the node; children that the style brings along are not
    // made.
    void Dress(SceneObject& node, std::string_view style) {
        Recipe recipe;
        AddStyle(recipe, style);
        ApplyAttributes(recipe, node);
        for (const Recipe::Setting& each : recipe.settings) SetMember(node, each);
    }

private:
    struct Pending {  // a reference that is written as the name of a node
        Ref<Component> component;
        const Field* field;
        Recipe::Setting setting;
    };

    void Report(const Element& at, std::string text) {
        problems.push_back(at.source->Problem(at.node, std::move(text)));
    }

    // A chain of "from" is followed through 8 styles, depths 0 to 7, so styles that lead back to
    // each other come to an end. An unknown name adds nothing; Make reports the one that an
    // element asks for.
    void AddStyle(Recipe& recipe, std::string_view name, int depth = 0) {
        const Element style = LayoutStyles::Find(name);
        if (style && depth < 8) AddWithStyles(recipe, style, "from", depth + 1);
    }

    // What the element builds on goes in first, so that its own settings win: with font="20" in
    // the base and font="24" here, 24 remains.
    void AddWithStyles(Recipe& recipe, const Element& element, const char* styleAttribute,
                       int depth) {
        AddStyle(recipe, element.node.attribute(styleAttribute).value(), depth);
        AddOwn(recipe, element);
    }

    // Particles have a member `from`, too: their first colour.
    static bool NamesStyle(std::string_view attribute, std::string_view value) {
        // from="#ff0000" therefore stays a setting, while from="Button" names a style and is kept
        // out of the settings.
        return attribute == "style" || (attribute == "from" && !value.starts_with('#'));
    }

    void AddOwn(Recipe& recipe, const Element& element) {
        for (pugi::xml_attribute each : element.node.attributes()) {
            if (!NamesStyle(each.name(), each.value()))
                recipe.Set({each.name(), each.value(), element});
        }
        // A child takes the place of one of the same name that an earlier style brought along.
        const auto inherited = recipe.children.size();
        for (pugi::xml_node child : element.node.children()) {
            if (child.type() != pugi::node_element) continue;
            const std::string_view name = child.attribute("name").value();
            // Found anew for each child, since adding to the vector may move it and make old
            // iterators invalid.
            const auto end = recipe.children.begin() + static_cast<std::ptrdiff_t>(inherited);
            const auto same = std::find_if(recipe.children.begin(), end, [&](const Element& each) {
                return !name.empty() && each.node.attribute("name").value() == name;
            });
            if (same != end) {
                // The place already holds a child of this same element, so a second one of that
                // name is about to push it out.
                if (same->node.parent() == element.node)
                    Report(
                        {element.source, child},
                        Format(
                            "a style has a \"{0}\" already, and only the last one here takes its "
                            "place; name one of them otherwise, with binds=\"{0}\"",
                            name));
                *same = {element.source, child};
            } else {
                recipe.children.push_back({element.source, child});
            }
        }
    }

    // `usualTextStyle` comes from "texts" of the parent and holds for a Text that names no style
    // itself.
    SceneObject& Make(const Element& element, SceneObject* parent,
                      std::string_view usualTextStyle) {
        const std::string_view type = element.node.name();
        std::string_view style = element.node.attribute("style").value();
        if (style.empty() && type == "Text") style = usualTextStyle;
        Recipe recipe;
        // From here to AddOwn the order is the rank, lowest first: the style called like the type,
        // the widget's own layout, the named style, the element's own attributes.
        AddStyle(recipe, type);
        // The root of a source is not looked up as a widget, or a widget's file would draw in its
        // own layout again.
        const bool isRoot = element.node == element.source->GetRoot();
        const Element ownLayout = isRoot ? Element() : LayoutStyles::FindLayout(type);
        if (ownLayout.source && ownLayout.source->GetDamage())
            damagedWidgets.insert(ownLayout.source);
        if (ownLayout && widgetDepth < 8) AddWithStyles(recipe, ownLayout, "style", 0);
        // As long as no styles are loaded, every name would seem unknown, so nothing is reported
        // then.
        if (!style.empty() && !LayoutStyles::Find(style) && LayoutStyles::AreLoaded())
            Report(element, Format("there is no style \"{0}\"", style));
        AddStyle(recipe, style);
        AddOwn(recipe, element);

        // An element without a name is called like its type, so an unnamed Button can be found as
        // "Button".
        const auto name = recipe.Take("name");
        SceneObject& node = SceneObject::Create(std::string(name ? name->value : type), parent);
        // Components come before attributes, since setters such as those of "font" and "fill" look
        // for theirs and fail without it.
        AddComponent(element, type, node);
        if (const auto also = recipe.Take("also"))
            for (std::string_view each : Words(also->value)) AddComponent(also->from, each, node);
        ApplyAttributes(recipe, node);
        if (const auto binds = recipe.Take("binds")) further.emplace_back(&node, *binds);
        // These are taken out before the loop below, which treats everything left as a member of a
        // component. The words themselves are set after the children are made.
        const auto texts = recipe.Take("texts");
        const auto title = recipe.Take("title"), term = recipe.Take("term"),
                   text = recipe.Take("text");
        for (const Recipe::Setting& each : recipe.settings) SetMember(node, each);
        widgetDepth += ownLayout ? 1 : 0;  // a widget that holds itself comes to an end
        // "texts" reaches the direct children only; each of them hands down its own.
        for (const Element& child : recipe.children) Make(child, &node, texts ? texts->value : "");
        widgetDepth -= ownLayout ? 1 : 0;
        // The words may belong to a text that a style has brought along.
        if (title) SetWords(TextOf(node, "title"), *title, true);
        // "term" and "text" go to the same label, so if both are given, "text" is set last and
        // stays.
        if (term) SetWords(TextOf(node, "label"), *term, true);
        if (text) SetWords(TextOf(node, "label"), *text, false);
        return node;
    }

    void ApplyAttributes(Recipe& recipe, SceneObject& node) {
        // The table sets the order, not the order in which the attributes were written. Taking
        // each setting out leaves only members behind in the recipe.
        for (const NodeAttribute& attribute : NodeAttributes()) {
            const auto setting = recipe.Take(attribute.name);
            if (!setting || attribute.set(node, setting->value)) continue;
            if (setting->name == "picture") {  // the placeholder is shown
                Report(setting->from, Format("there is no picture {0}", setting->value));
                // Report has just added the problem, so it is the last one.
                problems.back().isWarning = true;
            } else {
                ReportValue(*setting);
            }
        }
    }

    void AddComponent(const Element& element, std::string_view type, SceneObject& node) {
        // A plain "Node" has nothing beyond what each node has.
        if (type == "Node") return;
        if (const ComponentKind* kind = Scene::FindKind(type)) {
            node.Add(*kind);
        } else {
            Report(element, Format("there is no component \"{0}\"", type));
        }
    }

    void ReportValue(const Recipe::Setting& setting) {
        Report(setting.from,
               Format("{0}=\"{1}\" is not possible here", setting.name, setting.value));
    }

    // The node itself, the named text beneath it, or a new one.
    static Text& TextOf(SceneObject& node, const char* name) {
        // A node that is a text itself takes the words whatever the name; only otherwise is a node
        // called "title" or "label" looked for.
        if (auto* own = node.Find<Text>()) return *own;
        const SceneObject* named = node.FindNamed(name);
        if (auto* text = named ? named->Find<Text>() : nullptr) return *text;
        SceneObject& made = SceneObject::Create(name, &node);
        made.GetTransform().FillParent();
        return made.Add<Text>();
    }

    static void SetWords(Text& text, const Recipe::Setting& setting, bool isTerm) {
        const std::string words(setting.value);
        // Words from "text" come with isTerm false, so they are shown literally even with a hook.
        if (isTerm && showTerm) {
            showTerm(text, words);
        } else {
            text.SetText(words);
        }
    }

    // "member" of the first component that has it, or "Class.member".
    void SetMember(SceneObject& node, const Recipe::Setting& setting) {
        // "Toggle.group" is split at the dot into the class "Toggle" and the member "group".
        // Without a dot each component is asked in turn.
        const auto dot = setting.name.find('.');
        const bool named = dot != std::string_view::npos;
        const std::string_view member = named ? setting.name.substr(dot + 1) : setting.name;
        for (auto& component : node.GetComponents()) {
            if (named && ShortTypeName(*component->GetKind().type) != setting.name.substr(0, dot))
                continue;
            const RecordType* type = FieldsOf(*component);
            const Field* field = type ? type->Find(member) : nullptr;
            if (!field) continue;
            if (field->type->kind == ValueKind::Reference) {
                // The node it names may not have been made yet, so Resolve deals with it after the
                // whole tree.
                references.push_back({component.get(), field, setting});
            } else if (!ReadMember(*field->type, field->In(RecordOf(*component)), setting.value)) {
                ReportValue(setting);
            }
            // The first component with the member settles it, also after a bad value; later ones
            // are not tried.
            return;
        }
        Report(setting.from, Format("{0} has no \"{1}\"", setting.from.node.name(), setting.name));
    }

    // Nodes beneath the component come first, then those further and further around it.
    void Resolve(const Pending& pending, SceneObject& root) {
        // The search widens step by step from the component's node, so of two nodes with the same
        // name the one in the nearer surroundings is found.
        void* reference = pending.field->In(RecordOf(*pending.component));
        const ReferenceAccess& access = *pending.field->type->reference;
        for (SceneObject* around = &pending.component->GetObject(); around;
             around = around->GetParent()) {
            SceneObject* target = around->GetName() == pending.setting.value
                                      ? around
                                      : around->FindNamed(pending.setting.value);
            if (target) {
                // The node itself is tried before its components. If nothing on it fits the type,
                // the search goes on further out.
                if (access.set(reference, target)) return;
                for (auto& component : target->GetComponents())
                    if (access.set(reference, component.get())) return;
            }
            // Nodes above the built root belong to others and are not searched.
            if (around == &root) break;
        }
        ReportValue(pending.setting);
    }

    std::vector<LayoutProblem>& problems;
    std::set<const LayoutSource*> damagedWidgets;
    int widgetDepth = 0;
    std::vector<Pending> references;
    std::vector<std::pair<SceneObject*, Recipe::Setting>>
        further;  // members beside the node's name
};

// The damage of widgets' own files goes to `ofWidgets`.
SceneObject* BuildText(std::string_view text, const std::string& file, SceneObject* parent,
                       std::vector<LayoutProblem>& problems,
                       std::vector<LayoutProblem>* ofWidgets = nullptr) {
    // All hooks wait until the whole tree is bound.
    Assembly assembly;
    // Declared after the assembly, the source and the builder are gone before the assembly ends.
    // Problems in reading the text are added to the same list.
    const LayoutSource source(text, file, problems);
    if (!source.GetRoot()) return nullptr;
    Builder builder(problems);
    SceneObject& root = builder.Build(source, parent);
    if (ofWidgets)
        for (auto* widget : builder.GetDamagedWidgets()) ofWidgets->push_back(*widget->GetDamage());
    return &root;
}

// Warnings are left out of the log.
void Log(const std::vector<LayoutProblem>& problems) {
    for (auto& each : problems)
        if (!each.isWarning) EngineLog::Error("{0}:{1}: {2}", each.file, each.line, each.text);
}
}  // namespace

SceneObject* Layout::Build(std::string_view text, const std::string& file, SceneObject* parent) {
    std::vector<LayoutProblem> problems;
    // The same list serves twice, so damage in the files of widgets is logged along with that of
    // this text.
    SceneObject* root = BuildText(text, file, parent, problems, &problems);
    Log(problems);
    if (root) return root;
    // Nothing could be read: the class called like the file still gets its screen.
    const ComponentKind* kind = Scene::FindKind(std::string_view(file).substr(0, file.rfind('.')));
    // The name is cut at its last dot: "Menu.xml" gives the class "Menu", and a name without a dot
    // is used whole. Null if no such class is known.
    return kind ? Generate(*kind, parent) : nullptr;
}

// The draft is layout text, so a generated screen takes the same way through BuildText as a
// written one. Its problems are not logged.
SceneObject* Layout::Generate(const ComponentKind& kind, SceneObject* parent) {
    std::vector<LayoutProblem> problems;
    return BuildText(Draft(kind), ShortTypeName(*kind.type) + " (generated)", parent, problems);
}

void Layout::Dress(SceneObject& node, std::string_view style) {
    std::vector<LayoutProblem> problems;
    Builder(problems).Dress(node, style);
    Log(problems);
}

// The tree is really built, without a parent, and destroyed again; only the problems remain,
// warnings included. Damage in the files of widgets is not among them, since no list is passed for
// it.
std::vector<LayoutProblem> Layout::Check(std::string_view text, const std::string& file) {
    std::vector<LayoutProblem> problems;
    // Within an outer assembly no hook runs before the tree is gone again.
    Assembly rehearsal;
    if (SceneObject* root = BuildText(text, file, nullptr, problems)) root->Destroy();
    return problems;
}

// Holds for all texts set from now on; null brings back the plain words.
void Layout::ShowTermsWith(void (*show)(Text& text, const std::string& term)) {
    showTerm = show;
}
