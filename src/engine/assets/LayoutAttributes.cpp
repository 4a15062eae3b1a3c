/*
 * Turns the text of layout attributes into changes on a node. Small readers parse numbers, pairs,
 * colours and places; the setters pass their text through them, then write to the transform or a
 * graphic, and answer false for a value they cannot use. The table at the end ties names to
 * setters in the order of application, which matters because several write the same anchors and
 * sizes. ReadMember reads typed members of components, whose description and memory come from
 * FieldsOf and RecordOf.
 */
#include "engine/assets/LayoutAttributes.h"

#include <charconv>

#include "engine/data/RecordTools.h"
#include "engine/draw/Image.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"

namespace {
// The count must match exactly: "1 2 3" fails for a pair. If a later word fails, the earlier
// numbers are overwritten already, so the callers here read into local arrays.
template <std::size_t Count>
bool ReadNumbers(std::string_view text, float (&numbers)[Count]) {
    const auto words = Words(text);
    if (words.size() != Count) return false;
    for (std::size_t i = 0; i < Count; ++i)
        if (!RecordTools::ParseValue(TypeOf<float>(), &numbers[i], words[i])) return false;
    return true;
}

// A single number counts for both sides: "12" gives {12, 12} and "12 40" gives {12, 40}. On
// failure the pair keeps its old value.
bool ReadPair(std::string_view text, Vector2& pair) {
    float one[1], two[2];
    if (ReadNumbers(text, one)) return pair = {one[0], one[0]}, true;
    if (!ReadNumbers(text, two)) return false;
    pair = {two[0], two[1]};
    return true;
}

bool ReadColour(std::string_view text, Colour& colour) {
    // The length is tested first, so that an empty text is refused before its first character is
    // read.
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return false;
    std::uint32_t number = 0;
    const char* end = text.data() + text.size();
    const auto [after, error] = std::from_chars(text.data() + 1, end, number, 16);
    // The parser stops at the first character that is no hex digit without calling it an error, so
    // "#12zz56" is caught only by comparing where it stopped.
    if (error != std::errc() || after != end) return false;
    const bool hasAlpha = text.size() == 9;
    // With nine characters the lowest byte is the alpha: "#ff000080" gives the colour 0xff0000 and
    // the alpha 128 / 255, about 0.5.
    colour = Colour::Hex(hasAlpha ? number >> 8 : number,
                         hasAlpha ? static_cast<float>(number & 255) / 255 : 1);
    return true;
}

// Where words such as "top left" lie in a rectangle; "wide" and "tall" reach over all of it.
bool ReadPlace(std::string_view text, Vector2& min, Vector2& max) {
    // Starting in the middle lets each word move just its own axis. "top left" gives the point {0,
    // 1}, "top wide" reaches from {0, 1} to {1, 1}, and an empty text stays in the centre.
    min = max = {0.5f, 0.5f};
    for (std::string_view word : Words(text)) {
        if (word == "left")
            min.x = max.x = 0;
        else if (word == "right")
            min.x = max.x = 1;
        else if (word == "bottom")
            min.y = max.y = 0;
        else if (word == "top")
            min.y = max.y = 1;
        else if (word == "wide")
            min.x = 0, max.x = 1;
        else if (word == "tall")
            min.y = 0, max.y = 1;
        else if (word == "full")
            min = {0, 0}, max = {1, 1};
        else if (word != "middle")
            return ReadPair(text, min) && (max = min, true);
    }
    return true;
}

bool SetAnchor(SceneObject& node, std::string_view value) {
    Vector2 min, max;
    if (!ReadPlace(value, min, max)) return false;
    Transform& place = node.GetTransform();
    // A stretched side is as long as its parent's until a size or margin says otherwise.
    const Vector2 size = place.GetSizeDelta();
    place.SetAnchors(min, max);
    // For "top wide" the width becomes 0 and the height stays as it was before the anchors
    // changed.
    place.SetSizeDelta({min.x == max.x ? size.x : 0, min.y == max.y ? size.y : 0});
    return true;
}

// A pivot is one point, so the middle of the place is taken: "left" gives {0, 0.5}, and "wide"
// gives 0.5 across.
bool SetPivot(SceneObject& node, std::string_view value) {
    Vector2 min, max;
    if (!ReadPlace(value, min, max)) return false;
    node.GetTransform().SetPivot((min + max) * 0.5f);
    return true;
}

bool SetMargin(SceneObject& node, std::string_view value) {
    float all[4];  // left, top, right, bottom
    Vector2 pair;
    // One number holds for all sides, two are left and right, then top and bottom, and four name
    // each side.
    if (ReadPair(value, pair)) {
        all[0] = all[2] = pair.x;
        all[1] = all[3] = pair.y;
    } else if (!ReadNumbers(value, all)) {
        return false;
    }
    node.GetTransform().SetAnchors({0, 0}, {1, 1});
    // Offsets run from the lower left and the upper right corner of the parent, with y upwards, so
    // right and top turn negative: "10 20 30 40" gives {10, 40} and {-30, -20}.
    node.GetTransform().SetOffsets({all[0], all[3]}, {-all[2], -all[1]});
    return true;
}

bool SetSize(SceneObject& node, std::string_view value) {
    Vector2 size;
    if (!ReadPair(value, size)) return false;
    node.GetTransform().SetSizeDelta(size);
    return true;
}

// The other axis is read back and written unchanged, so that "x" and "y" can be given
// independently.
template <float Vector2::*Axis>
bool SetPlace(SceneObject& node, std::string_view value) {
    float number[1];
    if (!ReadNumbers(value, number)) return false;
    Vector2 place = node.GetTransform().GetAnchoredPosition();
    place.*Axis = number[0];
    node.GetTransform().SetAnchoredPosition(place);
    return true;
}

bool SetScale(SceneObject& node, std::string_view value) {
    Vector2 scale;
    if (!ReadPair(value, scale)) return false;
    node.GetTransform().SetScale(scale);
    return true;
}

bool SetRotation(SceneObject& node, std::string_view value) {
    float number[1];
    if (!ReadNumbers(value, number)) return false;
    node.GetTransform().SetRotation(number[0]);
    return true;
}

bool SetActive(SceneObject& node, std::string_view value) {
    bool on = true;
    if (!RecordTools::ParseValue(TypeOf<bool>(), &on, value)) return false;
    node.SetActive(on);
    return true;
}

// An unknown picture is told, and the placeholder shown.
bool SetPicture(SceneObject& node, std::string_view value) {
    const std::string address(value);
    Image& image = node.FindOrAdd<Image>();
    image.SetPicture(Pictures::Find(address));
    Transform& place = node.GetTransform();
    const bool ownSize = place.GetAnchorMin() == place.GetAnchorMax();
    // Only a node anchored to a point takes the size of its picture; a stretched one, or a picture
    // with a border, keeps the size it has. The anchors must be set by now, and a "size" applied
    // later still wins.
    if (ownSize && !image.GetPicture()->HasBorder()) image.SetNativeSize();
    return Pictures::Has(address);
}

// The figure of a skeleton or the picture of particles.
bool SetFigure(SceneObject& node, std::string_view value) {
    // Particles win if the node has both. A node with neither gets false, since no component is
    // added here.
    if (auto* particles = node.Find<Particles>()) {
        particles->picture = value;
        return true;
    }
    auto* skeleton = node.Find<Skeleton>();
    if (!skeleton) return false;
    skeleton->address = value;
    // Without a size it takes that of the figure.
    Transform& place = node.GetTransform();
    if (place.GetAnchorMin() == place.GetAnchorMax()) place.SetSizeDelta({0, 0});
    return true;
}

// A text goes before other graphics, so on a node with both, colour and flags reach the words.
// Null if the node has no graphic.
Graphic* FindGraphic(SceneObject& node) {
    auto* text = node.Find<Text>();
    return text ? text : node.Find<Graphic>();
}

bool SetColour(SceneObject& node, std::string_view value) {
    Colour colour;
    if (!ReadColour(value, colour)) return false;
    // A node without a graphic gets an image to carry the colour. The colour is parsed before, so
    // a bad value adds nothing.
    Graphic* graphic = FindGraphic(node);
    (graphic ? *graphic : node.Add<Image>()).SetColour(colour);
    return true;
}

bool SetFont(SceneObject& node, std::string_view value) {
    float number[1];
    auto* text = node.Find<Text>();
    if (!text || !ReadNumbers(value, number)) return false;
    text->SetFontSize(number[0]);
    return true;
}

// With the member as a template parameter each flag has its own plain function, which fits the
// pointer in NodeAttribute.
template <bool Graphic::*Flag>
bool SetFlag(SceneObject& node, std::string_view value) {
    Graphic* graphic = FindGraphic(node);
    return graphic && RecordTools::ParseValue(TypeOf<bool>(), &(graphic->*Flag), value);
}

bool SetFill(SceneObject& node, std::string_view value) {
    float number[1];
    auto* image = node.Find<Image>();
    if (!image || !ReadNumbers(value, number)) return false;
    image->mode = ImageMode::Filled;
    image->SetFill(number[0]);
    return true;
}

// The order counts. "anchor" comes before "picture", which looks at the anchors, and before
// "size", which replaces the zero of a stretched side. "margin" follows and spreads the anchors
// over the whole parent, whatever "anchor" said.
constexpr NodeAttribute attributes[] = {
    {"anchor", SetAnchor},
    {"pivot", SetPivot},
    {"picture", SetPicture},
    {"of", SetFigure},
    {"size", SetSize},
    {"margin", SetMargin},
    {"x", SetPlace<&Vector2::x>},
    {"y", SetPlace<&Vector2::y>},
    {"scale", SetScale},
    {"rotation", SetRotation},
    {"active", SetActive},
    {"colour", SetColour},
    {"font", SetFont},
    {"touch", SetFlag<&Graphic::takesTouches>},
    {"grey", SetFlag<&Graphic::grey>},
    {"fill", SetFill},
};
}  // namespace

