#include "engine/assets/Layout.h"
#include "engine/assets/LayoutAttributes.h"
#include "engine/assets/LayoutSource.h"
#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/data/Fields.h"
#include "engine/draw/Text.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"

namespace {
enum class Sort { Close, Picture, Text, Widget, Button };

struct Part {
    Sort sort;
    std::string name;
    std::string element;
    const ComponentKind* kind;  // none for a plain node
    std::string also = {};
};

struct Size {
    float width, height;
};

// What such classes and members end with says what they are, not what they are about.
constexpr const char* ScreenEndings[] = {"PopUp", "Popup", "Menu", "Panel", "Form", "Page"};
constexpr const char* TextEndings[] = {"Text", "Localize", "Label"};
constexpr const char* MemberEndings[] = {"Text", "Localize", "Label", "Button"};

template <std::size_t Count>
std::string_view WithoutEnding(std::string_view name, const char* const (&endings)[Count]) {
    for (std::string_view ending : endings)
        if (name.size() > ending.size() && name.ends_with(ending))
            return name.substr(0, name.size() - ending.size());
    return name;
}

// "diamondNum" as words: "Diamond num".
std::string Spaced(std::string_view name) {
    std::string words;
    for (char letter : name) {
        const bool isUpper = letter >= 'A' && letter <= 'Z';
        if (isUpper && !words.empty()) words += ' ';
        words += words.empty() || !isUpper ? letter : static_cast<char>(letter - 'A' + 'a');
    }
    if (!words.empty() && words[0] >= 'a' && words[0] <= 'z') words[0] += 'A' - 'a';
    return words;
}

bool Has(std::string_view text, std::string_view part) {
    return text.find(part) != std::string_view::npos;
}

bool IsScreen(std::string_view name) {
    return WithoutEnding(name, ScreenEndings) != name;
}

std::optional<Part> PartFor(const Field& field, const ValueType& reference) {
    const std::type_info& target = *reference.reference->target;
    std::string name(field.name);
    if (target == typeid(Transform) || target == typeid(SceneObject))
        return Part{Sort::Widget, name, "Node", nullptr};
    if (target == typeid(Graphic)) return Part{Sort::Picture, name, "Image", nullptr};
    const ComponentKind* kind = Scene::FindKind(target);
    if (!kind) return std::nullopt;
    const auto sample = kind->create();
    const Sort sort = dynamic_cast<Button*>(sample.get())
                          ? Has(name, "lose") ? Sort::Close : Sort::Button
                      : dynamic_cast<Text*>(sample.get())    ? Sort::Text
                      : dynamic_cast<Graphic*>(sample.get()) ? Sort::Picture
                                                             : Sort::Widget;
    // A component that stands beside a text, such as one that knows its term.
    const bool besideText = WithoutEnding(name, TextEndings) != name;
    if (sort == Sort::Widget && besideText)
        return Part{Sort::Text, std::move(name), "Text", nullptr, ShortTypeName(target)};
    return Part{sort, std::move(name), ShortTypeName(target), kind};
}

std::vector<Part> PartsOf(const ComponentKind& kind) {
    std::vector<Part> parts;
    if (!kind.fields) return parts;
    std::unique_ptr<Component> sample;
    for (auto& field : kind.fields().fields) {
        if (field.marks & MayBeMissing) continue;
        const bool isList = field.type->kind == ValueKind::List;
        const ValueType& type = isList ? field.type->element() : *field.type;
        if (type.kind != ValueKind::Reference) continue;
        const auto part = PartFor(field, type);
        if (!part) continue;
        std::size_t count = 1;
        if (isList) {  // as long as a new one is, or a few
            if (!sample) sample = kind.create();
            count = field.type->list->count(field.In(dynamic_cast<void*>(sample.get())));
            if (count == 0) count = 3;
        }
        parts.insert(parts.end(), count, *part);
    }
    return parts;
}

// The node that a screen moves as a whole, by its usual names: it holds all the others.
std::string TakeHolder(std::vector<Part>& parts) {
    for (auto each = parts.begin(); each != parts.end(); ++each) {
        if (each->element != "Node") continue;
        for (const char* usual : {"oot", "ody", "ontent", "anel", "indow"}) {
            if (!Has(each->name, usual)) continue;
            const std::string name = each->name;
            parts.erase(each);
            return Format(" name=\"{0}\"", name);
        }
    }
    return "";
}

constexpr float Gap = 20;

class Drafter {
public:
    // Writes the parts from `top` downward, in the middle; answers where they end.
    float Write(const std::vector<Part>& parts, float width, float top, int depth) {
        const float third = (width - 2 * Gap) / 3, picture = depth == 0 ? 150 : 120;
        const auto buttons = std::count_if(
            parts.begin(), parts.end(), [](const Part& each) { return each.sort == Sort::Button; });
        const bool crowded = parts.size() > 12;
        top = WriteRows(parts, Sort::Picture, {picture, picture}, width, top, depth);
        top = WriteRows(parts, Sort::Text, {crowded ? (width - Gap) / 2 : width, 50}, width, top,
                        depth);
        top = WriteRows(parts, Sort::Widget, {std::min(150.0f, width), 80}, width, top, depth);
        return WriteRows(parts, Sort::Button, {buttons > 2 ? third : std::min(380.0f, width), 112},
                         width, top, depth);
    }
    std::string text;

private:
    float WriteRows(const std::vector<Part>& parts, Sort sort, Size usual, float width, float top,
                    int depth) {
        std::vector<const Part*> row;
        Size cell = usual;
        const auto write = [&] {
            float x = -(cell.width + Gap) * static_cast<float>(std::ssize(row) - 1) / 2;
            for (const Part* part : row) {
                WritePart(*part, cell, x, top - cell.height / 2, depth);
                x += cell.width + Gap;
            }
            if (!row.empty()) top -= cell.height + Gap;
            row.clear();
        };
        for (auto& part : parts) {
            const bool isClose =
                part.sort == Sort::Close && depth > 0;  // only a screen has a corner for it
            if ((isClose ? Sort::Button : part.sort) != sort) continue;
            const Size own = SizeOf(part, usual, width, depth);
            const bool fits =
                (own.width + Gap) * static_cast<float>(row.size() + 1) <= width + Gap + 1;
            if (!fits || own.width != cell.width || own.height != cell.height) write();
            cell = own;
            row.push_back(&part);
        }
        write();
        return top;
    }

