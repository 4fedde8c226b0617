/*
 * Colours a script line by line with one regular expression, whose named groups tell comments,
 * texts, words and numbers apart. setLanguage() builds the expression and has the whole document
 * coloured again; highlightBlock() applies it to a line. A comment that spans lines is handed on
 * through the block state.
 */
#include "client/tool/script/window/script_colours.h"

namespace {

// Separated by "|" because the list goes into the expression as it stands, as alternatives.
constexpr char16_t javaScriptWords[] =
    u"break|case|catch|class|const|continue|default|delete|do|else|false|finally|for|function|if|in|"
    u"instanceof|let|new|null|of|return|switch|this|throw|true|try|typeof|undefined|var|void|while";
constexpr char16_t visualBasicWords[] =
    u"and|as|byref|byval|call|case|class|const|dim|do|each|else|elseif|empty|end|error|exit|explicit|false|"
    u"for|function|if|in|is|loop|mod|new|next|not|nothing|null|on|option|or|preserve|private|public|redim|"
    u"resume|select|set|step|sub|then|to|true|until|wend|while|with";

const QColor wordColour(0x1a, 0x3f, 0xa8), textColour(0x9c, 0x27, 0x2e), commentColour(0x2e, 0x7d, 0x32),
    numberColour(0x8a, 0x55, 0x00);

// Qt gives -1 as the state before the first block, which equals neither value.
enum BlockState : int { Code = 0, InComment = 1 };

} // namespace

ScriptColours::ScriptColours(QTextDocument* text, Language language) : QSyntaxHighlighter(text)
{
    setLanguage(language);
}

void ScriptColours::setLanguage(Language wanted)
{
    language = wanted;
    const bool isJavaScript = language == Language::JavaScript;
    // A block comment ends at its mark or at the end of the line; highlightBlock() takes care of
    // the lines after it.
    const QString comment = isJavaScript ? u"//.*|/\\*.*?(?:\\*/|$)"_qs : u"'.*|\\brem\\b.*"_qs;
    // The closing quote is optional, so an unfinished text is coloured to the end of the line. A
    // quote inside a text is escaped with a backslash in JavaScript and doubled in Visual Basic.
    const QString text = isJavaScript ? uR"("(?:\\.|[^"\\])*"?|'(?:\\.|[^'\\])*'?|`(?:\\.|[^`\\])*`?)"_qs
                                      : uR"("(?:""|[^"])*"?)"_qs;
    const QString words = QString::fromUtf16(isJavaScript ? javaScriptWords : visualBasicWords);
    // The match that starts furthest left wins: in "a//b" with its quotes the text starts first,
    // so the slashes don't begin a comment. Comments stand first so that "rem" is not taken for a
    // plain word.
    tokens.setPattern(u"(?<comment>%1)|(?<text>%2)|(?<word>\\b(?:%3)\\b)|(?<number>\\b\\d[\\w.]*)"_qs.arg(
        comment, text, words));
    tokens.setPatternOptions(isJavaScript ? QRegularExpression::NoPatternOption
                                          : QRegularExpression::CaseInsensitiveOption);
    rehighlight();
}

void ScriptColours::highlightBlock(const QString& line)
{
    // Set anew each time, or a line would keep its old state after the opening mark of its comment
    // was deleted.
    setCurrentBlockState(Code);
    qsizetype start = 0;
    if (previousBlockState() == InComment) {
        const qsizetype end = line.indexOf(u"*/"_qs);
        start = end < 0 ? line.size() : end + 2;
        setFormat(0, int(start), commentColour);
        if (end < 0)
            setCurrentBlockState(InComment);
    }
    for (auto found = tokens.globalMatch(line, start); found.hasNext();) {
        const QRegularExpressionMatch token = found.next();
        const bool isComment = token.hasCaptured(u"comment"_qs);
        setFormat(int(token.capturedStart()), int(token.capturedLength()),
                  isComment                       ? commentColour
                  : token.hasCaptured(u"text"_qs) ? textColour
                  : token.hasCaptured(u"word"_qs) ? wordColour
                                                  : numberColour);
        // The comment was ended by the line and not by its mark, so the next line goes on with it.
        if (isComment && token.captured().startsWith(u"/*"_qs) && !token.captured().endsWith(u"*/"_qs))
            setCurrentBlockState(InComment);
    }
}
