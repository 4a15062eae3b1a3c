// The preference store: texts and numbers by key, which outlive the run. Changes stay in memory
// until they are saved; a save is one transaction, so that a process killed at any moment leaves
// the last saved state, whole.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

class PreferenceStore {
public:
    PreferenceStore();  // in memory alone
    // Reads the file, or begins one. A damaged file is kept aside under a name with the date. Where
    // nothing can be written, what can be read is read, and the run goes on in memory until it can.
    explicit PreferenceStore(const std::string& file);
    ~PreferenceStore();  // what was not saved is gone
    PreferenceStore(const PreferenceStore&) = delete;
    // Empty when the file could be written at the start; else a sentence for the player.
    const std::string& WhyNotStored() const;

    // The fallback also stands for an entry of another kind.
    std::string GetText(const std::string& key, const std::string& fallback = "") const;
    std::int32_t GetInt(const std::string& key, std::int32_t fallback = 0) const;
    float GetFloat(const std::string& key, float fallback = 0) const;
    void SetText(const std::string& key, std::string text);
    void SetInt(const std::string& key, std::int32_t number);
    void SetFloat(const std::string& key, float number);

    bool Has(const std::string& key) const;
    void Delete(const std::string& key);
    void DeleteAll();

    // False when nothing could be written (a full disk, say): the changes are kept for the next
    // save.
    bool Save();

private:
    struct Body;
    std::unique_ptr<Body> body;
};

// The store of the running game.
class Preferences {
public:
    static std::string GetText(const std::string& key, const std::string& fallback = "") {
        return Store().GetText(key, fallback);
    }
    static std::int32_t GetInt(const std::string& key, std::int32_t fallback = 0) {
        return Store().GetInt(key, fallback);
    }
    static float GetFloat(const std::string& key, float fallback = 0) {
        return Store().GetFloat(key, fallback);
    }
    static void SetText(const std::string& key, std::string text) {
        Store().SetText(key, std::move(text));
    }
    static void SetInt(const std::string& key, std::int32_t number) { Store().SetInt(key, number); }
    static void SetFloat(const std::string& key, float number) { Store().SetFloat(key, number); }
    static bool Has(const std::string& key) { return Store().Has(key); }
    static void Delete(const std::string& key) { Store().Delete(key); }
    static void DeleteAll() { Store().DeleteAll(); }
    static bool Save() { return Store().Save(); }

    // Begins a run with this store; before that there is an empty one in memory.
    static void Use(std::shared_ptr<PreferenceStore> store);
    static PreferenceStore& Store();
};
