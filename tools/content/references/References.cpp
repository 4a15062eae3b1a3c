/*
 * Answers whether what a cell names exists, and reports an error at the row's place and the cell's
 * column when it does not. The constructor reads the prop and item tables once and indexes them by
 * ID and by series. The lookups then read those indexes and the compiler's offers, and add their
 * errors to the compiler's report. The pointers in the prop index lead into the table held by the
 * same object, so a found prop must not be used after that object is gone.
 */
#include "References.h"

#include "../Phrase.h"
#include "tables/items/MergeItemData.h"

namespace content {

namespace {
// Spelt out in the languages that there are texts in.
const std::map<std::string_view, int> NumberWords = {
    {"two", 2},  {"three", 3}, {"four", 4}, {"five", 5}, {"six", 6},   {"ten", 10},
    {"zwei", 2}, {"drei", 3},  {"vier", 4}, {"fünf", 5}, {"sechs", 6}, {"zehn", 10}};

// Blanks ASCII signs and lowers letters in its own copy, then tests word by word. "Two Coins!"
// gives 2 if asWords is set and nothing otherwise. A minus sign or a decimal point is blanked too,
// so "1.5" is read as 1 and 5.
std::vector<int> NumbersIn(std::string text, bool asWords) {
    std::vector<int> numbers;
    for (char& c : text) {
        const auto byte = static_cast<unsigned char>(c);
        // Bytes from 0x80 up belong to UTF-8 letters and must stay, or "fünf" would fall apart and
        // miss its entry. The character functions are undefined for negative values, hence the
        // unsigned byte.
        c = byte < 0x80 && !std::isalnum(byte) ? ' ' : static_cast<char>(std::tolower(byte));
    }
    for (const std::string_view word : Split(text, ' ')) {
        const auto spelt = NumberWords.find(word);
        if (const auto number = ParseNumber(word))
            numbers.push_back(static_cast<int>(*number));
        else if (asWords && spelt != NumberWords.end())
            numbers.push_back(spelt->second);
    }
    return numbers;
}
}  // namespace

References::References(Compiler& compiler) : props(compiler), items(compiler), compiler(compiler) {
    for (const MergePropData& prop : props->mergePropData) {
        // A skipped row enters neither index, so a cell that names it gets the same error as one
        // that names an unknown prop.
        if (prop.skip > 0) continue;
        // Of several rows with one ID the first stays.
        propOf.try_emplace(prop.ID, &prop);
        if (prop.Series > 0) propsOf[prop.Series].push_back(prop.ID);
    }
    // Runs after the loop because the order needs the levels in propOf. Props of the same level
    // keep the order of the sheet.
    for (auto& [series, ids] : propsOf)
        std::ranges::stable_sort(ids, {}, [this](int id) { return propOf[id]->Level; });
    for (const DTMergeItemData& item : items->mergeItemData) itemIDs.insert(item.ID);
}

void References::Error(Place place, std::string_view column, const std::string& text) const {
    // The place is a copy, so the caller's own keeps its cell and can serve for the next column.
    place.cell = column;
    compiler.Errors().Error(place, text);
}

const MergePropData* References::FindProp(int id) const {
    const auto found = propOf.find(id);
    return found == propOf.end() ? nullptr : found->second;
}

const MergePropData* References::Prop(int id, const Place& place, std::string_view column) const {
    const MergePropData* prop = FindProp(id);
    if (!prop) Error(place, column, "there is no prop " + std::to_string(id));
    return prop;
}

const std::vector<int>& References::SeriesOf(int series) const {
    // Static, so that the reference returned for an unknown series stays valid after the call.
    static const std::vector<int> none;
    const auto found = propsOf.find(series);
    return found == propsOf.end() ? none : found->second;
}

void References::Term(const std::string& term, const Place& place, std::string_view column) const {
    if (!compiler.Offers().terms.contains(term))
        Error(place, column, "there is no text for \"" + term + "\"");
}

void References::Amount(const std::string& term, int amount, bool asWords) const {
    const auto found = compiler.Offers().wordings.find(term);
    // A term without wordings passes here without an error; Term is the check that reports a
    // missing text.
    if (found == compiler.Offers().wordings.end()) return;
    const auto isIt = [amount](int number) {
        constexpr int Minute = 60, Hour = 3600;
        // With an amount of 7200 the numbers 7200, 120 (minutes) and 2 (hours) fit, while 3 would
        // mean 3, 180 or 10800 and is an error.
        return number == amount || number * Minute == amount || number * Hour == amount;
    };
    // Each number in each wording must fit by itself, and a wording without numbers passes. The
    // error goes to the wording's place, not to the table's row.
    for (const Wording& wording : found->second)
        for (const int number : NumbersIn(wording.text, asWords))
            if (!isIt(number))
                compiler.Errors().Error(wording.place, "the text says " + std::to_string(number) +
                                                           ", and its table " +
                                                           std::to_string(amount));
}

bool References::SpeaksOfMerging(const std::string& term) const {
    // The search is exact about case, so the stems stand in both spellings.
    constexpr std::string_view Words[] = {"Merg", "merg", "Verbind", "verbind", "verbund"};
    const auto found = compiler.Offers().wordings.find(term);
    return found != compiler.Offers().wordings.end() &&
           std::ranges::any_of(found->second, [&](const Wording& wording) {
               return std::ranges::any_of(Words, [&](std::string_view word) {
                   return wording.text.find(word) != std::string::npos;
               });
           });
}

void References::Picture(const std::string& address, const Place& place,
                         std::string_view column) const {
    if (!compiler.Offers().pictures.contains(address))
        Error(place, column, "there is no picture " + address);
}

void References::Items(const std::string& text, const Place& place, std::string_view column) const {
    std::vector<MergeItemData> given;
    MergeItemData::ParseMergeItemDataList(text, given);
    for (const MergeItemData& item : given) {
        // "Item", "MergeProp", "SmallBoardProp" ...; a number when there is no such type.
        const std::string type = EnumName(static_cast<MergeItemDataType>(item.itemType));
        // A count or type below 1, or a type without a name, makes the entry unreadable, and its
        // ID is then not looked up. Types that neither end in "Prop" nor are "Item" pass without a
        // look at their ID.
        if (item.itemNum < 1 || item.itemType < 1 || ParseNumber(type))
            Error(place, column, "\"" + text + "\" is no list of items");
        else if (type.ends_with("Prop"))
            Prop(item.itemID, place, column);
        else if (type == "Item" && !itemIDs.contains(item.itemID))
            Error(place, column, "there is no item " + std::to_string(item.itemID));
    }
}

std::vector<std::pair<int, int>> References::Pairs(const std::string& text, const Place& place,
                                                   std::string_view column) const {
    // Unreadable pieces are reported and left out, so callers can loop over the result at once:
    // "101580|8;101581" gives the pair (101580, 8) and one error. An empty cell is an empty list
    // and no error.
    std::vector<std::pair<int, int>> pairs;
    if (text.empty()) return pairs;
    for (const std::string_view piece : Split(text, ';')) {
        const auto numbers = Split(piece, '|');
        const auto first = ParseNumber(numbers[0]);
        const auto second = numbers.size() == 2 ? ParseNumber(numbers[1]) : std::nullopt;
        if (first && second)
            pairs.emplace_back(static_cast<int>(*first), static_cast<int>(*second));
        else
            Error(place, column,
                  "\"" + std::string(piece) + "\" is not two numbers with | between");
    }
    return pairs;
}

void References::Sound(const std::string& name, const Place& place, std::string_view column) const {
    if (!compiler.Offers().sounds.contains(name)) Error(place, column, "there is no sound " + name);
}

}  // namespace content
