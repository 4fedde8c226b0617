/*
 * Runs imports of translation files into a memory, either one in use or one named by its file.
 * Start packs the choices and a template for new entries into a TmImportParam, connects the
 * handlers and hands it to the importer by a command. While the import runs, OnProgress moves the
 * bar, counts the pairs that could not be read and settles what becomes of entries that exist
 * already; its answer goes back in the event's arguments. OnComplete sums up the run. The state of
 * a run, `unread` and `answerToAll`, is cleared when the next one begins, as the dialog stays open
 * between them.
 */
#include "platform/text/cp932.h"
#include "platform/window/standard_dialogs.h"
#include "transmem/application/entry_information.h"
#include "transmem/application/trans_mem_app.h"
#include "transmem/dialogs/exchange_dialog.h"
#include "transmem/dialogs/exchange_dialogs.h"
#include "transmem/dialogs/memory_dialogs.h"
#include "transmem/exchange/exchange_commands.h"
#include "transmem/exchange/file_information.h"

namespace mavo {

namespace {

// What an imported entry says about itself where the file says nothing.
std::shared_ptr<TmEntry> makeModel(const platform::Path& source)
{
    auto model = CreateTmEntry();
    model->SetCreatorName(platform::fromCp932(CreatorOfNewEntries()));
    model->SetDate(DateOfNewEntries());
    // Only the last extension goes: manual.en.tmx gives the document name manual.en.
    model->SetDocumentName(platform::fromUtf8(source.stem().native()));
    model->SetTranslationKind(TmTranslation::Human);
    model->SetComment(platform::fromCp932(CTransMemApp::GetInstance().settings.comment));
    return model;
}

// What the file holds and no entry could be made of.
struct UnreadPairs
{
    int count = 0;
    // The text of the first such pair only; the later ones are just counted.
    std::u16string first;

    // Gives an addition to the result text, which is why it begins with a line break; it is empty
    // if every pair could be read.
    std::u16string describe() const
    {
        constexpr std::size_t Longest = 60;
        if (count == 0)
            return {};
        std::u16string text = u"\r\n" + platform::fromUtf8(std::to_string(count)) +
                              u" 件は対訳文として読み取れず、除かれました。";
        // The text may run over several lines, of which only the first is shown. Without a line
        // break find_first_of gives npos, and substr takes the whole.
        const std::u16string line = first.substr(0, first.find_first_of(u"\r\n"));
        // A line of 75 characters is cut to 60 and gets an ellipsis; one of exactly 60 stays as it
        // is. If the first line is empty, only the count is told.
        if (!line.empty())
            text += u"\r\n最初のもの: " + line.substr(0, Longest) + (line.size() > Longest ? u"…" : u"");
        return text;
    }
};

} // namespace

class TmImportDialog : public TmExchangeDialog
{
public:
    TmImportDialog(QWidget* owner, TmImportSetting& setting, std::shared_ptr<TmMemorySettings> memories)
        : TmExchangeDialog(owner, 171, u"対訳文のインポート"_qs,
                           u"インポートするファイルを選択して [開始] ボタンを押してください。"_qs),
          setting(setting)
    {
        AddFile(form.group(u"インポート元"_qs), {1101, 1102, 1103, 1127, 1146, 1128, 1104},
                new TmImportFileFormatComboBox(this), u"参照(&S)..."_qs);
        platform::Form& target = form.group(u"インポート先"_qs);
        AddNamedMemory(target, {1106, 1108, 1109, 1110, 1111}, u"参照(&D)..."_qs);
        AddMemoriesInUse(target, 1107, 1112, 1113);
        AddProgress(u"インポート中です..."_qs);
        // The memory in use is preselected if it was used last, or if the saved target is only a
        // folder and so names no memory to import into.
        Show({.file = setting.ImportSrcFileName.Get(),
              .memory = setting.ImportDstFileName.Get(),
              .memoryInUse = setting.ImportDstMemoryFileName.Get(),
              .isInUse = setting.ImportType.Get() == TmImportDirection::MemoryInUse || !hasNamedMemory(),
              .format = setting.ImportSrcFileFormatType.Get().Value(),
              .characterSet = setting.ImportSrcFileCharacterSetType.Get()},
             std::move(memories));
        importer.Initialize();
    }

private:
    TmExchangeJob& Job() override { return importer; }

    // Before the first import there is only the folder for one.
    bool hasNamedMemory() const
    {
        // A path where nothing exists is no directory, so a memory file that has yet to be made
        // counts as named.
        std::error_code ignored;
        return !is_directory(setting.ImportDstFileName.Get(), ignored);
    }

    int FormatOf(const platform::Path& path) const override
    {
        return TmImportFileFormatFromExtension(path).Value();
    }
    std::u16string Describe(const platform::Path& path, int format) const override
    {
        return DescribeTmFile(path, TmImportFileFormat(format));
    }

