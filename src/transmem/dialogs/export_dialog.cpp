/*
 * Runs exports of a translation memory to a TMX, tab-separated or comma-separated file. The
 * dialog's constructor lays out the controls and fills them from the saved setting. Start
 * completes the typed file name, asks before an existing file is overwritten, packs the choices
 * into a TmExportParam and hands it to the exporter by a command. The exporter's events come back
 * through handlers that show the progress and, at the end, the result. The file name that was used
 * goes into the setting, and its folder serves the next name typed without one.
 */
#include "platform/system/network_paths.h"
#include "platform/text/cp932.h"
#include "platform/window/standard_dialogs.h"
#include "transmem/dialogs/exchange_dialog.h"
#include "transmem/dialogs/exchange_dialogs.h"
#include "transmem/exchange/exchange_commands.h"
#include "transmem/exchange/file_information.h"

namespace mavo {

namespace {

// What the user means by a name that he has typed: beside the last export, and with the format's ending.
platform::Path fullName(platform::Path file, const platform::Path& last, TmExportFileFormat format)
{
    // With /out/a.tmx as the last export and the format Csv, a typed b becomes /out/b and then
    // /out/b.csv. If the last path is itself a folder, the name goes straight into it.
    std::error_code ignored;
    // An empty name has to stay empty: joined to the folder it would look like a path that
    // somebody chose.
    if (file.empty())
        return file;
    if (file.is_relative())
        file = (is_directory(last, ignored) ? last : last.parent_path()) / file;
    // A known ending stays, even if it belongs to another format than the selected one. An unknown
    // one is added to, not replaced: b.v2 becomes b.v2.csv. A folder gets no ending.
    if (!is_directory(file, ignored) && TmExportFileFormatFromExtension(file) == TmExportFileFormat::Unknown)
        file += format == TmExportFileFormat::Tsv   ? ".tsv"
                : format == TmExportFileFormat::Csv ? ".csv"
                                                    : ".tmx";
    return file;
}

} // namespace

class TmExportDialog : public TmExchangeDialog
{
public:
    TmExportDialog(QWidget* owner, TmExportSetting& setting, std::shared_ptr<TmMemorySettings> memories)
        : TmExchangeDialog(owner, 172, u"対訳文のエクスポート"_qs,
                           u"エクスポートするファイルを選択して [開始] ボタンを押してください。"_qs),
          setting(setting)
    {
        platform::Form& source = form.group(u"エクスポート元"_qs);
        AddMemoriesInUse(source, 1126, 1117, 1118);
        AddNamedMemory(source, {1119, 1108, 1102, 1103, 1104}, u"参照(&S)..."_qs);
        AddFile(form.group(u"エクスポート先"_qs), {1101, 1109, 1110, 1129, 1145, 1130, 1111},
                new TmExportFileFormatComboBox(this), u"参照(&D)..."_qs);
        AddProgress(u"エクスポート中です..."_qs);
        Show({.file = setting.ExportDstFileName.Get(),
              .memory = setting.ExportSrcFileName.Get(),
              .memoryInUse = setting.ExportSrcMemoryFileName.Get(),
              .isInUse = setting.ExportType.Get() == TmExportDirection::MemoryInUse,
              .format = setting.ExportDstFileFormatType.Get().Value(),
              .characterSet = setting.ExportDstFileCharacterSetType.Get()},
             std::move(memories));
        exporter.Initialize();
    }

private:
    TmExchangeJob& Job() override { return exporter; }

    int FormatOf(const platform::Path& path) const override
    {
        return TmExportFileFormatFromExtension(path).Value();
    }
    std::u16string Describe(const platform::Path& path, int format) const override
    {
        return DescribeTmFile(path, TmExportFileFormat(format));
    }

    std::optional<platform::Path> AskFile(const platform::Path& start) override
    {
        const auto chosen =
            platform::askFile(this, {.kind = platform::FileRequest::Kind::Save,
                                     .filters = u"TMX ファイル (*.tmx)|*.tmx|"
                                                u"タブ区切りファイル (*.tsv; *.txt)|*.tsv; *.txt|"
                                                u"カンマ区切りファイル (*.csv)|*.csv||"_qs,
                                     .defaultExtension = u".tmx"_qs,
                                     .start = start});
        // A cancelled box gives no path, and what was agreed to before stays as it was.
        replaceable = chosen.value_or(replaceable);
        return chosen;
    }
    std::optional<platform::Path> AskMemory(const platform::Path& start) override
    {
        return platform::askFile(this, {.filters = u"翻訳メモリファイル (*.ty3)|*.ty3||"_qs,
                                        .defaultExtension = u".ty3"_qs,
                                        .start = start});
    }

