#include "engine/assets/Layout.h"
#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/data/Fields.h"
#include "engine/draw/Text.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"

namespace {
enum class Sort { Close, Picture, Text, Widget, Button };

struct Part {
    Sort sort;
    std::string name;
    std::string element;
    const ComponentKind* kind;  // none for a plain node
};

struct Size {
    float width, height;
};

// "diamondNumText" as words: "Diamond num text".
std::string Spaced(std::string_view name) {
    std::string words;
    for (char letter : name) {
        const bool isUpper = letter >= 'A' && letter <= 'Z';
        if (isUpper && !words.empty()) words += ' ';
        words += words.empty() || !isUpper ? letter : static_cast<char>(letter - 'A' + 'a');
    }
    if (!words.empty() && words[0] >= 'a' && words[0] <= 'z') words[0] -= 'a' - 'A';
    return words;
}

bool Has(std::string_view text, std::string_view part) { return text.find(part) != std::string_view::npos; }

// What stands on a panel of its own, by the names that such classes have.
bool IsScreen(std::string_view name) {
    for (const char* ending : {"PopUp", "Popup", "Menu", "Panel", "Form", "Page"})
        if (name.ends_with(ending)) return true;
    return false;
}

std::optional<Part> PartFor(const Field& field, const ValueType& reference) {
    const std::type_info& target = *reference.reference->target;
    std::string name(field.name);
    if (target == typeid(Transform) || target == typeid(SceneObject)) return Part{Sort::Widget, name, "Node", nullptr};
    if (target == typeid(Graphic)) return Part{Sort::Picture, name, "Image", nullptr};
    const ComponentKind* kind = Scene::FindKind(target);
    if (!kind) return std::nullopt;
    const auto sample = kind->create();
    const Sort sort = dynamic_cast<Button*>(sample.get())    ? Has(name, "lose") ? Sort::Close : Sort::Button
                      : dynamic_cast<Text*>(sample.get())    ? Sort::Text
                      : dynamic_cast<Graphic*>(sample.get()) ? Sort::Picture
                                                             : Sort::Widget;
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

class Drafter {
public:
    // Writes the parts of a class from `top` downward, in the middle; answers where they end.
    float Write(const ComponentKind& kind, float width, float top, int depth) {
        const auto parts = PartsOf(kind);
        for (auto& part : parts)
            if (part.sort == Sort::Close) Line(part, "style=\"close\"");
        top = WriteRows(parts, Sort::Picture, {std::min(150.0f, width), 150}, width, top, depth);
        top = WriteRows(parts, Sort::Text, {parts.size() > 12 ? width / 2 - 10 : width, 50}, width, top, depth);
        top = WriteRows(parts, Sort::Widget, {std::min(190.0f, width), 110}, width, top, depth);
        return WriteRows(parts, Sort::Button, {std::min(380.0f, width), 112}, width, top, depth);
    }
    std::string text;

private:
    void Line(const Part& part, const std::string& rest) {
        text += Format("  <{0} name=\"{1}\" {2}/>\n", part.element, part.name, rest);
    }

    float WriteRows(const std::vector<Part>& parts, Sort sort, Size cell, float width, float top, int depth) {
        std::vector<Part> row;
        const float gap = 20;
        const auto perRow = static_cast<std::size_t>(std::max(1.0f, (width + gap) / (cell.width + gap)));
        const auto flush = [&] {
            if (row.empty()) return;
            float x = -(cell.width + gap) * static_cast<float>(row.size() - 1) / 2;
            for (auto& part : row) {
                WritePart(part, cell, x, top - cell.height / 2, depth);
                x += cell.width + gap;
            }
            row.clear();
            top -= cell.height + gap;
        };
        for (auto& part : parts) {
            if (part.sort != sort) continue;
            // A widget with parts of its own gets the whole width.
            if (sort == Sort::Widget && part.kind && depth < 2 && !PartsOf(*part.kind).empty()) {
                flush();
                top = WriteWidget(part, width, top, depth) - gap;
                continue;
            }
            row.push_back(part);
            if (row.size() == perRow) flush();
        }
        flush();
        return top;
    }

    void WritePart(const Part& part, Size cell, float x, float y, int depth) {
        const std::string place = Format("x=\"{0}\" y=\"{1}\" size=\"{2} {3}\"", ToInt(x), ToInt(y),
                                         ToInt(cell.width), ToInt(cell.height));
        const std::string words = Spaced(part.name.substr(0, part.name.rfind("Button")));
        switch (part.sort) {
            case Sort::Text: Line(part, Format("{0} text=\"{1}\"", place, Spaced(part.name))); break;
            case Sort::Picture: Line(part, place + (part.element == "Image" ? " style=\"draft-picture\"" : "")); break;
            case Sort::Button: Line(part, Format("style=\"button\" {0} text=\"{1}\"", place, words)); break;
            default: Line(part, place); break;
        }
    }

    float WriteWidget(const Part& part, float width, float top, int depth) {
        Drafter inner;
        const float height = -inner.Write(*part.kind, width, 0, depth + 1);
        text += Format("  <{0} name=\"{1}\" y=\"{2}\" size=\"{3} {4}\">\n    <Node anchor=\"top\">\n{5}    </Node>\n  </{0}>\n",
                       part.element, part.name, ToInt(top - height / 2), ToInt(width), ToInt(height), inner.text);
        return top - height;
    }
};
}  // namespace

std::string Layout::Draft(const ComponentKind& kind) {
    const std::string& name = ShortTypeName(*kind.type);
    const bool isScreen = IsScreen(name);
    const float width = isScreen ? 900 : 400, head = isScreen ? 110 : 0, foot = isScreen ? 40 : 0;
    Drafter drafter;
    const float height = std::max(head + foot - drafter.Write(kind, width - 80, 0, 0), isScreen ? 500.0f : 100.0f);
    std::string attributes = Format("size=\"{0} {1}\"", ToInt(width), ToInt(height));
    if (isScreen) attributes += Format(" style=\"panel\" title=\"{0}\"", Spaced(name));
    constexpr float room = 1500;
    if (height > room) attributes += Format(" scale=\"{0:F2}\"", room / height);
    // The parts count from a point beneath the title.
    return Format("<{0} {1}>\n  <Node anchor=\"top\" y=\"{2}\" size=\"0 0\">\n{3}  </Node>\n</{0}>\n", name,
                  attributes, ToInt(-head), drafter.text);
}
