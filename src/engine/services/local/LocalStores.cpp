// The document store and the realtime store, kept on this device.
#include <fstream>
#include <sstream>

#include "engine/frame/Clock.h"
#include "engine/services/Stores.h"
#include "engine/services/local/AskWorker.h"
#include "engine/services/local/Local.h"
#include "engine/services/local/LocalDatabase.h"

namespace {
// Each document is one JSON text under "document/" and its path. The tasks hold their own copy of
// `database` and do not use `this`.
class Documents : public DocumentStore {
public:
    explicit Documents(Local::Database database) : database(std::move(database)) {}

    using DocumentStore::Write;
    // The condition is tested within Change, on the very text that is about to be replaced, and
    // not on one read earlier.
    void Write(const std::string& path, Json::Object fields, Action<ServiceAnswer> answer,
               const std::optional<Condition>& condition) override {
        AskWorker(
            [=, kept = database] {
                // None refuses the replacement; Change then gives false, which becomes a cancelled
                // answer rather than a failed one.
                const auto replace = [&](const std::optional<std::string>& now) {
                    const bool mayReplace = !condition || Holds(*condition, now);
                    return mayReplace ? std::optional(Json(fields).Write()) : std::nullopt;
                };
                return kept->Change("document/" + path, replace) ? ServiceAnswer()
                                                                 : ServiceAnswer::Cancelled();
            },
            answer, Answers::Lane::Uploads);
    }
    void Delete(const std::string& path, Action<ServiceAnswer> answer) override {
        AskWorker(
            [=, kept = database] {
                kept->Delete("document/" + path);
                return ServiceAnswer();
            },
            answer);
    }
    // A missing document gives none; a text that is JSON but no object gives an empty object.
    void Read(const std::string& path,
              Action<ServiceAnswer, std::optional<Json::Object>> answer) override {
        AskWorker(
            [=, kept = database]() -> std::optional<Json::Object> {
                const auto text = kept->Read("document/" + path);
                const auto fields = LocalDatabase::Parse(text);
                // An unreadable document is answered as if there were none, so the game may soon
                // write a new one over it. The copy keeps the old text: "a/b" goes to
                // "damaged/a/b".
                if (text && !fields) kept->Write("damaged/" + path, *text);
                if (!fields) return std::nullopt;
                return fields->AsObject() ? *fields->AsObject() : Json::Object();
            },
            answer);
    }

private:
    // A document that is missing or unreadable counts as one without fields. A field that is
    // missing or null agrees only with an empty expected value, which is how a caller asks that
    // nothing be there yet.
    static bool Holds(const Condition& condition, const std::optional<std::string>& document) {
        const Json fields = LocalDatabase::Parse(document).value_or(Json());
        const Json* value = fields.Find(condition.field);
        if (!value || value->IsNull()) return condition.value.empty();
        // Texts are compared without quotes and other values as their JSON, so "7" agrees with the
        // number 7 and with the text "7".
        return condition.value == (value->AsText() ? *value->AsText() : value->Write());
    }
    Local::Database database;
};

// Empty parts are dropped: "/cup//result/" gives "cup" and "result". An empty path gives no parts,
// which stands for the whole tree.
std::vector<std::string> PartsOf(const std::string& path) {
    std::vector<std::string> parts;
    std::istringstream in(path);
    for (std::string part; std::getline(in, part, '/');)
        if (!part.empty()) parts.push_back(part);
    return parts;
}

// Lists are trees whose children are called "0", "1" and so on.
Json::Object ChildrenOf(const Json& node) {
    // A list ["a", "b"] becomes {"0": "a", "1": "b"}. A plain value or null has no children, so
    // writing beneath a number replaces the number.
    if (auto* members = node.AsObject()) return *members;
    Json::Object children;
    if (auto* list = node.AsList())
        for (auto& each : *list) children.emplace_back(std::to_string(children.size()), each);
    return children;
}

// The way back from ChildrenOf. Null children are dropped and a node without children becomes null
// itself, so writing null deletes a value and, level by level, the parents that it leaves empty.
Json FromChildren(Json::Object children) {
    std::erase_if(children, [](auto& child) { return child.second.IsNull(); });
    if (children.empty()) return {};
    // The children form a list only if their names are exactly "0" up to one less than their
    // count. {"0": a, "1": b} becomes [a, b]; {"0": a, "2": c} stays an object, since two children
    // leave no place for "2".
    Json::List list(children.size());
    for (auto& [name, value] : children) {
        // The size stands for "no place found". One such name is enough to keep the whole node an
        // object.
        std::size_t index = list.size();
        for (std::size_t i = 0; i < list.size() && index == list.size(); ++i)
            if (name == std::to_string(i)) index = i;
        if (index == list.size()) return children;
        list[index] = value;
    }
    return list;
}

// A part that is not found gives null, and the rest of the path then gives null too, so a missing
// value is no error.
Json At(const Json& tree, const std::vector<std::string>& path) {
    Json node = tree;
    for (auto& part : path) {
        Json child;
        for (auto& [name, value] : ChildrenOf(node))
            if (name == part) child = value;
        node = child;
    }
    return node;
}

// Resolves {".sv": {"increment": 3}} against the old value: 4 becomes 7, and null becomes 3. Any
// other value simply replaces the old one.
Json Added(const Json& old, const Json& value) {
    const Json* special = value.Find(".sv");
    const Json* increment = special ? special->Find("increment") : nullptr;
    if (!increment) return value;
    // Whole numbers are added as whole numbers, with null as 0. If either is a fraction, both are
    // added as such: 1.5 and 2 give 3.5. An old value that is no number counts as 0.
    if (increment->AsWhole() && (old.IsNull() || old.AsWhole())) {
        return old.AsWhole().value_or(0) + *increment->AsWhole();
    }
    return old.AsNumber().value_or(0) + increment->AsNumber().value_or(0);
}

// Builds a new tree, with `from` counting the parts already walked. At the end of the path Added
// sees the old value there, which an increment needs; on the way back each level is put together
// again by FromChildren, and the siblings stay.
Json With(const Json& node, const std::vector<std::string>& path, std::size_t from,
          const Json& value) {
    if (from == path.size()) return Added(node, value);
    Json::Object children = ChildrenOf(node);
    auto child = std::find_if(children.begin(), children.end(),
                              [&](auto& each) { return each.first == path[from]; });
    // A missing child is begun as null, so the recursion can create a whole path at once.
    if (child == children.end()) child = children.insert(child, {path[from], Json()});
    child->second = With(child->second, path, from + 1, value);
    return FromChildren(std::move(children));
}

// `value`, in which {"of": PATH} stands for what lies there.
Json Filled(const Json& value, const Json& tree) {
    const Json::Object* members = value.AsObject();
    if (!members) return value;
    // The value is copied as it is at this moment; later changes at the source do not follow. Only
    // objects are searched for such references, so one inside a list stays as it stands.
    if (const Json* source = value.Find("of"); source && source->AsText())
        return At(tree, PartsOf(*source->AsText()));
    Json::Object filled;
    for (auto& [name, member] : *members) filled.emplace_back(name, Filled(member, tree));
    return filled;
}

// All players of this device share one small tree, kept as one text. The file that it begins with
// also plays the server's operator. Each of its "announcements" is written once, at the first reading
// from its date on: {"at": "2027-02-28T16:00:00Z", "path": "cup/result", "value": ...}.
class Realtime : public RealtimeStore {
public:
    Realtime(std::string file, Local::Database database)
        : file(std::move(file)), database(std::move(database)) {}

