/*
 * Turns addresses into pictures, scene objects, bytes, sounds and skeletons. Prepare resolves the
 * address and decides whether a file has to be read, AssetReading::Run reads it, and Finish makes
 * the result. The calls that answer later read on a worker and wait in one queue, which is
 * answered from its front; the immediate ones do all steps inside the call. What requests share
 * lies in one Books: Open replaces it, Close drops it, and Get makes an empty one when there is
 * none.
 */
#include "engine/assets/Assets.h"

#include <deque>
#include <fstream>
#include <sstream>

#include "engine/assets/AssetFiles.h"
#include "engine/assets/AssetRequest.h"
#include "engine/assets/Downloads.h"
#include "engine/assets/Elements.h"
#include "engine/assets/FailedReceivers.h"
#include "engine/assets/Layout.h"
#include "engine/base/EngineLog.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/text/Fonts.h"
#include "engine/frame/Answers.h"
#include "engine/motion/SkeletonData.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"

namespace {
using Body = AssetRequest::Body;

// Sounds, skeletons and instances are held weakly: a clip or skeleton is shared for as long as
// somebody holds it, and the books do not keep it in memory.
struct Books {
    std::shared_ptr<AssetFiles> files = std::make_shared<AssetFiles>();
    Downloads downloads{files};
    std::deque<std::shared_ptr<Body>> asked;  // answered in this order
    std::vector<std::weak_ptr<Body>> instances;
    std::unordered_map<std::string, std::weak_ptr<SoundClip>> sounds;
    std::unordered_map<std::string, std::weak_ptr<const SkeletonData>> skeletons;
    std::set<std::string> missing;  // told once each
};
std::unique_ptr<Books> books;

Books& Get() {
    if (!books) books = std::make_unique<Books>();
    return *books;
}

// "Atlas_Skin[sprite_Skin]" gives itself, "Atlas_Skin[sprite]", "Atlas[sprite_Skin]",
// "Atlas[sprite]".
std::vector<std::string> WithoutSkins(const std::string& name) {
    std::vector<std::string> names{name};
    // The loop must stop at 0: at - 1 would wrap round to npos and the search would begin at the
    // end again. "A_B_C" gives itself, "A_B" and "A"; "_B" gives only itself.
    for (auto at = name.rfind('_'); at != std::string::npos && at > 0; at = name.rfind('_', at - 1))
        names.push_back(name.substr(0, at));
    return names;
}

bool IsSprite(const std::string& address) {
    // The search comes first, so back() is not reached with an empty address.
    return address.find('[') != std::string::npos && address.back() == ']';
}

std::vector<std::string> CandidatesOf(const std::string& address) {
    if (!IsSprite(address)) return WithoutSkins(address);
    const auto bracket = address.find('[');
    std::vector<std::string> all;
    // The closing bracket is last and the opening one stands before it, so the length cannot fall
    // below zero. For "A_X[s_Y]" the bracket is at 3 and the size 8, which leaves 3 characters,
    // "s_Y". The atlas is the outer loop: a skinned atlas is tried with each sprite name before
    // the plain atlas.
    for (auto& atlas : WithoutSkins(address.substr(0, bracket)))
        for (auto& sprite : WithoutSkins(address.substr(bracket + 1, address.size() - bracket - 2)))
            all.push_back(atlas + "[" + sprite + "]");
    return all;
}

struct Found {
    std::string address;
    std::string file;  // empty: a layout made from its class
};

std::optional<Found> FindAsset(AssetKind kind, const std::string& address) {
    if (!AssetFiles::IsSafeName(address)) return std::nullopt;
    for (auto& candidate : CandidatesOf(address)) {
        const auto file = Get().files->Find(kind, candidate);
        // A file that is known but has no path here is still to be downloaded. Pictures cannot
        // look into it yet, so its candidate is accepted without asking for the sprite.
        const bool far = !file.empty() && Get().files->PathOf(file).empty();
        // A sprite of an atlas that is here must be in it.
        if (!file.empty() && (far || !IsSprite(candidate) || Pictures::Has(candidate))) {
            return Found{candidate, file};
        }
        // Within one candidate a layout file goes before a class, but a class of the skinned name
        // goes before a layout file of the plain one.
        if (kind == AssetKind::Object && Scene::FindKind(candidate)) return Found{candidate, ""};
    }
    return std::nullopt;
}

// The files of an address whatever its kind: a form and its sound may bear one name.
std::optional<std::vector<Found>> FindAnyKind(const std::string& address) {
    if (!AssetFiles::IsSafeName(address)) return std::nullopt;
    std::vector<Found> all;
    for (auto kind : {AssetKind::Picture, AssetKind::Object, AssetKind::Bytes, AssetKind::Sound,
                      AssetKind::Skeleton}) {
        if (auto found = FindAsset(kind, address)) all.push_back(*found);
    }
    // An unknown sprite gives an empty list and not none: its picture comes as a placeholder, so
    // there is nothing to download and IsReady holds.
    if (all.empty() && !IsSprite(address)) return std::nullopt;
    return all;
}

// None when one of the addresses is known nowhere.
std::optional<std::vector<RemoteFile>> MissingFilesOf(const std::vector<std::string>& addresses) {
    // Keyed by name, so a file that several addresses need is fetched and counted once.
    std::map<std::string, RemoteFile> missing;
    for (auto& address : addresses) {
        const auto all = FindAnyKind(address);
        if (!all) return std::nullopt;
        for (auto& found : *all)
            for (auto* file : Get().files->MissingFor(found.file))
                missing.emplace(file->name, *file);
    }
    std::vector<RemoteFile> files;
    for (auto& [name, file] : missing) files.push_back(std::move(file));
    return files;
}

void TellOnce(const std::string& what, const std::string& address) {
    // The key joins both words, so one address can be told once as a layout and once as a sound.
    if (Get().missing.insert(what + address).second)
        EngineLog::Warning("{0} is missing: {1}", what, address);
}

// Finds out what has to be read, and fails at once what cannot be had.
void Prepare(Body& body) {
    const auto found = FindAsset(body.kind, body.address);
    const std::string path = found ? Get().files->PathOf(found->file) : "";
    body.found = found ? found->address : body.address;
    if (!AssetFiles::IsSafeName(body.address)) {
        body.error = "this is no asset address: " + body.address;
    } else if (found && !found->file.empty() && path.empty()) {
        body.error = "still to be downloaded: " + body.address;
    } else if (!found && (body.kind == AssetKind::Object || body.kind == AssetKind::Bytes ||
                          body.kind == AssetKind::Skeleton)) {
        body.error = "there is no asset " + body.address;
    }
    // An object known only by its class has no path either; without a reading, BuildObject
    // generates it.
    if (!body.error.empty() || path.empty()) return;
    // A clip that is still held somewhere is taken over, and its file is not read again.
    if (body.kind == AssetKind::Sound) body.sound = Get().sounds[body.found].lock();
    // Pictures get no reading because Finish asks Pictures for them by address.
    if (body.kind == AssetKind::Picture || body.sound) return;
    body.reading = std::make_shared<AssetReading>();
    body.reading->kind = body.kind;
    body.reading->address = body.found;
    body.reading->path = path;
}

void BuildObject(Body& body, SceneObject* parent) {
    if (body.reading) {
        body.object = Layout::Build(*body.reading->bytes, body.found + ".xml", parent);
    } else if (auto* kind = Scene::FindKind(body.found)) {
        TellOnce("layout", body.found);
        body.object = Layout::Generate(*kind, parent);
    }
    // Also reached when there was neither a reading nor a class.
    if (!body.object) body.error = "the layout builds nothing: " + body.address;
}

void TakeSound(Body& body) {
    if (body.sound) return;
    if (body.reading) {
        body.sound = body.reading->sound;
        Get().sounds[body.found] = body.sound;
    } else {
        TellOnce("sound", body.address);
        // The silent clip does not go into the map, so each request makes its own; TellOnce keeps
        // the log from repeating.
        body.sound = std::make_shared<SoundClip>(body.address);
    }
}

void TakeSkeleton(Body& body) {
    // The text is parsed here and not by the worker. Of two requests that both read the file, the
    // second takes the skeleton of the first if that is still held.
    auto& known = Get().skeletons[body.found];
    body.skeleton = known.lock();
    if (body.skeleton) return;
    std::vector<SkeletonData::Fault> faults;
    body.skeleton = SkeletonData::Read(*body.reading->bytes, faults);
    known = body.skeleton;
    for (auto& fault : faults)
        EngineLog::Warning("{0}.skeleton:{1}: {2}", body.found, fault.line, fault.text);
}

// Makes the result out of what was read. `parent` counts for objects alone.
void Finish(Body& body, SceneObject* parent) {
    // An error set earlier, by Prepare or for a lost parent, stays, and then nothing is made.
    if (body.error.empty() && body.reading) body.error = body.reading->error;
    if (body.error.empty()) {
        // Whatever is thrown while the result is made becomes the error of this request, so the
        // queue goes on to the next one.
        try {
            switch (body.kind) {
                case AssetKind::Picture:
                    body.picture = Pictures::Find(body.found);
                    break;
                case AssetKind::Object:
                    BuildObject(body, parent);
                    break;
                case AssetKind::Bytes:
                    body.bytes = body.reading->bytes;
                    break;
                case AssetKind::Sound:
                    TakeSound(body);
                    break;
                case AssetKind::Skeleton:
                    TakeSkeleton(body);
                    break;
            }
        } catch (const std::exception& error) {
            body.error = body.address + ": " + error.what();
        }
    }
    // The text of a layout or skeleton is let go here; for bytes the result shares it and keeps it
    // alive.
    body.reading = nullptr;
    body.done = true;
}

void AnswerThoseReady() {
    auto& asked = Get().asked;
    // Only the front is looked at, which keeps the order of the questions. If B is read before A,
    // it waits; once A is read, both are answered in this loop. A released request leaves without
    // waiting for its file.
    while (!asked.empty() && (asked.front()->read || asked.front()->released)) {
        const auto body = asked.front();
        // Taken off before the answer runs, since an answer may ask for more and add to the queue.
        asked.pop_front();
        if (body->released) continue;
        // Instantiate puts the scene's root in place of a null parent, so an empty reference here
        // means that the parent has been destroyed since.
        const bool orphan = body->parent == nullptr && body->kind == AssetKind::Object;
        if (orphan) body->error = "its place in the scene is gone: " + body->address;
        Finish(*body, body->parent.Get());
        // The answer is moved out, so it runs once, and a handle that it captured no longer keeps
        // the body alive in a ring.
        if (!Safely(body->address,
                    [&] { std::exchange(body->answer, nullptr)(AssetRequest(body)); }))
            assetReceiverFailed(body->address);
    }
}

std::shared_ptr<Body> Ask(AssetKind kind, const std::string& address) {
    auto body = std::make_shared<Body>();
    body->kind = kind;
    body->address = address;
    Prepare(*body);
    return body;
}

AssetRequest AskForLater(AssetKind kind, const std::string& address, SceneObject* parent,
                         Action<AssetRequest> answer) {
    auto body = Ask(kind, address);
    body->parent = parent;
    body->answer = std::move(answer);
    // Queued before any work starts, so the place in the queue is that of the question, however
    // long the reading takes.
    Get().asked.push_back(body);
    const auto ready = Always([body] {
        body->read = true;
        AnswerThoseReady();
    });
    if (body->reading) {
        // The work gets the reading alone, so the worker touches neither the parent nor the
        // callback.
        Answers::Work([reading = body->reading] { reading->Run(); }, ready);
    } else {
        // Even with nothing to read the answer goes through Answers, so it does not come inside
        // the asking call.
        Answers::Later(ready);
    }
    return AssetRequest(body);
}

// Goes past the queue: the result may come before those of earlier requests that are still
// waiting.
AssetRequest AskNow(AssetKind kind, const std::string& address, SceneObject* parent) {
    auto body = Ask(kind, address);
    if (body->reading) body->reading->Run();
    Finish(*body, parent);
    return AssetRequest(body);
}

AssetRequest Remember(AssetRequest request, const std::shared_ptr<Body>& body) {
    auto& instances = Get().instances;
    // Entries whose requests nobody holds any more are swept at each new one, which keeps the list
    // from growing.
    std::erase_if(instances, [](auto& each) { return each.expired(); });
    instances.push_back(body);
    return request;
}
}  // namespace

