/*
 * Serves one token per call from a stack of inputs, the file at the bottom and the entities being
 * read above it. next() drops inputs that are used up, passes over blanks and comments, then asks
 * the method of the current mode. A method that returns nothing has only moved on or changed a
 * stack, and the loop goes round again. Tokens are cut by take(), which also advances the current
 * input. A reference puts the entity's text on top, so the modes read on across the boundary,
 * while spend() keeps a total that ends the scan when it grows too large.
 */
#include "client/data/sgml/dtd_scanner.h"

#include "client/data/sgml/markup.h"
#include "platform/files/file.h"

#include <algorithm>
#include <array>

using platform::Path;

namespace sgml {

namespace {

// The file counts as an input too, so sixteen entities may be open at once and the next is
// refused. This also stops an entity that refers to itself.
constexpr std::size_t deepestEntity = 16;
// What all references of one pass may bring in: large document types stay far below, an entity bomb ends
// here.
constexpr std::size_t mostExpansion = 32 << 20;
// Charged on top of the text, so that references to empty entities are not free: at 64 bytes each,
// 32 MiB allow at most 524288 of them, and fewer than 2048 files.
constexpr std::size_t costOfReference = 64, costOfFile = 16 << 10;
constexpr std::size_t longestReference = 1024;

constexpr std::array<std::string_view, 11> declarationKeywords{"ATTLIST",  "DOCTYPE", "ELEMENT",  "ENTITY",
                                                               "IDLINK",   "LINK",    "LINKTYPE", "NOTATION",
                                                               "SHORTREF", "USELINK", "USEMAP"};
constexpr std::array<std::string_view, 14> hashKeywords{
    "CONREF",   "CURRENT", "DEFAULT",  "EMPTY",    "FIXED",   "IMPLIED", "INITIAL",
    "NOTATION", "PCDATA",  "POSTLINK", "REQUIRED", "RESTORE", "SIMPLE",  "USELINK"};

std::size_t lettersAt(std::string_view text, std::size_t start)
{
    std::size_t end = start;
    while (end < text.size() && isLetter(text[end]))
        ++end;
    return end - start;
}

// Letters, digits, "." and "-".
std::size_t nameAt(std::string_view text, std::size_t start)
{
    std::size_t end = start;
    while (end < text.size() &&
           (isLetter(text[end]) || isDigit(text[end]) || text[end] == '.' || text[end] == '-'))
        ++end;
    return end - start;
}

std::string capitals(std::string_view text)
{
    std::string result(text);
    for (char& c : result)
        if (c >= 'a' && c <= 'z')
            c = static_cast<char>(c - 'a' + 'A');
    return result;
}

// For whole words; the overload in markup.h tests single characters. The comparison is exact, so
// callers put the word into capitals first.
template <std::size_t size>
bool isOneOf(const std::array<std::string_view, size>& words, std::string_view word)
{
    return std::find(words.begin(), words.end(), word) != words.end();
}

} // namespace

// The file is only viewed, not copied, so its text has to outlive the scanner.
DtdScanner::DtdScanner(std::string_view file, DeclarationSource source, Path folder, Definitions& definitions,
                       ErrorLog& errors)
    : source(source), definitions(definitions), errors(errors), inputs{{file, 0, std::move(folder)}},
      modes(int(Mode::TopLevel))
{}

DtdToken DtdScanner::next()
{
    for (;;) {
        // Several entities can end at the same place, hence the loop. The file itself is never
        // dropped: offsets are taken from it, and once it is used up every further call gives End.
        while (inputs.size() > 1 && rest().empty())
            inputs.pop_back();
        if (rest().empty())
            return take(DtdToken::End, 0);
        if (isJisEscape(rest())) {
            errors.error(u"入力ファイルはJISコードでエンコードされています。");
            // The escape may stand in an entity. Dropping all entities first makes the skip below
            // apply to the file, so that the next round finds nothing left and returns End.
            inputs.resize(1);
            skip(rest().size());
            continue;
        }
        if (isSpace(rest()[0])) {
            skip(spaceEnd(rest(), 0));
            continue;
        }
        // Done before the modes are asked, so none of them has to know "<!--" or "<?".
        if (skipMarkup())
            continue;
        std::optional<DtdToken> token;
        switch (Mode(modes.mode())) {
        case Mode::TopLevel:
            token = topLevel();
            break;
        case Mode::Declaration:
            token = declaration();
            break;
        case Mode::Group:
            token = group();
            break;
        case Mode::SectionKeywords:
            token = sectionKeywords();
            break;
        }
        if (token)
            return *token;
    }
}

DtdToken DtdScanner::take(DtdToken::Type type, std::size_t bytes, char symbol)
{
    // The token is filled before the skip, as both its text and its offset depend on the old
    // position. The offset is that of the file even when the bytes come from an entity.
    DtdToken token{type, std::string(rest().substr(0, bytes)), symbol, inputs.front().position};
    skip(bytes);
    return token;
}

// Comments, processing instructions and empty declarations stand anywhere.
bool DtdScanner::skipMarkup()
{
    const std::string_view text = rest();
    if (text.starts_with("<?")) {
        skipTo(instructionEnd(text, 0));
        return true;
    }
    if (!text.starts_with("<!"))
        return false;
    // Blanks may follow "<!", so "<! >" is an empty declaration and "<! -- x -->" a comment. Only
    // blanks lie between, so the finds below hit exactly the characters tested here.
    const std::string_view inner = text.substr(spaceEnd(text, 2));
    if (inner.starts_with('>'))
        skipTo(text.find('>'), 1);
    else if (inner.starts_with("--"))
        skipTo((source == DeclarationSource::Dtd ? nestedCommentEnd : commentEnd)(text, text.find("--") + 2));
    else
        return false;
    return true;
}

// A position of npos says that the file is cut off: an error, and nothing is left.
void DtdScanner::skipTo(std::size_t position, std::size_t more)
{
    if (position == std::string_view::npos)
        errors.error(u"コメント、処理命令またはマーク区間が閉じられないまま終わっています。");
    // npos is handled apart because adding to it would wrap round: npos + 2 is 1. Only the current
    // input is emptied, so a comment opened in an entity does not reach into the text behind the
    // reference.
    skip(position == std::string_view::npos ? rest().size() : position + more);
}

std::optional<DtdToken> DtdScanner::topLevel()
{
    const std::string_view text = rest();
    // Has to come before the test for "<!", which would find no keyword behind it and return
    // Other.
    if (text.starts_with("<![")) {
        openSection();
        return {};
    }
    if (text.starts_with("<!"))
        return declarationKeyword();
    if (text[0] == '%')
        return reference();
    return take(DtdToken::Other, 1);
}

DtdToken DtdScanner::declarationKeyword()
{
    // The keyword is copied before take() moves the position. It then replaces the token's text,
    // so "<!element" arrives as "ELEMENT".
    const std::size_t length = lettersAt(rest(), 2);
    std::string keyword = capitals(rest().substr(2, length));
    if (!isOneOf(declarationKeywords, keyword))
        return take(DtdToken::Other, 1);
    DtdToken token = take(DtdToken::Declaration, 2 + length);
    // Set before the test below, so that DOCTYPE itself pushes one mode only. The ">" behind its
    // subset then leads back to the top level, where the document can begin. In a file that starts
    // with "<!ELEMENT" two are pushed, and the ">" leaves one Declaration in place.
    sawDoctype = sawDoctype || keyword == "DOCTYPE";
    token.text = std::move(keyword);
    // A file of its own consists of declarations up to its end.
    if (modes.mode() == int(Mode::TopLevel) && !sawDoctype)
        modes.push(int(Mode::Declaration));
    modes.push(int(Mode::Declaration));
    return token;
}

std::optional<DtdToken> DtdScanner::declaration()
{
    const std::string_view text = rest();
    const char c = text[0];
    if (text.starts_with("<![")) {
        openSection();
        return {};
    }
    // Counts only while an included section is open; otherwise the brackets are symbols and the
    // ">" closes the declaration. The mode popped is the one sectionKeywords() pushed.
    if (text.starts_with("]]>") && openSections > 0) {
        --openSections;
        skip(3);
        modes.pop();
        return {};
    }
    if (text.starts_with("<!"))
        return declarationKeyword();
    // A comment within a declaration runs from one "--" to the next. It must be tested before the
    // single symbols, which would cut it into two "-".
    if (text.starts_with("--")) {
        skipTo(text.find("--", 2), 2);
        return {};
    }
    // Tried before symbols and words, since "-" and "O" would also pass as these.
    if (auto found = minimization())
        return found;
    if (c == '>') {
        modes.pop();
        return take(DtdToken::Close, 1);
    }
    if (c == '(') {
        modes.push(int(Mode::Group));
        return take(DtdToken::GroupOpen, 1);
    }
    if (c == '#')
        return hashWord();
    // As in "<!ENTITY % name": with a blank behind it the "%" is a mark, otherwise it begins a
    // reference.
    if (c == '%' && text.size() > 1 && isSpace(text[1]))
        return take(DtdToken::EntityMark, 1);
    if (c == '%')
        return reference();
    if (c == '"' || c == '\'')
        return literal();
    if (isLetter(c) || isDigit(c))
        return take(isLetter(c) ? DtdToken::Word : DtdToken::Number, nameAt(text, 0));
    return isOneOf("=[]+-", c) ? take(DtdToken::Symbol, 1, c) : take(DtdToken::Other, 1);
}

std::optional<DtdToken> DtdScanner::minimization()
{
    const std::string_view text = rest();
    const auto markAt = [&](std::size_t position) {
        // The mark has to stand alone: the "O" of "OL" gives a name length of 2 and is refused.
        return position < text.size() && isOneOf("-Oo", text[position]) && nameAt(text, position) == 1;
    };
    const std::size_t second = spaceEnd(text, 1);
    // second == 1 means no blank between the two, as in "-(A|B)", where the "-" is a symbol. In "-
    // O (" second is 2, three bytes are taken and the text becomes "-o".
    if (!markAt(0) || second == 1 || !markAt(second))
        return {};
    const std::size_t third = spaceEnd(text, second + 1);
    // In "O - O" second is 2 and third is 4, a mark again, so only the first "O" is taken, as a
    // word. The next call reads "- O". A leading "-" cannot be a name and skips this test.
    if (text[0] != '-' && third > second + 1 && markAt(third))
        return take(DtdToken::Word, 1); // an element named O, before its own marks
    DtdToken token = take(DtdToken::Minimization, second + 1);
    const auto mark = [](char c) { return c == '-' ? '-' : 'o'; };
    token.text = {mark(token.text.front()), mark(token.text.back())};
    return token;
}

DtdToken DtdScanner::hashWord()
{
    const std::size_t length = lettersAt(rest(), 1);
    std::string keyword = capitals(rest().substr(1, length));
    if (!isOneOf(hashKeywords, keyword))
        return take(DtdToken::Other, 1);
    DtdToken token = take(DtdToken::HashWord, 1 + length);
    token.text = "#" + keyword;
    return token;
}

std::optional<DtdToken> DtdScanner::group()
{
    const std::string_view text = rest();
    const char c = text[0];
    if (c == '(') {
        modes.push(int(Mode::Group));
        return take(DtdToken::GroupOpen, 1);
    }
    if (c == ')') {
        modes.pop();
        // The occurrence belongs to the group only when it follows directly: ")*" is one token of
        // two bytes with the symbol '*'. Behind a blank it becomes an Occurrence token of its own.
        const bool repeats = text.size() > 1 && isOneOf("?+*", text[1]);
        return take(DtdToken::GroupClose, repeats ? 2 : 1, repeats ? text[1] : char(0));
    }
    if (c == '=') {
        skip(1);
        return {};
    }
    if (isOneOf("&|,", c))
        return take(DtdToken::Connector, 1, c);
    if (isOneOf("?+*", c))
        return take(DtdToken::Occurrence, 1, c);
    if (isOneOf("[]", c))
        return take(DtdToken::Symbol, 1, c);
    if (c == '#')
        return hashWord();
    if (c == '%')
        return reference();
    if (c == '"' || c == '\'')
        return literal();
    if (isLetter(c) || isDigit(c))
        return take(isLetter(c) ? DtdToken::Word : DtdToken::Number, nameAt(text, 0));
    // Also met by ">", so a group left open shows up as an error token at the end of its
    // declaration.
    return take(DtdToken::Other, 1);
}

void DtdScanner::openSection()
{
    skip(3);
    // A section without any keyword therefore counts as included.
    isSectionIncluded = true;
    modes.push(int(Mode::SectionKeywords));
}

std::optional<DtdToken> DtdScanner::sectionKeywords()
{
    const std::string_view text = rest();
    // The entity's text is read in this same mode, so the keyword may come from it and the "["
    // from behind the reference.
    if (text[0] == '%')
        return reference();
    if (const std::size_t length = lettersAt(text, 0)) {
        isSectionIncluded = text.substr(0, length) == "INCLUDE"; // the last keyword decides
        skip(length);
        return {};
    }
    if (text[0] != '[')
        return take(DtdToken::Other, 1);
    skip(1);
    modes.pop();
    if (isSectionIncluded) {
        ++openSections;
        modes.push(int(Mode::Declaration));
    } else {
        // Nothing in an ignored section becomes a token, and its end is searched for in the
        // current input only.
        skipTo(ignoredSectionEnd(rest(), 0));
    }
    return {};
}

// Text between quotes. References to entities with text are replaced, all others stay as they are.
DtdToken DtdScanner::literal()
{
    const std::string_view text = rest();
    // Only the same kind of quote closes, so the other kind may stand inside. Without a closing
    // one the rest of the input goes as a single Other.
    const std::size_t close = text.find(text[0], 1);
    if (close == std::string_view::npos)
        return take(DtdToken::Other, text.size());
    DtdToken token = take(DtdToken::Literal, close + 1);
    const std::string_view inner = text.substr(1, close - 1);
    token.text.clear();
    for (std::size_t position = 0; position < inner.size();) {
        const std::size_t mark = std::min(inner.find('%', position), inner.size());
        token.text += inner.substr(position, mark - position);
        position = mark;
        if (mark == inner.size())
            break;
        const std::size_t length = nameAt(inner, mark + 1);
        const CSgmlEntity* entity = definitions.parameterEntity(inner.substr(mark + 1, length));
        if (entity && entity->kind == CSgmlEntity::Kind::Text) {
            spend(entity->text.size());
            // The inserted text is not searched for references again, so an entity cannot expand
            // without end here. With b as "X", "a%b;c" gives "aXc": the position goes from 1 to 3,
            // then past the ";" to 4.
            token.text += entity->text;
            position += 1 + length;
            position += inner.substr(position).starts_with(';');
        } else {
            token.text += inner.substr(mark, 1 + length);
            position += 1 + length;
        }
    }
    return token;
}

std::optional<DtdToken> DtdScanner::reference()
{
    const std::string_view text = rest();
    const std::size_t length = nameAt(text, 1);
    if (length == 0) {
        // No name follows the "%", perhaps because of characters outside the accepted set.
        // Everything up to a near ";" or line end then counts as one unreadable reference,
        // otherwise just the "%" is taken.
        const std::size_t end = text.substr(0, longestReference).find_first_of(";\n");
        return end == std::string_view::npos ? take(DtdToken::Other, 1) : take(DtdToken::Reference, end + 1);
    }
    // The reference and its ";" are consumed before the entity is put on top, so reading goes on
    // behind them once the entity is used up.
    DtdToken token = take(DtdToken::Reference, 1 + length);
    skip(rest().starts_with(';'));
    if (readEntity(text.substr(1, length)))
        return {};
    return token;
}

// False when the reference has to stay; the text of the entity is the next input otherwise.
bool DtdScanner::readEntity(std::string_view name)
{
    const CSgmlEntity* entity = definitions.parameterEntity(name);
    if (!entity || entity->kind == CSgmlEntity::Kind::Other)
        return false;
    // Charged before the depth is checked, so refused references count towards the limit too.
    spend(entity->text.size());
    if (inputs.size() > deepestEntity) {
        errors.error(u"実体参照解析スタックオーバーフロー");
        return false;
    }
    if (entity->kind == CSgmlEntity::Kind::Text) {
        inputs.push_back({entity->text, 0, folder()});
        return true;
    }
    spend(costOfFile);
    // The folder is the one kept with the entity, not that of the input now being read.
    const Path file = platform::resolveCase(entity->folder / platform::fromStored(entity->text));
    std::string content;
    // A file that cannot be read costs a warning only; the caller then returns the reference as a
    // token.
    if (entity->text.empty() || platform::readFile(file, content, mostExpansion)) {
        errors.warning(platform::toCp932(u"ファイルオープンエラー(").text + entity->text + ")");
        return false;
    }
    spend(content.size());
    // The inputs hold views of these texts. A list leaves earlier strings where they are when
    // another is added, which a vector would not.
    external.push_back(std::move(content));
    inputs.push_back({external.back(), 0, file.parent_path()});
    return true;
}

void DtdScanner::spend(std::size_t bytes)
{
    // The total never goes down, not even when an entity has been read to its end.
    expanded += bytes + costOfReference;
    if (expanded > mostExpansion)
        abortScan(u"実体参照の展開結果が大きすぎるため、解析を中止しました。");
}

} // namespace sgml
