// Reads the text of a figure.
#include <charconv>

#include "engine/base/Format.h"
#include "engine/motion/SkeletonData.h"

namespace {
using Words = std::vector<std::string_view>;

// The words are views into the line, so its text must outlive them. A carriage return counts as a
// blank, which keeps it out of the last word.
Words Split(std::string_view line) {
    Words words;
    for (std::size_t from = 0;;) {
        from = line.find_first_not_of(" \t\r", from);
        if (from == std::string_view::npos) return words;
        // The last word has no blank behind it; the search then gives npos, which min turns into
        // the line's end.
        const std::size_t to = std::min(line.find_first_of(" \t\r", from), line.size());
        words.push_back(line.substr(from, to - from));
        from = to;
    }
}

// Wrong lines are given up with this; the reader goes on with the next one.
struct Wrong : std::runtime_error {
    using runtime_error::runtime_error;
};

float ToNumber(std::string_view text) {
    float number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // "12px" stops at the p and is refused. from_chars also accepts "inf" and "nan", hence the
    // test for a finite number.
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(number)) {
        throw Wrong(Format("\"{0}\" is no number", text));
    }
    return number;
}

// "3,4", "300x260", or one number for both.
Vector2 ToPair(std::string_view text) {
    // "300x260" parts at the x into 300 and 260. In "1,2,3" the right half is "2,3", which
    // ToNumber refuses.
    const std::size_t middle = text.find_first_of(",x");
    if (middle == std::string_view::npos) return {ToNumber(text), ToNumber(text)};
    return {ToNumber(text.substr(0, middle)), ToNumber(text.substr(middle + 1))};
}

Colour ToColour(std::string_view text) {
    std::uint32_t rgb = 0;
    const char* end = text.data() + text.size();
    // The length leaves room for exactly six digits. A character that is no hexadecimal digit
    // stops from_chars before the end.
    if (text.size() != 7 || text[0] != '#' ||
        std::from_chars(text.data() + 1, end, rgb, 16).ptr != end) {
        throw Wrong(Format("\"{0}\" is no colour like #ffd76a", text));
    }
    return Colour::Hex(rgb);
}

// Turns the words of one line into data; between lines it remembers just which block is open.
// Parts, channels and events are appended after all their words were understood, so a wrong line
// leaves none of them half made.
class Reader {
public:
    explicit Reader(SkeletonData& data) : data(data) {}

    void Read(const Words& words);

private:
    using Change = SkeletonData::Change;

    void ReadPart(const Words& words);
    void ReadOption(SkeletonData::Part& part, std::string_view name, std::string_view value);
    void ReadSkinPart(const Words& words);
    void ReadChannel(const Words& words);
    void ReadEvent(const Words& words);
    void CopyClip(std::string_view name, std::string_view from);
    Vector2 ReadValue(Change change, std::string_view text);

    int PartOf(std::string_view name) const;
    int PictureOf(std::string_view address);

    SkeletonData& data;
    // Lines for a figure or a part leave this as it is, so a clip stays open across a part
    // declared in its midst.
    enum class Inside { Nothing, Skin, Clip } inside = Inside::Nothing;
};

// Needs at least one word. The words figure, part, skin and clip are tried before the open block,
// so they keep their meaning inside it.
void Reader::Read(const Words& words) {
    const std::string_view what = words[0];
    const auto need = [&](std::size_t count, const char* form) {
        if (words.size() != count) throw Wrong(Format("this line should read: {0}", form));
    };
    if (what == "figure") {
        need(2, "figure WIDTHxHEIGHT");
        const Vector2 size = ToPair(words[1]);
        if (size.x <= 0 || size.y <= 0) throw Wrong("a figure needs a size");
        data.size = size;
    } else if (what == "part") {
        ReadPart(words);
    } else if (what == "skin") {
        need(2, "skin NAME");
        inside = Inside::Skin;
        data.skins.push_back({std::string(words[1]), {}});
    } else if (what == "clip") {
        inside = Inside::Nothing;  // what follows a wrong clip does not join the one before it
        if (words.size() == 4 && words[2] == "=") return CopyClip(words[1], words[3]);
        need(3, "clip NAME SECONDS");
        const float length = ToNumber(words[2]);
        if (length < 0) throw Wrong("a clip cannot be shorter than nothing");
        // Names must be unique, since FindClip would never reach a second clip of the same name.
        if (data.FindClip(words[1])) throw Wrong(Format("there are two clips {0}", words[1]));
        data.clips.push_back({std::string(words[1]), length, {}, {}});
        // Opened last, after every check has passed: lines below a refused clip are then reported,
        // too.
        inside = Inside::Clip;
    } else if (inside == Inside::Skin) {
        ReadSkinPart(words);
    } else if (inside == Inside::Clip && what == "event") {
        ReadEvent(words);
    } else if (inside == Inside::Clip) {
        ReadChannel(words);
    } else {
        throw Wrong(Format("{0} belongs into a clip or a skin", what));
    }
}

