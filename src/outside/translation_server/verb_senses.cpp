#include "outside/translation_server/verb_senses.h"

#include <algorithm>
#include <sstream>

namespace translation {

namespace {

std::string withBlanks(std::string word)
{
    std::ranges::replace(word, '_', ' ');
    return word;
}

bool namesKind(std::string_view value)
{
    return !value.empty() && value.front() >= 'A' && value.front() <= 'Z';
}

constexpr std::size_t Character = 3; // bytes of a Japanese one

// Where the last word of a Japanese compound may begin: 高速バス is a バス, but キャンバス is none. 0:
// nowhere.
std::size_t japaneseTail(std::string_view noun)
{
    const auto isKatakana = [&](std::size_t at) {
        return noun.substr(at, 2) == "\xE3\x82" ? noun[at + 2] >= '\xA0' : noun.substr(at, 2) == "\xE3\x83";
    };
    const bool isJapanese = !noun.empty() && static_cast<unsigned char>(noun[0]) >= 0xE3;
    for (std::size_t at = Character; isJapanese && at + 2 * Character <= noun.size(); at += Character)
        if (!isKatakana(at) || !isKatakana(at - Character) || at + 3 * Character <= noun.size())
            return at;
    return 0;
}

// 喉,のど_渇く,乾く stands for each noun with each verb.
std::vector<std::string> spellings(const std::string& field)
{
    std::vector<std::string> all{""};
    std::istringstream parts(field);
    for (std::string part; std::getline(parts, part, '_');) {
        std::vector<std::string> longer;
        std::istringstream words(part);
        for (std::string word; std::getline(words, word, ',');)
            for (const std::string& before : all)
                longer.push_back(before.empty() ? word : before + " " + word);
        all = std::move(longer);
    }
    return all;
}

} // namespace

VerbSenses::VerbSenses(std::string_view nouns, std::string_view lines)
{
    std::istringstream allNouns{std::string(nouns)};
    for (std::string line; std::getline(allNouns, line);) {
        const std::size_t tab = line.find('\t');
        std::istringstream named(line.substr(tab + 1));
        NounKinds& known = kinds[line.substr(0, tab)];
        for (std::string name; named >> name;)
            known.set(names.try_emplace(name, names.size()).first->second);
    }
    std::istringstream all{std::string(lines)};
    for (std::string line; std::getline(all, line);)
        readSense(line);
}

void VerbSenses::readSense(const std::string& line)
{
    std::istringstream fields(line);
    std::string verb, field;
    fields >> verb;
    VerbSense sense;
    while (fields >> field && field != "=") {
        VerbSense::Condition& condition = sense.beside.emplace_back();
        if (field.front() == '-') {
            condition.isAbsent = true;
            condition.role = field.substr(1);
            continue;
        }
        const std::size_t colon = field.find(':');
        condition.role = field.substr(0, colon);
        std::istringstream values(field.substr(colon + 1));
        for (std::string value; std::getline(values, value, ',');) {
            if (namesKind(value)) {
                if (const auto known = names.find(value); known != names.end())
                    condition.kinds.set(known->second);
            } else if (value != "*")
                condition.nouns.push_back(withBlanks(value));
        }
    }
    fields >> field;
    const std::size_t colon = field.find(':');
    sense.translation = withBlanks(field.substr(0, colon));
    if (colon != field.npos)
        sense.grammar = field.substr(colon + 1);
    while (fields >> field)
        sense.particles[field.substr(0, field.find(':'))] = withBlanks(field.substr(field.find(':') + 1));
    for (const std::string& each : spellings(verb))
        senses[each].push_back(sense);
}

NounKinds VerbSenses::kindsOf(std::string_view noun) const
{
    const auto found = kinds.find(std::string(noun));
    if (found != kinds.end())
        return found->second;
    if (const std::size_t blank = noun.rfind(' '); blank != noun.npos)
        return kindsOf(noun.substr(blank + 1));
    const std::size_t tail = japaneseTail(noun);
    return tail == 0 ? NounKinds() : kindsOf(noun.substr(tail));
}

bool VerbSenses::isOf(std::string_view noun, std::string_view kind) const
{
    const auto known = names.find(std::string(kind));
    return known != names.end() && kindsOf(noun)[known->second];
}

bool VerbSenses::fits(const VerbSense::Condition& condition, const std::optional<std::string>& noun) const
{
    if (condition.isAbsent || !noun)
        return condition.isAbsent == !noun;
    if (condition.kinds.none() && condition.nouns.empty())
        return true;
    const std::string_view last = std::string_view(*noun).substr(noun->rfind(' ') + 1);
    const auto isMeant = [&](const std::string& known) {
        return known == *noun || known == last ||
               (japaneseTail(known) == 0 ? false : std::string_view(*noun).ends_with(known)); // 乾電池
    };
    return (kindsOf(*noun) & condition.kinds).any() || std::ranges::any_of(condition.nouns, isMeant);
}

const VerbSense* VerbSenses::find(const std::string& verb, const NounAt& nounAt) const
{
    const auto known = senses.find(verb);
    if (known == senses.end())
        return nullptr;
    const auto sense = std::ranges::find_if(known->second, [&](const VerbSense& each) {
        return std::ranges::all_of(each.beside, [&](const VerbSense::Condition& condition) {
            return fits(condition, nounAt(condition.role));
        });
    });
    return sense == known->second.end() ? nullptr : &*sense;
}

} // namespace translation
