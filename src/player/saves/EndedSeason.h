// The record of a season as it was when the season ended. A device whose clock is ahead for a while
// ends seasons that still run: once the date is right again, the player gets them back.
//
//   if (season.EndMomentTimeStamp() < now) EndedSeason::Keep("Album", Data);
//   if (const auto album = EndedSeason::Find<CardCollectionModelData>("Album")) ...
#pragma once

#include <memory>
#include <string>

struct RecordType;

namespace EndedSeason {
// Takes the place of the one kept before under this name.
void Keep(const std::string& name, const RecordType& type, const void* record);
// Fills a record that was just made; false when there is none, or it is damaged.
bool Read(const std::string& name, const RecordType& type, void* record);

template <class T>
void Keep(const std::string& name, const T& record) {
    Keep(name, T::Fields(), &record);
}
template <class T>
std::unique_ptr<T> Find(const std::string& name) {
    auto record = std::make_unique<T>();
    if (!Read(name, T::Fields(), record.get())) record.reset();
    return record;
}
}  // namespace EndedSeason
