/*
 * Makes and takes apart the keys of administrators, and reads and writes the list of them.
 * escaped() and unescaped() turn a name into key text and back, and parts() uses the latter to
 * split a key and judge it. Both read() and write() put every key through that same judgement, so
 * a list that write() accepts has only keys that read() accepts. Results of reading and writing
 * are SharedFileCode values.
 */
#include "outside/tarnell/administrators.h"

#include "outside/tarnell/shared_file.h"
#include "platform/files/file.h"
#include "platform/system/system.h"
#include "platform/text/cp932.h"

#include <sys/stat.h>

#include <algorithm>

namespace {

constexpr std::size_t LargestList = 1 << 20;
constexpr std::size_t LongestKey = 1000;
// unescaped() searches the same digits, so "%2F" is understood and "%2f" makes a key invalid.
constexpr char HexDigits[] = "0123456789ABCDEF";

// The ranges are spelled out so that the locale has no say. "@", "%" and line ends are not plain,
// so a name can break neither the key nor the line it stands on.
bool isPlain(char c)
{
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '.' ||
           c == '-' || c == '_';
}

std::string escaped(const std::string& utf8)
{
    std::string text;
    for (const char c : utf8) {
        // A char may be negative, and shifted as it is it would index outside the digits. A space,
        // 0x20, becomes "%20", and "@", 0x40, becomes "%40".
        const auto byte = static_cast<unsigned char>(c);
        text += isPlain(c) ? std::string(1, c) : std::string{'%', HexDigits[byte >> 4], HexDigits[byte & 15]};
    }
    return text;
}

std::optional<std::string> unescaped(std::string_view text)
{
    const std::string_view digits = HexDigits;
    std::string utf8;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (isPlain(text[i])) {
            utf8 += text[i];
            continue;
        }
        // Both digits must lie inside the text: in "%4" the sum 0 + 2 is not below the size 2, so
        // the escape is refused. For "%40" high is 4 and low 0, which gives 64, the "@".
        const std::size_t high = i + 2 < text.size() ? digits.find(text[i + 1]) : std::string_view::npos;
        const std::size_t low = high == std::string_view::npos ? high : digits.find(text[i + 2]);
        if (text[i] != '%' || low == std::string_view::npos)
            return std::nullopt;
        utf8 += static_cast<char>(high * 16 + low);
        // Skips the two digits; the loop itself steps over the percent sign.
        i += 2;
    }
    // An empty name is refused, so neither "@host" nor "account@" is a key.
    return utf8.empty() ? std::nullopt : std::optional(utf8);
}

// Account and host; none when the key is not valid.
std::optional<std::pair<std::string, std::string>> parts(const std::string& key)
{
    // Splits at the first "@". A second one would fall into the host, where unescaped() refuses
    // it.
    const std::size_t at = key.find('@');
    if (at == std::string::npos || key.size() > LongestKey)
        return std::nullopt;
    const auto account = unescaped(std::string_view(key).substr(0, at));
    const auto host = unescaped(std::string_view(key).substr(at + 1));
    return account && host ? std::optional(std::pair(*account, *host)) : std::nullopt;
}

// Characters that the code page lacks become question marks, so two different names can come out
// alike. Compare keys, not these texts.
std::string narrow(const std::string& utf8)
{
    return platform::toCp932(platform::fromUtf8(utf8), platform::Unmappable::QuestionMark).text;
}

} // namespace

std::optional<std::string> CadminInfoParser::GetOwnAdminInfoStr()
{
    // Half a key would be invalid, so without either name there is none.
    const std::string account = platform::loginName(), host = platform::hostName();
    return account.empty() || host.empty() ? std::nullopt
                                           : std::optional(escaped(account) + "@" + escaped(host));
}

bool CadminInfoParser::IsValidAdminInfo(const std::string& key)
{
    return parts(key).has_value();
}

std::optional<std::string> CadminInfoParser::ExtractUserAccount(const std::string& key)
{
    const auto found = parts(key);
    return found ? std::optional(narrow(found->first)) : std::nullopt;
}

std::optional<std::string> CadminInfoParser::ExtractNetBiosName(const std::string& key)
{
    const auto found = parts(key);
    return found ? std::optional(narrow(found->second)) : std::nullopt;
}

int Administrators::read(const platform::Path& file, std::vector<std::string>& keys)
{
    // The keys are good only together with Success: after a bad line the ones read before it are
    // still in the vector.
    keys.clear();
    std::string text;
    // A list that is not there is told apart from one that cannot be read, because only the first
    // means that the file belongs to everybody.
    if (const std::error_code error = platform::readFile(file, text, LargestList))
        return error == std::errc::no_such_file_or_directory ? SharedFileCode::Missing
                                                             : SharedFileCode::AdministratorsUnreadable;
    platform::TextReader lines(std::move(text));
    for (std::string line; lines.readLine(line);) {
        if (line.empty())
            continue;
        // A damaged list must not open the file to everybody.
        if (!CadminInfoParser::IsValidAdminInfo(line))
            return SharedFileCode::AdministratorsUnreadable;
        keys.push_back(line);
    }
    return SharedFileCode::Success;
}

int Administrators::write(const platform::Path& file, const std::vector<std::string>& keys)
{
    // Checked before anything touches the disk, since a single bad key would make read() refuse
    // the whole list. No keys at all pass and give an empty list.
    if (!std::ranges::all_of(keys, CadminInfoParser::IsValidAdminInfo))
        return SharedFileCode::AdministratorsNotWritten;
    // Through a link that somebody put there any file of this user would be replaced.
    std::error_code error;
    // A list that does not exist yet is no link and passes.
    if (std::filesystem::is_symlink(file, error))
        return SharedFileCode::AdministratorsNotWritten;
    std::string text;
    for (const std::string& key : keys)
        text += key + "\r\n";
    platform::AtomicFile target(file);
    target.write(text);
    // Whoever can write in the folder can change the list, as far as the list itself lets them.
    struct stat folder
    {};
    // Drops the execute bits, which mean something else on a folder: 0775 becomes 0664. The rights
    // are set on the temporary file, so the list has them when commit() puts it in place.
    constexpr mode_t readAndWrite = 0666;
    if (!target.temporaryPath().empty() && stat(file.parent_path().c_str(), &folder) == 0 &&
        chmod(target.temporaryPath().c_str(), folder.st_mode & readAndWrite) != 0)
        return SharedFileCode::AdministratorsNotWritten;
    return target.commit() ? SharedFileCode::AdministratorsNotWritten : SharedFileCode::Success;
}