    // The dialog for files has asked about what is chosen there, and a memory is never replaced.
    bool MayReplace(const platform::Path& file)
    {
        std::error_code ignored;
        // Nothing is asked about the path already agreed to, or where no regular file stands. The
        // path must be equal: after b.csv, a change to an existing c.csv brings the question
        // again.
        if (file == replaceable || file.extension() == ".ty3" || !is_regular_file(file, ignored))
            return true;
        return platform::showBox(this, {.text = QString::fromStdU16String(platform::shownPath(file)) +
                                                u" は既に存在します。\r\n上書きしますか？"_qs,
                                        .icon = platform::BoxIcon::Warning,
                                        .buttons = {platform::BoxButton::Yes, platform::BoxButton::No}}) ==
               platform::BoxButton::Yes;
    }

    void Start(const Choices& typed) override
    {
        Choices choices = typed;
        // Reads the last file name from the setting, so it has to come before Remember, which puts
        // the new one there.
        choices.file =
            fullName(choices.file, setting.ExportDstFileName.Get(), TmExportFileFormat(choices.format));
        // After a No nothing is connected, started or saved, and the box keeps the name as it was
        // typed.
        if (!MayReplace(choices.file))
            return;
        // A further run to the same file asks no more, even if the file was new the first time.
        replaceable = choices.file;
        ShowFileName(choices.file);
        auto param = std::make_shared<TmExportParam>();
        param->SrcFileName = choices.usedMemory();
        param->DstFileName = choices.file;
        param->ExportType = choices.isInUse ? TmExportDirection::MemoryInUse : TmExportDirection::NamedFile;
        param->FileFormat = choices.format;
        param->CharacterSet = choices.characterSet;
        // The handlers go on before the command is invoked, so that the first event finds them.
        // Each run has a param of its own, and with it no handlers of an earlier run.
        exporter.ConnectOnGui<TmExportBeginEventArgs>(param->ExportBegin, [this](auto&) { Begin(); });
        exporter.ConnectOnGui<TmExportProgressEventArgs>(param->ExportProgress,
                                                         [this](auto& args) { ShowProgress(args.Progress); });
        exporter.ConnectEndOnGui<TmExportCompleteEventArgs>(param->ExportComplete,
                                                            [this](auto& args) { OnComplete(args); });
        CommandInvoker::InvokeCommand(std::make_shared<ExportFromTmMemoryCommand>(&exporter, param));
        // Only reached if nothing above has thrown; otherwise the setting stays as it was. The
        // outcome of the export is not looked at.
        Remember(choices);
    }

    void Remember(const Choices& choices)
    {
        setting.ExportSrcFileName.Set(choices.memory);
        // With no memory selected in the list, the one remembered from before is kept.
        if (!choices.memoryInUse.empty())
            setting.ExportSrcMemoryFileName.Set(choices.memoryInUse);
        setting.ExportType.Set(choices.isInUse ? TmExportDirection::MemoryInUse
                                               : TmExportDirection::NamedFile);
        setting.ExportDstFileName.Set(choices.file);
        setting.ExportDstFileFormatType.Set(choices.format);
        setting.ExportDstFileCharacterSetType.Set(choices.characterSet);
    }

    void OnComplete(const TmExportCompleteEventArgs& args)
    {
        const auto number = [](std::int64_t count) { return platform::fromUtf8(std::to_string(count)); };
        // A failed run shows its error without any counts.
        if (!args.Succeeded)
            return End(args.Error, u"エクスポートに失敗しました。", MessageKind::Warning);
        std::u16string result = number(args.ExportedCount) + u" 件をエクスポートしました。";
        if (args.ReplacedCharacters > 0)
            result += u"\r\n選択した文字コードにない " + number(args.ReplacedCharacters) +
                      u" 文字を、似た文字または「?」に置き換えました。";
        // Replaced characters turn a successful export into a warning: 120 entries with 3 such
        // characters give a text with both numbers, the second on a line of its own.
        End(args.Error, result,
            args.ReplacedCharacters > 0 ? MessageKind::Warning : MessageKind::Information);
    }

    // Owned by the caller, which has to keep it until the dialog is gone.
    TmExportSetting& setting;
    platform::Path replaceable; // the user knows that it is there
    // Declared last and so destroyed first, while the rest of the dialog, which its handlers reach
    // through `this`, still exists.
    TmExporter exporter;
};

} // namespace mavo

// The dialog is a temporary that is gone when the statement ends, and `setting` keeps the object
// that it refers to alive until then. The result of run() is of no use here, because Start has
// already saved the choices.
void ShowTmExportDialog(QWidget* owner, std::shared_ptr<mavo::TmExportSetting> setting,
                        std::shared_ptr<mavo::TmMemorySettings> memories)
{
    (void)mavo::TmExportDialog(owner, *setting, std::move(memories)).run();
}
