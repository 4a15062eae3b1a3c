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
    // What a document must still hold to be replaced: this text or number in this field; "" stands
    // for none, also where there is no document.
    struct Condition {
        std::string field;
        std::string value;
    };
    // Replaces the whole document. The answer is "cancelled" when the condition no longer holds.
    virtual void Write(const std::string& path, Json::Object fields, Action<ServiceAnswer> answer,
                       const std::optional<Condition>& condition) = 0;
    void Write(const std::string& path, Json::Object fields, Action<ServiceAnswer> answer) {
        Write(path, std::move(fields), std::move(answer), std::nullopt);
    }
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
    // A new value, and what is added to the number at another path in the same step.
    struct NewValue {
        NewValue(Json value, std::string sumPath = "", int amount = 0)
            : value(std::move(value)), sumPath(std::move(sumPath)), amount(amount) {}
        Json value;
        std::string sumPath;  // "": none
        int amount;
    };
    // `change` gets the value that stands there and gives the new one, or none to leave it: the
    // answer then is "cancelled". It runs on a worker thread and perhaps several times, at first
    // perhaps with nothing, so it works on copies and keeps what it finds out in something shared.
    using Change = std::function<std::optional<NewValue>(const Json& current)>;
    virtual void Transact(const std::string& path, Change change, Action<ServiceAnswer> answer) = 0;
};

// What tells the realtime store to add to a number.
inline Json IncrementBy(std::int64_t number) {
    return Json::Object{{".sv", Json::Object{{"increment", number}}}};
}
