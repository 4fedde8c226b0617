/*
 * Passes each request on to the library that owns the dialog, with the main window as parent and
 * the folders taken from the settings at that moment. Numeric results of the dialogs become bool
 * or optional here, and only 1 counts as success.
 */
#include "client/tdic/dictionaries/window/dictionary_dialogs.h"

#include "client/data/settings/app_param.h"
#include "outside/grenvo/grenvo.h"
#include "outside/palvoe/palvoe.h"
#include "outside/quess/quess.h"
#include "outside/tovrax/tovrax.h"
#include "platform/window/progress.h"
#include "platform/window/standard_dialogs.h"

using platform::Path;

void DictionaryDialogs::registerWord(int direction, const Path& dictionary, const std::string& word)
{
    (direction == DirectionEJ ? CreateDicRegDlgEJ : CreateDicRegDlgJE)(&mainWindow, dictionary, word);
}

void DictionaryDialogs::combine(int direction, const Dictionaries& dictionaries,
                                const std::function<bool(const CMorvaneDataDict&)>& take)
{
    // A new CGrenvoDlgs serves each call, so nothing is carried over from one dialog to the next.
    // `take` is handed through untouched; the dialog calls it, not this class.
    CGrenvoDlgs(&mainWindow, direction, settings.GetUserSubPath(direction))
        .CreateDicCompDlg(dictionaries, take);
}

void DictionaryDialogs::writeSource(int direction, const Dictionaries& dictionaries)
{
    CGrenvoDlgs(&mainWindow, direction, settings.GetUserSubPath(direction)).CreateDicDecompDlg(dictionaries);
}

void DictionaryDialogs::convertSource(int direction)
{
    CGrenvoDlgs(&mainWindow, direction, settings.GetUserSubPath(direction)).CreateDicConvDlg();
}

bool DictionaryDialogs::browse(int direction, const std::vector<BrowsedDictionary>& dictionaries)
{
    return CallPalvoeDlg(&mainWindow, direction, dictionaries) == 1;
}

std::optional<Path> DictionaryDialogs::askSourceFile(int direction)
{
    // Filter, extension and proposed name must agree, so one flag picks all three: DirectionEJ
    // gives *.opt, "opt" and "default.opt", any other direction the "dic" set.
    const bool isEnglish = direction == DirectionEJ;
    return platform::askFile(
        &mainWindow,
        {.kind = platform::FileRequest::Kind::Save,
         .title = u"未知語リスト出力"_qs,
         .filters = isEnglish ? u"英日辞書ソースファイル (*.opt)|*.opt|全てのファイル (*.*)|*.*||"_qs
                              : u"日英辞書ソースファイル (*.dic)|*.dic|全てのファイル (*.*)|*.*||"_qs,
         .defaultExtension = isEnglish ? u"opt"_qs : u"dic"_qs,
         .start = settings.GetUserSubPath(direction) / (isEnglish ? "default.opt" : "default.dic")});
}

std::optional<Path> DictionaryDialogs::writeFrequencies(int direction,
                                                        const CMorvaneDataDictList& dictionaries,
                                                        const Path& text, const Path& proposal)
{
    // The list must outlive its dialog, because the output file is read from it afterwards, and
    // only after a result of 1. Everything else becomes nullopt, which callers take as cancelled.
    CQuessList list;
    return list.CreateQuessListDlg(&mainWindow, direction, settings.GetSystemPath(), dictionaries, text,
                                   proposal) == 1
               ? std::optional(list.GetOutputFile())
               : std::nullopt;
}

void DictionaryDialogs::showProgress(const std::u16string& message, int total,
                                     const std::function<void(const Report&)>& work)
{
    platform::ProgressDialog dialog(&mainWindow, {.message = QString::fromStdU16String(message)});
    // The function refers to the dialog and `total` on this stack frame, so `work` must not keep
    // it beyond its own return. Nothing here interrupts the work: it has to stop by itself when
    // the answer is false.
    work([&](int done, const std::u16string& detail) {
        return dialog.report(done, total, QString::fromStdU16String(detail));
    });
}
