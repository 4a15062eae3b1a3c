// Untyped data on its way between screens and events. A wrong type reads as "none".
#pragma once

#include <any>
#include <string>
#include <vector>

class Value {
public:
    Value() = default;
    Value(const char* text) : data(std::string(text)) {}
    template <class T>
    requires(!std::is_same_v<std::decay_t<T>, Value> &&
             std::is_copy_constructible_v<std::decay_t<T>>) Value(T&& from)
        : data(std::forward<T>(from)) {}

    bool Empty() const { return !data.has_value(); }
    template <class T>
    const T* As() const {
        return std::any_cast<T>(&data);
    }
    template <class T>
    T Or(T fallback) const {
        auto* found = As<T>();
        return found ? *found : fallback;
    }

private:
    std::any data;
};

using Values = std::vector<Value>;
