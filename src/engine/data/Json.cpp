/*
 * Reads JSON text into a tree and writes the tree back. Parse lets nlohmann's parser call a
 * Builder, which assembles the values; bad syntax or too much nesting leaves it as a JsonError.
 * WriteTo walks the tree recursively, keeping the order of members and the difference between
 * whole numbers and doubles. The As methods return none for a value of another kind, apart from
 * the number conversions that undo what the writer or another source did to a number.
 */
#include "engine/data/Json.h"

#include <charconv>
#include <nlohmann/json.hpp>

namespace {
// Limits what Parse accepts, lists and objects counted together, and so how deep WriteTo recurses
// on a parsed tree.
constexpr std::size_t DeepestNesting = 128;

// to_chars without a precision gives the fewest digits that read back to the same value of the
// argument's own type: the float 0.1f gives "0.1", but widened to double it would give
// 0.10000000149011612.
std::string Shortest(auto number) {
    char buffer[64];
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, number).ptr};
}

void WriteNumber(std::string& out, double number) {
    // JSON has no literals for these, so they go out as texts, which AsNumber turns back into
    // numbers.
    if (std::isnan(number)) {
        out += "\"NaN\"";
    } else if (std::isinf(number)) {
        out += number > 0 ? "\"Infinity\"" : "\"-Infinity\"";
    } else {
        const std::string digits = Shortest(number);
        out += digits;
        // Without this 3.0 would be written as "3" and read back as a whole number. "1e+22" needs
        // nothing, as an exponent already marks a double.
        if (digits.find_first_of(".e") == std::string::npos) out += ".0";
    }
}

// Damaged UTF-8 becomes replacement signs: a text that no reader takes would lose a whole save.
void WriteText(std::string& out, const std::string& text) {
    // The `false` leaves letters beyond ASCII as they are instead of escaping them.
    out += nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

void NewLine(std::string& out, int indent) {
    // A negative indent means one line, so nothing is added.
    if (indent >= 0) out.append(1, '\n').append(static_cast<std::size_t>(indent) * 2, ' ');
}

// "[json.exception.parse_error.101] parse error at line 1, column 5: ..." without the bracket.
std::string Plainly(std::string_view message) {
    const auto end = message.find("] ");
    return std::string(end == std::string_view::npos ? message : message.substr(end + 2));
}
}  // namespace

// Puts the tree together while the parser reads.
class Json::Builder : public nlohmann::json_sax<nlohmann::json> {
public:
    Json root;

    bool null() override { return Put(Json()); }
    bool boolean(bool flag) override { return Put(flag); }
    bool number_integer(number_integer_t number) override { return Put(std::int64_t{number}); }
    bool number_unsigned(number_unsigned_t number) override {
        // The parser reports whole numbers without a minus sign here, so those that fit become
        // int64 like the negative ones. Larger ones become doubles and may lose their last digits.
        return number <= INT64_MAX ? Put(static_cast<std::int64_t>(number))
                                   : Put(static_cast<double>(number));
    }
    bool number_float(number_float_t number, const string_t&) override { return Put(number); }
    bool string(string_t& text) override { return Put(std::move(text)); }
    bool binary(binary_t&) override { return false; }
    bool start_object(std::size_t) override { return Open(Object()); }
    // Starts as an empty List, not as null, because Put looks at the kind to choose between adding
    // an item and adding a member.
    bool start_array(std::size_t) override { return Open(List()); }
    bool key(string_t& name) override {
        // Kept until the value is complete, which for a nested object is only at its Close.
        names.back() = std::move(name);
        return true;
    }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }
    bool parse_error(std::size_t, const std::string&,
                     const nlohmann::detail::exception& error) override {
        // Without the quoted text: the message is logged, and a save holds the player's name.
        const std::string message = error.what();
        throw JsonError(Plainly(message.substr(0, message.find("; last read")).c_str()));
    }

private:
    // Hands a finished value to the innermost open list or object, or makes it the root when none
    // is open.
    bool Put(Json value) {
        if (open.empty()) {
            root = std::move(value);
        } else if (open.back().AsList()) {
            open.back().Add(std::move(value));
        } else {
            open.back().Add(std::move(names.back()), std::move(value));
        }
        return true;
    }
    bool Open(Json value) {
        if (open.size() >= DeepestNesting) throw JsonError("nested too deeply");
        open.push_back(std::move(value));
        // Lists get an unused name too, so that both stacks stay equally high and back() belongs
        // to the same container in each.
        names.emplace_back();
        return true;
    }
    bool Close() {
        // The container must leave the stack before Put, which would otherwise add it to itself
        // instead of its parent.
        Json done = std::move(open.back());
        open.pop_back();
        names.pop_back();
        return Put(std::move(done));
    }

    std::vector<Json> open;          // the lists and objects that are not complete yet
    std::vector<std::string> names;  // and the member that each of them waits for
};

