// Walks the pieces of a text between separators; the pieces are views into it.
//
//   for (std::string_view piece : Split("2|100360|1", '|')) ...
//
// "a|" has two pieces, the second one empty; an empty text has none.
#pragma once

#include <string_view>
#include <vector>

class Split {
public:
    Split(std::string_view text, char separator) : text(text), separator(separator) {}

    class Piece {
    public:
        Piece(std::string_view rest, char separator, bool atEnd)
            : rest(rest), separator(separator), atEnd(atEnd) {}
        std::string_view operator*() const { return rest.substr(0, rest.find(separator)); }
        Piece& operator++() {
            const auto end = rest.find(separator);
            atEnd = end == std::string_view::npos;
            rest = atEnd ? std::string_view() : rest.substr(end + 1);
            return *this;
        }
        bool operator==(const Piece& other) const {
            return atEnd == other.atEnd && (atEnd || rest.data() == other.rest.data());
        }

    private:
        std::string_view rest;
        char separator;
        bool atEnd;
    };
    Piece begin() const { return Piece(text, separator, text.empty()); }
    Piece end() const { return Piece({}, separator, true); }

private:
    std::string_view text;
    char separator;
};

inline std::vector<std::string_view> SplitAll(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    for (const std::string_view piece : Split(text, separator)) pieces.push_back(piece);
    return pieces;
}
