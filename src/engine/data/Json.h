// JSON as a tree: members keep their order, numbers read back as they were.
//
//   Json save(Json::Object{{"SVersion", "1"}, {"coins", 12}});
//   save.Write();                                         {"SVersion":"1","coins":12}
//   if (const Json* coins = parsed.Find("coins")) coins->AsWhole().value_or(0);
#pragma once

#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

class JsonError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

class Json {
public:
    using Member = std::pair<std::string, Json>;  // name and value
    using List = std::vector<Json>;
    using Object = std::vector<Member>;

    Json() = default;  // null
    Json(std::nullptr_t) {}
    Json(bool flag) : data(flag) {}
    Json(int number) : data(std::int64_t{number}) {}
    Json(std::int64_t number) : data(number) {}
    Json(float number);  // written with as few digits as tell this float from its neighbours
    Json(double number) : data(number) {}
    Json(const char* text) : data(std::string(text)) {}
    Json(std::string text) : data(std::move(text)) {}
    Json(List list);
    Json(Object members);

    // Fails with JsonError, which says where.
    static Json Parse(std::string_view text);
    std::string Write(bool indented = false) const;

    // None when it is of another kind.
    bool IsNull() const { return data.index() == 0; }
    std::optional<bool> AsFlag() const;
    std::optional<std::int64_t> AsWhole() const;  // also 2.0
    std::optional<double> AsNumber()
        const;  // also "NaN" and "Infinity", which JSON has no number for
    const std::string* AsText() const { return std::get_if<std::string>(&data); }
    const List* AsList() const { return std::get_if<List>(&data); }
    const Object* AsObject() const { return std::get_if<Object>(&data); }

    // The member of that name, the last one when there are several.
    const Json* Find(std::string_view name) const;
    // Makes a null value an object or list.
    Json& Add(std::string name, Json value);
    Json& Add(Json value);

private:
    class Builder;
    void WriteTo(std::string& out, int indent) const;
    std::variant<std::monostate, bool, std::int64_t, double, std::string, List, Object> data;
};
