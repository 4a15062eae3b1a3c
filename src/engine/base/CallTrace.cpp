#include "engine/base/CallTrace.h"

#include <cxxabi.h>
#include <execinfo.h>
#include <fcntl.h>
#include <link.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstdlib>

namespace {
struct Function {
    ElfW(Addr) begin, size;
    const char* name;
};

// The whole file of this program, which stays in memory: the names of its functions lie there.
const char* MapProgram() {
    const int file = open("/proc/self/exe", O_RDONLY | O_CLOEXEC);
    struct stat about {};
    void* map = MAP_FAILED;
    if (file >= 0 && fstat(file, &about) == 0)
        map =
            mmap(nullptr, static_cast<std::size_t>(about.st_size), PROT_READ, MAP_PRIVATE, file, 0);
    if (file >= 0) close(file);
    return map == MAP_FAILED ? nullptr : static_cast<const char*>(map);
}

// Sorted by address, without LoadedAt(). Not from dladdr(), which knows exported functions alone, so
// none of an unnamed namespace.
std::vector<Function> ReadFunctions() {
    std::vector<Function> functions;
    const char* program = MapProgram();
    if (!program) return functions;
    const auto* header = reinterpret_cast<const ElfW(Ehdr)*>(program);
    const auto* sections = reinterpret_cast<const ElfW(Shdr)*>(program + header->e_shoff);
    for (int i = 0; i < header->e_shnum; ++i) {
        const ElfW(Shdr)& section = sections[i];
        if (section.sh_type != SHT_SYMTAB) continue;
        const char* names = program + sections[section.sh_link].sh_offset;
        const auto* symbols = reinterpret_cast<const ElfW(Sym)*>(program + section.sh_offset);
        for (std::size_t each = 0; each < section.sh_size / sizeof *symbols; ++each) {
            const ElfW(Sym)& symbol = symbols[each];
            if ((symbol.st_info & 15) == STT_FUNC && symbol.st_size > 0)
                functions.push_back({symbol.st_value, symbol.st_size, names + symbol.st_name});
        }
    }
    std::sort(functions.begin(), functions.end(),
              [](const Function& a, const Function& b) { return a.begin < b.begin; });
    return functions;
}

// How far this program was moved when it was loaded.
ElfW(Addr) LoadedAt() {
    ElfW(Addr) at = 0;
    dl_iterate_phdr(
        [](dl_phdr_info* program, std::size_t, void* into) {
            *static_cast<ElfW(Addr)*>(into) = program->dlpi_addr;
            return 1;  // the first one is enough
        },
        &at);
    return at;
}

// Left out: these functions only forward calls, such as those of std::function.
bool IsOfStandardLibrary(std::string_view name) {
    return name.starts_with("_ZSt") || name.starts_with("_ZNSt") || name.starts_with("_ZNKSt");
}

std::string Readable(const char* name) {
    int status = 0;
    char* readable = abi::__cxa_demangle(name, nullptr, nullptr, &status);
    const std::string text = status == 0 ? readable : name;
    std::free(readable);
    return text;
}
}  // namespace

CallTrace::CallTrace() {
#ifndef NDEBUG
    count = backtrace(places.data(), static_cast<int>(places.size()));
#endif
}

std::string CallTrace::GetLines() const {
    std::string lines;
    if (count == 0) return lines;
    static const std::vector<Function> functions = ReadFunctions();
    static const ElfW(Addr) base = LoadedAt();
    for (int i = 0; i < count; ++i) {
        // A return address lies behind its call, at times already in the next function.
        const ElfW(Addr) place = reinterpret_cast<ElfW(Addr)>(places[i]) - base - 1;
        auto next = std::upper_bound(
            functions.begin(), functions.end(), place,
            [](ElfW(Addr) at, const Function& function) { return at < function.begin; });
        if (next == functions.begin()) continue;
        const Function& function = *--next;
        if (place - function.begin >= function.size || IsOfStandardLibrary(function.name)) continue;
        lines += "\n  in " + Readable(function.name);
    }
    return lines;
}
