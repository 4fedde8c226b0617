/*
 * Tells the user about the rule behind an error and about the words of the sentence. The
 * explanation is converted to code page 932 and wrapped by DuckWrapExplanation(), then shown in a
 * fixed-width font because its table columns are padded with blanks. The rule dialog reads the
 * rule's state from the engine when it is built and writes it back in run(), only after OK. The
 * list of words loads its help text when the user asks for it.
 */
#include "client/tool/check/window/rule_dialogs.h"

#include "client/tool/check/check_messages.h"
#include "client/tool/check/explanation_lines.h"
#include "platform/files/file.h"
#include "platform/window/fonts.h"
#include "platform/window/stored_text.h"

#include <QCheckBox>
#include <QDialogButtonBox>
#include <QFormLayout>
#include <QHeaderView>
#include <QLabel>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QTextBrowser>
#include <QTreeWidget>
#include <QVBoxLayout>

using platform::numbered;

namespace {

enum : int {
    RuleName = 902,
    TypeName = 1002,
    UseNowBox = 1003,
    UseBox = 1004,
    FileNumber = 1007,
    RuleNumber = 1008
};

// Text whose columns stand below each other, with room for a full line.
void showLines(QPlainTextEdit& box, const std::vector<std::string>& lines)
{
    QFont font(u"ＭＳ ゴシック"_qs);
    // Where the named font is not installed, Qt then looks for another of fixed width, and the
    // columns still line up.
    font.setStyleHint(QFont::Monospace);
    box.setFont(font);
    QStringList texts;
    for (const std::string& line : lines)
        texts += platform::toQString(line);
    box.setPlainText(texts.join(u'\n'));
    box.setReadOnly(true);
    // The lines are already wrapped; a second wrapping by the box would tear table rows apart.
    box.setLineWrapMode(QPlainTextEdit::NoWrap);
    // Four more than the 72 to which DuckWrapExplanation() wraps by default. Table rows can be
    // longer and are reached by scrolling.
    constexpr int columns = 76;
    box.setMinimumWidth(columns * box.fontMetrics().horizontalAdvance(u'0'));
}

QString namesOf(const CheckedWord& word)
{
    QStringList names;
    // A word whose classes are all None gets an empty cell. The size is passed along with the
    // data, so the name need not end in a zero.
    for (const WordClass each : word.classes)
        if (each != WordClass::None)
            names += QString::fromUtf8(wordClassName(each).data(), qsizetype(wordClassName(each).size()));
    return names.join(u"、"_qs);
}

} // namespace

ExplanationDialog::ExplanationDialog(QWidget* owner, const std::u16string& text)
    : Dialog(owner, 110, u"説明"_qs)
{
    auto* box = numbered(3000, new QPlainTextEdit);
    showLines(*box, DuckWrapExplanation(platform::toCp932(text).text));
    auto* column = new QVBoxLayout(this);
    column->addWidget(box);
    column->addWidget(addButtons({{ok, u"OK"_qs}}));
    box->setFocus();
}

RuleStatusDialog::RuleStatusDialog(QWidget* owner, const RuleDescription& description, GrammarEngine& engine)
    : Dialog(owner, 107, u"ルールの状態"_qs), rule(description.number), engine(engine)
{
    const auto label = [](int id, const QString& text) { return numbered(id, new QLabel(text)); };
    auto* use = numbered(UseBox, new QCheckBox(u"次の文からもこのルールを使う(&U)"_qs));
    use->setToolTip(u"オフにすると、プログラムを終了するまで使いません。"_qs);
    auto* useNow =
        numbered(UseNowBox, new QCheckBox(u"この文を修正後にもう一度調べるときもこのルールを使う(&N)"_qs));
    int state = 0;
    (void)engine.Gprofile(rule, state);
    // The boxes say that the rule is used, the flags that it is off, hence the negation here and
    // in run(). With only OffForText set, `use` is checked and `useNow` is not.
    use->setChecked(!(state & GrammarEngine::Off));
    useNow->setChecked(!(state & GrammarEngine::OffForText));
    auto* form = new QFormLayout(this);
    form->addRow(u"ルール"_qs, label(RuleName, QString::fromStdU16String(description.name)));
    form->addRow(u"種類"_qs, label(TypeName, QString::fromStdU16String(description.type)));
    form->addRow(u"ファイル番号"_qs, label(FileNumber, QString::number(description.file)));
    form->addRow(u"ルール番号"_qs, label(RuleNumber, QString::number(description.number)));
    form->addRow(useNow);
    form->addRow(use);
    form->addRow(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}}));
}

bool RuleStatusDialog::run()
{
    if (!Dialog::run())
        return false;
    // Off is written first, then OffForText, each whether or not its box was changed. The first
    // failure ends the loop, so Off may already be stored when OffForText fails.
    for (const auto& [box, state] :
         {std::pair{UseBox, GrammarEngine::Off}, {UseNowBox, GrammarEngine::OffForText}})
        if (const int code =
                engine.setState(rule, state, !platform::control<QCheckBox>(*this, box)->isChecked())) {
            showCheckError(u"Gprofile() エラー : " + numberText(code));
            return false;
        }
    return true;
}

PartsOfSpeechDialog::PartsOfSpeechDialog(QWidget* owner, const std::vector<CheckedWord>& words,
                                         const platform::Path& commonFolder)
    : Dialog(owner, 112, u"品詞"_qs)
{
    auto* list = new QTreeWidget;
    list->setHeaderLabels({u"語"_qs, u"品詞"_qs});
    list->setRootIsDecorated(false);
    for (const CheckedWord& word : words)
        new QTreeWidgetItem(list, {platform::toQString(word.text), namesOf(word)});
    auto* help = new QTextBrowser;
    help->hide();
    auto* column = new QVBoxLayout(this);
    column->addWidget(list);
    column->addWidget(help);
    column->addWidget(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}, {4014, u"品詞の説明(&H)"_qs}}));
    resize(420, 420);
    // The copy capture gives the lambda its own folder path, so it does not depend on the
    // constructor's reference parameter.
    connect(platform::control<QPushButton>(*this, 4014), &QPushButton::clicked, help, [=] {
        std::string text;
        if (!platform::readFile(commonFolder / "help" / "gpostagw.hlp", text))
            help->setHtml(QString::fromStdString(text));
        // Shown even if no text was set. Each further click reads the file anew.
        help->show();
    });
}