void AssetReading::Run() {
    if (kind == AssetKind::Sound) {
        sound = Sound::Read(path, address);
        if (!sound) error = "cannot read the sound " + path;
        return;
    }
    std::ifstream in(path, std::ios::binary);
    std::ostringstream whole;
    // An empty file is no error: peek only sets the end flag, and the bytes become an empty
    // string. A file that did not open has failed without that flag, which the next check tells
    // apart.
    if (in && in.peek() != std::ifstream::traits_type::eof()) whole << in.rdbuf();
    if (!in && !in.eof()) error = "cannot read " + path;
    bytes = std::make_shared<const std::string>(whole.str());
}

AssetRequest Assets::Load(AssetKind kind, const std::string& address, Action<AssetRequest> answer) {
    // An object needs a parent, or AnswerThoseReady would take it for an orphan, and it has to be
    // remembered for ReleaseInstance.
    if (kind == AssetKind::Object) return Instantiate(address, nullptr, std::move(answer));
    return AskForLater(kind, address, nullptr, std::move(answer));
}

AssetRequest Assets::Instantiate(const std::string& address, SceneObject* parent,
                                 Action<AssetRequest> answer) {
    auto request = AskForLater(AssetKind::Object, address, parent ? parent : &Scene::Root(),
                               std::move(answer));
    return Remember(request, request.body);
}

