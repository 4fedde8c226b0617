// The translation server that the editor starts: ej or je, then requests on the standard input.
#include "outside/translation_server/service.h"

#include <sys/resource.h>

#include <filesystem>
#include <iostream>
#include <new>

int main(int count, char** arguments)
{
    const std::string direction = count > 1 ? arguments[1] : "";
    if (direction != "ej" && direction != "je") {
        std::cerr << "usage: " << arguments[0] << " ej|je\n";
        return 2;
    }
    // Many times what all dictionaries take: a sentence may cost this process, never the user's machine.
    constexpr rlim_t MostMemory = 2u << 30;
    const rlimit memory{MostMemory, MostMemory};
    setrlimit(RLIMIT_DATA, &memory);
    const bool english = direction == "ej";
    // The installation's folder. The editor's own libraries would make the start much slower.
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
    const std::filesystem::path data = program.parent_path().parent_path() / direction / "data";
    try {
        translation::Service service(english, (data / (english ? "basic.udc" : "basic.jdc")).string());
        std::ios::sync_with_stdio(false);
        for (std::string line; std::getline(std::cin, line);)
            std::cout << service.answer(line) << '\n' << std::flush;
    } catch (const std::bad_alloc&) {
        std::cerr << "The translation server needs too much memory.\n";
        return 3;
    }
}
