// A player's own chance, apart from the game's; the same on every machine.
#pragma once

#include <random>

class Dice {
public:
    explicit Dice(std::uint64_t seed) : numbers(seed) {}
    int Below(int count) { return static_cast<int>(numbers() % static_cast<std::uint64_t>(count)); }
    bool OneIn(int count) { return Below(count) == 0; }
    template <class List>
    auto AnyOf(const List& list) {
        return std::data(list)[Below(static_cast<int>(std::size(list)))];
    }
    template <class T>
    T AnyOf(std::initializer_list<T> list) {
        return AnyOf<std::initializer_list<T>>(list);
    }

private:
    std::mt19937_64 numbers;
};
