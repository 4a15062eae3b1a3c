// What a figure's file says: its parts, its clips and its skins. One thing a line:
//
//   figure 300x260                                the box that is fitted into the figure's place
//   part chest ItemAtlas[chest] at=0,-20 pivot=0.5,0
//   part lid ItemAtlas[lid] in=chest at=0,120 turn=-5
//   part glow GeneralAtlas[glow] size=400x400 colour=#ffd76a alpha=0
//   skin gold
//     chest ItemAtlas[chest-gold]
//   clip open 0.6                                 with its length in seconds
//     lid turn 0=0 OutBack 0.3=-70 0.6=-60        time=value; a word: the ease from here on
//     chest picture 0.3=ItemAtlas[chest-open]
//     event opened 0.3
//   clip open2 = open                             the same under another name
//
// Parts are drawn in the file's order, and one "in" another follows it. A clip moves and turns a
// part away from where it stands, scales it, and sets its alpha; what it does not name rests.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Picture.h"
#include "engine/motion/Ease.h"

struct SkeletonData {
    struct Part {
        std::string name;
        int parent = -1;
        int picture = -1;  // none: a joint for others
        Vector2 place;
        float turn = 0;
        Vector2 scale{1, 1};
        Vector2 pivot{0.5f, 0.5f};
        Vector2 size;   // 0, 0: the picture's own
        Colour colour;  // with the alpha that it has at rest
    };
    enum class Change { Move, Turn, Scale, Alpha, Picture };
    struct Key {
        float time = 0;
        Vector2 value;                // Turn and Alpha: x; Picture: its number in x
        Ease ease = Ease::InOutSine;  // of the way to this key
    };
    struct Channel {
        int part;
        Change change;
        std::vector<Key> keys;
        Vector2 At(float time) const;
    };
    struct Event {
        float time;
        std::string name;
    };
    struct Clip {
        std::string name;
        float length = 0;
        std::vector<Channel> channels;
        std::vector<Event> events;  // in the order of time
        bool HasEvent(std::string_view event) const;
    };
    struct Skin {
        std::string name;
        std::vector<std::pair<int, int>> pictures;  // part and picture
    };
    struct Fault {
        int line;
        std::string text;
    };

    Vector2 size{100, 100};
    std::vector<Part> parts;
    std::vector<Clip> clips;
    std::vector<Skin> skins;
    std::vector<std::string> pictures;  // the address of each, once

    const Clip* FindClip(std::string_view name) const;
    const Skin* FindSkin(std::string_view name) const;
    int FindPart(std::string_view name) const;  // -1 when there is none
    // Looked up when it is first drawn.
    const PicturePtr& GetPicture(int number) const;

    // What is wrong is told by line, and everything sound is kept.
    static std::shared_ptr<const SkeletonData> Read(std::string_view text,
                                                    std::vector<Fault>& faults);

private:
    mutable std::vector<PicturePtr> found;
};