std::span<const NodeAttribute> NodeAttributes() {
    return attributes;
}

// Commas part words too, and a run of separators yields no empty word: " 1,, 2 " gives "1" and
// "2". The results are views into the text, which must outlive them.
std::vector<std::string_view> Words(std::string_view text) {
    std::vector<std::string_view> words;
    while (true) {
        const auto begin = text.find_first_not_of(" \t\r\n,");
        if (begin == std::string_view::npos) return words;
        text.remove_prefix(begin);
        // The last word has no separator behind it; the search then answers npos, which must be
        // cut to the length before it is used to shorten the view.
        const auto end = std::min(text.find_first_of(" \t\r\n,"), text.size());
        words.push_back(text.substr(0, end));
        text.remove_prefix(end);
    }
}

// The casts are unchecked: `value` must point to an object of just the type that `type` describes.
// Vectors and colours have their own spelling here, all other kinds go to the record parser.
bool ReadMember(const ValueType& type, void* value, std::string_view text) {
    float three[3], four[4];
    switch (type.kind) {
        case ValueKind::Vector2:
            return ReadPair(text, *static_cast<Vector2*>(value));
        case ValueKind::Colour:
            return ReadColour(text, *static_cast<Colour*>(value));
        case ValueKind::Vector3:
            if (!ReadNumbers(text, three)) return false;
            *static_cast<Vector3*>(value) = {three[0], three[1], three[2]};
            return true;
        case ValueKind::Vector4:
            if (!ReadNumbers(text, four)) return false;
            *static_cast<Vector4*>(value) = {four[0], four[1], four[2], four[3]};
            return true;
        default:
            return RecordTools::ParseValue(type, value, text);
    }
}

const RecordType* FieldsOf(const Component& component) {
    const auto fields = component.GetKind().fields;
    return fields ? &fields() : nullptr;
}

// The cast to void* yields the start of the complete object, which may differ from the address of
// its Component part. Fields are located from there.
void* RecordOf(Component& component) {
    return dynamic_cast<void*>(&component);
}
