/*
 * Looks up parts, clips and skins of a figure by name, works out a channel's value at a moment,
 * and fetches pictures by number. The name lookups share one search from the front, so the first
 * match counts. A fetched picture is kept for the next call.
 */
#include "engine/motion/SkeletonData.h"

#include "engine/draw/Pictures.h"

namespace {
template <class T>
const T* FindNamed(const std::vector<T>& all, std::string_view name) {
    for (auto& each : all)
        if (each.name == name) return &each;
    return nullptr;
}
}  // namespace

Vector2 SkeletonData::Channel::At(float time) const {
    // Before the first key and after the last the value holds still. The reader refuses a channel
    // without keys, so front and back exist.
    if (time <= keys.front().time) return keys.front().value;
    if (time >= keys.back().time) return keys.back().value;
    // The first key later than time: with keys at 0, 0.3 and 0.6, a time of 0.3 runs from 0.3 to
    // 0.6.
    const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                       [](float time, const Key& key) { return time < key.time; });
    const Key &from = *(next - 1), &to = *next;
    // A picture's number cannot be blended, so it holds until the next key.
    if (change == Change::Picture) return from.value;
    return Between(from.value, to.value,
                   EaseCurve(to.ease).At((time - from.time) / (to.time - from.time)));
}

bool SkeletonData::Clip::HasEvent(std::string_view event) const {
    return FindNamed(events, event);
}

const SkeletonData::Clip* SkeletonData::FindClip(std::string_view name) const {
    return FindNamed(clips, name);
}

const SkeletonData::Skin* SkeletonData::FindSkin(std::string_view name) const {
    return FindNamed(skins, name);
}

int SkeletonData::FindPart(std::string_view name) const {
    const Part* part = FindNamed(parts, name);
    return part ? static_cast<int>(part - parts.data()) : -1;
}

const PicturePtr& SkeletonData::GetPicture(int number) const {
    found.resize(pictures.size());
    PicturePtr& picture = found[static_cast<std::size_t>(number)];
    if (!picture) picture = Pictures::Find(pictures[static_cast<std::size_t>(number)]);
    return picture;
}
