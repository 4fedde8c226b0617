// Writes the lists of dictionary/basic/pieces as MeCab's dictionary compiler reads them, during the build. A
// line is a word and its class: n a noun, vs one that する makes a verb, na one with な, d an adverb, adn
// what stands before nouns only, suf a suffix, v1, v5k … a verb. A number behind them is its cost; the less,
// the sooner MeCab finds the word. "なまえ n 名前": a word in kana, and how dictionaries write it.
#include "platform/text/cp932.h"

#include <algorithm>
#include <fstream>
#include <iostream>
#include <sstream>
#include <string>
#include <vector>

namespace {

using Text = std::u16string;

struct Form
{
    const char16_t* ending;
    const char* name;
};

struct Inflection
{
    std::string_view mark, name;
    std::vector<Form> forms; // the dictionary form first
};

const std::vector<Inflection>& inflections()
{
    const auto godan = [](const char16_t* u, const char16_t* a, const char16_t* o, const char16_t* i,
                          const char16_t* past, const char16_t* e) {
        std::vector<Form> forms = {{u, "基本形"}, {a, "未然形"}, {o, "未然ウ接続"},
                                   {i, "連用形"}, {e, "仮定形"}, {e, "命令ｅ"}};
        if (past)
            forms.push_back({past, "連用タ接続"});
        return forms;
    };
    static const std::vector<Inflection> all = {
        {"v1",
         "一段",
         {{u"る", "基本形"},
          {u"", "未然形"},
          {u"よ", "未然ウ接続"},
          {u"", "連用形"},
          {u"れ", "仮定形"},
          {u"よ", "命令ｙｏ"},
          {u"ろ", "命令ｒｏ"}}},
        {"v5k", "五段・カ行イ音便", godan(u"く", u"か", u"こ", u"き", u"い", u"け")},
        {"v5g", "五段・ガ行", godan(u"ぐ", u"が", u"ご", u"ぎ", u"い", u"げ")},
        {"v5s", "五段・サ行", godan(u"す", u"さ", u"そ", u"し", nullptr, u"せ")},
        {"v5t", "五段・タ行", godan(u"つ", u"た", u"と", u"ち", u"っ", u"て")},
        {"v5b", "五段・バ行", godan(u"ぶ", u"ば", u"ぼ", u"び", u"ん", u"べ")},
        {"v5m", "五段・マ行", godan(u"む", u"ま", u"も", u"み", u"ん", u"め")},
        {"v5r", "五段・ラ行", godan(u"る", u"ら", u"ろ", u"り", u"っ", u"れ")},
        {"v5u", "五段・ワ行促音便", godan(u"う", u"わ", u"お", u"い", u"っ", u"え")}};
    return all;
}

std::string_view classOf(std::string_view mark)
{
    static constexpr std::pair<std::string_view, std::string_view> classes[] = {
        {"n", "名詞,一般,*,*"},    {"vs", "名詞,サ変接続,*,*"}, {"na", "名詞,形容動詞語幹,*,*"},
        {"d", "副詞,一般,*,*"},    {"adn", "連体詞,*,*,*"},     {"suf", "名詞,接尾,一般,*"},
        {"t", "名詞,副詞可能,*,*"}};
    const auto row = std::ranges::find(classes, mark, [](const auto& columns) { return columns.first; });
    return row == std::end(classes) ? std::string_view() : row->second;
}

// Only kana tells how it is read.
std::string readingOf(Text word)
{
    for (char16_t& c : word)
        if (c >= u'ぁ' && c <= u'ゖ')
            c = static_cast<char16_t>(c + 0x60);
        else if (!(c >= u'ァ' && c <= u'ー'))
            return "*";
    return platform::toUtf8(word);
}

// The longer a word is, the surer it is no chance.
int costOf(const Text& word)
{
    constexpr int Short = 7000, ForEach = 900, Least = 2500;
    return std::max(Least, Short - ForEach * static_cast<int>(word.size()));
}

bool writeWord(std::ostream& output, const Text& word, std::string_view mark, int cost, const Text& base)
{
    const auto write = [&](const Text& surface, std::string_view wordClass, const std::string& form) {
        const std::string reading = readingOf(surface);
        output << platform::toUtf8(surface) << ",,," << cost << ',' << wordClass << ',' << form << ','
               << platform::toUtf8(base) << ',' << reading << ',' << reading << '\n';
    };
    if (const std::string_view wordClass = classOf(mark); !wordClass.empty()) {
        write(word, wordClass, "*,*");
        return true;
    }
    const auto kind = std::ranges::find(inflections(), mark, &Inflection::mark);
    if (kind == inflections().end() || !word.ends_with(kind->forms.front().ending))
        return false;
    const Text stem = word.substr(0, word.size() - 1);
    for (const Form& form : kind->forms)
        write(stem + form.ending, "動詞,自立,*,*", std::string(kind->name) + "," + form.name);
    return true;
}

} // namespace

int main(int count, char** arguments)
{
    if (count < 3) {
        std::cerr << "usage: write_pieces OUTPUT LIST…\n";
        return 2;
    }
    std::ofstream output(arguments[1]);
    for (int i = 2; i < count; ++i) {
        std::ifstream list(arguments[i]);
        for (std::string line; std::getline(list, line);) {
            if (line.empty() || line.starts_with('#'))
                continue;
            std::istringstream fields(line);
            std::string word, mark, more;
            fields >> word >> mark;
            const Text text = platform::fromUtf8(word);
            Text base = text;
            int cost = costOf(text);
            while (fields >> more)
                if (more.find_first_not_of("-0123456789") == more.npos)
                    cost = std::stoi(more);
                else
                    base = platform::fromUtf8(more);
            if (!writeWord(output, text, mark, cost, base)) {
                std::cerr << arguments[i] << ": " << line << '\n';
                return 1;
            }
        }
    }
    return output.flush() ? 0 : 1;
}