AssetRequest Assets::LoadNow(AssetKind kind, const std::string& address) {
    if (kind == AssetKind::Object) return InstantiateNow(address, nullptr);
    return AskNow(kind, address, nullptr);
}

AssetRequest Assets::InstantiateNow(const std::string& address, SceneObject* parent) {
    auto request = AskNow(AssetKind::Object, address, parent ? parent : &Scene::Root());
    return Remember(request, request.body);
}

// The list is weak, so an object whose handles have all been dropped is no longer found here and
// is destroyed directly. Otherwise Release destroys it and makes the remaining handles invalid.
void Assets::ReleaseInstance(SceneObject& instance) {
    for (auto& each : Get().instances) {
        const auto body = each.lock();
        if (body && body->object == &instance) return AssetRequest(body).Release();
    }
    instance.Destroy();
}

bool Assets::IsReady(const std::string& address) {
    // Each kind that bears the name counts: a form that is here is not ready while the sound of
    // the same name is missing.
    const auto all = FindAnyKind(address);
    if (!all) return false;
    for (auto& found : *all)
        if (!Get().files->MissingFor(found.file).empty()) return false;
    return true;
}

bool Assets::Exists(const std::string& address) {
    return FindAnyKind(address).has_value();
}

void Assets::GetDownloadSize(std::vector<std::string> addresses,
                             Action<std::optional<std::int64_t>> answer) {
    // Stays empty when an address is unknown; 0 means that all files are here already.
    std::optional<std::int64_t> size;
    if (const auto missing = MissingFilesOf(addresses)) {
        size = 0;
        for (auto& file : *missing) *size += file.size;
    }
    Answers::Later(Always([=] { answer(size); }));
}

