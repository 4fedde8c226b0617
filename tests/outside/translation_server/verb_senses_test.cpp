/*
 * Checks that a verb's translation is chosen by the nouns that stand in roles around it, with two
 * small tables written out here as the data. meaningOf gives the search a callback that answers
 * for a role with a noun from a map, and the test compares the translation found.
 */
#include "outside/translation_server/verb_senses.h"

#include <gtest/gtest.h>

#include <map>

using namespace translation;

namespace {

const VerbSenses& senses()
{
    static const VerbSenses known(
        "bus\tVehicle PublicTransport\nspeed limit\tRule\nlimit\tNumber\npill\tMedicine\n",
        "take o:Medicine = 飲む:v5m\n"
        "take o:Vehicle,cable_car to:* = 乗る:v5r o:に\n"
        "take -o = かかる:v5r\n"
        "take_off s:Vehicle -o = depart\n");
    return known;
}

std::string meaningOf(const std::string& verb, const std::map<std::string, std::string>& nouns)
{
    // An empty optional says that the role is missing, which is why "bus" alone finds nothing
    // although it is a Vehicle: the sense 乗る also asks for "to". "stone" is of no listed kind, yet
    // it fills "o", so かかる, which wants no object, is out too.
    const VerbSense* sense = senses().find(verb, [&](std::string_view role) {
        const auto noun = nouns.find(std::string(role));
        return noun == nouns.end() ? std::optional<std::string>() : noun->second;
    });
    return sense ? sense->translation : "";
}

} // namespace

TEST(VerbSenses, ChoosesByTheNounsBesideTheVerb)
{
    struct Case
    {
        std::string verb;
        std::map<std::string, std::string> nouns;
        std::string meaning;
    };
    const Case cases[] = {
        {"take", {{"o", "pill"}}, "飲む"},
        {"take", {{"o", "sleeping pill"}}, "飲む"}, // of the kind of its last word
        {"take", {{"o", "bus"}, {"to", "school"}}, "乗る"},
        {"take", {{"o", "cable car"}, {"to", ""}}, "乗る"},
        {"take", {{"o", "bus"}}, ""}, // nothing stands behind "to"
        {"take", {}, "かかる"},
        {"take", {{"o", "stone"}}, ""},
        {"take off", {{"s", "bus"}}, "depart"},
        {"leave", {{"s", "bus"}}, ""},
    };
    for (const auto& [verb, nouns, meaning] : cases)
        EXPECT_EQ(meaningOf(verb, nouns), meaning)
            << verb << " " << (nouns.empty() ? "" : nouns.begin()->second);
    EXPECT_TRUE(senses().isOf("speed limit", "Rule"));
    EXPECT_FALSE(senses().isOf("speed limit", "Number")); // it is listed itself
    EXPECT_FALSE(senses().isOf("bus", "Rule"));
}
