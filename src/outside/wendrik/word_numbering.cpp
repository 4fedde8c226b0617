/*
 * Reads the styles and list definitions of a document and counts through its paragraphs to rebuild
 * the label before each one. Two XML readers fill the maps of styles, forms and lists; then the
 * constructor points lists whose form merely names a style to the form that has the levels. next()
 * finds the list and level of a paragraph, moves the counters and writes the label from the
 * pattern of the level. The counters last from call to call, so asking twice or out of order
 * shifts the numbers that follow.
 */
#include "outside/wendrik/word_numbering.h"

#include "platform/files/package_xml.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <charconv>

namespace {

// Bounds what the document says and what is counted, so that adding one cannot overflow.
constexpr int LargestNumber = 1'000'000;

int numberOf(std::string_view text)
{
    int number = 0;
    // Text that does not begin with a number, or one too large for an int, leaves the 0 in place;
    // "-3" is clamped to 0.
    std::from_chars(text.data(), text.data() + text.size(), number);
    return std::clamp(number, 0, LargestNumber);
}

class StyleReader final : public XmlListener
{
public:
    explicit StyleReader(std::map<std::string, ListPlace>& styles) : styles(styles) {}

    void start(std::string_view name, const XmlAttributes& attributes) override
    {
        // What follows up to the end of the style goes into this entry. The pointer stays valid,
        // as a std::map does not move its elements.
        if (name == "w:style")
            current = &styles[std::string(attributes["styleId"])];
        else if (!current)
            return;
        else if (name == "w:basedOn")
            current->style = attributes["val"];
        else if (name == "w:numId")
            current->list = numberOf(attributes["val"]);
        else if (name == "w:ilvl")
            current->level = numberOf(attributes["val"]);
    }
    void end(std::string_view name) override
    {
        if (name == "w:style")
            current = nullptr;
    }

private:
    std::map<std::string, ListPlace>& styles;
    ListPlace* current = nullptr;
};

// Levels look the same in two places: inside w:abstractNum they belong to the form, inside w:num
// they replace levels for that list alone. The pointers to form, list and level are set while such
// an element is open and null otherwise, and so decide where a child belongs.
class NumberingReader final : public XmlListener
{
public:
    NumberingReader(std::map<std::string, WordNumbering::Form>& forms,
                    std::map<int, WordNumbering::List>& lists)
        : forms(forms), lists(lists)
    {}

    void start(std::string_view name, const XmlAttributes& attributes) override
    {
        const std::string_view value = attributes["val"];
        if (name == "w:abstractNum")
            form = &forms[std::string(attributes["abstractNumId"])];
        else if (name == "w:num")
            list = &lists[numberOf(attributes["numId"])];
        else if (name == "w:abstractNumId" && list)
            list->form = value;
        else if (name == "w:numStyleLink" && form)
            form->style = value;
        else if (name == "w:lvlOverride")
            place = numberOf(attributes["ilvl"]);
        else if (name == "w:startOverride" && list)
            list->starts[place] = numberOf(value);
        else if (name == "w:lvl")
            level = levelAt(numberOf(attributes["ilvl"]));
        else if (level)
            readLevel(name, value);
    }
    void end(std::string_view name) override
    {
        if (name == "w:lvl")
            level = nullptr;
        else if (name == "w:abstractNum")
            form = nullptr;
        else if (name == "w:num")
            list = nullptr;
    }

private:
    WordNumbering::Level* levelAt(int number)
    {
        // There is no slot for a tenth level; with null, start() passes over its children.
        // Negative numbers are ruled out by numberOf().
        if (number >= WordNumbering::Levels)
            return nullptr;
        return form   ? &form->levels[static_cast<std::size_t>(number)]
               : list ? &list->levels[number]
                      : nullptr;
    }
    // Needs an open level. A w:isLgl without a value counts as on. Of w:lvlRestart only "0" has an
    // effect: the level then counts on when a higher one moves.
    void readLevel(std::string_view name, std::string_view value)
    {
        if (name == "w:start")
            level->start = numberOf(value);
        else if (name == "w:numFmt")
            level->format = value;
        else if (name == "w:lvlText")
            level->text = platform::fromUtf8(value);
        else if (name == "w:pStyle")
            level->style = value;
        else if (name == "w:isLgl")
            level->onlyDecimal = value != "0" && value != "false";
        else if (name == "w:lvlRestart")
            level->restarts = value != "0";
    }