    // Reading can write: what is due is announced first, so the answer already has it. The time is
    // taken when the question is asked, not when its turn comes.
    void Read(const std::string& path, Action<ServiceAnswer, Json> answer) override {
        AskWorker(
            [=, first = file, kept = database, now = Clock::UtcNow()] {
                // Announcements are looked up in the file itself, by parsing it with no stored
                // text, so a change to the stored tree does not touch them.
                kept->Change(Key, [&](const std::optional<std::string>& text) {
                    return Announce(Parse(text, first), Parse({}, first), now);
                });
                // Read again, because Change does not hand back the new text. If nothing has been
                // stored yet, Parse falls back to the file.
                return At(Parse(kept->Read(Key), first), PartsOf(path));
            },
            answer);
    }
    void Write(const std::string& path, Json value, Action<ServiceAnswer> answer) override {
        // An increment works here too: With resolves it against the stored value through Added.
        Transact(
            path, [=](const Json&) { return value; }, answer);
    }
    // `change` decides inside the database's Change, on the tree that is then replaced. None from
    // it leaves the tree alone and cancels the answer.
    void Transact(const std::string& path, Change change, Action<ServiceAnswer> answer) override {
        AskWorker(
            [=, first = file, kept = database] {
                const auto parts = PartsOf(path);
                const bool changed = kept->Change(
                    Key, [&](const std::optional<std::string>& text) -> std::optional<std::string> {
                        const Json tree = Parse(text, first);
                        const auto next = change(At(tree, parts));
                        if (!next) return std::nullopt;
                        // The sum is added to the tree that already has the new value, and both
                        // are written as one text, so neither can be stored without the other.
                        const Json changed = With(tree, parts, 0, next->value);
                        if (next->sumPath.empty()) return changed.Write();
                        return With(changed, PartsOf(next->sumPath), 0, IncrementBy(next->amount))
                            .Write();
                    });
                return changed ? ServiceAnswer() : ServiceAnswer::Cancelled();
            },
            answer);
    }

private:
    static constexpr const char* Key = "realtime";
    // A stored text wins; without a readable one the tree begins with the file, and without a file
    // it is null. The file is thus the starting state until the first write stores the whole tree.
    static Json Parse(const std::optional<std::string>& text, const std::string& first) {
        if (const auto tree = LocalDatabase::Parse(text)) return *tree;
        std::ifstream in(first);
        std::ostringstream whole;
        if (in) whole << in.rdbuf();
        return whole.str().empty() ? Json() : Json::Parse(whole.str());
    }
    // The tree with what is due now; none when nothing is.
    static std::optional<std::string> Announce(Json tree, const Json& first, DateTime now) {
        const Json* announcements = first.Find("announcements");
        if (!announcements || !announcements->AsList()) return std::nullopt;
        bool isNew = false;
        for (const Json& each : *announcements->AsList()) {
            const Json *at = each.Find("at"), *path = each.Find("path"),
                       *value = each.Find("value");
            const auto date = at && at->AsText() ? DateTime::FromIso(*at->AsText()) : std::nullopt;
            // An entry that lacks a part, or whose time has not come, is passed over without
            // holding up the ones after it.
            if (!date || !path || !path->AsText() || !value || now < *date) continue;
            const auto parts = PartsOf(*path->AsText());
            // The place itself is the only record that an announcement was made: whatever stands
            // there, from any writer, keeps it from being written again.
            if (!At(tree, parts).IsNull()) continue;
            // The tree grows within the loop, so an "of" can copy what an earlier entry has just
            // written. The order in the file therefore matters.
            tree = With(tree, parts, 0, Filled(*value, tree));
            isNew = true;
        }
        // None lets Change leave the store as it is, so most readings cost no write.
        return isNew ? std::optional(tree.Write()) : std::nullopt;
    }
    std::string file;
    Local::Database database;
};
}  // namespace

std::shared_ptr<DocumentStore> Local::MakeDocuments(Database database) {
    return std::make_shared<Documents>(std::move(database));
}
std::shared_ptr<RealtimeStore> Local::MakeRealtime(const std::string& file, Database database) {
    return std::make_shared<Realtime>(file, std::move(database));
}
