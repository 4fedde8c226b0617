// What people say in everyday talk, and the plain words that mean the same.
#include "outside/translation_server/english_paraphrases.h"

namespace translation {

std::span<const Paraphrase> everydayParaphrases()
{
    static constexpr Paraphrase paraphrases[] = {
        // Where and how people and things are
        {"makes/make/made no difference", "is the same"},
        {"^ it says =here/there ?that", "according to this ,"},
        {"^ they say ?that =I/the/this/that", "it is said that 1"},
        {"^ how do =I say =this/that/it in", "what is 2 called in"},
        {"^ how do =I say @ in", "what is 2 called in"},
        {"=i/we/he/she/they see/sees what =I mean/means/meant", "1 understand what 2 want to say"},
        {"^ let me see =MY/that/it/the", "please show me 1"},
        {"not @ any more $", "not 1 anymore"},
        {"^ can/could/may i have =my/our @ back", "please return 1 2"},
        {"there is no need to", "you do not need to"},
        {"there was no need to", "you did not need to"},
        {"^ get/keep out of =my/the/our way", "please step aside"},
        {"=i/we/he/she/they =IS moving =next/this/soon/tomorrow/in", "1 2 relocating 3"},
        {"=i/we/he/she/they =IS moving $", "1 2 relocating"},
        {"=i/we/he/she/they moved =last/two/three/four/five/ten/when/a/yesterday", "1 relocated 2"},
        {"with =MY own =eyes/hands/ears/money", "with one's-own 2"},
        {"there =is/was nothing wrong with @ $", "2 1 all_right"},
        {"something =is/was wrong with @ $", "2 1 acting-up"},
        {"there =is/was something wrong with @ $", "2 1 acting-up"},
        {"=has/have/had nothing to do with", "is unrelated to"},
        {"=has/have/had something to do with", "is related to"},
        {"=is/are past its/their ?sell-by =date/best", "has expired"},
        {"=IS in =MY =early/mid/late =teens/twenties/thirties/forties/fifties/sixties/seventies", "1 3 4"},
        {"happily ever after", "happily after that"},
        {"nothing ever", "nothing"},
        {"^ are =I able to", "can 1"},
        {"^ were/was =I able to", "could 1"},
        {"time for bed", "time to go to bed"},
        {"=IS in =high/junior/elementary school $", "1 a 2 school student"},
        {"=IS in college $", "1 a college student"},
        {"nothing to worry about", "no need to worry"},
        {"around/round the world", "all_over_the_world"},
        {"=IS dressed in =white/black/red/blue/green/yellow/pink/brown", "1 wearing 2 clothes"},
        {"=IS dressed in =a/an/the/MY", "1 wearing 2"},
        {"=IS stuck in", "1 caught in"},
        {"for the past/last few days", "in_recent_days"},
        {"for the past/last few weeks", "in_recent_weeks"},
        {"for the past/last few months", "in_recent_months"},
        {"for the past/last few years", "in_recent_years"},
        {"=IS short for", "1 an abbreviation of"},
        {"=the/MY baby is due", "1 baby will enter_the_world"},
        {"=what/where/when/how/why/who exactly", "1"},
        {"^ =which/what =state/city/country/town/part are you from", "1 2 do you come from"},
        {"=IS against the =law/rules", "violates the 2"},
        {"=i/we owe you an apology", "1 have to apologize to you"},
        {"=i/he/she/they/we/it/MY/the never fail/fails to", "1 always"},
        {"never fail/fails/failed to", "always"},
        {"=IS in my/his/her/your/our/their twenties", "1 twenties-aged"},
        {"=IS in my/his/her/your/our/their thirties", "1 thirties-aged"},
        {"=IS in my/his/her/your/our/their forties", "1 forties-aged"},
        {"=IS in my/his/her/your/our/their fifties", "1 fifties-aged"},
        {"=IS in my/his/her/your/our/their sixties", "1 sixties-aged"},
        {"=IS in my/his/her/your/our/their seventies", "1 seventies-aged"},
        {"=IS in my/his/her/your/our/their eighties", "1 eighties-aged"},
        {"=IS in my/his/her/your/our/their teens", "1 teens-aged"},
        {"=this/that one $", "1"},
        {"^ =this/that one =IS/has/does/looks/costs/works/will/can", "1 2"},
    };
    return paraphrases;
}

} // namespace translation