// The copy takes the channels and events read so far and is independent from then on. No clip is
// open afterwards, so lines below cannot add to either of the two.
void Reader::CopyClip(std::string_view name, std::string_view from) {
    const auto* clip = data.FindClip(from);
    if (!clip) throw Wrong(Format("there is no clip {0} above this line", from));
    if (data.FindClip(name)) throw Wrong(Format("there are two clips {0}", name));
    // Copied before the list grows, as push_back may move the clips and leave the pointer
    // dangling.
    SkeletonData::Clip copy = *clip;
    copy.name = name;
    data.clips.push_back(std::move(copy));
}

// The part is appended last, so "in" finds just parts above it and never the part itself. Each
// parent thus has a lower index than its children, which Skeleton::Pose relies on.
void Reader::ReadPart(const Words& words) {
    if (words.size() < 2) throw Wrong("a part needs a name");
    if (data.FindPart(words[1]) >= 0) throw Wrong(Format("there are two parts {0}", words[1]));
    SkeletonData::Part part{.name = std::string(words[1])};
    for (std::size_t i = 2; i < words.size(); ++i) {
        const std::size_t sign = words[i].find('=');
        // A word without "=" is the picture's address; if there are several, the last one stays.
        if (sign == std::string_view::npos) {
            part.picture = PictureOf(words[i]);
        } else {
            ReadOption(part, words[i].substr(0, sign), words[i].substr(sign + 1));
        }
    }
    data.parts.push_back(std::move(part));
}

// A colour keeps the alpha that the part has so far, so "alpha=0 colour=#ffd76a" and the reverse
// order give the same part.
void Reader::ReadOption(SkeletonData::Part& part, std::string_view name, std::string_view value) {
    if (name == "in")
        part.parent = PartOf(value);
    else if (name == "at")
        part.place = ToPair(value);
    else if (name == "turn")
        part.turn = ToNumber(value);
    else if (name == "scale")
        part.scale = ToPair(value);
    else if (name == "pivot")
        part.pivot = ToPair(value);
    else if (name == "size")
        part.size = ToPair(value);
    else if (name == "colour")
        part.colour = ToColour(value).WithAlpha(part.colour.a);
    else if (name == "alpha")
        part.colour.a = ToNumber(value);
    else
        throw Wrong(Format("a part has no {0}", name));
}

void Reader::ReadSkinPart(const Words& words) {
    if (words.size() != 2) throw Wrong("a skin names a part and its picture");
    // The part is looked up first, so an unknown one does not add its picture to the list.
    data.skins.back().pictures.push_back({PartOf(words[0]), PictureOf(words[1])});
}

void Reader::ReadEvent(const Words& words) {
    if (words.size() != 3) throw Wrong("this line should read: event NAME SECONDS");
    auto& events = data.clips.back().events;
    const float time = ToNumber(words[2]);
    // Finds the place behind all events of the same or an earlier time: a second event at 0.2 goes
    // between 0.2 and 0.5. Events of one moment so keep the file's order when they are sent.
    const auto after = std::upper_bound(events.begin(), events.end(), time,
                                        [](float time, auto& event) { return time < event.time; });
    events.insert(after, {time, std::string(words[1])});
}