    std::map<std::string, WordNumbering::Form>& forms;
    std::map<int, WordNumbering::List>& lists;
    WordNumbering::Form* form = nullptr;
    WordNumbering::List* list = nullptr;
    WordNumbering::Level* level = nullptr;
    // The level of the open w:lvlOverride, kept because w:startOverride inside it does not name
    // one.
    int place = 0;
};

std::u16string decimal(int number)
{
    return platform::fromUtf8(std::to_string(number));
}

std::u16string roman(int number)
{
    // The pairs such as CM stand among the single letters in falling order, so taking the largest
    // value that fits is enough: 1994 gives M, CM, XC, IV. 0 gives an empty text.
    constexpr std::pair<int, std::u16string_view> parts[] = {
        {1000, u"M"}, {900, u"CM"}, {500, u"D"}, {400, u"CD"}, {100, u"C"}, {90, u"XC"}, {50, u"L"},
        {40, u"XL"},  {10, u"X"},   {9, u"IX"},  {5, u"V"},    {4, u"IV"},  {1, u"I"}};
    constexpr int Largest = 3999;
    if (number > Largest)
        return decimal(number);
    std::u16string text;
    for (const auto& [value, letters] : parts)
        for (; number >= value; number -= value)
            text += letters;
    return text;
}

std::u16string kanji(int number)
{
    constexpr std::u16string_view digits = u"〇一二三四五六七八九", units = u"一十百千";
    // The units end with the thousands, so a fifth digit would read past them.
    constexpr int Largest = 9999;
    if (number == 0 || number > Largest)
        return number == 0 ? std::u16string(digits.substr(0, 1)) : decimal(number);
    std::u16string text;
    // Goes from the ones upward and puts everything in front, so the unit is inserted before its
    // digit. 305 gives 五, passes over the 0, then makes 百五 and 三百五.
    for (std::size_t unit = 0; number > 0; number /= 10, ++unit) {
        const auto digit = static_cast<std::size_t>(number % 10);
        if (digit == 0)
            continue;
        if (unit > 0)
            text.insert(0, 1, units[unit]);
        // A one is not written before a unit: 10 is 十 and 110 is 百十, but 1 alone is 一.
        if (unit == 0 || digit > 1)
            text.insert(0, 1, digits[digit]);
    }
    return text;
}

std::u16string lower(std::u16string text)
{
    for (char16_t& c : text)
        c = c >= u'A' && c <= u'Z' ? c | 0x20 : c;
    return text;
}

// A, B … Z, AA, BB …; also for kana and the like.
std::u16string lettered(int number, std::u16string_view letters)
{
    // Keeps labels short: 1'000'000 in 26 letters would otherwise be 38462 letters long.
    constexpr std::size_t MostLetters = 30;
    if (number < 1)
        return {};
    // For 28 and 26 letters the place is 27: the letter at 27 % 26 = 1, written 27 / 26 + 1 = 2
    // times, is "BB".
    const auto place = static_cast<std::size_t>(number - 1);
    return std::u16string(std::min(place / letters.size() + 1, MostLetters), letters[place % letters.size()]);
}

std::u16string formatted(int number, std::string_view format)
{
    constexpr std::u16string_view latin = u"ABCDEFGHIJKLMNOPQRSTUVWXYZ",
                                  aiueo = u"アイウエオカキクケコサシスセソタチツテトナニヌネノ"
                                          u"ハヒフヘホマミムメモヤユヨラリルレロワヲン",
                                  iroha = u"イロハニホヘトチリヌルヲワカヨタレソツネナラムウヰ"
                                          u"ノオクヤマケフコエテアサキユメミシヱヒモセス",
                                  stems = u"甲乙丙丁戊己庚辛壬癸", circled = u"①②③④⑤⑥⑦⑧⑨⑩⑪⑫⑬⑭⑮⑯⑰⑱⑲⑳";
    if (format == "upperLetter")
        return lettered(number, latin);
    if (format == "lowerLetter")
        return lower(lettered(number, latin));
    if (format == "upperRoman")
        return roman(number);
    if (format == "lowerRoman")
        return lower(roman(number));
    // From 10 on this goes through to the plain digits at the end, as do circled numbers above 20
    // and formats not named here.
    if (format == "decimalZero" && number < 10)
        return u"0" + decimal(number);
    if (format == "aiueo" || format == "aiueoFullWidth")
        return lettered(number, aiueo);
    if (format == "iroha" || format == "irohaFullWidth")
        return lettered(number, iroha);
    if (format == "ideographTraditional")
        return lettered(number, stems);
    if (format == "japaneseCounting" || format == "chineseCounting" || format == "chineseCountingThousand")
        return kanji(number);
    if (format.starts_with("decimalEnclosedCircle") && number >= 1 && number <= int(circled.size()))
        return std::u16string(1, circled[static_cast<std::size_t>(number - 1)]);
    std::u16string digits = decimal(number);
    // Both rows of digits have the same order, so one fixed distance turns each into its wide
    // form.
    if (format.starts_with("decimalFullWidth"))
        for (char16_t& digit : digits)
            digit = static_cast<char16_t>(digit + (u'０' - u'0'));
    return digits;
}

} // namespace

