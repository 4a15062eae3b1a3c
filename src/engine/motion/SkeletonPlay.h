// What a figure plays. Only the skeleton's own sources include this.
#pragma once

#include "engine/frame/Clock.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/SkeletonData.h"

struct Skeleton::Play::Body {
    static constexpr float StandInLength = 0.3f;
    struct Listener {
        std::string event;
        Action<> action;
    };

    std::string clip;
    bool loop = false;
    // Null: the stand-in plays. Owns the figure's data, too, since a play may outlast the figure.
    std::shared_ptr<const SkeletonData::Clip> data;
    double time = 0;
    bool begun = false;    // events at its very begin were sent
    bool ended = false;    // it rests on its last frame
    bool current = false;  // on its track, not replaced or waiting
    std::int64_t madeIn = Clock::FrameNumber();
    std::vector<Action<>> complete;
    std::vector<Listener> listeners;

    double Length() const { return data ? data->length : StandInLength; }
    void SendEvents(double to);  // those behind `time`, up to `to`
    void SendMissingEvents();    // those that are listened for and that the clip does not have
    void SendComplete();
    void Stop();
};

struct Skeleton::Track {
    std::shared_ptr<Play::Body> now;
    std::vector<std::shared_ptr<Play::Body>> next;

    void Start(std::shared_ptr<Play::Body> play);
    void Clear();
};
