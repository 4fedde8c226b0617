/*
 * Asks for the file that a script opens or saves, and adds an encoding box and a check box for
 * defined words to the platform's file dialog. ShowFileDialog builds the request from the
 * settings, runs the dialog and returns the file with its direction and code page. When opening, a
 * change of the file name lets followFile look into the file and preset direction and encoding.
 * confirm stores the choice about defined words and questions a direction that differs from the
 * requested one.
 */
#include "client/tool/script/window/script_file_dialog.h"

#include "client/data/formats/encoding.h"
#include "client/data/opening/document_text.h"
#include "client/tdic/defined_words/word_tables.h"
#include "outside/kelpra/kelpra.h"
#include "platform/window/command_ids.h"
#include "platform/window/dialog.h"

#include <QCheckBox>
#include <QComboBox>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>

#include <algorithm>

using platform::numbered;
using platform::Path;

CtoolScriptFileCustomDlg::CtoolScriptFileCustomDlg(int direction, const platform::FileRequest& request,
                                                   CdataAppParam& settings, QWidget* owner)
    : FileDialog(owner, request), settings(settings),
      saves(request.kind == platform::FileRequest::Kind::Save), given(direction), found(direction),
      encodings(numbered(6440, new QComboBox(this))),
      definedWords(numbered(6505, new QCheckBox(u"定義語を抽出する(&D)"_qs, this)))
{
    // The entries keep the order of the supported code pages, so that a box index serves as the
    // argument of GetSupportedCodePage. Sorting or filtering the box would break codePage() and
    // followFile().
    for (int i = 0; i < SupportedCodePageCount; ++i)
        encodings->addItem(QString::fromStdU16String(GetCharsetDisplayName(GetSupportedCodePage(i))));
    // A code page that is not found gives a negative index; max turns it into the first entry.
    encodings->setCurrentIndex(saves ? std::max(FindSupportedCodePage(CodePage::ShiftJis), 0) : 0);
    auto* label = numbered(6529, new QLabel(u"エンコード(&C):"_qs, this));
    label->setBuddy(encodings);
    // The base class must have set a grid layout by now, as the cast is not checked.
    auto& grid = static_cast<QGridLayout&>(*layout());
    const int row = grid.rowCount();
    grid.addWidget(label, row, 0);
    grid.addWidget(encodings, row, 1);
    grid.addWidget(definedWords, row + 1, 1);
    definedWords->setChecked(settings.extractDefinedWords != 0);
    definedWords->setVisible(!saves && IsDefwordExtractAvailable(settings));
    // Whether a file is typed or picked, its name is here.
    if (auto* name = findChild<QLineEdit*>(u"fileNameEdit"_qs); name && !saves)
        connect(name, &QLineEdit::textChanged, this, [this](const QString& text) {
            // A bare name is resolved against the folder on show; an absolute path stays as it is.
            followFile(directory().absoluteFilePath(text).toStdString());
        });
}

int CtoolScriptFileCustomDlg::codePage() const
{
    return GetSupportedCodePage(std::max(encodings->currentIndex(), 0));
}

void CtoolScriptFileCustomDlg::followFile(const Path& file)
{
    // With an error code, a half-typed or unreachable name yields false instead of an exception.
    std::error_code error;
    if (!std::filesystem::is_regular_file(file, error))
        return;
    const FileClass kind = ClassifyFile(file);
    // Set before the type is checked, so that a document whose text is not read still gets the
    // direction of its classification.
    found = kind.direction;
    // The text of other documents takes too long for a look.
    if (!IsTextSourceType(kind.refined, settings.edition) || IsConverterFileType(kind.refined))
        return;
    if (const DocumentCheck check = CheckDocumentText(file, kind.refined, settings.edition)) {
        found = check.japanese ? DirectionJE : DirectionEJ;
        encodings->setCurrentIndex(std::max(FindSupportedCodePage(check.codePage), 0));
    }
}

bool CtoolScriptFileCustomDlg::confirm(const Path&)
{
    if (saves) {
        settings.extractDefinedWords = 0;
        return true;
    }
    if (IsDefwordExtractAvailable(settings))
        settings.extractDefinedWords = definedWords->isChecked();
    // A negative value on either side leaves nothing to compare: given 0 and found 1 asks, given
    // -1 and found 1 does not.
    if (given < 0 || found < 0 || given == found)
        return true;
    return platform::showBox(
               this, {.text = u"指定されたファイルは、翻訳種別が合っていませんが、よろしいですか？"_qs,
                      .icon = platform::BoxIcon::Warning,
                      .buttons = {platform::BoxButton::Yes, platform::BoxButton::No}}) ==
           platform::BoxButton::Yes;
}

std::optional<ScriptFileChoice> ShowFileDialog(int direction, bool opens, const Path& path,
                                               const QString& title, const QString& filter,
                                               CdataAppParam& settings, QWidget* owner)
{
    const char* section = opens ? "FileOpenOnScript" : "FileSaveAsOnScript";
    const std::string last = settings.GetDialogProfileString(section, "Dir"); // a file
    // The entry holds the path of a file, so its parent is the folder: "/a/b.txt" leads to "/a".
    const Path folder = last.empty() ? settings.GetUserPath() : platform::fromStored(last).parent_path();
    platform::FileRequest request{.title = title,
                                  .filters = filter,
                                  .defaultExtension = QString::fromStdString(path.extension()),
                                  .start = folder / path.filename()};
    if (!opens)
        request.kind = platform::FileRequest::Kind::Save;
    if (filter.isEmpty())
        request.filters = QString::fromStdU16String(GetFileFilter(opens ? CommandId::Open : CommandId::SaveAs,
                                                                  opens ? -1 : std::max(direction, 0),
                                                                  settings.edition.product));
    CtoolScriptFileCustomDlg dialog(direction, request, settings, owner);
    const std::vector<Path> files = dialog.run();
    if (files.empty())
        return std::nullopt;
    // Reached only after a choice; cancelling keeps the remembered folder.
    settings.WriteDialogProfileString(section, "Dir", platform::toStored(files.front()));
    return ScriptFileChoice{files.front(), dialog.direction(), dialog.codePage()};
}