WordNumbering::WordNumbering(std::string_view numberingXml, std::string_view stylesXml)
{
    StyleReader styleReader(styles);
    NumberingReader numberingReader(forms, lists);
    // Of damaged parts counts what can be read: the text does not depend on them.
    (void)(stylesXml.empty() || readXml(stylesXml, styleReader));
    (void)(numberingXml.empty() || readXml(numberingXml, numberingReader));
    // Such a form leads to a style, the style to a list, and the form of that list is taken over.
    // The styles must have been read by now, as resolved() looks them up.
    for (auto& [id, list] : lists) {
        const auto form = forms.find(list.form);
        const std::string style = form == forms.end() ? std::string() : form->second.style;
        if (style.empty())
            continue;
        const auto other = lists.find(resolved({.style = style}).list.value_or(0));
        if (other != lists.end())
            list.form = other->second.form;
    }
}

// Goes from the style to the one it is based on and so forth, and fills in only what is still
// open, so the nearest statement wins. A list of 0 counts as stated, which lets a paragraph stay
// out of the list of its style.
ListPlace WordNumbering::resolved(ListPlace place) const
{
    // Ends the walk when styles are based on each other in a circle.
    constexpr int LongestChain = 20;
    const std::string first = place.style;
    for (int i = 0; i < LongestChain && (!place.list || !place.level); ++i) {
        const auto style = styles.find(place.style);
        if (style == styles.end())
            break;
        place.list = place.list ? place.list : style->second.list;
        place.level = place.level ? place.level : style->second.level;
        place.style = style->second.style;
    }
    // next() compares the paragraph's own style with the levels, not the last one of the chain.
    place.style = first;
    return place;
}

// The level must be from 0 to 8 and the form must exist, or at() throws; next() looks for the form
// before it gets here.
const WordNumbering::Level& WordNumbering::levelOf(const List& list, int level) const
{
    const auto own = list.levels.find(level);
    return own != list.levels.end() ? own->second
                                    : forms.at(list.form).levels[static_cast<std::size_t>(level)];
}

std::u16string WordNumbering::label(const List& list, int level) const
{
    const std::u16string& text = levelOf(list, level).text;
    // next() makes this entry before it asks for the label; without it at() would throw.
    const std::array<int, Levels>& numbers = counted.at(list.form);
    std::u16string label;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // "%1" to "%9" stand for numbers; "%0" or a % at the end stays as text. With 2 and 3
        // counted, "%1.%2" gives "II.3" if the first level has the format upperRoman and the
        // second is decimal.
        const int part = i + 1 < text.size() && text[i] == u'%' ? text[i + 1] - u'1' : -1;
        if (part < 0 || part >= Levels) {
            label += text[i];
            continue;
        }
        ++i;
        // Asked of the level that gets the label and applied to all its numbers: "II.3" would then
        // be "2.3".
        const bool onlyDecimal = levelOf(list, level).onlyDecimal;
        label += formatted(numbers[static_cast<std::size_t>(part)],
                           onlyDecimal ? "decimal" : levelOf(list, part).format);
    }
    return label;
}

std::u16string WordNumbering::next(const ListPlace& paragraph)
{
    const ListPlace place = resolved(paragraph);
    // Without a known list there is no label, and no counter moves.
    const auto found = lists.find(place.list.value_or(0));
    if (found == lists.end() || !forms.contains(found->second.form))
        return {};
    const auto& [id, list] = *found;
    // If neither the paragraph nor its styles state a level, the one that names the paragraph's
    // style is taken: the last if there are several, the first level if there is none.
    int level = std::min(place.level.value_or(0), Levels - 1);
    if (!place.level)
        for (int i = 0; i < Levels; ++i)
            if (!place.style.empty() && levelOf(list, i).style == place.style)
                level = i;

    // Counters belong to the form, so a second list of the same form goes on with 4 after the
    // first has reached 3, unless it has a start of its own.
    const auto [count, isNew] = counted.try_emplace(list.form);
    std::array<int, Levels>& numbers = count->second;
    if (isNew)
        numbers.fill(-1);
    const auto startOf = [&](int i) {
        const auto own = list.starts.find(i);
        return own != list.starts.end() ? own->second : levelOf(list, i).start;
    };
    for (int i = 0; i <= level; ++i) {
        int& number = numbers[static_cast<std::size_t>(i)];
        // True at most once for a list and level, as emplace fails the second time: a list that is
        // taken up again later counts on.
        const bool beginsAnew = list.starts.contains(i) && started.emplace(id, i).second;
        // Higher levels that have not begun get their start, so a paragraph on the second level
        // with none before it can be "1.1". Only the paragraph's own level counts up.
        if (number < 0 || (beginsAnew && i == level))
            number = startOf(i);
        else if (i == level)
            number = std::min(number + 1, LargestNumber);
    }
    // When "2" follows "1.3", the second level goes back to -1, and the next paragraph there is
    // "2.1".
    for (int i = level + 1; i < Levels; ++i)
        if (levelOf(list, i).restarts)
            numbers[static_cast<std::size_t>(i)] = -1;
    // The counters have moved for bullets as well; only the label is left out.
    const std::string& format = levelOf(list, level).format;
    return format == "bullet" ? std::u16string() : label(list, level);
}
