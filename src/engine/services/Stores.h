// Data that outlives this device: a document for each player, and a tree that all players share.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/base/Action.h"
#include "engine/data/Json.h"
#include "engine/services/ServiceAnswer.h"

class DocumentStore {
public:
    virtual ~DocumentStore() = default;
    // Replaces the whole document.
    virtual void Write(const std::string& path, Json::Object fields,
                       Action<ServiceAnswer> answer) = 0;
    virtual void Delete(const std::string& path, Action<ServiceAnswer> answer) = 0;
    // No fields when there is no such document.
    virtual void Read(const std::string& path,
                      Action<ServiceAnswer, std::optional<Json::Object>> answer) = 0;
};

// A path is names joined by "/". Values: nothing, numbers, texts, lists and objects of these.
class RealtimeStore {
public:
    virtual ~RealtimeStore() = default;
    virtual void Read(const std::string& path, Action<ServiceAnswer, Json> answer) = 0;
    // {".sv": {"increment": n}} adds to the number that stands there, in one step with all others.
    virtual void Write(const std::string& path, Json value, Action<ServiceAnswer> answer) = 0;
    // `change` gets the value that stands there and gives the new one, or none to leave it: the
    // answer then is "cancelled". It runs on a worker thread and perhaps several times, at first
    // perhaps with nothing, so it works on copies and keeps what it finds out in something shared.
    using Change = std::function<std::optional<Json>(const Json& current)>;
    virtual void Transact(const std::string& path, Change change, Action<ServiceAnswer> answer) = 0;
};

// What tells the realtime store to add to a number.
inline Json IncrementBy(std::int64_t number) {
    return Json::Object{{".sv", Json::Object{{"increment", number}}}};
}