void Reader::ReadChannel(const Words& words) {
    constexpr std::pair<std::string_view, Change> Changes[] = {{"move", Change::Move},
                                                               {"turn", Change::Turn},
                                                               {"scale", Change::Scale},
                                                               {"alpha", Change::Alpha},
                                                               {"picture", Change::Picture}};
    SkeletonData::Channel channel{PartOf(words[0]), {}, {}};
    // The word count is tested inside the search, so a part's name alone finds nothing and gets
    // the message below.
    const auto change = std::find_if(std::begin(Changes), std::end(Changes), [&](auto& each) {
        return words.size() > 1 && each.first == words[1];
    });
    if (change == std::end(Changes))
        throw Wrong("a clip can move, turn, scale, alpha or picture a part");
    channel.change = change->second;

    // An ease holds for the keys after it: in "0=0 OutBack 0.3=-70" the first key keeps InOutSine
    // and the second gets OutBack.
    Ease ease = Ease::InOutSine;
    for (std::size_t i = 2; i < words.size(); ++i) {
        const std::size_t sign = words[i].find('=');
        if (sign == std::string_view::npos) {
            const auto named = EnumFromName<Ease>(words[i]);
            if (!named) throw Wrong(Format("there is no ease {0}", words[i]));
            ease = *named;
            continue;
        }
        const float time = ToNumber(words[i].substr(0, sign));
        // Equal times are refused as well: Channel::At searches the keys by time and divides by
        // the gap between two of them.
        if (!channel.keys.empty() && time <= channel.keys.back().time)
            throw Wrong("the times must rise");
        channel.keys.push_back({time, ReadValue(channel.change, words[i].substr(sign + 1)), ease});
    }
    // Channel::At reads the first and the last key without asking whether there are any.
    if (channel.keys.empty()) throw Wrong("there are no keys like 0.5=10");
    data.clips.back().channels.push_back(std::move(channel));
}

// A picture's number travels as a float, which is exact up to 16777216. A single number, as for a
// turn, fills both halves.
Vector2 Reader::ReadValue(Change change, std::string_view text) {
    if (change == Change::Picture) return {static_cast<float>(PictureOf(text)), 0};
    return ToPair(text);
}

int Reader::PartOf(std::string_view name) const {
    const int part = data.FindPart(name);
    if (part < 0) throw Wrong(Format("there is no part {0} above this line", name));
    return part;
}

// The number is the index in data.pictures, and equal addresses share one. With two known, a new
// address gives 2 and is then stored at index 2. The number is taken first, because growing the
// list invalidates the iterator.
int Reader::PictureOf(std::string_view address) {
    const auto known = std::find(data.pictures.begin(), data.pictures.end(), address);
    const int number = static_cast<int>(known - data.pictures.begin());
    if (known == data.pictures.end()) data.pictures.emplace_back(address);
    return number;
}
}  // namespace

std::shared_ptr<const SkeletonData> SkeletonData::Read(std::string_view text,
                                                       std::vector<Fault>& faults) {
    auto data = std::make_shared<SkeletonData>();
    Reader reader(*data);
    int number = 0;
    // A last line without a line break ends at the text's size; from then lies beyond it and the
    // loop stops.
    for (std::size_t from = 0; from < text.size();) {
        const std::size_t to = std::min(text.find('\n', from), text.size());
        std::string_view line = text.substr(from, to - from);
        from = to + 1;
        ++number;
        // "#" begins a comment at the begin of a word; within one it is a colour's.
        for (std::size_t sign = line.find('#'); sign != std::string_view::npos;
             sign = line.find('#', sign + 1)) {
            // In "colour=#ffd76a # gold" the first sign follows "=" and stays, while the second
            // follows a blank and cuts the line. The next search starts behind the cut and finds
            // nothing.
            if (sign == 0 || line[sign - 1] == ' ' || line[sign - 1] == '\t')
                line = line.substr(0, sign);
        }
        const Words words = Split(line);
        // Blank lines must not reach the reader, which takes the first word unasked. They are
        // counted all the same, so that faults name the right line.
        if (words.empty()) continue;
        try {
            reader.Read(words);
        } catch (const Wrong& wrong) {
            faults.push_back({number, wrong.what()});
        }
    }
    return data;
}