// Stores the double nearest to the float's shortest decimal form, so 0.1f is written as 0.1.
Json::Json(float number) {
    double shorter = number;
    if (std::isfinite(number)) {
        const std::string digits = Shortest(number);
        std::from_chars(digits.data(), digits.data() + digits.size(), shorter);
        // Falls back to the exact value if the shorter one would not turn into the same float
        // again.
        if (static_cast<float>(shorter) != number) shorter = number;
    }
    data = shorter;
}
Json::Json(List list) : data(std::move(list)) {}
Json::Json(Object members) : data(std::move(members)) {}

Json Json::Parse(std::string_view text) {
    Builder builder;
    // The result can be ignored, since syntax errors are thrown from parse_error.
    nlohmann::json::sax_parse(text.begin(), text.end(), &builder);
    return std::move(builder.root);
}

std::string Json::Write(bool indented) const {
    std::string out;
    WriteTo(out, indented ? 0 : -1);
    return out;
}

// `indent` is the depth of the line that the value stands on, or -1 for all in one line.
void Json::WriteTo(std::string& out, int indent) const {
    const int inner = indent < 0 ? -1 : indent + 1;
    if (IsNull()) {
        out += "null";
    } else if (auto* flag = std::get_if<bool>(&data)) {
        out += *flag ? "true" : "false";
    } else if (auto* whole = std::get_if<std::int64_t>(&data)) {
        out += std::to_string(*whole);
    } else if (auto* number = std::get_if<double>(&data)) {
        WriteNumber(out, *number);
    } else if (auto* text = AsText()) {
        WriteText(out, *text);
    } else if (auto* list = AsList()) {
        out += '[';
        for (auto& each : *list) {
            // Items lie side by side in the vector, so the address tells the first one, which
            // takes no comma.
            if (&each != list->data()) out += ',';
            NewLine(out, inner);
            each.WriteTo(out, inner);
        }
        // Puts the bracket on a line of its own, at the depth of the opening line; an empty list
        // stays "[]".
        if (!list->empty()) NewLine(out, indent);
        out += ']';
    } else if (auto* members = AsObject()) {
        out += '{';
        for (auto& each : *members) {
            if (&each != members->data()) out += ',';
            NewLine(out, inner);
            WriteText(out, each.first);
            out += indent < 0 ? ":" : ": ";
            each.second.WriteTo(out, inner);
        }
        if (!members->empty()) NewLine(out, indent);
        out += '}';
    }
}

std::optional<bool> Json::AsFlag() const {
    auto* flag = std::get_if<bool>(&data);
    return flag ? std::optional(*flag) : std::nullopt;
}

std::optional<std::int64_t> Json::AsWhole() const {
    if (auto* whole = std::get_if<std::int64_t>(&data)) return *whole;
    auto* number = std::get_if<double>(&data);
    // 3.0 passes and 3.5 does not. NaN fails the comparison with itself, and the limit keeps out
    // infinity and whatever would overflow the cast.
    const bool isWhole = number && std::trunc(*number) == *number && std::abs(*number) < 9e18;
    return isWhole ? std::optional(static_cast<std::int64_t>(*number)) : std::nullopt;
}

std::optional<double> Json::AsNumber() const {
    // Whole numbers beyond 2^53 may be rounded here.
    if (auto* whole = std::get_if<std::int64_t>(&data)) return static_cast<double>(*whole);
    if (auto* number = std::get_if<double>(&data)) return *number;
    auto* text = AsText();
    if (text && *text == "NaN") return NAN;
    if (text && *text == "Infinity") return INFINITY;
    if (text && *text == "-Infinity") return -INFINITY;
    return std::nullopt;
}

const Json* Json::Find(std::string_view name) const {
    auto* members = AsObject();
    if (!members) return nullptr;
    // Searches from the end, so that of two members with the same name the later one counts:
    // {"a":1,"a":2} gives 2.
    for (auto each = members->rbegin(); each != members->rend(); ++each)
        if (each->first == name) return &each->second;
    return nullptr;
}

Json& Json::Add(std::string name, Json value) {
    // A null value becomes an object with its first member; on any other kind std::get throws. The
    // name is not checked for duplicates, and Write puts out both.
    if (IsNull()) data = Object();
    std::get<Object>(data).push_back({std::move(name), std::move(value)});
    return *this;
}
Json& Json::Add(Json value) {
    // Likewise null becomes a list, while adding an item to an object or a plain value throws.
    if (IsNull()) data = List();
    std::get<List>(data).push_back(std::move(value));
    return *this;
}
