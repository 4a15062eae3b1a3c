// On the object of an entrance: its place in the column. Others count 1000.
#pragma once

class IMapTopSortHelper {
public:
    virtual ~IMapTopSortHelper() = default;
    virtual int Priority() const = 0;
};