    static bool HasInside(const Part& part, int depth) {
        return part.sort == Sort::Widget && part.kind && depth < 2 &&
               !PartsOf(*part.kind).empty() && !LayoutStyles::FindLayout(part.element);
    }

    // A widget with parts of its own is as high as they are; three small ones stand in a row.
    static Size SizeOf(const Part& part, Size usual, float width, int depth) {
        if (part.sort != Sort::Widget) return usual;
        if (part.kind && *part.kind->type == typeid(ScrollView)) return {width, 320};
        for (const LayoutPlace& known :
             {LayoutStyles::FindLayout(part.element), LayoutStyles::Find(part.element)}) {
            Vector2 size;
            if (known && ReadMember(TypeOf<Vector2>(), &size, known.node.attribute("size").value()))
                return {size.x, size.y};
        }
        if (!HasInside(part, depth)) return usual;
        const auto inside = PartsOf(*part.kind);
        const float own = inside.size() <= 3 ? (width - 2 * Gap) / 3 : width;
        return {own, -Drafter().Write(inside, own, 0, depth + 1)};
    }

    void WritePart(const Part& part, Size cell, float x, float y, int depth) {
        const std::string words = Spaced(WithoutEnding(part.name, MemberEndings));
        const std::string indent(static_cast<std::size_t>(depth * 2 + 4), ' ');
        text += Format("{0}<{1} name=\"{2}\" x=\"{3}\" y=\"{4}\" size=\"{5} {6}\"", indent,
                       part.element, part.name, ToInt(x), ToInt(y), ToInt(cell.width),
                       ToInt(cell.height));
        if (part.sort == Sort::Text) text += Format(" text=\"{0}\"", words);
        if (!part.also.empty()) text += Format(" also=\"{0}\"", part.also);
        if (part.element == "Image") text += " style=\"draft-picture\"";
        if (part.sort == Sort::Button) text += Format(" style=\"button\" text=\"{0}\"", words);
        if (!HasInside(part, depth)) return void(text += "/>\n");
        Drafter inner;
        inner.Write(PartsOf(*part.kind), cell.width, cell.height / 2, depth + 1);
        text += Format(">\n{0}{1}</{2}>\n", inner.text, indent, part.element);
    }
};
}  // namespace

std::vector<std::string> Layout::Screens() {
    std::vector<std::string> screens;
    for (const ComponentKind* kind : Scene::GetKinds())
        if (IsScreen(ShortTypeName(*kind->type))) screens.push_back(ShortTypeName(*kind->type));
    return screens;
}

std::string Layout::Draft(const ComponentKind& kind) {
    const std::string& name = ShortTypeName(*kind.type);
    const bool isScreen = IsScreen(name);
    auto parts = PartsOf(kind);
    std::string corner;
    for (auto& part : parts)
        if (part.sort == Sort::Close)
            corner += Format("  <{0} name=\"{1}\" style=\"close\"/>\n", part.element, part.name);
    const std::string holder = TakeHolder(parts);

    const float width = isScreen ? 900 : 400, inside = width - 80;
    const float head = isScreen ? 130 : 0, foot = isScreen ? 40 : 0;
    const float needed = head + foot - Drafter().Write(parts, inside, 0, 0);
    const float height = std::max(needed, isScreen ? 500.0f : 100.0f);
    Drafter drafter;
    drafter.Write(parts, inside, height / 2 - head, 0);

    std::string attributes = Format("size=\"{0} {1}\"", ToInt(width), ToInt(height));
    if (isScreen) {
        attributes +=
            Format(" style=\"panel\" title=\"{0}\"", Spaced(WithoutEnding(name, ScreenEndings)));
    }
    constexpr float room = 1500;
    if (height > room) attributes += Format(" scale=\"{0:F2}\"", room / height);
    return Format("<{0} {1}>\n  <Node{2} anchor=\"full\">\n{3}  </Node>\n{4}</{0}>\n", name,
                  attributes, holder, drafter.text, corner);
}
