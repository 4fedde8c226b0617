/*
 * Draws command icons by laying named parts of one SVG resource over each other. A command is
 * looked up in a table, and its list of parts goes to an icon engine that paints when Qt asks for
 * it. The drawing for light or dark desktops is chosen at that moment from the palette. The
 * engines hold references to the lists, so the lists have to live as long as the icons.
 */
#include "client/frames/command_icons.h"

#include "platform/window/command_ids.h"

#include <QFile>
#include <QGuiApplication>
#include <QIconEngine>
#include <QPainter>
#include <QPalette>
#include <QSvgRenderer>

#include <map>
#include <vector>

namespace {

using Parts = std::vector<const char*>; // of icons/parts.svg, the lowest first

// Built at the first call and kept to the end of the program. The map is never changed, so
// references to its lists stay valid.
const std::map<CommandId, Parts>& pictures()
{
    using enum CommandId;
    // The order within a list matters: TranslateAsClaim draws the sheet, then the lines on it,
    // then small-run on top. Commands may share parts or whole lists, as Find and WebSearch do.
    static const std::map<CommandId, Parts> table = {
        {NewEnglishDocument, {"sheet", "letter-e"}},
        {NewJapaneseDocument, {"sheet", "letter-j"}},
        {Open, {"folder"}},
        {Save, {"disk"}},
        {Cut, {"scissors"}},
        {Copy, {"two-sheets"}},
        {Paste, {"clipboard"}},
        {Undo, {"undo"}},
        {Print, {"printer"}},
        {PrintPreview, {"sheet", "lines", "lens"}},
        {HelpContents, {"question"}},
        {Find, {"find"}},
        {FindUnknownWord, {"words", "small-question"}},

        {Translate, {"run"}},
        {TranslateFromCaret, {"run-from-caret"}},
        {TranslateFiles, {"two-sheets", "small-run"}},
        {TranslateAsTitle, {"sheet", "letter-t"}},
        {TranslateAsListItem, {"list", "small-run"}},
        {TranslateAsClaim, {"sheet", "lines", "small-run"}},
        {TranslateNormally, {"bubble", "small-run"}},
        {TranslatePassive, {"bubble", "arrow-in"}},
        {SubjectGiven, {"bubble", "plus"}},
        {OmitSubjectBaseForm, {"bubble", "minus"}},
        {AlternativeTranslation, {"bubble", "small-question"}},
        {AssignReadings, {"readings"}},
        {BackTranslate, {"run-back"}},
        {StopTranslation, {"stop"}},
        {ChooseStyle, {"brush"}},
        {TranslationSettings, {"sliders"}},
        {TranslationStyles, {"sheet", "brush"}},

        {SetPhrase, {"brackets"}},
        {SetPhraseUntranslated, {"brackets", "small-stop"}},
        {RemovePhrase, {"brackets", "cross"}},
        {ShowTerms, {"marked-words"}},
        {RegisterWord, {"book", "plus"}},
        {LookUpWord, {"book", "lens"}},
        {UserDictionaryBrowser, {"book", "pencil"}},
        {Thesaurus, {"book", "similar-lens"}},
        {CheckEnglish, {"check-text"}},
        {AnalyseSyntax, {"tree"}},
        {Settings, {"gear"}},

        {SendSentenceToMemory, {"memory", "arrow-in"}},
        {RegisterSentence, {"memory", "plus"}},
        {AdoptMemoryPair, {"memory", "ok"}},
        {SearchMemoryKeyword, {"memory", "lens"}},
        {SearchMemorySimilar, {"memory", "similar-lens"}},
        {StopMemorySearch, {"memory", "small-stop"}},
        {RegisterMemoryPair, {"memory", "pencil"}},
        {DeleteMemoryPair, {"memory", "minus"}},
        {TagForMemory, {"tag"}},
        {NumberTagForMemory, {"tag", "one"}},
        {RemoveMemoryTag, {"tag", "cross"}},
        {MemorySettings, {"memory", "small-gear"}},

        {EnglishMode, {"sheet", "letter-e"}},
        {JapaneseMode, {"sheet", "letter-j"}},
        {SelectNextLinked, {"sheet", "lines", "small-down"}},
        {SelectPreviousLinked, {"sheet", "lines", "small-up"}},
        {TakeSourceFromLink, {"sheet", "lines", "arrow-out"}},
        {SendTranslationToLink, {"sheet", "lines", "arrow-in"}},
        {MemoryKeyword, {"words", "lens"}},

        {SwitchDictionaryPane, {"pane", "pane-book"}},
        {SwitchEquivalentPane, {"pane", "pane-words"}},
        {SwitchMemoryPane, {"pane", "pane-memory"}},
        {SwitchBookmarkPane, {"pane", "bookmark"}},
        {SwitchAssistPane, {"pane", "bulb"}},

        {OpenWebSearchPage, {"globe"}},
        {WebBack, {"left"}},
        {WebForward, {"right"}},
        {WebReload, {"reload"}},
        {WebStop, {"stop"}},
        {WebTextSize, {"letters"}},
        {WebHistory, {"clock"}},
        {TranslateWebSelection, {"globe", "small-run"}},
        {LookUpWebSelection, {"globe", "lens"}},
        {RegisterWebSelection, {"globe", "plus"}},
        {SearchEngines, {"globe", "small-gear"}},
        {WebKeyword, {"words", "lens"}},
        {WebSearch, {"find"}},
    };
    return table;
}

// The drawing's colours, and what stands for them on a dark desktop.
constexpr std::pair<const char*, const char*> darkColours[] = {
    {"#404652", "#d3d8e2"}, {"#ffffff", "#2b2f38"}, {"#1f6fc4", "#6fb1f5"}, {"#d97a12", "#f0a24a"},
    {"#2f8f46", "#58b872"}, {"#cc3333", "#e8706a"}, {"#d5dce6", "#4a5261"},
};

// The colours are exchanged in the SVG text before it is parsed, so the light and the dark drawing
// have the same parts in the same places.
std::unique_ptr<QSvgRenderer> drawing(bool dark)
{
    QFile file(u":/icons/parts.svg"_qs);
    (void)file.open(QFile::ReadOnly);
    QByteArray text = file.readAll();
    if (dark) {
        // The pairs are applied one after another to the whole text, so no dark colour may be the
        // light colour of a later pair, or it would be changed twice. #ffffff becomes #2b2f38,
        // which no other pair looks for. The match is by exact text, upper and lower case
        // included.
        for (const auto& [colour, onDark] : darkColours)
            text.replace(colour, onDark);
    }
    return std::make_unique<QSvgRenderer>(text);
}

QSvgRenderer& partsFor(const QPalette& palette)
{
    // Both drawings are made at the first call, whichever is needed, and then reused for every
    // icon.
    static const std::unique_ptr<QSvgRenderer> light = drawing(false), dark = drawing(true);
    // Lightness runs from 0 to 255. A window colour of #202020 has 32 and gets the dark drawing,
    // #f0f0f0 has 240 and gets the light one.
    return palette.color(QPalette::Window).lightness() < 128 ? *dark : *light;
}

// Paints one list of parts at whatever size is asked for. It keeps no pixmap, so a changed palette
// takes effect at the next painting.
class PartsEngine : public QIconEngine
{
public:
    explicit PartsEngine(const Parts& parts) : parts(parts) {}