std::uint64_t Assets::Download(std::vector<std::string> addresses,
                               Action<DownloadProgress> progress) {
    if (auto missing = MissingFilesOf(addresses)) {
        return Get().downloads.Start(std::move(*missing), std::move(progress));
    }
    const DownloadProgress failed{0, 0, true, true, "one of the assets is known nowhere"};
    Answers::Later(Always([=] { progress(failed); }));
    // Downloads counts its ids from 1, so 0 stands for no download, and cancelling it finds
    // nothing.
    return 0;
}

void Assets::CancelDownload(std::uint64_t id) {
    Get().downloads.Cancel(id);
}

void Assets::UseServer(std::size_t number) {
    Get().files->UseServer(number);
}
const std::string& Assets::GetServer() {
    return Get().files->GetServer();
}

void Assets::CleanCache(Action<bool> answer) {
    Get().files->Clean();
    Answers::Later(Always([=] { answer(true); }));
}

void Assets::Open(const std::string& assetFolder, const std::string& cacheFolder) {
    // New books drop the queue and the caches; requests still waiting in the old queue get no
    // answer.
    books = std::make_unique<Books>();
    books->files->Open(assetFolder, cacheFolder);
    std::vector<std::string> folders;
    if (!assetFolder.empty()) folders.push_back(assetFolder);
    if (!cacheFolder.empty()) folders.push_back(cacheFolder);
    Pictures::Open(folders);
    Fonts::Open(folders);
    RegisterEngineElements();
    Layout::ReadStyles(books->files->PathOf("layout/styles.xml"));
    // Layout takes a plain function, so the reader can capture nothing and goes through Get. A
    // file that does not open gives an empty text, which Layout takes as no layout.
    Layout::ReadOthersWith([](const std::string& name) -> std::string {
        std::ifstream file(Get().files->PathOf("layout/" + name + ".xml"), std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    });
}

void Assets::Close() {
    // Taken away first, because a later call of the reader would make new books through Get.
    Layout::ReadOthersWith(nullptr);
    Layout::ReadStyles("");
    Fonts::Close();
    Pictures::Close();
    books = nullptr;
}
