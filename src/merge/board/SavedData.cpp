/*
 * Keeps a prop's values as pairs of texts and turns them into one line and back. Numbers are
 * parsed only when they are read, and damaged text is logged and dropped so that the rest
 * survives. SetData and Load hold to the same rule for keys and values, so a line from Save can be
 * split again without escapes. The functions for instruments build on this with lists inside a
 * value, where the entries at one position belong together.
 */
#include "merge/board/SavedData.h"

#include <algorithm>
#include <charconv>

#include "engine/base/Lists.h"
#include "framework/core/Log.h"
#include "framework/util/Split.h"
#include "merge/board/PropKeys.h"

namespace {
// These separate the pairs, and the entries of a board.
constexpr std::string_view Separators = "|_#$";

bool IsValid(std::string_view text) {
    return !text.empty() && text.find_first_of(Separators) == text.npos;
}

// The whole text has to be a number in range: "12a" and an empty text fail. `number` is only
// written on success, so the caller's default survives.
template <class Number>
bool Parse(std::string_view text, Number& number) {
    Number parsed = 0;
    const char* end = text.data() + text.size();
    const auto [stopped, error] = std::from_chars(text.data(), end, parsed);
    if (error != std::errc() || stopped != end) return false;
    number = parsed;
    return true;
}

template <class Number>
void ReadNumber(const SavedData& data, std::string_view key, Number& number) {
    const std::string& text = data.GetData(key);
    if (!text.empty() && !Parse(text, number))
        Log::Error("Saved data {0}: \"{1}\" is no number and is left out", key, text);
}

std::string Join(const std::vector<std::string_view>& pieces) {
    std::string text;
    for (auto& piece : pieces) {
        // Compares addresses, not texts, to recognise the first piece; an equal or empty piece
        // further on still gets its separator.
        if (&piece != &pieces.front()) text += ';';
        text += piece;
    }
    return text;
}
}  // namespace

// Gives a reference into the pairs, or to one static empty text. Copy it before a call that sets
// or deletes data.
const std::string& SavedData::GetData(std::string_view key) const {
    static const std::string none;
    for (auto& [name, value] : pairs)
        if (name == key) return value;
    return none;
}

void SavedData::SetData(std::string_view key, std::string value) {
    if (!IsValid(key)) return Log::Error("SavedData SetData() - Key {0} is invalid.", key);
    if (!IsValid(value))
        return Log::Error("SavedData SetData() - Key {0} 's Value {1} is invalid.", key, value);
    for (auto& [name, old] : pairs) {
        if (name != key) continue;
        // Replaced in place, so the key keeps its position in the saved line.
        old = std::move(value);
        return;
    }
    pairs.emplace_back(key, std::move(value));
}

void SavedData::DeleteData(std::string_view key) {
    std::erase_if(pairs, [&](auto& pair) { return pair.first == key; });
}

void SavedData::Read(std::string_view key, std::int32_t& value) const {
    ReadNumber(*this, key, value);
}
void SavedData::Read(std::string_view key, std::int64_t& value) const {
    ReadNumber(*this, key, value);
}
void SavedData::Read(std::string_view key, bool& value) const {
    const std::string& text = GetData(key);
    // Only these exact spellings count; "1" or "true" is logged and leaves the value alone.
    if (text == "True" || text == "False") {
        value = text == "True";
    } else if (!text.empty()) {
        Log::Error("Saved data {0}: \"{1}\" is neither True nor False and is left out", key, text);
    }
}

std::string SavedData::Save() const {
    std::string text;
    for (auto& [key, value] : pairs) {
        if (!text.empty()) text += '_';
        text.append(key).append(1, '|').append(value);
    }
    return text;
}

void SavedData::Load(std::string_view saved) {
    for (const std::string_view piece : Split(saved, '_')) {
        const auto bar = piece.find('|');
        const auto key = piece.substr(0, bar);
        // Cut at the first bar: "CMC|3" gives CMC and 3. A piece without a bar gets an empty value
        // and is refused, as is "CMC|3|4", whose value still holds a bar. For a repeated key the
        // first value stays.
        const auto value = bar == piece.npos ? std::string_view() : piece.substr(bar + 1);
        if (!IsValid(key) || !IsValid(value) || HasData(key)) {
            Log::Error("Saved data: \"{0}\" is damaged and is left out", piece);
        } else {
            pairs.emplace_back(key, value);
        }
    }
}

bool PropSavedData::IsCookingOrCookingFinished() const {
    // Stays 0 when the key is absent or damaged, which counts as not cooking.
    std::int64_t start = 0;
    Read(PropKeys::CookingStart, start);
    return start >= 1;
}

std::vector<PropSavedData::Material> PropSavedData::ContainingMaterials() const {
    std::vector<Material> materials;
    const auto usesLeft = SplitAll(GetData(PropKeys::MaterialUses), ';');
    std::size_t place = 0;
    for (const std::string_view piece : SplitAll(GetData(PropKeys::Materials), ';')) {
        Material material;
        const std::string_view uses = place < usesLeft.size() ? usesLeft[place] : "";
        // Moves on before a damaged material is skipped, so that the later ones still meet their
        // own uses.
        ++place;
        if (!Parse(piece, material.propID)) {
            Log::Error("Saved data CML: \"{0}\" is no prop and is left out", piece);
            continue;
        }
        if (!uses.empty() && !Parse(uses, material.usesLeft))
            Log::Error("Saved data CMLE: \"{0}\" is no number and is left out", uses);
        materials.push_back(material);
    }
    return materials;
}

bool PropSavedData::ContainingMaterialListContainsTargetPropID(int targetPropID) const {
    const auto materials = SplitAll(GetData(PropKeys::Materials), ';');
    // Compares as text, so an entry matches only when written as to_string writes it.
    return Contains(materials, std::to_string(targetPropID));
}

// Takes out the first match only: removing 5 from materials "5;7;5" with uses ";2;" leaves "7;5"
// and "2;".
bool PropSavedData::RemoveTargetPropIDFromCMLList(int targetPropID) {
    const std::string target = std::to_string(targetPropID);
    const auto materials = SplitAll(GetData(PropKeys::Materials), ';');
    const auto place = std::ranges::find(materials, target) - materials.begin();
    if (place == std::ssize(materials)) return false;
    // The lists beside it hold an entry for each material: what is left of it, and its age.
    for (const auto key :
         {PropKeys::Materials, PropKeys::MaterialUses, PropKeys::MaterialBirthdays}) {
        // A copy, because the pieces point into it while SetData replaces the stored text. After
        // the first round the texts in `materials` may be gone too; only its size is used from
        // then on.
        const std::string text = GetData(key);
        auto pieces = SplitAll(text, ';');
        // "a;" has two entries, the second one empty; a list of one empty entry is not written.
        if (pieces.size() != materials.size()) {
            DeleteData(key);
            continue;
        }
        pieces.erase(pieces.begin() + place);
        // With only empty entries left the key goes: SetData would refuse an empty text, and
        // absent uses read as 0 just like empty ones.
        const bool hasAny = std::ranges::any_of(pieces, [](auto piece) { return !piece.empty(); });
        if (hasAny) {
            SetData(key, Join(pieces));
        } else {
            DeleteData(key);
        }
    }
    return true;
}