    // The copy refers to the same list of parts, which neither engine owns.
    QIconEngine* clone() const override { return new PartsEngine(parts); }
    void paint(QPainter* painter, const QRect& area, QIcon::Mode mode, QIcon::State) override
    {
        constexpr qreal square = 24, disabledOpacity = 0.4;
        QSvgRenderer& renderer = partsFor(QGuiApplication::palette());
        painter->save();
        painter->translate(area.topLeft());
        // From here on 24 units span the area: at 48 by 48 pixels the scale is 2. Width and height
        // are scaled separately, so an area that is not square stretches the picture.
        painter->scale(area.width() / square, area.height() / square);
        // Set before the loop, so it holds for each part; restore() takes it back along with the
        // position and scale.
        if (mode == QIcon::Disabled)
            painter->setOpacity(disabledOpacity);
        for (const char* name : parts) {
            const QString part = QLatin1StringView(name);
            // Drawing a part into its own bounds keeps its place and size in the square. Without
            // them a small part would be stretched to fill the target.
            renderer.render(painter, part, renderer.boundsOnElement(part));
        }
        painter->restore();
    }

    QPixmap pixmap(const QSize& size, QIcon::Mode mode, QIcon::State state) override
    {
        QPixmap result(size);
        // A new pixmap has undefined contents, and the parts do not have to cover all of it.
        result.fill(Qt::transparent);
        QPainter painter(&result);
        paint(&painter, QRect(QPoint(), size), mode, state);
        return result;
    }

private:
    const Parts& parts; // of the table
};

} // namespace

QIcon programIcon()
{
    // Static because the engine keeps only a reference; a local list would be gone when the icon
    // is painted.
    static const Parts parts = {"pair"};
    return QIcon(new PartsEngine(parts));
}

QIcon commandIcon(CommandId id)
{
    const auto found = pictures().find(id);
    // A command without a picture gets a null icon. Otherwise QIcon takes over the new engine,
    // while the list stays in the table.
    return found == pictures().end() ? QIcon() : QIcon(new PartsEngine(found->second));
}