    std::optional<platform::Path> AskFile(const platform::Path& start) override
    {
        return platform::askFile(
            this,
            {.filters = u"すべての対応ファイル (*.tmx; *.txt; *.tsv; *.csv; *.ty3; *.ty2; *.tyd)|"
                        u"*.tmx; *.txt; *.tsv; *.csv; *.ty3; *.ty2; *.tyd|"
                        u"翻訳メモリファイル (*.ty3)|*.ty3|旧翻訳メモリファイル (*.ty2; *.tyd)|*.ty2; *.tyd|"
                        u"TMX 形式ファイル (*.tmx)|*.tmx|タブ区切りファイル (*.txt; *.tsv)|*.txt; *.tsv|"
                        u"カンマ区切りファイル (*.csv)|*.csv|すべてのファイル (*.*)|*.*||"_qs,
             .start = start});
    }
    // Selects the character set that the file seems to have, so that the user need not know it;
    // the choice can still be changed before the run.
    void FileChosen(const platform::Path& path) override
    {
        // Only the engine may touch the file of a memory: it may be open.
        if (FormatOf(path) != TmImportFileFormat::Ty3)
            characterSets->SelectValue(DetectTmCharacterSet(path));
    }
    std::optional<platform::Path> AskMemory(const platform::Path& start) override
    {
        return platform::askFile(this, {.filters = u"翻訳メモリファイル (*.ty3)|*.ty3||"_qs,
                                        .defaultExtension = u".ty3"_qs,
                                        .start = start,
                                        .mustExist = false}); // an import makes it
    }

    void Start(const Choices& choices) override
    {
        auto param = std::make_shared<TmImportParam>();
        param->SrcFileName = choices.file;
        param->DstFileName = choices.usedMemory();
        param->ImportType = choices.isInUse ? TmImportDirection::MemoryInUse : TmImportDirection::NamedFile;
        param->FileFormat = choices.format;
        param->CharacterSet = choices.characterSet;
        param->Options = {TmImportOption::None};
        // Made anew for each run, because the document name comes from the file being imported.
        param->EntryTemplate = makeModel(choices.file);
        // An answer for all and the count of unread pairs hold for one run. Left in place, an
        // earlier "overwrite all" would replace entries of the next import without a question.
        importer.ConnectOnGui<TmImportBeginEventArgs>(param->ImportBegin, [this](auto&) {
            answerToAll.reset();
            unread = {};
            Begin();
        });
        importer.ConnectOnGui<TmImportProgressEventArgs>(param->ImportProgress,
                                                         [this](auto& args) { OnProgress(args); });
        importer.ConnectEndOnGui<TmImportCompleteEventArgs>(param->ImportComplete,
                                                            [this](auto& args) { OnComplete(args); });
        CommandInvoker::InvokeCommand(std::make_shared<ImportToTmMemoryCommand>(&importer, param));
        // Saves the choices once the command is invoked, whatever comes of the import. If
        // something above throws, the setting keeps its old values.
        Remember(choices);
    }

    void Remember(const Choices& choices)
    {
        setting.ImportSrcFileName.Set(choices.file);
        setting.ImportSrcFileFormatType.Set(choices.format);
        setting.ImportSrcFileCharacterSetType.Set(choices.characterSet);
        setting.ImportDstFileName.Set(choices.memory);
        // An empty selection does not wipe out the memory remembered from before.
        if (!choices.memoryInUse.empty())
            setting.ImportDstMemoryFileName.Set(choices.memoryInUse);
        setting.ImportType.Set(choices.isInUse ? TmImportDirection::MemoryInUse
                                               : TmImportDirection::NamedFile);
    }

    // One event can carry a percentage, a code, an existing entry, or several of these, so each is
    // looked at by itself. `args` is not const because the answer about an existing entry is
    // written into it.
    void OnProgress(TmImportProgressEventArgs& args)
    {
        if (args.Progress)
            ShowProgress(*args.Progress);
        // A code without an existing entry means a pair that could not be read. The count goes up
        // only when both conditions before it hold, and since the old value is compared, the text
        // is kept for the first pair alone: the second finds 1 and leaves `first` as it is.
        if (args.Code && !args.ExistingEntry && unread.count++ == 0)
            unread.first = args.LineText;
        // From here on it is about an equal entry; for other events Overwrite and Continue stay as
        // they came.
        if (!args.ExistingEntry)
            return;
        using Answer = TmOverwriteAnswer;
        // The user is asked only while there is no answer for all.
        const Answer answer =
            answerToAll ? *answerToAll : AskOverwriteEntry(this, DescribeTmEntry(*args.ExistingEntry));
        if (answer == Answer::OverwriteAll || answer == Answer::SkipAll)
            answerToAll = answer;
        // The two are always opposite: Overwrite and OverwriteAll give true and false, Skip and
        // SkipAll give false and true.
        args.Overwrite = answer == Answer::Overwrite || answer == Answer::OverwriteAll;
        args.Continue = !args.Overwrite;
    }

    // Pairs left out make a successful import a warning: 98 imported and 2 unread give both
    // numbers and the start of the first unread one. After a failure the unread pairs are not
    // mentioned.
    void OnComplete(const TmImportCompleteEventArgs& args)
    {
        if (args.Succeeded)
            End(args.Error,
                platform::fromUtf8(std::to_string(args.ImportedCount)) + u" 件をインポートしました。" +
                    unread.describe(),
                unread.count ? MessageKind::Warning : MessageKind::Information);
        else
            End(args.Error, u"インポートに失敗しました。", MessageKind::Error);
    }

    // Refers to the caller's object, which has to outlive the dialog.
    TmImportSetting& setting;
    UnreadPairs unread;
    std::optional<TmOverwriteAnswer> answerToAll; // for equal entries of the running import
    // Destroyed before the members above, which its handlers use through `this`; keep it the last
    // one.
    TmImporter importer;
};

} // namespace mavo

// `setting` is held here until the temporary dialog is destroyed, at the end of the statement.
// Nothing is returned, as each run has saved its choices itself.
void ShowTmImportDialog(QWidget* owner, std::shared_ptr<mavo::TmImportSetting> setting,
                        std::shared_ptr<mavo::TmMemorySettings> memories)
{
    (void)mavo::TmImportDialog(owner, *setting, std::move(memories)).run();
}
